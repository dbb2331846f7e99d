// The gym's boss: an old lady with a headband behind a vaulting box. She hits it with the player's taps, and
// tells with a gesture or a bubble what can't be done now.
#pragma once

#include "floor/boss_figure.h"

struct Scene;

class GymBoss : public View {
  public:
    explicit GymBoss(Scene& scene);

    Ref<Group> group;
    Ref<Group> bubble;

    enum class Says {
        getMore,       // bills
        trainingRuns,  // nobody gets off now
        buyTreadmill
    };
    void say(Says what);
    void beSilent();
    /** At full speed she is happy at once. */
    void pose();
    /** With the hand on the side of the tap. */
    void bang(double x);

  private:
    void createFigure();
    void createBubble();
    void rest();

    Scene& scene_;
    BossFigure her_{scene_};
    Ref<Group> wantsBills_;
    Ref<Picture> wantsTreadmill_;
    Tween shrink_;
    stage::Timer idle_{stage_.schedule};
    stage::Timer talk_{stage_.schedule};
};
