/*
 * Checks the arithmetic behind a level's product and board, and the profit factor with the text
 * that shows it.
 */
#include "game/orders.h"

#include <gtest/gtest.h>

#include "game/boosts.h"
#include "game/new_game.h"

namespace {

TEST(OrdersTest, everyLevelBringsAProductEveryTwentyABoard) {
    struct Case {
        int level, product, board;
    };
    // Products run from 1 to 20 and then a new board begins; after seven boards, at level 141, the
    // first returns. Level 2000 is the last product of the hundredth board, and 99 modulo 7 is 1,
    // so it shows board 2.
    const Case cases[] = {{1, 1, 1},   {20, 20, 1},  {21, 1, 2},  {40, 20, 2},  {41, 1, 3},
                          {121, 1, 7}, {140, 20, 7}, {141, 1, 1}, {2000, 20, 2}};
    for (const auto& [level, product, board] : cases) {
        EXPECT_EQ(productAtLevel(level), product) << level;
        EXPECT_EQ(boardAtLevel(level), board) << level;
    }
}

TEST(OrdersTest, profitMultipliesByUpgradesAndTools) {
    struct Case {
        int upgrade, level;
        double tools;
        const char* text;
    };
    // One decimal is shown below ten and none from there on. The last case is twice 5 * 10 * 15,
    // so the tenth upgrade counts for more than its number.
    const Case cases[] = {{1, 1, 1, "5.0X"}, {2, 1, 1, "10X"}, {1, 33, 1, "6.0X"}, {10, 1, 15, "1500X"}};
    for (const auto& [upgrade, level, tools, text] : cases) {
        Game game = newGame();
        game.factory[1].factoryUpgradeLevel = upgrade;
        game.factory[1].startedPowerUp = static_cast<int>(PowerUp::profit);
        game.factory[1].powerUpLevel = level;
        game.goldToolsMultiplier = tools;
        EXPECT_EQ(profitText(profitBoost(game)), text);
    }
    EXPECT_EQ(profitText(7.5), "7.5X");
}

}  // namespace
