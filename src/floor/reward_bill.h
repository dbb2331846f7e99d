// A bill that was hidden under bubbles or ice. It rises where it was found, then flies to the bills in the
// status bar. It is the player's from the moment it is found, whatever comes between; only the count waits
// until it lands.
#pragma once

#include "scene/props.h"
#include "scene/underway.h"

struct Scene;

class RewardBill : public View {
  public:
    explicit RewardBill(Scene& scene);

    void fly(Point from, Act landed = {});
    bool flying() const { return flight_.running(); }

  private:
    void cross(Act landed);

    Scene& scene_;
    Ref<Sprite> bill_;
    Tween flight_;
    Underway underway_{scene_, Currency::bills};
};
