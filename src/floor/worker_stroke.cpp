// How a worker strikes: half a stroke at a time, from the tool's pose, as fast as his experience allows.
#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/work.h"
#include "scene/scene.h"

namespace {

constexpr int hurryTime = 1000;   // milliseconds that a tap on the floor can be seen in his face
// With a stroke of 500 ms he waits up to 200 ms.
constexpr int longestPause = 40;  // percent of a stroke, before the first one: nobody strikes in step

// To music; robots jerk
constexpr Point nodPlace{-7, 4};
const Pace personNods{.time = 200, .ease = Ease::inQuad};
// The delay and the jerk make 190 ms, so a robot's head arrives at about the same time as a
// person's.
const Pace robotNods{.time = 50, .delay = 140};

constexpr double personsBest = 10;
constexpr double robotHaste = -5;

}  // namespace

double Worker::strokeTime() const {
    return workPace(level(), workBoost(scene_.game)).stroke;
}

double Worker::swipeSpeed() const {
    return workPace(level(), workBoost(scene_.game)).swipe;
}

// animPhase_ isn't reset: after a break he begins again with the half that was cut short, from its
// start.
void Worker::work() {
    if (!canStrike() || animPaused) return;
    holdTool(raised_);
    tool->visible = group->visible;
    updateWorkFace();
    strokeStep(speededUp_ ? 0 : randomBetween(0, longestPause) / 100.0 * strokeTime());
}

void Worker::holdTool(Point place) {
    tool->place(place.x, place.y);
    rightHand->place(place.x + grip_.x, place.y + grip_.y);
}

// One half of a stroke. Its end turns the phase and calls this again, so the loop runs until the
// first check fails; after a slide, endSwipe() starts it anew through resumeWork().
void Worker::strokeStep(double pause) {
    if (!canStrike() || animPaused || productSwipeAnimation || pickUpActive) return;
    stroke_.cancel();
    rightHand.anim.cancel();

    if (level() > personsBest) haste_ = robotHaste;
    const HalfStroke half = halfStroke(*pose_, animPhase_, strokeTime(), haste_);
    const Point from = half.strikes ? raised_ : hit_;
    Point to = half.strikes ? hit_ : raised_;
    if (half.wavers) to.x += waver_;
    holdTool(from);
    tool->rotation = half.strikes ? pose_->rotation : pose_->hitRotation;
    const Goal goal{.x = to.x, .y = to.y, .rotation = half.strikes ? pose_->hitRotation : pose_->rotation};
    const Pace pace{.time = half.time, .ease = half.ease, .delay = pause};
    // Same pace and same way as the tool, shifted by the grip, so the hand stays on the handle.
    rightHand.anim = tween(rightHand, {.x = to.x + grip_.x, .y = to.y + grip_.y}, pace);
    stroke_ = tween(tool, goal, pace, [this] {
        // 1 becomes 2, and 2 becomes 1.
        animPhase_ = 3 - animPhase_;
        strokeStep();
    });
}

void Worker::speedUp() {
    const auto& item = scene_.floor->items[id];
    if (item && item->placingMaterial()) return;
    stroke_.cancel();
    // Must be set before work(), which then leaves out the random pause and shows the strained
    // face.
    speededUp_ = true;
    work();
    endSpeedUpLater();
}

void Worker::endSpeedUpLater() {
    speedUpEnd_.after(hurryTime, [this] {
        speededUp_ = false;
        updateWorkFace();
    });
}

// The first that applies wins: full table, then boost, then a tap's hurry. The employee of the day
// keeps those eyes but smiles.
void Worker::updateWorkFace() {
    if (slot().isSleeping) return;
    if (tableFull())
        face.look("eyesdownleft", "mouthworry");
    else if (workBoost(scene_.game) != 1)
        face.look("eyesstraight", "mouthsmile");
    else
        face.look("eyesdown", speededUp_ ? "mouthworry" : "mouthstraight");
    if (slot().isEOTD) face.mouth("mouthsmile");
}

void Worker::cheer() {
    if (canStrike()) face.look("eyesstraight", "mouthsmile");
}

void Worker::stopHands() {
    stroke_.cancel();
    leftHand.anim.cancel();
    rightHand.anim.cancel();
}

// A product already sliding isn't stopped. It lands, and the resumeWork() in endSwipe() comes to
// nothing, because work() heeds animPaused.
void Worker::pauseWork() {
    animPaused = true;
    stopHands();
}

// Sleep is asked first, so a sleeper at a full table sleeps on.
void Worker::resumeWork() {
    if (slot().isSleeping)
        enableSleepAnim();
    else if (tableFull())
        waitingStance();
    else
        work();
}

void Worker::stopWork() {
    stopHands();
    speedUpEnd_.cancel();
    speededUp_ = false;
    // The product on its way is lost uncounted; whoever wants its value calls getStackValue()
    // before this.
    dropProduct();
    hideReadyProducts();
    updateWorkFace();
}

// Both goals are reckoned from the head's rest, up being no offset at all, so a nod cut short by
// the next beat doesn't let the head drift.
void Worker::nod(bool down) {
    const Point by =
        down ? Point{nodPlace.x * scene_.layout.scaler, nodPlace.y * scene_.layout.scalerY} : Point{};
    head.anim.cancel();
    head.anim = tween(head, {.x = head.rest.x + by.x, .y = head.rest.y + by.y},
                      slot().robotType == 0 ? personNods : robotNods);
}

void Worker::animateMusicHead() {
    head.anim.cancel();
    head->place(head.rest.x, head.rest.y);
}
