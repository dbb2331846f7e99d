// The motivator: a finger that is held on the floor taps it fifty times a second, left and right in turn.
// While none is, the boss waits with raised hands, and a hand shows where to hold. It goes on as long as
// this lives.
#pragma once

#include "scene/props.h"

struct Scene;

class MotivatorTaps : public View {
  public:
    explicit MotivatorTaps(Scene& scene);
    ~MotivatorTaps() override;

  private:
    void createHint();
    void tapFloor();
    void watchFinger();

    Scene& scene_;
    Ref<Group> hint_;
    Ref<Sprite> hand_;
    stage::Timer taps_{stage_.schedule};
    stage::Timer watch_{stage_.schedule};
};
