/*
 * Carries an open scene over to a game whose state is already in place. What the floor, the
 * rewards and the status bar hold of the former game goes first, then the records are reset and
 * opened, and the first factory is shown from them. Reminders, offers, sounds and network time
 * follow once the floor stands.
 */
#include "app/cloud_game.h"

#include "app/fresh_floor.h"
#include "floor/boss_anim.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/power_ups.h"
#include "floor/reminders.h"
#include "floor/tutorials.h"
#include "floor/work_loop.h"
#include "game/game.h"
#include "game/new_round.h"
#include "game/opening.h"
#include "rewards/rewards.h"
#include "scene/network_time.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "store/offers.h"
#include "store/store.h"

namespace {

/** Nothing of it is kept: the records are those of another game. */
void clearFloor(Scene& scene) {
    scene.floor->factorySwitch->leaving();
    scene.floor->bossAnim->stopWatching();
    scene.floor->powerUps->startAnew();
    // The old work stops here because showFreshFloor() starts work again at its end.
    scene.floor->workLoop->stopCurrentFactoryWork();
    scene.rewards->startAnew();
    scene.statusBar->startAnew();
}

}  // namespace

void startCloudGame(Scene& scene) {
    clearFloor(scene);
    // Both calls change the records, so they come before the floor is built.
    resetUniverse(scene.game, scene.now());
    openGame(scene.game);
    showFreshFloor(scene);
    scene.floor->tutorials->removeAutoClickerTutorial();  // whoever owns one knows it
    scene.floor->reminders->updateTimeCounters();
    scene.floor->reminders->enableNotification();
    scene.store->offers->checkOfferAvailability();
    scene.sounds->startAnew();
    scene.networkTime->forget();
    scene.networkTime->checkTime(true);
}
