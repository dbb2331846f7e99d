/*
 * Covers the workers' tables with drifting bubbles that pop under a finger or in a timed sweep.
 * The incident record in the game holds how many are left at each table; the bubbles are built
 * from it once, and pop() counts it down again, so that the two agree. Tap and sweep both end in
 * pop(), which also frees the worker when his table is clear and sends off the bills. Handlers,
 * callbacks and the pointer to the bubble with the bill refer into one vector, which must not grow
 * or shrink after construction.
 */
#include "floor/bubble_wrap.h"

#include <string>

#include "floor/floor.h"
#include "floor/floor_tap.h"
#include "floor/incidents.h"
#include "floor/swipe.h"
#include "floor/worker.h"
#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/tabs.h"

namespace {

// Bubbles are drawn for screens of these widths.
constexpr double phoneWidth = 640;
constexpr double tabletWidth = 768;

// Where they lie, seen from the worker: two in each corner, the rest anywhere.
constexpr int nearest = 16;
constexpr int furthest = 64;
constexpr Point corners[] = {{1, 1}, {-1, 1}, {-1, -1}, {1, -1}};
constexpr int inCorners = 8;

constexpr double driftWidth = 8;  // to either side
constexpr double driftStart = 4;
constexpr int shortestDrift = 3000;
constexpr int longestDrift = 3400;

constexpr double burstSize = 1.8;
constexpr double burstAlpha = 0.8;
constexpr double burstTime = 50;
constexpr int skinTime = 50;  // that its skin can be seen afterwards

// What its neighbours feel of it
constexpr double wobbleWidth = 1.1;
constexpr double wobbleHeight = 0.92;
const Pace wobbles{.time = 160, .ease = Ease::outQuad};

constexpr int sweepTime = 20;  // milliseconds from bubble to bubble
constexpr int clickingTime = 150;

// Numbers start at 1. Bubbles 1 and 2 share the first corner, 7 and 8 the last, as (7 - 1) / 2 =
// 3. There each distance is at least 16, so the eight surround the worker and don't sit on his
// middle; from 9 on any place within 64 will do.
Point offset(int number) {
    if (number > inCorners)
        return {static_cast<double>(randomBetween(-furthest, furthest)),
                static_cast<double>(randomBetween(-furthest, furthest))};
    const Point corner = corners[(number - 1) / 2];
    return {corner.x * randomBetween(nearest, furthest), corner.y * randomBetween(nearest, furthest)};
}

}  // namespace

BubbleWrap::BubbleWrap(Scene& scene)
    : View(scene.stage),
      group(own(scene.floor->handGroup->group())),
      scene_(scene),
      firstBill_(scene),
      lastBill_(scene) {
    // Room for all of them at once: push_back must not move a bubble, since withBill_ points at
    // one and the touch handlers keep references.
    bubbles_.reserve(static_cast<std::size_t>(tablesPerFactory * bubblesPerTable));
    for (int slot = 1; slot <= tablesPerFactory; ++slot) createBubbles(slot);
    // Draws from left_, so it has to wait until every table is counted.
    hideBill();
    for (Bubble& bubble : bubbles_)
        onTouch(bubble.sprite, [this, &bubble](const Touch& touch) { return onTap(bubble, touch); });
}

void BubbleWrap::createBubbles(int slot) {
    const Layout& l = scene_.layout;
    const double scale = l.contentWidth / (l.iPad ? tabletWidth : phoneWidth);
    const Ref<Group>& worker = scene_.floor->workers[slot]->group;
    const int left = scene_.game.incidents[Incident::bubbleWrap].incidentStatus[slot];
    for (int number = 1; number <= bubblesPerTable; ++number) {
        const auto sprite =
            group->sprite(scene_.sheets->upgradeIcons, "bubble" + std::to_string(randomBetween(1, 4)));
        const Point by = offset(number);
        sprite->place(worker->x + by.x * l.scaler, worker->y + by.y * l.scalerY);
        sprite->scaleX = scale;
        // Stretches the bubble as the layout stretches heights: scale 2 with scaler 2 and scalerY
        // 2.2 gives 2.2.
        sprite->scaleY = scale * l.scalerY / l.scaler;
        bubbles_.push_back({slot, sprite, static_cast<double>(randomBetween(shortestDrift, longestDrift))});
        Bubble& bubble = bubbles_.back();
        if (randomBetween(0, 1) == 1) sprite->x += driftStart * l.scaler;
        // The record knows how many are left, not which: with 3 left, bubbles 1 to 3 come back
        // whole, so the corners are filled first.
        bubble.popped = number > left;
        sprite->catchable = true;
        sprite->visible = !bubble.popped;
        if (!bubble.popped) ++left_;
    }
}

void BubbleWrap::hideBill() {
    int& collected = scene_.game.incidents[Incident::bubbleWrap].billsCollected;
    if (collected > 1) collected = 0;  // both were those of the last time
    // With one bill collected, withBill_ stays null and matches no bubble in pop(); only the bill
    // of the last bubble is still to come.
    if (collected > 0 || left_ == 0) return;
    // Popped bubbles end the test before --count, so only whole ones are counted. If 2 is drawn
    // and the first bubble is popped, the third gets the bill. After that count is below zero and
    // no later bubble can take over.
    int count = randomBetween(1, left_);
    for (const Bubble& bubble : bubbles_)
        if (!bubble.popped && --count == 0) withBill_ = &bubble;
}

void BubbleWrap::enable() {
    group->visible = true;
    group->toFront();
    const auto& left = scene_.game.incidents[Incident::bubbleWrap].incidentStatus;
    for (int slot = 1; slot <= tablesPerFactory; ++slot)
        if (left[slot] > 0) scene_.floor->workers[slot]->pack();
    // A drift that still runs is left alone, so enabling twice starts no second tween.
    for (Bubble& bubble : bubbles_)
        if (!bubble.popped && !bubble.drift.running()) drift(bubble);
}

void BubbleWrap::disable() {
    group->visible = false;
    for (Bubble& bubble : bubbles_) bubble.drift.cancel();
}

void BubbleWrap::drift(Bubble& bubble) {
    const Rest& rest = bubble.sprite.rest;
    const double side = bubble.sprite->x > rest.x ? -1 : 1;
    bubble.drift =
        tween(bubble.sprite, {.x = rest.x + side * driftWidth * scene_.layout.scaler},
              {.time = bubble.driftTime, .ease = Ease::inOutQuad}, [this, &bubble] { drift(bubble); });
}

/** A press reaches the floor; but no key between them, for nobody who pops bubbles means to buy. */
bool BubbleWrap::onTap(Bubble& bubble, const Touch& touch) {
    const bool overKeys = scene_.game.selectedTab != floorTab;
    if (touch.began() && overKeys) {
        scene_.floor->swipe->floorSwipeTouch(touch);
        scene_.floor->floorTap->onFloorTap({.x = touch.x});
        return true;
    }
    if (!touch.ended()) return false;
    pop(bubble, touch.x);
    // On the floor tab the end of a touch is kept as long as the bubble can be seen, its burst
    // included; after that it is left to others.
    return overKeys || bubble.sprite->visible;
}

void BubbleWrap::pop(Bubble& bubble, double x) {
    // A burst bubble can still be touched for a moment, and the sweep passes popped ones as well;
    // neither may count twice.
    if (bubble.popped) return;
    bubble.popped = true;
    --left_;
    Incident& incident = scene_.game.incidents[Incident::bubbleWrap];
    const int onTable = --incident.incidentStatus[bubble.slot];

    scene_.floor->floorTap->startClickingMode(clickingTime);
    scene_.floor->floorTap->showTapFeedback(x, false);
    scene_.sounds->play(scene_.sounds->balloonPop1);
    burst(bubble);
    bubble.sprite->touchable = true;
    // No key answers where it was: the next taps are for bubbles, too.
    after(stage::readTime, [&bubble] { bubble.sprite->touchable = false; });
    wobble(bubble);
    const Point place{bubble.sprite->x, bubble.sprite->y};
    // This can be the very last bubble, too: then both bills fly from the same place.
    if (&bubble == withBill_) {
        ++incident.billsCollected;
        firstBill_.fly(place);
    }
    if (onTable == 0) scene_.floor->workers[bubble.slot]->release();
    if (left_ > 0) return;
    // Stops the sweep's timer, which is also what ends the loop in finishSweep().
    sweep_.cancel();
    ++incident.billsCollected;
    lastBill_.fly(place, [this] { scene_.floor->incidents->rewarded(Incident::bubbleWrap); });
}

void BubbleWrap::burst(Bubble& bubble) {
    Prop<Sprite>& sprite = bubble.sprite;
    // A drift or wobble still running would go on changing the place and size that are set here.
    bubble.drift.cancel();
    sprite.anim.cancel();
    sprite->toFront();
    sprite->scaleX = burstSize * sprite.rest.scaleX;
    sprite->scaleY = burstSize * sprite.rest.scaleY;
    const Goal shrunk{.scaleX = sprite.rest.scaleX, .scaleY = sprite.rest.scaleY, .alpha = burstAlpha};
    sprite.anim = tween(sprite, shrunk, {.time = burstTime}, [this, &sprite] {
        sprite->show("bubble0");
        after(skinTime, [&sprite] {
            sprite->visible = false;
            sprite->toBack();  // those that are left feel a finger first
        });
    });
}

/** The others on the table feel it. */
void BubbleWrap::wobble(const Bubble& popped) {
    for (Bubble& bubble : bubbles_) {
        // pop() has marked the burst one already, so its own animation isn't disturbed.
        if (bubble.slot != popped.slot || bubble.popped) continue;
        Prop<Sprite>& sprite = bubble.sprite;
        sprite.anim.cancel();
        // Reckoned from the size at rest, not the present one, so that quick pops in a row don't
        // add up.
        sprite->scaleX = wobbleWidth * sprite.rest.scaleX;
        sprite->scaleY = wobbleHeight * sprite.rest.scaleY;
        sprite.anim = tween(sprite, sprite.rest.size(), wobbles);
    }
}

void BubbleWrap::breakAllBubbles() {
    if (finishing()) return;
    sweeping_.emplace(scene_.game);
    swept_ = 0;
    // The timer starts before the first step: if that step pops the last bubble, pop() must find a
    // timer to cancel.
    sweep_.every(sweepTime, [this] { sweep(); });
    sweep();
}

void BubbleWrap::finishSweep() {
    while (sweep_.running()) sweep();
}

void BubbleWrap::sweep() {
    // Popped bubbles take a step of their own, so each gap in the wrap lasts 20 ms in the sweep.
    Bubble& bubble = bubbles_[swept_++];
    pop(bubble, bubble.sprite->x);
}
