/*
 * Takes taps without acting on them: the three methods with an answer ignore their arguments and
 * return false, the others change nothing.
 */
#include "production/floor_tap.h"

#include "scene/scene.h"

// unbuilt

FloorTap::FloorTap(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

bool FloorTap::onFloorTap(const FloorTouch&) {
    return {};
}

bool FloorTap::onMotivatorTouch(const Touch&) {
    return {};
}

bool FloorTap::showTapFeedback(double, bool, bool, bool) {
    return {};
}

void FloorTap::endClickingMode() {}

void FloorTap::startClickingMode(std::int64_t) {}

void FloorTap::onBillCollected(std::string_view, double) {}
