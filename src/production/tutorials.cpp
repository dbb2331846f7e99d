/*
 * Shows and removes nothing: each method returns at once, checkEula whatever its two flags say,
 * and hand is not set here.
 */
#include "production/tutorials.h"

#include "scene/scene.h"

// unbuilt

Tutorials::Tutorials(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void Tutorials::showTutorial() {}

void Tutorials::showSwipeTutorial() {}

void Tutorials::removeTutorials() {}

void Tutorials::showAutoClickerTutorial() {}

void Tutorials::removeAutoClickerTutorial() {}

void Tutorials::showStartLogo() {}

void Tutorials::checkEula(bool, bool) {}
