// Leads whoever is in the gym for the first time: to the treadmills, to the one in the middle, and at full
// speed back to the factories.
#pragma once

#include "floor/pointing_hand.h"

class GymGuide : public View {
  public:
    explicit GymGuide(Scene& scene);

    /** From above; the hand stays until it is hidden. */
    void pointDownAt(const Ref<Object>& what);
    void pointUpAt(const Ref<Object>& what);
    void hide();
    bool shown() const { return hand_.hand->visible; }

    /** Only this stays bright for a moment. */
    void light(const Ref<Object>& what);

  private:
    void beat();

    Scene& scene_;
    PointingHand hand_;
    Ref<Group> dark_;
    stage::Timer beat_{stage_.schedule};
};
