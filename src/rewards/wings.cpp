/*
 * Swings two wings in mirror image: the end of the right wing's stroke starts the opposite one for
 * both, until fold() cancels the tweens and hides them.
 */
#include "rewards/wings.h"

namespace {

constexpr double angle = 15;

}  // namespace

void Wings::beat(double time) {
    left->visible = right->visible = true;
    stroke(time, true);
}

void Wings::stroke(double time, bool down) {
    const double turn = down ? -angle : angle;
    const Pace pace{.time = time, .ease = Ease::inOutQuad};
    strokes_[0] = tween(left, {.rotation = turn}, pace);
    strokes_[1] = tween(right, {.rotation = -turn}, pace, [this, time, down] { stroke(time, !down); });
}

void Wings::fold() {
    for (Tween& running : strokes_) running.cancel();
    left->visible = right->visible = false;
}
