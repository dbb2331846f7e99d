/*
 * Keeps the scene and answers each call without touching it: changeFactory ignores its argument
 * and returns false, the others do nothing.
 */
#include "production/factory_switch.h"

#include "scene/scene.h"

// unbuilt

FactorySwitch::FactorySwitch(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

bool FactorySwitch::changeFactory(const ChangeFactory&) {
    return {};
}

void FactorySwitch::refreshFactoryView() {}

void FactorySwitch::changeFactoryTextures() {}

void FactorySwitch::updateFactoryMultiplier() {}

void FactorySwitch::updateBossSleep() {}
