/*
 * Checks the hidden menu for testers, which opens after three quick taps on the version text in
 * the settings. Its buttons choose trophies and incidents, and a preset then begins another game
 * with these choices. The tests look at what the new game holds, whether it survives a restart,
 * and whether its countdowns are shorter. Both flags, isBeta and cheats, are set before the
 * settings open.
 */
#include "menu/testers_menu.h"
#include "game/standing.h"

#include <gmock/gmock.h>

#include "floor/floor.h"
#include "floor/start_logo.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/worker.h"
#include "game/blockers.h"
#include "menu/settings.h"
#include "player.h"
#include "rewards/earnings.h"
#include "scene/time_counter.h"

namespace {

class TestersMenuTest : public testing::Test {
  protected:
    TestersMenuTest() {
        player.wait(6000);
        player.game().isBeta = player.game().cheats = true;
        openSettings();
    }
    void openSettings() {
        player.scene().floor->tabSwitch->selectTab(4);
        player.wait(300);
        player.scene().menu->openSettings();
    }
    TestersMenu& testers() { return *player.scene().menu->settings->testersMenu; }
    // The pause follows the tap, so it is the gap before the next one.
    void tapVersion(int pause) {
        player.tap(player.scene().menu->settings->versionText);
        player.wait(pause);
    }

    Player player;
};

// The first three taps fall at about 0, 1 and 7 seconds, which is too slow. The last three fall at
// about 0, 0.1 and 4.1 seconds, counted from the third tap, and open the menu.
TEST_F(TestersMenuTest, OpensForThreeQuickTaps) {
    tapVersion(1000);
    tapVersion(6000);
    tapVersion(100);
    EXPECT_FALSE(testers().group->visible);
    tapVersion(4000);
    tapVersion(100);
    EXPECT_TRUE(testers().group->visible);
}

TEST_F(TestersMenuTest, BeginsAnotherGame) {
    for (int i = 0; i < 3; ++i) tapVersion(100);
    // Trophies and incident come before the preset, because the preset is what starts the new
    // game. Two taps on more stand for two trophies.
    player.tap(testers().more);
    player.tap(testers().more);
    player.tap(testers().incidents[2]);
    player.tap(testers().presets[3]);
    player.wait(3000);
    EXPECT_FALSE(player.scene().menu->settings);
    EXPECT_EQ(player.game().achievementProgress[Task::trophies], 2);
    EXPECT_EQ(player.game().selectedTab, 1);
    EXPECT_TRUE(employed(player.scene().floor->workers[9]->slot()));
    EXPECT_GT(player.game().incidents[Incident::iceBlock].activeFactory, 0);

    // The new game has to be on the disk too, and not just in memory.
    player.close();
    player.start();
    player.wait(6000);
    EXPECT_EQ(player.game().achievementProgress[Task::trophies], 2);
}

TEST_F(TestersMenuTest, GreetsANewPlayerAgain) {
    player.game().startLogoShown = true;
    // Removes any logo left from the fixture's start, so one that is found later must belong to
    // the new game.
    player.scene().floor->tutorials->startLogo.reset();
    for (int i = 0; i < 3; ++i) tapVersion(100);
    player.tap(testers().presets[1]);
    player.wait(2500);
    EXPECT_TRUE(player.scene().floor->tutorials->startLogo);
}

TEST_F(TestersMenuTest, SomebodyLeavesAndTheFactoriesShowIt) {
    for (int i = 0; i < 3; ++i) tapVersion(100);
    player.tap(testers().incidents[3]);
    player.tap(testers().presets[4]);
    player.wait(1000);
    // The incident needs a factory and a slot that was resigned from, and the earnings have to be
    // there already, a second after the preset.
    const Incident& resignation = player.game().incidents[Incident::resignation];
    EXPECT_GT(resignation.activeFactory, 0);
    EXPECT_NE(resignedSlot(player.game()), 0);
    EXPECT_TRUE(player.scene().rewards->earnings);
}

TEST_F(TestersMenuTest, GiftsComeQuicklyInASecondRound) {
    for (int i = 0; i < 3; ++i) tapVersion(100);
    player.tap(testers().presets[3]);
    player.wait(3000);
    // Uses up the draws and starts the countdown again inside the new game. One draw must be back
    // within 21 seconds.
    player.game().dailyDrawsLeft = 0;
    player.scene().counter(Countdown::bigGift).resetTimer();
    player.wait(21'000);
    EXPECT_EQ(player.game().dailyDrawsLeft, 1);
}

TEST_F(TestersMenuTest, AJobIsOfferedSoonInAGameWithFullTables) {
    for (int i = 0; i < 3; ++i) tapVersion(100);
    player.tap(testers().presets[4]);
    // Brackets the moment of the offer: nothing after 8 seconds, a job after 12.
    player.wait(8000);
    EXPECT_EQ(player.game().bonusJobAvailableStatus, 0);
    player.wait(4000);
    EXPECT_NE(player.game().bonusJobAvailableStatus, 0);
}

TEST_F(TestersMenuTest, APressEndsWithTheSettings) {
    // Seven bills mark the old game. If the preset still went through, the number would give it
    // away.
    const double bills = player.game().bills = 7;
    for (int i = 0; i < 3; ++i) tapVersion(100);
    player.tap(testers().presets[1]);  // springs back for another 50 ms
    // Closing comes before the preset's key has sprung back, so its pending action must go with
    // the settings, and no new game may begin.
    player.scene().menu->closeSettings();
    player.wait(1000);
    EXPECT_EQ(player.game().bills, bills);
}

}  // namespace
