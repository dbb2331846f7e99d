/*
 * Keeps a figure moving while it stands about. Body, head and hands each move in a chain: a tween
 * that ends calls its own method again, which looks where the part is now and picks the next way
 * from there. wear() dresses the figure and starts the chains anew, after hold() has stopped the
 * old ones. Eyes and mouth follow their own timers.
 */
#include "floor/idle_figure.h"

#include "game/numbers.h"
#include "scene/scene.h"

namespace {

constexpr double swayTime = 2400;
constexpr double swayWay = 0.5;
constexpr double nodTime = 1500;
constexpr double nodRight = 1;
constexpr double nodLeft = 0.5;
constexpr double swingTime = 1000;
constexpr int swingMore = 500;
constexpr double handWay = 0.5;
constexpr double handTurns = 1.5;  // above it a hand sinks again

constexpr int lookTime = 5000;
constexpr int blinkTime = 50;
constexpr int mouthTime = 4000;

// A look named more often comes up more often: straight ahead has five of the eleven places.
constexpr const char* looks[] = {"eyesstraight",  "eyesstraight", "eyesstraight", "eyesstraight",
                                 "eyesstraight",  "eyesdown",     "eyesup",       "eyesright",
                                 "eyesdownright", "eyesupright",  "eyesdownleft"};

}  // namespace

Resting::Resting(Scene& scene) : View(scene.stage), scene_(scene) {}

void Resting::hold() {
    for (Tween* part :
         {&body_.anim, &figure_.face.group.anim, &figure_.hands[0].anim, &figure_.hands[1].anim})
        part->cancel();
}

void Resting::sway() {
    const double way = (body_->x <= body_.rest.x ? swayWay : -swayWay) * scene_.layout.scaler;
    body_.anim = tween(body_, {.x = body_.rest.x + way, .y = body_.rest.y},
                       {.time = swayTime, .ease = Ease::inOutQuad}, [this] { sway(); });
}

void Resting::swing(Prop<Sprite>& hand) {
    const double scale = scene_.layout.scalerY;
    // A hand less than 1.5 above its rest goes to between 0.5 and 3.5 above it, a higher one to
    // 0.5 below. So from 0.5 it may rise further, and from 2.5 it sinks.
    const bool hangs = hand->y > hand.rest.y - handTurns * scale;
    const double way = hangs ? -handWay - randomBetween(0, 3) : handWay;
    const Pace pace{.time = swingTime + randomBetween(0, swingMore), .ease = Ease::inOutQuad};
    hand.anim =
        tween(hand, {.x = hand.rest.x, .y = hand.rest.y + way * scale}, pace, [this, &hand] { swing(hand); });
}

void Resting::glance() {
    figure_.face.gaze(looks[randomBetween(0, static_cast<int>(std::size(looks)) - 1)]);
}

void Resting::smile() {
    figure_.face.mouth(randomBetween(1, 5) == 1 ? "mouthstraight" : "mouthsmile");
}

IdleFigure::IdleFigure(Scene& scene, const Ref<Group>& parent, Point place, double size)
    : Resting(scene), group(parent->group()) {
    figure_ = Figure(scene, group, group);
    body_ = Ref<Object>(figure_.body);
    group->place(place.x, place.y);
    group->scale(size);
    for (auto& hand : figure_.hands) hand.settle();
    mouthTimer_.every(mouthTime, [this] { smile(); });
}

void IdleFigure::wear(int workerType, bool known) {
    known ? figure_.person(workerType) : figure_.stranger(workerType);
    justChosen_ = true;
    // Without this the old chains would go on beside the new ones and pull at the same parts.
    hold();
    sway();
    for (auto& hand : figure_.hands) {
        hand->y = hand.rest.y - (handWay + randomBetween(0, 1)) * scene_.layout.scalerY;
        swing(hand);
    }
    lookAbout();
    smile();
    nod();
}

void IdleFigure::nod() {
    auto& head = figure_.face.group;
    // Chosen by where the head is: from its rest it goes 1 to the right, and from there to 0.5
    // left of its rest.
    const double way = (head->x <= head.rest.x ? nodRight : -nodLeft) * scene_.layout.scaler;
    head.anim =
        tween(head, {.x = head.rest.x + way}, {.time = nodTime, .ease = Ease::inOutQuad}, [this] { nod(); });
}

/** On about every second change he blinks first. */
void IdleFigure::lookAbout() {
    // He never blinks twice running, nor at the first look after wear(). Closed eyes last 50
    // milliseconds, then a look holds for 5000.
    eyesClosed_ = !eyesClosed_ && !justChosen_ && randomBetween(1, 2) == 2;
    justChosen_ = false;
    if (eyesClosed_)
        figure_.face.gaze("eyesclosed", Face::Lids::closed);
    else
        glance();
    eyeTimer_.after(eyesClosed_ ? blinkTime : lookTime, [this] { lookAbout(); });
}
