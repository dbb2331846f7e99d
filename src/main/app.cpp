#include "main/app.h"

#include "device/device.h"
#include "main/new_game.h"
#include "main/start_up.h"
#include "scene/scene.h"

App::App(stage::Stage& stage, device::Device& device)
    : game_(std::make_unique<Game>(newGame(device.profile))),
      scene_(std::make_unique<Scene>(*game_, stage, device)),
      startUp_(std::make_unique<StartUp>(*scene_)) {}

App::~App() = default;

void App::suspend() {}

void App::resume() {}

void App::back() {}

void App::exit() {}

void App::open(const std::string&) {}
