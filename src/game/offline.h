// Factories go on working while nobody looks. Nothing runs for them: what they made since their state was
// stored is worked out when somebody looks again, up to what their tables hold.
#pragma once

#include "game/game.h"

/** Adds what a factory made since its suspendTime to the piles on its tables, and begins to count anew.
    People whose table is full fall asleep; robots don't. */
void settleFactory(Game& game, int factory, Seconds now);
/** Everything was taken from this table. */
void emptyTable(WorkerStats& slot);
/** From now on the factory works unseen. */
void stampFactory(Game& game, int factory, Seconds now);

/** What lies on a factory's tables. */
struct FactoryStatistics {
    double money = 0;
    int products = 0;
};
/** Settles it first, unless it is on screen. */
FactoryStatistics getFactoryStatistics(Game& game, int factory, Seconds now);
/** Empties the tables of a factory that isn't on screen, and answers what the player is to be paid. What
    can't be taken now, or belongs to a bonus job, stays there. */
double collectFactoryEarnings(Game& game, int factory, Seconds now);
