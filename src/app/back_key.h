// The back key closes what lies on top; when nothing does, it asks whether to leave.
#pragma once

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
    void quit();

    Scene& scene_;
    Lifecycle& lifecycle_;
};
