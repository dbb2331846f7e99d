// Pages that lie side by side and are turned by a swipe, or by a tap on the dots that count them.
//
//   Pages pages_{scene, album, {.count = 11, .touch = {0, 400, 768, 950}, .dots = {384, 963}, .gap = 26}};
//   card = pages_.sheets[3]->group();   // x counts from the left edge of its page
//   button(card, {.guard = [this] { return !pages_.turning(); }}, [this] { choose(); });
//   pages_.carry(card);                 // a tap on it chooses, a swipe turns the page
#pragma once

#include "game/list.h"
#include "scene/grip.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class Pages : public View {
  public:
    struct Look {
        int count = 1;
        Bounds touch;  // where a swipe may begin
        Point dots;    // their middle
        double gap = 0;
    };
    Pages(Scene& scene, const Ref<Group>& parent, const Look& look);

    Ref<Group> container;
    List<Ref<Group>> sheets;  // counted from 1
    Ref<Group> dots;

    stage::Signal<int> turned;  // by the player

    int page() const { return page_; }
    /** Swipes that begin on a button turn the page, and the button forgets that it was pressed. Tell it after
        the button was made. */
    void carry(const Ref<Object>& button);
    /** While it is true no button on the pages should answer. */
    bool turning() const { return grip_.taken || slide_.running(); }
    void slideTo(int page);
    void goTo(int page);

  private:
    bool onTouch(const Touch& touch);
    void move(const Touch& touch, bool far);
    void end();
    void createDots(const Look& look);
    void turnTo(int page);
    void showPage();
    double restOf(int page) const { return -(page - 1) * width_; }

    Scene& scene_;
    const double width_;
    Ref<Box> ground_;  // feels the fingers
    int page_ = 1;
    Grip grip_;
    double grabbed_ = 0;
    double distance_ = 0;
    Tween slide_;
};
