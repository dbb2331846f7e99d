/*
 * Shows a hand whose fingertip, not its middle, is put on the spot to tap. A caller places it with
 * pointAt and makes it visible with show, then either steps the finger itself with beat or lets
 * tap play the looping frames. Hand and ring are scaled alike by the layout, and hide takes both
 * away.
 */
#include "floor/pointing_hand.h"

#include "scene/catalogue.h"
#include "scene/scene.h"

namespace {

constexpr Point tip{-22, -40};  // seen from the hand's middle
constexpr double ringSize = 0.7;
constexpr double ringSpread = 1.2;

}  // namespace

PointingHand::PointingHand(Scene& scene, const Ref<Group>& layer)
    : View(scene.stage),
      ring(own(layer->picture("graphics/brontell_tap_ring_01.png"))),
      hand(own(layer->sprite(scene.sheets->tutorialHand, "1"))),
      scene_(scene) {
    hand->scaleX = scene.layout.scaler;
    hand->scaleY = scene.layout.scalerY;
    hide();
}

void PointingHand::pointAt(Point place, double angle) {
    // The tip is turned and scaled as the hand will be, then subtracted. At scale 1 and angle 0
    // the hand's middle lands 22 right of and 40 below the place.
    const auto fromMiddle = stage::Transform::of({}, hand->scaleX, hand->scaleY, angle)(tip);
    hand->place(place.x - fromMiddle.x, place.y - fromMiddle.y);
    hand->rotation = angle;
    ring->place(place.x, place.y);
}

void PointingHand::beat(double spreads) {
    touching_ = !touching_;
    hand->show(touching_ ? "2" : "1");
    // Only the touching half goes on to the ring, so it spreads on every second call, beginning
    // with the first.
    if (!touching_) return;
    stage_.tweens.cancel(ring);
    // A hidden hand spreads no visible ring.
    ring->visible = hand->visible;
    ring->alpha = 1;
    ring->scaleX = ringSize * scene_.layout.scaler;
    ring->scaleY = ringSize * scene_.layout.scalerY;
    tween(ring,
          {.scaleX = ringSpread * scene_.layout.scaler,
           .scaleY = ringSpread * scene_.layout.scalerY,
           .alpha = 0},
          {.time = spreads, .ease = Ease::outQuad});
}

void PointingHand::tap() {
    ring->visible = false;
    if (hand->name() != "anim") hand->show("anim");
    hand->play();
}

void PointingHand::show() {
    // A fadeOut still under way would otherwise go on lowering the alpha set here.
    stage_.tweens.cancel(hand);
    hand->visible = true;
    hand->alpha = 1;
}

void PointingHand::hide() {
    stage_.tweens.cancel(hand);
    hand->visible = ring->visible = false;
}

void PointingHand::fadeOut(double time) {
    ring->visible = false;
    stage_.tweens.cancel(hand);
    tween(hand, {.alpha = 0}, {.time = time, .ease = Ease::outQuad}, [this] { hide(); });
}
