// Somebody who was chosen and stands there to be looked at: breathes, lets the hands hang, looks about and
// blinks.
#pragma once

#include "floor/figure.h"

struct Scene;

class IdleFigure : public View {
  public:
    IdleFigure(Scene& scene, const Ref<Group>& parent, Point place, double size);

    Ref<Group> group;
    void wear(int workerType, bool known);

  private:
    void sway();
    void nod();
    void swing(Prop<Sprite>& hand);
    void lookAbout();
    void smile();

    Scene& scene_;
    Figure figure_;
    Prop<Object> body_;
    bool eyesClosed_ = false;
    bool justChosen_ = false;
    stage::Timer eyeTimer_{stage_.schedule};
    stage::Timer mouthTimer_{stage_.schedule};
};
