#include "production/offline.h"

#include <gtest/gtest.h>

#include "main/new_game.h"

namespace {

constexpr Seconds noon = 1'700'000'000;
constexpr Seconds hour = 3600;

/** The second factory, unseen since noon: one worker of level 4 at products of 8 strokes and 100 coins. */
class OfflineTest : public testing::Test {
  protected:
    OfflineTest() {
        game.lastActiveFactory = 2;
        factory.productClicks = List<double>::of(20, 8);
        factory.productValues = List<double>::of(20, 100);
        factory.tableLevel = 5;
        factory.currentProductId = 3;
        factory.suspendTime = noon;
        slot = {.workerType = 7, .level = 4, .enabled = true};
    }

    Game game = newGame({});
    Factory& factory = game.factory[2];
    WorkerStats& slot = factory.workerStats[1];
};

TEST_F(OfflineTest, workGoesOnWhereItWasLeft) {
    slot.currentItemProgress = 2;
    auto made = getFactoryStatistics(game, 2, noon + 7);
    EXPECT_EQ(made.products, 3);
    EXPECT_EQ(made.money, 300);
    EXPECT_EQ(slot.currentItemProgress, 6);
    EXPECT_EQ(slot.readyStack, (List<int>{3, 3, 3, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0}));
    // Whoever looks every second sees the same.
    for (int second = 8; second <= 14; ++second) made = getFactoryStatistics(game, 2, noon + second);
    EXPECT_EQ(made.products, 7);
    EXPECT_EQ(slot.currentItemProgress, 2);
    getFactoryStatistics(game, 2, noon);  // the clock was set back
    EXPECT_EQ(slot.readyCount, 7);
}

}  // namespace
