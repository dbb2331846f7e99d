#include "production/power_ups.h"

#include "scene/scene.h"

// unbuilt

PowerUps::PowerUps(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void PowerUps::createPowerUpItems() {}

void PowerUps::startPowerUp(PowerUp, int) {}

bool PowerUps::endPowerUp(PowerUp) {
    return {};
}

void PowerUps::updatePowerupLevelBonus(PowerUp) {}

void PowerUps::showPowerUpBar() {}

void PowerUps::hidePowerUpBar() {}

void PowerUps::pausePowerUps() {}

void PowerUps::resumePowerUps(bool) {}
