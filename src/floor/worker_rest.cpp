// What a worker does when he doesn't strike: he waits, sleeps, freezes or is proud, and may be woken.
#include <string_view>

#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/sleep_zs.h"
#include "floor/work_item.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/scene.h"
#include "scene/tabs.h"

namespace {

// Milliseconds from one glance to the next
constexpr int shortestGlance = 1500;
// Both ends go to randomBetween(), and each glance draws its gap anew, so nine waiting workers
// don't look about in step.
constexpr int longestGlance = 3000;

constexpr std::string_view glances[] = {"eyesstraight",  "eyesup",      "eyesright",
                                        "eyesdown",      "eyesleft",    "eyesdownleft",
                                        "eyesdownright", "eyesupright", "eyesupleft"};

// Without a tool, in drawn pixels from where the hands rest
constexpr Point idleHand{16, 16};
constexpr Point proudRightHand{32, 20};
constexpr Point proudLeftHand{16, 32};
constexpr Point sleepyHand{8, 16};
constexpr Point sleepyHead{-10, 12};

constexpr int wakeTime = 1000;  // milliseconds for the second tap
// To either side of full size: squash() draws 85 to 115 percent for the width, and again for the
// height.
constexpr int mostSquash = 15;  // percent
constexpr double squashTime = 100;

}  // namespace

// Changes only the record; the sleeping pose comes when resumeWork() finds isSleeping set. A robot
// loses the progress of his piece as well, but stays awake.
void Worker::getSleep() {
    slot().currentItemProgress = 0;
    if (slot().robotType != 0) return;
    slot().isSleeping = true;
    sleepClicks = 0;
}

// Leaves him ready but not striking: the caller goes on with resumeWork(), or with pauseWork() as
// pack() does. The timer goes first, or it would close the eyes of somebody who is awake.
void Worker::wakeUp() {
    closeEyesAgain_.cancel();
    slot().isSleeping = false;
    sleepClicks = 0;
    zs_->stop();
    leftHand->place(leftHand.rest.x, leftHand.rest.y);
    head->place(head.rest.x, head.rest.y);
    // isSleeping has to be cleared by now, since waitingStance() leaves a sleeper's pose alone.
    if (tableFull())
        waitingStance();
    else
        holdTool(raised_);
    face.look("eyesstraight", "mouthsmile");
}

void Worker::enableSleepAnim() {
    const auto aside = [this](Prop<Group>& part, Point by) {
        part->place(part.rest.x + by.x * scene_.layout.scaler, part.rest.y + by.y * scene_.layout.scalerY);
    };
    aside(head, sleepyHead);
    moveHand(rightHand, sleepyHand);
    tool->visible = false;
    face.look("eyesclosed", "mouthstraight", Face::Lids::closed);
    zs_->rise();
}

// Counts from the hand's rest and not from where it is now, so repeated calls don't add up. A
// tween still running would drag the hand off again, hence the cancel.
void Worker::moveHand(Prop<Sprite>& hand, Point by) {
    hand.anim.cancel();
    hand->place(hand.rest.x + by.x * scene_.layout.scaler, hand.rest.y + by.y * scene_.layout.scalerY);
}

void Worker::animateFrozenWorker() {
    // Set before glance(), which lets a frozen worker look in any of the nine directions. Until
    // release() clears it, the other stances leave him alone.
    frozen = true;
    tool->visible = false;
    moveHand(rightHand, idleHand);
    glance();
}

// A sleeper gets the full ball but keeps his pose. pack() comes here even when there is room on
// the table, and therefore calls showProgress() afterwards to put the ball right.
void Worker::waitingStance() {
    if (frozen) return;
    progressBall->frame(fullBall);
    if (slot().isSleeping) return;
    stroke_.cancel();
    tool->visible = false;
    moveHand(rightHand, idleHand);
    looksAtPile_ = false;
    glance();
}

void Worker::glance() {
    // The next glance is booked before anything can return, so the chain outlasts a sleep. It ends
    // when nextGlance_ is cancelled, as in release() and hideReadyProducts().
    nextGlance_.after(randomBetween(shortestGlance, longestGlance), [this] { glance(); });
    if (slot().isSleeping) return;
    std::string_view eyes = looksAtPile_ ? "eyesdownleft" : "eyesstraight";
    if (frozen) eyes = glances[static_cast<std::size_t>(randomBetween(1, std::size(glances)) - 1)];
    const char* mouth = randomBetween(0, 1) == 0 ? "mouthworry" : "mouthstraight";
    face.look(eyes, slot().isEOTD ? "mouthsmile" : mouth);
    looksAtPile_ = !looksAtPile_;
}

void Worker::eventCompletedStance() {
    if (frozen) return;
    stroke_.cancel();
    // Otherwise the next glance would wipe the smile off his face.
    nextGlance_.cancel();
    tool->visible = false;
    moveHand(rightHand, proudRightHand);
    moveHand(leftHand, proudLeftHand);
    progressBall->frame(fullBall);
    face.look("eyesstraight", "mouthsmile");
}

// Tells whether the finger was on him, not whether the tap did anything; the result of onTap() is
// dropped.
bool Worker::tapped(const Touch& touch) {
    const bool his = touchArea_->bounds().contains(touch.place());
    if (his) onTap(touch);
    return his;
}

bool Worker::onTap(const Touch& touch) {
    const Game& game = scene_.game;
    if (inGym(game) || !group->visible || !touch.ended()) return false;
    // Comes before the question of sleep: while somebody is being chosen, a tap on a sleeper
    // doesn't stir him.
    if (scene_.game.selectionMode) {
        if (!heldByIncident()) scene_.floor->employeeBoard->enableSelectedEotdWorker(id);
        return true;
    }
    if (!slot().isSleeping || game.selectedTab != floorTab) return false;
    if (sleepClicks == 0)
        stirSleeper();
    else
        wakeByTap();
    return false;
}

/** Nobody in a packed or frozen factory can be chosen, nor who has just left. */
bool Worker::heldByIncident() const {
    const Game& game = scene_.game;
    const Incident& resignation = game.incidents[Incident::resignation];
    // A cover holds all nine; a resignation holds only those whose own entry is set, and only in
    // the factory where it happens.
    return coveredBy(game, game.currentFactory) != 0 ||
           (resignation.activeFactory == game.currentFactory && resignation.incidentStatus[id] != 0);
}

// He still sleeps in his slot. With a second tap after 900 ms he wakes; after 1200 ms the timer
// has set sleepClicks back to 0, and that tap counts as a first one again.
void Worker::stirSleeper() {
    face.gaze("eyestired", Face::Lids::tired);
    sleepClicks = 1;
    closeEyesAgain_.after(wakeTime, [this] {
        face.gaze("eyesclosed", Face::Lids::closed);
        sleepClicks = 0;
    });
    squash();
}

void Worker::wakeByTap() {
    if (id == middleTable && !tableFull()) scene_.game.wakingLearned = true;
    wakeUp();
    // Refreshes pose and raised place before resumeWork() takes them up; the working face comes
    // last, over the smile from wakeUp().
    updateAnimation();
    resumeWork();
    updateWorkFace();
}

// Hands, products and material lie outside his group, so each is scaled by itself, with the same
// two factors, to look like one body. Sizes start from the resting scale, so quick taps don't
// swell him.
void Worker::squash() {
    const Layout& l = scene_.layout;
    const auto factor = [] { return randomBetween(100 - mostSquash, 100 + mostSquash) / 100.0; };
    const Point by{factor(), factor()};
    for (Tween& spring : squashed_) spring.cancel();
    squashed_.clear();
    const auto spring = [&](const Ref<Object>& part, Point rest) {
        part->scaleX = by.x * rest.x;
        part->scaleY = by.y * rest.y;
        squashed_.push_back(
            tween(part, {.scaleX = rest.x, .scaleY = rest.y}, {.time = squashTime, .ease = Ease::inOutQuad}));
    };
    const Point drawn{l.scaler, l.scalerY};
    spring(group, {1, 1});
    for (const Ref<Object>& part : std::initializer_list<Ref<Object>>{leftHand, rightHand})
        spring(part, drawn);
    for (const auto& product : readyProducts_) spring(product, drawn);
    if (scene_.floor->items[id]) spring(scene_.floor->items[id]->material, drawn);
}
