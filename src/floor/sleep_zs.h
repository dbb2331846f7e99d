// Three Zs that rise from a sleeper's head, one after the other, and fade away.
#pragma once

#include <array>

#include "scene/props.h"

struct Scene;

class SleepZs : public View {
  public:
    /** `place` is where they come from, in the group. */
    SleepZs(Scene& scene, const Ref<Group>& parent, Point place, double stepTime);
    ~SleepZs() override;

    /** Goes on where it stopped. */
    void rise();
    void stop();
    void show(bool shown);

  private:
    std::array<Prop<Sprite>, 3> zs_;
    std::size_t step_ = 0;
    double stepTime_;
    Point scale_;
};
