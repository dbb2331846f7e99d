// What a power-up is worth, and how long it lasts. One at a time runs in each factory, and its clock goes on
// while the player is elsewhere.
#pragma once

#include "game/game.h"

enum class PowerUp {
    none = 0,
    speed = 1,   // uniforms
    profit = 2,  // the toy on the boss's desk
    music = 3,
    mug = 4,
    rage = 5,
    motivator = 6,
    megaphone = 7
};

PowerUp runningIn(const Factory& factory);

/** What the last levels of every twenty add, once a factory has come far. */
struct LevelBonus {
    int strength = 0;
    Seconds time = 0;
};
LevelBonus levelBonus(PowerUp type, int factoryLevel);

/** From its beginning to its end. */
Seconds powerUpTime(const Factory& factory);
/** 0 when it is over. A clock that was set back begins anew. */
Seconds powerUpTimeLeft(Factory& factory, Seconds now);
/** How much of its bar is filled. What could have been tripled, but wasn't, begins at a third. */
double powerUpShare(const Factory& factory, Seconds left);

/** By what every harvest on screen is multiplied. */
double harvestMultiplier(const Game& game);
