// A thing that the player sees and uses. What a view starts here (tweens, timers, touches, buttons)
// ends with the view, so a call can never reach one that is gone.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "stage/stage.h"

namespace stage {

/** How a button answers a finger. The defaults are the game's. */
struct Press {
    double time = 100;  // milliseconds until it has sprung back, and acts
    Ease ease = Ease::linear;
    double pressed = 0.95;             // of its resting scale
    std::function<bool()> guard = {};  // asked first; false leaves the touch alone
    std::function<void()> down = {};   // when it is pressed, and again when the finger comes back in
    std::function<void()> up = {};     // when it is let go, or the finger leaves it
    std::function<void()> sound = {};  // when it is let go inside
    bool keeps = true;                 // what it answers to the touch
};

class View {
  public:
    explicit View(Stage& stage) : stage_(stage) {}
    virtual ~View();
    View(const View&) = delete;
    View& operator=(const View&) = delete;

  protected:
    using Act = std::function<void()>;

    Tween tween(const Ref<Object>& object, const Goal& goal, const Pace& pace, Act done = {});
    /** A call later; it can be cancelled by the timer that is returned. */
    std::shared_ptr<Timer> after(std::int64_t milliseconds, Act act);
    std::shared_ptr<Timer> every(std::int64_t milliseconds, Act act, int times = 0);
    TouchListener onTouch(const Ref<Object>& object, TouchFunction function);
    /** Pressed it shrinks; released inside its bounds it springs back and then acts. Released outside,
        or cancelled, it only springs back. */
    void button(const Ref<Object>& object, Press press, Act act);
    void button(const Ref<Object>& object, Act act) { button(object, Press{}, std::move(act)); }
    /** For calls that others keep: does nothing once the view is gone. */
    Act whileHere(Act act) const;

    Stage& stage_;

  private:
    std::shared_ptr<bool> here_ = std::make_shared<bool>(true);
    std::vector<std::weak_ptr<Timer>> timers_;
    std::vector<Tween> tweens_;
    std::vector<std::pair<std::weak_ptr<Object>, TouchListener>> touches_;
};

}  // namespace stage
