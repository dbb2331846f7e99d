/*
 * Takes the phases of each finger, finds who listens under it and asks them from the top down
 * until one keeps the touch. A finger enters fingers_ when it begins and leaves when it ends or is
 * cancelled. find() walks the tree for listeners, and tell() passes the touch on through act().
 * That compares the screens before and after, reports a change to intent_ and sends other fingers
 * away through takeOver() and dismiss(). Object and Stage reach all this through the short
 * functions at the end.
 */
#include "stage/touches.h"

#include <algorithm>
#include <optional>

#include "stage/stage.h"

namespace stage {

namespace {

/** What both have in common; nothing when they don't meet. */
std::optional<Bounds> common(const Bounds& one, const Bounds& other) {
    const Bounds both{std::max(one.xMin, other.xMin), std::max(one.yMin, other.yMin),
                      std::min(one.xMax, other.xMax), std::min(one.yMax, other.yMax)};
    // Bounds that merely touch still meet, so an area without width, a mere point, can hit
    // something.
    if (both.width() < 0 || both.height() < 0) return {};
    return both;
}

}  // namespace

void Touches::touch(Touch::Phase phase, std::int64_t finger, Point place, std::int64_t time) {
    const double reach = tapSlip * root_->stage()->screen().width;
    Listeners open;
    if (phase == Touch::Phase::began) {
        touch(Touch::Phase::cancelled, finger, place, time);  // in case that its last end was lost
        open = near(root_, place, reach);
        // A refused finger never enters fingers_, so its later phases are dropped below and nobody
        // hears of it.
        if (!intent_.meant(open, place, time)) return;
        Tap tap{open, place, reach};
        std::erase_if(tap.open, [](const Listener& listener) { return listener.object.lock()->catchable; });
        fingers_[finger] = {.touch = {.xStart = place.x, .yStart = place.y, .timeStart = time},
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

    // Copies are used from here on, since the entry is erased before anybody hears of the end. A
    // listener that then calls hold() for this finger changes nothing.
    auto now = latest;
    const auto holder = known->second.holder.lock();
    const auto tap = known->second.tap;
    const bool slid = now.ended() && tap->way(place) > reach;
    const bool tapped = now.ended() && !slid && !known->second.drags;
    if (now.over()) fingers_.erase(known);
    if (tapped) intent_.tapped(tap, time);
    if (holder && !holder->removed()) {
        tell(*tap, holder, now);
        tap->heard(holder, now, true);
        if (now.over()) cancel(*tap, now);
        return;
    }
    if (!now.began()) open = near(root_, place, reach);
    // Nor was it meant for what has opened while the finger was down.
    if (tapped && !tap->reaches(open, place)) now.phase = Touch::Phase::cancelled;
    // The search within reach served intent_ and the check above; asked is only who lies under the
    // spot itself.
    std::erase_if(open, [place](const Listener& listener) { return !listener.covers(place); });
    if (now.cancelled()) return cancel(*tap, now);
    for (const auto& listener : open) {
        const auto object = listener.object.lock();
        // A finger that slid too far is no tap: its end goes to catchable objects on top, and the
        // first other one stops the round.
        if (slid && object && !object->catchable) break;
        if (object && tell(*tap, object, now)) break;
    }
    if (now.over()) cancel(*tap, now);
    // Nobody means a key that another finger drags along, but maybe to drag on.
    const auto presses = fingers_.find(finger);
    // A listener may have ended the finger or taken hold of it, so it is looked up anew. If it
    // holds a key while another finger drags something here, it holds the dragged object instead,
    // or is dismissed when that is the ground.
    if (!now.began() || presses == fingers_.end()) return;
    const auto key = presses->second.holder.lock();
    const auto dragged = key && !key->ground ? draggedAmong(open) : nullptr;
    if (dragged) dragged->ground ? dismiss(finger, time) : hold(dragged, finger);
}

bool Touches::tell(Tap& tap, const std::shared_ptr<Object>& object, Touch touch) {
    // Taken out before it is added again, so an object is listed once. At the end it isn't added,
    // and cancel() won't tell it a second time.
    std::erase_if(tap.told, [&object](const auto& other) { return other.lock() == object; });
    if (!touch.over()) tap.told.push_back(object);
    touch.astray = intent_.astray(*object, touch);
    bool kept = false;
    const auto deed = [&] { kept = ask(*object, touch); };
    act(touch, deed, object->catchable);
    tap.heard(object, touch, kept);
    return kept;
}

/** Whoever has heard of a finger hears of its end, wherever that is. */
void Touches::cancel(Tap& tap, Touch touch) {
    touch.phase = Touch::Phase::cancelled;
    // The list is emptied first, so nobody hears twice if a listener leads back here.
    for (const auto& told : std::exchange(tap.told, {}))
        if (const auto object = told.lock()) ask(*object, touch);
}

/** What another finger drags along. */
std::shared_ptr<Object> Touches::draggedAmong(const Listeners& open) const {
    for (const auto& [finger, known] : fingers_)
        for (const Listener& listener : open)
            if (const auto object = listener.object.lock(); known.drags && object == known.holder.lock())
                return object;
    return nullptr;
}

void Touches::act(const Touch& by, const std::function<void()>& deed, bool caught) {
    const Objects before = screens();
    const int page = pages_;
    deed();
    Objects now = screens();
    // A screen that has gone counts as a change too: the lists differ, though nothing new is left
    // for opened(). A new page counts even when the screens are the same.
    if (by.cancelled() || (pages_ == page && now == before)) return;
    std::erase_if(now, [&before](const auto& screen) { return std::ranges::count(before, screen) > 0; });
    intent_.opened(now, by, caught);
    takeOver(by);
}

/** What can be opened and closed, and is there now: each behind its layer. */
Touches::Objects Touches::screens() const {
    Objects found;
    for (const auto& layer : root_.shared()->children_) {
        const auto* group = dynamic_cast<const Group*>(layer.get());
        if (!group || !group->opensScreens_) continue;
        found.push_back(layer);
        // A hidden screen that can be touched counts as open, as it does in find().
        for (const auto& screen : group->children_)
            if (screen->visible || screen->touchable) found.push_back(screen);
    }
    return found;
}

/** All other fingers leave; those that a drag has carried along with their keys, too. */
void Touches::takeOver(const Touch& by) {
    ++turns_;
    for (const auto& [finger, known] : std::map(fingers_)) {
        const auto holder = known.holder.lock();
        // If a tap changed the screens, fingers without a holder leave; if a drag did, they stay.
        // Held ones leave either way, unless the ground holds them. The loop runs over a copy,
        // since dismiss() erases from fingers_.
        if (!known.touch.sameFinger(by) && (holder ? !holder->ground : !by.moved())) dismiss(finger, by.time);
    }
}

/** It leaves, and what it taps next at that spot is meant for the same. */
void Touches::dismiss(std::int64_t finger, std::int64_t time) {
    const auto known = fingers_.find(finger);
    if (known == fingers_.end()) return;
    intent_.tapped(known->second.tap, time);
    touch(Touch::Phase::cancelled, finger, known->second.touch.place(), time);
}

void Touches::cancelAll(std::int64_t time) {
    for (const auto& [finger, known] : std::map(fingers_))
        touch(Touch::Phase::cancelled, finger, known.touch.place(), time);
}

void Touches::hold(const std::shared_ptr<Object>& object, std::int64_t finger) {
    const auto known = fingers_.find(finger);
    if (known == fingers_.end()) return;
    const auto former = std::exchange(known->second.holder, object).lock();
    const Touch touch = known->second.touch;
    // Holding during a move makes it a drag, and the first such hold sends the other fingers away.
    // A hold taken as the finger lands is no drag, so the finger may still tap.
    const bool begins = touch.moved() && !(former == object && known->second.drags);
    known->second.drags = touch.moved();
    if (former && former != object) {
        auto lost = touch;
        lost.phase = Touch::Phase::cancelled;
        // The former holder hears of its loss right here, so it must not be on the list for the
        // end.
        std::erase_if(known->second.tap->told, [&](const auto& other) { return other.lock() == former; });
        ask(*former, lost);
    }
    if (begins) takeOver(touch);
}

void Touches::letGo(const Object& object, std::int64_t finger) {
    const auto known = fingers_.find(finger);
    // Only the present holder can let go. After that, the next phase is asked of all under the
    // finger again.
    if (known != fingers_.end() && known->second.holder.lock().get() == &object) known->second.holder.reset();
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
    // A plain group sets no limit, a Clip narrows the area for its children, and any other object
    // must meet the area itself. That one is measured only if it or a group above listens.
    if (!group || dynamic_cast<const Clip*>(group)) {
        if (!group && !wanted) return {};
        open = common(area, object->covers(here).value_or(Bounds{}));
        if (!open) return {};
    }
    std::vector<Bounds> covered;
    if (!group) covered.push_back(*open);
    if (group)
        for (auto child = group->children_.rbegin(); child != group->children_.rend(); ++child) {
            // Children are visited from last to first, since the last lies on top and must be
            // asked first.
            const auto more = find(*child, here, *open, wanted, found);
            covered.insert(covered.end(), more.begin(), more.end());
        }
    // A group comes after its children and feels a finger just where they lie; with none of them
    // in the area it isn't asked.
    if (listens && !covered.empty()) found.push_back({object, covered});
    return covered;
}

/** Who is asked of a finger that is no further away than `reach`. */
Listeners Touches::near(const Ref<Group>& root, Point place, double reach) {
    Listeners found;
    find(root.shared(), {}, {place.x - reach, place.y - reach, place.x + reach, place.y + reach}, false,
         found);
    return found;
}

std::vector<Ref<Object>> Touches::under(const Ref<Group>& root, Point place) {
    std::vector<Ref<Object>> found;
    for (const Listener& listener : near(root, place)) found.emplace_back(listener.object.lock());
    return found;
}

const Object* Touches::screenOf(const Object& object) {
    const auto above = object.parent_.lock();
    // Climbs until the parent is one that holds screens, or there is no parent.
    return !above || above->holdsScreens_ ? &object : screenOf(*above);
}

std::vector<Ref<Object>> Touches::inReach(const Ref<Group>& root) {
    Objects listening;
    collect(root.shared(), listening);
    std::vector<Ref<Object>> open;
    for (const auto& object : listening) {
        // An object is in reach when it is the first to be asked at its middle. One whose middle
        // lies beneath another listener is left out, even if its edges are free.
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
    // A listener may add or remove others or the object itself, so the loop runs over a copy and
    // checks before each call that the listener is still there. A true answer doesn't stop the
    // round among the object's own listeners.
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
    // Answering true to every touch keeps it from what lies beneath.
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
    // Only a beginning is turned away beside the content; a finger that slides out there still
    // gets its moves and its end.
    if (!still_ && !beside) touches_->touch(phase, finger, {x, y}, clock_.now());
}

void Stage::act(const Touch& by, const std::function<void()>& deed) {
    Touch now = by;
    // The deed may come later than the touch that caused it, so intent_ must get the time of now.
    now.time = clock_.now();
    touches_->act(now, deed);
}

void Stage::turnPage() {
    touches_->turnPage();
}

int Stage::turns() const {
    return touches_->turns();
}

void Stage::cancelTouches() {
    touches_->cancelAll(clock_.now());
}

}  // namespace stage
