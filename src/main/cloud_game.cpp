/*
 * Puts the floor in order after another game's records have been taken over from the cloud. It
 * works in three steps that must keep their order: stop and remove what belongs to the old game,
 * dress the floor from the new records, then enter the first factory and start work again.
 */
#include "main/cloud_game.h"

#include "floor/boss_anim.h"
#include "floor/bubble_wrap.h"
#include "floor/envelope.h"
#include "floor/ice_block.h"
#include "floor/incidents.h"
#include "floor/worker.h"
#include "main/game.h"
#include "main/network_time.h"
#include "main/opening.h"
#include "production/factory_switch.h"
#include "production/order_board.h"
#include "production/power_ups.h"
#include "production/sounds.h"
#include "production/tab_switch.h"
#include "production/tutorials.h"
#include "production/work_loop.h"
#include "scene/backdrop.h"
#include "scene/boss.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/speech_bubble.h"

namespace {

constexpr int floorTab = 1;

/** Nothing of it is kept: the records are those of another game. */
void clearFloor(Scene& scene) {
    scene.factorySwitch->leaving();
    scene.bossAnim->stopWatching();
    scene.powerUps->pausePowerUps();
    // Goes through all factories, not just the one on view, so no start time is left over in a
    // factory the player enters later.
    for (Factory& factory : scene.game.factory) factory.startedPowerUp = 0;
    scene.workLoop->stopCurrentFactoryWork();
    scene.incidents->bubbleWrap.reset();
    scene.incidents->iceBlock.reset();
    scene.incidents->envelope.reset();
    scene.tutorials->removeTutorials();
}

/** Other factory sets, other tools, perhaps golden robots. */
void dressAnew(Scene& scene) {
    scene.sheets->setupWorkers();
    scene.sheets->setupToolSprites();
    scene.sheets->setupProductSprites();
    scene.sheets->setupBossSprites();
    scene.backdrop->setWallDecors();
    scene.boss->setupBossSprites();
    scene.orderBoard->createOrderBoardProduct();
    scene.speechBubble->setupSpeechBubbleSprites();
    // Tables count from 1 up to and including tablesPerFactory.
    for (int table = 1; table <= tablesPerFactory; ++table) {
        scene.workers[table]->updateSprites();
        scene.workers[table]->updateToolSprite();
        scene.workLoop->createWorkItem(table);
    }
}

}  // namespace

// Expects the new records to be in scene.game already. currentFactory is set before anything is
// dressed, and work starts only when sprites, product, factory and tab are settled.
void startCloudGame(Scene& scene) {
    Game& game = scene.game;
    clearFloor(scene);
    game.currentFactory = 1;
    // The player lands in factory 1, while lastActiveFactory points to the highest one open in the
    // new records.
    game.lastActiveFactory = highestOpenFactory(game);
    dressAnew(scene);
    scene.orderBoard->selectNextProduct(game.currentFactory);
    scene.factorySwitch->enterFactory(game.currentFactory);
    scene.tabSwitch->selectTab(floorTab);
    scene.workLoop->startFactoryWork();
    scene.sounds->startBackgroundMusic();
    scene.networkTime->forget();
    scene.networkTime->checkTime(true);
}
