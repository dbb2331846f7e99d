/*
 * Turns the middle of the screen into the parent's own coordinates first, so that the black box is
 * centred on the screen wherever the parent stands.
 */
#include "scene/shade.h"

Ref<Box> shadeIn(const Ref<Group>& parent, double alpha) {
    const stage::Stage& stage = *parent->stage();
    const Point middle = parent->fromScreen({stage.screen().width / 2, stage.screen().height / 2});
    const auto shade = parent->box(stage.actualWidth(), stage.actualHeight(), stage::black);
    shade->place(middle.x, middle.y);
    shade->alpha = alpha;
    shade->touchable = true;
    shade->stopTouches();
    return shade;
}
