#include "scene/network_time.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "device/device.h"
#include "game/game.h"
#include "game/publisher.h"
#include "game/server_date.h"
#include "game/standing.h"
#include "scene/scene.h"
#include "scene/time_counter.h"

namespace {

constexpr Seconds eventRefresh = 43200;  // how long the news of an event stay fresh

// Milliseconds until a server that didn't answer is asked again
constexpr int askAgain = 10'000;
constexpr int askAgainSoon = 2000;  // the player waits for it

constexpr Seconds longestAnswer = 30;  // what takes longer was asked before the phone was put away

constexpr int nextFrame = 1;  // millisecond
constexpr Seconds leap = 60;  // of the phone's clock; less doesn't matter

/** Beta builds play alpha events, and ask the players' server for the time. */
std::string serverOf(const Scene& scene) {
    const Game& game = scene.game;
    if (!scene.device.eventServer.empty()) return scene.device.eventServer;
    return std::string(publisher::eventServer(
        game.isBeta && game.eventEnvironment == "alpha" ? "prod" : game.eventEnvironment));
}

}  // namespace

bool needsNetworkTime(const Game& game) {
    return factoriesOpen(game) > 2 || trophiesWon(game) > 0;
}

NetworkTime::NetworkTime(Scene& scene) : View(scene.stage), server(serverOf(scene)), scene_(scene) {
    lookAtClock();
    listen(stage_.wentOn, [this] {
        if (scene_.game.suspending) clockAhead_ = clockAhead();  // who returns asks by himself
    });
}

/** The network may put the phone's clock right while somebody plays. In every frame this comes first, so that
    nothing is reckoned by a wrong time. */
void NetworkTime::lookAtClock() {
    look_.after(nextFrame, [this] { lookAtClock(); });
    const Seconds before = std::exchange(clockAhead_, clockAhead());
    if (std::abs(clockAhead_ - before) <= leap || !needsNetworkTime(scene_.game)) return;
    forget();
    checkTime();
}

/** Of the stage's, which nobody sets. */
Seconds NetworkTime::clockAhead() const {
    return scene_.now() - static_cast<Seconds>(stage_.clock().now()) / 1000;
}

bool NetworkTime::checkTime(bool force) {
    const Game& game = scene_.game;
    if (!force && game.networkTimeAvailable && game.networkTimeOffset) return false;
    if (server.empty()) {
        setAvailable(false);
        return false;
    }
    scene_.device.http.head(
        server + "/index.json",
        whileHere([this, force, question = ++asked_, since = scene_.now()](const device::HttpAnswer& answer) {
            const bool late = std::abs(scene_.now() - since) > longestAnswer;
            answered(late ? device::HttpAnswer{} : answer, force, question == asked_);
        }));
    return true;
}

void NetworkTime::answered(const device::HttpAnswer& answer, bool force, bool last) {
    const auto date = serverDate(answer.header("date"));
    if (!date && !last) return;  // it was asked anew since
    if (date) {
        scene_.game.networkTimeOffset = *date - scene_.now();
        // Who began a training by a wrong clock isn't kept in it for longer than anybody.
        GymData& gym = scene_.game.gymData;
        gym.gymEndTime = std::min(gym.gymEndTime, *date + gym.gymDefaultDuration);
    }
    setAvailable(date.has_value());
    const EventData& event = scene_.game.eventData;
    if (!date) {
        const int pause = event.eventConnectingState ? askAgainSoon : askAgain;
        if (needsNetworkTime(scene_.game)) again_.after(pause, [this] { checkTime(); });
        return;
    }
    measured(force || !event.remoteEventIdReceived || *date - event.lastEventRefreshTime > eventRefresh);
    scene_.counter(Countdown::event).resetTimer();
}

void NetworkTime::watch() {
    const auto told = whileHere([this](bool connected) { networkIs(connected); });
    if (scene_.game.isApple)
        scene_.device.reachability.watch(told);
    else
        scene_.device.reachability.check(told);
}

void NetworkTime::networkIs(bool connected) {
    const Game& game = scene_.game;
    // An Apple phone tells only that there is a network; what time it is must still be asked.
    if (game.networkTimeAvailable != connected && (!connected || !game.isApple)) setAvailable(connected);
    if (needsNetworkTime(game)) checkTime();
}

void NetworkTime::forget() {
    scene_.game.networkTimeOffset.reset();
    setAvailable(false);
}

void NetworkTime::setAvailable(bool available) {
    scene_.game.networkTimeAvailable = available;
    changed();
}
