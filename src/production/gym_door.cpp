/*
 * Entering does nothing, and both changeToGym and returnFromGym answer false without moving
 * anybody.
 */
#include "production/gym_door.h"

#include "scene/scene.h"

// unbuilt

GymDoor::GymDoor(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void GymDoor::enterGym() {}

bool GymDoor::changeToGym(const ChangeFactory&) {
    return {};
}

bool GymDoor::returnFromGym() {
    return {};
}
