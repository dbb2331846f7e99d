// A list that is longer than its window. It follows the finger, glides on when it is thrown, gives way a
// little beyond its ends and comes back. What lies outside the window is neither seen nor touched.
//
//   ScrollList list_{scene, panel, 620, 640, 156};
//   card = list_.rows->group();             // its y counts from the top of the list, its x from the middle
//   button(card, [this] { buy(); });
//   list_.carry(card);                      // a tap on it buys, a drag moves the list
//   list_.setLength(14 * 156);
#pragma once

#include "scene/fling.h"
#include "scene/grip.h"
#include "scene/props.h"

struct Scene;

class ScrollList : public View {
  public:
    /** All in units of the screen. It gives way by `give`; the bar's height is a share of the window's. */
    ScrollList(Scene& scene, const Ref<Group>& parent, double width, double height, double give,
               double barShare = 0.5);

    Ref<Clip> window;  // place it by its middle
    Ref<Group> rows;   // what moves
    Ref<Box> bar;      // shown when the list is longer than its window
    Ref<Object> dusk;  // if its owner made one: lies over the lower edge while more comes below

    /** After rows came or went: it stays where it is, unless that lies beyond its new end. */
    void setLength(double length);
    /** Drags that begin on a button move the list, and the button forgets that it was pressed. Tell it after
       the button was made. */
    void carry(const Ref<Object>& button);

    /** How far it was scrolled: 0 at its top. */
    double scrolled() const { return -rows->y - height_ / 2; }
    double furthest() const;
    /** At once, without a slide. */
    void goTo(double scrolled);
    void goToEnd() { goTo(furthest()); }

  private:
    bool onTouch(const Touch& touch);
    void grab(const Touch& touch);
    void move(const Touch& touch, bool far);
    void end(const Touch& touch);
    void put(double scrolled);
    double duskAt(double scrolled) const;
    void slideTo(double scrolled, double time, Act done = {});
    void comeBack();
    void stop();
    double barPlace(double scrolled) const;

    Scene& scene_;
    const double height_;
    const double give_;
    double length_ = 0;
    Fling fling_;
    Grip grip_;
    double grabbed_ = 0;  // where the list would be, had the finger not moved
    Tween slide_;
    Tween barSlide_;
    Tween duskFades_;
};
