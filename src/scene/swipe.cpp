/*
 * Takes no touch: floorSwipeTouch() answers false, and slideBackToZero() does nothing.
 */
#include "scene/swipe.h"

#include "scene/scene.h"

// unbuilt

Swipe::Swipe(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

bool Swipe::floorSwipeTouch(const Touch&) {
    return {};
}

void Swipe::slideBackToZero() {}
