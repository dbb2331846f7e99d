// What a finger does, and who wants to know.
//
//   lamp->onTouch([this](const Touch& touch) { return touch.began() && light(); });
//
// The topmost object under the finger is asked first, then what lies beneath, until one answers true; a
// group is asked after all that it holds. Each phase is asked anew, unless an object holds the finger
// (lamp->hold(touch.finger)): then it alone hears of it. Who has heard of a finger and loses it to another
// object, or doesn't hear of its end, hears `cancelled`. Hidden and fully transparent objects feel nothing;
// one of alpha 0.001 does.
//
// A finger that lifts no further away than it may slip (tapSlip) has tapped. Of one that lifts elsewhere only
// who holds it, or flies past, hears `ended`.
//
// Fingers are faster than eyes, so not every tap was meant:
// - Whoever taps on in one spot means what he saw there first. What has opened or changed there since, or lay
//   behind what has closed, answers after a short pause (readTime).
// - What was opened by chance answers nobody until he can have read it, wherever he taps. By chance is by a
//   catch, or by a tap that hits something right beside the spot where he taps on.
// - Whoever never pauses is answered after 1.4 s all the same.
// - What was opened on purpose makes all earlier taps forgotten.
//
// When what one finger does opens, closes or changes a screen, or drags it along, the others on it hear
// `cancelled`: they meant what was there before. Only who holds the ground holds on. Who then lands on a key
// that is being dragged along doesn't press it, but may drag on.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "stage/geometry.h"

namespace stage {

/** So far a finger may slide, as a share of the screen's width, and still have tapped. */
constexpr double tapSlip = 1.0 / 12;
/** Milliseconds in which nobody has read yet what has come, opened or changed. */
constexpr std::int64_t readTime = 600;

struct Touch {
    enum class Phase { began, moved, ended, cancelled };

    Phase phase = Phase::began;
    std::int64_t finger = 0;
    double x = 0;
    double y = 0;
    double xStart = 0;
    double yStart = 0;
    std::int64_t time = 0;  // of the stage's clock, in milliseconds
    std::int64_t timeStart = 0;
    bool astray = false;  // it came right beside where he taps on: he may not have meant who hears of it

    bool began() const { return phase == Phase::began; }
    bool moved() const { return phase == Phase::moved; }
    bool ended() const { return phase == Phase::ended; }
    bool cancelled() const { return phase == Phase::cancelled; }
    /** The touch is over, whichever way. */
    bool over() const { return ended() || cancelled(); }
    Point place() const { return {x, y}; }
    /** A phone soon gives the number of a finger that has left to another. */
    bool sameFinger(const Touch& other) const {
        return finger == other.finger && timeStart == other.timeStart;
    }
};

/** Answers true to keep the touch from what lies beneath. */
using TouchFunction = std::function<bool(const Touch&)>;
/** Kept by who must add or take away the same listener again; adding one twice counts once. */
using TouchListener = std::shared_ptr<TouchFunction>;

inline TouchListener touchListener(TouchFunction function) {
    return std::make_shared<TouchFunction>(std::move(function));
}

}  // namespace stage
