#include "stage/touches.h"

#include <algorithm>
#include <ranges>

#include "stage/stage.h"

namespace stage {

void Touches::touch(const Ref<Group>& root, Touch::Phase phase, std::int64_t finger, Point place,
                    std::int64_t time) {
    if (phase == Touch::Phase::began) {
        touch(root, Touch::Phase::cancelled, finger, place, time);  // in case that its last end was lost
        fingers_[finger].touch = {.xStart = place.x, .yStart = place.y, .timeStart = time};
    }
    const auto known = fingers_.find(finger);
    if (known == fingers_.end()) return;

    auto& latest = known->second.touch;
    latest.phase = phase;
    latest.finger = finger;
    latest.x = place.x;
    latest.y = place.y;
    latest.time = time;

    const auto now = latest;
    const auto holder = known->second.holder.lock();
    if (now.over()) fingers_.erase(known);
    if (holder && !holder->removed()) {
        ask(*holder, now);
        return;
    }
    Objects found;
    find(root.shared(), {}, place, false, found);
    for (const auto& object : found)
        if (ask(*object, now)) return;
}

void Touches::cancelAll(const Ref<Group>& root, std::int64_t time) {
    for (const auto& [finger, known] : std::map(fingers_))
        touch(root, Touch::Phase::cancelled, finger, known.touch.place(), time);
}

void Touches::hold(const std::shared_ptr<Object>& object, std::int64_t finger) {
    const auto known = fingers_.find(finger);
    if (known == fingers_.end()) return;
    const auto former = std::exchange(known->second.holder, object).lock();
    if (!former || former == object) return;
    auto lost = known->second.touch;
    lost.phase = Touch::Phase::cancelled;
    ask(*former, lost);
}

void Touches::letGo(const Object& object, std::int64_t finger) {
    const auto known = fingers_.find(finger);
    if (known != fingers_.end() && known->second.holder.lock().get() == &object) known->second.holder.reset();
}

/** Adds who wants to know of a finger at this place, in the order in which they are asked. Answers whether
    the object lies under it; `wanted` tells that a group above depends on the answer. */
bool Touches::find(const std::shared_ptr<Object>& object, const Transform& above, Point place, bool wanted,
                   Objects& found) {
    if ((!object->visible || object->alpha <= 0) && !object->touchable) return false;
    const bool listens = !object->listeners_.empty();
    wanted = wanted || listens;

    const auto here = above * object->transform();
    const auto covers = [&] { return object->covers(here).value_or(Bounds{}).contains(place); };
    const auto* group = dynamic_cast<const Group*>(object.get());
    bool under = false;
    if (!group)
        under = wanted && covers();
    else if (!dynamic_cast<const Clip*>(group) || covers())
        for (const auto& child : std::views::reverse(group->children_))
            under = find(child, here, place, wanted && !under, found) || under;
    if (under && listens) found.push_back(object);
    return under;
}

std::vector<Ref<Object>> Touches::under(const Ref<Group>& root, Point place) {
    Objects found;
    find(root.shared(), {}, place, false, found);
    return {found.begin(), found.end()};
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

void Stage::touch(Touch::Phase phase, std::int64_t finger, double x, double y) {
    if (!still_) touches_->touch(root_, phase, finger, {x, y}, clock_.now());
}

void Stage::cancelTouches() {
    touches_->cancelAll(root_, clock_.now());
}

}  // namespace stage
