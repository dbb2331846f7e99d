// A treadmill and whoever runs on it. The belt follows the speed of the gym, green lights count it, and a bar
// below fills up to the next one. Without taps the runner rests and looks about.
#pragma once

#include <memory>

#include "floor/idle_figure.h"
#include "gym/speed_meter.h"

class Treadmill : public Resting {
  public:
    /** Places count from 1, row by row, as the tables of a factory do. */
    Treadmill(Scene& scene, int place);

    Prop<Group> group;

    /** Somebody is on it. */
    bool manned() const { return runner_ != 0; }
    int runner() const { return runner_; }

    /** Shows what there is now: a runner, an empty treadmill, or bare floor. */
    void refresh();
    void hide() { group->visible = false; }

    void run();
    void rest();
    bool running() const { return running_; }
    /** After speed or charge have changed. The charge counts from 0 to 1. */
    void pace(double charge);
    /** He drinks, and the lights from `speedBefore` on come up one by one. */
    void drink(int speedBefore);
    /** "+30%" rises over his head, or "Max", for who has had it all. */
    void showBonus(int percent, bool best, Act done);

  private:
    struct Stride;
    Stride stride() const;
    int speed() const;
    int topSpeed() const;

    void createTreadmill();
    void createRunner();
    void createSip();
    void light(int speed) const;
    void stop();
    void endDrink();

    void swingHands();
    void setFeet(double apart);
    void swingFeet();
    void bob();
    void mimic();

    void nod();
    void lookAbout();

    const int place_;
    int runner_ = 0;
    bool running_ = false;
    int handSide_ = 1;  // which way they swing next
    int footSide_ = 1;

    Ref<Sprite> belt_;
    Ref<Picture> charge_;
    std::unique_ptr<SpeedMeter> meter_;

    Ref<Group> person_;
    Ref<Group> sip_;  // a can, and the hand that holds it
    Ref<Sprite> sipHand_;

    stage::Timer face_{stage_.schedule};
    stage::Timer eyes_{stage_.schedule};
    stage::Timer filling_{stage_.schedule};
    stage::Timer drinking_{stage_.schedule};
    Tween feet_;
    Tween tilt_;
};
