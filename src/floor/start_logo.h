// The name of the game, throbbing over the floor. The boss glares at it until it is gone.
#pragma once

#include <functional>

#include "scene/props.h"

struct Scene;

class StartLogo : public View {
  public:
    StartLogo(Scene& scene, std::function<void()> over);

    Ref<Picture> picture;

  private:
    void beat();

    std::function<void()> over_;
    Rest rest_;
    int beatsLeft_;
};
