/*
 * Puts the first factory on screen after the records have changed. Incidents and tutorials are
 * cleared, the sheets and the floor are dressed anew, and then the factory is entered and its work
 * begun.
 */
#include "app/fresh_floor.h"

#include "floor/backdrop.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/incidents.h"
#include "floor/order_board.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/work_loop.h"
#include "game/game.h"
#include "management/management.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/tabs.h"

namespace {

/** Other factory sets, other tools, perhaps golden robots. */
void dressAnew(Scene& scene) {
    // The sheets come first, and the floor and the management screen are dressed after them.
    scene.sheets->setupWorkers();
    scene.sheets->setupToolSprites();
    scene.sheets->setupProductSprites();
    scene.sheets->setupBossSprites();
    scene.floor->backdrop->setWallDecors();
    scene.floor->dressAnew();
    scene.management->updateSprites();
}

}  // namespace

void showFreshFloor(Scene& scene) {
    scene.floor->incidents->clear();
    scene.floor->tutorials->removeTutorials();
    // The order board and the factory switch below are handed this number.
    scene.game.currentFactory = 1;
    dressAnew(scene);
    scene.floor->orderBoard->selectNextProduct(scene.game.currentFactory);
    scene.floor->factorySwitch->enterFactory(scene.game.currentFactory);
    scene.floor->tabSwitch->selectTab(floorTab);
    // Work starts last, when the factory has been entered and its tab chosen.
    scene.floor->workLoop->startFactoryWork();
}
