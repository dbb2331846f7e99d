/*
 * Keeps the scene by reference; the theme and decoration functions have empty bodies.
 */
#include "scene/backdrop.h"

#include "scene/scene.h"

// unbuilt

Backdrop::Backdrop(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void Backdrop::setupDecorations() {}

void Backdrop::changeTheme() {}

void setWallDecors(Game&, const Layout&) {}
