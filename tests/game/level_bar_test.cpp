/*
 * Checks what the level bar shows for a given game: arrows, icon, fill, ground and the share of
 * the way to the next level. Most tests build a game with inFactory(), change a few fields and
 * read the result of barLook(), whose second argument tells what else is open on the screen.
 * levelShare() is asked separately for the length of the bar.
 */
#include "game/level_bar.h"

#include <gtest/gtest.h>

#include "game/new_game.h"
#include "game/standing.h"

namespace {

Game inFactory(int current, int last) {
    Game game = newGame();
    game.currentFactory = current;
    openFactories(game, last);
    return game;
}

// An arrow needs an open neighbour within the round: in 2 of 3 both show, in 5 of 5 only the left
// one. The event factory has no neighbours, however many are open.
TEST(LevelBarTest, arrowsLeadToOpenFactories) {
    struct Case {
        int current, last;
        bool left, right;
    };
    const Case cases[] = {{1, 1, false, false}, {1, 3, false, true}, {2, 3, true, true},
                          {3, 3, true, false},  {5, 5, true, false}, {eventFactoryNumber, 3, false, false}};
    for (const auto& [current, last, left, right] : cases) {
        const Game game = inFactory(current, last);
        const BarLook look = barLook(game, {});
        EXPECT_EQ(look.leftArrow, left) << current << " of " << last;
        EXPECT_EQ(look.rightArrow, right) << current << " of " << last;
        EXPECT_TRUE(look.factoryButton);
    }
    // Both arrows would show here, so what hides them is the second argument alone.
    const Game game = inFactory(2, 3);
    EXPECT_FALSE(barLook(game, {.buttons = true}).leftArrow);
    EXPECT_FALSE(barLook(game, {.powerUp = true}).rightArrow);
    EXPECT_TRUE(barLook(game, {.powerUp = true}).factoryButton);
}

// The check means that this round goes no further, the lightning that an upgrade can be had. Level
// 20 is the end without a trophy; one trophy opens the way on, and level 40 gets the check again.
// The event factory isn't held back by missing trophies, even at 1980.
TEST(LevelBarTest, tellsWhetherTheNextUpgradeCanBeHadInThisRound) {
    struct Case {
        int factory, level;
        double trophies;
        const char *icon, *fill;
    };
    const Case cases[] = {{1, 20, 0, "check", "green"},
                          {1, 20, 1, "lightning", "yellow"},
                          {1, 40, 1, "check", "green"},
                          {eventFactoryNumber, 1980, 0, "lightning", "yellow"}};
    for (const auto& [factory, level, trophies, icon, fill] : cases) {
        Game game = inFactory(factory, 1);
        game.achievementProgress[Task::trophies] = trophies;
        game.factory[factory].factoryLevel = level;
        // Below the top there is no icon until upgradeRequired is set.
        EXPECT_EQ(barLook(game, {}).icon, nullptr);
        game.factory[factory].upgradeRequired = true;
        const BarLook look = barLook(game, {});
        EXPECT_STREQ(look.icon, icon) << level;
        EXPECT_STREQ(look.fill, fill) << level;
        EXPECT_TRUE(look.shines);
        EXPECT_EQ(levelShare(game, factory), 1);
    }
}

/** It waits for nothing, and no coin lifts it: it is finished, whatever the player has won. */
TEST(LevelBarTest, theHighestLevelIsTicked) {
    const std::pair<int, double> cases[] = {{1, 99}, {1, 100}, {eventFactoryNumber, 0}};
    for (const auto& [factory, trophies] : cases) {
        Game game = inFactory(factory, 5);
        game.achievementProgress[Task::trophies] = trophies;
        game.factory[factory].factoryLevel = 2000;
        // upgradeRequired is still false here, so the tick comes from the level alone.
        EXPECT_STREQ(barLook(game, {}).icon, "check") << trophies;
        EXPECT_STREQ(barLook(game, {}).fill, "green") << trophies;
        EXPECT_EQ(levelShare(game, factory), 1) << trophies;
    }
}

TEST(LevelBarTest, aBlockedFactoryShowsWhatBlocksIt) {
    Game game = inFactory(2, 3);
    game.factory[2].upgradeRequired = true;
    game.incidents[Incident::iceBlock].activeFactory = 2;
    EXPECT_STREQ(barLook(game, {}).ground, "ice");
    // The block hides the upgrade icon although upgradeRequired is set.
    EXPECT_EQ(barLook(game, {}).icon, nullptr);
    EXPECT_STREQ(barLook(game, {.powerUp = true}).ground, "background");
    // Ice and bubble wrap now sit on the same factory, and the wrap wins.
    game.incidents[Incident::bubbleWrap].activeFactory = 2;
    EXPECT_STREQ(barLook(game, {}).ground, "bubble");
    game.currentFactory = 1;
    EXPECT_STREQ(barLook(game, {}).ground, "background");
}

// The share is counted between the requirements of this level and the next. At level 2 these are
// 100 and 300, so 150 gives 50 / 200 = 0.25. Less than 100 stays at 0, and more than 300 stays at
// 1.
TEST(LevelBarTest, fillsUpFromLevelToLevel) {
    Game game = inFactory(1, 1);
    Factory& factory = game.factory[1];
    factory.levelMoneyRequirement = {0, 100, 300};
    factory.factoryLevel = 2;
    const std::pair<double, double> cases[] = {{50, 0}, {100, 0}, {150, 0.25}, {300, 1}, {900, 1}};
    for (const auto& [earned, share] : cases) {
        factory.totalMoneyEarned = earned;
        EXPECT_DOUBLE_EQ(levelShare(game, 1), share) << earned;
    }
    // There is no fourth requirement to measure against, so the bar is simply full.
    factory.factoryLevel = 3;  // the last there is
    EXPECT_EQ(levelShare(game, 1), 1);
}

}  // namespace
