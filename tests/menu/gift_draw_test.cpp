/*
 * Plays the daily draw from the menu: a box is picked, opens after some four seconds, and its
 * prizes are caught by tapping them. The tests turn on the moment of opening. Before it, an
 * interruption costs neither bills nor the draw; after it, the bills belong to the player even if
 * nothing is caught. Once the prizes are gone comes the question about reminders, and a yes must
 * hold however soon the player leaves.
 */
#include "menu/gift_draw.h"

#include <gmock/gmock.h>

#include "floor/floor.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "menu/quit_dialog.h"
#include "menu/reminder_question.h"
#include "player.h"
#include "scene/status_bar.h"

namespace {

class GiftDrawTest : public testing::Test {
  protected:
    GiftDrawTest() {
        player.wait(6000);
        player.game().factory[1].factoryLevel = 5;
        player.scene().floor->tabSwitch->selectTab(4);
        player.wait(300);
        // Noted before the draw, as the sum from which the tests count what was won.
        bills = player.game().bills;
        open();
    }
    void open() {
        player.tap(menu().cabinet->gift);
        player.wait(300);
        ASSERT_TRUE(menu().draw);
    }
    // Returns half a second after the phone's own question was answered, sooner than the 3500 ms
    // the first test grants. The tests that use it leave right then.
    void agreeToReminders() {
        pick();
        player.wait(opened);
        for (const auto& prize : menu().draw->prizes->prizes) player.tap(prize.group);
        player.wait(2500);
        ASSERT_TRUE(menu().reminderQuestion);
        player.tap(menu().reminderQuestion->question.answers[ReminderQuestion::yes]);
        player.wait(200);
        player.handset->phone.alerts.answer(1);
        player.wait(500);
    }
    void pick() { player.tap(menu().draw->boxes[2].group); }
    Menu& menu() { return *player.scene().menu; }

    // Safely past the opening, in milliseconds.
    static constexpr int opened = 5000;
    Player player;
    double bills = 0;
};

TEST_F(GiftDrawTest, PaysOnceAndAsksAboutTheNext) {
    pick();
    // A second tap on the picked box must not draw again.
    player.tap(menu().draw->boxes[2].group);
    player.wait(opened);
    const double won = player.game().bills - bills;
    EXPECT_GE(won, 2);
    EXPECT_EQ(player.game().dailyDrawsLeft, 0);
    auto& prizes = menu().draw->prizes->prizes;
    for (std::size_t i = 0; i < prizes.size(); ++i) {
        // Noted before the first tap, so the second hits the same place although that prize has
        // been caught.
        const auto at = prizes[i].group->bounds().middle();
        player.tap(at.x, at.y);
        player.tap(at.x, at.y);
    }
    player.wait(1500);
    EXPECT_FALSE(menu().draw);
    // The bills were credited when the box opened; catching the prizes must not add them again.
    EXPECT_EQ(player.game().bills, bills + won);
    EXPECT_TRUE(menu().cabinet->group->visible);
    EXPECT_FALSE(menu().cabinet->gift->visible);

    ASSERT_TRUE(menu().reminderQuestion);
    player.wait(900);
    player.tap(menu().reminderQuestion->question.answers[ReminderQuestion::yes]);
    player.wait(200);
    EXPECT_FALSE(menu().reminderQuestion);
    player.handset->phone.alerts.answer(1);
    player.wait(3500);
    EXPECT_GT(player.handset->phone.reminders.scheduled.size(), 0);
}

/** Ten that were bought meanwhile are no prizes. */
TEST_F(GiftDrawTest, CountsEveryBillThatIsCaught) {
    const auto shown = [this] { return player.scene().statusBar->billCount->letters(); };
    pick();
    player.wait(opened);
    player.game().bills += 10;
    player.wait(50);
    // The game already holds the won bills, but the counter leaves them out until they are caught.
    // From 20 bills it shows 30 after the purchase and 31 after the first prize.
    EXPECT_EQ(shown(), stage::numberText(bills + 10));
    player.tap(menu().draw->prizes->prizes[0].group);
    player.wait(500);
    EXPECT_EQ(shown(), stage::numberText(bills + 11));
}

/** His coins come in behind the boxes, without a sound. */
TEST_F(GiftDrawTest, DrumsAloneWhateverEndsOnTheFloor) {
    // Lists the channels that are playing, so a sound that joined or replaced the drums would
    // change the list.
    const auto heard = [this] {
        std::vector<int> list;
        for (int channel = 1; channel <= stage::Audio::channels; ++channel)
            if (player.handset->stage.audio.playing(channel)) list.push_back(channel);
        return list;
    };
    player.scene().floor->powerUps->startPowerUp(PowerUp::speed);
    player.wait(3000);
    player.scene().floor->tabSwitch->selectTab(4);
    player.wait(300);
    open();
    pick();
    player.wait(1000);
    const auto drums = heard();
    EXPECT_EQ(drums.size(), 1);
    const double money = player.game().money;
    player.game().factory[1].workerStats[5].readyCount = 2;
    player.game().factory[1].workerStats[5].stackValue = 100;
    // Moves the start back so that the power-up runs out during the draw.
    player.game().factory[1].powerUpStartTime -= 1000;
    player.wait(1100);
    // Shows that coins did come in; otherwise the unchanged sound would prove nothing.
    EXPECT_GT(player.game().money, money);
    EXPECT_EQ(heard(), drums);
}

/** Many put the phone away at once. */
TEST_F(GiftDrawTest, RemindsAlsoWhoLeavesRightAfterHisYes) {
    agreeToReminders();
    player.handset->suspend();
    EXPECT_GT(player.handset->phone.reminders.scheduled.size(), 0);
}

TEST_F(GiftDrawTest, RemindsAlsoWhoQuitsRightAfterHisYes) {
    agreeToReminders();
    player.handset->back();
    player.wait(1500);  // this key comes where the last one was
    player.tap(menu().quitDialog->yes);
    player.wait(500);
    ASSERT_TRUE(player.handset->phone.ended());
    EXPECT_GT(player.handset->phone.reminders.scheduled.size(), 0);
}

/** A call in the four seconds before the box opens. */
TEST_F(GiftDrawTest, IsntLostBeforeItOpens) {
    pick();
    player.wait(2000);
    player.away(30);
    EXPECT_FALSE(menu().draw);
    EXPECT_EQ(player.game().bills, bills);
    // The draw is used up when the box opens, not when it is picked, so it is still there after
    // the call and after a restart.
    EXPECT_EQ(player.game().dailyDrawsLeft, 1);
    EXPECT_TRUE(menu().cabinet->gift->visible);

    open();
    pick();
    player.wait(2000);
    player.close();
    player.start();
    player.wait(6000);
    EXPECT_EQ(player.game().dailyDrawsLeft, 1);
}

TEST_F(GiftDrawTest, IsThePlayersOnceItIsOpen) {
    pick();
    player.wait(opened);
    const double now = player.game().bills;
    player.scene().floor->tabSwitch->selectTab(1);  // as when an event ends
    // Leaving early drops the prizes still in the air, so the counter has to go straight to the
    // full sum.
    EXPECT_EQ(player.scene().statusBar->billCount->letters(), stage::numberText(now));
    player.close();
    player.start();
    player.wait(6000);
    EXPECT_EQ(player.game().bills, now);
    EXPECT_EQ(player.game().dailyDrawsLeft, 0);
}

TEST_F(GiftDrawTest, LeavingKeepsIt) {
    player.handset->back();
    EXPECT_FALSE(menu().draw);
    EXPECT_TRUE(menu().cabinet->gift->visible);
    open();
    pick();
    // Until a box is picked, going back closes the draw and keeps the gift. From then on the key
    // must do nothing.
    player.handset->back();
    EXPECT_TRUE(menu().draw) << "no way back any more";
}

}  // namespace
