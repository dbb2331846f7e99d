#include "app/way_back.h"

#include <algorithm>

#include "app/screens.h"
#include "cloud/cloud.h"
#include "device/device.h"
#include "events/event_guide.h"
#include "events/events.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/floor_state.h"
#include "floor/gym_door.h"
#include "floor/incidents.h"
#include "floor/reminders.h"
#include "floor/swipe.h"
#include "floor/work_loop.h"
#include "game/countdowns.h"
#include "game/daily.h"
#include "game/standing.h"
#include "menu/menu.h"
#include "rewards/rewards.h"
#include "scene/network_time.h"
#include "scene/scene.h"
#include "store/store.h"

namespace {

constexpr Seconds longAbsence = 600;  // after which the network time isn't trusted, and the gym is left
constexpr int uploadDelay = 5000;     // milliseconds until the copy in the player's account is looked at

}  // namespace

WayBack::WayBack(Scene& scene) : View(scene.stage), scene_(scene) {
    listen(scene.events->serverSilent, [this] { goOn(Server::silent); });
}

void WayBack::take(Seconds pocketed) {
    Game& game = scene_.game;
    if (staysInGym(pocketed)) return tellTime(pocketed);
    away_ = scene_.now() - game.lastSuspendTime.value_or(scene_.now());
    // Until it has caught up, nothing that happens here ends the event.
    game.eventData.eventConnectingState = inEvent(game);
    checkNetwork();
    tellTime(pocketed);
    closeScreens(scene_, Waits::never);
    scene_.events->guide->comeBack();
    scene_.store->resume();
    scene_.timers.workTimer.resume();
    if (!waitsForServer()) goOn(Server::notNeeded);
}

/** The training goes on by the network's time. The phone's clock may have been set. */
bool WayBack::staysInGym(Seconds pocketed) {
    if (!inGym(scene_.game)) return false;
    const bool stays = pocketed >= 0 && pocketed <= longAbsence;
    if (stays)
        scene_.networkTime->checkTime(true);
    else
        scene_.networkTime->forget();
    return stays || !scene_.floor->gymDoor->returnFromGym();
}

/** Perhaps it is another day. */
void WayBack::tellTime(Seconds pocketed) {
    beginDay(scene_.game, scene_.now() - pocketed, scene_.now());
    countBankDays(scene_.game, scene_.now());
    allowForWrongClock(scene_.game, scene_.now());
}

/** First of all: whatever looks at the time may end something by it. */
void WayBack::checkNetwork() {
    const Game& game = scene_.game;
    const bool offline = !game.isApple && !scene_.device.reachability.connected();
    if (offline || away_ > longAbsence || away_ < 0) scene_.networkTime->forget();
    if (!game.networkTimeAvailable && needsNetworkTime(game)) scene_.networkTime->checkTime();
}

/** What was made in the event's factory counts by the server's time. */
bool WayBack::waitsForServer() {
    if (!inEvent(scene_.game) || timeKnown(scene_.game)) return false;
    serverAnswers_ = scene_.networkTime->measured.listen([this](bool) { goOn(Server::answered); });
    scene_.events->connect();
    return true;
}

void WayBack::goOn(Server server) {
    EventData& event = scene_.game.eventData;
    if (server != Server::notNeeded && !event.eventConnectingState) return;
    // What was made there waits, but only for who leaves while it connects.
    if (server == Server::silent) scene_.events->backToFactories();
    event.eventConnectingState = false;
    catchUp();
    tidyUp();
    tellNews(away_, server);
    scene_.cloud->resume(std::max(0.0, away_));
    uploadCheck_.after(uploadDelay, [this] { scene_.cloud->autoUpload.check(); });
}

/** What was made unseen. */
void WayBack::catchUp() {
    applyOfflineProgress(scene_);
    scene_.floor->workLoop->resumeFactoryWork();
    scene_.floor->factorySwitch->refreshFactoryView();
    scene_.floor->reminders->updateTimeCounters();
    scene_.menu->setReminders();
    scene_.floor->incidents->refresh();
    scene_.floor->incidents->checkResignedWorker();
}

/** Whatever moved when he left has come to rest. */
void WayBack::tidyUp() {
    scene_.floor->swipe->slideBackToZero();
    if (!scene_.overlays.giftDialog->visible) scene_.menu->checkEula(false);
}

/** After some minutes all factories tell what they have made, and he is in his own. Whoever has waited for
   the event's server is told of the event, or nothing. */
void WayBack::tellNews(Seconds away, Server server) {
    const bool late = scene_.rewards->longAway(away);
    if (late) closeScreens(scene_, Waits::tillNews);
    if (server == Server::answered)
        scene_.events->tellNews(away);
    else if (late && inEvent(scene_.game))
        scene_.events->backToFactories();
    scene_.rewards->checkDailyBank();
    if (server == Server::notNeeded) scene_.rewards->welcomeBack(away);
}
