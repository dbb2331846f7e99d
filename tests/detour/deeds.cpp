/*
 * Supplies the things a player may be doing when he is called away, as two tables of named
 * functions: one for the event's factory, one for the gym. The absence test enters the room, runs
 * one entry and then leaves the game, so an entry may count on the room being open but not on what
 * an earlier entry did. The helpers mostly tap the real keys and let the screen settle; some
 * entries call the game directly. The two functions at the end bring the event or the training to
 * its close and also serve the tables.
 */
#include "deeds.h"

#include "cloud/cloud.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/power_ups.h"
#include "gym/drink_machine.h"
#include "gym/gym.h"
#include "gym/shoe_key.h"
#include "gym/treadmill_keys.h"
#include "gym/visit.h"
#include "management/management.h"
#include "management/medal_panel.h"
#include "management/recruit_screen.h"
#include "management/worker_card.h"
#include "menu/event_button.h"
#include "menu/settings.h"
#include "rewards/flying_reward.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"

namespace {

// In seconds, and shorter than the 4000 ms that the result entries wait, so the end has passed
// when they are done.
constexpr Seconds moment = 2;
constexpr int freeTreadmill = 8;

// The end on the network's clock, or on the device's own if no offset is known. With now at 1000
// and an offset of 30 it is 1032.
Seconds soon(Traveller& player) {
    return player.scene().now() + player.game().networkTimeOffset.value_or(0) + moment;
}

// The tab is a template argument so that turnTo<shopTab> is a plain function of a Traveller and
// can stand in the tables without a lambda.
template <int tab>
void turnTo(Traveller& player) {
    player.turnTo(tab);
}
void press(Traveller& player, const Ref<Object>& key) {
    player.tap(key);
    player.settle();
}
template <Cabinet::Key key>
void openFromMenu(Traveller& player) {
    player.turnTo(menuTab);
    press(player, player.scene().menu->cabinet->keys[key]);
}
void openDraw(Traveller& player) {
    player.turnTo(menuTab);
    player.scene().menu->openDraw();
    player.settle();
}
// Doesn't change the tab, as the key is in the status bar. So it can also be used over a screen
// that is already open.
void openBillShop(Traveller& player) {
    press(player, player.scene().statusBar->billPlusButton);
}
// The key to the account is inside the settings, which therefore have to be opened first.
void openAccount(Traveller& player) {
    openFromMenu<Cabinet::settings>(player);
    press(player, player.scene().menu->settings->cloudButton);
}
void askToLeave(Traveller& player) {
    player.pressBack();
}
void seeApplicants(Traveller& player) {
    player.turnTo(workersTab);
    // The last table is the one the absence test keeps vacant, so its card is the one to hire
    // from.
    press(player, player.scene().management->cards[tablesPerFactory]->hireButton);
}
/** As after a mystery box. */
template <PowerUp type>
void hurry(Traveller& player) {
    player.scene().rewards->finishGift(type, {.doubler = 3, .free = true});
}

}  // namespace

// The order matters to the absence test, which lets the event end during every other entry: the
// first, third and fifth in one absence, the second and fourth in the next. An entry put in
// between swaps this for all that follow.
const std::vector<Way> eventDeeds{
    {"nothing", [](Traveller&) {}},
    {"workers", turnTo<workersTab>},
    {"shop", turnTo<shopTab>},
    {"menu", turnTo<menuTab>},
    {"employee of the day",
     [](Traveller& player) { press(player, player.scene().floor->employeeBoard->group); }},
    {"choice of an employee",
     [](Traveller& player) {
         press(player, player.scene().floor->employeeBoard->group);
         player.scene().floor->employeeBoard->payBill();
     }},
    {"event", [](Traveller& player) { press(player, player.scene().menu->eventButton->group); }},
    {"event's result",
     [](Traveller& player) {
         // The result is already there before he is called away, and the absence test then doesn't
         // end the event a second time.
         endEventSoon(player);
         player.wait(4000);
     }},
    {"event's earnings", [](Traveller& player) { press(player, player.scene().statusBar->factoryButton); }},
    {"bills", openBillShop},
    {"applicants", seeApplicants},
    {"somebody on his way to his table",
     [](Traveller& player) {
         seeApplicants(player);
         player.tap(player.scene().management->recruitScreen->hireButton);
         // Just half a second instead of settling, so that the new worker is still walking when
         // the entry ends.
         player.wait(500);
     }},
    {"medal",
     [](Traveller& player) {
         player.turnTo(workersTab);
         press(player, player.scene().management->medalPanel->group);
     }},
    {"photo",
     [](Traveller& player) {
         player.scene().cloud->takePhoto();
         player.settle();
     }},
    {"coin rain",
     [](Traveller& player) {
         player.turnTo(shopTab);
         player.scene().shop->upgrades->coinRainWanted();
         player.settle();
     }},
    {"present",
     [](Traveller& player) {
         // Acts as if a gift box had been caught, without waiting for one to fly by.
         player.scene().rewards->flyingReward->presentCaught(Flyer::giftBox);
         player.settle();
     }},
    {"boss rage", hurry<PowerUp::rage>},
    {"motivator", hurry<PowerUp::motivator>},
    {"tasks", openFromMenu<Cabinet::tasks>},
    {"collection", openFromMenu<Cabinet::collection>},
    {"settings", openFromMenu<Cabinet::settings>},
    {"account", openAccount},
    {"bills over the settings",
     [](Traveller& player) {
         openFromMenu<Cabinet::settings>(player);
         openBillShop(player);
     }},
    {"gift of the day", openDraw},
    {"bills over the gift of the day",
     [](Traveller& player) {
         openDraw(player);
         openBillShop(player);
     }},
    {"question whether to leave", askToLeave},
};

// The entries that reach into the visit need the gym to have been entered. The tabs named by Visit
// are the gym's own, while openFromMenu serves both rooms.
const std::vector<Way> gymDeeds{
    {"nothing", [](Traveller&) {}},
    {"runners", turnTo<Visit::runners>},
    {"gym's shop", turnTo<Visit::shopTab>},
    {"menu", turnTo<Visit::menu>},
    {"drinks", [](Traveller& player) { press(player, player.scene().gym->visit->machine->group); }},
    {"training", [](Traveller& player) { press(player, player.scene().gym->visit->shoeKey->group); }},
    {"choice of a runner",
     [](Traveller& player) {
         player.turnTo(Visit::runners);
         press(player, player.scene().gym->visit->keys->keys[freeTreadmill].group);
     }},
    {"training's result",
     [](Traveller& player) {
         endTrainingSoon(player);
         player.wait(4000);
     }},
    {"bills", openBillShop},
    {"tasks", openFromMenu<Cabinet::tasks>},
    {"collection", openFromMenu<Cabinet::collection>},
    {"factories", openFromMenu<Cabinet::factories>},
    {"settings", openFromMenu<Cabinet::settings>},
    {"office", openFromMenu<Cabinet::bigBoss>},
    {"gift of the day", openDraw},
    {"question whether to leave", askToLeave},
};

void endEventSoon(Traveller& player) {
    EventData& event = player.game().eventData;
    // Durations count from the event's start: begun at 1000 and due to end at 5002, it lasts 4002.
    // Both are set alike, so that the local and the remote one agree on the end.
    event.localEventDuration = event.remoteEventDuration = soon(player) - event.localEventStartTime;
    // Comes after the new durations, so that the countdown starts again from them.
    player.scene().counter(Countdown::event).resetTimer();
}

void endTrainingSoon(Traveller& player) {
    // A point in time and not a duration, so nothing is subtracted here.
    player.game().gymData.gymEndTime = soon(player);
    player.scene().counter(Countdown::gym).updateTime();
}
