#include "stage/touches.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "stage/stage.h"

namespace stage {

namespace {

// Milliseconds in which the next tap at the same spot is still meant for what the last one was for. The keys
// of the game act 100 after a finger has left them, and nobody reads what opens then in less than half a
// second.
constexpr std::int64_t haste = 600;
constexpr std::int64_t patience = 1400;  // then what has opened answers also those who never pause

// As shares of the screen's width
constexpr double tapReach = 0.03;  // a finger that slides further isn't hasty
constexpr double beside = 0.16;    // of two taps: the second may have gone astray, and hit something else

double distance(Point from, Point to) {
    return std::hypot(to.x - from.x, to.y - from.y);
}

double widthOf(const Ref<Group>& root) {
    return root->stage()->screen().width;
}

/** What both have in common; nothing when they don't meet. */
std::optional<Bounds> common(const Bounds& one, const Bounds& other) {
    const Bounds both{std::max(one.xMin, other.xMin), std::max(one.yMin, other.yMin),
                      std::min(one.xMax, other.xMax), std::min(one.yMax, other.yMax)};
    if (both.width() < 0 || both.height() < 0) return {};
    return both;
}

}  // namespace

void Touches::touch(const Ref<Group>& root, Touch::Phase phase, std::int64_t finger, Point place,
                    std::int64_t time) {
    const double reach = tapSlip * widthOf(root);
    Listeners open;
    if (phase == Touch::Phase::began) {
        touch(root, Touch::Phase::cancelled, finger, place, time);  // in case that its last end was lost
        open = near(root, place, reach);
        if (unseen(open, place, time) || hasty(open, place, time)) return;
        Tap tap{open, place, reach};
        std::erase_if(tap.open, [](const Listener& listener) { return listener.object.lock()->catchable; });
        fingers_[finger] = {.touch = {.xStart = place.x,
                                      .yStart = place.y,
                                      .timeStart = time,
                                      .astray = astray(open, place, widthOf(root))},
                            .tap = std::make_shared<Tap>(std::move(tap))};
    }
    const auto known = fingers_.find(finger);
    if (known == fingers_.end()) return;

    auto& latest = known->second.touch;
    latest.phase = phase;
    latest.finger = finger;
    latest.x = place.x;
    latest.y = place.y;
    latest.time = time;

    auto now = latest;
    const auto holder = known->second.holder.lock();
    const auto tap = known->second.tap;
    if (now.over()) fingers_.erase(known);
    const double way = distance(tap->place, place);
    const bool tapped = now.ended() && way <= tapReach * widthOf(root);
    const bool slid = now.ended() && way > tap->reach;
    if (tapped) {
        tap->ended = tap->repeated = time;
        taps_.push_back(tap);
    }
    if (holder && !holder->removed()) {
        act(root, now, [&] { tell(*tap, holder, now); });
        tap->heard(holder, now, true);
        if (now.over()) cancel(*tap, now);
        return;
    }
    if (!now.began()) open = near(root, place, reach);
    // Nor was it meant for what has opened while the finger was down.
    if (tapped && !tap->reaches(open, place)) now.phase = Touch::Phase::cancelled;
    std::erase_if(open, [place](const Listener& listener) { return !listener.covers(place); });
    if (now.cancelled()) return cancel(*tap, now);
    act(root, now, [&] {
        for (const auto& listener : open) {
            const auto object = listener.object.lock();
            const bool catches = object && object->catchable;
            if (slid && object && !catches) return;
            if (!object || !tell(*tap, object, now)) continue;
            caught_ = catches;
            return;
        }
    });
    if (now.over()) cancel(*tap, now);
    // Nobody means a key that another finger drags along.
    const auto presses = fingers_.find(finger);
    if (!now.began() || presses == fingers_.end()) return;
    const auto key = presses->second.holder.lock();
    if (key && !key->ground && dragged(open)) dismiss(root, finger, time);
}

bool Touches::tell(Tap& tap, const std::shared_ptr<Object>& object, const Touch& touch) {
    std::erase_if(tap.told, [&object](const auto& other) { return other.lock() == object; });
    if (!touch.over()) tap.told.push_back(object);
    const bool kept = ask(*object, touch);
    tap.heard(object, touch, kept);
    return kept;
}

/** Whoever has heard of a finger hears of its end, wherever that is. */
void Touches::cancel(Tap& tap, Touch touch) {
    touch.phase = Touch::Phase::cancelled;
    for (const auto& told : std::exchange(tap.told, {}))
        if (const auto object = told.lock()) ask(*object, touch);
}

bool Touches::dragged(const Listeners& open) const {
    return std::ranges::any_of(fingers_, [&open](const auto& finger) {
        const auto holder = finger.second.drags ? finger.second.holder.lock() : nullptr;
        return holder && std::ranges::any_of(open, [&](const Listener& listener) {
                   return listener.object.lock() == holder;
               });
    });
}

void Touches::act(const Ref<Group>& root, const Touch& by, const std::function<void()>& deed) {
    const Objects before = screens(root);
    const int page = pages_;
    caught_ = false;
    deed();
    if (by.cancelled() || (pages_ == page && screens(root) == before)) return;
    surprises_.clear();
    if (caught_ || by.astray) {
        seenBy_ = by.time + (caught_ ? haste : patience);
        std::ranges::copy_if(screens(root), std::back_inserter(surprises_), [&before](const auto& screen) {
            return std::ranges::count(before, screen) == 0;
        });
    } else {
        std::erase_if(taps_, [&by](const auto& tap) { return tap->repeated < by.timeStart; });
    }
    takeOver(root, by);
}

/** What can be opened and closed, and is there now: each behind its layer. */
Touches::Objects Touches::screens(const Ref<Group>& root) {
    Objects found;
    for (const auto& layer : root.shared()->children_) {
        const auto* group = dynamic_cast<const Group*>(layer.get());
        if (!group || !group->opensScreens_) continue;
        found.push_back(layer);
        for (const auto& screen : group->children_)
            if (screen->visible || screen->touchable) found.push_back(screen);
    }
    return found;
}

/** All other fingers leave; those that a drag has carried along with their keys, too. */
void Touches::takeOver(const Ref<Group>& root, const Touch& by) {
    ++turns_;
    for (const auto& [finger, known] : std::map(fingers_)) {
        const auto holder = known.holder.lock();
        // A phone soon calls another finger by the name of one that has left.
        const bool same = finger == by.finger && known.touch.timeStart == by.timeStart;
        if (!same && (holder ? !holder->ground : !by.moved())) dismiss(root, finger, by.time);
    }
}

/** It leaves, and what it taps next at that spot is meant for the same. */
void Touches::dismiss(const Ref<Group>& root, std::int64_t finger, std::int64_t time) {
    const auto known = fingers_.find(finger);
    if (known == fingers_.end()) return;
    const auto tap = known->second.tap;
    tap->ended = tap->repeated = time;
    taps_.push_back(tap);
    touch(root, Touch::Phase::cancelled, finger, known->second.touch.place(), time);
}

/** Whoever taps on in the same spot means what he saw there, not what has come to lie under his finger. */
bool Touches::hasty(const Listeners& open, Point place, std::int64_t time) {
    std::erase_if(taps_, [time](const auto& tap) {
        return time - tap->repeated > haste || time - tap->ended > patience;
    });
    bool found = false;
    for (const auto& tap : taps_) {
        if (distance(tap->place, place) > tap->reach || tap->reaches(open, place)) continue;
        tap->repeated = time;
        found = true;
    }
    return found;
}

/** It was opened by chance: nobody means it yet, wherever he taps. */
bool Touches::unseen(const Listeners& open, Point place, std::int64_t time) {
    if (time - std::exchange(latest_, time) > haste || time > seenBy_) surprises_.clear();
    auto above = asked(open, place);
    while (above && std::ranges::count(surprises_, above) == 0) above = above->parent_.lock();
    return above != nullptr;
}

/** He has just tapped beside it, and not on it. */
bool Touches::astray(const Listeners& open, Point place, double width) const {
    const auto hit = asked(open, place);
    return hit && std::ranges::any_of(taps_, [&](const auto& tap) {
               return distance(tap->place, place) <= beside * width && !hit->bounds().contains(tap->place);
           });
}

void Touches::Tap::heard(const std::shared_ptr<Object>& object, const Touch& touch, bool kept) {
    for (Listener& listener : open)
        if (listener.object.lock() == object) listener.passes = !kept && (listener.passes || touch.began());
}

/** Whoever is asked now has already lain open then, and who took the tap hasn't gone from above him. */
bool Touches::Tap::reaches(const Listeners& now, Point at) const {
    // Figures move a little, and are the same.
    const auto isIn = [this, at](const Listeners& listeners, const std::shared_ptr<Object>& object) {
        return std::ranges::any_of(listeners, [&](const Listener& listener) {
            return listener.object.lock() == object && listener.covers(at, reach / 2);
        });
    };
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

void Touches::cancelAll(const Ref<Group>& root, std::int64_t time) {
    for (const auto& [finger, known] : std::map(fingers_))
        touch(root, Touch::Phase::cancelled, finger, known.touch.place(), time);
}

void Touches::hold(const std::shared_ptr<Object>& object, std::int64_t finger) {
    const auto known = fingers_.find(finger);
    if (known == fingers_.end()) return;
    const auto former = std::exchange(known->second.holder, object).lock();
    const Touch touch = known->second.touch;
    const bool begins = touch.moved() && !(former == object && known->second.drags);
    known->second.drags = touch.moved();
    if (former && former != object) {
        auto lost = touch;
        lost.phase = Touch::Phase::cancelled;
        std::erase_if(known->second.tap->told, [&](const auto& other) { return other.lock() == former; });
        ask(*former, lost);
    }
    if (begins) takeOver(object->stage()->root(), touch);
}

void Touches::letGo(const Object& object, std::int64_t finger) {
    const auto known = fingers_.find(finger);
    if (known != fingers_.end() && known->second.holder.lock().get() == &object) known->second.holder.reset();
}

/** No tap until now was meant for it. */
void Touches::forget(const Object& object) {
    for (const auto& tap : taps_)
        std::erase_if(tap->open,
                      [&](const auto& listener) { return listener.object.lock().get() == &object; });
}

bool Touches::Listener::covers(Point place, double give) const {
    return std::ranges::any_of(areas, [place, give](const Bounds& area) {
        return Bounds{area.xMin - give, area.yMin - give, area.xMax + give, area.yMax + give}.contains(place);
    });
}

/** Adds who wants to know of a finger in this area, in the order in which they are asked. Answers where the
    object lies in it; `wanted` tells that a group above depends on the answer. */
std::vector<Bounds> Touches::find(const std::shared_ptr<Object>& object, const Transform& above,
                                  const Bounds& area, bool wanted, Listeners& found) {
    if ((!object->visible || object->alpha <= 0) && !object->touchable) return {};
    const bool listens = !object->listeners_.empty();
    wanted = wanted || listens;

    const auto here = above * object->transform();
    const auto* group = dynamic_cast<const Group*>(object.get());
    std::optional<Bounds> open = area;
    if (!group || dynamic_cast<const Clip*>(group)) {
        if (!group && !wanted) return {};
        open = common(area, object->covers(here).value_or(Bounds{}));
        if (!open) return {};
    }
    std::vector<Bounds> covered;
    if (!group) covered.push_back(*open);
    if (group)
        for (auto child = group->children_.rbegin(); child != group->children_.rend(); ++child) {
            const auto more = find(*child, here, *open, wanted, found);
            covered.insert(covered.end(), more.begin(), more.end());
        }
    if (listens && !covered.empty()) found.push_back({object, covered});
    return covered;
}

/** Who is asked of a finger that is no further away than `reach`. */
Touches::Listeners Touches::near(const Ref<Group>& root, Point place, double reach) {
    Listeners found;
    find(root.shared(), {}, {place.x - reach, place.y - reach, place.x + reach, place.y + reach}, false,
         found);
    return found;
}

/** The topmost of them. */
std::shared_ptr<Object> Touches::asked(const Listeners& open, Point place) {
    const auto first = std::ranges::find_if(open, [place](const auto& one) { return one.covers(place); });
    return first == open.end() ? nullptr : first->object.lock();
}

std::vector<Ref<Object>> Touches::under(const Ref<Group>& root, Point place) {
    std::vector<Ref<Object>> found;
    for (const Listener& listener : near(root, place)) found.emplace_back(listener.object.lock());
    return found;
}

const Object* Touches::screenOf(const Object& object) {
    const auto above = object.parent_.lock();
    return !above || above->holdsScreens_ ? &object : screenOf(*above);
}

std::vector<Ref<Object>> Touches::inReach(const Ref<Group>& root) {
    Objects listening;
    collect(root.shared(), listening);
    std::vector<Ref<Object>> open;
    for (const auto& object : listening) {
        const auto asked = under(root, object->bounds().middle());
        if (!asked.empty() && asked.front().shared() == object) open.emplace_back(object);
    }
    return open;
}

void Touches::collect(const std::shared_ptr<Object>& object, Objects& listening) {
    if ((!object->visible || object->alpha <= 0) && !object->touchable) return;
    if (!object->listeners_.empty()) listening.push_back(object);
    if (const auto* group = dynamic_cast<const Group*>(object.get()))
        for (const auto& child : group->children_) collect(child, listening);
}

bool Touches::ask(Object& object, const Touch& touch) {
    bool kept = false;
    for (const auto& listener : std::vector(object.listeners_)) {
        const bool still =
            !object.removed() && std::ranges::find(object.listeners_, listener) != object.listeners_.end();
        if (still && (*listener)(touch)) kept = true;
    }
    return kept;
}

void Object::onTouch(const TouchListener& listener) {
    if (!removed_ && std::ranges::find(listeners_, listener) == listeners_.end())
        listeners_.push_back(listener);
}

void Object::stopTouches() {
    onTouch([](const Touch&) { return true; });
}

void Object::offTouch(const TouchListener& listener) {
    std::erase(listeners_, listener);
}

void Object::hold(std::int64_t finger) {
    if (stage_ && !removed_) stage_->touches_->hold(shared_from_this(), finger);
}

void Object::letGo(std::int64_t finger) {
    if (stage_ && !removed_) stage_->touches_->letGo(*this, finger);
}

void Object::becomeAnother() {
    if (stage_ && !removed_) stage_->touches_->forget(*this);
}

void Stage::touch(Touch::Phase phase, std::int64_t finger, double x, double y) {
    // What waits beyond the content's sides isn't seen there, on a broad screen either.
    const bool beside = phase == Touch::Phase::began && (x < 0 || x > screen_.width);
    if (!still_ && !beside) touches_->touch(root_, phase, finger, {x, y}, clock_.now());
}

void Stage::act(const Touch& by, const std::function<void()>& deed) {
    Touch now = by;
    now.time = clock_.now();
    touches_->act(root_, now, deed);
}

void Stage::turnPage() {
    touches_->turnPage();
}

int Stage::turns() const {
    return touches_->turns();
}

void Stage::cancelTouches() {
    touches_->cancelAll(root_, clock_.now());
}

}  // namespace stage
