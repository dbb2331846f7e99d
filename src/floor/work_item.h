// The piece of material on a table and how far its product has come.
#pragma once

#include "scene/props.h"

struct Scene;

class WorkItem : public View {
  public:
    WorkItem(Scene& scene, int index);

    const int index;  // the table
    double progress = 0;
    double maxProgress = 1;
    Prop<Sprite> material;

    /** Material for what the factory makes now. */
    void renew();
    /** The worker fetches the next piece from below the table, and works on. */
    void pickUp();
    /** He holds it in his hand. */
    bool placingMaterial() const { return material.anim.running(); }

  private:
    void lift();
    void setDown();
    void finish();

    Scene& scene_;
    Ref<Clip> behindTable_;  // nothing shows below its top
    stage::Timer picker_{stage_.schedule};
};
