// The board beside the boss: what the factory makes, what it is worth, and the boxing glove that taps
// while the player rests.
#pragma once

#include "scene/props.h"

struct Scene;

class OrderBoard : public View {
  public:
    explicit OrderBoard(Scene& scene);

    Ref<Group> group;
    Ref<Group> bonusJobRewardBillStack;
    bool autoClickEnabled = false;

    void updateOrderBoard();
    void createOrderBoardProduct();
    /** The factory makes what its level has unlocked. */
    void selectNextProduct(int factory);
    void animateMultiplier();
    void stopMultiplier();
    void enableAutoClick(bool immediate);
    /** Off, and its timers with it. */
    void disableAutoClick();

  private:
    Scene& scene_;
};
