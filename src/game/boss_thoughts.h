// What the boss works out before he speaks: how much the tables hold and when they will be full, how
// many products wait for him, how far it is to the next trophy.
#pragma once

#include <string>

#include "game/game.h"

/** Products that all tables of the factory on screen hold. */
int roomOnTables(const Game& game);
/** In whole seconds from empty until the slowest table is full; 0 when nobody works. */
Seconds timeToFill(const Game& game);
/** Finished products on the tables of all factories but those with an incident. */
int productsWaiting(Game& game, Seconds now);
/** All tables of the first factory are taken: it is time for a second one. */
bool mayBuildSecond(const Game& game);

struct Progress {
    double reached = 0;
    double goal = 1;

    bool complete() const { return reached >= goal; }
    double share() const { return reached / goal; }
    /** "12 / 100" */
    std::string text() const;
};
/** Levels of the five factories; each counts up to the one that the next trophy needs. Once all trophies are
    won, it is they that count. */
Progress trophyProgress(const Game& game);
/** The event's factory is told by every 20th level. */
Progress eventProgress(const Game& game);
/** Ducks caught, of those that the task asks for. */
Progress duckProgress(const Game& game);
