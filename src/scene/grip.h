// Which finger drags a thing: whoever came last, for a thumb may rest there. But of him and the one just
// before him, whoever first goes further than a tap has it until he lets go.
//
//   if (grip_.begins(touch, far)) begin(touch);    // `far`: it has gone further than a tap
//   if (grip_.goesOn(touch)) touch.over() ? end(touch) : move(touch);
#pragma once

#include <cmath>
#include <utility>

#include "stage/touch.h"

class Grip {
  public:
    bool taken = false;        // it is a drag, no tap; until this is false again nobody else begins
    std::int64_t finger = -1;  // none

    /** From now on the thing follows this finger. */
    bool begins(const stage::Touch& touch, bool far) {
        const bool drifts = touch.time - touch.timeStart > 500;  // he holds the phone
        const bool drags = far && !drifts && touch.finger == before_;
        if (taken || !(touch.began() || drags)) return false;
        before_ = std::exchange(finger, touch.finger);
        return true;
    }
    /** It moves on, or leaves: a phone soon gives its number to another. */
    bool goesOn(const stage::Touch& touch) {
        if (touch.began() || touch.finger != finger) return false;
        if (touch.over()) finger = -1;
        return true;
    }

  private:
    std::int64_t before_ = -1;
};

/** Whether a finger moves a list: it has gone further than a tap, and no less up or down than sideways. */
inline bool scrolls(const stage::Touch& touch, double scale) {
    const double down = std::abs(touch.y - touch.yStart);
    return down > 20 * scale && down >= std::abs(touch.x - touch.xStart);
}
