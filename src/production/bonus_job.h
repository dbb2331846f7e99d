// A big order for one product: offered, worked off, and paid in bills.
#pragma once

#include "scene/props.h"

struct Scene;

class BonusJob : public View {
  public:
    explicit BonusJob(Scene& scene);

    void setupNewBonusJob();
    /** `now`: from the poster; else a running job goes on in its factory. */
    void startBonusJob(bool now = false);
    void completeBonusJob();

  private:
    Scene& scene_;
};
