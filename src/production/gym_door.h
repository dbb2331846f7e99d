// The way into the gym and back.
#pragma once

#include "production/factory_switch.h"

class GymDoor : public View {
  public:
    explicit GymDoor(Scene& scene);

    void enterGym();
    bool changeToGym(const ChangeFactory& change);
    bool returnFromGym();

  private:
    Scene& scene_;
};
