/*
 * Neither method reads its factory or changes a level; both return at once.
 */
#include "production/levels.h"

#include "scene/scene.h"

// unbuilt

Levels::Levels(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void Levels::checkLevelUp(int, bool) {}

void Levels::upgradeFactoryNow(int) {}
