// What a factory makes, and what its order board says about it.
#pragma once

#include <string>

#include "game/game.h"

/** A new product with every level; after twenty they begin anew. */
int productAtLevel(int level);
/** The look of the order board, 1 to 7: a finer one for every twenty levels. */
int boardAtLevel(int level);

/** What game.bonusJobAvailableStatus says. */
struct JobStatus {
    enum Kind { none, offered, running };
};
/** A bonus job is being worked off in this factory. */
bool bonusJobIn(const Game& game, int factory);
inline bool bonusJobHere(const Game& game) {
    return bonusJobIn(game, game.currentFactory);
}
/** The number of a product's picture: those of all factories are counted on. */
int productFrame(int factory, int product);

/** By how much upgrades and tools multiply what the factory earns. */
double orderMultiplier(const Game& game);
/** The same while the profit power-up runs. */
double profitBoost(const Game& game);
/** "5.0X", "7.5X", "10X". */
std::string profitText(double multiplier);
