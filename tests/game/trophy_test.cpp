/*
 * Checks what nextTrophy asks for and when buyTrophy agrees to sell. roundEnd supplies a game that
 * meets the conditions for the given number of trophies; the tests then take one condition away or
 * buy.
 */
#include "game/trophy.h"

#include <gtest/gtest.h>

#include "game/badges.h"
#include "round_end.h"

namespace {

constexpr Seconds now = 1'700'000'000;

}  // namespace

TEST(Trophy, CostsMoreAndAsksForMoreEveryTime) {
    const struct {
        int owned, level;
        double price;
    } rows[] = {{0, 20, 1e8}, {9, 200, 1e9}, {99, 2000, 1e10}};
    for (const auto& row : rows) {
        SCOPED_TRACE(row.owned);
        Game game = roundEnd(row.owned);
        const TrophyGoal goal = nextTrophy(game);
        EXPECT_EQ(goal.level, row.level);
        EXPECT_EQ(goal.price, row.price);
        EXPECT_EQ(goal.levels, 5 * row.level);
        EXPECT_TRUE(goal.buyable);
        // The money just covers the price, so a single unit less must already turn the offer down.
        game.money -= 1;
        EXPECT_FALSE(nextTrophy(game).buyable);
    }
}

TEST(Trophy, NeedsFiveFactoriesThatHaveEarnedTheirUpgrade) {
    Game game = roundEnd(0);
    game.factory[3].upgradeRequired = false;
    openFactories(game, 4);
    const TrophyGoal goal = nextTrophy(game);
    EXPECT_EQ(goal.factories[2], TrophyGoal::complete);
    EXPECT_EQ(goal.factories[3], TrophyGoal::reached);
    EXPECT_EQ(goal.factories[5], TrophyGoal::unopened);
    // Four open factories at level 20 make 80. The third counts although it is only reached, the
    // unopened fifth adds nothing.
    EXPECT_EQ(goal.levels, 80);
    EXPECT_FALSE(goal.allComplete);
    EXPECT_FALSE(buyTrophy(game, now));
}

TEST(Trophy, NothingIsForSaleAfterTheHundredth) {
    Game game = roundEnd(numberOfTrophies);
    // With money in plenty, it is the number of trophies that ends the sale.
    game.money = 1e15;
    EXPECT_EQ(nextTrophy(game).trophy, 0);
    EXPECT_FALSE(roundComplete(game));
    EXPECT_FALSE(buyTrophy(game, now));
}

TEST(Trophy, IsBoughtOnce) {
    Game game = roundEnd(4);
    EXPECT_TRUE(buyTrophy(game, now));
    EXPECT_TRUE(game.trophyBought);
    EXPECT_FALSE(buyTrophy(game, now));
    EXPECT_FALSE(roundComplete(game));
}
