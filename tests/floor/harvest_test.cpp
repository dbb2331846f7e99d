/*
 * Puts products on the tables of a factory and checks what a harvest does with them: coins,
 * totals, levels, bonus jobs, and what is found on coming back. The tests write to the saved slots
 * and call applyOfflineProgress(), which shows the floor from them; harvestProducts() then empties
 * the tables, and a level or the end of a job may follow. Time passes by hand, so waits can be
 * checked on both sides of their end.
 */
#include "floor/harvest.h"
#include "floor/floor.h"

#include <functional>
#include <set>

#include "floor/bonus_job.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor_state.h"
#include "floor/floor_test.h"
#include "floor/levels.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/hold.h"
#include "game/job_offer.h"
#include "game/orders.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/time_counter.h"
#include "stage/pixels.h"

namespace {

/** The first factory with two workers; the first one's products bring 10 coins, the second one's 50. Nothing
    is made unless a test lets it. */
class HarvestTest : public FloorTest {
  protected:
    // At 1e9 clicks no product gets done by itself, and at 1e30 coins no level comes within reach.
    // A plain harvest brings 30 + 100 = 130 coins, the sum that the tests count on.
    HarvestTest() {
        game = newGame(profile);
        factory().productClicks = List<double>::of(20, 1e9);
        factory().productValues = List<double>::of(20, 10);
        factory().levelMoneyRequirement = List<double>::of(20, 1e30);
        factory().tableLevel = 10;
        factory().workerStats[5] = {};
        factory().workerStats[1] = {.workerType = 3};
        factory().workerStats[2] = {.workerType = 4, .robotType = 1};
        lay(3, 2);
        scene.floor->assemble();
        applyOfflineProgress(scene);
        scene.floor->workLoop->startFactoryWork();
        game.gameLoading = false;
    }

    Factory& factory() { return game.factory[1]; }
    // The saved slot of the first factory, whichever one is on screen; worker(table).slot()
    // belongs to the factory shown.
    WorkerStats& slot(int table) { return factory().workerStats[table]; }
    Worker& worker(int table) { return *scene.floor->workers[table]; }
    /** Products on the two tables, for the next time that the floor is shown. */
    void lay(int first, int second) {
        slot(1).readyCount = first;
        slot(1).stackValue = 10 * first;
        slot(2).readyCount = second;
        slot(2).stackValue = 50 * second;
    }
    void layNow(int first, int second) {
        lay(first, second);
        applyOfflineProgress(scene);
    }
    bool harvest(HarvestType type = HarvestType::tap, bool doubled = false) {
        return scene.floor->harvest->harvestProducts(type, doubled);
    }
    /** A full copy of the factory, made anew from what is saved. */
    void leaveFor(int seconds) {
        // State is saved before work stops, and the clock then jumps without the stage, so the
        // seconds count as absence. With 0 seconds it is a mere round trip through what is saved.
        storeFactoryState(scene);
        scene.floor->workLoop->stopCurrentFactoryWork();
        clock.advance(1000LL * seconds);
        applyOfflineProgress(scene);
    }
};

// factoryUpgradeLevel multiplies each pile: 3 * 30 = 90 and 3 * 100 = 300. The achievement counts
// products, not taps: 3 + 2 = 5.
TEST_F(HarvestTest, aTapOnTheBossPays) {
    factory().factoryUpgradeLevel = 3;
    tap(scene.floor->boss->face);
    EXPECT_EQ(game.money, 3 * (30 + 100));
    EXPECT_EQ(factory().totalMoneyEarned, 390);
    EXPECT_EQ(game.achievementProgress[Task::harvests], 5);
    EXPECT_EQ(game.achievementProgress[Task::earnings], 390);
    EXPECT_EQ(worker(1).harvestText->letters(), "+90");
    EXPECT_EQ(worker(2).harvestText->letters(), "+300");
    EXPECT_TRUE(worker(1).harvestText->shown());
    EXPECT_EQ(worker(1).slot().readyCount, 0);
    EXPECT_EQ(scene.floor->productGroup->count(), 0);
    pass(1000);
    EXPECT_FALSE(worker(1).harvestText->shown());
    // It can't be had a second time by leaving, or from the last save.
    leaveFor(0);
    EXPECT_EQ(worker(1).slot().readyCount, 0);
}

// A hidden worker's pile is paid, but no text rises from it. The second one is hidden 650 ms after
// the tap, and the next frames must not bring his text back.
TEST_F(HarvestTest, whoIsBehindHisCardIsPaidInSilence) {
    worker(1).show(false);
    tap(scene.floor->boss->face);
    EXPECT_EQ(game.money, 30 + 100);
    EXPECT_FALSE(worker(1).harvestText->shown());
    pass(350);
    worker(2).show(false);  // while his coins fade
    pass(20);
    EXPECT_FALSE(worker(2).harvestText->shown());
}

/** Also when his finger has slipped, and dragged the floor along. */
TEST_F(HarvestTest, whatAPileBroughtFliesToTheBoss) {
    // The floor is 60 out of place when the harvest starts and back before the coins arrive, so a
    // goal fixed on the screen at the start would be 60 off.
    const auto drag = [this](double by) {
        for (const Ref<Group>& group : {scene.floor->handGroup, Ref<Group>(scene.floor->boss->group)})
            group->x += by;
    };
    drag(60);
    harvest();
    drag(-60);
    pass(1000);
    EXPECT_NEAR(worker(1).harvestText->x, scene.floor->boss->face->bounds().middle().x, 1);
}

TEST_F(HarvestTest, hugeSumsAreToldInMillions) {
    slot(1).stackValue = 12e6;
    factory().factoryUpgradeLevel = 2;
    applyOfflineProgress(scene);
    harvest();
    EXPECT_EQ(worker(1).harvestText->letters(), "+24 M");
}

// A second tap at 300 ms is refused, while a reward gets through and pays 10 * 2 = 20. At 810 ms a
// tap counts again, and though the tables are empty it starts a wait of its own: closed after 390
// ms, open after 410.
TEST_F(HarvestTest, tapsWaitForEachOtherAndPayoutsDoNot) {
    EXPECT_TRUE(harvest());
    layNow(1, 0);
    pass(300);
    EXPECT_FALSE(harvest());
    EXPECT_TRUE(harvest(HarvestType::reward, true));
    EXPECT_EQ(game.money, 130 + 20);
    pass(510);
    EXPECT_TRUE(harvest());  // nothing there
    pass(390);
    EXPECT_FALSE(harvest());
    pass(20);
    EXPECT_TRUE(harvest());
}

// Bubbles and ice stop each type of harvest, but only in their own factory. Selection mode stops a
// tap and lets an ending through, which finds all the products that the refused ones left.
TEST_F(HarvestTest, whatCoversTheFloorKeepsTheProducts) {
    for (const auto kind : {Incident::bubbleWrap, Incident::iceBlock}) {
        game.incidents[kind].activeFactory = 1;
        for (const auto type : {HarvestType::tap, HarvestType::reward, HarvestType::ending})
            EXPECT_FALSE(harvest(type)) << kind;
        game.incidents[kind].activeFactory = 2;
    }
    {
        const Hold busy(game);
        EXPECT_FALSE(harvest());
    }
    scene.game.selectionMode = true;
    EXPECT_FALSE(harvest());
    EXPECT_EQ(worker(1).slot().readyCount, 3);
    EXPECT_TRUE(harvest(HarvestType::ending));
    EXPECT_EQ(game.money, 130);
}

// One harvest of 130 coins passes the marks of level 14 (100) and 15 (130), so two levels come at
// once and reaching a mark exactly is enough. levelReached tells the factory's number, not the
// level. The question about a rating comes about 4 seconds later.
TEST_F(HarvestTest, enoughCoinsRaiseTheFactory) {
    int reached = 0, asked = 0;
    const auto hears = scene.floor->levels->levelReached.listen([&](int number) { reached = number; });
    const auto asks = scene.floor->levels->ratingWanted.listen([&] { ++asked; });
    factory().factoryLevel = 13;
    factory().levelMoneyRequirement[14] = 100;
    factory().levelMoneyRequirement[15] = 130;
    harvest();
    EXPECT_EQ(factory().factoryLevel, 15);
    EXPECT_EQ(factory().currentProductId, 15);
    EXPECT_EQ(productInWork(game), 15);
    EXPECT_EQ(reached, 1);
    pass(3900);
    EXPECT_EQ(asked, 0);
    pass(200);
    EXPECT_EQ(asked, 1);

    // With an upgrade due, the player still gets 10 + 50 coins, but totalMoneyEarned stands still.
    factory().upgradeRequired = true;
    layNow(1, 1);
    harvest();
    EXPECT_EQ(game.money, 190);
    EXPECT_EQ(factory().totalMoneyEarned, 130);
}

TEST_F(HarvestTest, nobodyIsAskedForARatingOverSomethingElse) {
    int asked = 0;
    const auto asks = scene.floor->levels->ratingWanted.listen([&] { ++asked; });
    // Sets the factory back to level 13 with just the coins for 14, so each call brings a new
    // rise, and stops a second before the question is due.
    const auto rise = [&] {
        factory().factoryLevel = 13;
        factory().levelMoneyRequirement[14] = factory().totalMoneyEarned = 100;
        scene.floor->levels->checkLevelUp(1);
        pass(3000);
    };
    // The overlay is there when the question falls due. A missed question is not made up for
    // later: the 1 at the end comes from the last rise alone.
    for (const auto place : {&Overlays::dailyDraw, &Overlays::giftDialog, &Overlays::shareDialog}) {
        rise();
        scene.overlays.*place = stage.root()->group();
        pass(2000);
        EXPECT_EQ(asked, 0);
        scene.overlays.*place = {};
    }
    rise();
    pass(2000);
    EXPECT_EQ(asked, 1);
}

// Level 3 comes while attribution is off and is not reported afterwards. 40 coins bring level 4,
// which is; 60 coins then bring 5 and 6 at once, which are not.
TEST_F(HarvestTest, theMakersHearOfTheFirstLevelsOnlyWhenTheyAsk) {
    factory().factoryLevel = 2;
    for (const int level : {3, 4, 5, 6}) factory().levelMoneyRequirement[level] = 10 * level;
    const auto earnUpTo = [&](double coins) {
        factory().totalMoneyEarned = coins;
        scene.floor->levels->checkLevelUp(1);
    };
    earnUpTo(30);
    EXPECT_TRUE(phone.analytics.milestones.empty());
    game.attributionEnabled = true;
    for (const double coins : {40, 60}) earnUpTo(coins);
    EXPECT_THAT(phone.analytics.milestones,
                testing::ElementsAre(device::Milestone{"first_factory_level_4", "parameter:none"}));
}

TEST_F(HarvestTest, theUpgradeOnScreenClearsTheFloor) {
    factory().factoryLevel = 20;
    factory().upgradeRequired = true;
    scene.floor->levels->upgradeFactoryNow(1);
    EXPECT_EQ(factory().factoryLevel, 21);
    EXPECT_EQ(productInWork(game), 1);
    EXPECT_EQ(worker(1).slot().readyCount, 0);
    EXPECT_EQ(game.money, 0);
    EXPECT_TRUE(worker(1).group->shown() && worker(1).tool->shown());
}

// 100 products overfill the table, so the worker sleeps and his ball is full. Each way of clearing
// must lower the ball too. The 500 ms let the wait after the last tap run out, and a job of 5000
// is not finished by these 100.
TEST_F(HarvestTest, aClearedTableHasRoomAlsoWhileSomebodySleepsThere) {
    const std::function<void()> clearings[] = {[&] { harvest(); },
                                               [&] { scene.floor->levels->upgradeFactoryNow(1); },
                                               [&] {
                                                   game.bonusJobFactory = 1;
                                                   game.bonusJobId = 4;
                                                   game.bonusJobProductsLeft = 5000;
                                                   game.bonusJobAvailableStatus = JobStatus::running;
                                                   harvest();
                                               }};
    for (const auto& clear : clearings) {
        pass(500);
        layNow(100, 0);
        ASSERT_TRUE(slot(1).isSleeping);
        ASSERT_EQ(worker(1).progressBall->frame(), fullBall);
        clear();
        EXPECT_LT(worker(1).progressBall->frame(), fullBall);
    }
}

// --- a bonus job ---

class BonusJobTest : public HarvestTest {
  protected:
    BonusJobTest() {
        game.bonusJobFactory = 1;
        game.bonusJobId = 4;
        game.bonusJobProductsLeft = 20;
        game.bonusJobAvailableStatus = JobStatus::offered;
    }
};

TEST_F(BonusJobTest, fromThePosterToTheBills) {
    slot(1).isSleeping = true;
    applyOfflineProgress(scene);
    // The start first harvests what lies there for coins, and none of it counts towards the 20.
    scene.floor->bonusJob->startBonusJob(true);
    EXPECT_EQ(game.money, 130);
    EXPECT_EQ(game.bonusJobAvailableStatus, JobStatus::running);
    EXPECT_EQ(game.bonusJobProductsLeft, 20);
    EXPECT_EQ(factory().currentProductId, 4);
    EXPECT_FALSE(worker(1).slot().isSleeping);
    EXPECT_EQ(scene.floor->items[1]->material->name(), "4");

    // 10 + 5 of 20 leave 5. During a job the text tells products instead of coins, and the harvest
    // achievement stays at the 5 from the start.
    layNow(10, 5);
    pass(600);
    harvest();
    EXPECT_EQ(game.bonusJobProductsLeft, 5);
    EXPECT_EQ(worker(1).harvestText->letters(), "10");
    EXPECT_EQ(game.money, 130);
    EXPECT_EQ(game.achievementProgress[Task::harvests], 5);
    // A level that comes meanwhile changes nothing.
    factory().levelMoneyRequirement[2] = 0;
    scene.floor->levels->checkLevelUp(1);
    EXPECT_EQ(factory().currentProductId, 4);

    // Ten products for the 5 still due end the job. The 2 bills belong to the player at once, but
    // the status bar shows them later. Work then goes on with product 2, from the level that came
    // during the job. The next offer is 43200 seconds away, twelve hours.
    layNow(10, 0);
    harvest();
    EXPECT_EQ(game.bills, 2);
    EXPECT_EQ(game.bonusJobAvailableStatus, JobStatus::none);
    EXPECT_EQ(game.achievementProgress[Task::bonusJobs], 1);
    EXPECT_EQ(scene.statusBar->billCount->letters(), "0");
    EXPECT_EQ(*game.bonusJobCounterEndTime - static_cast<Seconds>(clock.today()), 43200);
    EXPECT_FALSE(worker(1).initReady);
    pass(600);
    EXPECT_EQ(scene.statusBar->billCount->letters(), "2");
    EXPECT_EQ(productInWork(game), 2);
    EXPECT_TRUE(worker(1).initReady);
}

// The job belongs to factory 2, so starting it leads there: the 70 coins are that factory's, and
// the 3 products in factory 1 stay. When the floor is shown anew with the job running, its 6
// products are not harvested for coins.
TEST_F(BonusJobTest, leadsToItsFactoryAndGoesOnAfterARestart) {
    openFactories(game, 2);
    game.bonusJobFactory = 2;
    Factory& other = game.factory[2];
    other.workerStats[1] = {.workerType = 9, .readyCount = 2, .stackValue = 70};
    scene.floor->bonusJob->startBonusJob(true);
    EXPECT_EQ(game.currentFactory, 2);
    EXPECT_EQ(game.money, 70);
    EXPECT_EQ(slot(1).readyCount, 3);

    other.workerStats[1].readyCount = 6;
    applyOfflineProgress(scene);
    bool begun = false;
    const auto heard = scene.floor->workLoop->workStarted.listen([&] { begun = true; });
    scene.floor->workLoop->startFactoryWork();
    EXPECT_TRUE(begun);
    EXPECT_EQ(worker(1).slot().readyCount, 6);
    EXPECT_EQ(productInWork(game), 4);
    EXPECT_TRUE(game.currentFactoryWorkStarted);
    scene.floor->factorySwitch->changeFactory(1);
    EXPECT_EQ(productInWork(game), 1);
    EXPECT_EQ(other.currentProductId, 4);
}

// The 20 products are just what the job needs. A second start must neither turn them into coins
// nor set the job back.
TEST_F(BonusJobTest, beginsOnlyOnce) {
    scene.floor->bonusJob->startBonusJob(true);
    layNow(10, 10);
    scene.floor->bonusJob->startBonusJob(true);
    EXPECT_EQ(game.bonusJobAvailableStatus, JobStatus::running);
    EXPECT_EQ(game.bonusJobProductsLeft, 20);
    pass(600);
    harvest();
    EXPECT_EQ(game.bonusJobAvailableStatus, JobStatus::none);
    EXPECT_EQ(game.bills, 2);
}

TEST_F(BonusJobTest, waitsUntilItsFloorIsFree) {
    game.incidents[Incident::iceBlock].activeFactory = 1;
    scene.floor->bonusJob->startBonusJob(true);
    EXPECT_EQ(game.bonusJobAvailableStatus, JobStatus::offered);
    EXPECT_EQ(worker(1).slot().readyCount, 3);
    EXPECT_EQ(factory().currentProductId, 1);
}

// The player is in another factory 100 ms after the last delivery, before the bills have landed.
// The return to ordinary work must touch factory 1 and leave product 7 alone.
TEST_F(BonusJobTest, whoWalksAwayFromTheBillsHasThem) {
    game.bonusJobAvailableStatus = JobStatus::running;
    game.bonusJobProductsLeft = 1;
    scene.floor->orderBoard->updateOrderBoard();
    harvest();
    pass(100);
    openFactories(game, 2);
    game.factory[2].currentProductId = 7;
    game.currentFactory = 2;
    applyOfflineProgress(scene);
    pass(600);
    EXPECT_EQ(game.bills, 2);
    EXPECT_EQ(productInWork(game), 7);
    EXPECT_EQ(game.factory[1].currentProductId, 1);
}

TEST_F(BonusJobTest, theNextOneIsOfferedWhenItsTimeHasCome) {
    clearBonusJob(game);
    scene.counter(Countdown::bonusJob).resetTimer();
    pass(1000);
    EXPECT_EQ(game.bonusJobAvailableStatus, JobStatus::none);
    clock.advance(1800'000);
    pass(100);
    EXPECT_EQ(game.bonusJobAvailableStatus, JobStatus::offered);
}

// --- leaving and coming back ---

class FloorStateTest : public HarvestTest {};

// The item was made for 1e9 clicks, so it is renewed to take the new 10. At one click a second, 5
// + 17 = 22 clicks make two products and leave 2 over: 3 + 2 = 5 products, worth 50.
TEST_F(FloorStateTest, theFloorIsAsItWasAndWorkHasGoneOn) {
    factory().productClicks = List<double>::of(20, 10);
    scene.floor->items[1]->renew();
    pass(5050);
    EXPECT_NEAR(scene.floor->items[1]->progress, 5, 0.01);
    leaveFor(17);
    EXPECT_EQ(worker(1).slot().readyCount, 5);
    EXPECT_EQ(worker(1).slot().stackValue, 50);
    EXPECT_EQ(scene.floor->items[1]->progress, 2);
    EXPECT_GE(scene.floor->productGroup->count(), 3);
    applyOfflineProgress(scene);  // an absence counts once
    EXPECT_EQ(worker(1).slot().readyCount, 5);
}

// What he piled up one by one looks the same when the player comes back: the top one in full light, each in
// more shade than the one above it, none mirrored.
TEST_F(FloorStateTest, aPileIsAsItWas) {
    factory().productClicks = List<double>::of(20, 10);
    slot(2) = {};
    layNow(0, 0);
    const Ref<Group>& products = scene.floor->productGroup;
    for (int count = 1; count < highestPile; ++count) {
        // Ten of ten clicks are done, so the product is finished in the ordinary way and has 1.5
        // seconds to land. The grown pile is then compared with the one drawn from the count
        // alone.
        scene.floor->items[1]->progress = 10;
        pass(1500);
        ASSERT_EQ(worker(1).slot().readyCount, count);
        struct Look {
            double x, y, width;
            stage::Colour light;
            bool operator==(const Look&) const = default;
        };
        const auto pile = [&] {
            std::vector<Look> looks;
            for (int i = 1; i <= products->count(); ++i) {
                const auto& product = products->child(i);
                looks.push_back({product->x, product->y, product->scaleX, product->tint});
            }
            return looks;
        };
        const auto grown = pile();
        layNow(count, 0);
        EXPECT_EQ(pile(), grown) << count;
        EXPECT_EQ(grown.back().y, worker(1).onPile(count).y);
        EXPECT_EQ(grown.back().light, stage::white);
        for (std::size_t i = 1; i < grown.size(); ++i) EXPECT_LT(grown[i - 1].light.g, grown[i].light.g);
        for (const Look& look : grown) EXPECT_GT(look.width, 0);
    }
    EXPECT_LE(products->count(), 6);  // nine such piles are drawn in no time
}

// Seen along the things themselves, no line between the lowest and the highest one is free.
TEST_F(FloorStateTest, thinThingsLieOnEachOther) {
    slot(2) = {};
    const std::string file = folder / "pile.png";
    const struct {
        int set, product, lean;
    } thin[] = {{7, 2, 1}, {8, 17, 0}, {12, 6, 1}};  // baguettes, speedboats, flutes
    for (const auto& [set, product, lean] : thin) {
        game.currentFactorySet[1] = set;
        scene.sheets->setupProductSprites();
        factory().currentProductId = product;
        for (const int count : {5, 8, 19}) {
            slot(1) = {.workerType = 3};
            layNow(count, 0);
            ASSERT_TRUE(scene.floor->productGroup->savePng(file));
            std::set<int> lines;
            stage::eachPixel(*stage::readPng(file), [&, slope = lean](Uint32 pixel, int x, int y) {
                if (pixel >> 24 > 0) lines.insert(y + slope * x);
                return pixel;
            });
            EXPECT_EQ(std::ssize(lines), *lines.rbegin() - *lines.begin() + 1) << set << ": " << count;
        }
    }
}

// After 110 ms the product is done but not yet on the pile. Leaving must save it as landed, 3 + 1
// = 4, and count it once even if the floor was shown anew.
TEST_F(FloorStateTest, theProductOnItsWayIsNotLost) {
    factory().productClicks = List<double>::of(20, 10);
    scene.floor->items[1]->renew();
    for (const bool shownAnew : {false, true}) {
        layNow(3, 2);
        scene.floor->items[1]->progress = 10;
        pass(110);
        ASSERT_TRUE(worker(1).finalizing);
        if (shownAnew) scene.floor->workLoop->refreshFloor();
        leaveFor(0);
        EXPECT_EQ(worker(1).slot().readyCount, 4);
        EXPECT_EQ(worker(1).slot().stackValue, 40);
    }
}

// The 5000 are cut down to what the table holds, and its worker sleeps with no work begun.
TEST_F(FloorStateTest, fullTablesLetPeopleSleep) {
    layNow(5000, 25);
    EXPECT_EQ(worker(1).slot().readyCount, worker(1).tableCapacity());
    EXPECT_TRUE(worker(1).slot().isSleeping && worker(1).tableFull());
    EXPECT_EQ(scene.floor->items[1]->progress, 0);
    EXPECT_EQ(worker(1).progressBall->frame(), 42);
    EXPECT_EQ(worker(2).readyProductCounter->letters(), "25");
    EXPECT_TRUE(worker(2).readyProductCounter->shown());
    EXPECT_FALSE(employed(worker(3).slot()) || worker(3).group->shown());
}

}  // namespace
