// In the middle of the status bar: a running shoe, or the time that the training still takes. It leads to
// what the player reads about the training.
#pragma once

#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class ShoeKey : public View {
  public:
    explicit ShoeKey(Scene& scene);
    ~ShoeKey() override;

    Ref<Group> group;
    stage::Signal<> pressed;

    /** As the training is now. */
    void refresh();

  private:
    Scene& scene_;
    Ref<Sprite> face_;
};
