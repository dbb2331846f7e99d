/*
 * Follows one worker through making, piling up, harvest, sleep and change of dress, and checks
 * that his slot in the game and what is drawn agree. The slot holds what lasts, such as the number
 * and value of finished products, sleep and type; the worker, his tool and his item are the
 * picture of it and may be hidden or rebuilt. Helpers run the clock in small steps until a product
 * is finished or has landed, because much depends on the short time between the two. A harvest
 * takes two calls, first for the value, then to clear the table.
 */
#include "floor/worker.h"
#include "floor/floor.h"
#include "floor/work_item.h"

#include "floor/employee_board.h"
#include "floor/floor_tap.h"
#include "floor/floor_test.h"
#include "floor/work_loop.h"
#include "game/work.h"

namespace {

/** Table 5 of the first factory, where the first worker sits. */
class WorkerTest : public FloorTest {
  protected:
    WorkerTest() {
        game = newGame(profile);
        // Short products worth 100 each, which the awards double to 200; the sums below rest on
        // this. All of it has to be set before the floor is assembled and the work begins.
        factory().productClicks = List<double>::of(20, 5);
        factory().productValues = List<double>::of(20, 100);
        factory().tableLevel = 1;
        slot().level = 10;
        awards() = 2;  // which double what his products bring
        scene.floor->assemble();
        scene.floor->workLoop->startFactoryWork();
    }

    Factory& factory() { return game.factory[1]; }
    WorkerStats& slot() { return factory().workerStats[5]; }
    // Awards belong to the type of worker, not to the table, so this follows the slot when its
    // type changes.
    int& awards() { return game.workersAwarded[slot().workerType]; }
    Worker& worker() { return *scene.floor->workers[5]; }
    WorkItem& item() { return *scene.floor->items[5]; }

    /** Until so many products lie on the table. */
    void make(int products) {
        // Steps of 10 ms stop it soon after the product lands, before another can join it. The
        // limit ends the loop when a table can't take so many.
        for (int i = 0; i < 100'000 && slot().readyCount < products; ++i) pass(10);
        ASSERT_EQ(slot().readyCount, products);
    }
    void finishProduct() {
        // Stops between the last stroke and the landing, when the product is finished but not yet
        // counted in the slot.
        for (int i = 0; i < 1000 && !worker().finalizing; ++i) pass(10);
        ASSERT_TRUE(worker().finalizing);
    }
    bool toolMoves() {
        const double x = worker().tool->x, y = worker().tool->y;
        // Compares two moments 80 ms apart, so it also lets time pass for whatever the test looks
        // at next.
        pass(80);
        return worker().tool->x != x || worker().tool->y != y;
    }
    int shownIn(const Ref<Group>& layer) {
        int shown = 0;
        for (int i = 1; i <= layer->count(); ++i)
            shown += layer->child(i)->shown() && layer->child(i)->alpha > 0;
        return shown;
    }
    /** A finger on the sleeper's face. */
    void touchHim() {
        const auto at = worker().head->bounds().middle();
        for (const Phase phase : {Phase::began, Phase::ended}) stage.touch(phase, 1, at.x, at.y);
    }
    void sendToSleep() {
        worker().getSleep();
        scene.floor->workLoop->refreshFloor();
        ASSERT_TRUE(slot().isSleeping);
    }
};

TEST_F(WorkerTest, noPileReachesTheRowAbove) {
    const auto& rows = scene.layout.workerLocationsY;
    // y grows downwards, so the difference is the height of the pile; it must stay below half the
    // distance between two rows.
    EXPECT_LT(worker().onPile(1).y - worker().onPile(highestPile - 1).y, (rows[2] - rows[1]) / 2);
}

TEST_F(WorkerTest, pilesUpWhatHeMakesUntilTheTableIsFull) {
    ASSERT_GT(worker().tableCapacity(), 2);
    make(2);
    EXPECT_EQ(slot().stackValue, 2 * 100 * 2);
    // The stack is counted from 1: the second product is at index 2.
    EXPECT_EQ(slot().readyStack[2], productInWork(game));
    EXPECT_LT(worker().onPile(2).y, worker().onPile(1).y);

    make(worker().tableCapacity());
    // Time goes on, but the full table takes nothing more: the tool is put away and new material
    // lies ready without a stroke on it.
    pass(2000);
    EXPECT_TRUE(worker().tableFull());
    EXPECT_EQ(slot().readyCount, worker().tableCapacity());
    EXPECT_EQ(worker().progressBall->frame(), 42);
    EXPECT_FALSE(worker().tool->visible);
    EXPECT_TRUE(item().material->shown());
    EXPECT_EQ(item().progress, 0);
}

TEST_F(WorkerTest, highPilesAreCountedNotDrawn) {
    game.spaceMultiplier = 3;
    make(19);
    EXPECT_FALSE(worker().readyProductCounter->visible);
    // From here on higher piles are told by the counter: at 21 no more products are drawn than at
    // 19, though the value counts all of them, 21 * 200 = 4200.
    const int drawn = scene.floor->productGroup->count();
    make(21);
    EXPECT_EQ(worker().readyProductCounter->letters(), "21");
    EXPECT_TRUE(worker().readyProductCounter->shown());
    EXPECT_LE(scene.floor->productGroup->count(), drawn);
    EXPECT_EQ(slot().stackValue, 21 * 200);
}

TEST_F(WorkerTest, aHarvestTakesTheProductThatIsOnItsWay) {
    make(1);
    finishProduct();
    // One product lies there and one is on its way; the harvest takes both, 2 * 200. The second
    // must not land afterwards and be paid twice, so the next product alone makes 200.
    EXPECT_EQ(worker().getStackValue(), 400);
    EXPECT_EQ(slot().readyCount, 2);
    worker().removeReadyProducts();
    EXPECT_EQ(scene.floor->productGroup->count(), 0);
    EXPECT_EQ(worker().getStackValue(), 0);
    make(1);
    EXPECT_EQ(slot().stackValue, 200);
}

TEST_F(WorkerTest, afterAHarvestTheNextTapSetsHimToWork) {
    make(worker().tableCapacity());
    pass(1000);
    worker().getStackValue();
    worker().removeReadyProducts();
    EXPECT_FALSE(worker().tool->visible);
    scene.floor->floorTap->onFloorTap({});
    EXPECT_TRUE(worker().tool->visible);
    EXPECT_TRUE(toolMoves());
}

TEST_F(WorkerTest, strikesOnlyWhenHeCan) {
    // No product may be finished during the test, or the tool would stop for a reason of its own.
    item().maxProgress = 1e9;
    EXPECT_TRUE(toolMoves());
    const int room = worker().tableCapacity();
    const std::pair<const char*, std::function<void(bool)>> reasons[] = {
        {"paused", [&](bool on) { worker().animPaused = on; }},
        {"asleep", [&](bool on) { slot().isSleeping = on; }},
        {"full", [&](bool on) { slot().readyCount = on ? room : 0; }},
        {"frozen", [&](bool on) { worker().frozen = on; }}};
    for (const auto& [reason, hold] : reasons) {
        // Each round stops him and lifts the pause, so that the reason in question is all that can
        // keep work() from starting him. Afterwards he must start again without it.
        worker().pauseWork();
        worker().animPaused = false;
        hold(true);
        worker().work();
        EXPECT_FALSE(toolMoves()) << reason;
        hold(false);
        worker().work();
        EXPECT_TRUE(toolMoves()) << reason;
    }
}

TEST_F(WorkerTest, theFastestRobotsKeepStriking) {
    game.goldenRobotMultiplier = 2;
    for (int i = 1; i <= tablesPerFactory; ++i) {
        // Gives each table a new slot, with a robot in it and the remaining fields at their
        // defaults. The worker must be marked ready before his numbers are worked out anew.
        factory().workerStats[i] = {.workerType = i, .robotType = 1};
        scene.floor->workers[i]->initReady = true;
        scene.floor->workers[i]->resetWorkerStats();
        scene.floor->items[i]->maxProgress = 1e9;
    }
    scene.floor->workLoop->refreshFloor();
    // About ten seconds in frames of 17 ms, which don't fall in step with the strokes.
    for (int frame = 0; frame < 600; ++frame) {
        clock.advance(17);
        stage.advance();
    }
    // Two running tweens for each table: strokes that left old ones behind would raise the count.
    // The distance below 40 shows that tool and hand haven't drifted apart.
    EXPECT_EQ(stage.tweens.count(), 2 * tablesPerFactory);
    for (int i = 1; i <= tablesPerFactory; ++i) {
        Worker& robot = *scene.floor->workers[i];
        EXPECT_LT(std::hypot(robot.tool->x - robot.rightHand->x, robot.tool->y - robot.rightHand->y), 40);
    }
}

TEST_F(WorkerTest, leavingTheFloorKeepsHisPile) {
    make(3);
    finishProduct();
    // Three products lie there and a fourth is in the air. The fourth is dropped, the three keep
    // their value of 600, and the pictures go; the work continues unseen from there.
    scene.floor->workLoop->stopCurrentFactoryWork();
    EXPECT_EQ(scene.floor->productGroup->count(), 0);
    EXPECT_EQ(slot().readyCount, 3);
    EXPECT_EQ(slot().stackValue, 600);
    EXPECT_EQ(slot().readyStack[3], productInWork(game));
    EXPECT_FALSE(toolMoves());
    make(4);  // unseen, and upon the others
}

TEST_F(WorkerTest, newNumbersLeaveHisPileAndEndWhatHeldHimUp) {
    make(2);
    finishProduct();
    worker().pauseWork();
    worker().pickUpActive = true;
    slot().level = 4;
    // Working out his numbers anew also ends the pause and the fetching, without which he would
    // wait forever. The pile of two keeps its 400, and he goes on to four.
    worker().resetWorkerStats();
    EXPECT_EQ(worker().level(), 4);
    EXPECT_FALSE(worker().animPaused || worker().pickUpActive);
    EXPECT_EQ(slot().stackValue, 400);
    make(4);
}

TEST_F(WorkerTest, nothingOfHimIsLeftWhenHeIsHidden) {
    game.spaceMultiplier = 3;
    make(20);
    // A high pile with its counter and the mark of the employee of the day: as much as possible to
    // hide. The wait afterwards catches animations that would bring something back.
    slot().isEOTD = true;
    worker().updateEotd();
    EXPECT_GT(shownIn(scene.floor->handGroup), 3);
    worker().show(false);
    pass(300);
    EXPECT_EQ(shownIn(scene.floor->handGroup), 0);
    EXPECT_EQ(shownIn(scene.floor->productCounterGroup), 0);
    worker().show(true);
    sendToSleep();
    pass(2000);
    EXPECT_GT(shownIn(scene.floor->handGroup), 3);
    worker().show(false);
    pass(2000);
    EXPECT_EQ(shownIn(scene.floor->handGroup), 0);
}

TEST_F(WorkerTest, twoTapsWakeHim) {
    sendToSleep();
    touchHim();
    EXPECT_TRUE(slot().isSleeping);
    // After 1200 ms the first tap no longer counts, so the second is a new first one; the third
    // follows within 500 ms and wakes him.
    pass(1200);
    touchHim();
    EXPECT_TRUE(slot().isSleeping) << "the first tap was too long ago";
    pass(500);
    touchHim();
    EXPECT_FALSE(slot().isSleeping);
    pass(200);
    EXPECT_TRUE(toolMoves());
    EXPECT_EQ(worker().group->scaleX, 1);
    EXPECT_EQ(worker().leftHand->scaleY, scene.layout.scalerY);
}

TEST_F(WorkerTest, wokenAtAFullTableHeWaits) {
    make(worker().tableCapacity());
    pass(1000);
    sendToSleep();
    touchHim();
    touchHim();
    // He is awake, but the full table still keeps him from work, and waking must not clear it.
    EXPECT_FALSE(slot().isSleeping);
    EXPECT_EQ(worker().progressBall->frame(), 42);
    EXPECT_FALSE(toolMoves());
    EXPECT_GT(scene.floor->productGroup->count(), 0);
}

TEST_F(WorkerTest, nobodyIsWokenWhileTheEmployeeOfTheDayIsChosen) {
    sendToSleep();
    scene.game.selectionMode = true;
    touchHim();
    // The finger chooses him instead of waking him, and doesn't count towards the two taps.
    EXPECT_TRUE(slot().isEOTD);
    EXPECT_TRUE(slot().isSleeping);
    EXPECT_EQ(worker().sleepClicks, 0);
}

TEST_F(WorkerTest, robotsNeverSleep) {
    slot().robotType = 1;
    worker().resetWorkerStats();
    worker().getSleep();
    EXPECT_FALSE(slot().isSleeping);
    // Even a robot whose slot says it sleeps, however that came about, is awake after the next
    // refresh.
    slot().isSleeping = true;
    scene.floor->workLoop->refreshFloor();
    EXPECT_FALSE(slot().isSleeping);
}

TEST_F(WorkerTest, dressesAsHisSlotSays) {
    slot().workerType = 17;
    worker().changeWorker();
    EXPECT_EQ(worker().body->name(), "17");
    EXPECT_EQ(worker().leftHand->name(), "17");
    factory().startedPowerUp = 1;
    // During the power-up the uniform stays on while the hands change with the type. Without it a
    // robot gets a body of its own type, but hands that depend on the golden multiplier.
    worker().body->show("1-uniform");
    slot().workerType = 18;
    worker().changeWorker();
    EXPECT_EQ(worker().body->name(), "1-uniform");
    EXPECT_EQ(worker().rightHand->name(), "18");
    factory().startedPowerUp = 0;
    slot().robotType = 7;
    worker().changeWorker();
    EXPECT_EQ(worker().body->name(), "7-robot");
    EXPECT_EQ(worker().leftHand->name(), "robothandregular");
    game.goldenRobotMultiplier = 2;
    worker().changeWorker();
    EXPECT_EQ(worker().leftHand->name(), "robothandgold");
}

TEST_F(WorkerTest, theEmployeeOfTheDayEarnsTenfold) {
    // The awards would multiply the bonus as well; without them it is 10 for the employee of the
    // day and 1 otherwise.
    awards() = 0;
    slot().isEOTD = true;
    EXPECT_EQ(worker().xpBonus(), 10);
    slot().isEOTD = false;
    EXPECT_EQ(worker().xpBonus(), 1);
}

TEST_F(WorkerTest, betterToolsKeepTheirPlace) {
    game.goldToolsMultiplier = 2;
    scene.sheets->setupToolSprites();
    worker().show(false);
    const auto name = worker().tool->name();
    worker().tool->place(321, 456);  // in the middle of a stroke
    const Ref<Group> layer = worker().tool->parent();
    const int tools = layer->count();
    // The new tool takes over the place, the name and the hidden state of the old one, and the
    // number of children shows that it replaces it instead of lying on top.
    worker().updateToolSprite();
    EXPECT_EQ(worker().tool->x, 321);
    EXPECT_EQ(worker().tool->y, 456);
    EXPECT_EQ(layer->count(), tools);
    EXPECT_EQ(worker().tool->name(), name);
    EXPECT_FALSE(worker().tool->visible);
}

}  // namespace
