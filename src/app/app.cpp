#include "app/app.h"

#include <iostream>

#include "app/back_key.h"
#include "app/lifecycle.h"
#include "app/rooms.h"
#include "app/start_up.h"
#include "device/device.h"
#include "game/debug.h"
#include "game/new_game.h"
#include "game/publisher.h"
#include "scene/scene.h"

namespace {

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

App::App(stage::Stage& stage, device::Device& device)
    : game_(std::make_unique<Game>(newGame(device.profile, publisher::beta))),
      scene_(std::make_unique<Scene>(*game_, stage, device)),
      rooms_(std::make_unique<Rooms>(*scene_)),
      startUp_(std::make_unique<StartUp>(*scene_, *rooms_)),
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

bool App::closeTopmost() {
    return backKey_->closeTopmost();
}

void App::exit() {
    lifecycle_->exit();
}

void App::open(const std::string& url) {
    lifecycle_->open(url);
}
