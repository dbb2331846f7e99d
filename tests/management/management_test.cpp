// The workers' tab as a player uses it, on a phone.
#include "management/management.h"
#include "game/standing.h"

#include <random>

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/bubble_wrap.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/incidents.h"
#include "floor/levels.h"
#include "floor/power_ups.h"
#include "floor/speech_bubble.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/worker.h"
#include "game/blockers.h"
#include "game/economy.h"
#include "game/prices.h"
#include "game/staff.h"
#include "management/camera_tutorial.h"
#include "management/medal_panel.h"
#include "management/podium.h"
#include "management/recruit_screen.h"
#include "management/worker_card.h"
#include "player.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "shop/shop.h"
#include "shop/upgrade_effects.h"

namespace {

// The tests drive one simulated phone through touches and timed waits, then read the result both
// from the saved stats and from what is drawn. Where staff() isn't called they lean on how a new
// game begins: slot 5 has a worker to train, and slot 6 is free with its hire button showing.
class ManagementTest : public testing::Test {
  protected:
    explicit ManagementTest(const char* phone = "android") : player(phone) {
        player.wait(9000);
        // Far more than the prices in these tests, and also the exact sum that later checks
        // compare against: a test that expects 1e12 afterwards proves that nothing at all was
        // bought.
        game().money = 1e12;
        game().achievementProgress[Task::trophies] = 1;  // nobody is led by the hand
        // With nine people at work the camera tutorial would come up and hold the screen. Tests
        // about it set this back to false before they staff the hall.
        game().cameraTutorialShown = game().robotShopAvailable = true;
        openFactories(game(), 2);
    }
    Game& game() { return player.game(); }
    Management& tab() { return *player.scene().management; }
    WorkerCard& card(int slot) { return *tab().cards[slot]; }
    // Follows the factory that is open at the moment of the call. After a change to factory 2,
    // worker(3) is a different person, so a test that means the old one has to name
    // game().factory[1] itself.
    WorkerStats& worker(int slot) { return game().factory[game().currentFactory].workerStats[slot]; }
    // At least 1100 ms pass in here, which matters to whoever measures a delay around it.
    void openTab(int number) {
        player.wait(600);  // the tabs don't answer to who taps fast
        player.tap(player.scene().tabs->tabs[number]);
        player.wait(500);
    }
    /** Takes who stands in the light. */
    void hireAt(int slot) {
        player.tap(card(slot).hireButton);
        // The recruit screen needs this time to come up before its own button can be tapped.
        player.wait(800);
        player.tap(tab().recruitScreen->hireButton);
        // Long enough for the fall to end, so the new worker is employed and the screen is free
        // again. Tests that look at the fall itself tap the two buttons on their own.
        player.wait(1600);
    }
    // Puts a whole new record into slots 1 to `slots`, with the slot's number as worker type, so a
    // robot or medal that was there is gone. Slots beyond keep what they had.
    void staff(int slots, int level = 1) {
        for (int slot = 1; slot <= slots; ++slot) worker(slot) = {.workerType = slot, .level = level};
        // The records were written past the game's own hiring. Entering the same factory again
        // lets floor and cards take them up.
        player.scene().floor->factorySwitch->changeFactory(game().currentFactory);
    }

    Player player;
};

TEST_F(ManagementTest, WhoDropsInComesFromBehindTheStatusBar) {
    // Looks at the card each 20 ms for two seconds and judges it just while it is still above the
    // screen's upper edge, with y below 0, and the recruit screen has gone.
    const auto watchFall = [&] {
        int seen = 0;
        for (int i = 0; i < 100; ++i, player.wait(20)) {
            // The skip still runs the loop's wait, so time goes on.
            if (tab().recruitScreen->shown() || card(6).group->y >= 0) continue;
            ++seen;
            EXPECT_TRUE(player.scene().statusBar->group->isBefore(card(6).group));
        }
        // Without this the test would pass if no moment of the fall had been caught.
        EXPECT_GT(seen, 0);
        EXPECT_TRUE(player.scene().floor->boss->group->isBefore(player.scene().statusBar->group));
    };
    openTab(workersTab);
    player.tap(card(6).hireButton);
    player.wait(800);
    player.tap(tab().recruitScreen->hireButton);
    watchFall();
    worker(6).level = mostPersonLevel;
    // The level was written directly, so the card must be refreshed before its key offers the
    // robot.
    tab().refresh();
    player.tap(card(6).key);  // a robot takes his place
    watchFall();
}

TEST_F(ManagementTest, SomebodyIsHiredAndTrained) {
    openTab(2);
    // Read before the hire, since it is worked out from the game's state, which the hire changes.
    const double price = hirePrice(game());
    hireAt(6);
    ASSERT_TRUE(employed(worker(6)));
    EXPECT_EQ(game().money, 1e12 - price);
    // The floor's worker has its own way to the slot; stats and floor must agree, here and after
    // the training below.
    EXPECT_TRUE(employed(player.scene().floor->workers[6]->slot()));
    EXPECT_TRUE(game().uiActive);
    EXPECT_FALSE(card(6).hireButton->shown());

    const int level = worker(6).level;
    for (int taps = 0; taps < 3; ++taps) player.tap(card(6).key);  // as fast as a finger can
    EXPECT_EQ(worker(6).level, level + 3);
    EXPECT_EQ(player.scene().floor->workers[6]->level(), level + 3);
    // With nothing left to pay with, the same key must leave the level alone.
    game().money = 0;
    player.tap(card(6).key);
    EXPECT_EQ(worker(6).level, level + 3);
    openTab(1);
    EXPECT_TRUE(player.scene().floor->workers[6]->group->shown());
}

// Face "1" is the key at rest and "2" the pressed one. The face is read 40 ms after the finger has
// gone, when it must still be "2", and again 100 ms later, when it must be "1".
TEST_F(ManagementTest, AKeyLooksPressedUntilItHasSprungBack) {
    openTab(2);
    const WorkerCard& pressed = card(5);
    const Point middle = pressed.key->bounds().middle();
    const auto touch = [&](stage::Touch::Phase phase) {
        player.handset->touch(phase, 1, middle.x, middle.y);
        player.wait(40);
    };
    EXPECT_EQ(pressed.keyFace->name(), "1");
    touch(stage::Touch::Phase::began);
    EXPECT_EQ(pressed.keyFace->name(), "2");
    touch(stage::Touch::Phase::ended);
    EXPECT_EQ(pressed.keyFace->name(), "2");
    player.wait(100);
    EXPECT_EQ(pressed.keyFace->name(), "1");
}

TEST_F(ManagementTest, TheMotivatorLeavesTheKeysTheirFingers) {
    // Started before the tab is opened, so the power-up is running while a key trains somebody and
    // another hires.
    player.scene().floor->powerUps->startPowerUp(PowerUp::motivator);
    openTab(2);
    const int level = worker(5).level;
    player.tap(card(5).key);
    EXPECT_EQ(worker(5).level, level + 1);
    hireAt(6);
    EXPECT_TRUE(employed(worker(6)));
}

TEST_F(ManagementTest, GoldenRobotsComeWithNewCards) {
    staff(2, 10);
    openTab(2);
    player.tap(card(1).key);
    player.wait(2000);
    player.scene().shop->effects->robotsGilded();
    // The tutorials keep a reference to this button. When the cards are built anew it must be
    // moved along, or it would point at a card that is no longer in the tab.
    EXPECT_EQ(player.scene().floor->tutorials->hireButton, card(6).hireButton);
    player.tap(card(1).key);
    EXPECT_EQ(worker(1).robotUpgradeLevel, 1);
    player.tap(card(2).key);
    player.scene().shop->effects->robotsGilded();  // while he is kicked out
    // The card that began the change has been replaced halfway. The robot must arrive all the
    // same, and the lock on the screen must be released.
    player.wait(2000);
    EXPECT_NE(worker(2).robotType, 0);
    EXPECT_TRUE(game().uiActive);
}

TEST_F(ManagementTest, WhoeverTrainsFastKeepsHisPeople) {
    staff(1);
    openTab(workersTab);
    player.wait(1000);
    // Level 10 is enough for a robot in other tests here, so from level 1 at most nine of these
    // taps can train. What is left over must not trade the worker for a robot; after a second's
    // rest the next tap does.
    for (int taps = 0; taps < 10; ++taps) player.tap(card(1).key);
    EXPECT_EQ(worker(1).level, mostPersonLevel);
    EXPECT_EQ(worker(1).robotType, 0);
    player.wait(1000);
    player.tap(card(1).key);
    EXPECT_NE(worker(1).robotType, 0);
}

TEST_F(ManagementTest, TheScreenStaysLockedAsLongAsAnybodyBecomesARobot) {
    staff(9, 10);
    // Slot 2 is a robot from the start, so its key improves him rather than replacing a person.
    worker(2).robotType = 1;
    openTab(2);
    player.tap(card(1).key);
    ASSERT_TRUE(card(1).converting());
    // The record changes as soon as the key is tapped, while the card still plays the change.
    EXPECT_NE(worker(1).robotType, 0);
    player.tap(card(2).key);
    EXPECT_EQ(worker(2).robotUpgradeLevel, 1);
    // The improvement in slot 2 works during the lock but must not lift it, as slot 1 is still
    // changing. Nor may a return from outside the game.
    EXPECT_FALSE(game().uiActive);
    player.away(5);
    EXPECT_FALSE(game().uiActive);
    player.wait(2000);
    EXPECT_TRUE(game().uiActive);
    EXPECT_FALSE(card(1).converting());

    // Whatever leads to another factory meanwhile finds it as it was.
    player.tap(card(3).key);
    player.scene().floor->factorySwitch->changeFactory(2);
    player.wait(3000);
    EXPECT_TRUE(game().uiActive);
    EXPECT_FALSE(employed(worker(3)));
    // The robot belongs to factory 1, where the key was tapped, though factory 2 was open by the
    // time the change ended. Slot 3 over there must still be empty.
    EXPECT_NE(game().factory[1].workerStats[3].robotType, 0);
}

TEST_F(ManagementTest, WhereNobodyWaitsNobodyIsHired) {
    // Type 0 in the whole order means that nobody stands in line.
    for (int& type : game().workerOrder) type = 0;
    openTab(2);
    player.tap(card(6).hireButton);
    player.wait(800);
    ASSERT_TRUE(tab().recruitScreen->shown());
    // The screen opens all the same, but nobody is in focus. Neither the button nor a tap in the
    // middle may then hire, and cancelling must still give the screen back.
    EXPECT_EQ(tab().recruitScreen->focused(), nullptr);
    player.tap(tab().recruitScreen->hireButton);
    player.tap(player.width() / 2, player.height() / 2);
    player.wait(1500);
    EXPECT_FALSE(employed(worker(6)));
    player.tap(tab().recruitScreen->cancelButton);
    player.wait(300);
    EXPECT_FALSE(tab().recruitScreen->shown());
    EXPECT_TRUE(game().uiActive);
}

TEST_F(ManagementTest, OneFingerPullsTheLine) {
    openTab(2);
    player.tap(card(6).hireButton);
    player.wait(800);
    const double y = player.height() / 2;
    // Sends one phase of one finger and returns where the line stands 20 ms later, so positions
    // can be compared step by step.
    const auto touch = [&](stage::Touch::Phase phase, int finger, double x) {
        player.handset->touch(phase, finger, x, y);
        player.wait(20);
        return tab().recruitScreen->line->x;
    };
    using Phase = stage::Touch::Phase;
    touch(Phase::began, 1, 100);
    const double pulled = touch(Phase::moved, 1, 160);
    touch(Phase::began, 2, 600);
    // The first finger pulled from 100 to 160. The second one moves by 10 and the line must stay;
    // then the first goes on to 170 and the line must follow by just those 10, without a jump.
    EXPECT_EQ(touch(Phase::moved, 2, 610), pulled);
    EXPECT_EQ(touch(Phase::moved, 1, 170), pulled + 10);
}

TEST_F(ManagementTest, ASwipePassesOverKeys) {
    openTab(workersTab);
    for (const Ref<Object>& key : {Ref<Object>(tab().podium->group), Ref<Object>(card(6).hireButton)}) {
        ASSERT_TRUE(key->shown());
        player.wait(600);
        const Bounds place = key->bounds();
        // The first round starts in factory 1 and swipes left to 2, the second starts in 2 and
        // swipes right to 1, so both directions are covered.
        const bool next = game().currentFactory == 1;
        // The finger comes down 5 beside the key and is drawn across it. For a key from 200 to 300
        // on the way to factory 2 it begins at 305, is at 285 after the first move and ends at
        // 185.
        const double from = next ? place.xMax + 5 : place.xMin - 5;
        const auto touch = [&](stage::Touch::Phase phase, double gone) {
            player.handset->touch(phase, 1, from + (next ? -gone : gone), place.middle().y);
            player.wait(20);
        };
        touch(stage::Touch::Phase::began, 0);
        for (double gone = 20; gone <= 120; gone += 20) touch(stage::Touch::Phase::moved, gone);
        touch(stage::Touch::Phase::ended, 120);
        player.wait(1000);
        EXPECT_EQ(game().currentFactory, next ? 2 : 1);
    }
}

TEST_F(ManagementTest, ATapClosesWhatTheBossSaysWhilePeopleAreHired) {
    openTab(workersTab);
    // Without money the hire fails, and the boss says so in his bubble while the recruit screen is
    // open.
    game().money = 0;
    player.tap(card(6).hireButton);
    player.wait(800);
    player.tap(tab().recruitScreen->hireButton);
    player.wait(200);
    const auto& bubble = player.scene().floor->speechBubble->group;
    ASSERT_TRUE(bubble->shown());
    player.tap(bubble);
    player.wait(200);
    EXPECT_FALSE(bubble->shown());
}

/** The hall's things hang outside then. */
TEST_F(ManagementTest, ACallMovesNothingWherePeopleAreHired) {
    openTab(2);
    player.tap(card(6).hireButton);
    player.wait(800);
    const auto& thing = player.scene().floor->backdrop->decorations[1];
    // Taken while the recruit screen is open, as the place to which a return from the call must
    // not add anything.
    const double y = thing->y;
    const std::string kind = thing->name();
    const auto& arrow = player.scene().statusBar->rightButton;
    player.away(20);
    EXPECT_FALSE(arrow->visible);  // to another factory
    EXPECT_EQ(thing->y, y);
    EXPECT_EQ(thing->name(), kind);
    player.handset->back();
    player.wait(20);
    // A smaller y is higher up: once the screen is closed the decoration is on its way back, after
    // no more than 20 ms.
    EXPECT_LT(thing->y, y);
    EXPECT_TRUE(arrow->visible);
}

TEST_F(ManagementTest, AFallThatIsCutShortIsAHireAllTheSame) {
    openTab(2);
    player.tap(card(6).hireButton);
    player.wait(800);
    player.tap(tab().recruitScreen->hireButton);
    player.wait(300);
    // Makes sure that 300 ms is in the midst of the fall; otherwise the interruption below would
    // test nothing.
    ASSERT_TRUE(game().recruitAnimActive);
    player.away(20);
    EXPECT_FALSE(game().uiActive);
    player.handset->back();
    // The hire was settled with the tap, so going back may neither undo it nor bring the recruit
    // screen up again. A second later worker, floor and lock must all be as after an undisturbed
    // fall.
    EXPECT_FALSE(tab().recruitScreen->shown());
    player.wait(1000);
    EXPECT_TRUE(employed(worker(6)));
    EXPECT_TRUE(employed(player.scene().floor->workers[6]->slot()));
    EXPECT_TRUE(game().uiActive);
    EXPECT_FALSE(game().recruitAnimActive);
}

TEST_F(ManagementTest, WhatWasPressedStaysInItsFactory) {
    openTab(2);
    player.tap(tab().podium->group);
    // The podium takes the money a moment after the tap. If the factory changes in between,
    // neither the old nor the new one may be charged, yet the next tap must buy as usual.
    player.scene().floor->factorySwitch->changeFactory(2);  // before its tables are paid
    player.wait(300);
    EXPECT_EQ(game().money, 1e12);
    EXPECT_EQ(game().factory[2].tableLevel, 1);
    player.tap(tab().podium->group);
    player.wait(300);
    EXPECT_EQ(game().factory[2].tableLevel, 2);

    // Kept beforehand, because the finger is lifted at this place after the podium's tab has been
    // left. Such a release must not buy.
    const Point podium = tab().podium->group->bounds().middle();
    player.handset->touch(stage::Touch::Phase::began, 2, podium.x, podium.y);
    player.scene().floor->tabSwitch->selectTab(1);  // by another finger
    player.handset->touch(stage::Touch::Phase::ended, 2, podium.x, podium.y);
    player.wait(300);
    EXPECT_EQ(game().factory[2].tableLevel, 2);
    openTab(2);

    player.tap(card(6).hireButton);
    // The recruit screen is still on its way. Leaving the tab must call it off and also release
    // the lock that came with it.
    player.scene().floor->tabSwitch->selectTab(1);  // before anybody waits there
    player.wait(1000);
    EXPECT_FALSE(tab().recruitScreen->shown());
    EXPECT_TRUE(game().uiActive);
}

TEST_F(ManagementTest, WhoHasResignedIsReplacedOnceHisLetterWasRead) {
    staff(tablesPerFactory);
    Incident& resignation = game().incidents[Incident::resignation];
    resignation.activeFactory = game().currentFactory;
    // Empties slot 5 and notes who left in one step. After staff() the worker in slot 5 has type
    // 5, so the incident's status for that table becomes 5.
    resignation.incidentStatus[5] = std::exchange(worker(5), {}).workerType;
    openTab(workersTab);
    player.scene().floor->factorySwitch->changeFactory(game().currentFactory);
    // The table is empty, but hiring has to wait until the letter at the worker's place has been
    // opened and closed.
    EXPECT_FALSE(card(5).hireButton->shown());
    player.tap(player.scene().floor->workers[5]->group);
    player.wait(600);
    ASSERT_TRUE(player.scene().overlays.shareDialog->visible);
    player.handset->back();
    player.wait(600);
    EXPECT_TRUE(card(5).hireButton->shown());
}

TEST_F(ManagementTest, TheBossThinksOfTheTablesOnceHeIsDoneWithANewLevel) {
    staff(1);
    Factory& factory = game().factory[1];
    // Exactly the sum for the next level, so reaching it has to be enough. In a factory at level 1
    // this is the entry for level 2.
    factory.totalMoneyEarned = factory.levelMoneyRequirement[factory.factoryLevel + 1];
    player.scene().floor->levels->checkLevelUp(1);
    openTab(workersTab);
    player.wait(3000);
    EXPECT_TRUE(player.scene().floor->speechBubble->group->shown());
}

TEST_F(ManagementTest, TheCameraIsShownOnceAndLeavesTheScreenFree) {
    game().cameraTutorialShown = false;
    staff(9);
    openTab(2);
    ASSERT_TRUE(tab().cameraTutorial);
    player.tap(player.scene().tabs->tabs[1]);
    // The tutorial holds the player here, so the tap on the other tab must have no effect.
    EXPECT_EQ(game().selectedTab, 2);
    player.scene().floor->powerUps->startPowerUp(PowerUp::speed);
    player.wait(500);
    // A power-up sends the tutorial away without counting it as seen: it comes again when the tab
    // is next opened. Using the camera is what settles it.
    EXPECT_FALSE(tab().cameraTutorial);
    EXPECT_TRUE(game().uiActive);

    openTab(2);
    ASSERT_TRUE(tab().cameraTutorial);
    player.tap(player.scene().floor->boss->camera);
    player.wait(500);
    player.putAside();  // the photo
    EXPECT_FALSE(tab().cameraTutorial);
    EXPECT_TRUE(game().cameraTutorialShown);
    EXPECT_TRUE(game().uiActive);
}

TEST_F(ManagementTest, TheCameraIsShownOnceTheLastOneHasLanded) {
    game().cameraTutorialShown = false;
    staff(tablesPerFactory - 1);
    openTab(2);
    player.tap(card(tablesPerFactory).hireButton);
    player.wait(800);
    player.tap(tab().recruitScreen->hireButton);
    // Goes on frame by frame, for 100 frames at most, and stops in the one where the tutorial
    // appears. A longer fixed wait would hide a tutorial that came while the card was still
    // falling.
    for (int frames = 100; frames > 0 && !tab().cameraTutorial; --frames) player.wait(Player::frame);
    ASSERT_TRUE(tab().cameraTutorial);
    const auto& last = card(tablesPerFactory).group;
    EXPECT_EQ(last->y, last.rest.y);
}

TEST_F(ManagementTest, TheHintAtTheCameraComesBackAfterTheNight) {
    game().cameraTutorialShown = false;
    staff(9);
    openTab(2);
    const StatusBar& bar = *player.scene().statusBar;
    // Hidden for as long as the tutorial is up; the end of the test expects it back.
    EXPECT_FALSE(bar.factoryButton->visible);
    player.away(3600);
    player.wait(4000);
    // The long absence brings up the earnings, which have to be out of the way before the tutorial
    // can return.
    player.scene().rewards->dailyBank.reset();
    player.scene().rewards->closeEarnings();
    player.wait(100);
    ASSERT_TRUE(tab().cameraTutorial);
    player.tap(bar.billPlusButton);  // it lies in the dark
    player.wait(300);
    EXPECT_FALSE(player.scene().overlays.popUpBillShop->visible);

    player.tap(player.scene().floor->boss->camera);
    player.wait(1000);
    player.handset->back();  // the photo
    player.wait(300);
    EXPECT_TRUE(bar.factoryButton->visible);
    EXPECT_TRUE(player.scene().floor->speechBubble->group->visible);
}

TEST_F(ManagementTest, AMedalIsGivenToWhoIsTapped) {
    game().medalAvailable = true;
    staff(3);
    openTab(2);
    // Asks for the group anew at each use, since the tab is left and opened again in between.
    const auto medal = [&] { return tab().medalPanel->group; };
    player.tap(medal());
    EXPECT_FALSE(game().uiActive);
    player.tap(medal());  // too soon to close it again
    EXPECT_FALSE(game().uiActive);
    player.wait(600);
    player.tap(medal());
    EXPECT_TRUE(game().uiActive);
    // Closing the panel without choosing anybody must not use up the medal.
    EXPECT_TRUE(game().medalAvailable);

    player.tap(medal());
    player.tap(card(2).key);
    player.wait(1000);
    EXPECT_TRUE(worker(2).medal);
    // Whoever gets the medal jumps from level 1 to 10, and the floor's worker must count the bonus
    // too.
    EXPECT_EQ(worker(2).level, 10);
    EXPECT_EQ(player.scene().floor->workers[2]->xpBonus(), 1.5);
    EXPECT_FALSE(game().medalAvailable);
    EXPECT_TRUE(game().uiActive);

    game().medalAvailable = true;
    openTab(1);
    openTab(2);
    player.tap(medal());
    player.tap(card(1).key);
    tab().medalPanel->closeDialog();  // while it still flies to him
    // Closing the panel cuts the flight short, but the worker on the floor must have the level
    // already.
    EXPECT_EQ(player.scene().floor->workers[1]->level(), 10);
}

TEST_F(ManagementTest, NineRobotsAreImprovedOnlyIfTheCoinsAreStillThere) {
    staff(9);
    for (int slot = 1; slot <= 9; ++slot) worker(slot).robotType = 1;
    openTab(2);
    // One coin less than this must buy nothing and take nothing. Exactly this much must improve
    // all nine and leave 0.
    const double price = allRobotsOffer(game()).price;
    ASSERT_TRUE(tab().medalPanel->shown());
    player.tap(tab().medalPanel->group);
    game().money = price - 1;  // spent while the button springs back
    player.wait(300);
    EXPECT_EQ(worker(1).robotUpgradeLevel, 0);
    EXPECT_EQ(game().money, price - 1);

    game().money = price;
    tab().refresh();
    player.tap(tab().medalPanel->group);
    player.wait(300);
    EXPECT_EQ(worker(9).robotUpgradeLevel, 1);
    EXPECT_EQ(game().money, 0);
}

TEST_F(ManagementTest, LargerTablesLetThoseWorkOnWhoseTableWasFull) {
    // A minute of work without anybody collecting fills the table in the middle.
    player.wait(60'000);
    Worker& middle = *player.scene().floor->workers[5];
    ASSERT_TRUE(middle.tableFull());
    openTab(2);
    const double price = tablePrice(game());
    const double before = game().money;
    player.tap(tab().podium->group);
    player.tap(tab().podium->group);  // while it still bumps: one tap, one level
    player.wait(300);
    EXPECT_EQ(game().factory[1].tableLevel, 2);
    // Paid once, although two taps came.
    EXPECT_EQ(game().money, before - price);
    EXPECT_EQ(middle.tableCapacity(), 20);
    player.wait(30'000);
    // A worker who had stopped at a full table must take up work again by himself once there is
    // more room.
    EXPECT_GT(middle.slot().readyCount, 10);
}

TEST_F(ManagementTest, ARobotTakesTheirPlaceOnceItsOfferCanHaveBeenRead) {
    staff(tablesPerFactory, mostPersonLevel - 1);
    worker(1).level = mostPersonLevel;
    openTab(workersTab);
    player.tap(card(1).key);
    EXPECT_NE(worker(1).robotType, 0) << "it was offered as the tab opened";
    player.wait(2000);

    const stage::Bounds key = card(5).key->bounds();
    // Taps at a fraction of the key's width: on a key from 200 to 300, 0.1 is 210 and 0.9 is 290.
    // The delay before a robot is accepted must therefore hold for the whole key, not just for the
    // spot last touched.
    const auto tapAt = [&](double across) {
        player.tap(key.xMin + across * key.width(), key.middle().y);
        player.wait(100);
    };
    tapAt(0.1);
    tapAt(0.9);  // the other thumb
    EXPECT_EQ(worker(5).level, mostPersonLevel);
    EXPECT_EQ(worker(5).robotType, 0);
    player.wait(600);
    tapAt(0.9);
    EXPECT_NE(worker(5).robotType, 0);
}

// Covers the whole tab with bubble wrap and runs on several phones, as the parameter is the name
// handed to the fixture's player.
class PackedTabTest : public ManagementTest, public testing::WithParamInterface<const char*> {
  protected:
    PackedTabTest() : ManagementTest(GetParam()) {
        // Set before staff(), which enters the factory again and so lets the floor take up the
        // incident.
        game().incidents[Incident::bubbleWrap].activeFactory = game().currentFactory;
        staff(tablesPerFactory);
        // A tap that slipped through would train somebody in an odd slot and make a robot in an
        // even one; both would be noticed.
        for (int slot = 2; slot <= tablesPerFactory; slot += 2) worker(slot).level = mostPersonLevel;
        openTab(workersTab);
    }
    /** One of those that can be seen. */
    Ref<Object> bubble() {
        const Ref<Group>& wrap = player.scene().floor->incidents->bubbleWrap->group;
        std::vector<Ref<Object>> left;
        // The group counts its children from 1, up to and including count().
        for (int i = 1; i <= wrap->count(); ++i)
            if (wrap->child(i)->visible) left.push_back(wrap->child(i));
        return left[static_cast<std::size_t>(upTo(static_cast<int>(left.size()) - 1))];
    }
    // The upper end is included: upTo(6) gives 0 to 6.
    int upTo(int most) { return std::uniform_int_distribution(0, most)(random_); }

  private:
    // A fixed seed, and a new fixture for each test, so that a failure can be repeated.
    std::mt19937 random_{7};
};

TEST_P(PackedTabTest, WhoPopsTheBubblesBuysNothingBeneath) {
    const double bills = game().bills;
    int taps = 0;
    for (; anyLeft(game().incidents[Incident::bubbleWrap]); ++taps) {
        // Ends the loop if taps stop popping bubbles.
        ASSERT_LT(taps, tablesPerFactory * bubblesPerTable);
        // Between 0.2 and 0.8 of the bubble's width or height: off the middle, but well inside.
        const auto astray = [this] { return 0.2 + 0.1 * upTo(6); };
        const auto place = bubble()->bounds();
        player.tap(place.xMin + astray() * place.width(), place.yMin + astray() * place.height());
        player.wait(20 * upTo(7) + 20);
    }
    EXPECT_EQ(taps, tablesPerFactory * bubblesPerTable) << "each tap pops one";
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        EXPECT_EQ(worker(slot).level, slot % 2 == 0 ? mostPersonLevel : 1) << slot;
        EXPECT_EQ(worker(slot).robotType, 0) << slot;
    }
    EXPECT_EQ(game().money, 1e12);
    EXPECT_EQ(game().bills, bills + 2);

    // Shortly after the last bubble the keys must work again.
    player.wait(600);
    player.tap(card(1).key);
    EXPECT_EQ(worker(1).level, 2);
}

TEST_P(PackedTabTest, NorWhoTapsOnWhereABubbleWas) {
    for (int times = 0; times < 20; ++times) {
        // Kept from before the first tap, so the second and third land where the bubble has just
        // popped.
        const auto place = bubble()->bounds().middle();
        for (int more = 0; more < 3; ++more) {
            player.tap(place.x, place.y);
            player.wait(80);
        }
    }
    EXPECT_EQ(game().money, 1e12);
}

INSTANTIATE_TEST_SUITE_P(Phones, PackedTabTest, testing::Values("android", "tablet"));

}  // namespace
