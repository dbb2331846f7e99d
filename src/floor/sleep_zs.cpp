/*
 * Lets three Zs drift up from one point in an endless round of five steps, each step moving all
 * three at once. The table says where each goes sideways and whether it appears, stays or
 * vanishes. rise starts the round, and the first Z's tween keeps it going until stop.
 */
#include "floor/sleep_zs.h"

#include "scene/catalogue.h"
#include "scene/scene.h"

namespace {

constexpr double up = 12;  // with every step

// A Z that is born starts again at the origin, unseen; `on` leaves its opacity alone.
enum class Way { on, born, fades };
struct Drift {
    Way way;
    double x;
    bool besideSecond = false;  // x is seen from the second Z, not from its own place
};
// Each Z zigzags upwards for five steps.
constexpr std::array<std::array<Drift, 3>, 5> steps{{
    {{{Way::born, -16}, {Way::fades, -18}, {Way::on, 15, true}}},
    {{{Way::on, 16}, {Way::born, -18}, {Way::fades, -20}}},
    {{{Way::on, -16}, {Way::on, 18}, {Way::born, -15}}},
    {{{Way::on, 16}, {Way::on, -18}, {Way::on, 15, true}}},
    {{{Way::fades, -16}, {Way::on, 18}, {Way::on, -15, true}}},
}};

}  // namespace

SleepZs::SleepZs(Scene& scene, const Ref<Group>& parent, Point place, double size, double stepTime)
    : View(scene.stage),
      group(own(parent->group())),
      stepTime_(stepTime),
      scale_{scene.layout.scaler, scene.layout.scalerY} {
    group->place(place.x, place.y);
    for (auto& z : zs_) {
        z = group->sprite(scene.sheets->smallIcons, "zplain");
        z->scaleX = size * scale_.x;
        z->scaleY = size * scale_.y;
        z->alpha = 0;
    }
}

void SleepZs::rise() {
    // May be called repeatedly; a round under way isn't disturbed.
    if (!zs_[0].anim.running()) step();
}

void SleepZs::step() {
    // Taken before the loop moves the second Z. If it stands at 0, the third goes to 15 in the
    // first step, times the scale.
    const double second = zs_[1]->x;
    for (std::size_t i = 0; i < zs_.size(); ++i) {
        auto& z = zs_[i];
        const Drift& drift = steps[step_][i];
        z.anim.cancel();
        if (drift.way == Way::born) {
            z->place(0, 0);
            z->alpha = 0;
        }
        Goal goal{.x = (drift.besideSecond ? second : z->x) + drift.x * scale_.x, .y = z->y - up * scale_.y};
        if (drift.way != Way::on) goal.alpha = drift.way == Way::born ? 1 : 0;
        // Only the first Z calls the next step, so that the three stay together and the table
        // advances once per step.
        z.anim = tween(z, goal, {.time = stepTime_, .ease = Ease::inOutQuad},
                       i == 0 ? Act([this] { step(); }) : Act());
    }
    step_ = (step_ + 1) % steps.size();
}

void SleepZs::stop() {
    for (auto& z : zs_) {
        // Cancelling the first Z's tween also breaks the chain, as no next step follows.
        z.anim.cancel();
        z->place(0, 0);
        z->alpha = 0;
    }
}
