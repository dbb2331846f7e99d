// The little television that pays bills for a video. It slides in while there is one to watch, and flickers;
// the bills that it paid rise out of it and fly to the others in the status bar.
#pragma once

#include "scene/props.h"
#include "scene/underway.h"
#include "stage/signal.h"

struct Scene;

class BillTv : public View {
  public:
    /** It stands at `home` and comes from the nearer edge of the screen. */
    BillTv(Scene& scene, const Ref<Group>& layer, Point home);

    Prop<Group> group;
    stage::Signal<int> paid;  // so many bills; they are the player's already
    stage::Signal<> left;     // it has nothing more to show, though somebody looks its way

    /** Whether somebody looks its way: then it comes as soon as there is a video, and goes with the last. */
    void turn(bool on);
    /** After anything that it depends on has changed. */
    void refresh();
    /** Of the screen, or on its way out. */
    bool out() const { return out_; }
    /** Its video plays, or its bills fly. */
    bool busy() const { return watching_ || flight_.running(); }

  private:
    bool hasVideo() const;
    bool wanted() const;
    void flicker();
    void slide(bool in);
    void lookLater();
    void watch();
    void showBills(int bills);
    void fly();
    void arrangeBills(int bills);

    Scene& scene_;
    Ref<Sprite> texture_;
    Ref<Group> air_;  // over everything, where the bills fly; it lies as the television does
    Prop<Group> bills_;
    Ref<Sprite> secondBill_;
    double hiddenX_ = 0;
    bool on_ = false;
    bool out_ = true;
    bool watching_ = false;
    Tween flight_;
    Underway underway_{scene_, Currency::bills};
    stage::Timer flicker_{stage_.schedule};
    stage::Timer looks_{stage_.schedule};
};
