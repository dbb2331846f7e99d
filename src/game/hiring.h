// Who may be hired: twelve people for each factory, one after the other, and copies of those who work there
// already once the clone machine is owned.
#pragma once

#include "game/game.h"

struct Candidate {
    int type = 0;
    int level = 1;
    bool clone = false;  // of somebody who works here
};

/** Who waits to be called, the first one first. Nobody when all have been hired. */
List<Candidate> candidates(const Game& game);
double priceOf(const Game& game, const Candidate& candidate);
/** Somebody new, or at least a clone, can be paid. */
bool canHire(const Game& game);
/** Pays, and seats the candidate at a free table of the factory on screen; false changes nothing. */
bool hire(Game& game, int slot, const Candidate& candidate);

/** What makes him worth more than others: 1 for nothing. */
double lastingBonus(const Game& game, int type);
