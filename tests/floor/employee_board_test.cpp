/*
 * Plays the sale and award of the employee of the day with real taps on a staffed floor. A tap on
 * the board opens the dialog, a bill or a video adds to earnedEotdTime, and selection mode then
 * waits for a tap on a worker, which turns the earned time into eotdEndTime. Earned time outlives
 * a closed dialog or a cancelled choice, and the next tap on the board leads straight to the
 * choice. Taps take effect with a delay, so most checks follow a pass().
 */
#include "floor/employee_board.h"
#include "floor/floor.h"

#include "floor/factory_switch.h"
#include "floor/power_ups.h"
#include "game/employee_of_the_day.h"
#include "game/hold.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"
#include "staffed_floor.h"

namespace {

class EmployeeBoardTest : public StaffedFloorTest {
  protected:
    EmployeeBoardTest() { begin(); }

    EmployeeBoard& board() { return *scene.floor->employeeBoard; }
    Seconds now() const { return static_cast<Seconds>(clock.today()); }
    // The board hangs 208 scaled units right of the screen's middle, at the boss's height. The
    // wait gives the tap time to take effect.
    void tapBoard() {
        tapAt(scene.layout.screenW / 2 + 208 * scene.layout.scaler, scene.layout.bossLineY);
        pass(200);
    }
    // Doesn't wait, so that a test can step in while the tap is still pending.
    void tapBill() {
        const Layout& l = scene.layout;
        tapAt(l.contentWidth / 2 + 116 * l.scaler, 0.55 * l.contentHeight + 200 * l.scalerY);
    }
    void choose(int slot) {
        tapAt(worker(slot).group->x, worker(slot).group->y);
        pass(100);
    }
};

TEST_F(EmployeeBoardTest, aBillBuysTimeForWhoIsTapped) {
    const double plain = worker(4).xpBonus();
    tapBoard();
    ASSERT_TRUE(board().dialogShown());
    tapBill();
    pass(200);
    EXPECT_EQ(game.bills, 4);
    EXPECT_FALSE(board().dialogShown());
    EXPECT_TRUE(game.selectionMode);

    // A tap on the board during the choice calls it off but keeps the time that was paid for.
    tapBoard();  // not now
    EXPECT_FALSE(game.selectionMode);
    EXPECT_FALSE(board().dialogShown());
    EXPECT_EQ(game.earnedEotdTime, eotdTime);
    tapBoard();
    choose(4);
    EXPECT_FALSE(game.selectionMode);
    EXPECT_EQ(game.eotdEndTime, now() + eotdTime);
    EXPECT_EQ(worker(4).xpBonus(), 10 * plain);

    // With somebody already chosen, more time goes to that worker at once: the dialog stays open
    // and no choice begins. The 2 s allow for the time that the test itself takes.
    tapBoard();
    tapBill();
    pass(200);
    EXPECT_TRUE(board().dialogShown());
    EXPECT_GT(game.eotdEndTime, now() + 2 * eotdTime - 2);
}

/** It keeps every finger on the floor. */
TEST_F(EmployeeBoardTest, whoIsTappedHearsOfItWhileTheMotivatorRuns) {
    scene.floor->powerUps->startPowerUp(PowerUp::motivator);
    worker(4).getSleep();
    // Outside the choice, taps on a worker wake him; during it, the same tap gives him the title.
    choose(4);
    choose(4);
    EXPECT_FALSE(worker(4).slot().isSleeping);
    tapBoard();
    tapBill();
    pass(200);
    ASSERT_TRUE(game.selectionMode);
    choose(4);
    EXPECT_FALSE(game.selectionMode);
    EXPECT_TRUE(worker(4).slot().isEOTD);
}

TEST_F(EmployeeBoardTest, nobodyIsChosenByASecondTapOnTheBill) {
    tapBoard();
    // The dialog closes after the first tap, so the other two fall on the floor behind it. They
    // must neither cost a bill nor choose whoever sits there; an end time of 0 means that nobody
    // has been chosen.
    for (int taps = 3; taps > 0; --taps) {
        tapBill();
        pass(300);
    }
    EXPECT_EQ(game.bills, 4);
    EXPECT_TRUE(game.selectionMode);
    EXPECT_EQ(game.eotdEndTime, 0);
}

TEST_F(EmployeeBoardTest, tabsLieInTheShadeWhileSomebodyIsChosen) {
    // The tabs normally lie in front of the workers, and go behind them for as long as somebody is
    // being chosen.
    const auto tabsInFront = [&] { return scene.tabs->group->isBefore(scene.floor->workerGroup); };
    tapBoard();
    tapBill();
    pass(200);
    ASSERT_TRUE(game.selectionMode);
    EXPECT_FALSE(tabsInFront());
    choose(4);
    EXPECT_TRUE(tabsInFront());
}

TEST_F(EmployeeBoardTest, theBossLooksOnThoughAllOthersSleep) {
    for (WorkerStats& slot : game.factory[2].workerStats) slot.isSleeping = true;
    // Refreshing the view decides anew whether he sleeps; the open dialog must keep him awake
    // although his workers still sleep.
    scene.floor->factorySwitch->refreshFactoryView();
    EXPECT_TRUE(scene.floor->boss->isSleeping);
    tapBoard();
    ASSERT_TRUE(board().dialogShown());
    scene.floor->factorySwitch->refreshFactoryView();  // as after a call
    EXPECT_FALSE(scene.floor->boss->isSleeping);
}

TEST_F(EmployeeBoardTest, nobodyPaysForNothing) {
    tapBoard();
    tapBill();
    // After 50 ms the purchase is still pending, and closing the dialog must cancel it before a
    // bill is taken.
    pass(50);
    board().closeDialog();
    pass(300);
    EXPECT_EQ(game.bills, 5);
    EXPECT_EQ(game.earnedEotdTime, 0);

    // Three times eotdTime is already too much to buy more, so the bill stays in the purse.
    game.earnedEotdTime = 3 * eotdTime;
    board().enableSelectedEotdWorker(4);
    tapBoard();
    tapBill();
    pass(200);
    EXPECT_EQ(game.bills, 5);
}

/** As after a night in which the dialog stayed open. */
TEST_F(EmployeeBoardTest, timeIsForSaleAgainWhenEnoughIsOver) {
    game.earnedEotdTime = 3 * eotdTime;
    board().enableSelectedEotdWorker(4);
    tapBoard();
    // Of three portions two are now over, which leaves room for another while the dialog is still
    // open.
    game.eotdEndTime -= 2 * eotdTime;
    pass(100);
    tapBill();
    pass(200);
    EXPECT_EQ(game.bills, 4);
}

TEST_F(EmployeeBoardTest, anEmptyTableIsNobody) {
    game.factory[2].workerStats[5] = {};
    game.earnedEotdTime = eotdTime;
    tapBoard();
    ASSERT_TRUE(game.selectionMode);
    // The tap on the empty table is ignored and the choice goes on; slot 0 stands for nobody.
    choose(5);
    EXPECT_TRUE(game.selectionMode);
    EXPECT_EQ(eotdSlot(game, 2), 0);
}

TEST_F(EmployeeBoardTest, nobodyIsChosenOnceTheFloorIsBlocked) {
    game.earnedEotdTime = eotdTime;
    tapBoard();
    game.incidents[Incident::iceBlock].activeFactory = 2;
    // The ice ends the choice as soon as the incidents are refreshed, but the time isn't lost.
    scene.floor->incidents->refresh();
    EXPECT_FALSE(game.selectionMode);
    EXPECT_EQ(game.earnedEotdTime, eotdTime);
}

TEST_F(EmployeeBoardTest, aTapIsForTheFactoryThatItWasMadeIn) {
    // The tap is made without tapBoard's wait, because the hold has to come in while it is
    // pending. The optional allows the hold to be released in the middle of the test.
    tapAt(scene.layout.screenW / 2 + 208 * scene.layout.scaler, scene.layout.bossLineY);
    std::optional<Hold> swipes(game);  // another finger
    pass(200);
    EXPECT_FALSE(board().dialogShown());
    swipes.reset();
    tapBoard();
    // The other way round, an open dialog keeps the player from changing the factory.
    EXPECT_FALSE(scene.floor->factorySwitch->changeFactory(3));
}

TEST_F(EmployeeBoardTest, whatTheBossSaysLiesAboveTheBoard) {
    const auto& bubble = scene.floor->speechBubble->group;
    bubble->visible = true;
    bubble->toFront();
    const Bounds both = bubble->bounds();
    // Just inside the left edge of the bubble, on the board's line: the tap must close the bubble
    // and go no further.
    tapAt(both.xMin + 4, scene.layout.bossLineY);
    pass(500);
    EXPECT_FALSE(bubble->visible);
    EXPECT_FALSE(board().dialogShown());
}

TEST_F(EmployeeBoardTest, timeBoughtWhileTheBoardGoesWaitsForIt) {
    tapBoard();
    // With these tables emptied the board disappears while the purchase is under way. The time is
    // still credited, but nobody is asked to choose.
    for (int slot = 1; slot <= 5; ++slot) game.factory[2].workerStats[slot] = {};
    tapBill();
    pass(200);
    EXPECT_FALSE(board().group->visible);
    EXPECT_FALSE(game.selectionMode);
    EXPECT_EQ(game.earnedEotdTime, eotdTime);
}

TEST_F(EmployeeBoardTest, theTitlePassesOn) {
    const double plain = worker(4).xpBonus();
    game.earnedEotdTime = eotdTime;
    board().enableSelectedEotdWorker(4);
    game.earnedEotdTime = eotdTime;
    board().enableSelectedEotdWorker(6);
    EXPECT_EQ(worker(4).xpBonus(), plain);
    EXPECT_FALSE(worker(4).slot().isEOTD);
    EXPECT_TRUE(worker(6).slot().isEOTD);
}

TEST_F(EmployeeBoardTest, itEndsWhenSomebodyLooks) {
    const double plain = worker(4).xpBonus();
    game.earnedEotdTime = eotdTime;
    board().enableSelectedEotdWorker(4);
    game.eotdEndTime = now() + 3;
    // The time ran out 2 s ago, yet the bonus holds until the board is tapped: only then is the
    // title withdrawn.
    pass(5000);
    EXPECT_EQ(worker(4).xpBonus(), 10 * plain);
    tapBoard();
    pass(100);
    EXPECT_TRUE(board().dialogShown());
    EXPECT_EQ(worker(4).xpBonus(), plain);
    EXPECT_EQ(eotdSlot(game, 2), 0);
    EXPECT_EQ(board().timeCounter->timeText->letters(), "8:00:00");
}

TEST_F(EmployeeBoardTest, withoutBillsTheShopOpens) {
    int asked = 0;
    const auto shop = scene.statusBar->billShopWanted.listen([&] { ++asked; });
    game.bills = 0;
    tapBoard();
    tapBill();
    pass(200);
    EXPECT_EQ(asked, 1);
    EXPECT_EQ(game.bills, 0);
    EXPECT_EQ(game.earnedEotdTime, 0);
    EXPECT_TRUE(board().dialogShown());
}

TEST_F(EmployeeBoardTest, aVideoPaysEvenAfterTheDialogHasClosed) {
    int asked = 0;
    const auto videos = board().videoWanted.listen([&] { ++asked; });
    tapBoard();
    board().watchVideo();
    EXPECT_EQ(asked, 1);
    // A video that was broken off earns nothing, but another may be asked for afterwards.
    board().cancelReward();
    EXPECT_EQ(game.earnedEotdTime, 0);

    board().watchVideo();
    board().closeDialog();
    // The reward comes when the dialog is gone: the time is credited, while the choice waits for
    // the next tap on the board.
    board().rewardVideoAd();
    EXPECT_EQ(game.earnedEotdTime, eotdTime);
    EXPECT_FALSE(game.selectionMode);
    EXPECT_FALSE(board().uiButtonTouched);
    tapBoard();
    EXPECT_TRUE(game.selectionMode);
}

TEST_F(EmployeeBoardTest, othersComeFirst) {
    struct Case {
        const char* what;
        std::function<void(bool)> set;
    };
    // Takes a pointer to a member, so one maker serves several overlays. The casts to void give
    // both branches of the conditional the same type.
    const auto cover = [this](Ref<Object> Overlays::*place) {
        return [this, place](bool on) {
            on ? void(scene.overlays.*place = stage.root()->group()) : (scene.overlays.*place).remove();
        };
    };
    auto& fingers = game.motivator.fingers;
    for (const Case& one : std::initializer_list<Case>{
             {"the daily bank", cover(&Overlays::dailyBank)},
             {"a gift", cover(&Overlays::giftDialog)},
             {"another tab", [this](bool on) { game.selectedTab = on ? 2 : 1; }},
             {"the motivator", [&](bool on) { on ? void(fingers.insert(1)) : fingers.clear(); }}}) {
        one.set(true);
        tapBoard();
        EXPECT_FALSE(board().dialogShown()) << one.what;
        one.set(false);
    }
    // With all reasons taken back the same tap must work, which shows that it was they that
    // stopped it.
    tapBoard();
    EXPECT_TRUE(board().dialogShown());
}

}  // namespace
