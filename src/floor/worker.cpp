#include "floor/worker.h"

#include "scene/scene.h"

// unbuilt

Worker::Worker(Scene& scene, int index) : View(scene.stage), id(index), scene_(scene) {
    (void)scene_;
}

void Worker::resetWorkerStats() {}

void Worker::updateXpBonus() {}

void Worker::changeWorker() {}

void Worker::updateSprites() {}

void Worker::enableEotd() {}

void Worker::disableEotd() {}

void Worker::updateAnimSpeed() {}

void Worker::work() {}

void Worker::stopWork() {}

void Worker::pauseWork() {}

void Worker::resumeWork() {}

void Worker::speedUp() {}

void Worker::resetWorkAnimation() {}

void Worker::animateMusicHead() {}

void Worker::finalizeWork() {}

double Worker::getStackValue() {
    return {};
}

void Worker::removeReadyProducts(bool, bool) {}

void Worker::updateAnimation() {}

void Worker::updateToolSprite() {}

void Worker::getSleep() {}

void Worker::wakeUp() {}

void Worker::enableSleepAnim() {}

void Worker::animateFrozenWorker() {}

void Worker::waitingStance() {}

void Worker::eventCompletedStance() {}

void Worker::show(bool) {}
