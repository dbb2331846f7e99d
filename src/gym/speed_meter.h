// The post beside a treadmill: a light for each speed that it has, lit up to the one it runs at.
#pragma once

#include <array>

#include "scene/props.h"

class SpeedMeter {
  public:
    /** In units of the art. */
    SpeedMeter(stage::Stage& stage, const Ref<Group>& parent);

    Ref<Group> group;
    void show(int speed, int topSpeed) const;

  private:
    Ref<Sprite> post_;
    std::array<Ref<Box>, 10> lights_;
};
