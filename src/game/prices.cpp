/*
 * Answers what the next thing costs. In the event most prices come from the event's own data;
 * elsewhere they come from the tables of the economy, some scaled by the factory's number or the
 * trophies won. Where a table is asked for an entry it may lack, `never` stands in as the price.
 */
#include "game/prices.h"

#include "game/economy.h"
#include "game/numbers.h"
#include "game/standing.h"

namespace {

// A finite number, so that the factors below can still multiply it.
constexpr double never = 1e22;
constexpr double eventRobotShopCost = 10000000;

const List<double> eventRobotCostMultiplier{1, 1.1, 0.9, 0.8, 1.2, 1.3, 1.1, 0.9, 1, 1.1};  // preset 0 to 9

}  // namespace

double coinsHere(const Game& game) {
    return inEvent(game) ? game.money2 : game.money;
}

double workerUpgradePrice(const Game& game, int level) {
    if (inEvent(game)) return game.eventData.workerUpgradeCost.get(level, never);
    return workerUpgradeCost.get(level, never) * workerUpgradeCostMultiplier[game.currentFactory];
}

double hirePrice(const Game& game) {
    if (!inEvent(game)) return getNextWorkerCost(game);
    int working = 0;
    for (const WorkerStats& worker : factoryHere(game).workerStats) working += employed(worker);
    // With three people at work, the fourth entry is the price of the next.
    return factoryHere(game).hireCosts.get(working + 1, never);
}

double clonePrice(const Game& game) {
    return inEvent(game) ? hirePrice(game) : getNextCloneCost(game);
}

double tablePrice(const Game& game) {
    const int level = factoryHere(game).tableLevel;
    if (inEvent(game)) return game.eventData.nextTableCost.get(level, never);
    return nextTableCost.get(level, never) * tableUpgradeCostMultiplier[game.currentFactory];
}

double robotPrice(const Game& game, int newRobot) {
    if (!inEvent(game)) return getNextRobotCost(game);
    int robots = 0;
    for (int i = 1; i <= tablesPerFactory; ++i) {
        const WorkerStats& worker = factoryHere(game).workerStats[i];
        // The table given as newRobot counts once, whether or not a robot already works there; a
        // number that is no table adds nothing.
        robots += i == newRobot || (employed(worker) && worker.robotType != 0);
    }
    return game.eventData.robotCost.get(robots + 1, never);
}

double robotUpgradePrice(const Game& game, int upgradeLevel) {
    const double price = robotUpgradeCost.get(upgradeLevel + 1, never);
    if (!inEvent(game)) return price;
    // Presets count from 0 and the list from 1, so preset 2 reads the third factor, 0.9.
    return roundHalfUp(price * eventRobotCostMultiplier[game.eventData.presetNumber + 1]);
}

double levelsPrice(const Game& game) {
    // Levels 1 to 20 read entry 1, level 21 reads entry 2. There is no fallback here, so the table
    // must reach as far as the levels do.
    const double price = factoryUpgradeCost[(factoryHere(game).factoryLevel - 1) / levelsPerStep + 1];
    return inEvent(game) ? price : price * game.currentFactory;
}

double newFactoryPrice(const Game& game) {
    const int next = factoriesOpen(game) + 1;
    if (trophiesWon(game) == 0) return factoryCostsFirstRound.get(next, never);
    // After the first trophy, the second factory costs twice its entry.
    return next == 2 ? 2 * factoryCosts[next] : factoryCosts.get(next, never);
}

double robotShopPrice(const Game& game) {
    // Without a trophy the plain cost, with one trophy five times as much, with two nine times.
    return inEvent(game) ? eventRobotShopCost : robotShopCost * (1 + 4 * trophiesWon(game));
}
