/*
 * Sets up game state for a floor, redraws the order board and compares its pictures, texts and
 * glove indicator with known values. The fixture assembles the floor and fixes level, product and
 * upgrade of factory 2, the one on screen. Tests then change single fields of the game and call
 * the board's methods directly or tap its texture. Beats and delayed indicator changes need time,
 * so pass is called between an action and its check.
 */
#include "floor/order_board.h"
#include "floor/floor.h"

#include "floor/floor_test.h"
#include "game/work.h"

namespace {

class OrderBoardTest : public FloorTest {
  protected:
    // With product 5 in factory 2 the board's product picture is "25", and upgrade level 2 gives
    // the text "X 2"; the tests below rely on both.
    OrderBoardTest() {
        floor.assemble();
        game.factory[2].factoryLevel = 25;
        game.factory[2].currentProductId = 5;
        game.factory[2].factoryUpgradeLevel = 2;
    }
    OrderBoard& board() { return *scene.floor->orderBoard; }
};

TEST_F(OrderBoardTest, showsTheOrderOrTheBonusJob) {
    struct Case {
        int status, factory;
        bool job;
    };
    // The job takes the board when the status is 2 and its factory is the one on screen. Either
    // condition alone leaves the order: status 1 in factory 2 and status 2 in factory 1 both show
    // "25", while the last case shows "29" for job 9.
    for (const auto& [status, factory, job] :
         {Case{0, 0, false}, {1, 2, false}, {2, 1, false}, {2, 2, true}}) {
        game.bonusJobAvailableStatus = status;
        game.bonusJobFactory = factory;
        game.bonusJobId = 9;
        board().updateOrderBoard();
        EXPECT_EQ(board().texture->name(), "2");
        EXPECT_EQ(board().product->name(), job ? "29" : "25") << status << " in " << factory;
        EXPECT_EQ(board().valueText->visible, !job);
        EXPECT_EQ(board().multiplierText->visible, !job);
        // The text is written even while a job hides it, so it is the same in all four cases.
        EXPECT_EQ(board().multiplierText->letters(), "X 2");
        EXPECT_EQ(board().bonusJobRewardBillStack->visible, job);
        EXPECT_EQ(scene.statusBar->energyBar->desaturation, job ? 1 : 0);
    }
    // Upgrade level 1 multiplies nothing, so the multiplier stays hidden although no job covers
    // it.
    game.bonusJobAvailableStatus = 0;
    game.factory[2].factoryUpgradeLevel = 1;
    board().updateOrderBoard();
    EXPECT_FALSE(board().multiplierText->visible);
    EXPECT_FALSE(board().bonusJobRewardBillStack->visible);
}

TEST_F(OrderBoardTest, theMultiplierBeatsWhileTheProfitPowerUpRuns) {
    run(PowerUp::profit);
    board().updateOrderBoard();
    EXPECT_EQ(board().bigMultiplier->letters(), "10X");
    EXPECT_FALSE(board().multiplierText->visible);
    board().animateMultiplier();
    // After 100 ms the beat is near its peak of 1.5; 410 ms later it has shrunk below 1.1.
    pass(100);
    EXPECT_NEAR(board().bigMultiplier->scaleX, 1.5, 0.01);
    pass(410);
    EXPECT_LT(board().bigMultiplier->scaleX, 1.1);
    board().stopMultiplier();
    EXPECT_FALSE(board().bigMultiplier->visible);
    EXPECT_TRUE(board().multiplierText->visible);
    // Stopping must also cancel the tween, or the beat would go on under a hidden text.
    EXPECT_EQ(stage.tweens.count(), 0);
}

TEST_F(OrderBoardTest, theLongestNumbersShareTheirLine) {
    game.factory[2].productValues[25] = 229500;
    game.factory[2].factoryUpgradeLevel = 10;
    game.goldToolsMultiplier = 210;
    board().updateOrderBoard();
    EXPECT_EQ(board().multiplierText->letters(), "X 4200");
    // From left to right the value, the multiplier and the board's edge may not overlap, even with
    // numbers this long.
    EXPECT_LT(board().valueText->bounds().xMax, board().multiplierText->bounds().xMin);
    EXPECT_LT(board().multiplierText->bounds().xMax, board().texture->bounds().xMax);
}

TEST_F(OrderBoardTest, onlyTheFactoryOnScreenChangesItsProductAtOnce) {
    game.factory[1].factoryLevel = 41;
    board().selectNextProduct(1);
    // The choice is stored for factory 1, but the board keeps its picture because factory 2 is on
    // screen.
    EXPECT_EQ(game.factory[1].currentProductId, 1);
    EXPECT_NE(board().product->name(), "1");
    board().selectNextProduct(2);
    EXPECT_EQ(productInWork(game), 5);
    EXPECT_EQ(board().product->name(), "25");
}

TEST_F(OrderBoardTest, aTapSwitchesTheGloveOnceItIsOwned) {
    const auto& running = scene.timers.autoClickerTimer;
    // At glove level 0 a tap must change nothing.
    tap(board().texture);
    EXPECT_FALSE(game.autoClickEnabled);
    EXPECT_FALSE(board().autoClickerIndicator->visible);

    game.autoClickerLevel = 2;
    // The switch happens when the finger lifts, not when it lands.
    touch(Phase::began, board().texture);
    EXPECT_FALSE(running.running());
    touch(Phase::ended, board().texture);
    EXPECT_TRUE(running.running());
    EXPECT_EQ(board().autoClickerIndicator->name(), "on");
    pass(110);
    EXPECT_EQ(scene.floor->boss->face->name(), "2-worry");
    tap(board().texture);
    EXPECT_FALSE(running.running());
    EXPECT_EQ(board().autoClickerIndicator->name(), "off");

    // While the motivator runs, a tap on the board cannot start the glove's timer.
    run(PowerUp::motivator);
    tap(board().texture);
    EXPECT_FALSE(running.running());
}

TEST_F(OrderBoardTest, theGloveComesBackWithoutASound) {
    game.autoClickerLevel = 1;
    board().enableAutoClick(false);
    EXPECT_TRUE(game.autoClickEnabled);
    // The game state changes at once, but the indicator follows within 210 ms.
    EXPECT_EQ(board().autoClickerIndicator->name(), "off");
    pass(210);
    EXPECT_EQ(board().autoClickerIndicator->name(), "on");
    board().disableAutoClick();
    // The long wait shows that no delayed change turns the indicator on again.
    pass(2000);
    EXPECT_EQ(board().autoClickerIndicator->name(), "off");
    EXPECT_FALSE(game.autoClickEnabled);
}

}  // namespace
