// What the next robot and the next clone cost, as the player sees it: nothing but who works may change it,
// and least of all a restart.
#include <gtest/gtest.h>

#include "game/economy.h"
#include "game/event_presets.h"
#include "game/mishaps.h"
#include "game/new_game.h"
#include "game/record.h"
#include "game/staff.h"
#include "game/upgrades.h"

namespace {

constexpr Seconds now = 1'700'000'000;

Game restarted(Game game) {
    Game later = newGame();
    EXPECT_TRUE(readRecord(later, writeRecord(game, now), now));
    return later;
}

/** All tables are taken. He buys robots from the first factory on, and then some in the event. */
class RobotsTest : public testing::Test {
  protected:
    RobotsTest() {
        game.achievementProgress[Task::trophies] = 1;
        game.robotShopAvailable = game.eventData.eventRobotShopAvailable = true;
        game.money = game.money2 = 1e18;
        initializeEventFactoryStats(game);
        int type = 0;
        for (Factory& factory : game.factory) {
            factory.opened = true;
            for (WorkerStats& slot : factory.workerStats)
                slot = {.workerType = ++type, .level = mostPersonLevel};
        }
    }
    void buy(int robots, int from = 1) {
        for (game.currentFactory = from; robots > 0; ++game.currentFactory)
            for (int table = 1; table <= tablesPerFactory && robots > 0; ++table)
                if (nextStep(game, table).kind == NextStep::robot) robots -= takeNextStep(game, table);
        game.currentFactory = 1;
    }
    /** Now, and when the phone has been off. */
    void expectRobotPrice(double price) {
        EXPECT_EQ(getNextRobotCost(game), price);
        EXPECT_EQ(getNextRobotCost(restarted(game)), price);
    }

    Game game = newGame();
};

TEST_F(RobotsTest, ThoseOfAnEventThatEndsAreGoneAndNoOthers) {
    buy(40);
    const double next = getNextRobotCost(game);
    buy(9, eventFactoryNumber);
    EXPECT_GT(getNextRobotCost(game), next);
    resetEventStats(game);
    expectRobotPrice(next);
}

TEST_F(RobotsTest, OneThatResignsIsGoneOnceHisLetterIsRead) {
    buy(39);
    const double before = getNextRobotCost(game);
    buy(1);
    const double next = getNextRobotCost(game);
    ASSERT_EQ(resignOverClones(game, 4), 4);
    expectRobotPrice(next);
    game = restarted(game);
    retire(game);
    expectRobotPrice(before);
}

TEST_F(RobotsTest, ACloneThatResignsMakesTheNextOneCheaper) {
    game.factory[1].workerStats[3].cloneId = 7;
    const double before = getNextCloneCost(game);
    game.factory[1].workerStats[4].cloneId = 7;
    ASSERT_EQ(resignOverClones(game, 4), 4);
    retire(game);
    EXPECT_EQ(getNextCloneCost(game), before);
    EXPECT_EQ(getNextCloneCost(restarted(game)), before);
}

}  // namespace
