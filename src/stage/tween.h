// Moves an object's fields over time.
//
//   tween(head, {.rotation = 6}, {.time = 120, .ease = Ease::outQuad}, [this] { showBubble(); });
//
// Start values are read when the tween begins, after its delay. Only the fields named are touched, so
// several tweens run side by side on one object. At the end the exact values stand, then `done` is
// called, once; it may start the next tween, which begins with the next frame. Cancelling a tween, or
// removing its object, leaves everything as it is and calls nothing.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "stage/clock.h"
#include "stage/object.h"

namespace stage {

enum class Ease { linear, inQuad, outQuad, inOutQuad, inExpo, outExpo };

/** How far a tween has come, from 0 to 1, when `share` of its time is over. */
double eased(Ease ease, double share);

/** Where the fields shall stand at the end. */
struct Goal {
    std::optional<double> x = {};
    std::optional<double> y = {};
    std::optional<double> scaleX = {};
    std::optional<double> scaleY = {};
    std::optional<double> rotation = {};
    std::optional<double> alpha = {};
    std::optional<double> fillX = {};  // these three: boxes with a pattern
    std::optional<double> fillY = {};
    std::optional<double> fillRotation = {};
    std::optional<double> ownWidth = {};  // boxes and pictures
};

struct Pace {
    double time = 500;  // milliseconds
    Ease ease = Ease::linear;
    double delay = 0;
    bool by = false;  // the goal is added to the start values
};

class Tweens;

/** A tween, as who started it sees it. Everything is harmless once it is over. */
class Tween {
  public:
    Tween() = default;
    void cancel();
    void pause();
    void resume();
    /** True until it is over or cancelled, also while it is delayed or paused. */
    bool running() const;

  private:
    friend class Tweens;
    struct Run;
    std::weak_ptr<Run> run_;
};

/** Runs the tweens of a stage. */
class Tweens {
  public:
    using Done = std::function<void()>;

    explicit Tweens(const Clock& clock) : clock_(clock) {}

    Tween start(const Ref<Object>& object, const Goal& goal, const Pace& pace, Done done = {});
    void cancel(const Ref<Object>& object);
    /** Moves everything to where it is by now. */
    void advance();
    /** Shows where everything will be so many milliseconds later; nothing begins or ends. 0 takes that back.
     */
    void show(std::int64_t ahead) const;
    /** How many are running. */
    int count() const;

  private:
    const Clock& clock_;
    std::vector<std::shared_ptr<Tween::Run>> runs_;
};

}  // namespace stage
