/*
 * Checks how the event factory gets its numbers from the event's id, and what a reset clears and
 * gives back. The id has to be set before initializeEventFactoryStats, which picks the preset by
 * it and fills the lists. They then stay as they are until resetEventStats empties them.
 */
#include "game/event_presets.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "game/economy.h"
#include "game/new_game.h"
#include "game/owned.h"
#include "game/standing.h"

namespace {

Game during(int event) {
    Game game = newGame();
    game.eventData.localEventId = event;
    initializeEventFactoryStats(game);
    return game;
}

TEST(EventPresets, AreChosenByTheLastDigit) {
    const Game five = during(1235);
    const Factory& factory = five.factory[eventFactoryNumber];
    EXPECT_EQ(five.eventData.presetNumber, 5);
    EXPECT_EQ(factory.productValues[2001], five.factory[1].productValues[2001]);
    EXPECT_EQ(factory.hireCosts, (List<double>{0, 100, 1200, 12000, 50000, 80000, 800000, 1e7, 1e7, 1e10}));
    EXPECT_EQ(five.eventData.nextTableCost.size(), 21);
    EXPECT_EQ(five.eventData.workerUpgradeCost.size(), 21);
    EXPECT_EQ(five.eventData.workerUpgradeCost[13], 99'999'999);
    EXPECT_EQ(five.eventData.robotCost.size(), 11);
    EXPECT_EQ(eventPresetNumber(0), 1);
}

TEST(EventPresets, RoundTheStrokesAHalfUp) {
    // Level 21 tells the presets apart: events 10, 14 and 15 need 6, 7 and 9 strokes there.
    const struct {
        int event, level;
        double strokes;
    } cases[] = {{10, 20, 800}, {10, 21, 6}, {15, 21, 9}, {11, 204, 143}, {14, 21, 7}};
    for (const auto& [event, level, strokes] : cases)
        EXPECT_EQ(during(event).factory[eventFactoryNumber].productClicks[level], strokes)
            << event << " at level " << level;
}

TEST(EventPresets, StayUntilTheEventIsReset) {
    Game game = during(1233);
    game.eventData.localEventId = 1237;
    initializeEventFactoryStats(game);
    // The id now ends in 7, but the factory is already filled, so the second call leaves preset 3
    // in place. Only after the reset does the same call choose 7.
    EXPECT_EQ(game.eventData.presetNumber, 3);
    resetEventStats(game);
    EXPECT_EQ(game.factory[eventFactoryNumber].productClicks.size(), 0);
    initializeEventFactoryStats(game);
    EXPECT_EQ(game.eventData.presetNumber, 7);
}

TEST(EventReset, LeavesAnEmptyFactoryAndGivesBackWhoWorkedThere) {
    Game game = during(1233);
    Factory& factory = game.factory[eventFactoryNumber];
    factory.workerStats[1] = {.workerType = 3, .robotType = 2};
    factory.workerStats[2] = {.workerType = 4, .robotType = 2};
    factory.workerStats[3] = {.workerType = game.workerOrder[145], .cloneId = 9};
    factory.factoryLevel = 140;
    // A 0 in the order marks somebody who has been hired. It is set only after his type was copied
    // into the slot above, and the reset has to put him back.
    game.workerOrder[145] = 0;
    game.money2 = 500;
    game.bills = 7;
    game.money = 9;
    resetEventStats(game);

    EXPECT_EQ(robotsOwned(game), 0);
    EXPECT_EQ(clonesOwned(game), 0);
    EXPECT_EQ(factory.factoryLevel, 1);
    EXPECT_TRUE(factory.opened);
    EXPECT_EQ(factory.levelMoneyRequirement, levelRequirements(eventFactoryNumber));
    EXPECT_TRUE(std::ranges::none_of(factory.workerStats, employed));
    EXPECT_EQ(game.money2, 0);
    // Only the event's own money is cleared; the 7 bills and 9 coins stay.
    EXPECT_EQ(game.bills + game.money, 16);
    EXPECT_EQ(game.eventData.localEventId, 1233);
    List<int> order = game.workerOrder;
    // The one 0 still in the order belongs to the worker in the first factory. With his type
    // filled in, the sorted list must run from 1 to the last type, which shows that nobody was
    // lost or returned twice.
    std::ranges::replace(order, 0, game.factory[1].workerStats[5].workerType);  // he goes on working
    std::ranges::sort(order);
    for (int type = 1; type <= numberOfWorkerTypes; ++type) EXPECT_EQ(order[type], type);
}

}  // namespace
