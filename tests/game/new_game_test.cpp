/*
 * Checks what a new game contains, how the phone and the tester flag change it, and what
 * resetFactories() leaves alone. The names and eyes of the workers, which are fixed tables, are
 * checked here as well.
 */
#include "game/new_game.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "game/people.h"
#include "game/standing.h"

namespace {

TEST(NewGame, startsWithOneWorkerInOneFactory) {
    const Game game = newGame();
    ASSERT_EQ(game.factory.size(), 6);
    int workers = 0;
    // employed() counts as 0 or 1, so this is the number of taken tables in the six factories.
    for (const Factory& factory : game.factory)
        for (const WorkerStats& slot : factory.workerStats) workers += employed(slot);
    EXPECT_EQ(workers, 1);
    EXPECT_EQ(game.factory[1].workerStats[5].workerType, 5);
    EXPECT_TRUE(game.factory[1].opened);
    EXPECT_FALSE(game.factory[2].opened);
    // The event factory is open from the beginning, though factoriesOpen() doesn't count it.
    EXPECT_TRUE(game.factory[6].opened);
    EXPECT_TRUE(game.workersDiscovered[5]);
}

TEST(NewGame, knowsItsPhone) {
    device::Profile phone;
    // Versions have to be compared as numbers: as text, "6.0.1" would come after "13".
    phone.systemVersion = "6.0.1";
    EXPECT_FALSE(newGame(phone).android13plus);
    phone.systemVersion = "13";
    EXPECT_TRUE(newGame(phone).android13plus);
    phone.shop = device::Shop::amazon;
    EXPECT_FALSE(newGame(phone).cloudSaveAvailable);

    EXPECT_EQ(adPersonalisation("+0100", false), 2);
    EXPECT_EQ(adPersonalisation("+0400", false), 3);
    // An unknown time zone is treated like +0100, and the flag in the last case outweighs the
    // zone.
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
    // A set drops duplicates, so 220 means that no two share a name.
    EXPECT_EQ(std::set<std::string>(workerNames.begin(), workerNames.end()).size(), 220u);
    const List<int> onTwoLines{27, 48, 50, 118, 137, 140, 145, 146, 167, 169};
    for (int i = 1; i <= numberOfWorkerTypes; i++) {
        // Counts letters, not bytes: in UTF-8 the bytes after the first of a letter begin with the
        // bits 10, and those are skipped. An é takes two bytes and counts once. A line break
        // counts as a letter too.
        auto letters = std::count_if(workerNames[i].begin(), workerNames[i].end(),
                                     [](char c) { return (c & 0xC0) != 0x80; });
        EXPECT_LE(letters, 15) << workerNames[i];
        // find() gives the place in the list, counted from 1, and 0 for what isn't in it.
        EXPECT_EQ(workerNames[i].find('\n') != std::string::npos, onTwoLines.find(i) > 0) << workerNames[i];
    }
    EXPECT_EQ(workerEyeType[166].whiteForm, 4);
    EXPECT_EQ(workerEyeType[1].whiteForm, 1);
}

}  // namespace
