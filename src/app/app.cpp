#include "app/app.h"

#include <iostream>

#include "app/back_key.h"
#include "app/lifecycle.h"
#include "app/rooms.h"
#include "app/start_up.h"
#include "app/way_back.h"
#include "device/device.h"
#include "game/debug.h"
#include "game/new_game.h"
#include "game/publisher.h"
#include "game/saver.h"
#include "scene/scene.h"
#include "stage/stage.h"

namespace {

constexpr int nextFrame = 1;  // millisecond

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
    : stage_(stage),
      device_(device),
      game_(std::make_unique<Game>(newGame(device.profile, publisher::beta))),
      replacement_(stage.schedule) {
    build();
    startUp_->launch();
    greetTesters(*game_, device.profile);
}

App::~App() = default;

void App::build() {
    scene_ = std::make_unique<Scene>(*game_, stage_, device_);
    rooms_ = std::make_unique<Rooms>(*scene_);
    wayBack_ = std::make_unique<WayBack>(*scene_);
    startUp_ = std::make_unique<StartUp>(*scene_, *rooms_, *wayBack_);
    lifecycle_ = std::make_unique<Lifecycle>(*scene_, *wayBack_);
    backKey_ = std::make_unique<BackKey>(*scene_, *lifecycle_);
    // Whoever brings the other game is still at work, and ends with the rest.
    heard_ = scene_->gameReplaced.listen([this](const Game& other, const Scene::Then& then) {
        replacement_.after(nextFrame, [this, other, then] { replace(other, then); });
    });
}

/** Nothing that shows the old game, remembers something of it or waits for an answer outlives it. The saver
    stays: it knows what is wrong with the files. */
void App::replace(const Game& other, const Scene::Then& then) {
    stage_.cancelTouches();
    stage_.audio.stop(0);
    backKey_.reset();
    lifecycle_.reset();
    startUp_.reset();
    wayBack_.reset();
    rooms_.reset();
    auto saver = std::move(scene_->saver);
    scene_.reset();
    stage_.clear();

    *game_ = other;
    build();
    scene_->saver = std::move(saver);
    startUp_->goOn();
    scene_->saver->saveOther();  // before anything else can happen to it
    if (then) then(*scene_);
    stage_.audio.resume();  // it may have come from another app, which had the speaker
}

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
