#include "floor/bubble_wrap.h"

#include "scene/scene.h"

// unbuilt

BubbleWrap::BubbleWrap(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

bool BubbleWrap::enable() {
    return {};
}

void BubbleWrap::disable() {}

void BubbleWrap::destroy() {}

void BubbleWrap::breakAllBubbles() {}
