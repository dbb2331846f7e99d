#include "scene/small_dialog.h"

#include "scene/scene.h"

namespace {

constexpr double wait = 150;  // before it falls

// How it settles
constexpr struct {
    double across, down, time;
} squashes[] = {{1.1, 0.9, 150}, {0.98, 1.03, 100}, {1, 1, 100}};

}  // namespace

SmallDialog::SmallDialog(Scene& scene, double fall)
    : View(scene.stage),
      group(scene.stage.root()->group()),
      back(group->box(stage_.actualWidth(), stage_.actualHeight(), stage::black)),
      panel(group->group()),
      scene_(scene),
      fall_(fall) {
    group->place(stage_.screen().width / 2, stage_.screen().height / 2);
    group->visible = false;
    group->onTop = true;
    onTouch(back, [](const Touch&) { return true; });
}

SmallDialog::~SmallDialog() {
    group.remove();
}

void SmallDialog::show() {
    group->visible = true;
    group->toFront();
    dropIn();
}

void SmallDialog::hide() {
    stage_.tweens.cancel(panel);
    group->visible = false;
}

void SmallDialog::dropIn() {
    stage_.tweens.cancel(panel);
    panel->scale(1);
    panel->y = -stage_.actualHeight();
    tween(panel, {.y = 0}, {.time = fall_, .ease = Ease::inQuad, .delay = wait});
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

void SmallDialog::write(const Ref<Object>& label, Point at, double size) const {
    label->place(at.x * scene_.layout.scaler, at.y * scene_.layout.scalerY);
    label->scale(size);
}
