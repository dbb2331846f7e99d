/*
 * Takes sound calls and stays silent: loadSounds leaves soundsLoaded false, and play ignores what
 * it is given.
 */
#include "production/sounds.h"

#include "scene/scene.h"

// unbuilt

Sounds::Sounds(Scene& scene) : scene_(scene) {
    (void)scene_;
}

void Sounds::loadSounds() {}

void Sounds::play(const stage::SoundRef&) {}

void Sounds::startBackgroundMusic() {}

void Sounds::updateVolumes() {}
