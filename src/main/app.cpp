/*
 * Owns the whole game and passes the platform's calls on. The constructor builds a chain in which
 * each part works on the ones before it, and afterwards suspend, resume, exit and opened links go
 * to the lifecycle, the back key to its own handler.
 */
#include "main/app.h"

#include <iostream>

#include "device/device.h"
#include "main/back_key.h"
#include "main/debug.h"
#include "main/lifecycle.h"
#include "main/new_game.h"
#include "main/publisher.h"
#include "main/start_up.h"
#include "scene/scene.h"

namespace {

// The insets are of interest only where the system's bars lie over the picture, so other phones
// get just the headline.
void greetTesters(const Game& game, const device::Profile& phone) {
    const auto tell = [&game](const std::string& text) { debugPrint(game, text, std::clog); };
    tell("*** *** *** *** *** ALPHA/BETA BUILD *** *** *** *** ***");
    if (!phone.barsLieOver()) return;
    tell("topInset: " + stage::numberText(phone.insets.top));
    tell("leftInset: " + stage::numberText(phone.insets.left));
    tell("rightInset: " + stage::numberText(phone.insets.right));
    tell("androidBottomInset: " + stage::numberText(phone.insets.bottom));
}

}  // namespace

// Members are initialised in the order the class declares them, not in the order written here, so
// game_, scene_ and lifecycle_ must be declared before what dereferences them.
App::App(stage::Stage& stage, device::Device& device)
    : game_(std::make_unique<Game>(newGame(device.profile, publisher::beta))),
      scene_(std::make_unique<Scene>(*game_, stage, device)),
      startUp_(std::make_unique<StartUp>(*scene_)),
      lifecycle_(std::make_unique<Lifecycle>(*scene_)),
      backKey_(std::make_unique<BackKey>(*scene_, *lifecycle_)) {
    greetTesters(*game_, device.profile);
}

App::~App() = default;

void App::suspend() {
    lifecycle_->suspend();
}

void App::resume() {
    lifecycle_->resume();
}

void App::back() {
    backKey_->pressed();
}

void App::exit() {
    lifecycle_->exit();
}

void App::open(const std::string& url) {
    lifecycle_->open(url);
}
