#include "app/cloud_game.h"
#include "app/ties.h"
#include "cloud/cloud.h"
#include "events/events.h"
#include "floor/floor.h"
#include "floor/tutorials.h"
#include "menu/menu.h"

namespace {

constexpr int sloganDelay = 2000;  // milliseconds, after a tester has begun anew

}  // namespace

void Ties::tieMenu() {
    listen(scene_.menu->gameReplaced, [this] {
        scene_.events->forget();
        scene_.cloud->achievements.reset();
        startCloudGame(scene_);
        scene_.floor->tutorials->greet(sloganDelay);
    });
}
