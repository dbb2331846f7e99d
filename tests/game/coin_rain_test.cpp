/*
 * Checks what a coin rain pays, how far it lifts the factory and when it can be had. The fixture
 * leaves one worker in the factory and sets product values so that two days' work comes to a
 * chosen sum.
 */
#include "game/coin_rain.h"

#include <gtest/gtest.h>

#include "device/profile.h"
#include "game/economy.h"
#include "game/new_game.h"

namespace {

class CoinRainTest : public testing::Test {
  protected:
    CoinRainTest() {
        // One worker whose two days bring exactly what a test asks for
        game.achievementProgress[Task::trophies] = 100;
        here.workerStats = List<WorkerStats>::of(tablesPerFactory);
        here.workerStats[5].workerType = 1;
        // Two days have 172800 seconds, so at one stroke a second the worker finishes a single
        // product, worth what shower() is given.
        here.productClicks = List<double>::of(maxFactoryLevel, 172800);
    }
    double shower(double produced) {
        here.productValues = List<double>::of(maxFactoryLevel, produced);
        return rainOffer(game, CoinRain::shower).coins;
    }

    Game game = newGame(*device::findProfile("android"));
    // Refers into game, so it must be declared after it.
    Factory& here = game.factory[1];
};

TEST_F(CoinRainTest, paysTwoDaysWorkInASumThatReadsWell) {
    constexpr struct {
        double produced, paid;
    } cases[] = {{4999, 5000},   {5000, 5000},   {999499, 999000},    {999501, 1000000},
                 {1499999, 1e6}, {1500001, 2e6}, {23456789012, 2e10}, {2e14, 1e14}};
    // Below a million the sum is rounded to thousands, above that to its first digit, and 2e14 is
    // held at 1e14. A storm pays five times the finished sum.
    for (const auto& c : cases) {
        EXPECT_EQ(shower(c.produced), c.paid) << c.produced;
        EXPECT_EQ(rainOffer(game, CoinRain::storm).coins, 5 * c.paid);
    }
}

TEST_F(CoinRainTest, countsSkillAsItWasEarned) {
    game.gymData.workerWorkoutBonus[1] = 100;
    EXPECT_EQ(shower(10000), 10000);  // training alone doesn't count
    // Two awards at a bonus of 100 add twice 100 percent: 10000 becomes 30000.
    game.workersAwarded[1] = 2;
    EXPECT_EQ(shower(10000), 30000);
    here.workerStats[5].robotType = 1;
    here.workerStats[5].robotUpgradeLevel = 2;
    EXPECT_EQ(shower(10000), 70000);
}

TEST_F(CoinRainTest, liftsTheFactoryUpToTheEndOfTheRound) {
    game.achievementProgress[Task::trophies] = 0;
    const List<double>& required = here.levelMoneyRequirement;
    here.factoryLevel = 17;
    // Halfway through level 17. The shower keeps that share and ends halfway through 20, while the
    // storm is stopped at the far end of 20.
    here.totalMoneyEarned = (required[17] + required[18]) / 2;

    const RainOffer shower = rainOffer(game, CoinRain::shower);
    EXPECT_EQ(shower.level, 20);
    EXPECT_FALSE(shower.capped);
    EXPECT_DOUBLE_EQ(shower.earned, (required[20] + required[21]) / 2);
    const RainOffer storm = rainOffer(game, CoinRain::storm);
    EXPECT_EQ(storm.level, 20);
    EXPECT_TRUE(storm.capped);
    EXPECT_DOUBLE_EQ(storm.earned, required[21]);
}

TEST_F(CoinRainTest, theFirstShowerIsFree) {
    game.money = 0;
    game.bills = 0;
    EXPECT_FALSE(takeRain(game, CoinRain::storm));
    EXPECT_TRUE(takeRain(game, CoinRain::shower));
    EXPECT_GT(game.money, 0);
    EXPECT_FALSE(takeRain(game, CoinRain::shower));
    game.bills = 50;
    EXPECT_TRUE(takeRain(game, CoinRain::storm));
    // The storm took 40 bills.
    EXPECT_EQ(game.bills, 10);
}

}  // namespace
