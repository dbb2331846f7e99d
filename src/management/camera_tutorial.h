// The first time that all nine tables are taken, the hall grows dark but for the boss and the camera before
// him, and a hand shows that a photo can be taken of everybody.
#pragma once

#include "floor/pointing_hand.h"
#include "game/hold.h"
#include "scene/lift.h"
#include "scene/props.h"

struct Scene;

class CameraTutorial : public View {
  public:
    explicit CameraTutorial(Scene& scene);

  private:
    const Hold held_;
    Ref<Box> shade_;
    const Lift boss_;
    PointingHand hand_;
    stage::Timer beat_{stage_.schedule};
};
