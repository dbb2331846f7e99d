/*
 * Keeps the scene; checkTime() answers false and watch() returns at once.
 */
#include "main/network_time.h"

#include "scene/scene.h"

// unbuilt

NetworkTime::NetworkTime(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

bool NetworkTime::checkTime(bool) {
    return {};
}

void NetworkTime::watch() {}
