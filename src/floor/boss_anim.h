// What the boss does all day: looks around, watches what flies by, talks, rages, cheers.
#pragma once

#include "scene/props.h"

struct Scene;

class BossAnim : public View {
  public:
    explicit BossAnim(Scene& scene);

    /** Poses him for what the screen shows, and goes on by itself from there. */
    void animateBoss();
    void bossTalk(int kind, double value1 = 0, double value2 = 0, double value3 = 0);
    void removeSpeech();
    void interruptLevelUpAnim();
    void bossHappy();
    void enableRage();
    void disableRage();
    void enableMotivator();
    void disableMotivator();

  private:
    Scene& scene_;
};
