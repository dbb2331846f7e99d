#include "floor/floor_test.h"
#include "scene/tabs.h"

namespace {

class StatusBarTest : public FloorTest {
  protected:
    StatusBarTest() { make(scene.sheets, scene.tabs, scene.statusBar); }
    StatusBar& bar() { return *scene.statusBar; }
};

TEST_F(StatusBarTest, countsCoinsInShortAndBillsInFull) {
    game.money = 1234567;
    game.money2 = 42;
    bar().updateMoneyCount(true);
    EXPECT_EQ(bar().moneyCount->letters(), "1234 K");
    EXPECT_GT(bar().moneyCount->scaleX, 1);
    pass(450);
    EXPECT_EQ(bar().moneyCount->scaleX, 1);
    game.currentFactory = eventFactoryNumber;
    bar().updateMoneyCount();
    EXPECT_EQ(bar().moneyCount->letters(), "42");

    game.bills = 123456;
    bar().updateBillCount(true);
    EXPECT_EQ(bar().billCount->letters(), "123456");
    EXPECT_EQ(bar().billCount->scaleX, 1);
    bar().updateBillCount(false, 5);
    EXPECT_EQ(bar().billCount->letters(), "5");
    EXPECT_GT(bar().billCount->scaleX, 1);
}

TEST_F(StatusBarTest, sellsBillsToThoseWhoKnowTheGame) {
    int asked = 0;
    const auto heard = bar().billShopWanted.listen([&] { ++asked; });
    game.factory[1].factoryLevel = 9;
    bar().updateBillCount();
    EXPECT_FALSE(bar().billPlusButton->visible);
    game.factory[1].factoryLevel = 10;
    bar().updateBillCount();
    EXPECT_TRUE(bar().billPlusButton->visible);
    EXPECT_GT(bar().billPlusButton->bounds().xMin, bar().billCount->x + bar().billCount->width() - 1);
    tap(bar().billPlusButton);
    EXPECT_EQ(asked, 1);
}

TEST_F(StatusBarTest, aTouchTakenAwayLeavesNothingPressed) {
    int asked = 0;
    const auto heard = bar().earningsWanted.listen([&] { ++asked; });
    for (const auto& button : {bar().leftButton, bar().factoryButton}) {
        touch(Phase::began, button);
        EXPECT_LT(std::abs(button->scaleX), button.rest.scaleX);
        stage.cancelTouches();
        pass(300);
        EXPECT_EQ(button->scaleX, button.rest.scaleX);
    }
    EXPECT_EQ(bar().leftButton->name(), "arrowoff");
    EXPECT_EQ(asked, 0);
    tap(bar().factoryButton);
    EXPECT_EQ(asked, 1);
}

TEST_F(StatusBarTest, aLevelUpShinesForThreeSeconds) {
    game.levelingUp = true;
    bar().animateProgressBarLevelUp();
    bar().updateIconVisibility();  // as whatever else changes meanwhile
    EXPECT_FALSE(bar().levelCount->visible);
    pass(2900);
    EXPECT_TRUE(game.levelingUp);
    pass(200);
    EXPECT_FALSE(game.levelingUp);
    EXPECT_TRUE(bar().levelCount->visible);
    EXPECT_EQ(stage.tweens.count(), 0);
}

TEST_F(StatusBarTest, aPowerUpTakesThePlaceOfTheArrows) {
    EXPECT_TRUE(bar().leftButton->visible);
    int& running = game.factory[game.currentFactory].startedPowerUp;
    running = 1;
    bar().showPowerUp(0.5, 65);
    bar().startGlow();
    EXPECT_EQ(stage.tweens.count(), 2);
    EXPECT_TRUE(bar().powerUpShown());
    EXPECT_FALSE(bar().leftButton->visible);
    running = 0;
    bar().hidePowerUp();
    EXPECT_EQ(stage.tweens.count(), 0);
    EXPECT_TRUE(bar().leftButton->visible);
}

TEST_F(StatusBarTest, whatLiesOverTheFloorHidesWhatLeadsAway) {
    const auto screen = stage.root()->group();
    bar().updateIconVisibility();
    EXPECT_TRUE(bar().factoryButton->visible);
    EXPECT_TRUE(bar().energyBar->visible);

    scene.overlays.coinRainDialog = screen;
    bar().updateIconVisibility();
    EXPECT_FALSE(bar().factoryButton->visible);
    EXPECT_TRUE(bar().energyBar->visible);

    scene.overlays.collectDialog = screen;
    bar().updateIconVisibility();
    EXPECT_FALSE(bar().energyBar->visible);
    screen->visible = false;
    bar().updateIconVisibility();
    EXPECT_TRUE(bar().energyBar->visible);
}

}  // namespace
