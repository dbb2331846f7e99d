// The finger drags the floor to the neighbouring factory: every layer follows, and snaps.
#pragma once

#include "scene/props.h"

struct Scene;

class Swipe : public View {
  public:
    explicit Swipe(Scene& scene);

    bool floorSwipeTouch(const Touch& touch);
    void slideBackToZero();

  private:
    Scene& scene_;
};
