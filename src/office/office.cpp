#include "office/office.h"

#include "floor/bonus_job.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "game/game.h"
#include "game/saver.h"
#include "game/trophy.h"
#include "office/office_screen.h"
#include "scene/scene.h"
#include "scene/tabs.h"

namespace {

constexpr int factoryFloor = 1;

}  // namespace

Office::Office(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.office = this;
}

Office::~Office() = default;

void Office::open() {
    if (screen) return;
    screen = std::make_unique<OfficeScreen>(scene_);
    scene_.overlays.bank = screen->screen.group;
    listen(screen->closeWanted, [this] { close(); });
    listen(screen->jobWanted, [this] { startJob(); });
    listen(screen->trophyWanted, [this] { trophyWanted(); });
    listen(screen->ceremonyOver, [this] { close(); });
    scene_.game.uiActive = false;
    scene_.game.bankNotificationPending = false;
    scene_.tabs->updateMenuButton();
    scene_.tabs->group->visible = false;
}

void Office::close() {
    if (!screen) return;
    closing();
    screen.reset();
    scene_.tabs->group->visible = true;
    scene_.tabs->bringNavigationToFront();
    if (!scene_.game.trophyBought) return closed();
    stage_.audio.stop(0);
    scene_.game.uiActive = true;
    newRoundDue();
}

bool Office::back() {
    if (!screen) return false;
    if (!screen->celebrating()) close();
    return true;
}

void Office::comeBack(bool late) {
    if (late) return close();
    if (screen) screen->screen.toFront();
}

void Office::showResetAnimation() {
    if (!screen || screen->celebrating() || !buyTrophy(scene_.game)) return;
    scene_.saver->saveNow();
    screen->beginCeremony();
    celebrating();
}

/** On the floor the player sees it begin, or hears from the boss why it can't. */
void Office::startJob() {
    close();
    scene_.game.uiActive = true;
    scene_.floor->tabSwitch->selectTab(factoryFloor);
    scene_.floor->bonusJob->startBonusJob(true);
}
