// A worker whom something keeps from his work: bubble wrap over him and his table, or a block of ice.
#include "floor/floor.h"
#include "floor/work_item.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/work.h"
#include "scene/scene.h"

void Worker::pack() {
    wakeUp();
    pauseWork();
    waitingStance();
    showProgress();
}

void Worker::freeze() {
    pauseWork();
    showTable(false);
    pinRosette(true);
    animateFrozenWorker();
}

void Worker::release() {
    frozen = animPaused = false;
    nextGlance_.cancel();
    showTable(true);
    pinRosette(false);
    updateAnimation();
    updateWorkFace();
    resumeWork();
}

/** His table with all that's on it, and his hands */
void Worker::showTable(bool shown) {
    workbench->visible = progressBall->visible = shown;
    const bool present = shown && group->visible;
    leftHand->visible = rightHand->visible = present;
    scene_.floor->items[id]->material->visible = present && !productSwipeAnimation;
    readyProductCounter->visible = present && slot().readyCount >= highestPile;
    newProduct_.sprite->visible = shown;
    for (const auto& product : readyProducts_) product->visible = shown;
}
