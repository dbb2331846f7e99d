// The board beside the boss: what the factory makes, what it is worth, and the boxing glove that taps
// while the player rests.
#pragma once

#include "floor/glove.h"
#include "scene/placing.h"

struct Scene;

class OrderBoard : public View {
  public:
    explicit OrderBoard(Scene& scene);

    Prop<Group> group;
    Prop<Sprite> texture;  // the board itself
    Prop<Sprite> product;
    Prop<Text> valueText;
    Prop<Text> multiplierText;
    Prop<Text> bigMultiplier;             // while the profit power-up runs
    Prop<Group> bonusJobRewardBillStack;  // flies to the bills when the job is done
    Ref<Sprite> autoClickerIndicator;     // "on", "off"; visible once the glove is owned

    void updateOrderBoard();
    void createOrderBoardProduct();
    /** The factory makes what its level has unlocked. During a bonus job it goes on with that. */
    void selectNextProduct(int factory);
    void animateMultiplier();
    void stopMultiplier();
    void enableAutoClick(bool immediate);
    /** Off, and its timers with it. */
    void disableAutoClick();

  private:
    template <class Kind>
    void put(Prop<Kind>& part, const Ref<Kind>& made, double x, double y);
    void createBoard();
    void createTexts();
    void createGlove();
    void createBillStack();
    void showOrder(bool bonusJob);
    void showMultiplier(bool bonusJob);
    void fitLine();
    void setFactoryProduct(int factory, int product);

    bool onTap(const Touch& touch);
    void squash();
    void toggleAutoClick();
    void showGlove(bool on);
    double gloveRest() const;
    void punch(bool withSound);
    void startTapping();
    void tapFloor();
    bool anybodyWorks() const;

    Scene& scene_;
    const Placing drawn_{scene_};
    Prop<Sprite> shadow_;
    Prop<Sprite> container_;
    Prop<Sprite> coin_;
    Prop<Text> bonusJobCounterText_;
    Prop<Sprite> award_;
    Prop<Sprite> glove_;
    GloveTaps taps_;
    stage::Timer bossHit_{stage_.schedule};
};
