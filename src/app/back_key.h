// The back key closes what lies on top; when nothing does, it asks whether to leave.
#pragma once

#include <functional>
#include <vector>

#include "scene/props.h"

struct Scene;
class Lifecycle;

class BackKey : public View {
  public:
    BackKey(Scene& scene, Lifecycle& lifecycle);

    void pressed();
    /** False when nothing lies over the game that could be closed. */
    bool closeTopmost();

  private:
    struct Screen {
        Ref<Object> group;
        std::function<void()> close;
    };
    std::vector<Screen> screens() const;
    void quit();

    Scene& scene_;
    Lifecycle& lifecycle_;
};
