/*
 * Checks what the staff of the current factory is offered and what accepting it changes. nextStep
 * tells the kind and price of a worker's next step, and takeNextStep pays for it and carries it
 * out, or returns false and leaves things as they are. The tests start from a busy game in factory
 * 3, set up one worker or all nine, and compare levels, coins and counts before and after.
 */
#include "game/staff.h"

#include <gtest/gtest.h>

#include "busy_game.h"
#include "game/economy.h"
#include "game/owned.h"
#include "game/prices.h"

namespace {

// There are coins in plenty, so a refusal has another reason unless a test lowers them. worker()
// follows currentFactory, so after a change of factory the same number means somebody else.
class StaffTest : public testing::Test {
  protected:
    StaffTest() {
        game.money = 1e18;
        game.currentFactory = 3;
        game.robotShopAvailable = true;
    }
    WorkerStats& worker(int slot) { return game.factory[game.currentFactory].workerStats[slot]; }

    Game game = busyGame();
};

TEST_F(StaffTest, PeopleLearnThenBecomeRobotsThatGrowBetter) {
    worker(1).level = 2;
    EXPECT_EQ(nextStep(game, 1).price, 10'000);
    for (int level = 3; level <= 10; ++level) {
        // Read before the step, since afterwards nextStep speaks of the one that follows.
        const double price = nextStep(game, 1).price;
        const double before = game.money;
        ASSERT_TRUE(takeNextStep(game, 1));
        EXPECT_EQ(worker(1).level, level);
        // Exact although doubles near 1e18 lie 128 apart: both sides subtract the same price and
        // round alike.
        EXPECT_EQ(game.money, before - price);
    }
    EXPECT_EQ(nextStep(game, 1).kind, NextStep::robot);
    EXPECT_EQ(nextStep(game, 1).price, getNextRobotCost(game));
    game.robotShopAvailable = false;
    EXPECT_EQ(nextStep(game, 1).kind, NextStep::none);
    EXPECT_FALSE(takeNextStep(game, 1));
    game.robotShopAvailable = true;
    ASSERT_TRUE(takeNextStep(game, 1));
    EXPECT_EQ(worker(1).level, 20);
    EXPECT_EQ(game.achievementProgress[Task::robots], 7);  // six were there

    // One below the best, so one more step succeeds and the next is refused.
    worker(1).robotUpgradeLevel = mostRobotUpgrades - 1;
    EXPECT_TRUE(takeNextStep(game, 1));
    EXPECT_FALSE(takeNextStep(game, 1));
    worker(1).robotUpgradeLevel = 0;
    game.achievementProgress[Task::trophies] = 0;
    EXPECT_EQ(nextStep(game, 1).kind, NextStep::none);
}

TEST_F(StaffTest, WhoBecomesARobotGivesBackWhatWasHis) {
    WorkerStats& clone = worker(3);
    clone.medal = clone.isSleeping = clone.isEOTD = true;
    game.activeEOTDFactory = 3;
    game.eotdEndTime = someDay;
    game.goldenRobotMultiplier = 2;
    ASSERT_TRUE(takeNextStep(game, 3));
    // Twice the 20 of an ordinary new robot, because goldenRobotMultiplier is 2.
    EXPECT_EQ(clone.level, 40);
    EXPECT_FALSE(clone.medal || clone.isSleeping || clone.isEOTD);
    EXPECT_EQ(clone.cloneId, 0);
    EXPECT_EQ(clonesOwned(game), 5);
    EXPECT_EQ(game.eotdEndTime, 0);
    EXPECT_EQ(game.activeEOTDFactory, 0);
}

TEST_F(StaffTest, NobodyGetsWhatCantBePaid) {
    game.money = nextStep(game, 1).price - 1;
    const Game before = game;
    EXPECT_FALSE(takeNextStep(game, 1));
    EXPECT_EQ(game.money, before.money);
    EXPECT_EQ(worker(1), before.factory[3].workerStats[1]);
    game.money = tablePrice(game) - 1;
    EXPECT_FALSE(upgradeTable(game));
    EXPECT_TRUE(upgradeAllRobots(game).size() == 0);
}

TEST_F(StaffTest, TheEventHasItsOwnCoinsAndItsOwnEnd) {
    game.currentFactory = eventFactoryNumber;
    game.eventData.presetNumber = 3;
    worker(2).robotUpgradeLevel = 0;
    game.money2 = 4'000'000;
    // No ordinary coins are left, so the price can come from money2 alone.
    game.money = 0;
    EXPECT_EQ(nextStep(game, 2).price, 4'000'000);
    game.eventData.eventState = EventState::completed;
    EXPECT_FALSE(takeNextStep(game, 2));
    game.eventData.eventState = EventState::active;
    EXPECT_TRUE(takeNextStep(game, 2));
    EXPECT_EQ(game.money2, 0);
}

TEST_F(StaffTest, NineRobotsGrowBetterTogether) {
    EXPECT_FALSE(allRobotsOffer(game).open);
    for (WorkerStats& each : game.factory[3].workerStats) each.robotType = 3, each.robotUpgradeLevel = 7;
    worker(4).robotUpgradeLevel = mostRobotUpgrades;
    const RobotsOffer offer = allRobotsOffer(game);
    EXPECT_TRUE(offer.open);
    // Robot 4 is at its best already and isn't charged for: eight pay the price of level 7, not
    // nine.
    EXPECT_EQ(offer.price, 8 * robotUpgradePrice(game, 7));
    game.money = offer.price;
    EXPECT_EQ(upgradeAllRobots(game).size(), 8);
    EXPECT_EQ(game.money, 0);
    EXPECT_EQ(worker(4).robotUpgradeLevel, mostRobotUpgrades);
    EXPECT_EQ(worker(9).robotUpgradeLevel, 8);
    game.achievementProgress[Task::trophies] = 0;
    EXPECT_FALSE(allRobotsOffer(game).open);
}

TEST_F(StaffTest, AMedalIsForOneWhoHasNone) {
    game.medalAvailable = true;
    worker(1).level = 4;
    ASSERT_TRUE(awardMedal(game, 1));
    EXPECT_EQ(worker(1).level, 10);
    // The first award used up the medal. Below there is one again, but worker 1 has his already.
    EXPECT_FALSE(awardMedal(game, 5));  // there was one
    game.medalAvailable = true;
    EXPECT_FALSE(awardMedal(game, 1));
    for (WorkerStats& each : game.factory[3].workerStats) each.medal = true;
    EXPECT_FALSE(medalWanted(game));
}

}  // namespace
