// The card of a table: who works there stands behind a key that tells his level and what the next one costs.
// At a free table there is a button that hires somebody.
//
// People learn up to level 10; then they may make room for a robot, which can be improved as long as there
// are coins.
#pragma once

#include <memory>
#include <optional>

#include "floor/figure.h"
#include "floor/sleep_zs.h"
#include "game/staff.h"
#include "scene/lift.h"
#include "scene/meter.h"
#include "scene/props.h"

struct Scene;
class RobotArrival;
class Worker;

class WorkerCard : public View {
  public:
    WorkerCard(Scene& scene, int slot, const Ref<Group>& parent);
    ~WorkerCard() override;

    const int slot;
    Prop<Group> group;
    Prop<Group> key;          // with his level and the price
    Ref<Sprite> keyFace;      // looks pressed until it has sprung back
    Prop<Sprite> hireButton;  // at a free table

    void refresh();
    /** Which of his keys can be paid. */
    void showPayable();
    /** From above, to where he belongs. */
    void dropIn();
    /** He drops in, or a robot does for him. */
    bool comes() const { return converting() || group.anim.running(); }
    bool converting() const;
    /** Whatever moves is at its end at once. */
    void settle();
    /** For a while he makes a face; then he looks at his work again. */
    void feel(std::string_view eyes, std::string_view mouth, int milliseconds);
    /** Somebody who may get a medal hopes for it. */
    void hope();
    void wobble();
    void wakeUp();
    /** The bonus has just become larger. */
    void popBonus();

  private:
    friend class RobotArrival;

    Worker& worker() const;
    const WorkerStats& stats() const;
    void createFreePlace();
    void createKey();
    void createBonus();

    void dress();
    void showKey();
    void showPrice(const NextStep& step);
    void placePrice();
    void showBonus();
    void restFace();
    void showSleep(bool asleep);

    bool onTap(const Touch& touch);
    void stirSleeper();
    void showPressed(bool pressed);
    void pressKey();
    void take(NextStep::Kind kind);
    void trained();
    void improved();
    void becomeRobot();
    void land();

    Scene& scene_;
    Ref<Group> free_;
    Ref<Group> person_;
    Ref<Group> hands_;
    Figure figure_;
    Ref<Sprite> medal_;
    std::unique_ptr<SleepZs> zs_;

    Ref<Text> price_;
    Ref<Sprite> coin_;
    Ref<Sprite> tick_;  // instead of a price: nobody can teach him more
    Ref<Picture> bay_;
    Face offered_;  // the robot that may take his place
    Meter meter_;

    Ref<Group> bonus_;
    Prop<Text> bonusText_;

    std::string look_;  // what he wears
    bool asleep_ = false;
    bool offers_ = false;         // holds a robot's head
    std::int64_t robotFrom_ = 0;  // who was trained until now is no robot at the next tap
    bool pressed_ = false;
    stage::Timer springs_{stage_.schedule};
    stage::Timer mood_{stage_.schedule};
    stage::Timer closeEyes_{stage_.schedule};
    int stirred_ = 0;
    Tween wobble_;
    std::unique_ptr<RobotArrival> arrival_;
    std::optional<Lift> statusBar_;  // he drops in from behind it
};
