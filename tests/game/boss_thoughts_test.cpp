/*
 * Checks the sums behind the boss's thoughts: how much room the tables have and how soon they are
 * full, how many products wait, and how near the next trophy, event goal and duck reward are. Each
 * test gets a new game from the fixture and fills in what it needs before it asks.
 */
#include "game/boss_thoughts.h"

#include <gtest/gtest.h>

#include "device/device.h"
#include "game/economy.h"
#include "game/new_game.h"
#include "game/standing.h"

namespace {

class BossThoughtsTest : public testing::Test {
  protected:
    // The slot's number serves as the worker type too. Other fields of the slot stay as they are.
    void hire(int factory, int slot, int level) {
        WorkerStats& stats = game.factory[factory].workerStats[slot];
        stats.workerType = slot;
        stats.level = level;
    }

    Game game = newGame(device::Profile{});
    const Seconds now = 1700000000;
};

TEST_F(BossThoughtsTest, theSlowestTableIsFullLast) {
    for (WorkerStats& slot : game.factory[1].workerStats) slot = {};
    EXPECT_EQ(timeToFill(game), 0);
    EXPECT_EQ(roomOnTables(game), 0);
    hire(1, 2, 4);
    hire(1, 3, 3);
    game.factory[1].tableLevel = 2;
    game.spaceMultiplier = 1.5;
    game.factory[1].productClicks = List<double>::of(20, 7);
    EXPECT_EQ(roomOnTables(game), 60);
    // The tables fill side by side, so the slower worker, at level 3, sets the time.
    EXPECT_EQ(timeToFill(game), 70);  // 30 products of 7 strokes, 3 a second
}

TEST_F(BossThoughtsTest, productsOfFactoriesInTroubleDontCount) {
    openFactories(game, 3);
    // Factory 4 is staffed but not open: its 4 products must stay out, so the sum is 6 and not 10.
    for (int factory = 1; factory <= 4; ++factory) {
        hire(factory, 1, 1);
        game.factory[factory].workerStats[1].readyCount = factory;
        game.factory[factory].suspendTime = now;
    }
    EXPECT_EQ(productsWaiting(game, now), 1 + 2 + 3);
    for (const int kind : {Incident::bubbleWrap, Incident::iceBlock, Incident::resignation}) {
        game.incidents[kind].activeFactory = 2;
        EXPECT_EQ(productsWaiting(game, now), 1 + 3) << kind;
        game.incidents[kind].activeFactory = 0;
    }
}

TEST_F(BossThoughtsTest, knowsTheWayToTheNextTrophy) {
    struct Case {
        double trophies;
        int open;
        int level;
        const char* text;
    };
    // A factory counts with no more than 20 levels towards the first trophy, so two at 30 make 40.
    // With all trophies won the count is full even at level 1.
    for (const auto& [trophies, open, level, text] :
         {Case{0, 1, 12, "12 / 100"}, Case{0, 2, 30, "40 / 100"}, Case{9, 5, 200, "1000 / 1000"},
          Case{numberOfTrophies, 5, 1, "100 / 100"}}) {
        game.achievementProgress[Task::trophies] = trophies;
        openFactories(game, open);
        for (int factory = 1; factory <= open; ++factory) game.factory[factory].factoryLevel = level;
        EXPECT_EQ(trophyProgress(game).text(), text);
        EXPECT_EQ(trophyProgress(game).complete(), trophies >= 9);
    }
}

TEST_F(BossThoughtsTest, countsEventLevelsByTwenties) {
    // The goal is the next multiple of twenty, and a level that is such a multiple is its own
    // goal.
    const std::pair<int, const char*> cases[] = {
        {1, "1 / 20"}, {20, "20 / 20"}, {21, "21 / 40"}, {181, "181 / 200"}};
    for (const auto& [level, text] : cases) {
        game.factory[eventFactoryNumber].factoryLevel = level;
        EXPECT_EQ(eventProgress(game).text(), text);
    }
}

TEST_F(BossThoughtsTest, countsDucksByTheTask) {
    game.achievementProgress[Task::ducks] = 5;
    game.achievementRewardsCollected[Task::ducks] = 1;
    EXPECT_EQ(duckProgress(game).text(), "5 / 10");
    // With every reward collected no further target is left, so the last one, 2500, stays.
    game.achievementRewardsCollected[Task::ducks] = achievementTargets[Task::ducks].size();
    EXPECT_EQ(duckProgress(game).text(), "5 / 2500");
}

}  // namespace
