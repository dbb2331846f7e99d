/*
 * Lets one worker and the player's taps work on a product and checks how strokes add up, what
 * interrupts them and what the floor shows. Strokes from the worker's timer and from taps go into
 * the same item, whose progress goes up to the product's strokes, then back to 0 while the
 * finished piece travels to the pile. The first fixture uses a short product to watch this cycle;
 * the second makes it practically endless, so that progress can serve as a counter for taps. State
 * of the game is changed directly, and mostly needs a refresh or a restart of the work to take
 * effect.
 */
#include "floor/work_loop.h"
#include "floor/floor.h"
#include "floor/work_item.h"

#include "floor/backdrop.h"
#include "floor/floor_state.h"
#include "floor/floor_tap.h"
#include "floor/floor_test.h"
#include "floor/worker.h"
#include "game/hold.h"
#include "game/standing.h"
#include "game/work.h"

namespace {

/** The first factory, with one worker of level 10 at table 5 and a product of 50 strokes. */
class WorkLoopTest : public FloorTest {
  protected:
    explicit WorkLoopTest(double strokes = 50) {
        game = newGame(profile);
        game.factory[1].productClicks = List<double>::of(20, strokes);
        game.factory[1].workerStats[5].level = 10;
        scene.floor->assemble();
        scene.floor->workLoop->startFactoryWork();
    }

    WorkLoop& loop() { return *scene.floor->workLoop; }
    FloorTap& taps() { return *scene.floor->floorTap; }
    Worker& worker() { return *scene.floor->workers[5]; }
    WorkItem& item() { return *scene.floor->items[5]; }
};

TEST_F(WorkLoopTest, aProductTakesItsStrokes) {
    // A second timer would double the strokes and finish the product long before 4900 ms.
    loop().startFactoryWork();  // again: there is still one timer
    pass(4900);
    // Level 10 gives a stroke each 100 ms: 49 after 4900 ms, and the fiftieth finishes the
    // product. In the second after that the piece lands, and the next one has already got more
    // than 5 strokes.
    EXPECT_EQ(item().progress, 49);
    EXPECT_EQ(worker().progressBall->frame(), 40);
    pass(100);
    EXPECT_TRUE(worker().finalizing);
    EXPECT_EQ(item().progress, 0);
    pass(1000);
    EXPECT_EQ(worker().slot().readyCount, 1);
    EXPECT_GT(item().progress, 5);
}

TEST_F(WorkLoopTest, boostHelpsTheWorkerAndTheMotivatorTheTap) {
    run(PowerUp::speed);
    // Without an argument it is the worker's stroke, with true it is a tap. Speed makes his stroke
    // count 5 and leaves the tap at 1, so 5 becomes 6; with the motivator a tap adds 10, which
    // makes 16.
    loop().advanceWork();
    EXPECT_EQ(item().progress, 5);
    loop().advanceWork(true);
    EXPECT_EQ(item().progress, 6);
    run(PowerUp::motivator);
    loop().advanceWork(true);
    EXPECT_EQ(item().progress, 16);
}

TEST_F(WorkLoopTest, aMightyTapMakesOneProduct) {
    // Twenty times what the product needs, but the surplus is lost. A second tap while the piece
    // is being finished adds none either, so one product lies there.
    loop().clickPower = 1000;
    taps().onFloorTap({});
    EXPECT_TRUE(worker().finalizing);
    taps().onFloorTap({});
    pass(500);
    EXPECT_EQ(worker().slot().readyCount, 1);
}

TEST_F(WorkLoopTest, theEventFactoryRestsWhenItsEventIsOver) {
    game.currentFactory = eventFactoryNumber;
    game.eventData.eventState = EventState::completed;
    EXPECT_FALSE(loop().advanceWork());
    EXPECT_FALSE(loop().pickUpMaterial(5));
    taps().onFloorTap({});
    EXPECT_EQ(item().progress, 0);
}

TEST_F(WorkLoopTest, materialFetchedInTheGymWaitsForTheReturn) {
    loop().pickUpMaterial(5);
    // Keeps the old factory for the way back. In the gym the material doesn't arrive, however long
    // it takes, and the worker stays marked as fetching; resetting him on return frees him to
    // work.
    const int factory = std::exchange(game.currentFactory, gymNumber);
    pass(1000);
    EXPECT_TRUE(worker().pickUpActive);
    game.currentFactory = factory;
    worker().resetWorkerStats();
    pass(200);
    EXPECT_GT(item().progress, 0);
}

TEST_F(WorkLoopTest, nothingOfNewMaterialIsSeenBelowTheTabletop) {
    loop().pickUpMaterial(5);
    pass(40);
    ASSERT_TRUE(item().material->visible);
    // y grows downwards: 40 ms into the fetch, the lower edge of the group that holds the material
    // must still be above the middle of the workbench.
    const auto seen = item().material->parent()->bounds();
    EXPECT_LT(seen.yMax, worker().workbench->bounds().middle().y);
}

TEST_F(WorkLoopTest, newMaterialDoesNotLeaveHimWaitingForTheOld) {
    loop().pickUpMaterial(5);
    // Replaces the item while its material is on the way. The worker must not go on waiting for
    // the arrival of what no longer exists.
    loop().createWorkItem(5);
    pass(200);
    EXPECT_GT(item().progress, 0);
}

TEST_F(WorkLoopTest, showsHowFarAProductCameMeanwhile) {
    // Half of the 50 strokes. The progress made offline is applied before the work resumes, and
    // item and ball must both show it.
    worker().slot().currentItemProgress = 25;
    applyOfflineProgress(scene);
    loop().resumeFactoryWork();
    EXPECT_EQ(item().progress, 25);
    EXPECT_EQ(worker().progressBall->frame(), ballFrame(25, 50));
}

TEST_F(WorkLoopTest, otherTabsHideTheFloorAndRefreshThemselves) {
    int refreshed = 0;
    const auto heard = loop().tabRefreshed.listen([&](int tab) { refreshed = tab; });
    game.selectedTab = 3;
    loop().refreshFloor();
    EXPECT_EQ(refreshed, 3);
    EXPECT_FALSE(worker().group->shown() || worker().leftHand->shown());
    loop().workersShopLayout();
    EXPECT_FALSE(item().material->shown());

    game.selectedTab = 1;
    loop().refreshFloor();
    EXPECT_TRUE(worker().group->shown() && worker().leftHand->shown() && item().material->shown());
    // Table 1 is empty, so coming back to the floor must not show everything, just the tables with
    // somebody at them.
    EXPECT_FALSE(scene.floor->workers[1]->group->shown() || scene.floor->items[1]->material->shown());
}

TEST_F(WorkLoopTest, nobodyTapsOnCoveredTables) {
    // An incident covers the tables of the factory it is in: with ice in factory 1 taps are
    // refused and the sleeper is woken, with ice in factory 2 this floor can be tapped again.
    game.incidents[Incident::iceBlock].activeFactory = 1;
    worker().slot().isSleeping = true;
    loop().refreshFloor();
    EXPECT_FALSE(loop().tapsEnabled);
    EXPECT_FALSE(worker().slot().isSleeping);
    EXPECT_FALSE(taps().onFloorTap({}));
    EXPECT_EQ(item().progress, 0);
    game.incidents[Incident::iceBlock].activeFactory = 2;
    loop().refreshFloor();
    EXPECT_TRUE(loop().tapsEnabled);
}

TEST_F(WorkLoopTest, aFactoryThatIsNotOpenIsNotShown) {
    // The event factory isn't open, so rebuilding falls back to factory 1 and its single worker at
    // table 5.
    game.currentFactory = eventFactoryNumber;
    loop().rebuildWorkers();
    EXPECT_EQ(game.currentFactory, 1);
    EXPECT_TRUE(employed(worker().slot()) && worker().initReady);
    EXPECT_FALSE(employed(scene.floor->workers[4]->slot()));
}

class FloorTapTest : public WorkLoopTest {
  protected:
    // With so many strokes no product gets finished, so progress doesn't fall back to 0 and each
    // tap that acts makes it larger.
    FloorTapTest() : WorkLoopTest(1e9) {}

    /** How many of so many taps at once get the work on. */
    int acting(int count, const FloorTouch& tap) {
        int acted = 0;
        for (int i = 0; i < count; ++i) {
            const double before = item().progress;
            taps().onFloorTap(tap);
            acted += item().progress > before;
        }
        return acted;
    }
};

TEST_F(FloorTapTest, tooManyTapsAreOneTooMany) {
    // No time passes between these taps. Fifty automatic ones all act, then 31 of the fingers' get
    // through; after that an automatic tap is stopped too, while forced ones pass. After 180 ms
    // there is room for one more.
    EXPECT_EQ(acting(50, {.autoclick = true}), 50);
    EXPECT_EQ(acting(50, {}), 31);
    EXPECT_EQ(acting(1, {.autoclick = true}), 0);
    EXPECT_EQ(acting(5, {.forced = true}), 5);
    pass(6 * 30);
    EXPECT_EQ(acting(5, {}), 1);
}

TEST_F(FloorTapTest, fastTappingBeginsWithTheSecondTapAndEndsByItself) {
    taps().onFloorTap({});
    EXPECT_FALSE(game.clickingActive);
    pass(100);
    // Two taps 100 ms apart count as fast tapping, which ends when 160 ms go by without another.
    // Automatic taps don't start it.
    taps().onFloorTap({});
    EXPECT_TRUE(game.clickingActive);
    pass(160);
    EXPECT_FALSE(game.clickingActive);
    taps().onFloorTap({.autoclick = true});
    taps().onFloorTap({.autoclick = true});
    EXPECT_FALSE(game.clickingActive);
}

TEST_F(FloorTapTest, theFloorTakesFingersAlsoWhereSomebodySits) {
    const auto at = worker().head->bounds().middle();
    stage.touch(Phase::began, 1, at.x, at.y);
    // The tap acts when the finger comes down; lifting it adds nothing. While the game is held,
    // coming down adds nothing either.
    EXPECT_GT(item().progress, 0);
    const double once = item().progress;
    stage.touch(Phase::ended, 1, at.x, at.y);
    EXPECT_EQ(item().progress, once);

    const Hold busy(game);
    stage.touch(Phase::began, 1, at.x, at.y);
    EXPECT_EQ(item().progress, once);
}

TEST_F(FloorTapTest, theMotivatorIsHeldUntilTheLastFingerLeaves) {
    run(PowerUp::motivator);
    const auto finger = [&](Phase phase, int id) { stage.touch(phase, id, 200, 1000); };
    finger(Phase::began, 1);
    finger(Phase::began, 2);
    finger(Phase::ended, 1);
    EXPECT_FALSE(game.motivator.fingers.empty());
    // A cancelled touch must count as lifted, or the motivator would be held by a finger that is
    // no longer there.
    finger(Phase::cancelled, 2);
    EXPECT_TRUE(game.motivator.fingers.empty());
}

TEST_F(FloorTapTest, showsWhatATapIsWorthOnceItIsMoreThanOne) {
    const auto flying = [&] {
        return std::ranges::count_if(scene.floor->boss->clickCounters,
                                     [](const auto& worth) { return worth->visible; });
    };
    taps().onFloorTap({});
    EXPECT_EQ(flying(), 0);
    game.factory[1].bossLevel = 4;
    // The power of a tap is not worked out anew at each tap, so it has to be updated after the
    // change of level.
    loop().updateClickPower();
    for (int i = 0; i < 40; ++i) taps().onFloorTap({.forced = true});
    // Forty taps at once, but no more than 15 counters are in the air.
    EXPECT_EQ(flying(), 15);
    EXPECT_EQ(scene.floor->boss->clickCounters[1]->letters(), "4");
}

TEST_F(FloorTapTest, booksWhatWasCaught) {
    taps().onBillCollected(Flyer::bill);
    // The amount is 1 if none is given: 1 + 2 = 3 bills.
    taps().onBillCollected(Flyer::bill, 2);
    EXPECT_EQ(game.bills, 3);
    EXPECT_EQ(game.flyingBillsAvailableToday, 1);
    EXPECT_TRUE(game.uiActive);

    taps().onBillCollected(Flyer::duck);
    EXPECT_EQ(game.dailyDucksLeft, 0);
    EXPECT_EQ(game.achievementProgress[Task::ducks], 1);

    taps().onBillCollected(Flyer::cashBag, 100);
    // With an upgrade due, the factory's own total stays at 100, while the money and the
    // achievement go on to 110. In the event factory the sum goes to money2 instead.
    game.factory[1].upgradeRequired = true;
    taps().onBillCollected(Flyer::cashBag, 10);
    EXPECT_EQ(game.money, 110);
    EXPECT_EQ(game.factory[1].totalMoneyEarned, 100);
    EXPECT_EQ(game.achievementProgress[Task::earnings], 110);
    game.currentFactory = eventFactoryNumber;
    taps().onBillCollected(Flyer::cashBag, 7);
    EXPECT_EQ(game.money2, 7);
    EXPECT_EQ(game.money, 110);
}

}  // namespace
