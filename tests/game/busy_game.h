// A game in full swing: everything open, owned, under way and counted.
#pragma once

#include "game/new_game.h"

// Fills a new game with values unlike a beginner's. The game's own fields come first, then all
// factories get the same levels and stock, with a robot and a clone among their workers. Times are
// written out or counted from someDay, not read from the clock here.
constexpr Seconds someDay = 1'700'000'000;

inline Game busyGame() {
    Game game = newGame();
    game.money = 12345678901234567890123.0;
    game.bills = 0.1;
    game.money2 = 77;
    game.achievementProgress = {31, 1e15 / 3, 180, 2, 1e23, 6, 9};
    game.achievementRewardsCollected = {5, 30, 20, 2, 40, 0, 1};
    game.trophyBought = true;
    game.workersAwarded = List<int>::of(numberOfWorkerTypes, 3);
    game.gymData.workerWorkoutBonus = List<double>::of(numberOfWorkerTypes, 12.5);
    game.workersDiscovered = List<bool>::of(numberOfWorkerTypes, true);
    // Every third product only, so that both discovered and undiscovered ones can occur.
    for (int i = 1; i <= numberOfProducts; i += 3) game.productsDiscovered[i] = true;
    game.collectionPoints = 300;
    game.numberOfWorkers = 45;
    game.currentFactory = 3;
    game.currentFactorySet = {7, 12, 3, 13, 5, eventFactorySet};
    game.forceNewFactoryNext3 = false;
    // Holds quotation marks, so it must be escaped wherever it becomes part of a JSON string.
    game.notificationId = R"({"id":[7,"a"]})";
    game.startTime = someDay - 1e7;
    game.foreignCopy = {"12/20/25  19:55:02", someDay, 7};
    game.lastIncidentStartTime = someDay - 100;
    game.bigGiftCounterEndTime = someDay + 500;
    game.bonusJobCounterEndTime = 0;
    game.eventData.localEventId = 123;
    game.gymData.state = GymState::active;
    game.bonusJobId = 4;
    game.bonusJobFactory = 2;
    game.bonusJobAvailableStatus = 2;
    // Runs on from one factory to the next, so no two slots share a worker type.
    int type = 0;
    for (Factory& factory : game.factory) {
        factory.opened = true;
        factory.factoryLevel = 1234;
        factory.totalMoneyEarned = 1e20 / 7;
        for (WorkerStats& slot : factory.workerStats) {
            slot.workerType = ++type;
            slot.level = 10;
            slot.readyCount = 1900;
            slot.currentItemProgress = 37.25;
            slot.stackValue = 1e12 / 9;
            slot.readyStack = List<int>::of(productsPerFactory, 12);
        }
        // Must come after the loop, which would put the level back to 10.
        WorkerStats& robot = factory.workerStats[2];
        robot.robotType = 7;
        robot.level = 20;
        robot.robotUpgradeLevel = 200;
        factory.workerStats[3].cloneId = 9;
    }
    game.shopTutorialNumber = 3;
    return game;
}
