// Energy drinks in the gym: up to five a training. Each adds to its award, and the first gets everybody
// running at full speed until the training is over. One comes for a video, all that are missing for bills.
#pragma once

#include "game/game.h"

constexpr int mostDrinks = 5;
constexpr int percentPerDrink = 10;

/** What it costs to fill up to five, and what that adds to the award. */
struct DrinkRefill {
    int bills = 0;
    int percent = 0;
};
DrinkRefill drinkRefill(const Game& game);

/** While no training runs, nobody drinks before every treadmill has somebody on it. */
bool waitsForRunners(const Game& game);

/** Theirs at once: starts the training unless it runs, and puts the treadmills at full speed. When its video's
    news comes so late that nobody can drink it any more, it is worth a bill. */
void haveDrink(Game& game, Seconds now);
/** False, and nothing happens, when bills are short or there is nothing to fill. */
bool buyDrinks(Game& game, Seconds now);

/** Puts all treadmills at the highest speed that they have. */
void runAtFullSpeed(Game& game);
