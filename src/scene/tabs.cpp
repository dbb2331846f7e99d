#include "scene/tabs.h"

#include "scene/scene.h"

// unbuilt

Tabs::Tabs(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void Tabs::show(int) {}

void Tabs::resetTouchListeners() {}

void Tabs::updateRoundCompleteNotification() {}

void Tabs::updateMenuButton() {}

void Tabs::updatePurchaseNotifications() {}

void Tabs::setupFactoryIconSprites() {}

void Tabs::bringNavigationToFront() {}

void Tabs::rest() {}
