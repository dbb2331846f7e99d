// The duck in the settings. Who taps it on and on, without a second's rest, gets bills: one at a hundred
// taps, more at a thousand and at ten thousand; each bonus once in a saved game.
#pragma once

#include "scene/props.h"
#include "scene/underway.h"

struct Scene;

class Duck : public View {
  public:
    /** The logo beside it grows with the taps. */
    Duck(Scene& scene, const Ref<Group>& parent, const Ref<Picture>& logo);
    /** Once all three stand in their places. */
    void settle();

    Prop<Sprite> body;
    Ref<Text> counter;

    int taps() const { return taps_; }

  private:
    struct Bonus;
    static const Bonus bonuses[3];

    void tapped();
    const Bonus* earned();
    void forget();
    void bounce();
    void pay(const Bonus& bonus);

    Scene& scene_;
    Prop<Picture> logo_;
    Prop<Group> bill_;
    Ref<Text> amount_;
    Underway underway_{scene_, Currency::bills};
    int taps_ = 0;
    stage::Timer rest_{stage_.schedule};
};
