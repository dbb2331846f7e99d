/*
 * Keeps the scene by reference; the methods for face, finger bump, sleep, dressing and toy have
 * empty bodies.
 */
#include "scene/boss.h"

#include "scene/scene.h"

// unbuilt

Boss::Boss(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void Boss::showFace(std::string_view) {}

void Boss::fingerBumpAnim(bool) {}

void Boss::enableSleepAnim() {}

void Boss::wakeUp() {}

void Boss::changeBoss(int) {}

void Boss::setupBossSprites() {}

void Boss::animateToy(ToyMotion) {}

void Boss::stopAnimatingToy() {}
