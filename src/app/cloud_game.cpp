#include "app/cloud_game.h"

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/incidents.h"
#include "floor/order_board.h"
#include "floor/power_ups.h"
#include "floor/speech_bubble.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/opening.h"
#include "scene/catalogue.h"
#include "scene/network_time.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr int floorTab = 1;

/** Nothing of it is kept: the records are those of another game. */
void clearFloor(Scene& scene) {
    scene.floor->factorySwitch->leaving();
    scene.floor->bossAnim->stopWatching();
    scene.floor->powerUps->pausePowerUps();
    for (Factory& factory : scene.game.factory) factory.startedPowerUp = 0;
    scene.floor->workLoop->stopCurrentFactoryWork();
    scene.floor->incidents->clear();
    scene.floor->tutorials->removeTutorials();
}

/** Other factory sets, other tools, perhaps golden robots. */
void dressAnew(Scene& scene) {
    scene.sheets->setupWorkers();
    scene.sheets->setupToolSprites();
    scene.sheets->setupProductSprites();
    scene.sheets->setupBossSprites();
    scene.floor->backdrop->setWallDecors();
    scene.floor->dressAnew();
}

}  // namespace

void startCloudGame(Scene& scene) {
    Game& game = scene.game;
    clearFloor(scene);
    game.currentFactory = 1;
    game.lastActiveFactory = highestOpenFactory(game);
    dressAnew(scene);
    scene.floor->orderBoard->selectNextProduct(game.currentFactory);
    scene.floor->factorySwitch->enterFactory(game.currentFactory);
    scene.floor->tabSwitch->selectTab(floorTab);
    scene.floor->workLoop->startFactoryWork();
    scene.sounds->startBackgroundMusic();
    scene.networkTime->forget();
    scene.networkTime->checkTime(true);
}
