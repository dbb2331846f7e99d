// What the boss does all day: looks around, watches what flies by, talks, rages, cheers.
#pragma once

#include <memory>

#include "scene/props.h"

struct Scene;
class BossEyes;
class BossTalk;
class Smoke;

/** What he talks about, and what he must be told for it. */
struct Talk {
    enum Kind {
        coins = 0,            // came in: how many
        levelUp = 1,          // of the factory on screen; nothing interrupts him
        bills = 3,            // came in: how many
        tables = 4,           // what they hold, and when they will be full, in turn
        candidates = 5,       // he watches them on the recruit screen
        shop = 6,             // what its page offers
        hired = 8,            // the worker's type
        workerUpgraded = 9,   // the slot; -; true when a robot's products became worth more
        tablesUpgraded = 11,  // by how many products
        notEnough = 12,       // 1: bills; else coins
        slogan = 13,
        surprise = 16,    // he caught something that he can't tell yet
        upgradeDue = 19,  // of the factory on screen
        product = 20,
        billRain = 21,  // milliseconds that it lasts
        trophy = 22,    // it can be bought
        coinRain = 23,  // milliseconds that it lasts
        buildHint = 24,
        moreBills = 25,
        blocked = 27,  // an Incident::Kind
        duck = 28,
        morning = 30,  // under the title, before play begins
        goodProfits = 31,
        connecting = 32,
        workerTouched = 33,  // the slot
    };
};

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

    /** Poses him for what the screen shows, and goes on by itself from there. */
    void animateBoss();
    /** He may ignore it: asleep, behind a dialog, or while he talks of a new level. */
    void bossTalk(int kind, double value1 = 0, double value2 = 0, double value3 = 0);
    void removeSpeech();
    /** Another tab was chosen: he has nothing more to say, and time to look around. */
    void endTalk();
    /** Before the factory is left. */
    void interruptLevelUpAnim();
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
    std::unique_ptr<BossTalk> talk_;
    std::unique_ptr<Smoke> smoke_;  // while he rages
    stage::Timer next_{stage_.schedule};
    stage::Timer profitCheck_{stage_.schedule};
    bool mentionGoodProfits_ = false;  // many products wait: he will say so when he has the time
    stage::Timer hintPause_{stage_.schedule};
    Tween bump_;
};
