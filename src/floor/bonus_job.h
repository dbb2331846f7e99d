// A big order for one product: offered on the poster in the big boss's office, worked off in its factory,
// where harvests count for it instead of paying coins, and paid in bills.
#pragma once

#include "scene/props.h"
#include "scene/underway.h"
#include "stage/signal.h"

struct Scene;

class BonusJob : public View {
  public:
    explicit BonusJob(Scene& scene);

    stage::Signal<> completed;

    /** `now`: from the poster; else a running job goes on in its factory. It can't begin while the factory's
        floor is covered. */
    void startBonusJob(bool now = false);
    void completeBonusJob();

  private:
    void clearTables();
    void flyBills(int factory);
    void landBills(int factory);

    Scene& scene_;
    Ref<Group> flyingBills_;
    Underway underway_{scene_, Currency::bills};
};
