#include "app/back_key.h"

#include "app/lifecycle.h"
#include "cloud/cloud.h"
#include "collection/collection.h"
#include "device/device.h"
#include "events/events.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "game/game.h"
#include "gym/gym.h"
#include "gym/visit.h"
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

/** From the topmost down. */
bool BackKey::closeTopmost() {
    if (scene_.menu->termsDialog && scene_.menu->termsDialog->shown())
        return true;  // there is no way round them
    if (scene_.cloud->back()) return true;
    if (scene_.store->closeTopmost()) return true;  // bills are sold over whatever needs them
    if (scene_.events->back()) return true;         // its news may come over an open screen
    if (scene_.overlays.recruitScreen->visible) {
        scene_.management->recruitScreen->close();
        return true;
    }
    if (scene_.menu->settings) {
        scene_.menu->closeSettings();
        return true;
    }
    if (scene_.menu->draw && !scene_.menu->draw->picked()) {
        scene_.menu->closeDraw();
        return true;
    }
    if (scene_.menu->quitDialog && scene_.menu->quitDialog->shown()) {
        scene_.menu->quitDialog->close();
        return true;
    }
    if (scene_.collection->album) {
        scene_.collection->close();
        return true;
    }
    if (scene_.office->back()) return true;
    if (scene_.overlays.coinRainDialog->visible) {
        scene_.shop->closeCoinRain();
        return true;
    }
    if (scene_.gym->visit && scene_.gym->visit->closeTopmost()) return true;
    if (const auto& earnings = scene_.rewards->earnings) {
        if (earnings->closeButton->shown()) scene_.rewards->closeEarnings();
        return true;
    }
    if (scene_.floor->employeeBoard && scene_.floor->employeeBoard->dialogShown()) {
        scene_.floor->employeeBoard->closeDialog();
        return true;
    }
    return false;
}

void BackKey::quit() {
    lifecycle_.keep();
    scene_.menu->quitDialog->close();
    stage_.audio.stop(0);
    after(farewell, [this] { scene_.device.quit(); });
}
