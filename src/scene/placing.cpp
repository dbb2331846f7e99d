/*
 * Keeps only a reference to the scene's layout, which must outlive it.
 */
#include "scene/placing.h"

#include "scene/scene.h"

Placing::Placing(const Scene& scene) : layout_(scene.layout) {}
