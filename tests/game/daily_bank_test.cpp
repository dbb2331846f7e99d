/*
 * Checks the daily bank bonus: on which days it waits, how a trophy brings one more, how trophies
 * and days in a row multiply the coins, and what the base amount is worth. The fixture gives the
 * tests a new game with one trophy, because without a trophy no bonus waits. A bonus is drawn
 * first and paid afterwards, and paying is what stops it from waiting until the next day. The time
 * is passed in as an argument, so nothing here depends on the real clock.
 */
#include "game/daily_bank.h"

#include <gtest/gtest.h>

#include "device/profile.h"
#include "game/calendar.h"
#include "game/economy.h"
#include "game/new_game.h"
#include "game/new_round.h"
#include "game/numbers.h"
#include "round_end.h"

namespace {

constexpr Seconds now = 1'700'000'000;

class DailyBankTest : public testing::Test {
  protected:
    DailyBankTest() { game.achievementProgress[Task::trophies] = 1; }

    device::Profile profile;
    Game game = newGame(profile);
};

TEST_F(DailyBankTest, WaitsOnceADayFromTheFirstTrophyOn) {
    EXPECT_TRUE(bankBonusWaits(game, now));
    payBankBonus(game, drawBankBonus(game), now);
    EXPECT_FALSE(bankBonusWaits(game, now));
    EXPECT_TRUE(bankBonusWaits(game, now + 86400));
    game.achievementProgress[Task::trophies] = 0;
    EXPECT_FALSE(bankBonusWaits(game, now + 86400));
}

TEST_F(DailyBankTest, ATrophyBringsOneMoreWhichWaits) {
    constexpr Seconds day = 86400;
    const struct {
        bool collected;  // that of the day, before the trophy
        Seconds later;   // the new round begins
        int paid;
    } cases[] = {{false, 0, 1}, {false, day, 1}, {true, 0, 1}, {true, day, 2}};
    for (const auto& [collected, later, paid] : cases) {
        game = roundEnd(1);
        // Days of the year count from 1, so 0 matches no day and stands for not collected.
        game.lastBankCollectDay = collected ? dayOfYear(now) : 0;
        ASSERT_TRUE(buyTrophy(game, now));
        resetUniverse(game, now + later);
        int found = 0;
        // Paying goes on at most once beyond the expected number, so a bonus that keeps waiting
        // fails the comparison below instead of looping forever.
        for (; bankBonusWaits(game, now + later) && found <= paid; ++found)
            payBankBonus(game, drawBankBonus(game), now + later);
        EXPECT_EQ(found, paid) << collected << later;
    }
}

TEST_F(DailyBankTest, TrophiesAndDaysMultiplyIt) {
    // The untouched game has a base of 10,000 coins, so 3 trophies on the fourth day make 3 * 4 *
    // 10,000 = 120,000. Zero days count as one, and seven count as five: 2 * 5 * 10,000 = 100,000.
    const struct {
        double trophies;
        int days;
        double coins;
    } cases[] = {{1, 1, 1e4}, {1, 0, 1e4}, {3, 4, 12e4}, {2, 7, 10e4}};
    for (const auto& [trophies, days, coins] : cases) {
        game.achievementProgress[Task::trophies] = trophies;
        game.bankDaysInARow = days;
        const BankBonus bonus = drawBankBonus(game);
        EXPECT_EQ(bonus.reward(), coins);
        const double before = game.money;
        payBankBonus(game, bonus, now);
        EXPECT_EQ(game.money - before, coins);
    }
}

TEST_F(DailyBankTest, IsWorthAboutAnHour) {
    seedRandom(1);
    Factory& factory = game.factory[1];
    factory.factoryLevel = 60;
    for (WorkerStats& slot : factory.workerStats) slot = {.workerType = 1, .level = 10};
    factory.workerStats[1].isEOTD = true;  // worth ten
    const double products = 3600 * 10 / factory.productClicks[60];
    // Rounding to whole millions shifts a value by half a million at most, so the band below is
    // widened by that much at both ends.
    constexpr double rounding = 5e5;  // to whole millions
    const double hour = 18 * products * factory.productValues[60];
    for (int i = 0; i < 20; ++i) {
        const double base = drawBankBonus(game).base;
        EXPECT_GE(base, 0.78 * hour - rounding);
        EXPECT_LE(base, 1.22 * hour + rounding);
    }
}

TEST_F(DailyBankTest, TrainingCountsFromTheFirstAwardOn) {
    game.factory[1].factoryLevel = 60;
    for (WorkerStats& slot : game.factory[1].workerStats) slot = {.workerType = 1, .level = 10};
    // Seeding anew before the draw repeats the same random numbers, so two results differ only
    // through what changed in the game.
    const auto base = [this] {
        seedRandom(1);
        return drawBankBonus(game).base;
    };
    const double untrained = base();
    // The workout bonus of worker type 1 has no effect while that type has no award. The same 400
    // then lifts the base to more than five times the untrained one.
    game.gymData.workerWorkoutBonus[1] = 400;
    EXPECT_EQ(base(), untrained);
    game.workersAwarded[1] = 1;
    EXPECT_GT(base(), 5 * untrained);
}

}  // namespace
