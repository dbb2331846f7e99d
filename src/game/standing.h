// Where the player stands, as nearly every rule asks first: in which factory, and after how many trophies.
#pragma once

#include "game/game.h"

/** The event's factory is on screen. */
inline bool inEvent(const Game& game) {
    return game.currentFactory == eventFactoryNumber;
}

/** It stands still there: the event has ended. */
inline bool eventOver(const Game& game) {
    return inEvent(game) && game.eventData.eventState == EventState::completed;
}

/** The factory on screen; the gym is none. */
inline const Factory& factoryHere(const Game& game) {
    return game.factory[game.currentFactory];
}

/** None in the first round. */
inline double trophiesWon(const Game& game) {
    return game.achievementProgress[Task::trophies];
}
