/*
 * Derives products, boards and picture numbers from levels, and the multipliers that apply to a
 * factory's earnings.
 */
#include "game/orders.h"

#include "game/boosts.h"
#include "game/economy.h"
#include "stage/object.h"

namespace {

constexpr int boards = 7;

}  // namespace

int productAtLevel(int level) {
    return (level - 1) % productsPerFactory + 1;
}

int boardAtLevel(int level) {
    // Levels 1 to 20 give board 1, 121 to 140 board 7, and level 141 starts again at board 1.
    return (level - 1) / levelsPerStep % boards + 1;
}

bool bonusJobIn(const Game& game, int factory) {
    return game.bonusJobAvailableStatus == JobStatus::running && game.bonusJobFactory == factory;
}

int productFrame(int factory, int product) {
    return (factory - 1) * productsPerFactory + product;
}

double orderMultiplier(const Game& game) {
    return factoryBonusMultiplier[game.factory[game.currentFactory].factoryUpgradeLevel] *
           game.goldToolsMultiplier;
}

double profitBoost(const Game& game) {
    return orderMultiplier(game) * boostHere(game, Boost::coins);
}

std::string profitText(double multiplier) {
    const std::string written = stage::numberText(multiplier);
    // One character means a whole number below ten: "5" becomes "5.0X", while "10" becomes "10X".
    return written + (written.size() == 1 ? ".0X" : "X");
}
