/*
 * Shows a dialog by darkening the back and letting the panel fall, both by tweens that wait for
 * their turn. show() may come again at any time: what still runs on the back and the panel is
 * cancelled first.
 */
#include "scene/small_dialog.h"

#include "scene/scene.h"

namespace {

constexpr double wait = 150;  // before it falls
constexpr double shadeTime = 400;
constexpr double almostNothing = 0.001;  // what isn't there at all takes no touches

// How it settles
constexpr struct {
    double across, down, time;
} squashes[] = {{1.1, 0.9, 150}, {0.98, 1.03, 100}, {1, 1, 100}};

}  // namespace

SmallDialog::SmallDialog(Scene& scene, const Ref<Group>& layer, double fall, double shade, double down)
    : View(scene.stage),
      group(own(layer->group())),
      back(group->box(stage_.actualWidth(), stage_.actualHeight(), stage::black)),
      panel(group->group()),
      scene_(scene),
      fall_(fall),
      shade_(shade),
      restY_(down * scene.layout.scalerY) {
    group->place(stage_.screen().width / 2, stage_.screen().height / 2);
    group->visible = false;
    back->stopTouches();
}

void SmallDialog::show() {
    group->visible = true;
    group->toFront();
    stage_.tweens.cancel(back);
    // With a shade of 1 or more there is no fade: the back keeps the alpha it has.
    if (shade_ < 1) {
        back->alpha = almostNothing;
        tween(back, {.alpha = shade_}, {.time = shadeTime});
    }
    dropIn();
}

void SmallDialog::hide() {
    // Otherwise a hidden panel would go on falling.
    stage_.tweens.cancel(panel);
    group->visible = false;
}

void SmallDialog::dropIn() {
    stage_.tweens.cancel(panel);
    // A squash that was cancelled halfway may have left it out of shape.
    panel->scale(1);
    panel->y = -stage_.actualHeight();
    tween(panel, {.y = restY_}, {.time = fall_, .ease = Ease::inQuad, .delay = wait});
    // Each squash starts where the one before ends. With a fall of 300 they start at 450, 600 and
    // 700, and the buttons answer from 800 on.
    double delay = wait + fall_;
    for (const auto& squash : squashes) {
        const bool last = &squash == std::end(squashes) - 1;
        tween(panel, {.scaleX = squash.across, .scaleY = squash.down},
              {.time = squash.time, .ease = Ease::inQuad, .delay = delay},
              last ? Act([this] { landed_ = true; }) : Act());
        delay += squash.time;
    }
}

void SmallDialog::put(const Ref<Object>& part, Point at, double size) const {
    part->place(at.x * scene_.layout.scaler, at.y * scene_.layout.scalerY);
    part->scaleX = size * scene_.layout.scaler;
    part->scaleY = size * scene_.layout.scalerY;
}

// Only the place is scaled with the screen; `size` goes to the label as it is.
void SmallDialog::write(const Ref<Object>& label, Point at, double size) const {
    label->place(at.x * scene_.layout.scaler, at.y * scene_.layout.scalerY);
    label->scale(size);
}
