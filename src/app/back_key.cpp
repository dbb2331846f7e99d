/*
 * Answers a press by closing the frontmost open screen, or else by asking whether to leave. A yes
 * leads to quit(), which saves through the lifecycle, silences the stage and ends the device a
 * moment later.
 */
#include "app/back_key.h"

#include "app/lifecycle.h"
#include "app/screens.h"
#include "device/device.h"
#include "game/game.h"
#include "menu/menu.h"
#include "menu/quit_dialog.h"
#include "scene/scene.h"

namespace {

constexpr int farewell = 30;  // milliseconds between the last sound and the end

}  // namespace

BackKey::BackKey(Scene& scene, Lifecycle& lifecycle)
    : View(scene.stage), scene_(scene), lifecycle_(lifecycle) {}

void BackKey::pressed() {
    // closeTopmost() closes a screen as it is asked, so it must stay behind the other two
    // conditions.
    if (scene_.game.isApple || !scene_.menu->quitDialog || closeTopmost()) return;
    if (scene_.game.clickingActive || !scene_.game.uiActive) return;
    scene_.menu->quitDialog->show([this](bool leave) {
        if (leave) quit();
    });
}

bool BackKey::closeTopmost() {
    const OpenScreen* topmost = nullptr;
    // A screen without a back action is passed over, even if it lies in front.
    for (const OpenScreen& screen : openScreens())
        if (screen.back && screen.group(scene_)->visible &&
            (!topmost || screen.group(scene_)->isBefore(topmost->group(scene_))))
            topmost = &screen;
    if (topmost) topmost->back(scene_);
    return topmost != nullptr;
}

void BackKey::quit() {
    lifecycle_.keep();
    scene_.menu->quitDialog->close();
    stage_.audio.stop(0);
    after(farewell, [this] { scene_.device.quit(); });
}
