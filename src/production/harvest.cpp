/*
 * harvestProducts ignores its type and the doubling and pays nothing.
 */
#include "production/harvest.h"

#include "scene/scene.h"

// unbuilt

Harvest::Harvest(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void Harvest::harvestProducts(HarvestType, bool) {}
