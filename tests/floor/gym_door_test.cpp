/*
 * Sends the player from the shop into the gym and back, and checks what becomes of the factory
 * meanwhile. enterGym() first darkens the screen and the gym is built a little later, so the tests
 * let at least 300 ms pass before they look for it. What changes in the dark can still keep the
 * door shut. While the player trains, currentFactory is gymNumber; returnFromGym() brings back the
 * factory he came from.
 */
#include "floor/gym_door.h"
#include "floor/floor.h"

#include "floor/factory_switch.h"
#include "floor/floor_test.h"
#include "floor/incidents.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/standing.h"
#include "scene/tabs.h"

namespace {

/** In the shop of the second factory, before a gym that tells whether it stands. */
class GymDoorTest : public FloorTest {
  protected:
    // Writes its life and death into the test's flag, so a test also sees that the gym was torn
    // down.
    struct Gym : View {
        Gym(stage::Stage& stage, bool& built) : View(stage), stands(built) { stands = true; }
        ~Gym() override { stands = false; }
        bool& stands;
    };

    GymDoorTest() {
        game = newGame(profile);
        game.gameLoading = false;
        game.networkTimeAvailable = true;
        game.networkTimeOffset = 0;
        openFactories(game, 2);
        game.currentFactory = 2;
        for (Factory& factory : game.factory) {
            factory.productClicks = List<double>::of(20, 10);
            factory.productValues = List<double>::of(20, 7);
            factory.workerStats[5] = {.workerType = 17};
        }
        scene.floor->assemble();
        scene.floor->workLoop->startFactoryWork();
        scene.floor->tabSwitch->selectTab(3);
        scene.floor->gymDoor->buildGym = [this] { return std::make_unique<Gym>(stage, gymStands); };
    }

    bool gymStands = false;
};

// The tap in the dark must not reach the tab, as a change of page would keep the gym shut. Its 300
// ms also give the door time to open.
TEST_F(GymDoorTest, theFactoryWorksOnWhileThePlayerTrains) {
    scene.floor->gymDoor->enterGym();
    tap(scene.tabs->tabs[1]);  // in the dark
    EXPECT_TRUE(gymStands && inGym(game));
    EXPECT_EQ(game.currentFactory, gymNumber);
    EXPECT_FALSE(scene.tabs->group->shown() || scene.floor->boss->group->shown());
    EXPECT_FALSE(scene.floor->factorySwitch->changeFactory(1));
    scene.floor->tabSwitch->selectTab(4, true);  // the gym has a menu, too
    EXPECT_FALSE(scene.floor->boss->group->shown());

    pass(60000);
    EXPECT_TRUE(scene.floor->gymDoor->returnFromGym());
    EXPECT_FALSE(gymStands || inGym(game));
    EXPECT_EQ(game.currentFactory, 2);
    EXPECT_EQ(game.selectedTab, 1);
    EXPECT_TRUE(scene.tabs->group->shown() && scene.floor->boss->group->shown());
    EXPECT_GT(scene.floor->workers[5]->slot().readyCount, 3);
    EXPECT_TRUE(scene.floor->workLoop->tapsEnabled);
    EXPECT_FALSE(scene.floor->gymDoor->returnFromGym());
}

// The 30 seconds outlast the power-up, yet it stays marked as started until the return ends it.
TEST_F(GymDoorTest, aPowerUpThatRanOutMeanwhileEndsWithTheReturn) {
    scene.floor->powerUps->startPowerUp(PowerUp::speed);
    scene.floor->tabSwitch->selectTab(3);
    scene.floor->gymDoor->enterGym();
    pass(30000);
    EXPECT_EQ(game.factory[2].startedPowerUp, static_cast<int>(PowerUp::speed));
    scene.floor->gymDoor->returnFromGym();
    EXPECT_EQ(game.factory[2].startedPowerUp, 0);
    EXPECT_EQ(workBoost(game), 1);
}

// The return follows the reward with no time passed between them; what is still in flight must not
// leave the floor deaf to taps.
TEST_F(GymDoorTest, theLastBubbleMayStillFlyWhenTheDoorCloses) {
    game.incidents[Incident::bubbleWrap].activeFactory = 2;
    scene.floor->gymDoor->enterGym();
    pass(300);
    scene.floor->incidents->rewarded(Incident::bubbleWrap);
    scene.floor->gymDoor->returnFromGym();
    EXPECT_TRUE(scene.floor->workLoop->tapsEnabled);
}

TEST_F(GymDoorTest, itStaysShutWhenSomethingChangesInTheDark) {
    scene.floor->gymDoor->enterGym();
    game.networkTimeAvailable = false;
    pass(300);
    EXPECT_FALSE(gymStands || inGym(game));
    EXPECT_EQ(game.selectedTab, 3);

    // A second try, this time with the page changed in the dark.
    game.networkTimeAvailable = true;
    game.networkTimeOffset = 0;
    scene.floor->gymDoor->enterGym();
    scene.floor->tabSwitch->selectTab(2);
    pass(300);
    EXPECT_FALSE(gymStands);
    tap(scene.tabs->tabs[1]);  // nothing lies over the screen
    EXPECT_EQ(game.selectedTab, 1);
}

TEST_F(GymDoorTest, withoutAGymThePlayerStaysInTheShop) {
    scene.floor->gymDoor->buildGym = {};
    scene.floor->gymDoor->enterGym();
    pass(300);
    EXPECT_EQ(game.selectedTab, 3);
    EXPECT_EQ(game.currentFactory, 2);
    EXPECT_FALSE(scene.floor->gymDoor->returnFromGym());
}

}  // namespace
