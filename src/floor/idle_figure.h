// Somebody who has nothing to do breathes, lets the hands hang and looks about.
#pragma once

#include "floor/figure.h"

struct Scene;

/** What a resting body does, whoever it belongs to. */
class Resting : public View {
  protected:
    explicit Resting(Scene& scene);

    /** It stays as it is. */
    void hold();
    void sway();
    void swing(Prop<Sprite>& hand);
    /** In one of eleven directions, mostly straight ahead. */
    void glance();
    void smile();

    Scene& scene_;
    Figure figure_;
    Prop<Object> body_;
};

/** Was chosen, and stands there to be looked at. */
class IdleFigure : public Resting {
  public:
    IdleFigure(Scene& scene, const Ref<Group>& parent, Point place, double size);

    Ref<Group> group;
    void wear(int workerType, bool known);

  private:
    void nod();
    void lookAbout();

    bool eyesClosed_ = false;
    bool justChosen_ = false;
    stage::Timer eyeTimer_{stage_.schedule};
    stage::Timer mouthTimer_{stage_.schedule};
};
