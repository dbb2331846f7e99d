/*
 * Both methods return at once, with no notification set and no countdown changed.
 */
#include "production/reminders.h"

#include "scene/scene.h"

// unbuilt

Reminders::Reminders(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void Reminders::enableNotification() {}

void Reminders::updateTimeCounters() {}
