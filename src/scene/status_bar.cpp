#include "scene/status_bar.h"

#include "scene/scene.h"

// unbuilt

StatusBar::StatusBar(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void StatusBar::updateMoneyCount(bool) {}

void StatusBar::updateProgressBar() {}

void StatusBar::animateProgressBarLevelUp(bool) {}

void StatusBar::stopProgressBarGlow() {}

void StatusBar::updateIconVisibility(bool) {}

void StatusBar::setupFactoryButton() {}

void StatusBar::changeTheme() {}

bool StatusBar::powerUpShown() const {
    return {};
}

void StatusBar::showPowerUp(double, int) {}

void StatusBar::hidePowerUp() {}

void StatusBar::startGlow() {}

void StatusBar::stopGlow() {}
