// The sign beside the boss that leads into the gym. Without the network's time the gym stays shut: then he
// says that he is connecting.
#pragma once

#include "scene/props.h"

struct Scene;

class GymSign : public View {
  public:
    GymSign(Scene& scene, Point home);

    Prop<Group> group;

    /** Whether somebody looks its way. */
    void turn(bool on);
    void refresh();
    /** Of the screen, or on its way out. */
    bool out() const { return out_; }

  private:
    bool wanted() const;
    void answer();

    Scene& scene_;
    Ref<Sprite> texture_;
    double hiddenX_ = 0;
    bool on_ = false;
    bool out_ = true;
};
