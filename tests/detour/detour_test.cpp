// Whatever somebody did in between, he finds every room as a new game would show it: the same things in the
// same places, over each other in the same order, and a tap reaches the same one of them.
#include <gtest/gtest.h>

#include <string>
#include <utility>
#include <vector>

#include "events/events.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "game/standing.h"
#include "gym/drink_machine.h"
#include "gym/gym.h"
#include "gym/shoe_key.h"
#include "gym/visit.h"
#include "look.h"
#include "management/management.h"
#include "management/medal_panel.h"
#include "management/worker_card.h"
#include "menu/event_button.h"
#include "menu/menu.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "shop/gym_sign.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"
#include "traveller.h"

namespace {

// From wherever he is
const Way rooms[] = {
    {"floor", [](Traveller& player) { player.turnTo(floorTab); }},
    {"workers", [](Traveller& player) { player.turnTo(workersTab); }},
    {"shop", [](Traveller& player) { player.turnTo(shopTab); }},
    {"menu", [](Traveller& player) { player.turnTo(menuTab); }},
    {"event", [](Traveller& player) { player.enterEvent(); }},
    {"gym", [](Traveller& player) { player.enterGym(); }},
};

/** After some minutes all factories tell what they have made. */
template <int seconds>
void goAway(Traveller& player) {
    // A call of five seconds and one of seven hundred run through the same three steps, so the
    // dialog with the earnings is closed if it has come up and otherwise passed over.
    player.away(seconds);
    player.settle();
    if (player.scene().overlays.collectDialog->visible) player.tapCross();
}

/** All are asked who shall have it. */
void reachForMedal(Traveller& player) {
    // Leaves the question open and the player among the workers. The two detours that use this
    // differ in how they go on: one taps the cross, the other is called away while the question
    // still stands.
    player.turnTo(workersTab);
    player.tap(player.scene().management->medalPanel->group);
    player.settle();
}

// The test goes to its room before each of these and again after it, so a detour may end on
// another tab. A new entry needs no way back of its own, just a name that tells it apart in the
// message.
const Way detours[] = {
    {"5 s away", goAway<5>},
    {"130 s away", goAway<130>},
    {"700 s away", goAway<700>},
    {"a short drag", [](Traveller& player) { player.drag(-40); }},
    {"a swipe there and back",
     [](Traveller& player) {
         // The two drags cancel each other: half a screen to the left, then half a screen to the
         // right.
         player.drag(-player.width() / 2);
         player.drag(player.width() / 2);
     }},
    {"the floor", [](Traveller& player) { player.turnTo(floorTab); }},
    {"the workers", [](Traveller& player) { player.turnTo(workersTab); }},
    {"the shop", [](Traveller& player) { player.turnTo(shopTab); }},
    {"the menu", [](Traveller& player) { player.turnTo(menuTab); }},
    {"a call while he left the shop",
     [](Traveller& player) {
         player.turnTo(shopTab);
         // The tab is tapped and the call follows at once, with no settling asked for here, since
         // the detour is about leaving the room halfway.
         player.tapTab(floorTab);
         player.away(5);
     }},
    {"a drag while he left the shop",
     [](Traveller& player) {
         player.turnTo(shopTab);
         player.tapTab(floorTab);
         player.drag(-40);
     }},
    {"the menu, chosen by a second finger while the first one drags",
     [](Traveller& player) { player.drag(-player.width() / 4, [&player] { player.tapTab(menuTab); }); }},
    {"a medal that nobody got",
     [](Traveller& player) {
         reachForMedal(player);
         player.tapCross();
     }},
    {"a call while he gave a medal",
     [](Traveller& player) {
         reachForMedal(player);
         // Unlike the detour above, nothing here taps the cross. Whatever the call leaves of the
         // question is met by the way back to the room.
         player.away(5);
     }},
    {"the question whether to leave",
     [](Traveller& player) {
         player.pressBack();
         player.pressBack();
     }},
};

// The key is a template argument, so every instance takes nothing but the player and can stand in
// the table of dialogs like the lambdas beside it.
template <Cabinet::Key key>
void openFromMenu(Traveller& player) {
    player.tap(player.scene().menu->cabinet->keys[key]);
}

// The room must be spelled as in the table of rooms, because the test compares the two strings. An
// entry with an unknown room would be skipped without a word.
struct Dialog {
    std::string room;
    Way open;
};
// Each opener expects the player to be in its room already. The test sees to that before the first
// dialog and again after every closing.
const Dialog dialogs[] = {
    {"floor",
     {"employee of the day",
      [](Traveller& player) { player.tap(player.scene().floor->employeeBoard->group); }}},
    {"floor", {"earnings", [](Traveller& player) { player.tap(player.scene().statusBar->factoryButton); }}},
    {"floor", {"bills", [](Traveller& player) { player.tap(player.scene().statusBar->billPlusButton); }}},
    {"workers",
     {"applicants",
      [](Traveller& player) { player.tap(player.scene().management->cards[tablesPerFactory]->hireButton); }}},
    {"shop", {"coin rain", [](Traveller& player) { player.scene().shop->upgrades->coinRainWanted(); }}},
    {"menu", {"tasks", openFromMenu<Cabinet::tasks>}},
    {"menu", {"collection", openFromMenu<Cabinet::collection>}},
    {"menu", {"factories", openFromMenu<Cabinet::factories>}},
    {"menu", {"settings", openFromMenu<Cabinet::settings>}},
    {"menu", {"office", openFromMenu<Cabinet::bigBoss>}},
    {"menu", {"gift of the day", [](Traveller& player) { player.tap(player.scene().menu->cabinet->gift); }}},
    {"event", {"event", [](Traveller& player) { player.tap(player.scene().menu->eventButton->group); }}},
    {"gym", {"drinks", [](Traveller& player) { player.tap(player.scene().gym->visit->machine->group); }}},
    {"gym", {"training", [](Traveller& player) { player.tap(player.scene().gym->visit->shoeKey->group); }}},
};

// Each dialog is opened anew for each of these, so the three of the floor give twelve looks and
// the six of the menu twenty-four.
const Way closings[] = {
    {"cross", [](Traveller& player) { player.tapCross(); }},
    {"back key", [](Traveller& player) { player.pressBack(); }},
    {"back key after a call, unless that has closed it",
     [](Traveller& player) {
         // The call may have closed the dialog already. The back key pressed with nothing open
         // would ask whether to leave, so the topmost thing is closed directly instead.
         player.away(5);
         player.handset->app.closeTopmost();
         player.settle();
     }},
    {"another tab, or the back key when it lies over them",
     [](Traveller& player) {
         player.turnTo(workersTab);
         player.handset->app.closeTopmost();
         player.settle();
     }},
};

// Gathers a look after each detour under the detour's name and judges them all at the end, against
// a single look at a new game. The parameter is the room, so every test here runs once for each of
// them.
class DetourTest : public testing::TestWithParam<Way> {
  protected:
    void look(const std::string& detour) { looks_.emplace_back(detour, Look(player.scene())); }

    /** One new game for all of them: no detour changes what is saved. */
    void compareWithNewGame() {
        // This has to come after the last detour. Until then all of them are made in one game, one
        // after the other, so what an earlier one leaves behind can also show up in a later look.
        player.startAnew();
        room.go(player);
        const Look fresh(player.scene());
        // An expectation that fails doesn't end the loop, so one run names every detour that left
        // its traces, with the lines that tell what is different.
        for (const auto& [detour, seen] : looks_) {
            const std::string differences = seen.differences(fresh);
            EXPECT_TRUE(differences.empty()) << room.name << ", after " << detour << ":\n" << differences;
        }
    }

    const Way room = GetParam();
    Traveller player;

  private:
    std::vector<std::pair<std::string, Look>> looks_;
};

TEST_P(DetourTest, LeadsBackToTheSameRoom) {
    // The room is entered before the detour so that there is something to come back to, and again
    // after it, since many detours end on another tab.
    for (const Way& detour : detours) {
        room.go(player);
        detour.go(player);
        room.go(player);
        look(detour.name);
    }
    compareWithNewGame();
}

TEST_P(DetourTest, DialogsLeaveTheRoomAsItWas) {
    room.go(player);
    // This look belongs to the game being played and serves just to tell that a dialog has opened.
    // The room itself is judged against the new game at the end.
    const Look before(player.scene());
    for (const auto& [place, dialog] : dialogs) {
        if (place != room.name) continue;
        for (const Way& closing : closings) {
            const std::string name = std::string(dialog.name) + ", closed by " + closing.name;
            player.clearDiary();
            dialog.go(player);
            player.settle();
            // Without this check a dialog that doesn't open would pass for one that leaves no
            // trace, as the room would look the same before and after.
            EXPECT_NE(Look(player.scene()).differences(before), "") << name << ": it doesn't open";
            closing.go(player);
            // One of the closings ends among the workers, and the next opener needs its own room,
            // so the way back is taken before the look.
            room.go(player);
            look(name);
        }
    }
    compareWithNewGame();
}

// The names of the rooms become part of the tests' names, where googletest takes letters, digits
// and underscores. The names of detours and dialogs appear in messages alone and may hold spaces
// and commas.
INSTANTIATE_TEST_SUITE_P(Rooms, DetourTest, testing::ValuesIn(rooms),
                         [](const auto& test) { return std::string(test.param.name); });

}  // namespace
