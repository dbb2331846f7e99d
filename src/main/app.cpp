#include "main/app.h"

#include "device/device.h"
#include "main/back_key.h"
#include "main/lifecycle.h"
#include "main/new_game.h"
#include "main/start_up.h"
#include "scene/scene.h"

App::App(stage::Stage& stage, device::Device& device)
    : game_(std::make_unique<Game>(newGame(device.profile))),
      scene_(std::make_unique<Scene>(*game_, stage, device)),
      startUp_(std::make_unique<StartUp>(*scene_)),
      lifecycle_(std::make_unique<Lifecycle>(*scene_)),
      backKey_(std::make_unique<BackKey>(*scene_, *lifecycle_)) {}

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
