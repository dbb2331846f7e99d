#include "floor/ice_block.h"

#include "scene/scene.h"

// unbuilt

IceBlock::IceBlock(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

bool IceBlock::enable() {
    return {};
}

void IceBlock::disable() {}

void IceBlock::destroy() {}

void IceBlock::breakAllIce() {}
