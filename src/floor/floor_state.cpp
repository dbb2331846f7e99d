#include "floor/floor_state.h"

#include <algorithm>
#include <cmath>

#include "floor/floor.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/offline.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/scene.h"

namespace {

constexpr double hair = 1e-6;  // tenths of strokes don't add up to quite a whole

void layPile(Scene& scene, int table) {
    Worker& worker = *scene.floor->workers[table];
    const int drawn = std::min(worker.slot().readyCount, highestPile - 1);
    for (int place = 1; place <= drawn; ++place) {
        int id = worker.slot().readyStack[place];
        if (id == 0) id = scene.game.factory[factoryOnFloor(scene.game)].currentProductId;
        const auto product = scene.floor->workLoop->createProductSprite(table, id);
        const Point there = worker.onPile(place);
        product->place(there.x, there.y);
        worker.addNewReadyProduct(product, id, place);
    }
    worker.readyProductCounter->set(worker.slot().readyCount);
}

void seat(Scene& scene, int table) {
    Worker& worker = *scene.floor->workers[table];
    WorkItem& item = *scene.floor->items[table];
    WorkerStats& slot = worker.slot();
    worker.hideReadyProducts();
    worker.resetWorkerStats();
    item.renew();
    if (employed(slot) && worker.tableFull()) worker.getSleep();
    item.progress = slot.currentItemProgress;
    worker.initReady = employed(slot);
    if (!employed(slot)) return worker.wakeUp();  // who sat there took his sleep with him
    worker.showProgress();
    layPile(scene, table);
}

/** Nobody is there: what it makes is worked out later. */
bool worksUnseen(const Game& game) {
    return inGym(game) || (inEvent(game) && game.eventData.eventConnectingState);
}

}  // namespace

void followFloor(Scene& scene) {
    Game& game = scene.game;
    if (worksUnseen(game)) return;
    for (int table = 1; table <= tablesPerFactory; ++table) {
        WorkerStats& slot = scene.floor->workers[table]->slot();
        if (employed(slot)) slot.currentItemProgress = std::floor(scene.floor->items[table]->progress + hair);
    }
    stampFactory(game, factoryOnFloor(game), scene.now());
}

void storeFactoryState(Scene& scene) {
    Game& game = scene.game;
    if (game.gameLoading || worksUnseen(game) || !scene.floor->workLoop) return;
    for (int table = 1; table <= tablesPerFactory; ++table) {
        Worker& worker = *scene.floor->workers[table];
        if (employed(worker.slot()))
            worker.getStackValue();  // with the product that is on its way to the pile
    }
    game.lastSuspendTime = scene.now();
    followFloor(scene);
}

void applyOfflineProgress(Scene& scene) {
    Game& game = scene.game;
    const int current = factoryOnFloor(game);
    settleFactory(game, current, scene.now());
    for (int table = 1; table <= tablesPerFactory; ++table) seat(scene, table);
    scene.floor->workLoop->refreshFloor();
}
