// What the boss does all day: looks around, watches what flies by, talks, rages, cheers.
#pragma once

#include <memory>

#include "scene/props.h"

struct Scene;
class BossEyes;
class BossTalk;
class Smoke;

/** What he sees beyond his desk. Whoever shows it puts it here; what isn't there isn't visible either. */
struct Sight {
    Ref<Object> flyingReward;

    // On the recruit screen
    Ref<Object> candidate;            // whom the player looks at
    bool candidatePromising = false;  // of a high level, or with a bonus
    bool candidateHeld = false;       // dragged, or just coming to the middle
    bool candidatesPass = false;      // their line runs by

    // In the shop
    int shopPage = 1;  // 1 upgrades, 2 bills
    Ref<Object> tv;
    Ref<Object> gymSign;

    Ref<Object> medalPanel;  // a medal or robots float beside him on the workers' tab
};

class BossAnim : public View {
  public:
    explicit BossAnim(Scene& scene);
    ~BossAnim() override;

    Sight sight;
    std::unique_ptr<BossTalk> talk;

    /** Poses him for what the screen shows, and goes on by itself from there. */
    void animateBoss();
    /** His eyes let go of what they follow. */
    void stopWatching();
    void bossHappy();

    // What he looks like while these power-ups act.
    void enableRage();
    void disableRage();
    void enableMotivator();
    void disableMotivator();

  private:
    void pose();
    bool watchesSomething();
    void checkProfits();
    bool mayHintAtProfits();
    void hintAtProfits();
    void bumpFactoryButton(const Pace& pace, Act done = {});

    Scene& scene_;
    std::unique_ptr<BossEyes> eyes_;
    std::unique_ptr<Smoke> smoke_;  // while he rages
    stage::Timer next_{stage_.schedule};
    stage::Timer profitCheck_{stage_.schedule};
    bool mentionGoodProfits_ = false;  // many products wait: he will say so when he has the time
    stage::Timer hintPause_{stage_.schedule};
    Tween bump_;
};
