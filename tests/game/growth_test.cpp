/*
 * These tests check how a factory's level follows the money it has earned, how it stops for an
 * upgrade, and what the upgrade does. raiseLevel() lifts the level until an end is reached, and
 * beginNextLevels() then opens the next stretch.
 */
#include "game/growth.h"

#include <gtest/gtest.h>

#include "game/economy.h"
#include "game/new_game.h"

namespace {

TEST(GrowthTest, risesToWhatWasEarnedAndStopsForItsUpgrade) {
    struct Case {
        int from, earned;
        bool throughEnds;
        int trophies, to;
        bool upgradeRequired;
    };
    // In the row from 18 to 99, two trophies carry the factory past the ends at 20 and 40, and it
    // stops at 60. The result is still 81, the levels earned and not those reached. Earning
    // exactly level 20 doesn't ask for an upgrade yet, but going beyond it does.
    for (const auto& c : {Case{1, 1, false, 0, 1, false}, Case{1, 4, false, 0, 4, false},
                          Case{18, 20, false, 0, 20, false}, Case{18, 23, false, 0, 20, true},
                          Case{20, 21, false, 3, 20, true}, Case{21, 39, false, 0, 39, false},
                          Case{18, 33, true, 2, 33, false}, Case{18, 25, true, 0, 20, true},
                          Case{18, 99, true, 2, 60, true}, Case{1990, 2000, true, 99, 2000, false}}) {
        Game game = newGame({});
        Factory& factory = game.factory[3];
        game.achievementProgress[Task::trophies] = c.trophies;
        factory.factoryLevel = c.from;
        factory.totalMoneyEarned = factory.levelMoneyRequirement[c.earned];
        EXPECT_EQ(raiseLevel(game, 3, c.throughEnds), c.earned - c.from) << c.from << " to " << c.earned;
        EXPECT_EQ(factory.factoryLevel, c.to) << c.from << " to " << c.earned;
        EXPECT_EQ(factory.upgradeRequired, c.upgradeRequired) << c.from << " to " << c.earned;
        if (!factory.upgradeRequired) continue;
        // While the upgrade is due, nothing more is gained, not even through the ends.
        EXPECT_EQ(raiseLevel(game, 3, true), 0);
    }
}

TEST(GrowthTest, theUpgradeBeginsTheNextLevelsWithEmptyTables) {
    Game game = newGame({});
    Factory& factory = game.factory[2];
    factory.factoryLevel = 40;
    factory.upgradeRequired = true;
    factory.totalMoneyEarned = 1e30;
    factory.currentProductId = 20;
    factory.workerStats[4] = {.workerType = 3, .readyCount = 8, .stackValue = 900};
    const Factory before = factory;

    beginNextLevels(game, 2, 1000);
    EXPECT_EQ(factory.factoryLevel, 41);
    // The surplus is lost: earnings are set to what level 41 needs.
    EXPECT_EQ(factory.totalMoneyEarned, factory.levelMoneyRequirement[41]);
    EXPECT_FALSE(factory.upgradeRequired);
    EXPECT_EQ(factory.currentProductId, 1);
    EXPECT_EQ(factory.workerStats[4].readyCount, 0);
    EXPECT_EQ(factory.workerStats[4].stackValue, 0);
    EXPECT_EQ(factory.suspendTime, 1000);

    // The first call has cleared the tables, so they are put back. With a bonus job in this
    // factory, the product and the finished goods stay.
    factory = before;
    game.bonusJobFactory = 2;
    game.bonusJobAvailableStatus = 2;
    beginNextLevels(game, 2, 1000);
    EXPECT_EQ(factory.factoryLevel, 41);
    EXPECT_EQ(factory.currentProductId, 20);
    EXPECT_EQ(factory.workerStats[4].readyCount, 8);
}

}  // namespace
