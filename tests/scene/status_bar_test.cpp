/*
 * Sets values in the game, lets a frame pass and reads from the status bar what it has made of
 * them. The bar follows the game in each frame, so most changes need a pass(10) before they can be
 * seen. Bills that are still flying are held back from the count by Underway. The rest is about
 * when the bar's buttons show, what they call for and how its animations end.
 */
#include "floor/floor_test.h"
#include "floor/power_ups.h"
#include "player.h"
#include "scene/tabs.h"
#include "scene/underway.h"

namespace {

class StatusBarTest : public FloorTest {
  protected:
    StatusBarTest() { make(scene.sheets, scene.tabs, scene.statusBar); }
    StatusBar& bar() { return *scene.statusBar; }
};

TEST_F(StatusBarTest, countsCoinsInShortAndBillsInFull) {
    game.money = 1234567;
    game.money2 = 42;
    game.bills = 123456;
    pass(10);
    // Thousands are cut off and not rounded, or 1234567 would read 1235.
    EXPECT_EQ(bar().moneyCount->letters(), "1234 K");
    EXPECT_EQ(bar().moneyCount->scaleX, 1);
    EXPECT_EQ(bar().billCount->letters(), "123456");
    EXPECT_GT(bar().billCount->scaleX, 1);
    // In the event's factory the bar counts money2 in place of money.
    game.currentFactory = eventFactoryNumber;
    bar().popCoins();
    pass(10);
    EXPECT_EQ(bar().moneyCount->letters(), "42");
    EXPECT_GT(bar().moneyCount->scaleX, 1);
    pass(450);
    EXPECT_EQ(bar().moneyCount->scaleX, 1);
    // Compared with its rest scale, since the count need not rest at 1.
    EXPECT_EQ(bar().billCount->scaleX, bar().billCount.rest.scaleX);
}

/** The key behind them stands free. */
TEST(ManyBills, LeaveRoomForAPowerUp) {
    // The key's right edge may reach over the picture's left edge by less than this, in layout
    // units, as nothing is drawn there.
    constexpr double emptyEdges = 16;  // of both pictures
    for (const char* phone : {"android", "apple", "tablet", "short", "amazon"}) {
        Player player(phone);
        player.wait(6000);
        player.scene().floor->powerUps->startPowerUp(PowerUp::speed);
        // Five, six and seven digits: the number grows and the key has to make way without
        // touching the power-up.
        for (const double bills : {99999.0, 999999.0, 9999999.0}) {
            player.game().bills = bills;
            player.wait(300);
            const StatusBar& bar = *player.scene().statusBar;
            const Bounds key = bar.billPlusButton->bounds();
            const Bounds picture = player.scene().floor->powerUps->image->bounds();
            EXPECT_LT(key.xMax - picture.xMin, emptyEdges * player.scene().layout.scaler) << phone << bills;
            EXPECT_GT(key.xMin, bar.billCount->bounds().xMax - 1) << phone << bills;
        }
    }
}

// The count is the game's bills less those in flight, and never below 0. Of 5 bills 3 fly, so it
// shows 2, and 3 when one has landed. With 4 spent it would be 1 - 2 = -1 and shows 0. Back at 5,
// with 2 and 1 in flight from two sources, it shows 2.
TEST_F(StatusBarTest, countsBillsAsTheyLand) {
    const auto shows = [this](const std::string& bills) {
        pass(10);
        return bar().billCount->letters() == bills;
    };
    game.bills = 5;
    Underway gone{scene, Currency::bills};
    {
        // Goes out of scope with two bills still in flight. They count at once then, so 5 - 1 = 4
        // is shown, but the number doesn't pop as it does for a landing.
        Underway three{scene, Currency::bills};
        three.fly(3);
        EXPECT_TRUE(shows("2"));
        three.land(1);
        EXPECT_TRUE(shows("3"));
        EXPECT_GT(bar().billCount->scaleX, 1);
        game.bills -= 4;  // he spends what he hasn't seen yet
        EXPECT_TRUE(shows("0"));
        game.bills += 4;
        // Gives the pop of the last landing time to end, so that the scale checked below is that
        // of a number at rest.
        pass(200);
        gone.fly(1);
        EXPECT_TRUE(shows("2"));
        pass(200);
    }
    EXPECT_TRUE(shows("4"));
    EXPECT_EQ(bar().billCount->scaleX, 1) << "nothing landed";
    gone.land(1);
    EXPECT_TRUE(shows("5"));
}

TEST_F(StatusBarTest, sellsBillsToThoseWhoKnowTheGame) {
    int asked = 0;
    const auto heard = bar().billShopWanted.listen([&] { ++asked; });
    // One level short of the 10 from which the button shows.
    game.factory[1].factoryLevel = 9;
    pass(10);
    EXPECT_FALSE(bar().billPlusButton->visible);
    game.factory[1].factoryLevel = 10;
    pass(10);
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
        // The system takes the touch away: the button must go back to its size, but this is no
        // tap, so nobody is asked.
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
    pass(10);
    EXPECT_FALSE(bar().levelCount->visible);
    // This makes 2910 ms since the start, just short of the three seconds; the next step goes to
    // 3110.
    pass(2900);
    EXPECT_TRUE(game.levelingUp);
    pass(200);
    EXPECT_FALSE(game.levelingUp);
    EXPECT_TRUE(bar().levelCount->visible);
    EXPECT_EQ(stage.tweens.count(), 0);
}

TEST_F(StatusBarTest, aPowerUpTakesThePlaceOfTheArrows) {
    EXPECT_TRUE(bar().leftButton->visible);
    // A reference into the game, so that setting it below starts and ends the power-up for the bar
    // too.
    int& running = game.factory[game.currentFactory].startedPowerUp;
    running = 1;
    bar().showPowerUp(0.5, 65);
    bar().startGlow();
    EXPECT_EQ(stage.tweens.count(), 2);
    pass(10);
    EXPECT_TRUE(bar().powerUpShown());
    EXPECT_FALSE(bar().leftButton->visible);
    running = 0;
    bar().hidePowerUp();
    // Checked before a frame has passed: hidePowerUp() itself has to stop both tweens of the glow.
    EXPECT_EQ(stage.tweens.count(), 0);
    pass(10);
    EXPECT_TRUE(bar().leftButton->visible);
}

TEST_F(StatusBarTest, whatLiesOverTheFloorHidesWhatLeadsAway) {
    const auto screen = stage.root()->group();
    pass(10);
    EXPECT_TRUE(bar().factoryButton->visible);
    EXPECT_TRUE(bar().energyBar->visible);

    // The coin rain hides the way to other factories but leaves the energy; the collect dialog
    // hides the energy as well.
    scene.overlays.coinRainDialog = screen;
    pass(10);
    EXPECT_FALSE(bar().factoryButton->visible);
    EXPECT_TRUE(bar().energyBar->visible);

    scene.overlays.collectDialog = screen;
    pass(10);
    EXPECT_FALSE(bar().energyBar->visible);
    // An overlay that is set but not visible counts as none.
    screen->visible = false;
    pass(10);
    EXPECT_TRUE(bar().energyBar->visible);
}

}  // namespace
