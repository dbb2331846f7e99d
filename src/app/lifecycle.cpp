#include "app/lifecycle.h"

#include <utility>

#include "app/link.h"
#include "cloud/cloud.h"
#include "collection/collection.h"
#include "device/device.h"
#include "events/events.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/floor_state.h"
#include "floor/gym_door.h"
#include "floor/incidents.h"
#include "floor/power_ups.h"
#include "floor/reminders.h"
#include "floor/swipe.h"
#include "floor/tutorials.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/countdowns.h"
#include "game/daily.h"
#include "game/game.h"
#include "game/saver.h"
#include "game/standing.h"
#include "management/management.h"
#include "management/medal_panel.h"
#include "management/recruit_screen.h"
#include "menu/menu.h"
#include "menu/quit_dialog.h"
#include "office/office.h"
#include "rewards/rewards.h"
#include "scene/network_time.h"
#include "scene/scene.h"
#include "scene/tabs.h"
#include "shop/shop.h"
#include "store/bill_shop.h"
#include "store/store.h"

namespace {

constexpr Seconds longAbsence = 600;  // after which the network time isn't trusted, and the gym is left
constexpr int uploadDelay = 5000;     // milliseconds until the copy in the player's account is looked at
constexpr int audioDelay = 250;       // milliseconds that a phone needs to have its speaker back

}  // namespace

Lifecycle::Lifecycle(Scene& scene) : View(scene.stage), scene_(scene) {}

bool Lifecycle::playing() const {
    return scene_.floor->workers[1] != nullptr;
}

void Lifecycle::suspend() {
    stage_.audio.pause();
    if (!playing()) return;
    putAway_ = scene_.now();
    scene_.game.suspending = true;
    if (!inGym(scene_.game)) {
        for (int i = 1; i <= tablesPerFactory; i++) scene_.floor->workers[i]->pauseWork();
        scene_.timers.workTimer.pause();
    }
    keep();
}

void Lifecycle::keep() {
    Game& game = scene_.game;
    if (!inGym(game) && game.currentFactoryWorkStarted) {
        storeFactoryState(scene_);
        scene_.floor->powerUps->pausePowerUps();
        scene_.floor->workLoop->stopCurrentFactoryWork();
    }
    scene_.rewards->putAway();
    scene_.saver->saveNow();
}

void Lifecycle::resume() {
    // However this ends, the player hears the game again.
    audioResumer_.after(audioDelay, [this] { stage_.audio.resume(); });
    scene_.game.suspending = false;
    if (playing()) takeUp();
    if (const auto url = std::exchange(openedBy_, {})) followLink(scene_, *url);
}

void Lifecycle::takeUp() {
    Game& game = scene_.game;
    const double away = scene_.now() - game.lastSuspendTime.value_or(scene_.now());
    if (!leaveGym(scene_.now() - putAway_.value_or(scene_.now()))) return;
    // Whatever is closed now may look at the event's time: what its factory made meanwhile counts first.
    game.eventData.eventConnectingState = inEvent(game);
    scene_.tabs->updateMenuButton();
    if (scene_.menu->quitDialog && scene_.menu->quitDialog->shown()) scene_.menu->quitDialog->close();
    const bool late = scene_.rewards->longAway(away);
    scene_.menu->comeBack(late);
    scene_.cloud->closePhoto();
    newDay();
    checkNetwork(away > longAbsence || away < 0);
    scene_.store->resume();
    scene_.timers.workTimer.resume();
    if (waitForServer(std::max(0.0, away))) return;
    catchUp();
    refreshViews();
    scene_.office->comeBack(late);
    if (late) clearAway();
    scene_.events->comeBack(late);
    scene_.cloud->resume(std::max(0.0, away));
    scene_.rewards->checkDailyBank();
    scene_.rewards->welcomeBack(away);
    if (scene_.overlays.collectDialog->visible) scene_.cloud->closeDialog();
    uploadCheck_.after(uploadDelay, [this] { scene_.cloud->autoUpload.check(); });
}

/** What was made in the event factory counts only when the server has told the time. */
bool Lifecycle::waitForServer(Seconds away) {
    Game& game = scene_.game;
    const bool timeKnown = game.networkTimeAvailable && game.networkTimeOffset;
    game.eventData.eventConnectingState = inEvent(game) && !timeKnown;
    if (!game.eventData.eventConnectingState) return false;
    game.eventData.eventPassedTime = away;
    serverAnswers_ = scene_.networkTime->measured.listen([this](bool) { connected(); });
    scene_.eventConnecting();
    return true;
}

void Lifecycle::connected() {
    Game& game = scene_.game;
    const bool waited = std::exchange(game.eventData.eventConnectingState, false);
    const Seconds away = std::exchange(game.eventData.eventPassedTime, 0);
    if (!waited || !inEvent(game)) return;
    catchUp();
    refreshViews();
    scene_.eventConnected(away);
}

/** True when the player is in a factory, now or still. The gym itself goes on by the network's time. */
bool Lifecycle::leaveGym(double away) {
    if (!inGym(scene_.game)) return true;
    const bool shortly = away >= 0 && away <= longAbsence;
    if (shortly) scene_.networkTime->checkTime(true);  // the phone's clock may have been set
    return !shortly && scene_.floor->gymDoor->returnFromGym();
}

void Lifecycle::newDay() {
    Game& game = scene_.game;
    refillDailyQuotas(game, scene_.now());
    countBankDays(game, scene_.now());
    game.eventData.eventPassedTime = 0;
    allowForWrongClock(game, scene_.now());
}

void Lifecycle::checkNetwork(bool longAway) {
    Game& game = scene_.game;
    const bool offline = !game.isApple && !scene_.device.reachability.connected();
    if (offline || longAway) scene_.networkTime->forget();
    if (!game.networkTimeAvailable && needsNetworkTime(game)) scene_.networkTime->checkTime();
}

void Lifecycle::catchUp() {
    applyOfflineProgress(scene_);
    scene_.floor->workLoop->resumeFactoryWork();
    scene_.floor->factorySwitch->refreshFactoryView();
    scene_.floor->reminders->updateTimeCounters();
    scene_.floor->incidents->refresh();
    scene_.floor->incidents->checkResignedWorker();
}

/** The list of all factories comes now. What stayed open would lie over it, or take the back key from it. */
void Lifecycle::clearAway() {
    scene_.store->billShop->hide();
    scene_.collection->close();
    scene_.management->recruitScreen->close();
    scene_.shop->closeCoinRain();
}

void Lifecycle::refreshViews() {
    scene_.management->medalPanel->closeDialog();
    scene_.floor->swipe->slideBackToZero();
    if (!scene_.overlays.giftDialog->visible) scene_.menu->checkEula(false);
    scene_.floor->reminders->enableNotification();
    scene_.tabs->updatePurchaseNotifications();
    scene_.tabs->rest();
}

void Lifecycle::exit() {
    if (!scene_.game.isApple) scene_.game.applicationExitCalled = true;
}

/** Some phones hand the address over before they give the screen back. */
void Lifecycle::open(const std::string& url) {
    if (scene_.game.suspending) {
        openedBy_ = url;
        return;
    }
    followLink(scene_, url);
}
