// A mystery box stays shut until a bill or a video opens it, and nobody knows what is in it: mostly something
// that makes the factory fly, three times as long as usual; or the boss's rage, the motivator, or a few
// bills. Who doesn't want it leaves by the cross.
#pragma once

#include <vector>

#include "rewards/gift_dialog.h"
#include "scene/underway.h"

class MysteryBox : public GiftDialog {
  public:
    MysteryBox(Scene& scene, PowerUp gift, bool free);
    /** Reads its largest pictures while it is still in the air. */
    static void prepare(stage::Stage& stage);

    Ref<Sprite> closeButton;  // until it is opened

  private:
    void createCross();
    void giveMore(bool byVideo) override;
    void draw();
    void reveal();
    void showBills();
    void tell();
    void take(const PowerUpTerms& terms) override;
    void collectBills();

    static const Look look;
    PowerUp inside_ = PowerUp::none;  // then there are bills in it
    int bills_ = 0;
    Underway underway_{scene_, Currency::bills};
    std::vector<Ref<Sprite>> flyingBills_;
};
