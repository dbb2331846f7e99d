// A factory grows by the coins that it has earned.
#pragma once

#include "scene/props.h"

struct Scene;

class Levels : public View {
  public:
    explicit Levels(Scene& scene);

    void checkLevelUp(int factory, bool capped = false);
    void upgradeFactoryNow(int factory);

  private:
    Scene& scene_;
};
