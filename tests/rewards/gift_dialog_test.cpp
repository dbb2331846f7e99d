/*
 * Plays the game through RichPlayer and checks what a caught gift box or mystery box costs and
 * gives. A test usually makes a box fly, taps it, taps in the dialog that opens, and then reads
 * the outcome from the bills and the power-up of the current factory. Videos end only when the
 * test answers a wish kept by the fake ads, so an answer can come late, or after a cancel. Time
 * passes only as the player waits, and the waits between steps are therefore part of what is
 * tested.
 */
#include "rewards/gift_box.h"

#include <algorithm>
#include <functional>

#include "floor/boss.h"
#include "floor/floor_tap.h"
#include "floor/harvest.h"
#include "floor/work_item.h"
#include "floor/worker.h"
#include "rewards/flying_reward.h"
#include "rewards/mystery_box.h"
#include "rich_player.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

class GiftDialogTest : public testing::Test {
  protected:
    // Catches the box by a tap, as a player would, while some tests call presentCaught and skip
    // the flight. The long wait at the end belongs to it: callers use dialog() straight
    // afterwards.
    void open(Flyer box) {
        player.rewards().flyingReward->appear({.flyer = box, .force = true});
        player.wait(300);
        player.tap(player.rewards().flyingReward->group);
        player.wait(7000);
    }
    // Dereferences without a check, so it may be called only while a dialog is open. Don't keep
    // the reference beyond closing; where a dialog might be missing, the tests assert giftDialog
    // first.
    GiftDialog& dialog() { return *player.rewards().giftDialog; }
    // Only taps. Whether a bill is taken is the game's decision: with none left, the tap asks for
    // the bill shop instead.
    void payBill() {
        player.tap(dialog().doubler->billButton);
        player.wait(300);
    }
    // Closes a gift box and sets its power-up going, unless a video is still unanswered: then the
    // tap does nothing. A mystery box has to be paid for and given time to open first.
    void start() {
        player.tap(dialog().startButton);
        player.wait(300);
    }
    const Factory& factory() { return player.game().factory[player.game().currentFactory]; }

    RichPlayer player;
};

TEST_F(GiftDialogTest, ABillTriplesItAndASecondOneMakesItSix) {
    const double bills = player.game().bills;
    // The factor isn't 3 to the power of the bills: none gives 1, one gives 3, two give 6. Over
    // the three rounds 0 + 1 + 2 = 3 bills are spent, which the last line checks.
    for (const int paid : {0, 1, 2}) {
        open(Flyer::giftBox);
        ASSERT_TRUE(player.rewards().giftDialog);
        for (int i = 0; i < paid; ++i) payBill();
        start();
        EXPECT_FALSE(player.rewards().giftDialog);
        // Which power-up the box held isn't fixed here, so the expected time is taken from the
        // rules of whichever one is running.
        const PowerUp type = runningIn(factory());
        ASSERT_NE(type, PowerUp::none);
        EXPECT_EQ(powerUpTime(factory()), rulesOf(type).duration * (paid == 0 ? 1 : 3 * paid));
        EXPECT_TRUE(player.game().uiActive);
        // The next round must read the time of its own gift, not what is left of this one.
        player.wait(130'000);
    }
    EXPECT_EQ(player.game().bills, bills - 3);
}

TEST_F(GiftDialogTest, OnceTripledItsTimeBarPulses) {
    open(Flyer::giftBox);
    EXPECT_EQ(dialog().outline->alpha, 0);
    for (int paid = 1; paid <= 2; ++paid) {
        payBill();
        // Within each window of 600 the outline has to reach both ends of its swing, 0.4 and 1.
        // Five windows in a row show that it goes on, and the outer loop that a second bill
        // doesn't stop it.
        for (int swings = 0; swings < 5; ++swings) {
            double dimmest = 1, brightest = 0;
            for (int time = 0; time < 600; time += Player::frame) {
                player.wait(Player::frame);
                dimmest = std::min(dimmest, dialog().outline->alpha);
                brightest = std::max(brightest, dialog().outline->alpha);
            }
            EXPECT_NEAR(dimmest, 0.4, 0.01);
            EXPECT_NEAR(brightest, 1, 0.01);
        }
    }
}

TEST_F(GiftDialogTest, StandsOnTheTabsWhateverBadgesTheyWear) {
    const Tabs& tabs = *player.scene().tabs;
    // Indexed by the bool of the loop: 0 without badges, 1 with them.
    double height[2];
    for (const bool badges : {false, true}) {
        for (const auto* badge : {&tabs.shopNotification, &tabs.shopNotification2, &tabs.menuNotification})
            (*badge)->sprite->visible = badges;
        // The badges are set before this call, since the height is read right after it.
        player.rewards().flyingReward->presentCaught(Flyer::mysteryBox);
        height[badges] = dialog().group->y;
        player.rewards().closeGiftDialog();
    }
    EXPECT_EQ(height[0], height[1]);
}

// Builds its own player for each phone instead of using the fixture, because the screen's profile
// is chosen in the constructor.
TEST(CaughtPresentTest, StaysOnTheScreenHoweverHighItFlew) {
    constexpr double highestFlight = 100;
    for (const char* phone : {"android", "apple", "tablet"}) {
        RichPlayer player(1, phone);
        const Layout& layout = player.scene().layout;
        FlyingReward& flyer = *player.rewards().flyingReward;
        for (const Flyer box : {Flyer::giftBox, Flyer::mysteryBox}) {
            flyer.appear({.flyer = box, .force = true});
            // Small y is high on the screen, so this puts the box just under the top inset before
            // it is caught.
            flyer.group->y = layout.topInset + highestFlight * layout.scalerY;
            flyer.presentCaught(box);
            // Starts at the bottom edge, so that the first picture already replaces it. The
            // highest point of all forty pictures counts, not only where the panel comes to rest.
            double top = player.height();
            for (int pictures = 0; pictures < 40; ++pictures) {
                player.wait(Player::frame);
                top = std::min(top, player.rewards().giftDialog->group->bounds().yMin);
            }
            EXPECT_GE(top, 0) << phone;
            player.rewards().closeGiftDialog();
        }
    }
}

/** On a tablet he holds the panel, which covers his desk. */
TEST(BossWithAGiftTest, HasTwoHands) {
    RichPlayer player(1, "tablet");
    const auto& hand = player.scene().floor->boss->handLeft;
    for (const Flyer box : {Flyer::giftBox, Flyer::mysteryBox}) {
        // No waiting on either side: the hand must be gone when this returns, and back as soon as
        // the dialog is closed.
        player.rewards().flyingReward->presentCaught(box);
        EXPECT_FALSE(hand->visible);
        player.rewards().closeGiftDialog();
        EXPECT_TRUE(hand->visible);
    }
}

TEST_F(GiftDialogTest, AQuickSecondTapIsPaidOnce) {
    const double bills = player.game().bills;
    open(Flyer::giftBox);
    player.tap(dialog().doubler->billButton);
    // Much shorter than the 300 that payBill() waits. Two taps that far apart buy twice, as the
    // first test shows; these two must count as one.
    player.wait(80);
    player.tap(dialog().doubler->billButton);
    player.wait(400);
    EXPECT_EQ(player.game().bills, bills - 1);
}

/** By the game's own work, coins and taps, before and after its start. */
TEST_F(GiftDialogTest, WhatItPromisesIsWhatItDoes) {
    Factory& here = player.game().factory[1];
    here.factoryLevel = 39;  // adds something to each
    here.bossLevel = 3;
    // progress() below takes a plain difference, which is right only while the item isn't finished
    // in between. So many clicks for a product keep it far from that.
    here.productClicks = List<double>::of(here.productClicks.size(), 1e9);
    player.game().collectionPoints = 950;
    Floor& floor = *player.scene().floor;
    for (auto& item : floor.items) item->renew();
    WorkItem& item = *floor.items[5];
    // Runs the act and returns how much the one watched item gained by it.
    const auto progress = [&item](const auto& act) {
        const double before = item.progress;
        act();
        return item.progress - before;
    };
    const auto work = [&] { return progress([&] { player.wait(1000); }); };
    const auto tap = [&] { return progress([&] { floor.floorTap->onFloorTap({.forced = true}); }); };
    // Puts a stack of known value on one table, so that harvests before and during the gift start
    // from the same goods.
    const auto harvest = [&] {
        floor.workers[5]->slot().readyCount = 1;
        floor.workers[5]->slot().stackValue = 1000;
        const double before = player.game().money;
        floor.harvest->harvestProducts(HarvestType::reward);
        return player.game().money - before;
    };
    // Pairs each gift with the one thing it should change: speed and music show in work left to
    // itself, profit in a harvest, the mug in taps.
    const struct {
        PowerUp gift;
        std::function<double()> measure;
    } cases[] = {
        {PowerUp::speed, work}, {PowerUp::profit, harvest}, {PowerUp::music, work}, {PowerUp::mug, tap}};
    for (const auto& [gift, measure] : cases) {
        // Measured before the box appears, so it is the yardstick without any gift.
        const double usual = measure();
        player.rewards().flyingReward->appear({.flyer = Flyer::giftBox, .force = true});
        // Replaces whatever appear() chose. It has to happen before the catch, which is why open()
        // isn't used here.
        player.rewards().flyingReward->gift = gift;
        player.wait(300);
        player.tap(player.rewards().flyingReward->group);
        player.wait(7000);
        const double promised = std::stod(std::string(dialog().strength->letters()));
        start();
        // The promise is the number written in the dialog. If it said 5, a ratio between 4.5 and
        // 5.5 would pass.
        EXPECT_NEAR(measure() / usual, promised, promised * 0.1) << static_cast<int>(gift);
        // Has to outlast the gift, or the next usual would be measured with it still running.
        player.wait(40'000);
    }
}

/** Nor does a phone that ends the game during it. */
TEST_F(GiftDialogTest, ACallCostsNothingOfFivefoldPay) {
    constexpr double much = 1e9;  // beside what is made meanwhile
    for (const int call : {5, 30})
        for (const bool ended : {false, true}) {
            player.scene().floor->powerUps->startPowerUp(PowerUp::profit);
            player.wait(500);
            // The scene is looked up afresh at each step, because killAndRestart() may have
            // replaced it in between.
            player.scene().floor->workers[5]->slot().readyCount = 1;
            player.scene().floor->workers[5]->slot().stackValue = much;
            const double before = player.game().money;
            player.away(call);
            if (ended) player.killAndRestart();
            player.wait(500);
            player.tap(player.scene().floor->boss->face);
            // Goods worth 1e9 must bring about 5e9. The tolerance of 0.1 leaves 1e8 for whatever
            // else is earned meanwhile.
            EXPECT_NEAR((player.game().money - before) / much, 5, 0.1) << call << ended;
            player.wait(20'000);
        }
}

TEST_F(GiftDialogTest, WithoutBillsNothingIsSold) {
    player.game().bills = 0;
    int wanted = 0;
    // The returned handle must stay in a variable for as long as the test wants to hear.
    const auto heard = player.scene().statusBar->billShopWanted.listen([&] { ++wanted; });
    open(Flyer::giftBox);
    payBill();
    EXPECT_EQ(wanted, 1);
    EXPECT_EQ(player.game().bills, 0);
    start();
    // The gift itself is still given, just not multiplied.
    EXPECT_EQ(factory().powerUpDoubler, 1);
}

TEST_F(GiftDialogTest, AVideoPaysOnceAndACancelledOneDoesNot) {
    open(Flyer::giftBox);
    player.tap(dialog().doubler->tv);
    player.wait(300);
    ASSERT_EQ(player.ads->wishes.size(), 1);
    // Counted when the video is asked for, before anybody knows how it ends.
    EXPECT_EQ(player.game().doublerAdsLeftToday, 29);
    player.tap(dialog().startButton);  // waits for the answer
    player.wait(300);
    ASSERT_TRUE(player.rewards().giftDialog);
    player.ads->wishes[0].cancel();
    player.tap(dialog().doubler->tv);
    player.wait(300);
    ASSERT_EQ(player.ads->wishes.size(), 2);
    player.ads->wishes[1].reward();
    start();
    // A watched video is worth as much as one bill, and the cancelled one added nothing.
    EXPECT_EQ(factory().powerUpDoubler, 3);
}

TEST_F(GiftDialogTest, OfTwoFingersTheFirstCounts) {
    using Phase = stage::Touch::Phase;
    for (const Flyer box : {Flyer::giftBox, Flyer::mysteryBox}) {
        open(box);
        const auto* mystery = dynamic_cast<MysteryBox*>(&dialog());
        // The button that would end the dialog: the cross on a mystery box, the start button on a
        // gift box, where the cast gives null.
        const Ref<Object> end = mystery ? Ref<Object>(mystery->closeButton) : dialog().startButton;
        const Point places[] = {dialog().doubler->tv->bounds().middle(), end->bounds().middle()};
        // Finger 0 lands on the video button and 20 later finger 1 on the button that ends the
        // dialog; they lift in the same order. The video must win, and the dialog must stay.
        for (const Phase phase : {Phase::began, Phase::ended})
            for (const int finger : {0, 1}) {
                player.handset->touch(phase, finger, places[finger].x, places[finger].y);
                player.wait(20);
            }
        player.wait(400);
        ASSERT_TRUE(player.rewards().giftDialog);  // the video's reward has somewhere to go
        player.ads->wishes.back().reward();
        player.wait(1500);
        start();
        player.wait(130'000);
    }
}

// Three ways to lose an open dialog, each of which has to lead back to the same number of bills.
// In the last one nothing but the kill follows the payment, so the result can't rest on work done
// while suspending.
TEST_F(GiftDialogTest, WhatWasPaidForAndNotUsedComesBack) {
    const double bills = player.game().bills;
    open(Flyer::giftBox);
    payBill();
    EXPECT_EQ(player.game().bills, bills - 1);
    player.handset->suspend();
    EXPECT_EQ(player.game().bills, bills - 1);  // who comes back finds his gift as he left it
    player.killAndRestart();
    EXPECT_EQ(player.game().bills, bills);

    open(Flyer::giftBox);
    payBill();
    player.rewards().closeGiftDialog();  // the event is over
    EXPECT_EQ(player.game().bills, bills);

    open(Flyer::giftBox);
    payBill();
    player.killAndRestart();  // without being put away
    EXPECT_EQ(player.game().bills, bills);
}

TEST_F(GiftDialogTest, TheFirstMysteryBoxHoldsARage) {
    open(Flyer::mysteryBox);
    payBill();
    player.wait(1500);
    start();
    EXPECT_EQ(runningIn(factory()), PowerUp::rage);
    EXPECT_EQ(powerUpTime(factory()), 30);
    EXPECT_TRUE(player.game().mysteryTutorialShown);
}

/** Apple's word of a watched video may come after its end, when the player has already paid a bill. */
TEST_F(GiftDialogTest, ABoxThatIsOpenIsNotOpenedAgain) {
    open(Flyer::mysteryBox);
    player.tap(dialog().doubler->tv);
    player.wait(300);
    ASSERT_EQ(player.ads->wishes.size(), 1);
    player.ads->wishes[0].cancel();
    payBill();
    // The same wish is answered twice, first cancelled and then rewarded. As the bill has opened
    // the box by then, the outcome must equal that of the test above: one rage, 30 long.
    player.ads->wishes[0].reward();
    player.wait(1500);
    start();
    EXPECT_EQ(runningIn(factory()), PowerUp::rage);
    EXPECT_EQ(powerUpTime(factory()), 30);
}

/** Apple's word of a watched video may come when there is nothing left that it could bring: then it is worth
    the bill that it was watched for. */
TEST_F(GiftDialogTest, AVideoIsWorthABillToWhoDidntWaitForItsNews) {
    const auto taken = [this] { start(); };
    const auto declined = [this] { player.tap(dynamic_cast<MysteryBox&>(dialog()).closeButton); };
    const auto paidAlready = [this] { payBill(); };
    // In the last case the player pays for his first mystery box, which holds a rage; so no bills
    // won from it blur the count.
    const struct {
        Flyer box;
        std::function<void()> end;
        double paid;
    } cases[] = {
        {Flyer::giftBox, taken, 0}, {Flyer::mysteryBox, declined, 0}, {Flyer::mysteryBox, paidAlready, 1}};
    for (const auto& [box, end, paid] : cases) {
        const double bills = player.game().bills;
        open(box);
        player.tap(dialog().doubler->tv);
        player.wait(300);
        // A copy, so that it can still be answered once the dialog that asked is gone.
        const VideoWish wish = player.ads->wishes.back();
        wish.cancel();
        end();
        player.wait(300);
        EXPECT_EQ(player.game().bills, bills - paid);
        wish.reward();
        // With 20 bills at first, a gift box ends at 21; the mystery box already paid for goes to
        // 19 and back to 20. The bill is there at once and must survive a restart.
        EXPECT_EQ(player.game().bills, bills - paid + 1);
        player.restart(100);
        EXPECT_EQ(player.game().bills, bills - paid + 1);
    }
}

/** While the cross springs back. */
TEST_F(GiftDialogTest, WhoIsAboutToLeaveStaysForWhatHisVideoBrings) {
    open(Flyer::mysteryBox);
    player.tap(dialog().doubler->tv);
    player.wait(300);
    const VideoWish wish = player.ads->wishes.back();
    wish.cancel();
    player.tap(dynamic_cast<MysteryBox&>(dialog()).closeButton);
    // Follows the tap without a wait, since a cross left alone has closed the box within 300.
    wish.reward();
    player.wait(1500);
    ASSERT_TRUE(player.rewards().giftDialog);
    start();
    EXPECT_EQ(runningIn(factory()), PowerUp::rage);
}

TEST_F(GiftDialogTest, BillsInAMysteryBoxAreThePlayersAtOnce) {
    // Otherwise the first box would hold the rage.
    player.game().mysteryTutorialShown = true;
    player.game().bills = 100;
    const auto shown = [this] { return player.scene().statusBar->billCount->letters(); };
    for (int tries = 0; tries < 60; ++tries) {
        open(Flyer::mysteryBox);
        const double before = player.game().bills;
        payBill();
        // The bill paid is added back. From 100 bills, a box with three leaves 102, and 102 - 100
        // + 1 = 3; a box without bills gives 0.
        const double won = player.game().bills - before + 1;
        player.game().bills += 10;  // and he buys some
        player.wait(1500);
        // Minus the one paid, plus the ten bought: 109 in that example, while the game already
        // counts 112. The three won are shown only after they have landed.
        EXPECT_EQ(shown(), stage::numberText(before + 9)) << "before they have landed";
        start();
        player.wait(2500);
        ASSERT_FALSE(player.rewards().giftDialog);
        EXPECT_EQ(shown(), stage::numberText(player.game().bills));
        if (won > 0) {
            EXPECT_GE(won, 2);
            EXPECT_LE(won, 3);
            return;
        }
        player.wait(130'000);
    }
    FAIL() << "no bills in sixty boxes";
}

TEST_F(GiftDialogTest, WhoTapsOnWhileTheOtherThumbCatchesAMysteryBoxPaysNothing) {
    open(Flyer::mysteryBox);
    // A mere point, so it outlives the dialog. The taps below go to this place whether or not a
    // button is there yet.
    const auto key = dialog().doubler->billButton->bounds().middle();
    const double bills = player.game().bills;
    for (const bool thereBefore : {true, false}) {
        player.rewards().closeGiftDialog();
        player.wait(5000);
        player.rewards().flyingReward->appear({.flyer = Flyer::mysteryBox, .force = true});
        player.wait(300);
        if (thereBefore) player.tap(key.x, key.y);
        player.tap(player.rewards().flyingReward->group);
        // These follow the catch at once, so they land where the bill button is about to be. They
        // must neither pay nor close the dialog.
        for (int taps = 4; taps > 0; --taps) player.tap(key.x, key.y);
        player.wait(300);
        EXPECT_TRUE(player.rewards().giftDialog);
        EXPECT_EQ(player.game().bills, bills);
    }
}

TEST_F(GiftDialogTest, ACrossLeavesTheMysteryBoxShut) {
    const double bills = player.game().bills;
    open(Flyer::mysteryBox);
    player.tap(dynamic_cast<MysteryBox&>(dialog()).closeButton);
    player.wait(300);
    EXPECT_FALSE(player.rewards().giftDialog);
    EXPECT_EQ(player.game().bills, bills);
    EXPECT_EQ(factory().startedPowerUp, 0);
}

}  // namespace
