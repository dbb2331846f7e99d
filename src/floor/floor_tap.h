// The tap on the floor that speeds everybody up, and what the player sees of it: the boss's hand that
// bangs on his desk, and what the tap was worth.
#pragma once

#include <cstdint>

#include "game/flyers.h"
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

    /** Answers whether the tap ends here. */
    bool onFloorTap(const FloorTouch& tap);
    /** A machine taps, left and right in turn. */
    void tapInTurn(FloorTouch tap);
    /** While the motivator runs the floor is held, not tapped. */
    bool onMotivatorTouch(const Touch& touch);
    bool showTapFeedback(double x, bool workerHit, bool motivator = false, bool megaphone = false);
    /** Fast tapping is over: swipes and tabs answer again. */
    void endClickingMode();
    /** However many taps there were in the last moments, the next one acts. */
    void forgetTaps() { rapidTapCount_ = 0; }
    /** A tap that may be followed by others: with the second one fast tapping begins. */
    void startClickingMode(std::int64_t milliseconds);
    /** Books something that flew by when it is caught. */
    void onBillCollected(Flyer flyer, double sum = 1);

  private:
    enum class Side { left, right };

    bool onTouch(const Touch& touch);
    void keepFinger(const Touch& touch);
    bool tapWorkers();
    void bounceDesk(Side side);
    void raiseHand(Side side, bool flash = false);
    void bang(Side side);
    void showWorth(Side side);

    Scene& scene_;
    int rapidTapCount_ = 0;  // taps of the last moments; too many are one too many
    stage::Timer decay_{stage_.schedule};
    stage::Timer clickingModeEnd_{stage_.schedule};
    bool leftTurn_ = false;
    int nextCounter_ = 1;
    int nextRotation_ = 1;
    int nextOffset_ = 1;
};
