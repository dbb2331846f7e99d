// Workers packed in bubble wrap. Each bubble pops under a finger; the last ones hide two bills.
#pragma once

#include "scene/props.h"

struct Scene;

class BubbleWrap : public View {
  public:
    explicit BubbleWrap(Scene& scene);

    Ref<Group> group;

    /** False when no bubble is left. */
    bool enable();
    void disable();
    void destroy();
    void breakAllBubbles();

  private:
    Scene& scene_;
};
