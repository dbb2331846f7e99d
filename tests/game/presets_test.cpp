/*
 * Checks the ready-made games that beginPreset builds from a wish. The helper begin starts from a
 * game with its own money, settings and open purchase, applies the wish and returns the result, so
 * that each test only looks at the factories, people and incidents that came out.
 */
#include "game/presets.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "device/profile.h"
#include "game/economy.h"
#include "game/new_game.h"
#include "game/standing.h"

namespace {

constexpr Seconds now = 1700000000;

Game begin(const PresetWish& wish) {
    Game game = newGame(device::Profile{}, true);
    // The money must give way to the preset's, while the volume and the pending purchase below
    // must survive it.
    game.money = 77;
    game.musicVolume = 0;
    game.pendingConsume = "package1";
    beginPreset(game, wish, now);
    EXPECT_EQ(game.musicVolume, 0);
    EXPECT_EQ(game.pendingConsume, "package1");
    EXPECT_EQ(game.gymData.gymDefaultDuration, 1800);
    return game;
}

int placed(const Factory& factory) {
    return static_cast<int>(std::ranges::count_if(factory.workerStats, employed));
}

TEST(Presets, EachBeginsWhereItSays) {
    const Game first = begin({.preset = Preset::firstDay});
    EXPECT_EQ(factoriesOpen(first), 1);
    EXPECT_EQ(first.money, 0);
    EXPECT_EQ(first.factory[1].workerStats[5].workerType, 5);
    EXPECT_EQ(placed(first.factory[1]), 1);

    // No number of trophies is wished for here, so the 68 are the preset's own.
    const Game late = begin({.preset = Preset::late});
    EXPECT_EQ(late.achievementProgress[Task::trophies], 68);
    EXPECT_EQ(late.bills, 300);
    EXPECT_EQ(late.factory[5].factoryLevel, 1399);
    EXPECT_EQ(late.factory[2].workerStats[9].robotType, 0);
    EXPECT_EQ(late.factory[3].workerStats[9].robotType, late.currentFactorySet[3]);

    const Game second = begin({.preset = Preset::secondRound});
    EXPECT_EQ(second.factory[4].tableLevel, 6);
    EXPECT_TRUE(second.factory[4].workerStats[1].medal);
    EXPECT_EQ(placed(second.factory[5]), 0);
    EXPECT_EQ(second.bigGiftCounterEndTime, now + 20);

    const Game full = begin({.preset = Preset::fullTables});
    EXPECT_EQ(full.factory[5].workerStats[9].readyCount, 100);
    EXPECT_EQ(full.collectionPoints, 9999);
    // Nobody may both sit at a table and stand in the order. An empty table would be looked up as
    // worker 0, so the order may not hold a 0 either.
    for (const Factory& factory : full.factory)
        for (const WorkerStats& slot : factory.workerStats)
            EXPECT_FALSE(std::ranges::count(full.workerOrder, slot.workerType))
                << "asks for work, and has some";
}

TEST(Presets, AnyNumberOfTrophiesFits) {
    for (const int trophies : {0, 4, 99, 100}) {
        const Game game = begin({.preset = Preset::secondRound, .trophies = trophies});
        EXPECT_EQ(game.achievementProgress[Task::trophies], trophies);
        // Twenty levels for each round begun: 4 trophies give 20 * 5 = 100, and higher results
        // stop at maxFactoryLevel.
        EXPECT_EQ(game.factory[3].factoryLevel, std::min(20 * (trophies + 1), maxFactoryLevel));
        EXPECT_EQ(placed(game.factory[5]), tablesPerFactory);
    }
    // A wish for 0 trophies is still a wish and replaces the preset's 68, which brings the second
    // factory down to level 2.
    EXPECT_EQ(begin({.preset = Preset::late, .trophies = 0}).factory[2].factoryLevel, 2);
}

TEST(Presets, WhatHappensHappensInDifferentFactories) {
    // Repeated because a clash that comes up only now and then could be missed in a single run.
    for (int i = 0; i < 20; ++i) {
        const Game game =
            begin({.preset = Preset::fullTables, .bubbleWrap = true, .ice = true, .resignation = true});
        std::set<int> struck;
        for (const Incident& incident : game.incidents) struck.insert(incident.activeFactory);
        // A set keeps equal numbers once, so two incidents in one factory would leave fewer than
        // three. A 0 would be an incident that struck nowhere.
        EXPECT_EQ(struck.size(), 3);
        EXPECT_FALSE(struck.contains(0));
    }
}

}  // namespace
