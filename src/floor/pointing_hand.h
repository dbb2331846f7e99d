// The gloved hand that shows what to tap: its finger goes up and down, and where it touches a ring spreads.
#pragma once

#include "scene/props.h"

struct Scene;

class PointingHand : public View {
  public:
    /** Hidden at first. */
    PointingHand(Scene& scene, const Ref<Group>& layer);

    Ref<Picture> ring;
    Ref<Sprite> hand;  // "1" above, "2" touching, "anim"

    /** Its fingertip comes there; turned by 180 degrees it points down from above. */
    void pointAt(Point place, double angle = 0);
    /** The finger goes up or down; touching, it lets the ring spread for so many milliseconds. */
    void beat(double spreads);
    /** Goes on tapping by itself, without the ring. */
    void tap();
    void show();
    void hide();
    void fadeOut(double time);

  private:
    Scene& scene_;
    bool touching_ = false;
};
