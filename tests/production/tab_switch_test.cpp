/*
 * Checks the switch between floor, shop and menu: which tab is entered, what of the floor is shown
 * and whether the tables take taps. selectTab() first asks whether something open forbids the
 * change, then sets selectedTab and arranges the floor; choosing the open tab again arranges it
 * anew and tells the listeners of reselected. Its second argument makes the change quiet, which
 * passes some obstacles and isn't reported as a second tap. The scene is assembled from a new
 * game, with the work already running.
 */
#include "production/tab_switch.h"

#include "floor/employee_board.h"
#include "floor/worker.h"
#include "production/floor_tap.h"
#include "production/work_loop.h"
#include "scene/backdrop.h"
#include "scene/floor_test.h"
#include "scene/tabs.h"

namespace {

class TabSwitchTest : public FloorTest {
  protected:
    TabSwitchTest() {
        game = newGame(profile);
        scene.assemble();
        scene.workLoop->startFactoryWork();
        pass(200);
    }

    TabSwitch& tabs() { return *scene.tabSwitch; }
    Ref<Object> overlay() { return stage.root()->box(10, 10); }
};

TEST_F(TabSwitchTest, thePlayerAlwaysFindsBackToTheFloor) {
    // Kept to see that the board comes back to the very place it left.
    const double board = scene.orderBoard->group->x;
    const auto& worker = scene.workers[5];
    for (const int tab : {2, 3, 4}) {
        tap(scene.tabs->tabs[static_cast<std::size_t>(tab)]);
        EXPECT_EQ(game.selectedTab, tab);
        EXPECT_FALSE(worker->group->shown() || worker->leftHand->shown());
        EXPECT_FALSE(scene.workLoop->tapsEnabled);
        // The board isn't hidden but pushed out over the left edge.
        EXPECT_LT(scene.orderBoard->texture->bounds().xMax, 0);
        EXPECT_TRUE(scene.boss->group->shown());  // nothing covers him yet

        tap(scene.tabs->tabs[1]);
        EXPECT_EQ(game.selectedTab, 1);
        EXPECT_TRUE(worker->group->shown() && worker->leftHand->shown());
        EXPECT_TRUE(scene.workLoop->tapsEnabled);
        EXPECT_EQ(scene.orderBoard->group->x, board);
    }
}

TEST_F(TabSwitchTest, theMenuCoversTheHall) {
    const auto menu = scene.overlays.menu = overlay();
    // Does the menu's part, being visible on tab 4 alone. Only with something lying over the hall
    // may the boss and the floor be hidden; in the test above nothing covers them.
    const auto heard = tabs().selected.listen([&](int tab) { menu->visible = tab == 4; });
    tabs().selectTab(4);
    EXPECT_FALSE(scene.boss->group->shown() || scene.backdrop->floorGroup->shown());
    tabs().selectTab(1);
    EXPECT_TRUE(scene.boss->group->shown() && scene.backdrop->floorGroup->shown());
}

TEST_F(TabSwitchTest, someThingsMustBeFinishedFirst) {
    const struct {
        // A reference to the place in the scene, so that setting it below puts the overlay where
        // the switch looks for it.
        Ref<Object>& over;
        int from, to;
        bool quiet, allowed;
    } cases[] = {
        {scene.overlays.dailyBank, 1, 2, false, false},
        {scene.overlays.eventGuide, 1, 3, false, false},
        {scene.overlays.eventGuide, 1, 4, false, true},
        {scene.overlays.cameraTutorial, 2, 1, false, false},
        {scene.overlays.cameraTutorial, 1, 2, false, true},
        {scene.overlays.collection, 4, 1, false, false},
        {scene.overlays.collection, 4, 1, true, true},
    };
    for (const auto& test : cases) {
        // The starting tab is chosen before the overlay is there, for the overlay might forbid
        // that change as well.
        tabs().selectTab(test.from);
        test.over = overlay();
        tabs().selectTab(test.to, test.quiet);
        EXPECT_EQ(game.selectedTab, test.allowed ? test.to : test.from);
        // Otherwise the next case would start with this obstacle still in the way. The guide, for
        // example, forbids the way from 1 to 3 but not from 1 to 4, and the collection lets only a
        // quiet change pass.
        test.over.remove();
    }
    tabs().selectTab(1);
    game.recruitAnimActive = true;
    tabs().selectTab(2);
    // Cleared before the second try, so that only selectionMode can hold the player on tab 1.
    game.recruitAnimActive = false;
    scene.employeeBoard->selectionMode = true;
    tabs().selectTab(3);
    EXPECT_EQ(game.selectedTab, 1);
}

TEST_F(TabSwitchTest, aSecondTapClosesWhatIsOpenInTheTab) {
    std::vector<int> again;
    const auto heard = tabs().reselected.listen([&](int tab) { again.push_back(tab); });
    tabs().selectTab(4);
    tabs().selectTab(4);
    // The first call is a change and this one is quiet, so only the second is reported: a single
    // 4.
    tabs().selectTab(4, true);
    EXPECT_EQ(again, std::vector{4});
}

TEST_F(TabSwitchTest, whoClosesAGiftFindsTheFloorAgain) {
    const auto gift = scene.overlays.giftDialog = overlay();
    scene.workLoop->workersShopLayout();
    // Tab 1 was open all along. Choosing it again must still bring the workers back, though the
    // gift lies over the game.
    tabs().selectTab(1);
    EXPECT_TRUE(scene.workers[5]->group->shown());
}

TEST_F(TabSwitchTest, nobodyTapsOnWrappedTables) {
    game.incidents[Incident::bubbleWrap].activeFactory = 1;
    tabs().selectTab(2);
    tabs().selectTab(1);
    // Coming back and tapping the tab again are two ways to the floor, and neither may switch the
    // taps on while the tables are wrapped.
    tabs().selectTab(1);
    EXPECT_FALSE(scene.workLoop->tapsEnabled);
    game.incidents[Incident::bubbleWrap].activeFactory = 0;
    tabs().selectTab(1);
    EXPECT_TRUE(scene.workLoop->tapsEnabled);
}

TEST_F(TabSwitchTest, theCameraStandsOnTheDeskOnceAllTablesAreTaken) {
    // All tables but the third are taken, which is one too few for the camera.
    for (int table = 1; table <= tablesPerFactory; ++table) scene.workers[table]->enabled = table != 3;
    tabs().selectTab(2);
    EXPECT_FALSE(scene.boss->camera->shown());
    scene.workers[3]->enabled = true;
    // The tab stays the same; a quiet choice is enough to look at the tables anew.
    tabs().selectTab(2, true);
    EXPECT_TRUE(scene.boss->camera->shown());
    tabs().selectTab(1);
    EXPECT_FALSE(scene.boss->camera->shown());
}

}  // namespace
