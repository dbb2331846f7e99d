// The rain of a wet evening: streaks fall aslant before the wall, and splash on the ground.
#pragma once

#include "scene/props.h"

struct Scene;

class Drizzle : public View {
  public:
    /** Dry from `lowest` down: there are the buttons. */
    Drizzle(Scene& scene, double lowest);

    Ref<Group> group;

  private:
    void fall();
    void splash();

    Scene& scene_;
    Ref<Clip> sky_;
    Ref<Clip> ground_;
    stage::Timer drops_{stage_.schedule};
    stage::Timer splashes_{stage_.schedule};
};
