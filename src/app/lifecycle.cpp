/*
 * Saves and halts the game when the phone puts it away, and makes up for the absence on return.
 * suspend() notes the time and saves through keep(); resume() hands the time gone by to the way
 * back and then follows a waiting address. The suspending mark in the game's state ties them
 * together, for open() only stores an address while it is set.
 */
#include "app/lifecycle.h"

#include <utility>

#include "app/link.h"
#include "app/way_back.h"
#include "floor/floor.h"
#include "floor/floor_state.h"
#include "floor/power_ups.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/saver.h"
#include "game/standing.h"
#include "menu/menu.h"
#include "rewards/rewards.h"
#include "scene/scene.h"

namespace {

constexpr int audioDelay = 250;  // milliseconds that a phone needs to have its speaker back

}  // namespace

Lifecycle::Lifecycle(Scene& scene, WayBack& wayBack) : View(scene.stage), scene_(scene), wayBack_(wayBack) {}

bool Lifecycle::playing() const {
    // Tables count from 1, and a worker at the first is the sign that play has begun. Before that
    // suspend() only pauses the sound and saves nothing.
    return scene_.floor->workers[1] != nullptr;
}

void Lifecycle::suspend() {
    stage_.audio.pause();
    if (!playing()) return;
    putAway_ = scene_.now();
    if (!inGym(scene_.game)) {
        for (int i = 1; i <= tablesPerFactory; i++) scene_.floor->workers[i]->pauseWork();
        scene_.timers.workTimer.pause();
    }
    keep();
    scene_.game.suspending = true;
}

void Lifecycle::keep() {
    Game& game = scene_.game;
    scene_.menu->putAway();
    scene_.rewards->putAway();
    if (!inGym(game) && game.currentFactoryWorkStarted) {
        // The state is stored while the factory still works. Power-ups and work are halted after
        // it, and saveNow() comes last so that it follows all these changes.
        storeFactoryState(scene_);
        scene_.floor->powerUps->pausePowerUps();
        scene_.floor->workLoop->stopCurrentFactoryWork();
    }
    scene_.saver->saveNow();
}

void Lifecycle::resume() {
    // However this ends, the player hears the game again.
    audioResumer_.after(audioDelay, [this] { stage_.audio.resume(); });
    scene_.game.suspending = false;
    // Put away at 1000 and back at 1600, the factory makes up for 600 seconds. Without a noted
    // time the absence counts as none.
    if (playing()) wayBack_.take(scene_.now() - putAway_.value_or(scene_.now()));
    if (const auto url = std::exchange(openedBy_, {})) followLink(scene_, *url);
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
