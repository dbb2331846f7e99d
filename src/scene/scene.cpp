/*
 * Sets up what the screens share and watches the purse, so that whoever changes coins or bills
 * needn't announce it.
 */
#include "scene/scene.h"

#include <utility>

#include "device/device.h"
#include "game/purse.h"
#include "game/saver.h"
#include "scene/catalogue.h"
#include "scene/game_ads.h"
#include "scene/network_time.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"
#include "text/special_font.h"

Scene::Scene(Game& game_, stage::Stage& stage_, device::Device& device_)
    : game(game_),
      stage(stage_),
      device(device_),
      layout(layoutFor(device_.profile)),
      layers{stage_},
      timers(stage_.schedule),
      saver(std::make_unique<Saver>(game_, device_.documents, stage_.schedule, stage_.clock())),
      sounds(std::make_unique<Sounds>(*this)),
      purseWatch_(stage_.acted.listen([this, seen = purseOf(game_)]() mutable {
          // `seen` lives in the listener from one call to the next. Several changes between two
          // calls give one signal, and a sum that went and came back gives none.
          const Purse now = purseOf(game);
          if (now != std::exchange(seen, now)) purseChanged();
      })) {}

// Stands here because the header only declares the classes that the unique_ptrs delete.
Scene::~Scene() = default;

TimeCounter& Scene::counter(Countdown kind) {
    auto& counter = counters[kind];
    if (!counter) counter = std::make_unique<TimeCounter>(*this, nullptr, kind);
    return *counter;
}
