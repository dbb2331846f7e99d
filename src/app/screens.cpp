#include "app/screens.h"

#include <algorithm>

#include "cloud/cloud.h"
#include "cloud/cloud_dialog.h"
#include "cloud/legacy_dialog.h"
#include "collection/collection.h"
#include "events/event_guide.h"
#include "events/events.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "gym/drink_dialog.h"
#include "gym/drink_machine.h"
#include "gym/gym.h"
#include "gym/training_dialog.h"
#include "gym/treadmill_keys.h"
#include "gym/visit.h"
#include "gym/worker_picker.h"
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

template <class Dialog>
Ref<Object> panelOf(const Dialog& dialog) {
    return dialog ? Ref<Object>(dialog->panel.group) : Ref<Object>();
}

/** It has keys of its own, and waits for them. */
void wait(S&) {}
void closeOffice(S& s) {
    s.office->close();
}
void leaveOffice(S& s) {
    s.office->back();
}
void leaveCloud(S& s) {
    s.cloud->back();
}
void leaveGymDialog(S& s) {
    s.gym->visit->back();
}
void leaveEventDialog(S& s) {
    s.events->back();
}

// clang-format off
constexpr OpenScreen screens[] = {
    // Questions and moments that pass
    {&O::quitDialog, nullptr, Waits::never, [](S& s) { s.menu->quitDialog->close(); }, [](S& s) { s.menu->quitDialog->close(); }},
    {&O::rateDialog, nullptr, Waits::never, [](S& s) { s.menu->rateDialog.reset(); }, wait},
    {&O::reminderQuestion, nullptr, Waits::never, [](S& s) { s.menu->reminderQuestion.reset(); }, wait},
    {&O::dailyDraw, nullptr, Waits::never, [](S& s) { s.menu->closeDraw(); }, [](S& s) { if (!s.menu->draw->picked()) s.menu->closeDraw(); }},
    {&O::medalDialog, nullptr, Waits::never, [](S& s) { s.management->medalPanel->closeDialog(); }, nullptr},
    {&O::shareDialog, nullptr, Waits::never, [](S& s) { s.cloud->closePhoto(); }, leaveCloud},

    // What is read, chosen or bought
    {&O::settings, nullptr, Waits::tillNews, [](S& s) { s.menu->closeSettings(); }, [](S& s) { s.menu->closeSettings(); }},
    {nullptr, [](const S& s) { return panelOf(s.cloud->dialog); }, Waits::tillNews, [](S& s) { s.cloud->closeDialog(); }, leaveCloud},
    {&O::resetDialog, nullptr, Waits::tillNews, closeOffice, leaveOffice},
    {&O::bank, nullptr, Waits::tillNews, closeOffice, leaveOffice},
    {&O::tasks, nullptr, Waits::tillNews, closeOffice, leaveOffice},
    {&O::collection, nullptr, Waits::tillNews, [](S& s) { s.collection->close(); }, [](S& s) { s.collection->close(); }},
    {&O::recruitScreen, nullptr, Waits::tillNews, [](S& s) { s.management->recruitScreen->close(); }, [](S& s) { s.management->recruitScreen->close(); }},
    {&O::cameraTutorial, nullptr, Waits::tillNews, [](S& s) { s.management->endCameraTutorial(); }, nullptr},
    {&O::coinRainDialog, nullptr, Waits::tillNews, [](S& s) { s.shop->closeCoinRain(); }, [](S& s) { s.shop->closeCoinRain(); }},
    {&O::popUpBillShop, nullptr, Waits::tillNews, [](S& s) { s.store->billShop->hide(); }, [](S& s) { s.store->billShop->close(); }},
    {&O::eventDialog, nullptr, Waits::tillNews, [](S& s) { s.events->closeEventDialog(); }, leaveEventDialog},
    {&O::eventEarnings, nullptr, Waits::tillNews, [](S& s) { s.events->removeProfitsUI(); }, leaveEventDialog},

    // The player's own, and what goes by itself
    {&O::giftDialog, nullptr, Waits::forAnswer, nullptr, wait},
    {&O::employeeDialog, nullptr, Waits::forAnswer, nullptr, [](S& s) { s.floor->employeeBoard->closeDialog(); }},
    {&O::collectDialog, nullptr, Waits::forAnswer, nullptr, [](S& s) { if (s.rewards->earnings->closeButton->shown()) s.rewards->closeEarnings(); }},
    {&O::specialOffer, nullptr, Waits::forAnswer, nullptr, [](S& s) { s.store->offers->close(); }},
    {&O::termsDialog, nullptr, Waits::forAnswer, nullptr, wait},
    {nullptr, [](const S& s) { return panelOf(s.cloud->legacyDialog); }, Waits::forAnswer, nullptr, wait},
    {&O::eventGuide, nullptr, Waits::tillNews, [](S& s) { s.events->guide->remove(); }, wait},
    {&O::dailyBank, nullptr, Waits::forAnswer, nullptr, wait},
    {&O::piggyBank, nullptr, Waits::forAnswer, nullptr, nullptr},
    {&O::loadingScreen, nullptr, Waits::forAnswer, nullptr, nullptr},

    // In the gym, which is left as a whole
    {nullptr, [](const S& s) { return s.gym->visit ? panelOf(s.gym->visit->machine->dialog) : Ref<Object>(); }, Waits::forAnswer, nullptr, leaveGymDialog},
    {nullptr, [](const S& s) { return s.gym->visit ? panelOf(s.gym->visit->dialog) : Ref<Object>(); }, Waits::forAnswer, nullptr, leaveGymDialog},
    {nullptr, [](const S& s) { return s.gym->visit && s.gym->visit->keys->picker ? Ref<Object>(s.gym->visit->keys->picker->group) : Ref<Object>(); }, Waits::forAnswer, nullptr, leaveGymDialog},
};
// clang-format on

static_assert(std::ranges::all_of(everyScreen,
                                  [](O::Screen one) {
                                      return std::ranges::count(screens, one, &OpenScreen::place) == 1;
                                  }),
              "one is missing here");

}  // namespace

Ref<Object> OpenScreen::group(const Scene& scene) const {
    return place ? scene.overlays.*place : other(scene);
}

std::span<const OpenScreen> openScreens() {
    return screens;
}

void closeScreens(Scene& scene, Waits least) {
    for (const OpenScreen& screen : screens)
        if (screen.waits == least && screen.group(scene)->visible) screen.close(scene);
}
