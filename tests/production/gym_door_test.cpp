/*
 * Sends the player from the shop through the gym's door and back, and checks what the factory does
 * meanwhile. enterGym() darkens the screen first and builds the gym only after a moment, so pass()
 * has to follow before it stands; a change in that time calls the visit off. returnFromGym() tears
 * the gym down, gives the factory and its taps back, and says whether there was a gym to leave.
 * The gym built here is a small view that only reports whether it exists.
 */
#include "production/gym_door.h"

#include "floor/incidents.h"
#include "floor/worker.h"
#include "production/factory_switch.h"
#include "production/power_ups.h"
#include "production/tab_switch.h"
#include "production/work_loop.h"
#include "scene/floor_test.h"
#include "scene/tabs.h"

namespace {

/** In the shop of the second factory, before a gym that tells whether it stands. */
class GymDoorTest : public FloorTest {
  protected:
    // Writes its own life into the fixture's flag: true from construction to destruction. So a
    // test sees when the door builds the gym and when it lets go of it.
    struct Gym : View {
        Gym(stage::Stage& stage, bool& built) : View(stage), stands(built) { stands = true; }
        ~Gym() override { stands = false; }
        bool& stands;
    };

    GymDoorTest() {
        game = newGame(profile);
        game.gameLoading = false;
        game.networkTimeAvailable = true;
        // Both numbers are 2, so the return has a factory to lead back to that isn't simply the
        // first.
        game.currentFactory = game.lastActiveFactory = 2;
        for (Factory& factory : game.factory) {
            factory.productClicks = List<double>::of(20, 10);
            factory.productValues = List<double>::of(20, 7);
            factory.workerStats[5] = {.workerType = 17, .enabled = true};
        }
        scene.assemble();
        scene.workLoop->startFactoryWork();
        scene.tabSwitch->selectTab(3);
        scene.gymDoor->buildGym = [this] { return std::make_unique<Gym>(stage, gymStands); };
    }

    bool gymStands = false;
};

TEST_F(GymDoorTest, theFactoryWorksOnWhileThePlayerTrains) {
    scene.gymDoor->enterGym();
    // This tap must not reach the tabs. A change of tab at this moment would call the visit off,
    // as itStaysShutWhenSomethingChangesInTheDark shows.
    tap(scene.tabs->tabs[1]);  // in the dark
    EXPECT_TRUE(gymStands && game.gymEnabled);
    EXPECT_EQ(game.currentFactory, gymNumber);
    EXPECT_FALSE(scene.tabs->group->shown() || scene.boss->group->shown());
    EXPECT_FALSE(scene.factorySwitch->changeFactory(1));
    scene.tabSwitch->selectTab(4, true);  // the gym has a menu, too
    EXPECT_FALSE(scene.boss->group->shown());

    pass(60000);
    EXPECT_TRUE(scene.gymDoor->returnFromGym());
    EXPECT_FALSE(gymStands || game.gymEnabled);
    EXPECT_EQ(game.currentFactory, 2);
    // He came from the shop, tab 3, but comes out on the floor.
    EXPECT_EQ(game.selectedTab, 1);
    EXPECT_TRUE(scene.tabs->group->shown() && scene.boss->group->shown());
    EXPECT_GT(scene.workers[5]->readyCount, 3);
    EXPECT_TRUE(scene.workLoop->tapsEnabled);
    // No gym stands any more, so a second return does nothing and says so.
    EXPECT_FALSE(scene.gymDoor->returnFromGym());
}

TEST_F(GymDoorTest, aPowerUpThatRanOutMeanwhileEndsWithTheReturn) {
    scene.powerUps->startPowerUp(PowerUp::speed);
    scene.tabSwitch->selectTab(3);
    scene.gymDoor->enterGym();
    pass(30000);
    // The time of the power-up is over, yet it stays entered for factory 2 until the player is
    // back; only the return ends it and sets the worker's boost to 1 again.
    EXPECT_EQ(game.factory[2].startedPowerUp, static_cast<int>(PowerUp::speed));
    scene.gymDoor->returnFromGym();
    EXPECT_EQ(game.factory[2].startedPowerUp, 0);
    EXPECT_EQ(scene.workers[5]->boost, 1);
}

TEST_F(GymDoorTest, theLastBubbleMayStillFlyWhenTheDoorCloses) {
    game.incidents[Incident::bubbleWrap].activeFactory = 2;
    scene.gymDoor->enterGym();
    pass(300);
    // The wrapping is rewarded while he is in the gym. The return must find the tables free and
    // let him tap.
    scene.incidents->rewarded(Incident::bubbleWrap);
    scene.gymDoor->returnFromGym();
    EXPECT_TRUE(scene.workLoop->tapsEnabled);
}

TEST_F(GymDoorTest, itStaysShutWhenSomethingChangesInTheDark) {
    scene.gymDoor->enterGym();
    game.networkTimeAvailable = false;
    pass(300);
    EXPECT_FALSE(gymStands || game.gymEnabled);
    EXPECT_EQ(game.selectedTab, 3);

    game.networkTimeAvailable = true;
    scene.gymDoor->enterGym();
    scene.tabSwitch->selectTab(2);
    pass(300);
    EXPECT_FALSE(gymStands);
    // Proves that the darkness is gone, too: if it still lay there, the tap wouldn't get through
    // to the tab.
    tap(scene.tabs->tabs[1]);  // nothing lies over the screen
    EXPECT_EQ(game.selectedTab, 1);
}

TEST_F(GymDoorTest, withoutAGymThePlayerStaysInTheShop) {
    // With no builder the door has nothing to open, and neither tab nor factory may change.
    scene.gymDoor->buildGym = {};
    scene.gymDoor->enterGym();
    pass(300);
    EXPECT_EQ(game.selectedTab, 3);
    EXPECT_EQ(game.currentFactory, 2);
    EXPECT_FALSE(scene.gymDoor->returnFromGym());
}

}  // namespace
