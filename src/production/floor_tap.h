// The tap on the floor that speeds everybody up, and what the player sees of it.
#pragma once

#include "scene/props.h"

struct Scene;

/** A tap, by a finger or by one of the machines that tap. */
struct FloorTouch {
    double x = 0;
    bool forced = false;     // motivator and megaphone: never too fast
    bool autoclick = false;  // the boxing glove
    bool megaphoneClick = false;
};

class FloorTap : public View {
  public:
    explicit FloorTap(Scene& scene);

    bool onFloorTap(const FloorTouch& tap);
    bool onMotivatorTouch(const Touch& touch);
    bool showTapFeedback(double x, bool workerHit, bool motivator = false, bool megaphone = false);
    /** Fast tapping is over: swipes and tabs answer again. */
    void endClickingMode();
    void startClickingMode(std::int64_t milliseconds);
    /** Something flew to the counters: "bill", "cashBag" or "duck". */
    void onBillCollected(std::string_view itemType, double sum = 0);

  private:
    Scene& scene_;
};
