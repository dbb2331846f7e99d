/*
 * Checks what a factory makes while nobody looks at it. getFactoryStatistics brings the piles up
 * to a given time and reports products and coins; collectFactoryEarnings does the same and then
 * empties what may be collected. Time that has been counted is not counted again, so a test's
 * result depends on the order of its calls and on the one game they share. The expected figures
 * rest on a worker making as many strokes a second as his level.
 */
#include "game/offline.h"

#include <gtest/gtest.h>

#include "game/economy.h"
#include "game/new_game.h"
#include "game/standing.h"

namespace {

constexpr Seconds noon = 1'700'000'000;
constexpr Seconds hour = 3600;

/** The second factory, unseen since noon: one worker of level 4 at products of 8 strokes and 100 coins, on a
    table for 20. */
class OfflineTest : public testing::Test {
  protected:
    OfflineTest() {
        openFactories(game, 2);
        factory.productClicks = List<double>::of(20, 8);
        factory.productValues = List<double>::of(20, 100);
        factory.tableLevel = tableCapacity.find(20);
        factory.currentProductId = 3;
        factory.suspendTime = noon;
        // A braced value also resets every field it does not name, so the same assignment in the
        // tests empties the table's pile and progress.
        slot = {.workerType = 7, .level = 4};
    }
    // Seconds count from noon and not from the last call: after(8) following after(7) adds one
    // second of work.
    FactoryStatistics after(Seconds seconds) { return getFactoryStatistics(game, 2, noon + seconds); }

    // Stays ahead of factory and slot, which are references into it; members are initialised in
    // the order of declaration.
    Game game = newGame({});
    Factory& factory = game.factory[2];
    WorkerStats& slot = factory.workerStats[1];
};

TEST_F(OfflineTest, workGoesOnWhereItWasLeft) {
    slot.currentItemProgress = 2;
    auto made = after(7);
    // The 2 strokes left over and 7 * 4 new ones make 30: three products of 8, and 6 strokes
    // towards the next.
    EXPECT_EQ(made.products, 3);
    EXPECT_EQ(made.money, 300);
    EXPECT_EQ(slot.currentItemProgress, 6);
    EXPECT_EQ(slot.readyStack[3], 3);
    EXPECT_EQ(slot.readyStack[4], 0);
    // Whoever looks every second sees the same.
    for (int second = 8; second <= 14; ++second) made = after(second);
    EXPECT_EQ(made.products, 7);
    EXPECT_EQ(slot.currentItemProgress, 2);
    EXPECT_EQ(after(-hour).products, 7);  // the clock was set back
    // A clock set back earns nothing, but counting starts again from the earlier time. Two seconds
    // from there add 8 strokes to the 2 left over, which is one more product.
    EXPECT_EQ(after(-hour + 2).products, 8);
}

TEST_F(OfflineTest, noStrokeIsLost) {
    // At level 1 a product takes as many seconds as strokes. If progress were summed up as a
    // rounded fraction, 49 times 1/49 could fall short of a whole product, hence the exact 2 and 0
    // below.
    for (const int strokes : {3, 7, 11, 49, 343, 1701}) {
        factory.productClicks = List<double>::of(20, strokes);
        slot = {.workerType = 7, .level = 1};
        factory.suspendTime = noon;
        for (int second = 1; second <= 2 * strokes; ++second) after(second);
        EXPECT_EQ(slot.readyCount, 2) << strokes;
        EXPECT_EQ(slot.currentItemProgress, 0) << strokes;
    }
}

TEST_F(OfflineTest, atAFullTablePeopleSleepAndRobotsWait) {
    factory.workerStats[2] = {.workerType = 8, .robotType = 1};
    EXPECT_EQ(after(hour).products, 40);
    // In an hour a level 4 worker could make 1800 pieces, but each pile stops at 20. The robot's
    // pieces count 500 here, five times a person's.
    EXPECT_EQ(after(2 * hour).money, 20 * 100 + 20 * 500);
    EXPECT_TRUE(slot.isSleeping);
    EXPECT_FALSE(factory.workerStats[2].isSleeping);
    collectFactoryEarnings(game, 2, noon + 2 * hour);
    // Collecting does not wake the sleeper, so only the robot's table fills again.
    EXPECT_EQ(after(3 * hour).products, 20);
}

TEST_F(OfflineTest, pilesOfOldSavesHaveTheirWorth) {
    // Only the count is set and readyStack names no products, yet the five pieces are worth 100
    // each.
    slot.readyCount = 5;
    EXPECT_EQ(after(0).money, 500);
}

TEST_F(OfflineTest, theTitleCountsForItsShareOfTheTime) {
    struct Case {
        const char* what;
        Seconds ends;  // from noon
        double worth;  // of ten products, made in twenty seconds
    };
    // The title multiplies by ten times its share of the working time, but never by less than 1.
    // With 10 of 20 seconds the factor is 5, so ten pieces of 100 bring 5000; 1 of 20 would give
    // 0.5 and counts as 1.
    for (const auto& [what, ends, worth] :
         {Case{"still runs", 30, 10000}, Case{"half of the time", 10, 5000}, Case{"hardly begun", 1, 1000},
          Case{"over before he left", -hour, 1000}}) {
        slot = {.workerType = 7, .level = 4, .isEOTD = true};
        factory.suspendTime = noon;
        game.activeEOTDFactory = 2;
        game.eotdEndTime = noon + ends;
        EXPECT_EQ(after(20).money, worth) << what;
        EXPECT_EQ(slot.isEOTD, ends > 20) << what;
        EXPECT_EQ(game.eotdEndTime > 0, ends > 20) << what;
    }
    // The table was full before his time ended.
    slot = {.workerType = 7, .level = 4, .isEOTD = true};
    factory.suspendTime = noon;
    game.eotdEndTime = noon + hour / 2;
    // Twenty pieces are done after 40 seconds. The share is taken of that time and not of the
    // whole hour, so the full factor of 10 applies.
    EXPECT_EQ(after(hour).money, 20 * 1000);
}

TEST_F(OfflineTest, theEventFactoryLivesByTheServersClock) {
    Factory& event = game.factory[eventFactoryNumber];
    event = factory;
    event.suspendTime = noon + 500;
    const auto made = [&](Seconds seconds) {
        return getFactoryStatistics(game, eventFactoryNumber, noon + seconds).products;
    };
    EXPECT_EQ(made(20), 0);
    EXPECT_EQ(event.suspendTime, noon + 500);
    game.networkTimeOffset = 490;
    EXPECT_EQ(made(hour), 0) << "the phone alone says so";
    EXPECT_EQ(event.suspendTime, noon + 500);
    game.networkTimeAvailable = true;
    // Server time is noon + 20 + 490, ten seconds after suspendTime: 40 strokes, five pieces.
    EXPECT_EQ(made(20), 5);
    game.eventData.localEventStartTime = noon;
    game.eventData.localEventDuration = 514;  // it ends four seconds later
    // Work ends with the event at noon + 514. Four more seconds give 16 strokes and two pieces,
    // and asking later adds none.
    EXPECT_EQ(made(hour), 7);
    EXPECT_EQ(made(2 * hour), 7);
    game.eventData.eventsSupported = false;
    EXPECT_EQ(made(2 * hour), 0);
}

TEST_F(OfflineTest, nobodyWorksAtABlockedTable) {
    factory.workerStats[2] = slot;
    for (int kind = Incident::bubbleWrap; kind <= Incident::resignation; ++kind) {
        Incident& incident = game.incidents[kind];
        incident.activeFactory = 2;
        incident.incidentStatus = List<int>::of(tablesPerFactory);
        incident.incidentStatus[1] = 7;
        factory.suspendTime = noon;
        // A covered table keeps the whole factory's piles from being counted or collected, though
        // the free table works on, so its pile grows from kind to kind. A resignation stops only
        // its own table.
        const bool covered = kind != Incident::resignation;
        const int before = factory.workerStats[2].readyCount;
        const auto made = after(4);
        EXPECT_EQ(slot.readyCount, 0) << kind;
        EXPECT_EQ(factory.workerStats[2].readyCount, before + 2) << kind;
        EXPECT_EQ(made.products, covered ? 0 : before + 2) << kind;
        EXPECT_EQ(collectFactoryEarnings(game, 2, noon + 4), covered ? 0 : 100 * (before + 2)) << kind;
        EXPECT_EQ(factory.workerStats[2].readyCount, covered ? before + 2 : 0) << kind;
        incident.activeFactory = 0;
    }
}

TEST_F(OfflineTest, aBonusJobKeepsItsPiles) {
    game.bonusJobFactory = 2;
    game.bonusJobAvailableStatus = 2;
    game.bonusJobId = 9;
    factory.productClicks[9] = 4;
    // Product 9 takes 4 strokes, so five seconds give five pieces. They are stacked under the
    // job's product id, bring no coins and outlast a collection.
    EXPECT_EQ(after(5).products, 5);
    EXPECT_EQ(after(5).money, 0);
    EXPECT_EQ(slot.readyStack[5], 9);
    EXPECT_EQ(collectFactoryEarnings(game, 2, noon + 5), 0);
    EXPECT_EQ(slot.readyCount, 5);
}

TEST_F(OfflineTest, whatIsCollectedIsGone) {
    factory.factoryUpgradeLevel = 3;
    EXPECT_EQ(collectFactoryEarnings(game, 2, noon + 10), 5 * 100 * 3);
    EXPECT_EQ(game.achievementProgress[Task::harvests], 5);
    EXPECT_EQ(game.achievementProgress[Task::earnings], 1500);
    EXPECT_EQ(collectFactoryEarnings(game, 2, noon + 10), 0);
    // Seconds 10 to 12 give 8 strokes: one piece of 100, times upgrade level 3.
    EXPECT_EQ(collectFactoryEarnings(game, 2, noon + 12), 300);
}

}  // namespace
