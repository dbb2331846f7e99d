// A label that counts down to the end of something, and sees to it that it ends: also while it is hidden, and
// after a restart.
//
//   scene.counters[Countdown::gym] = std::make_unique<TimeCounter>(scene, button, Countdown::gym, 0, -10);
//   scene.counter(Countdown::gym).resetTimer();
//   scene.counter(Countdown::gym).show();
//
// It changes the game's state and tells the rest of the game by scene.countdownEnded: the shop opens the new
// factory, the menu shows that a gift waits.
#pragma once

#include "game/countdowns.h"
#include "scene/props.h"

struct Scene;

class TimeCounter : public View {
  public:
    TimeCounter(Scene& scene, const Ref<Group>& parent, Countdown kind, double x = 0, double y = 0);

    Ref<Group> group;
    Ref<Text> timeText;
    Ref<Picture> timerBg;  // special offers only
    Rest rest;             // where it was made

    /** Once a second while it is shown; the price for hurrying is up to date then. */
    stage::Signal<> refreshed;

    void updateTime();
    /** Begins a new period. */
    void resetTimer(bool skipRefresh = false);
    /** In a dialog it needs no plate behind it. The end may be due, and changes what was read before. */
    void show(bool inDialog = false);
    void hide(bool keepBackground = false);
    /** The event hasn't begun yet: says so to who taps it. */
    void bumpAnim();

  private:
    void dress();
    void arm();
    void arm(std::optional<Seconds> left);
    void refreshEvent();
    void expire();

    Scene& scene_;
    Countdown kind_;
    Rest textRest_;
    Tween bump_;
    stage::Timer second_{stage_.schedule};
    stage::Timer end_{stage_.schedule};
};
