// The boss's eyes follow what moves: a reward that flies by, people who want to work for him.
#pragma once

#include "scene/props.h"

struct Scene;
struct Sight;

class BossEyes : public View {
  public:
    BossEyes(Scene& scene, const Sight& sight);

    /** As long as it is there. */
    void followReward();
    /** As long as the recruit screen is open. */
    void followCandidates();
    bool following() const { return next_.running(); }
    void stop() { next_.cancel(); }
    /** Straight ahead. */
    void rest();

  private:
    /** From -1 to 1: to the left, up; to the right, down. */
    void turn(double right, double down, double widest);
    void watchCandidate();

    Scene& scene_;
    const Sight& sight_;
    stage::Timer next_{stage_.schedule};
};
