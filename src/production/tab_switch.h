// What slides in and out when the player chooses one of the four tabs.
#pragma once

#include "scene/props.h"

struct Scene;

class TabSwitch : public View {
  public:
    explicit TabSwitch(Scene& scene);

    void selectTab(int tab, bool quiet = false);

  private:
    Scene& scene_;
};
