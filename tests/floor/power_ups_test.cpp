/*
 * Starts and ends power-ups on a running floor and measures what they do to work, money and
 * pictures. The fixture opens two factories with the same worker at the middle table and work too
 * long to finish, so progress counts strokes and money comes from what a test lays in the slot.
 * Starting and ending a power-up both harvest, which is why the moment a product was made decides
 * its worth. Changing factory suspends the effects of a power-up while its time runs on.
 */
#include "floor/power_ups.h"

#include "floor/floor.h"
#include "floor/harvest.h"

#include "floor/factory_switch.h"
#include "floor/floor_tap.h"
#include "floor/floor_test.h"
#include "floor/power_up_effects.h"
#include "floor/tab_switch.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/standing.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

/** Two factories in which somebody of level 10 sits at the middle table, over work that takes long. */
class PowerUpsTest : public FloorTest {
  protected:
    PowerUpsTest() {
        game = newGame(profile);
        game.gameLoading = false;
        openFactories(game, 2);
        for (Factory& factory : game.factory) {
            // A product needs a billion strokes, so none is finished during a test and progress
            // keeps growing; one test lowers this to get real products.
            factory.productClicks = List<double>::of(20, 1e9);
            factory.productValues = List<double>::of(20, 7);
            factory.workerStats[5] = {.workerType = 17, .level = 10};
        }
        // The game state is filled in before the floor is assembled and the work started, so that
        // both begin with this staff and these products.
        scene.floor->assemble();
        scene.floor->workLoop->startFactoryWork();
        pass(1000);
    }

    PowerUps& powerUps() { return *scene.floor->powerUps; }
    Worker& worker() { return *scene.floor->workers[5]; }
    void go(int to) { scene.floor->factorySwitch->changeFactory(to); }
    void finger(Phase phase, int id) { stage.touch(phase, id, 200, 1000); }
    /** Strokes at the middle table in a second. */
    double strokes() {
        // This is a true rate only while no product is finished in that second. Without a boost it
        // is about 10, hence the bound of 12 in the tests below; five times as fast gives about
        // 50.
        const double before = scene.floor->items[5]->progress;
        pass(1000);
        return scene.floor->items[5]->progress - before;
    }
};

TEST_F(PowerUpsTest, uniformsMakeEverybodyFiveTimesAsFast) {
    const std::string own = worker().body->name();
    // Three finished products worth 21 lie on the table. Starting the power-up harvests them,
    // which explains the money checked below.
    worker().slot().readyCount = 3;
    worker().slot().stackValue = 21;
    powerUps().startPowerUp(PowerUp::speed);
    EXPECT_EQ(game.money, 21);
    EXPECT_EQ(worker().body->name(), "1-uniform");
    EXPECT_TRUE(scene.statusBar->powerUpShown() && powerUps().button->shown());
    EXPECT_NEAR(strokes(), 50, 5);

    // Together with the second spent in strokes this outlasts the power-up, which has to end by
    // itself and undo everything.
    pass(20000);
    EXPECT_FALSE(scene.statusBar->powerUpShown() || powerUps().button->shown());
    EXPECT_EQ(worker().body->name(), own);
    EXPECT_EQ(workBoost(game), 1);
    EXPECT_EQ(game.factory[1].startedPowerUp, 0);
}

TEST_F(PowerUpsTest, theToyMultipliesWhatComesIn) {
    const auto lay = [this] {
        worker().slot().readyCount = 1;
        worker().slot().stackValue = 7;
    };
    lay();
    powerUps().startPowerUp(PowerUp::profit);
    // The harvest at the start comes before the multiplier acts, so the 7 counts once.
    EXPECT_EQ(game.money, 7) << "it was made before";
    EXPECT_TRUE(scene.floor->boss->toy->shown() && scene.floor->orderBoard->bigMultiplier->shown());
    EXPECT_EQ(harvestMultiplier(game), 5);
    lay();
    pass(20000);
    // The harvest at the end still has the multiplier: 7 from before plus 5 * 7 makes 42. If the
    // multiplier were dropped first, it would be 14.
    EXPECT_EQ(game.money, 7 + 35);
    EXPECT_EQ(harvestMultiplier(game), 1);
    EXPECT_FALSE(scene.floor->boss->toy->shown() || scene.floor->orderBoard->bigMultiplier->shown());
}

TEST_F(PowerUpsTest, theBossTapsHarderWithCoffeeAndInARage) {
    const struct {
        PowerUp type;
        double power;
    } cases[] = {{PowerUp::mug, 10}, {PowerUp::rage, 100}};
    for (const auto& test : cases) {
        powerUps().startPowerUp(test.type);
        EXPECT_EQ(scene.floor->workLoop->clickPower, test.power);
        // Resuming must set the power rather than multiply it again, or coffee would reach 100
        // instead of 10.
        powerUps().resumePowerUps();  // once more changes nothing
        EXPECT_EQ(scene.floor->workLoop->clickPower, test.power);
        EXPECT_TRUE(powerUps().endPowerUp(test.type));
        EXPECT_EQ(scene.floor->workLoop->clickPower, 1);
        EXPECT_FALSE(acts(game, PowerUp::mug) || acts(scene.game, PowerUp::rage));
    }
}

TEST_F(PowerUpsTest, headsNodToTheMusicUntilItEnds) {
    powerUps().startPowerUp(PowerUp::music);
    const Rest head(worker().head);
    double lowest = head.y;
    for (int i = 0; i < 50; ++i) {
        pass(10);
        // The y axis points down, so the largest y is the deepest point of the nod. Fifty samples
        // 10 ms apart cover half a second.
        lowest = std::max(lowest, worker().head->y);
    }
    EXPECT_GT(lowest, worker().head.rest.y);
    EXPECT_TRUE(scene.floor->boss->musicBox.group->shown() && acts(game, PowerUp::music));
    EXPECT_NEAR(strokes(), 100, 10);
    powerUps().endPowerUp(PowerUp::music);
    EXPECT_FALSE(scene.floor->boss->musicBox.group->shown() || acts(game, PowerUp::music));
    pass(500);
    // The head must come back to exactly its resting place, not stop in the middle of a nod.
    EXPECT_EQ(worker().head->y, worker().head.rest.y);
}

TEST_F(PowerUpsTest, theMotivatorTapsWhileAFingerHolds) {
    game.autoClickerLevel = 1;
    scene.floor->orderBoard->enableAutoClick(true);
    powerUps().startPowerUp(PowerUp::motivator);
    // The motivator puts the glove away when it starts; the end of this test checks that it
    // returns.
    EXPECT_FALSE(scene.game.autoClickEnabled);
    EXPECT_LT(strokes(), 12);
    // With two fingers down, lifting the first must not stop the tapping, because the second still
    // holds.
    finger(Phase::began, 1);
    finger(Phase::began, 2);
    finger(Phase::ended, 1);
    EXPECT_GT(strokes(), 500);
    const auto tab = scene.tabs->tabs[2]->bounds().middle();
    // The held finger is lifted over a tab. That has to end the tapping without choosing the tab,
    // so the selected tab stays 1.
    stage.touch(Phase::moved, 2, tab.x, tab.y);  // the hand has sunk
    stage.touch(Phase::ended, 2, tab.x, tab.y);
    EXPECT_LT(strokes(), 12);
    EXPECT_EQ(game.selectedTab, 1);

    finger(Phase::began, 1);
    pass(5000);
    finger(Phase::ended, 1);
    powerUps().endPowerUp(PowerUp::motivator);
    const double before = scene.floor->items[5]->progress;
    finger(Phase::began, 1);
    finger(Phase::ended, 1);
    EXPECT_GT(scene.floor->items[5]->progress, before) << "the player's own taps act at once";
    // The glove does not return at the very moment the motivator ends, so it gets 400 ms.
    pass(400);
    EXPECT_TRUE(scene.game.autoClickEnabled);
    EXPECT_FALSE(acts(scene.game, PowerUp::motivator));
}

TEST_F(PowerUpsTest, whoWasThereBeforeTheMotivatorDoesntLetGoForTheOther) {
    // This finger landed before the motivator started and doesn't count as holding it. Lifting it
    // therefore changes nothing for finger 2, whose own release does stop the tapping.
    finger(Phase::began, 1);
    powerUps().startPowerUp(PowerUp::motivator);
    finger(Phase::began, 2);
    finger(Phase::ended, 1);
    EXPECT_GT(strokes(), 500);
    finger(Phase::ended, 2);
    EXPECT_LT(strokes(), 12);
}

TEST_F(PowerUpsTest, theMegaphoneTapsByItself) {
    powerUps().startPowerUp(PowerUp::megaphone);
    EXPECT_GT(strokes(), 90);
    // Six seconds in all are enough for the megaphone to end, and no finger was needed for its
    // strokes.
    pass(5000);
    EXPECT_EQ(game.factory[1].startedPowerUp, 0);
    EXPECT_LT(strokes(), 12);
}

TEST_F(PowerUpsTest, itsTimeRunsOnWhileThePlayerIsElsewhere) {
    // With this doubler the rage still runs after 20 seconds, 10 here and 10 next door, and is
    // over once 40 have passed.
    powerUps().startPowerUp(PowerUp::rage, {.doubler = 3});
    pass(10000);
    go(2);
    EXPECT_FALSE(acts(scene.game, PowerUp::rage) || scene.statusBar->powerUpShown());
    // In the other factory the click power is back to 1; on the return it is 100 again, as long as
    // time is left.
    EXPECT_EQ(scene.floor->workLoop->clickPower, 1);
    pass(10000);
    go(1);
    EXPECT_TRUE(acts(scene.game, PowerUp::rage) && scene.statusBar->powerUpShown());
    EXPECT_EQ(scene.floor->workLoop->clickPower, 100);
    go(2);
    pass(20000);
    go(1);
    EXPECT_FALSE(acts(scene.game, PowerUp::rage) || scene.statusBar->powerUpShown());
    EXPECT_EQ(game.factory[1].startedPowerUp, 0);
}

TEST_F(PowerUpsTest, whatIsMadeAfterItRanOutIsWorthNoMore) {
    game.factory[1].tableLevel = 10;
    game.factory[1].productClicks = List<double>::of(20, 10);  // a product a second
    // The strokes made while the fixture was starting up would shift the count of products, so
    // progress begins at zero.
    scene.floor->items[5]->progress = 0;
    powerUps().startPowerUp(PowerUp::profit);
    go(2);
    pass(25000);
    const double money = game.money;
    go(1);
    EXPECT_EQ(game.factory[1].startedPowerUp, 0);
    // Coming back settles what was made meanwhile but pays nothing yet; the money arrives with the
    // harvest below.
    EXPECT_EQ(game.money, money);
    scene.floor->harvest->harvestProducts(HarvestType::reward);
    // At one product a second, 25 seconds make 25 products. The first 20 fall within the power-up
    // and are worth 5 * 7 each, the last 5 are worth 7: 700 + 35 = 735.
    EXPECT_EQ(game.money, money + 20 * 5 * 7 + 5 * 7);
}

TEST_F(PowerUpsTest, aMachineRestsAlsoWhileNobodyLooks) {
    scene.counters[Countdown::motivator] =
        std::make_unique<TimeCounter>(scene, stage.root(), Countdown::motivator);
    powerUps().startPowerUp(PowerUp::motivator);
    // The machine's rest begins here, while the power-up still runs. Returning a minute later
    // finds the power-up over, and settling that must not start the rest anew, so the end time
    // stays the same.
    scene.counter(Countdown::motivator).resetTimer();
    const Seconds rested = game.motivator.motivatorBuildEndTime;
    go(2);
    pass(60'000);
    go(1);
    EXPECT_EQ(game.motivator.motivatorBuildEndTime, rested);
}

TEST_F(PowerUpsTest, uniformsStayInTheirFactory) {
    powerUps().startPowerUp(PowerUp::speed, {.doubler = 3});
    go(2);
    // The same worker type sits in both factories, so "17" shows him in his own clothes, without
    // the uniform.
    EXPECT_EQ(worker().body->name(), "17");
    EXPECT_EQ(workBoost(game), 1);
    go(1);
    EXPECT_EQ(worker().body->name(), "1-uniform");
    EXPECT_EQ(workBoost(game), 5);
}

TEST_F(PowerUpsTest, otherFactoriesTakeTapsWhileTheMotivatorWaits) {
    powerUps().startPowerUp(PowerUp::motivator, {.doubler = 3});
    go(2);
    const double before = scene.floor->items[5]->progress;
    finger(Phase::began, 1);
    // The motivator belongs to factory 1, so here the stroke counts as soon as the finger lands.
    EXPECT_GT(scene.floor->items[5]->progress, before);
    finger(Phase::ended, 1);
}

TEST_F(PowerUpsTest, workGoesOnWhereNothingCanBeHarvested) {
    worker().slot().readyCount = 3;
    worker().slot().stackValue = 21;
    // Bubble wrap in the factory prevents the harvest: the money stays 0 and the three products
    // remain on the table.
    game.incidents[Incident::bubbleWrap].activeFactory = 1;
    powerUps().startPowerUp(PowerUp::profit);
    EXPECT_EQ(game.money, 0);
    EXPECT_EQ(worker().slot().readyCount, 3);
    game.incidents[Incident::bubbleWrap].activeFactory = 0;
    // The incident was cleared directly in the game state, so the floor has to be refreshed before
    // the harvest can work again.
    scene.floor->workLoop->refreshFloor();
    powerUps().endPowerUp(PowerUp::profit);
    // The products are harvested when the power-up ends, with its multiplier, although they were
    // made before it: 21 * 5 = 105.
    EXPECT_EQ(game.money, 105);
}

TEST_F(PowerUpsTest, aFingerThatSlidesOffTheFloorLetsTheMotivatorGo) {
    powerUps().startPowerUp(PowerUp::motivator);
    const auto desk = scene.floor->boss->desk->bounds();
    const Point onDesk{desk.middle().x, desk.yMax - 4};
    const Point onStatusBar{10, 20};
    // One finger starts on the boss's desk, the other beside it. Both slide to the status bar and
    // are lifted there, and neither may leave the motivator tapping.
    for (const Point from : {onDesk, Point{desk.xMax + 60, desk.yMin}}) {
        stage.touch(Phase::began, 1, from.x, from.y);
        EXPECT_GT(strokes(), 500);
        for (const Phase phase : {Phase::moved, Phase::ended})
            stage.touch(phase, 1, onStatusBar.x, onStatusBar.y);
        EXPECT_LT(strokes(), 12);
    }

    worker().slot().readyCount = 3;
    worker().slot().stackValue = 21;
    stage.touch(Phase::began, 1, onDesk.x, onDesk.y);
    // A short tap on the desk still harvests while the motivator runs, at the plain worth of 21.
    stage.touch(Phase::ended, 1, onDesk.x, onDesk.y);
    EXPECT_EQ(game.money, 21) << "a tap on the boss is his";
}

/** On the status bar, in every factory; and the name of what a present may hold. */
TEST_F(PowerUpsTest, eachHasItsPictureAndItsName) {
    for (int i = 1; i <= powerUpKinds; ++i) {
        const auto type = static_cast<PowerUp>(i);
        const PowerUpLook& look = PowerUpEffects::lookOf(type);
        const std::string shared = look.picture;
        for (const int set : {1, 2, 3, 4, 5, 7, 8, 9, 10, 11, 12, 13}) {
            // An empty picture in the look means that it differs from factory to factory and has
            // to be asked for by set.
            const std::string picture = shared.empty() ? PowerUpEffects::pictureIn(set, type) : shared;
            EXPECT_TRUE(scene.sheets->powerUps.find(picture)) << picture;
        }
        EXPECT_TRUE(scene.sheets->powerUpIcons.find(look.icon)) << i;
        // What a flyer brings may go without a title; for the others an empty text is an error.
        const bool comesAlone = rulesOf(type).bringer == Bringer::flyer;
        EXPECT_TRUE(comesAlone || !scene.texts[look.title].empty()) << i;
    }
}

TEST_F(PowerUpsTest, onlyWhatRunsCanEnd) {
    EXPECT_FALSE(powerUps().endPowerUp(PowerUp::none));
    powerUps().startPowerUp(PowerUp::motivator);
    // Ending a kind that isn't running answers false and leaves the running one alone.
    EXPECT_FALSE(powerUps().endPowerUp(PowerUp::rage));
    EXPECT_TRUE(acts(scene.game, PowerUp::motivator));
}

TEST_F(PowerUpsTest, anotherOneEndsWhatRan) {
    powerUps().startPowerUp(PowerUp::rage);
    powerUps().startPowerUp(PowerUp::speed);
    // The second start has to undo the first completely, click power and flames included, before
    // its own effects begin.
    EXPECT_EQ(scene.floor->workLoop->clickPower, 1);
    EXPECT_FALSE(runsAnywhere(game, PowerUp::rage, scene.now()) || scene.floor->boss->handFlameLeft->visible);
    EXPECT_EQ(worker().body->name(), "1-uniform");
    powerUps().startPowerUp(PowerUp::profit);
    EXPECT_EQ(worker().body->name(), "17");
    EXPECT_EQ(workBoost(game), 1);
    EXPECT_EQ(harvestMultiplier(game), 5);
}

TEST_F(PowerUpsTest, aNewLevelChangesNothingUntilTheNextOne) {
    game.factory[1].factoryLevel = 60;
    powerUps().startPowerUp(PowerUp::profit);
    // The multiplier is fixed at the start. Begun at level 60 it stays 10 after the level rises to
    // 61, and the next power-up started at 61 gets 5.
    game.factory[1].factoryLevel = 61;
    pass(25000);
    EXPECT_EQ(harvestMultiplier(game), 10);
    EXPECT_TRUE(scene.statusBar->powerUpShown());
    pass(5000);
    powerUps().startPowerUp(PowerUp::profit);
    EXPECT_EQ(harvestMultiplier(game), 5);
}

TEST_F(PowerUpsTest, theGloveComesBackAlsoWhenNobodySawTheMotivatorEnd) {
    game.autoClickerLevel = 1;
    scene.floor->orderBoard->enableAutoClick(true);
    powerUps().startPowerUp(PowerUp::motivator);
    go(2);
    pass(20000);
    // The time has run out next door, but the glove stays off until the player returns to the
    // factory and the end is settled there.
    EXPECT_FALSE(game.autoClickEnabled);
    go(1);
    pass(400);
    EXPECT_TRUE(game.autoClickEnabled);
}

TEST_F(PowerUpsTest, aBetterGloveDoesNotStopTheMotivator) {
    powerUps().startPowerUp(PowerUp::motivator);
    // Switching the glove off must not take the motivator's strokes with it, since both tap
    // automatically.
    scene.floor->orderBoard->disableAutoClick();  // it was bought just now, and waits for a tap
    finger(Phase::began, 1);
    EXPECT_GT(strokes(), 500);
    finger(Phase::ended, 1);
}

TEST_F(PowerUpsTest, theBossRestsAfterARageUnlessItWasAGift) {
    scene.counters[Countdown::bossRage] =
        std::make_unique<TimeCounter>(scene, stage.root(), Countdown::bossRage);
    // The gift comes first because the end time isn't reset between the rounds. It must still be 0
    // after the gift, and the second rage then sets it.
    for (const bool gift : {true, false}) {
        powerUps().startPowerUp(PowerUp::rage, {.free = gift});
        powerUps().endPowerUp(PowerUp::rage);
        EXPECT_EQ(game.bossRageBuildEndTime > 0, !gift);
    }
}

}  // namespace
