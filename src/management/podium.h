// The podium beside the boss: the factory's tables, how much one of them holds, and what the next larger
// ones cost. A tap buys them.
#pragma once

#include "scene/meter.h"
#include "scene/props.h"

struct Scene;

class Podium : public View {
  public:
    explicit Podium(Scene& scene);

    Prop<Group> group;

    void refresh();
    /** Whether larger tables can be paid. */
    void showPayable();
    void slide(bool in, double time);
    void show(bool shown);
    /** What isn't paid yet won't be: the player goes to another factory. */
    void settle();
    /** Tables that hold more than others shine; after a space doubler was bought, in a new colour. */
    void updateGlow();

  private:
    void createTexts();
    void placePrice();
    void press();
    void upgrade();
    void pulse();

    Scene& scene_;
    Ref<Sprite> board_;
    Ref<Picture> boardGlow_;
    Ref<Sprite> table_;
    Ref<Sprite> tableGlow_;
    Ref<Text> room_;
    Ref<Text> price_;
    Ref<Sprite> coin_;
    Meter meter_;
    Tween pulse_;
    bool buying_ = false;
};
