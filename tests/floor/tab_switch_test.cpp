/*
 * Switches between the tabs of a running floor and checks what is shown, what can be tapped and
 * which switches are refused. Each test starts with a new game whose floor is assembled and at
 * work in tab 1. Tabs are chosen by a tap or directly through selectTab, whose effects are read
 * from the selected tab, from the visibility of workers, boss and hall, and from tapsEnabled.
 * Overlays take part simply by being placed in their slot of the scene, so the tests fill these
 * slots with a small box.
 */
#include "floor/tab_switch.h"
#include "floor/floor.h"

#include "floor/backdrop.h"
#include "floor/employee_board.h"
#include "floor/floor_tap.h"
#include "floor/floor_test.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "scene/tabs.h"

namespace {

class TabSwitchTest : public FloorTest {
  protected:
    TabSwitchTest() {
        // The new game must be in place before the floor is assembled, and the work can start only
        // on an assembled floor.
        game = newGame(profile);
        scene.floor->assemble();
        scene.floor->workLoop->startFactoryWork();
        pass(200);
    }

    TabSwitch& tabs() { return *scene.floor->tabSwitch; }
    Ref<Object> overlay() { return stage.root()->box(10, 10); }
};

TEST_F(TabSwitchTest, thePlayerAlwaysFindsBackToTheFloor) {
    const double board = scene.floor->orderBoard->group->x;
    const auto& worker = scene.floor->workers[5];
    for (const int tab : {2, 3, 4}) {
        tap(scene.tabs->tabs[static_cast<std::size_t>(tab)]);
        EXPECT_EQ(game.selectedTab, tab);
        EXPECT_FALSE(worker->group->shown() || worker->leftHand->shown());
        EXPECT_FALSE(scene.floor->workLoop->tapsEnabled);
        EXPECT_LT(scene.floor->orderBoard->texture->bounds().xMax, 0);
        EXPECT_TRUE(scene.floor->boss->group->shown());  // nothing covers him yet

        tap(scene.tabs->tabs[1]);
        EXPECT_EQ(game.selectedTab, 1);
        EXPECT_TRUE(worker->group->shown() && worker->leftHand->shown());
        EXPECT_TRUE(scene.floor->workLoop->tapsEnabled);
        EXPECT_EQ(scene.floor->orderBoard->group->x, board);
    }
}

TEST_F(TabSwitchTest, theMenuCoversTheHall) {
    const auto menu = scene.overlays.menu = overlay();
    // Opens the menu in tab 4 and closes it in the others. In tab 4 without a menu the boss stays
    // visible, so it is the cover that hides him and the hall, not the number of the tab.
    const auto heard = tabs().selected.listen([&](int tab) { menu->visible = tab == 4; });
    tabs().selectTab(4);
    EXPECT_FALSE(scene.floor->boss->group->shown() || scene.floor->backdrop->floorGroup->shown());
    tabs().selectTab(1);
    EXPECT_TRUE(scene.floor->boss->group->shown() && scene.floor->backdrop->floorGroup->shown());
}

TEST_F(TabSwitchTest, someThingsMustBeFinishedFirst) {
    // The first member is a reference, so that each case fills and clears the real slot of the
    // scene. The same overlay may forbid one way and allow another: the event guide stops 3 but
    // not 4, the camera tutorial stops leaving 2 but not going there. A quiet switch gets past the
    // collection.
    const struct {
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
        // The starting tab is chosen before the overlay exists, which might refuse this step too.
        tabs().selectTab(test.from);
        test.over = overlay();
        tabs().selectTab(test.to, test.quiet);
        EXPECT_EQ(game.selectedTab, test.allowed ? test.to : test.from);
        test.over.remove();
    }
    tabs().selectTab(1);
    game.recruitAnimActive = true;
    tabs().selectTab(2);
    game.recruitAnimActive = false;
    scene.game.selectionMode = true;
    tabs().selectTab(3);
    // One check serves both refusals: if the first had failed, 2 would be selected, if the second,
    // 3.
    EXPECT_EQ(game.selectedTab, 1);
}

TEST_F(TabSwitchTest, aSecondTapClosesWhatIsOpenInTheTab) {
    std::vector<int> again;
    const auto heard = tabs().reselected.listen([&](int tab) { again.push_back(tab); });
    // The first call selects, the second reports a reselection, the quiet third reports nothing:
    // exactly one 4 is heard.
    tabs().selectTab(4);
    tabs().selectTab(4);
    tabs().selectTab(4, true);
    EXPECT_EQ(again, std::vector{4});
}

TEST_F(TabSwitchTest, whoClosesAGiftFindsTheFloorAgain) {
    const auto gift = scene.overlays.giftDialog = overlay();
    // Hides the workers although tab 1 stays selected, so choosing tab 1 again must do more than
    // notice that nothing has changed.
    scene.floor->workLoop->workersShopLayout();
    tabs().selectTab(1);
    EXPECT_TRUE(scene.floor->workers[5]->group->shown());
}

TEST_F(TabSwitchTest, nobodyTapsOnWrappedTables) {
    game.incidents[Incident::bubbleWrap].activeFactory = 1;
    tabs().selectTab(2);
    tabs().selectTab(1);
    // Neither the return to the tab nor a second tap on it may turn the taps on while the tables
    // are wrapped. Once the wrap is gone, the same second tap does.
    tabs().selectTab(1);
    EXPECT_FALSE(scene.floor->workLoop->tapsEnabled);
    game.incidents[Incident::bubbleWrap].activeFactory = 0;
    tabs().selectTab(1);
    EXPECT_TRUE(scene.floor->workLoop->tapsEnabled);
}

TEST_F(TabSwitchTest, theCameraStandsOnTheDeskOnceAllTablesAreTaken) {
    // The comparison gives 1 for a taken table and 0 for an empty one, so table 3 alone is free.
    for (int table = 1; table <= tablesPerFactory; ++table)
        scene.floor->workers[table]->slot().workerType = table != 3;
    tabs().selectTab(2);
    EXPECT_FALSE(scene.floor->boss->camera->shown());
    scene.floor->workers[3]->slot().workerType = 1;
    // Tab 2 is selected already; choosing it again quietly is enough to count the tables anew.
    tabs().selectTab(2, true);
    EXPECT_TRUE(scene.floor->boss->camera->shown());
    tabs().selectTab(1);
    EXPECT_FALSE(scene.floor->boss->camera->shown());
}

}  // namespace
