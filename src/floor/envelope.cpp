#include "floor/envelope.h"

#include "scene/scene.h"

// unbuilt

Envelope::Envelope(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}
