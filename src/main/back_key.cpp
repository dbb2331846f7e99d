/*
 * Decides what Android's back key does: it closes the topmost dialog, or else asks whether to
 * quit, and after a yes saves and ends the app.
 */
#include "main/back_key.h"

#include "device/device.h"
#include "floor/employee_board.h"
#include "main/game.h"
#include "main/lifecycle.h"
#include "menu/quit_dialog.h"
#include "menu/terms_dialog.h"
#include "scene/scene.h"

namespace {

constexpr int farewell = 30;  // milliseconds between the last sound and the end

}  // namespace

BackKey::BackKey(Scene& scene, Lifecycle& lifecycle)
    : View(scene.stage), scene_(scene), lifecycle_(lifecycle) {}

// The check for quitDialog must stay ahead of closeTopmost(), which uses it unchecked.
void BackKey::pressed() {
    if (scene_.game.isApple || !scene_.quitDialog || closeTopmost()) return;
    if (scene_.game.clickingActive || !scene_.game.uiActive) return;
    scene_.quitDialog->show([this](bool leave) {
        if (leave) quit();
    });
}

/** From the topmost down. */
bool BackKey::closeTopmost() {
    // Answering true swallows the key, so the quit dialog can't open over the terms.
    if (scene_.termsDialog && scene_.termsDialog->shown()) return true;  // there is no way round them
    if (scene_.quitDialog->shown()) {
        scene_.quitDialog->close();
        return true;
    }
    if (scene_.employeeBoard && scene_.employeeBoard->dialogShown()) {
        scene_.employeeBoard->closeDialog();
        return true;
    }
    return false;
}

// Keeping the game comes first, while everything still stands; the device is told to quit last,
// from a timer.
void BackKey::quit() {
    lifecycle_.keep();
    scene_.quitDialog->close();
    stage_.audio.stop(0);
    after(farewell, [this] { scene_.device.quit(); });
}
