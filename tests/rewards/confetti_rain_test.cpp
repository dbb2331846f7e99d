/*
 * Lets bills, coins and confetti rain and measures how long they fall, what they lie over and what
 * they hold up. The rain is the one that belongs to the player's rewards, and the pieces are
 * children of its group, counted while visible. Time passes only through player.wait(), so lengths
 * can be checked to a few frames. Coins keep confetti and a further sale of coins away until their
 * time is over.
 */
#include "rewards/confetti_rain.h"

#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/levels.h"
#include "floor/speech_bubble.h"
#include "rich_player.h"
#include "scene/status_bar.h"
#include "shop/coin_rain_dialog.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"

namespace {

class ConfettiRainTest : public testing::Test {
  protected:
    ConfettiRain& rain() { return *player.rewards().confettiRain; }
    // Children count from 1. A piece that has landed stays in the group unseen, so the number of
    // children says nothing about what still falls.
    int falling() {
        int pieces = 0;
        for (int i = 1; i <= rain().group->count(); ++i) pieces += rain().group->child(i)->visible;
        return pieces;
    }
    /** How many milliseconds something falls. */
    int lasts() {
        // Goes on frame by frame until nothing is visible. The first 300 ms are waited in any
        // case, so that a rain still about to begin isn't taken for one that is over.
        int time = 0;
        do {
            player.wait(Player::frame);
            time += Player::frame;
        } while (falling() > 0 || time < 300);
        return time;
    }

    RichPlayer player;
};

TEST_F(ConfettiRainTest, ManyBillsRainLonger) {
    // Waves come every 120 ms; the last bills are gone 630 ms later.
    const struct {
        double bills;
        int waves;
    } cases[] = {{30, 6}, {150, 5}, {420, 14}, {1500, 49}};
    for (const auto& [bills, waves] : cases) {
        rain().moneyRain(bills);
        // 30 bills come in 6 waves: 6 * 120 + 630 = 1350 ms; 1500 bills in 49 waves take 6510 ms.
        // Three frames of 20 ms are allowed either way.
        EXPECT_NEAR(lasts(), waves * 120 + 630, 60) << bills;
    }
}

TEST_F(ConfettiRainTest, WhoPaidForBillsSeesThemInTheLight) {
    const Scene& scene = player.scene();
    scene.floor->employeeBoard->showDialog();
    player.wait(1000);
    const Ref<Object> darkness = scene.layers.dialogs->child(1);
    ASSERT_TRUE(darkness->shown());
    // Asking for bills comes before the rain, while the dialog and its darkness are still there.
    // Rain and speech bubble then have to lie before them.
    scene.statusBar->billShopWanted();
    rain().moneyRain(30);
    player.wait(500);
    EXPECT_TRUE(rain().group->isBefore(scene.overlays.employeeDialog));
    ASSERT_TRUE(scene.floor->speechBubble->group->shown());
    EXPECT_TRUE(scene.floor->speechBubble->group->isBefore(darkness));
}

TEST_F(ConfettiRainTest, CoinsLetNoConfettiComeBetween) {
    rain().coinRain(500);
    player.wait(500);
    EXPECT_FALSE(rain().show());
    rain().removeImmediately();
    EXPECT_EQ(falling(), 0);
    // Removing the coins doesn't shorten their time: confetti is refused until they would have
    // landed by themselves, and 2360 ms later it is allowed.
    EXPECT_FALSE(rain().show());  // until the coins would have been over
    player.wait(80 * 17 + 1000);
    EXPECT_TRUE(rain().show());
}

TEST_F(ConfettiRainTest, StaysInTheFactoryThatIsCelebrated) {
    FactorySwitch& way = *player.scene().floor->factorySwitch;
    rain().show();
    player.wait(500);
    // A change to the factory he is already in is none, and the confetti goes on. Only the step to
    // the neighbour clears it.
    way.changeFactory(player.game().currentFactory);
    EXPECT_GT(falling(), 0);
    way.changeToNeighbour(1);
    player.wait(500);
    EXPECT_EQ(falling(), 0);
}

TEST_F(ConfettiRainTest, NoCoinsAreSoldUntilTheLastOnesLie) {
    Shop& shop = *player.scene().shop;
    shop.coinsFell(500);
    player.wait(2000);
    // After 2000 ms the coins still count as falling and no dialog opens; 500 ms later the same
    // wish is granted.
    shop.upgrades->coinRainWanted();
    EXPECT_FALSE(shop.coinRain);
    player.wait(500);
    shop.upgrades->coinRainWanted();
    EXPECT_TRUE(shop.coinRain);
}

TEST_F(ConfettiRainTest, PiecesAreUsedAgain) {
    rain().show(true);
    player.wait(5000);
    // The first shower makes all the pieces needed. Five more must find enough of them unseen in
    // the group, or it would grow with every celebration.
    const int pieces = rain().group->count();
    EXPECT_EQ(falling(), 0);
    for (int i = 0; i < 5; ++i) {
        rain().show(true);
        player.wait(5000);
    }
    EXPECT_EQ(rain().group->count(), pieces);
}

TEST_F(ConfettiRainTest, ANewLevelIsCelebrated) {
    player.wait(2000);
    // Whatever fell at the start must be gone, so that the pieces seen later can only come from
    // the new level.
    ASSERT_EQ(falling(), 0);
    player.scene().floor->levels->levelReached(1);
    player.wait(400);
    EXPECT_GT(falling(), 0);
}

}  // namespace
