// Whether a tap was meant for what it hits, by the rules of touch.h.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "stage/geometry.h"
#include "stage/object.h"
#include "stage/touch.h"

namespace stage {

/** Who listens near a place, and where exactly. */
struct Listener {
    std::weak_ptr<Object> object;
    std::vector<Bounds> areas;
    bool passes = false;   // it has heard of the tap, and left it to what lies beneath
    bool changed = false;  // since then it does something else

    bool covers(Point place, double give = 0) const;
};
using Listeners = std::vector<Listener>;  // from the topmost down

/** What lay open where a finger has tapped: its next taps there are meant for that. */
struct Tap {
    Listeners open;
    Point place = {};
    double reach = 0;  // as far as it may slip, or the next one go astray
    std::int64_t ended = 0;
    bool again = false;                            // he had just tapped there, or beside it
    std::int64_t repeated = 0;                     // when the latest tap came that was meant for the same
    std::vector<std::weak_ptr<Object>> told = {};  // who has heard of the finger, and not of its end

    void heard(const std::shared_ptr<Object>& object, const Touch& touch, bool kept);
    double way(Point to) const;
    bool reaches(const Listeners& now, Point at) const;
};

class Intent {
  public:
    using Objects = std::vector<std::shared_ptr<Object>>;

    /** False for who can't have seen yet what lies there now. */
    bool meant(const Listeners& open, Point place, std::int64_t time);
    /** He has just tapped beside it, and not on it. */
    bool astray(const Object& hit, const Touch& touch) const;

    void tapped(const std::shared_ptr<Tap>& tap, std::int64_t time);
    /** A finger has opened these screens, or changed what they show. */
    void opened(const Objects& screens, const Touch& by, bool caught);
    /** No tap until now was meant for it. */
    void forget(const Object& object);

  private:
    bool unseen(const Listeners& open, Point place, std::int64_t time);
    bool hasty(const Listeners& open, Point place, std::int64_t time);

    std::vector<std::shared_ptr<Tap>> taps_;  // of the last moments
    std::int64_t chosen_ = 0;                 // when a finger has last opened something on purpose
    Objects surprises_;                       // screens that were opened by chance
    std::int64_t seenBy_ = 0;                 // whoever makes no pause knows them by then
    std::int64_t latest_ = 0;                 // when a finger has last come
};

}  // namespace stage
