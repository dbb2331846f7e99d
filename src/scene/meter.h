// Ten cells in a dark trough that tell a level from afar: of a worker, a table, a tool.
//
//   Meter meter(scene, card, scene.sheets->smallProgressMeter);
//   meter.group->y = 28;
//   meter.show(7);        // seven are lit, the last of them brighter
#pragma once

#include <array>

#include "scene/props.h"

struct Scene;

class Meter {
  public:
    static constexpr int cells = 10;

    Meter() = default;
    /** Its middle is the group's. */
    Meter(const Scene& scene, const Ref<Group>& parent, const Frames& looks);

    Ref<Group> group;
    Ref<Box> trough;  // none is needed on light ground
    std::array<Ref<Sprite>, cells> lights;

    /** Some sheets have cells in a second and a third colour. */
    void show(int level, int colour = 1);
};
