// Workers frozen in blocks of ice that crack and break under taps.
#pragma once

#include "scene/props.h"

struct Scene;

class IceBlock : public View {
  public:
    explicit IceBlock(Scene& scene);

    Ref<Group> group;

    /** False when every block is broken. */
    bool enable();
    void disable();
    void destroy();
    void breakAllIce();

  private:
    Scene& scene_;
};
