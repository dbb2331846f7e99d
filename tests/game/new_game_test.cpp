#include "game/new_game.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "game/calendar.h"
#include "game/daily.h"
#include "game/people.h"
#include "game/standing.h"

namespace {

TEST(NewGame, startsWithOneWorkerInOneFactory) {
    const Game game = newGame();
    ASSERT_EQ(game.factory.size(), 6);
    int workers = 0;
    for (const Factory& factory : game.factory)
        for (const WorkerStats& slot : factory.workerStats) workers += employed(slot);
    EXPECT_EQ(workers, 1);
    EXPECT_EQ(game.factory[1].workerStats[5].workerType, 5);
    EXPECT_TRUE(game.factory[1].opened);
    EXPECT_FALSE(game.factory[2].opened);
    EXPECT_TRUE(game.factory[6].opened);
    EXPECT_TRUE(game.workersDiscovered[5]);
}

TEST(NewGame, knowsItsPhone) {
    device::Profile phone;
    phone.systemVersion = "6.0.1";
    EXPECT_FALSE(newGame(phone).android13plus);
    phone.systemVersion = "13";
    EXPECT_TRUE(newGame(phone).android13plus);
    phone.shop = device::Shop::amazon;
    EXPECT_FALSE(newGame(phone).cloudSaveAvailable);

    EXPECT_EQ(adPersonalisation("+0100", false), 2);
    EXPECT_EQ(adPersonalisation("+0400", false), 3);
    EXPECT_EQ(adPersonalisation("", false), 2);
    EXPECT_EQ(adPersonalisation("+0400", true), 1);
}

TEST(NewGame, testersWaitLess) {
    const Game game = newGame({}, true);
    EXPECT_TRUE(game.isBeta);
    EXPECT_EQ(game.eventEnvironment, "alpha");
    EXPECT_EQ(game.dailyDoubleAdsLeftToday, 99);
    EXPECT_EQ(game.gymData.gymDefaultDuration, 15);
}

TEST(NewGame, aNewRoundKeepsTheEventFactory) {
    Game game = newGame();
    openFactories(game, 2);
    game.factory[2].factoryLevel = game.factory[6].factoryLevel = 30;
    resetFactories(game, true);
    EXPECT_EQ(game.factory[2].factoryLevel, 1);
    EXPECT_EQ(game.factory[6].factoryLevel, 30);
    EXPECT_EQ(factoriesOpen(game), 1);
}

TEST(People, haveNamesThatFit) {
    ASSERT_EQ(workerNames.size(), numberOfWorkerTypes);
    EXPECT_EQ(std::set<std::string>(workerNames.begin(), workerNames.end()).size(), 220u);
    const List<int> onTwoLines{27, 48, 50, 118, 137, 140, 145, 146, 167, 169};
    for (int i = 1; i <= numberOfWorkerTypes; i++) {
        auto letters = std::count_if(workerNames[i].begin(), workerNames[i].end(),
                                     [](char c) { return (c & 0xC0) != 0x80; });
        EXPECT_LE(letters, 15) << workerNames[i];
        EXPECT_EQ(workerNames[i].find('\n') != std::string::npos, onTwoLines.find(i) > 0) << workerNames[i];
    }
    EXPECT_EQ(workerEyeType[166].whiteForm, 4);
    EXPECT_EQ(workerEyeType[1].whiteForm, 1);
}

constexpr Seconds day = 86400;

TEST(Daily, refillsOnceADay) {
    const Seconds now = 1'700'000'000;
    Game game = newGame();
    game.startTime = now - 10 * day;
    game.shopVideoAdDay = game.flyingBillDay = game.eventAdDay = dayOfMonth(now);
    game.shopVideoAdsLeft = game.flyingBillsAvailableToday = game.eventAdsLeftToday = 0;
    refillDailyQuotas(game, now);
    EXPECT_EQ(game.shopVideoAdsLeft, 0);
    refillDailyQuotas(game, now + day);
    EXPECT_EQ(game.shopVideoAdsLeft, 4);
    EXPECT_EQ(game.flyingBillsAvailableToday, 3);
    EXPECT_EQ(game.eventAdsLeftToday, 20);

    const struct {
        double hours;
        int bills;
    } cases[] = {{0.4, 3}, {0.5, 4}, {30, 4}, {47.4, 4}, {47.5, 3}, {50, 3}};
    for (const auto& row : cases) {
        game.startTime = now + day - row.hours * 3600;
        refillDailyQuotas(game, now + day);
        EXPECT_EQ(game.flyingBillsAvailableToday, row.bills) << row.hours;
    }
}

TEST(Daily, countsDaysAtTheBank) {
    const Seconds silvester = 1'703'980'800 + day / 2;  // 31 December 2023
    const struct {
        int collected, added, days;
    } cases[] = {{364, 364, 6}, {364, 365, 5}, {365, 365, 5}, {363, 363, 1}, {0, 0, 1}};
    for (const auto& row : cases) {
        Game game = newGame();
        game.bankDaysInARow = 5;
        game.lastBankCollectDay = row.collected;
        game.lastBankAddDay = row.added;
        countBankDays(game, silvester);
        EXPECT_EQ(game.bankDaysInARow, row.days) << row.collected;
        game.lastBankCollectDay = 365;
        countBankDays(game, silvester + day);
        EXPECT_EQ(game.bankDaysInARow, row.days + 1);
    }
}

}  // namespace
