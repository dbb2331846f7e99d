/*
 * Makes up a saved game for the monkey to start from. A random progress from 0 to 5 decides how
 * far the player has come, from an untouched first record to a game in which the next trophy can
 * be had. Factories, staff and belongings are then filled in and written as a record. All dice are
 * seeded from the caller's generator, so the same generator state leads to the same seed.
 */
#include "beginnings.h"

#include <algorithm>

#include "game/economy.h"
#include "game/new_game.h"
#include "game/numbers.h"
#include "game/record.h"
#include "game/standing.h"
#include "game/trophy.h"

namespace {

constexpr int middleTreadmill = 5;

// Fills tables 1 to tables. The type runs on through all factories by reference, so no two workers
// share one: if the first factory ends with type 9, the second begins with 10.
void staff(Game& game, int number, int tables, int& type) {
    for (int table = 1; table <= tables; ++table) {
        WorkerStats& slot = game.factory[number].workerStats[table];
        const bool robot = randomBetween(1, 4) == 1;
        // One in four is a robot and one in ten of the others a clone, which makes 7.5 percent
        // clones.
        const bool clone = !robot && randomBetween(1, 10) == 1;
        // Assigns the whole slot, so whatever the new game had put there goes back to its
        // defaults.
        slot = {.workerType = ++type, .level = randomBetween(1, 10)};
        if (robot) slot.robotType = game.currentFactorySet[number];
        if (clone) slot.cloneId = slot.workerType;
        // Robots and clones are left out of the count.
        game.numberOfWorkers += !robot && !clone;
        game.workersDiscovered[type] = true;
    }
}

void furnishFactories(Game& game, int factories, int level, Seconds now) {
    openFactories(game, factories);
    // Counted afresh by staff(), whoever was there before.
    game.numberOfWorkers = 0;
    int type = 0;
    for (int number = 1; number <= factories; ++number) {
        Factory& factory = game.factory[number];
        factory.factoryLevel = level;
        factory.upgradeRequired = level % 20 == 0;
        // The flag adds one level when an upgrade is due. At level 40 the money for level 41 has
        // been earned, at level 39 the money for level 39.
        factory.totalMoneyEarned = factory.levelMoneyRequirement.get(level + factory.upgradeRequired);
        factory.tableLevel = randomBetween(1, maxTableLevel);
        factory.suspendTime = now;
        // Every factory before the last has full tables; the last has at least one worker.
        staff(game, number, number < factories ? tablesPerFactory : randomBetween(1, tablesPerFactory), type);
    }
}

void ownThings(Game& game) {
    const auto perhaps = [] { return randomBetween(0, 1) == 1; };
    game.megaphoneOwned = perhaps();
    game.luckyLeafOwned = perhaps();
    game.spaceMultiplier = perhaps() ? 2 : 1;
    game.cloneMachineOwned = perhaps();
    game.robotShopAvailable = perhaps();
    game.medalAvailable = perhaps();
    game.autoClickerLevel = randomBetween(0, 3);
    game.goldToolsMultiplier = randomBetween(1, 7);
    if (perhaps()) game.gymData.selectedWorkerType[middleTreadmill] = 1;
}

}  // namespace

std::string someBeginning(std::mt19937& random, Seconds now) {
    seedRandom(random());
    Game game = newGame();
    const int progress = randomBetween(0, 5);
    // The untouched game goes out before any of the fields below are set.
    if (progress == 0) return writeFirstRecord(game, now);
    game.eulaShown = true;
    game.firstTimeStart = false;
    game.startTime = now - 1e6;
    game.shopTutorialNumber = 3;
    game.bills = randomBetween(0, 300);
    game.money = std::pow(10, randomBetween(2, 20));
    game.achievementProgress[Task::harvests] = 1000;
    game.achievementProgress[Task::trophies] = progress <= 2 ? 0 : randomBetween(1, 12);
    // Depends on the number of trophies, so it has to come after that is set.
    const TrophyGoal goal = nextTrophy(game);
    const bool finished = progress == 5;  // the next trophy can be had
    // A finished game gets all factories at the goal's level. Others get a random number of them,
    // with a level of up to 20 or the goal's, whichever is higher.
    furnishFactories(game, finished ? factoriesPerRound : randomBetween(1, factoriesPerRound),
                     finished ? goal.level : randomBetween(1, std::max(20, goal.level)), now);
    // Added on top of the random sum, so the price can be paid even when that came out as 100.
    if (finished) game.money += goal.price;
    if (progress > 1) ownThings(game);
    return writeRecord(game, now);
}
