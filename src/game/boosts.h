// Which power-up runs, what it is worth, and how long it lasts. Each factory has one at a time, and its clock
// goes on while the player is elsewhere.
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
/** In the factory on the floor. Until it is over nothing else begins there, and no way leads out. */
PowerUp runningHere(const Game& game);
inline bool powerUpRuns(const Game& game) {
    return runningHere(game) != PowerUp::none;
}
/** It runs here, and everybody feels it: it isn't paused. */
bool acts(const Game& game, PowerUp type);

/** By how much it multiplies work, coins or taps, when it begins at this level. People who hurry follow the
    boss's taps. */
double powerUpStrength(const Game& game, PowerUp type, int factoryLevel);
/** The same for what acts; 1 for what doesn't. */
double strengthHere(const Game& game, PowerUp type);
/** How many times as fast everybody works. */
double workBoost(const Game& game);

/** What the last levels of every twenty add, once a factory has come far. */
struct LevelBonus {
    int strength = 0;
    Seconds time = 0;
};
LevelBonus levelBonus(PowerUp type, int factoryLevel);

/** How long it lasts, unless it is tripled. */
Seconds powerUpDuration(PowerUp type, int factoryLevel);
/** From its beginning to its end. */
Seconds powerUpTime(const Factory& factory);
/** 0 when it is over. A clock that was set back begins anew. */
Seconds powerUpTimeLeft(Factory& factory, Seconds now);
/** How much of its bar is filled. What could have been tripled, but wasn't, begins at a third. */
double powerUpShare(const Factory& factory, Seconds left);

/** By what every harvest on screen is multiplied. */
double harvestMultiplier(const Game& game);
