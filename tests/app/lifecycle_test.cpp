#include "app/lifecycle.h"
#include "floor/floor.h"
#include "menu/menu.h"

#include <gtest/gtest.h>

#include "device/profile.h"
#include "floor/employee_board.h"
#include "floor/gym_door.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "game/economy.h"
#include "player.h"

namespace {

constexpr int playableAfter = 9000;  // milliseconds: a first start takes its time

class LifecycleTest : public testing::Test {
  protected:
    WorkerStats& firstWorker() { return player.game().factory[1].workerStats[5]; }

    Player player;
};

TEST_F(LifecycleTest, TheFactoryWorksWhileThePhoneIsPutAway) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    const int before = firstWorker().readyCount;
    player.away(5);
    EXPECT_GT(firstWorker().readyCount, before);
    EXPECT_LT(firstWorker().readyCount, tableCapacity[1]);
    player.away(3 * 3600);
    EXPECT_EQ(firstWorker().readyCount, tableCapacity[1]);
    EXPECT_TRUE(firstWorker().isSleeping);
}

TEST_F(LifecycleTest, WhatWasEarnedIsThereAfterTheGameWasWipedOff) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    player.game().money = 1234;
    player.close();
    player.clock.advance(1000);
    player.start();
    player.wait(3000);
    EXPECT_EQ(player.game().money, 1234);
    EXPECT_FALSE(player.game().firstTimeStart);
}

TEST_F(LifecycleTest, PuttingItAwayWhileItLoadsLosesNothing) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    player.game().money = 99;
    player.close();
    for (int loaded : {20, 200, 500, 800, 1200}) {
        player.start();
        player.wait(loaded);
        player.away(5);
        player.close();
    }
    player.start();
    player.wait(3000);
    EXPECT_EQ(player.game().money, 99);
}

TEST_F(LifecycleTest, ADialogThatIsClosedStopsNobody) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    const auto gift = player.scene().overlays.giftDialog = player.handset->stage.root()->group();
    player.away(10);
    EXPECT_FALSE(player.game().uiActive);
    gift->visible = false;
    player.away(10);
    EXPECT_TRUE(player.game().uiActive);
}

TEST_F(LifecycleTest, TheGymIsLeftOnlyAfterALongAbsence) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    GymDoor& door = *player.scene().floor->gymDoor;
    door.buildGym = [this] { return std::make_unique<View>(player.handset->stage); };
    player.scene().floor->tabSwitch->selectTab(3);
    player.game().networkTimeAvailable = true;
    door.enterGym();
    player.wait(700'000);
    player.away(1);
    EXPECT_TRUE(player.game().gymEnabled);

    player.scene().game.selectionMode = true;  // nobody can leave now
    player.away(601);
    EXPECT_TRUE(player.game().gymEnabled);
    EXPECT_EQ(player.game().currentFactory, gymNumber);
    player.scene().game.selectionMode = false;
    player.away(601);
    EXPECT_FALSE(player.game().gymEnabled);
    EXPECT_EQ(player.game().currentFactory, 1);
}

TEST_F(LifecycleTest, TermsThatWaitForAnAnswerKeepNobodyFromSaving) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    player.readsTerms = true;
    player.game().eulaShown = false;
    player.scene().menu->checkEula(true);
    player.game().money = 77;
    player.away(3600);
    EXPECT_TRUE(player.scene().menu->termsDialog);
    EXPECT_EQ(firstWorker().readyCount, tableCapacity[1]);
    player.handset.reset();  // the phone ran empty
    player.start();
    EXPECT_EQ((player.wait(1000), player.game().money), 77);
}

TEST_F(LifecycleTest, ANewDayBringsBackWhatWasUsed) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    player.game().shopVideoAdsLeft = 0;
    player.game().shopVideoAdDay = "32";
    player.away(10);
    EXPECT_GT(player.game().shopVideoAdsLeft, 0);
}

}  // namespace
