// Dragging the floor sideways leads to the next factory. All that stands on it follows the finger; once
// the way is far enough the arrow of that side lights up, and letting go slides the factory out. Let go
// earlier, it snaps back.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "game/hold.h"
#include "scene/grip.h"
#include "scene/props.h"
#include "stage/signal.h"

struct Scene;

class Swipe : public View {
  public:
    explicit Swipe(Scene& scene);

    /** Never keeps a touch: taps on the floor are others' business. */
    bool floorSwipeTouch(const Touch& touch);
    /** Brings a factory back that is off its place. */
    void slideBackToZero();
    /** The same at once: a second finger has chosen another tab, and what belongs to this one is about to go.
     */
    void giveUp();

    /** Asks other rooms what of theirs stands on the floor now, and follows it. What has gone with its tab,
       or is on its way out, doesn't. */
    using Follows = std::function<void(Prop<Group>&)>;
    stage::Signal<const Follows&> moving;

  private:
    /** What follows the finger. */
    struct Layer {
        Ref<Object> object;
        double restX = 0;
        Tween* slide = nullptr;  // others may move it, too
    };
    std::vector<Layer> layers() const;

    bool allowed() const;
    bool displaced() const;
    /** How far the finger has dragged the floor; towards no factory it doesn't move. */
    double dragOf(const Touch& touch) const;
    void move(const Touch& touch);
    void end(const Touch& touch);
    void letGo();
    void lightArrows(int towards);
    void slide(double by, Ease ease, std::function<void()> done);
    void stopSliding();
    void rest();
    void slidePageOut(int towards);
    void welcome();
    void finishPageChange(int towards);

    Scene& scene_;
    const double startThreshold_;  // how far a finger goes before the floor follows it
    const double pageThreshold_;   // and how far before letting go changes the page
    const double dragLimit_;
    const double jumpLimit_;  // from one move to the next

    Grip grip_;
    double previousDrag_ = 0;
    int towards_ = 0;      // the factory that letting go leads to: -1 the previous one, 1 the next, 0 none
    bool locked_ = false;  // from when a page slides out until shortly after
    std::optional<Hold> turns_;  // while it slides
    std::vector<Tween> slides_;
};
