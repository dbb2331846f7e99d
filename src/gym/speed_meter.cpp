/*
 * Draws a post with a column of ten lights and sets them for a speed and a top speed.
 */
#include "gym/speed_meter.h"

#include <string>

namespace {

constexpr Point lightSize{16, 4};
constexpr double lowest = 34;
constexpr double gap = 7;
constexpr Colour lit = rgb(92, 255, 63);
constexpr Colour unlit = rgb(20, 24, 31);

}  // namespace

SpeedMeter::SpeedMeter(stage::Stage& stage, const Ref<Group>& parent) : group(parent->group()) {
    post_ = group->sprite(stage.sheet("gym_assets/brontell_treadmill_meter_06.png"), "3");
    for (std::size_t i = 0; i < lights_.size(); ++i) {
        lights_[i] = group->box(lightSize.x, lightSize.y, unlit);
        // From the bottom up: the first light is at 34, the tenth at 34 - 9 * 7 = -29.
        lights_[i]->y = lowest - static_cast<double>(i) * gap;
    }
}

// Speed 3 of 5 lights three, leaves two dark and hides the other five. The top speed also names
// the post's picture, so the sheet must have one for it.
void SpeedMeter::show(int speed, int topSpeed) const {
    post_->show(std::to_string(topSpeed));
    for (int i = 0; i < static_cast<int>(lights_.size()); ++i) {
        const auto& light = lights_[static_cast<std::size_t>(i)];
        light->visible = i < topSpeed;
        light->tint = i < speed ? lit : unlit;
    }
}
