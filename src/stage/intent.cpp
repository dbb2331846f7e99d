#include "stage/intent.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace stage {

namespace {

constexpr std::int64_t patience = 1400;  // milliseconds; then it answers also those who never pause
constexpr double beside = 2;             // of two taps, in reaches: the second may have gone astray

}  // namespace

/** Always asks both: who isn't answered taps on all the same. */
bool Intent::meant(const Listeners& open, Point place, std::int64_t time) {
    const bool tooSoon = unseen(open, place, time);
    return !hasty(open, place, time) && !tooSoon;
}

/** Whoever taps on in the same spot means what he saw there, not what has come to lie under his finger. */
bool Intent::hasty(const Listeners& open, Point place, std::int64_t time) {
    std::erase_if(taps_, [time](const auto& tap) {
        return time - tap->repeated > readTime || time - tap->ended > patience;
    });
    bool found = false;
    for (const auto& tap : taps_) {
        if (tap->way(place) > tap->reach || tap->reaches(open, place)) continue;
        tap->repeated = time;
        found = true;
    }
    return found;
}

/** It was opened by chance: nobody means it yet, wherever he taps. */
bool Intent::unseen(const Listeners& open, Point place, std::int64_t time) {
    if (time - std::exchange(latest_, time) > readTime || time > seenBy_) surprises_.clear();
    const auto topmost = std::ranges::find_if(open, [place](const auto& one) { return one.covers(place); });
    auto above = topmost == open.end() ? nullptr : topmost->object.lock();
    while (above && std::ranges::count(surprises_, above) == 0) above = above->parent().shared();
    return above != nullptr;
}

bool Intent::astray(const Object& hit, const Touch& touch) const {
    return std::ranges::any_of(taps_, [&](const auto& tap) {
        return tap->again && tap->ended < touch.timeStart && tap->repeated > chosen_ &&
               tap->way({touch.xStart, touch.yStart}) <= beside * tap->reach &&
               !hit.bounds().contains(tap->place);
    });
}

void Intent::tapped(const std::shared_ptr<Tap>& tap, std::int64_t time) {
    tap->ended = tap->repeated = time;
    tap->again = std::ranges::any_of(
        taps_, [&tap](const auto& other) { return other->way(tap->place) <= beside * other->reach; });
    taps_.push_back(tap);
}

void Intent::opened(const Objects& screens, const Touch& by, bool caught) {
    surprises_.clear();
    if (caught || by.astray) {
        surprises_ = screens;
        seenBy_ = by.time + (caught ? readTime : patience);
    } else {
        chosen_ = by.time;
        std::erase_if(taps_, [&by](const auto& tap) { return tap->repeated < by.timeStart; });
    }
}

void Intent::forget(const Object& object) {
    for (const auto& tap : taps_)
        for (Listener& listener : tap->open)
            if (listener.object.lock().get() == &object) listener.changed = true;
}

void Tap::heard(const std::shared_ptr<Object>& object, const Touch& touch, bool kept) {
    for (Listener& listener : open)
        if (listener.object.lock() == object) listener.passes = !kept && (listener.passes || touch.began());
}

double Tap::way(Point to) const {
    return std::hypot(to.x - place.x, to.y - place.y);
}

/** Whoever is asked now has already lain open then, and who took the tap hasn't gone from above him. */
bool Tap::reaches(const Listeners& now, Point at) const {
    // Figures move a little, and the floor comes along with a finger that slips: they are the same.
    const auto isIn = [this, at](const Listeners& listeners, const std::shared_ptr<Object>& object) {
        return std::ranges::any_of(listeners, [&](const Listener& listener) {
            return listener.object.lock() == object && !listener.changed && listener.covers(at, reach);
        });
    };
    // Also beneath somebody who may have let the tap pass.
    if (std::ranges::any_of(open, [at](const auto& one) { return one.changed && one.covers(at); }))
        return false;
    const auto taker =
        std::ranges::find_if(open, [at](const auto& one) { return !one.passes && one.covers(at); });
    const auto took = taker == open.end() ? nullptr : taker->object.lock();
    if (taker != open.end() && !(took && isIn(now, took))) return false;
    for (const auto& listener : now) {
        if (!listener.covers(at)) continue;
        const auto object = listener.object.lock();
        if (object->catchable || object == took) return true;
        if (!isIn(open, object)) return false;
    }
    return true;
}

bool Listener::covers(Point place, double give) const {
    return std::ranges::any_of(areas, [place, give](const Bounds& area) {
        return Bounds{area.xMin - give, area.yMin - give, area.xMax + give, area.yMax + give}.contains(place);
    });
}

}  // namespace stage
