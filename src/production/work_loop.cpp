#include "production/work_loop.h"

#include "scene/scene.h"

// unbuilt

WorkItem::WorkItem(Scene& scene, int index_, int) : View(scene.stage), index(index_), scene_(scene) {
    (void)scene_;
}

WorkLoop::WorkLoop(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void WorkLoop::startFactoryWork() {}

void WorkLoop::resumeFactoryWork() {}

void WorkLoop::stopCurrentFactoryWork() {}

bool WorkLoop::advanceWork(bool) {
    return {};
}

bool WorkLoop::pickUpMaterial(int) {
    return {};
}

void WorkLoop::rebuildWorkers() {}

void WorkLoop::createWorkItem(int, int) {}

Ref<Sprite> WorkLoop::createProductSprite(int, int) {
    return {};
}

void WorkLoop::refreshFloor() {}

void WorkLoop::workersShopLayout() {}
