#include "stage/view.h"

#include <algorithm>

#include "stage/stage.h"
#include "stage/touches.h"

namespace stage {

namespace {

// How a button springs back that was not meant.
const Pace springBack{.time = 30, .ease = Ease::inQuad};

void call(const std::function<void()>& function) {
    if (function) function();
}

}  // namespace

struct View::Button {
    Press press;
    Act act;
    std::shared_ptr<Object> object;
    Point rest = {};          // its resting scales
    std::int64_t finger = 0;  // the one that presses it
    bool pressed = false;     // until that finger leaves the screen, or is taken
    bool inside = false;      // the finger is within its bounds
    bool acts = false;        // once it has sprung back
    Tween back = {};
    int turns = 0;  // of the stage, since when it acts

    bool begin(const Touch& touch) {
        if (press.guard && !press.guard()) return false;
        if (press.ready && !press.ready()) return true;
        const bool taken = pressed && finger != touch.finger;
        if (taken || (acts && back.running())) return press.keeps;

        if (press.rest.x != 0)
            rest = press.rest;
        else if (!pressed && !back.running())
            rest = {object->scaleX, object->scaleY};
        back.cancel();
        finger = touch.finger;
        pressed = inside = true;
        object->scaleX = rest.x * press.pressed;
        object->scaleY = rest.y * press.pressed;
        object->hold(finger);
        call(press.down);
        return press.keeps;
    }

    /** Tests the bounds that it has at rest, else a tap on its very edge would miss. Nobody means a button
        that has gone from under the finger. */
    bool contains(Point place) const {
        if (!object->shown()) return false;
        const Point now{object->scaleX, object->scaleY};
        object->scaleX = rest.x, object->scaleY = rest.y;
        const bool within = object->bounds().contains(place);
        object->scaleX = now.x, object->scaleY = now.y;
        return within;
    }
};

View::~View() {
    *here_ = false;
    for (auto& running : tweens_) running.cancel();
    for (const auto& [object, listener] : touches_)
        if (const auto touched = object.lock()) touched->offTouch(listener);
    for (Ref<Object>& object : owned_) object.remove();
}

Tween View::tween(const Ref<Object>& object, const Goal& goal, const Pace& pace, Act done) {
    std::erase_if(tweens_, [](const Tween& other) { return !other.running(); });
    return tweens_.emplace_back(stage_.tweens.start(object, goal, pace, std::move(done)));
}

void View::after(std::int64_t milliseconds, Act act) {
    std::erase_if(timers_, [](const Timer& timer) { return !timer.running(); });
    timers_.emplace_back(stage_.schedule).after(milliseconds, std::move(act));
}

TouchListener View::onTouch(const Ref<Object>& object, TouchFunction function) {
    std::erase_if(touches_, [](const auto& touch) { return touch.first.expired(); });
    auto listener = touchListener(std::move(function));
    if (object) object.shared()->onTouch(listener);
    touches_.emplace_back(object.shared(), listener);
    return listener;
}

void View::button(const Ref<Object>& object, Press press, Act act) {
    const auto button = std::make_shared<Button>(Button{std::move(press), std::move(act), object.shared()});
    onTouch(object, [this, button](const Touch& touch) {
        if (touch.began()) return button->begin(touch);
        if (button->pressed && touch.finger == button->finger) follow(button, touch);
        return button->press.keeps;
    });
}

/** Something else has opened over it since it was let go, and doesn't only fly past. */
bool View::covered(Object& key) const {
    if (!key.shown()) return false;  // it went with the dialog that it closes
    const Ref<Group> root = stage_.root();
    const Bounds place = key.bounds();
    for (const double across : {0.2, 0.5, 0.8})
        for (const double down : {0.2, 0.5, 0.8}) {
            auto asked = Touches::under(
                root, {place.xMin + across * place.width(), place.yMin + down * place.height()});
            std::erase_if(asked, [](const Ref<Object>& one) { return one->catchable; });
            if (asked.empty() || Touches::screenOf(*asked.front()) == Touches::screenOf(key)) return false;
        }
    return true;
}

void View::follow(const std::shared_ptr<Button>& button, const Touch& touch) {
    const auto& press = button->press;
    const bool wasInside =
        std::exchange(button->inside, !touch.cancelled() && button->contains(touch.place()));
    if (touch.over()) {
        button->pressed = false;
        button->acts = button->inside && (!press.ready || press.ready());
        const Goal rest{.scaleX = button->rest.x, .scaleY = button->rest.y};
        const Pace pace = button->acts ? Pace{.time = press.time, .ease = press.ease} : springBack;
        Stage& stage = stage_;
        button->back = tween(Ref(button->object), rest, pace, [this, button, touch] {
            const bool late = button->turns != stage_.turns();
            if (button->acts && (button->press.decided || !(late || covered(*button->object))))
                stage_.act(touch, button->act);
        });
        // From here on the view may be gone.
        if (button->acts) call(press.sound), call(press.decided);
        if (wasInside || button->inside) call(press.up);
        button->turns = stage.turns();
    } else if (button->inside != wasInside) {
        call(button->inside ? press.down : press.up);
    }
}

}  // namespace stage
