/*
 * selectTab ignores the tab and the quiet flag and slides nothing.
 */
#include "production/tab_switch.h"

#include "scene/scene.h"

// unbuilt

TabSwitch::TabSwitch(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void TabSwitch::selectTab(int, bool) {}
