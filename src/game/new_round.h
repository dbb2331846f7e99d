// A bought trophy ends the round. All coins and factories are gone, and five others begin with one worker;
// what has been learnt, found and paid for in bills stays, and everybody who worked is worth more from now
// on.
#pragma once

#include "game/game.h"

constexpr double trophyBills = 10;

/** Pays out the bought trophy and begins the next round. Without one it changes nothing and answers false, so
    there is never a second round for the same trophy. */
bool resetUniverse(Game& game, Seconds now);

/** Gives everybody who works in the round's factories an award, robots in the name of whom they replaced.
    Clones get none. */
void awardWorkers(Game& game);
/** Chooses the looks of the five factories: known ones for the first rounds, then any. */
void chooseFactorySets(Game& game);
/** Five different looks out of twelve. */
void mixFactorySets(Game& game);
