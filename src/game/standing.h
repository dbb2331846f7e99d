// Where the player stands, as nearly every rule asks first: in which factory, with how many open, and after
// how many trophies.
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

/** By the event server's clock; the phone's may be wrong. */
inline bool timeKnown(const Game& game) {
    return game.networkTimeAvailable && game.networkTimeOffset;
}

/** The gym is on screen. */
inline bool inGym(const Game& game) {
    return game.currentFactory == gymNumber;
}

/** The factory on screen; the gym is none. */
inline const Factory& factoryHere(const Game& game) {
    return game.factory[game.currentFactory];
}

/** How many factories are open, 1 to 5: one opens after another. The event's doesn't count. */
inline int factoriesOpen(const Game& game) {
    int last = factoriesPerRound;
    while (last > 1 && !game.factory[last].opened) --last;
    return last;
}
inline void openFactories(Game& game, int last) {
    for (int i = 1; i <= factoriesPerRound; ++i) game.factory[i].opened = i <= last;
}

/** Somebody works at this table. */
inline bool employed(const WorkerStats& slot) {
    return slot.workerType != 0;
}

/** None in the first round. */
inline double trophiesWon(const Game& game) {
    return game.achievementProgress[Task::trophies];
}
