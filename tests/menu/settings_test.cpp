/*
 * Opens the settings through their key in the cabinet and checks the switches, the reminder
 * permission, the links, the buttons each phone gets and the duck that pays a bill. Volumes,
 * permission state and the duck's payment live in the game, so they outlast the settings, which
 * are destroyed on closing and built again on opening. The helpers begin() and open() take a
 * player, since some tests bring phones of their own.
 */
#include "menu/settings.h"

#include <gmock/gmock.h>

#include "cloud/cloud.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "game/reminder_notes.h"
#include "menu/duck.h"
#include "player.h"

namespace {

using device::Permission;
using device::Permitted;

class SettingsTest : public testing::Test {
  protected:
    SettingsTest() { begin(player); }
    void begin(Player& who) {
        who.wait(6000);
        who.game().factory[1].factoryLevel = 10;
        who.scene().floor->tabSwitch->selectTab(4);
        who.wait(300);
        open(who);
    }
    void open(Player& who) {
        who.tap(who.scene().menu->cabinet->keys[Cabinet::settings]);
        who.wait(300);
        ASSERT_TRUE(who.scene().menu->settings);
    }
    void press(const Ref<Object>& key) {
        player.tap(key);
        player.wait(200);
    }
    // Looked up anew on each call. A reference kept from before the settings were closed would
    // point to a destroyed object.
    Settings& settings() { return *player.scene().menu->settings; }
    std::size_t reminders() { return player.handset->phone.reminders.scheduled.size(); }

    Player player;
};

TEST_F(SettingsTest, SwitchesStayAsTheyWereLeft) {
    // One press leaves the music off, and two bring the effects back on, so the volumes end at 0
    // and 1.
    press(settings().musicButton);
    press(settings().sfxButton);
    press(settings().sfxButton);
    EXPECT_EQ(player.game().musicVolume, 0);
    EXPECT_EQ(player.game().sfxVolume, 1);
    press(settings().screen.cross);
    EXPECT_FALSE(player.scene().menu->settings);
    EXPECT_TRUE(player.scene().menu->cabinet->group->visible);
    // The new buttons must take their pictures from the volumes in the game, not from how buttons
    // start out.
    open(player);
    EXPECT_EQ(settings().musicButton->name(), "musicoff");
    EXPECT_EQ(settings().sfxButton->name(), "sfxon");
    player.handset->back();
    EXPECT_FALSE(player.scene().menu->settings);
}

// Three rounds with the bell. The phone's question is refused, then an alert explains the silence
// and is refused too, and the third time the answer is yes. Reminders are scheduled after that yes
// and are gone again as soon as the bell is switched off.
TEST_F(SettingsTest, RemindersRingOnlyWhereThePhoneAllowsThem) {
    press(settings().notificationButton);
    ASSERT_TRUE(player.handset->phone.alerts.open());
    player.handset->phone.alerts.answer(2);
    player.wait(3000);
    EXPECT_EQ(settings().notificationButton->name(), "exclamationoff");
    // The refusal is remembered in the game. That is why the next press brings an alert titled
    // "Alert".
    EXPECT_EQ(player.game().notificationPermitState, 2);
    EXPECT_EQ(reminders(), 0);

    press(settings().notificationButton);
    ASSERT_TRUE(player.handset->phone.alerts.open()) << "nobody says why it stays silent";
    EXPECT_EQ(player.handset->phone.alerts.open()->title, "Alert");
    player.handset->phone.alerts.answer(2);
    player.wait(3000);
    EXPECT_EQ(settings().notificationButton->name(), "exclamationoff");

    press(settings().notificationButton);
    player.handset->phone.alerts.answer(1);
    player.wait(3000);
    EXPECT_EQ(settings().notificationButton->name(), "exclamationon");
    EXPECT_GT(reminders(), 0);
    press(settings().notificationButton);
    EXPECT_EQ(reminders(), 0) << "off is off, even if the game ends now";
}

/** Somebody has been to its settings, or it is another phone, with what was saved on the old one. */
TEST_F(SettingsTest, TheBellIsOffAsSoonAsThePhoneDoesntRing) {
    // Each row gives the phone's decision, the state the game must fall into, and the picture on
    // the bell. An undecided phone leads to notAsked and not to refused, though the bell looks the
    // same.
    const struct {
        Permitted phone;
        int answer;
        const char* bell;
    } cases[] = {{Permitted::yes, Reminding::allowed, "exclamationon"},
                 {Permitted::no, Reminding::refused, "exclamationoff"},
                 {Permitted::undecided, Reminding::notAsked, "exclamationoff"}};
    for (const auto& row : cases) {
        // Every row starts from a game that believes it is allowed, as a saved game might.
        // Otherwise the row before would decide what is seen.
        player.game().notificationPermitState = Reminding::allowed;
        settings().showReminders();
        player.handset->phone.permissions.decided[Permission::reminders] = row.phone;
        // The phone's decision changes behind the game's back, and the game has to notice it on
        // coming back.
        player.away(10);
        EXPECT_EQ(player.game().notificationPermitState, row.answer);
        EXPECT_EQ(settings().notificationButton->name(), row.bell);
        EXPECT_EQ(reminders() > 0, row.phone == Permitted::yes);
    }
}

TEST_F(SettingsTest, WaysLeadOut) {
    const auto& phone = player.handset->phone;
    int clouds = 0;
    const auto ear = player.scene().menu->cloudWanted.listen([&] { ++clouds; });
    press(settings().cloudButton);
    EXPECT_EQ(clouds, 1);
    // Closed so that the cloud dialog is out of the way of the buttons pressed next.
    player.scene().cloud->closeDialog();
    press(settings().fbLikeButton);
    EXPECT_EQ(phone.links.opened.size(), 1);
    press(settings().rateAppButton);
    EXPECT_TRUE(player.game().ratingDone);
}

TEST_F(SettingsTest, EachPhoneHasWhatItCanUse) {
    Player amazon("amazon");
    begin(amazon);
    EXPECT_FALSE(amazon.scene().menu->settings->cloudButton);
    EXPECT_FALSE(amazon.scene().menu->settings->adSettingsButton);
    Player apple("apple");
    // Decided before begin() opens the settings, because the buttons are chosen while those are
    // built.
    apple.handset->phone.permissions.decided[Permission::tracking] = Permitted::no;
    begin(apple);
    EXPECT_FALSE(apple.scene().menu->settings->adSettingsButton);
    EXPECT_EQ(apple.scene().menu->settings->fbLikeButton->name(), "fblike");
}

TEST_F(SettingsTest, TheDuckPaysWhoeverPersists) {
    // Touches the duck directly, one tap every 20 ms, so 100 taps take about two seconds. The
    // point is read once at the start of each series.
    const auto tap = [&](int times) {
        const auto at = settings().duck->body->bounds().middle();
        for (; times > 0; --times) {
            player.handset->touch(stage::Touch::Phase::began, 1, at.x, at.y);
            player.handset->touch(stage::Touch::Phase::ended, 1, at.x, at.y);
            player.wait(20);
        }
    };
    const double bills = player.game().bills;
    // 99 taps, a rest of 1.1 seconds and 99 more make 198, yet no bill comes: the rest sets the
    // count back and neither series reaches 100.
    tap(99);
    player.wait(1100);
    tap(99);
    player.wait(3000);
    EXPECT_EQ(player.game().bills, bills) << "a rest begins anew";

    tap(100);
    // The bill is earned with the hundredth tap, so closing the game while it is in the air must
    // not lose it.
    player.close();  // it still flies
    player.start();
    begin(player);
    EXPECT_EQ(player.game().bills, bills + 1);
    // More than enough taps for another bill. The payment is remembered across the restart, so
    // nothing is added.
    tap(150);
    player.wait(2000);
    EXPECT_EQ(player.game().bills, bills + 1) << "once in a game";
}

}  // namespace
