#include "game/orders.h"

#include "game/economy.h"
#include "game/numbers.h"
#include "stage/object.h"

namespace {

constexpr int levelsPerBoard = 20;
constexpr int boards = 7;

// The profit power-up, in tenths, and what a level bonus adds
constexpr double profitTenths = 50;
constexpr double bonusTenths = 10;

}  // namespace

int productAtLevel(int level) {
    return (level - 1) % productsPerFactory + 1;
}

int boardAtLevel(int level) {
    return (level - 1) / levelsPerBoard % boards + 1;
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
    const double upgrades = factoryBonusMultiplier[game.factory[game.currentFactory].factoryUpgradeLevel];
    const double tenths = roundHalfUp(upgrades * (profitTenths + bonusTenths * game.updatePowerupLevelBonus));
    return tenths * 0.1 * game.goldToolsMultiplier;
}

std::string profitText(double multiplier) {
    const std::string written = stage::numberText(multiplier);
    return written + (written.size() == 1 ? ".0X" : "X");
}
