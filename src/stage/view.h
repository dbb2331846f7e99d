// A thing that the player sees and uses. What a view owns on the stage and starts here (tweens, timers,
// touches, buttons) ends with the view, so a call can never reach one that is gone. A view may end in any of
// these calls.
//
//   class Lamp : public View {
//     public:
//       explicit Lamp(Stage& stage) : View(stage) {
//           button(bulb_, [this] { blink_.every(500, [this] { bulb_->visible = !bulb_->visible; }, 10); });
//       }
//
//     private:
//       Ref<Picture> bulb_ = own(stage_.root()->picture("graphics/brontell_recruit_lamp_01.png"));
//       Timer blink_{stage_.schedule};
//   };
#pragma once

#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "stage/signal.h"
#include "stage/stage.h"

namespace stage {

/** How a button answers a finger. The defaults are the game's. */
struct Press {
    double time = 100;  // milliseconds until it has sprung back, and acts
    Ease ease = Ease::linear;
    double pressed = 0.95;             // of its resting scale
    Point rest = {};                   // that scale, if it may be pressed in mid-tween; else as it stands
    std::function<bool()> guard = {};  // asked first; false leaves the touch to what lies beneath
    /** Asked next, and again when it is let go, for another finger may have been quicker; false keeps the
        touch and does nothing. */
    std::function<bool()> ready = {};
    std::function<void()> down = {};   // when it is pressed, and again when the finger comes back in
    std::function<void()> up = {};     // when it is let go, or the finger leaves it
    std::function<void()> sound = {};  // when it is let go inside
    /** The same, and more than a sound: it has begun. Then it acts whatever opens over it meanwhile; else it
        doesn't, once nothing of it can be touched any more. */
    std::function<void()> decided = {};
    bool keeps = true;  // what it answers to the touch
};

class View {
  public:
    explicit View(Stage& stage) : stage_(stage) {}
    virtual ~View();
    View(const View&) = delete;
    View& operator=(const View&) = delete;

  protected:
    using Act = std::function<void()>;

    /** What it has put on the stage leaves with it. */
    template <class Kind>
    Ref<Kind> own(const Ref<Kind>& object) {
        owned_.push_back(object);
        return object;
    }
    Tween tween(const Ref<Object>& object, const Goal& goal, const Pace& pace, Act done = {});
    /** A call later. One that is set anew or cancelled wants a field: `Timer blink_{stage_.schedule};` */
    void after(std::int64_t milliseconds, Act act);
    TouchListener onTouch(const Ref<Object>& object, TouchFunction function);
    /** Pressed it shrinks; released inside its bounds it springs back and then acts. Released outside,
        or cancelled, it only springs back. While it springs back to act, further presses do nothing. */
    void button(const Ref<Object>& object, Press press, Act act);
    void button(const Ref<Object>& object, Act act) { button(object, Press{}, std::move(act)); }
    template <class... Args>
    void listen(Signal<Args...>& signal, std::type_identity_t<std::function<void(Args...)>> listener) {
        heard_.push_back(signal.listen(std::move(listener)));
    }
    /** For calls that others keep, as the device's services do: does nothing once the view is gone. */
    template <class Call>
    auto whileHere(Call call) const {
        return [here = here_, call = std::move(call)](auto&&... args) {
            if (*here) call(std::forward<decltype(args)>(args)...);
        };
    }

    Stage& stage_;

  private:
    struct Button;
    bool covered(Object& key) const;
    void follow(const std::shared_ptr<Button>& button, const Touch& touch);

    std::shared_ptr<bool> here_ = std::make_shared<bool>(true);
    std::vector<Timer> timers_;
    std::vector<Tween> tweens_;
    std::vector<std::pair<std::weak_ptr<Object>, TouchListener>> touches_;
    std::vector<std::shared_ptr<void>> heard_;
    std::vector<Ref<Object>> owned_;
};

}  // namespace stage
