#include "scene/lift.h"

Lift::Lift(const Ref<Object>& what, const Ref<Group>& to)
    : light(to->group()), place_(what->parent()->group()) {
    what->parent()->insert(place_, what->parent()->indexOf(what));
    const Point origin = to->fromScreen(what->parent()->toScreen({}));
    light->place(origin.x, origin.y);
    light->insert(what);
}

/** Lifted once more, only the place that is kept for it stands here: that goes back. */
Lift::~Lift() {
    const Ref<Group> home = place_->parent();
    if (home) home->insert(light->child(1), home->indexOf(place_));
    place_.remove();
    light.remove();
}
