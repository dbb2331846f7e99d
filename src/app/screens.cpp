/*
 * Keeps one table row for each overlay that can lie over the game, with its class of waiting, what
 * closes it and what the back key does. closeScreens() walks the rows and closes the visible ones
 * of a single class, while openScreens() hands the same rows out for other uses. The rows hold
 * member pointers and plain functions, no objects, so each call finds the overlays and rooms
 * through the Scene it is given. The check below the table stops the build when an overlay has no
 * row, or has two.
 */
#include "app/screens.h"

#include <algorithm>

#include "cloud/cloud.h"
#include "collection/collection.h"
#include "events/event_guide.h"
#include "events/events.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "gym/gym.h"
#include "gym/visit.h"
#include "management/management.h"
#include "management/medal_panel.h"
#include "management/recruit_screen.h"
#include "menu/gift_draw.h"
#include "menu/menu.h"
#include "menu/quit_dialog.h"
#include "menu/rate_dialog.h"
#include "menu/reminder_question.h"
#include "menu/settings.h"
#include "office/office.h"
#include "rewards/earnings.h"
#include "rewards/rewards.h"
#include "scene/scene.h"
#include "shop/shop.h"
#include "store/bill_shop.h"
#include "store/offers.h"
#include "store/store.h"

namespace {

using S = Scene;
using O = Overlays;

/** It has keys of its own, and waits for them. */
void wait(S&) {}
// Closes for the reset dialog, the bank and the tasks alike. The back key takes leaveOffice()
// instead, since the office tells a step back from a close.
void closeOffice(S& s) {
    s.office->close();
}
void leaveOffice(S& s) {
    s.office->back();
}
// Serves the share dialog and the cloud dialog. Only the back key is shared: their rows close by
// different calls, closePhoto() and closeDialog().
void leaveCloud(S& s) {
    s.cloud->back();
}
// Needs a visit to be there, so it may run only while one of the three gym dialogs is open.
void leaveGymDialog(S& s) {
    s.gym->visit->back();
}
void leaveEventDialog(S& s) {
    s.events->back();
}

// clang-format off
constexpr OpenScreen screens[] = {
    // Questions and moments that pass
    {&O::quitDialog, Waits::never, [](S& s) { s.menu->quitDialog->close(); }, [](S& s) { s.menu->quitDialog->close(); }},
    {&O::rateDialog, Waits::never, [](S& s) { s.menu->rateDialog.reset(); }, wait},
    {&O::reminderQuestion, Waits::never, [](S& s) { s.menu->reminderQuestion.reset(); }, wait},
    {&O::dailyDraw, Waits::never, [](S& s) { s.menu->closeDraw(); }, [](S& s) { if (!s.menu->draw->picked()) s.menu->closeDraw(); }},
    {&O::medalDialog, Waits::never, [](S& s) { s.management->medalPanel->closeDialog(); }, nullptr},
    {&O::shareDialog, Waits::never, [](S& s) { s.cloud->closePhoto(); }, leaveCloud},

    // What is read, chosen or bought
    {&O::settings, Waits::tillNews, [](S& s) { s.menu->closeSettings(); }, [](S& s) { s.menu->closeSettings(); }},
    {&O::cloudDialog, Waits::tillNews, [](S& s) { s.cloud->closeDialog(); }, leaveCloud},
    {&O::resetDialog, Waits::tillNews, closeOffice, leaveOffice},
    {&O::bank, Waits::tillNews, closeOffice, leaveOffice},
    {&O::tasks, Waits::tillNews, closeOffice, leaveOffice},
    {&O::collection, Waits::tillNews, [](S& s) { s.collection->close(); }, [](S& s) { s.collection->close(); }},
    {&O::recruitScreen, Waits::tillNews, [](S& s) { s.management->recruitScreen->close(); }, [](S& s) { s.management->recruitScreen->close(); }},
    {&O::cameraTutorial, Waits::tillNews, [](S& s) { s.management->endCameraTutorial(); }, nullptr},
    {&O::coinRainDialog, Waits::tillNews, [](S& s) { s.shop->closeCoinRain(); }, [](S& s) { s.shop->closeCoinRain(); }},
    {&O::popUpBillShop, Waits::tillNews, [](S& s) { s.store->billShop->close(); }, [](S& s) { s.store->billShop->close(); }},
    {&O::eventDialog, Waits::tillNews, [](S& s) { s.events->closeEventDialog(); }, leaveEventDialog},
    {&O::eventEarnings, Waits::tillNews, [](S& s) { s.events->removeProfitsUI(); }, leaveEventDialog},

    // The player's own, and what goes by itself
    {&O::giftDialog, Waits::forAnswer, nullptr, wait},
    {&O::employeeDialog, Waits::forAnswer, nullptr, [](S& s) { s.floor->employeeBoard->closeDialog(); }},
    {&O::collectDialog, Waits::forAnswer, nullptr, [](S& s) { if (s.rewards->earnings->closeButton->shown()) s.rewards->closeEarnings(); }},
    {&O::specialOffer, Waits::forAnswer, nullptr, [](S& s) { s.store->offers->close(); }},
    {&O::termsDialog, Waits::forAnswer, nullptr, wait},
    {&O::legacyDialog, Waits::forAnswer, nullptr, wait},
    {&O::eventGuide, Waits::tillNews, [](S& s) { s.events->guide->remove(); }, wait},
    {&O::dailyBank, Waits::forAnswer, nullptr, wait},
    {&O::piggyBank, Waits::forAnswer, nullptr, nullptr},
    {&O::loadingScreen, Waits::forAnswer, nullptr, wait},

    // In the gym, which is left as a whole
    {&O::drinkDialog, Waits::forAnswer, nullptr, leaveGymDialog},
    {&O::trainingDialog, Waits::forAnswer, nullptr, leaveGymDialog},
    {&O::workerPicker, Waits::forAnswer, nullptr, leaveGymDialog},
};
// clang-format on

static_assert(std::ranges::all_of(everyScreen,
                                  [](O::Screen one) {
                                      // Exactly one, not at least one: a second row for the same
                                      // place could give one screen two classes or two back
                                      // functions.
                                      return std::ranges::count(screens, one, &OpenScreen::place) == 1;
                                  }),
              "one is missing here");

}  // namespace

// The row knows only which member of Overlays it means, so the group is looked up afresh each
// time. The result refers into the scene's overlays and mustn't outlive them.
const Ref<Object>& OpenScreen::group(const Scene& scene) const {
    return scene.overlays.*place;
}

std::span<const OpenScreen> openScreens() {
    return screens;
}

// The class is matched exactly: tillNews leaves a visible row marked never as it is. The way back
// therefore calls twice, with never at once and with tillNews later, if the player was away long
// enough. Don't pass forAnswer, because those rows have no close function.
void closeScreens(Scene& scene, Waits least) {
    // Visibility is read just before each close, in table order, so a screen that an earlier close
    // has already hidden is skipped.
    for (const OpenScreen& screen : screens)
        if (screen.waits == least && screen.group(scene)->visible) screen.close(scene);
}
