#include "app/back_key.h"

#include "app/lifecycle.h"
#include "cloud/cloud.h"
#include "cloud/cloud_dialog.h"
#include "collection/collection.h"
#include "device/device.h"
#include "events/events.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "game/game.h"
#include "gym/drink_dialog.h"
#include "gym/drink_machine.h"
#include "gym/gym.h"
#include "gym/training_dialog.h"
#include "gym/treadmill_keys.h"
#include "gym/visit.h"
#include "gym/worker_picker.h"
#include "management/management.h"
#include "management/recruit_screen.h"
#include "menu/gift_draw.h"
#include "menu/menu.h"
#include "menu/quit_dialog.h"
#include "menu/settings.h"
#include "menu/terms_dialog.h"
#include "office/office.h"
#include "rewards/earnings.h"
#include "rewards/rewards.h"
#include "scene/scene.h"
#include "shop/shop.h"
#include "store/bill_shop.h"
#include "store/offers.h"
#include "store/store.h"

namespace {

constexpr int farewell = 30;  // milliseconds between the last sound and the end

}  // namespace

BackKey::BackKey(Scene& scene, Lifecycle& lifecycle)
    : View(scene.stage), scene_(scene), lifecycle_(lifecycle) {}

void BackKey::pressed() {
    if (scene_.game.isApple || !scene_.menu->quitDialog || closeTopmost()) return;
    if (scene_.game.clickingActive || !scene_.game.uiActive) return;
    scene_.menu->quitDialog->show([this](bool leave) {
        if (leave) quit();
    });
}

/** What can be closed, and how. What isn't open isn't visible. */
std::vector<BackKey::Screen> BackKey::screens() const {
    const Overlays& over = scene_.overlays;
    const auto panelOf = [](const auto& dialog) {
        return dialog ? Ref<Object>(dialog->panel.group) : Ref<Object>();
    };
    std::vector<Screen> all{
        {over.termsDialog, [] {}},  // there is no way round them
        {over.popUpBillShop, [this] { scene_.store->billShop->close(); }},
        {over.specialOffer, [this] { scene_.store->offers->close(); }},
        {panelOf(scene_.cloud->dialog), [this] { scene_.cloud->back(); }},
        {over.shareDialog, [this] { scene_.cloud->back(); }},
        {over.eventDialog, [this] { scene_.events->back(); }},
        {over.eventEarnings, [this] { scene_.events->back(); }},
        {over.recruitScreen, [this] { scene_.management->recruitScreen->close(); }},
        {over.settings, [this] { scene_.menu->closeSettings(); }},
        {over.quitDialog, [this] { scene_.menu->quitDialog->close(); }},
        {over.collection, [this] { scene_.collection->close(); }},
        {over.tasks, [this] { scene_.office->back(); }},
        {over.resetDialog, [this] { scene_.office->back(); }},
        {over.bank, [this] { scene_.office->back(); }},
        {over.coinRainDialog, [this] { scene_.shop->closeCoinRain(); }},
        {over.collectDialog,
         [this] {
             if (scene_.rewards->earnings->closeButton->shown()) scene_.rewards->closeEarnings();
         }},
        {over.employeeDialog, [this] { scene_.floor->employeeBoard->closeDialog(); }},
    };
    // These have keys of their own, and wait for them.
    for (const Ref<Object>& asks :
         {over.giftDialog, over.dailyBank, over.eventGuide, over.rateDialog, over.reminderQuestion})
        all.push_back({asks, [] {}});
    if (scene_.menu->draw && !scene_.menu->draw->picked())
        all.push_back({over.dailyDraw, [this] { scene_.menu->closeDraw(); }});
    if (const auto& gym = scene_.gym->visit)
        for (const Ref<Object>& dialog : {panelOf(gym->machine->dialog), panelOf(gym->dialog),
                                          gym->keys->picker ? gym->keys->picker->group : Ref<Object>()})
            all.push_back({dialog, [this] { scene_.gym->visit->back(); }});
    return all;
}

bool BackKey::closeTopmost() {
    const Screen* topmost = nullptr;
    const auto all = screens();
    for (const Screen& screen : all)
        if (screen.group->visible && (!topmost || screen.group->isBefore(topmost->group))) topmost = &screen;
    if (topmost) topmost->close();
    return topmost != nullptr;
}

void BackKey::quit() {
    lifecycle_.keep();
    scene_.menu->quitDialog->close();
    stage_.audio.stop(0);
    after(farewell, [this] { scene_.device.quit(); });
}
