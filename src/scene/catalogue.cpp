#include "scene/catalogue.h"

#include "scene/scene.h"

// unbuilt

Catalogue::Catalogue(Scene& scene) : scene_(scene) {
    (void)scene_;
}

void Catalogue::setupWorkers() {}

void Catalogue::setupProductSprites() {}

void Catalogue::setupBossSprites() {}

void Catalogue::setupToolSprites() {}
