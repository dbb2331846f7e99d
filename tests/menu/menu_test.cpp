/*
 * Drives the menu's cabinet of keys on a simulated phone and checks that each tap opens one room,
 * that the cabinet hides behind what it opened, and that it comes back afterwards. The fixture
 * loads the game, raises the factory level and selects the menu tab. The tests then tap keys, let
 * time pass and look at signals, overlays and visibility. Keys act a moment after the tap, so many
 * tests slip a second event into that gap.
 */
#include "menu/menu.h"
#include "game/standing.h"

#include <gmock/gmock.h>

#include "floor/floor.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "menu/gift_draw.h"
#include "menu/settings.h"
#include "player.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

class MenuTest : public testing::Test {
  protected:
    MenuTest() {
        player.wait(6000);
        player.game().factory[1].factoryLevel = 5;
        open();
    }
    void open() {
        player.scene().floor->tabSwitch->selectTab(4);
        player.wait(300);
    }
    // Waits long enough for the key to spring back and act. Tests that need something to happen in
    // between call player.tap themselves.
    void press(const Ref<Object>& key) {
        player.tap(key);
        player.wait(300);
    }
    Menu& menu() { return *player.scene().menu; }
    Cabinet& cabinet() { return *menu().cabinet; }

    Player player;
};

TEST_F(MenuTest, EachKeyOpensItsRoomOnce) {
    std::string heard;
    // Holds what listen returns until the test ends, so that the listeners stay connected through
    // all five rooms.
    std::vector<std::shared_ptr<void>> ears;
    // The letter is captured by value, because the parameter is gone by the time the signal fires;
    // heard outlives the listeners' use and goes by reference.
    const auto hear = [&](stage::Signal<>& signal, char letter) {
        ears.push_back(signal.listen([&heard, letter] { heard += letter; }));
    };
    hear(menu().tasksWanted, 't');
    hear(menu().collectionWanted, 'c');
    hear(menu().factoriesWanted, 'f');
    hear(menu().achievementsWanted, 'a');
    hear(menu().officeWanted, 'o');
    // Two taps on each key must add one letter. If the second tap counted as well, heard would
    // begin with "tt". The rest of each pass clears away what the room brought.
    for (const auto key :
         {Cabinet::tasks, Cabinet::collection, Cabinet::factories, Cabinet::achievements, Cabinet::bigBoss}) {
        player.tap(cabinet().keys[key]);
        player.tap(cabinet().keys[key]);  // while it springs back
        player.wait(300);
        player.handset->phone.alerts.answer(1);  // may the game see his account?
        player.putAside();
        // Another tab comes first, so that open() really changes to the menu tab and the next key
        // starts from a fresh cabinet.
        player.scene().floor->tabSwitch->selectTab(1);
        open();
    }
    EXPECT_EQ(heard, "tcfao");
}

// Both fingers are down before either lifts. The first release chooses the settings, and the
// second comes 100 ms later, before they are open, so the gift has to be ignored.
TEST_F(MenuTest, TwoFingersOpenOneRoom) {
    using Phase = stage::Touch::Phase;
    const Point first = cabinet().keys[Cabinet::settings]->bounds().middle();
    const Point second = cabinet().gift->bounds().middle();
    stage::Stage& stage = player.handset->stage;
    stage.touch(Phase::began, 1, first.x, first.y);
    stage.touch(Phase::began, 2, second.x, second.y);
    stage.touch(Phase::ended, 1, first.x, first.y);
    player.wait(100);  // it hasn't opened yet
    stage.touch(Phase::ended, 2, second.x, second.y);
    player.wait(500);
    EXPECT_TRUE(menu().settings);
    EXPECT_FALSE(menu().draw);
    menu().closeSettings();
    // The ignored release must not leave the gift key dead, so it is pressed once more on its own.
    press(cabinet().gift);
    EXPECT_TRUE(menu().draw);
}

// Whichever of the two wins, the floor tab has to work once everything is put aside, and the
// interface must not stay locked.
TEST_F(MenuTest, ATabAndAKeyAtOnceLeaveAWayBack) {
    const auto& tabs = player.scene().tabs->tabs;
    player.tap(tabs[workersTab]);
    player.tap(cabinet().keys[Cabinet::bigBoss]);  // while the tab springs back
    player.wait(1000);
    player.putAside();
    press(tabs[floorTab]);
    EXPECT_EQ(player.game().selectedTab, floorTab);
    EXPECT_TRUE(player.game().uiActive);
}

/** The phone is put away while the key springs back. */
TEST_F(MenuTest, AKeyFromYesterdayOpensNothing) {
    openFactories(player.game(), 2);
    for (const Ref<Group>& key : {cabinet().keys[Cabinet::settings], cabinet().gift}) {
        player.tap(key);
        // These are seconds, enough for the collect dialog to greet him on his return. The tap
        // from before must not open a room on top of it.
        player.away(700);
        // A settings key opens within 300 ms elsewhere in these tests, so a tap that was still
        // waiting would have shown itself by now.
        player.wait(1000);
        EXPECT_TRUE(player.scene().overlays.collectDialog->visible);
        EXPECT_FALSE(menu().settings || menu().draw);
        player.putAside();
        open();
    }
}

TEST_F(MenuTest, StepsBackBehindWhatItOpens) {
    Ref<Group> screen;
    // An empty group stands in for the tasks page. Registered as an overlay, it is enough to make
    // the cabinet step back.
    const auto ear = menu().tasksWanted.listen([&] {
        screen = player.scene().layers.pages->group();
        player.scene().overlays.tasks = screen;
    });
    press(cabinet().keys[Cabinet::tasks]);
    EXPECT_FALSE(cabinet().group->visible);
    // Asking for the menu while the page is still there must not bring the cabinet out in front of
    // it.
    menu().show();
    EXPECT_FALSE(cabinet().group->visible);
    // Nobody calls show() after this. The cabinet has to notice by itself, within 50 ms, that the
    // page is gone.
    screen.remove();
    player.wait(50);
    EXPECT_TRUE(cabinet().group->visible);
}

/** Bills can be bought over whatever opens from it, and that may end before. */
TEST_F(MenuTest, IsThereWhenTheBillShopCloses) {
    press(cabinet().gift);
    ASSERT_TRUE(menu().draw);
    player.wait(1000);
    player.scene().statusBar->billShopWanted();
    player.wait(500);
    ASSERT_TRUE(player.scene().overlays.popUpBillShop->visible);
    // Five seconds away end the gift draw under the shop. The cabinet then can't count on the
    // draw's closing to bring it back, and must return when the shop goes.
    player.away(5);
    ASSERT_FALSE(menu().draw);
    player.wait(500);
    player.handset->back();
    player.wait(500);
    // Checked first, because a cabinet hidden behind some open overlay would be right.
    ASSERT_FALSE(player.scene().overlays.open());
    EXPECT_TRUE(cabinet().group->visible);
}

TEST_F(MenuTest, AGiftComesBackWhileThePlayerLooks) {
    EXPECT_TRUE(cabinet().gift->visible);
    player.game().dailyDrawsLeft = 0;
    player.scene().counter(Countdown::bigGift).resetTimer();
    // With no draws left, show() puts the countdown in the gift's place.
    menu().show();
    EXPECT_FALSE(cabinet().gift->visible);
    EXPECT_TRUE(player.scene().counter(Countdown::bigGift).group->visible);
    // Two seconds ahead, and the wait is four. The swap back has to happen with the cabinet open
    // and without another show().
    player.game().bigGiftCounterEndTime = player.clock.today() + 2;
    player.wait(4000);
    EXPECT_TRUE(cabinet().gift->visible);
    EXPECT_FALSE(player.scene().counter(Countdown::bigGift).group->visible);
}

TEST_F(MenuTest, AGiftIsThereThatCameWhileTheGameHung) {
    player.game().dailyDrawsLeft = 0;
    player.scene().counter(Countdown::bigGift).resetTimer();
    player.game().bigGiftCounterEndTime = player.clock.today() + 60;
    player.scene().floor->tabSwitch->selectTab(1);
    player.wait(300);
    // The clock is moved directly and not through player.wait. 60,000 ms cover the 60 seconds set
    // above, so the countdown has run out when the tab opens.
    player.clock.advance(60'000);
    open();
    EXPECT_TRUE(cabinet().gift->visible);
}

TEST_F(MenuTest, FactoriesRestDuringAPowerUp) {
    int asked = 0;
    const auto ear = menu().factoriesWanted.listen([&] { ++asked; });
    player.scene().floor->tabSwitch->selectTab(1);
    player.scene().floor->powerUps->startPowerUp(PowerUp::speed);
    player.wait(2000);
    open();
    press(cabinet().keys[Cabinet::factories]);
    EXPECT_EQ(asked, 0);
    // A key that refuses must not leave the interface locked.
    EXPECT_TRUE(player.game().uiActive);
    player.scene().floor->powerUps->endPowerUp(PowerUp::speed);
    player.wait(300);
    press(cabinet().keys[Cabinet::factories]);
    EXPECT_EQ(asked, 1);
}

}  // namespace
