// Which finger drags a thing: whoever came last, for a thumb may rest there. But of him and the one just
// before him, whoever first goes further than a tap has it until he lets go. Who comes meanwhile may go on
// then, unless both were one swipe.
//
//   if (grip_.begins(touch, far)) begin(touch);    // `far`: it has gone further than a tap
//   if (grip_.goesOn(touch)) touch.over() ? end(touch) : move(touch);
#pragma once

#include <cmath>
#include <utility>

#include "stage/touch.h"

class Grip {
  public:
    bool taken = false;  // it is a drag, no tap; until this is false again nobody else begins

    /** From now on the thing follows this finger. */
    bool begins(const stage::Touch& touch, bool far) {
        const bool rests = touch.time - touch.timeStart > restsAfter;  // he holds the phone, and drifts
        const bool together = touch.time - freed_ < apart;             // two fingers swipe as one
        const bool drags = touch.moved() && far && !rests && !together && touch.sameFinger(before_);
        if (taken && touch.began()) before_ = touch;  // his turn may come
        if (taken || !(touch.began() || drags)) return false;
        before_ = std::exchange(latest_, touch);
        return true;
    }
    /** It moves on, or leaves. */
    bool goesOn(const stage::Touch& touch) {
        if (touch.began() || !touch.sameFinger(latest_)) return false;
        if (touch.over() && taken) freed_ = touch.time;
        if (touch.over()) latest_ = nobody;
        return true;
    }
    std::int64_t finger() const { return latest_.finger; }

  private:
    static constexpr std::int64_t restsAfter = 500;  // milliseconds
    static constexpr std::int64_t apart = 50;        // from one swipe's end on, the next one counts
    static constexpr stage::Touch nobody{.finger = -1};

    stage::Touch latest_ = nobody;
    stage::Touch before_ = nobody;
    std::int64_t freed_ = -apart;  // when a drag has ended
};

/** Whether a finger moves a list: it has gone further than a tap, and no less up or down than sideways.
    `scale` is that of the art. */
inline bool scrolls(const stage::Touch& touch, double scale) {
    constexpr double tapReach = 20;
    const double down = std::abs(touch.y - touch.yStart);
    return down > tapReach * scale && down >= std::abs(touch.x - touch.xStart);
}
