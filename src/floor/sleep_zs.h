// Three Zs that rise from a sleeper's head, one after the other, and fade away.
#pragma once

#include <array>

#include "scene/props.h"

struct Scene;

class SleepZs : public View {
  public:
    /** They come from `place` in the parent; `size` is a share of their drawn one. */
    SleepZs(Scene& scene, const Ref<Group>& parent, Point place, double size, double stepTime);

    Ref<Group> group;

    /** Goes on where it stopped. */
    void rise();
    void stop();

  private:
    void step();

    std::array<Prop<Sprite>, 3> zs_;
    std::size_t step_ = 0;
    double stepTime_;
    Point scale_;
};
