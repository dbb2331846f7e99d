/*
 * Pins the prices and curves of the economy to known values. The price tests build a game from an
 * Owned, whose defaults are one worker and nothing else, so a case names only what differs. The
 * other tests read the lists directly. These count from 1, so the size is also the last valid
 * index.
 */
#include "game/economy.h"

#include <gtest/gtest.h>

#include "game/new_game.h"
#include "game/robots.h"

namespace {

struct Owned {
    int workers = 1, clones = 0, robots = 0, trophies = 0;
};

Game gameWith(const Owned& owned) {
    Game game = newGame();
    game.numberOfWorkers = owned.workers;
    haveRobots(game, owned.robots);
    // Marks slots in order until the count is used up: with one clone the first slot gets 1 and
    // the later ones 0.
    int clones = owned.clones;
    for (Factory& factory : game.factory)
        for (WorkerStats& slot : factory.workerStats) slot.cloneId = clones-- > 0;
    game.achievementProgress[Task::trophies] = owned.trophies;
    return game;
}

TEST(Economy, pricesGrowWithTheTrophies) {
    EXPECT_EQ(getNextWorkerCost(gameWith({})), 50);
    EXPECT_EQ(getNextWorkerCost(gameWith({.workers = 0})), 50);
    EXPECT_EQ(getNextWorkerCost(gameWith({.workers = 5})), 2500);
    EXPECT_EQ(getNextWorkerCost(gameWith({.workers = 5, .trophies = 1})), 3000);

    // One trophy doubles the price of a clone, while above it added only a fifth to that of a
    // worker, from 2,500 to 3,000. For the robot after twenty it is sevenfold.
    EXPECT_EQ(getNextCloneCost(gameWith({})), 1000);
    EXPECT_EQ(getNextCloneCost(gameWith({.trophies = 1})), 2000);
    EXPECT_EQ(getNextCloneCost(gameWith({.clones = 1})), 3000);
    EXPECT_EQ(getNextCloneCost(gameWith({.clones = 1, .trophies = 1})), 6000);
    EXPECT_GT(getNextCloneCost(gameWith({.clones = 54})), 1e9);

    EXPECT_EQ(getNextRobotCost(gameWith({.robots = 20})), 1e8);
    EXPECT_EQ(getNextRobotCost(gameWith({.robots = 20, .trophies = 1})), 7e8);
    EXPECT_EQ(getNextRobotCost(gameWith({.robots = 10, .trophies = 1})), 74'800'000);
}

TEST(Economy, robotUpgradesBeginAtFiveMillions) {
    EXPECT_EQ(robotUpgradeCost.size(), 301);
    EXPECT_EQ(robotUpgradeCost[1], 5e6);
    EXPECT_EQ(robotUpgradeCost[5], 1e8);
    EXPECT_EQ(robotUpgradeCost[6], 3e8);
    EXPECT_EQ(robotUpgradeCost[19], 2.9e9);
    EXPECT_EQ(robotUpgradeCost[301], 1000 * robotUpgradeCost[300]);
}

TEST(Economy, productsGetHarderAndThenEasier) {
    const List<double> clicks = productClicks();
    // Levels 20, 620 and 640 share the base of 800 strokes, so the factors show the curve: it has
    // climbed to 7 at level 620 and is down to 2.5 at 640.
    EXPECT_EQ(clicks[20], 800);
    EXPECT_EQ(clicks[620], 7 * 800);
    EXPECT_EQ(clicks[640], 2.5 * 800);
    EXPECT_EQ(clicks[621], 13);
    // This is level 2040, beyond the 2002 levels that have a coin requirement, so the two lists
    // must not share one upper bound.
    EXPECT_EQ(productValues(1)[102 * 20], 153 * 1000);
    EXPECT_EQ(productValues(5)[20], 1500);
}

TEST(Economy, everyLevelNeedsMoreThanTheOneBefore) {
    for (int factory = 1; factory <= 5; factory++) {
        const List<double>& coins = levelRequirements(factory);
        // Must hold before the loop below, which reads up to the last entry.
        ASSERT_EQ(coins.size(), 2002);
        EXPECT_EQ(coins[2], 30 * factory);
        for (int level = 2; level <= 2002; level++) ASSERT_GT(coins[level], coins[level - 1]) << level;
    }
    const List<double>& coins = levelRequirements(1);
    // Level 22 needs 10,000,000 + 4,500 = 10,004,500 coins. The step from level 41 to 42 is 1.4 *
    // 4,500 = 6,300.
    EXPECT_EQ(coins[22], 1e7 + 150 * 30);
    EXPECT_EQ(coins[42], coins[41] + 1.4 * 150 * 30);
    EXPECT_EQ(coins[2001], 1e7 * coins[2000]);

    // The event factory's curve starts anew where its growth changes.
    const List<double>& event = levelRequirements(eventFactoryNumber);
    EXPECT_EQ(event.size(), 2001);
    EXPECT_EQ(event[17], 1000000);
    for (int level : {501, 601, 701, 801, 901, 1001}) EXPECT_LT(event[level], event[level - 1]) << level;
}

TEST(Economy, targetsOfTasks) {
    // Tasks count from 1 but this array from 0, hence the task - 1 below.
    const int tiers[] = {2000, 47, 34, numberOfTrophies, 100, 6, 500};
    for (int task = 1; task <= 7; task++) EXPECT_EQ(achievementTargets[task].size(), tiers[task - 1]) << task;
    EXPECT_EQ(achievementTargets[Task::harvests][46], 5e17);
    EXPECT_EQ(achievementTargets[Task::earnings][16], 5e13);
    EXPECT_EQ(achievementTargets[Task::earnings][17], 6e13);
    EXPECT_EQ(achievementTargets[Task::discoveries][34], 220);
}

}  // namespace
