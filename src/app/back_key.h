// The back key closes what lies on top; when nothing does, it asks whether to leave.
#pragma once

#include "scene/props.h"

struct Scene;
class Lifecycle;

class BackKey : public View {
  public:
    BackKey(Scene& scene, Lifecycle& lifecycle);

    void pressed();

  private:
    bool closeTopmost();
    void quit();

    Scene& scene_;
    Lifecycle& lifecycle_;
};
