/*
 * Checks the way from one factory to another: which numbers can be reached, what is refused, and
 * what is carried over, redrawn or left behind. The floor has one set of workers and items that
 * show whichever factory is current, so after go() the same worker() speaks of another factory's
 * slot. Factories out of sight work on, and their products are there when the player returns.
 */
#include "floor/factory_switch.h"
#include "floor/floor.h"

#include "floor/employee_board.h"
#include "floor/floor_tap.h"
#include "floor/floor_test.h"
#include "floor/tab_switch.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/tabs.h"

namespace {

/** Three open factories; in each, somebody at the middle table makes a product of 10 strokes. */
class FactorySwitchTest : public FloorTest {
  protected:
    // The whole game is replaced, so factories, products and staff must be in place before the
    // floor is assembled and the work starts.
    FactorySwitchTest() {
        game = newGame(profile);
        game.gameLoading = false;
        openFactories(game, 3);
        for (Factory& factory : game.factory) {
            factory.productClicks = List<double>::of(20, 10);
            factory.productValues = List<double>::of(20, 7);
            factory.workerStats[5].workerType = 17;
        }
        scene.floor->assemble();
        scene.floor->workLoop->startFactoryWork();
    }

    bool go(int to) { return scene.floor->factorySwitch->changeFactory(to); }
    Worker& worker() { return *scene.floor->workers[5]; }
};

TEST_F(FactorySwitchTest, leadsToOpenFactoriesOnly) {
    // Numbers out of range lead to the nearest open factory: with three open, 4 and 7 end at 3,
    // and 0 and -5 at 1. Number 6 is reached only while the event is on, otherwise it ends at 3
    // too.
    const struct {
        int from, wanted;
        bool event;
        int reached;
    } ways[] = {{1, 2, true, 2}, {2, 3, true, 3},  {3, 4, true, 3}, {1, 0, true, 1},
                {2, 6, true, 6}, {2, 6, false, 3}, {1, 7, true, 3}, {2, -5, false, 1}};
    for (const auto& way : ways) {
        game.currentFactory = way.from;
        game.eventData.eventActive = way.event;
        EXPECT_TRUE(go(way.wanted));
        EXPECT_EQ(game.currentFactory, way.reached) << way.from << " to " << way.wanted;
    }
}

TEST_F(FactorySwitchTest, neighboursAreOpenAndNeverTheEvent) {
    openFactories(game, 5);
    // Each row is start, direction and goal. Going right from 5 stays at 5 instead of entering the
    // event, and going left from the event leads to 5.
    for (const auto& [from, towards, reached] :
         {std::array{5, 1, 5}, {1, -1, 1}, {2, 1, 3}, {3, -1, 2}, {eventFactoryNumber, -1, 5}}) {
        game.currentFactory = from;
        EXPECT_TRUE(scene.floor->factorySwitch->changeToNeighbour(towards));
        EXPECT_EQ(game.currentFactory, reached) << from;
    }
}

TEST_F(FactorySwitchTest, remembersTheWayBackFromTheEvent) {
    go(2);
    go(6);
    EXPECT_EQ(game.lastFactoryBeforeEventFactory, 2);
    // Going there again from the event itself must not overwrite the way back.
    go(6);
    EXPECT_EQ(game.lastFactoryBeforeEventFactory, 2);
}

TEST_F(FactorySwitchTest, nobodyLeavesTheGymOrTheChoiceOfAnEmployeeThisWay) {
    int left = 0;
    const auto heard = scene.floor->factorySwitch->leaving.listen([&] { ++left; });
    game.currentFactory = gymNumber;
    EXPECT_FALSE(go(2));
    game.currentFactory = 1;
    scene.game.selectionMode = true;
    EXPECT_FALSE(go(6));
    EXPECT_EQ(game.currentFactory, 1);
    EXPECT_FALSE(game.lastFactoryBeforeEventFactory);
    // A refusal comes before anything is touched: no listener hears of leaving, and no way back is
    // noted.
    EXPECT_EQ(left, 0);
}

TEST_F(FactorySwitchTest, aFactoryWorksOnUnseen) {
    pass(3000);
    // The slot is looked up anew each time: before go(2) it is the first factory's, afterwards the
    // second's.
    const int before = worker().slot().readyCount;
    go(2);
    EXPECT_EQ(worker().slot().readyCount, 0);
    pass(60000);
    EXPECT_GT(worker().slot().readyCount, 0);
    go(1);
    // Read only after leaving, because a product still on its way is counted on departure. The
    // same number must be found on coming back.
    const int second = game.factory[2].workerStats[worker().id].readyCount;  // the last one has landed
    EXPECT_GT(worker().slot().readyCount, before);
    EXPECT_GT(worker().slot().stackValue, 0);
    EXPECT_TRUE(worker().group->shown());
    const int found = worker().slot().readyCount;
    // Going to the current factory redraws everything and must not credit the products a second
    // time.
    go(1);  // all shown anew
    EXPECT_EQ(worker().slot().readyCount, found);
    go(2);
    EXPECT_EQ(worker().slot().readyCount, second);
}

TEST_F(FactorySwitchTest, nothingHalfMadeGoesAlongToAnEmptyTable) {
    game.factory[2].workerStats[5] = {};
    pass(500);
    // Makes sure that something is half made, or the zero after the move would prove nothing.
    ASSERT_GT(scene.floor->items[5]->progress, 0);
    go(2);
    EXPECT_EQ(scene.floor->items[5]->progress, 0);
}

TEST_F(FactorySwitchTest, everybodyWorksThoughThePlayerIsOnAnotherTab) {
    game.factory[2].workerStats[6] = {.workerType = 18};  // nobody sits there in the first
    scene.floor->tabSwitch->selectTab(workersTab);
    go(2);
    pass(3000);
    EXPECT_GT(scene.floor->items[6]->progress, 0);
}

TEST_F(FactorySwitchTest, showsWhatTheFactoryIs) {
    game.factory[2].bossLevel = 3;
    game.factory[2].tableLevel = 4;
    game.factory[2].factoryUpgradeLevel = 6;
    game.factory[2].currentProductId = 9;
    game.levelingUp = true;
    go(2);
    EXPECT_EQ(scene.floor->boss->desk->name(), "3");
    EXPECT_EQ(worker().workbench->name(), "4");
    // The picture's name joins factory and product: factory 2 and product 9 give "29".
    EXPECT_EQ(scene.floor->items[5]->material->name(), "29");
    EXPECT_EQ(scene.floor->orderBoard->product->name(), "29");
    EXPECT_EQ(productInWork(game), 9);
    // Upgrade level 6 multiplies the harvest by 8.
    EXPECT_EQ(harvestMultiplier(game), 8);
    EXPECT_FALSE(game.levelingUp);
}

TEST_F(FactorySwitchTest, aPowerUpMultipliesWhatTheUpgradeBrings) {
    game.factory[1].factoryUpgradeLevel = 6;
    run(PowerUp::profit);
    // The same level brings 8, and the profit power-up makes it five times as much: 40.
    EXPECT_EQ(harvestMultiplier(game), 40);
}

TEST_F(FactorySwitchTest, theBossDozesWhenEverybodyRests) {
    // A full table stops the only worker, so nobody is working and the boss falls asleep.
    worker().slot().readyCount = worker().tableCapacity();
    scene.floor->factorySwitch->updateBossSleep();
    EXPECT_TRUE(scene.floor->boss->isSleeping);
    // Ice on his own factory keeps him awake though nobody works. Ice on another one doesn't
    // count, and he stays awake there because his worker has room again.
    game.incidents[Incident::iceBlock].activeFactory = 1;
    scene.floor->factorySwitch->updateBossSleep();
    EXPECT_FALSE(scene.floor->boss->isSleeping);
    game.incidents[Incident::iceBlock].activeFactory = 2;
    worker().slot().readyCount = 0;
    scene.floor->factorySwitch->updateBossSleep();
    EXPECT_FALSE(scene.floor->boss->isSleeping);
}

TEST_F(FactorySwitchTest, theGloveTapsOnInTheNextFactory) {
    game.autoClickerLevel = 1;
    scene.floor->orderBoard->enableAutoClick(true);
    go(2);
    EXPECT_TRUE(scene.game.autoClickEnabled);
    // Measured after the move, so that the progress comes from the second factory alone.
    const double before = scene.floor->items[5]->progress;
    pass(400);
    EXPECT_GT(scene.floor->items[5]->progress - before, 1);  // he alone comes a tenth of a stroke at a time
}

TEST_F(FactorySwitchTest, whatTapsWereWorthStaysBehind) {
    game.factory[1].bossLevel = 4;
    scene.floor->workLoop->updateClickPower();
    scene.floor->floorTap->onFloorTap({.forced = true});
    pass(350);  // it fades
    const auto& worth = scene.floor->boss->clickCounters[1];
    // The counter must still be visible before the move, or its absence afterwards would say
    // nothing.
    ASSERT_TRUE(worth->shown());
    go(2);
    pass(10);
    EXPECT_FALSE(worth->shown());
}

}  // namespace
