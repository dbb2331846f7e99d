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
        const bool rests = touch.time - touch.timeStart > restsAfter;  // he holds the phone, and drifts
        const bool drags = far && !rests && touch.finger == before_;
        if (taken || !(touch.began() || drags)) return false;
        before_ = std::exchange(finger, touch.finger);
        return true;
    }
    /** It moves on, or leaves. */
    bool goesOn(const stage::Touch& touch) {
        const bool his = !touch.began() && touch.finger == finger;
        // A phone soon gives its number to another. After a drag the other one may leave unheard.
        const bool dragged = his && taken;
        for (std::int64_t* one : {&finger, &before_})
            if (touch.over() && (dragged || *one == touch.finger)) *one = -1;
        return his;
    }

  private:
    static constexpr std::int64_t restsAfter = 500;  // milliseconds

    std::int64_t before_ = -1;
};

/** Whether a finger moves a list: it has gone further than a tap, and no less up or down than sideways.
    `scale` is that of the art. */
inline bool scrolls(const stage::Touch& touch, double scale) {
    constexpr double tapReach = 20;
    const double down = std::abs(touch.y - touch.yStart);
    return down > tapReach * scale && down >= std::abs(touch.x - touch.xStart);
}
