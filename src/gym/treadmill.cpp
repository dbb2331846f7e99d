/*
 * Draws one treadmill with its runner, charge bar and speed lights, and moves them with timers and
 * tweens. What it shows comes from the game's data through refresh(), while run() and rest()
 * change between two sets of loops and pace() fits belt, bar and lights to the speed. Running,
 * resting and a change of runner all go through stop() first, so that loops of one state do not go
 * on in the next. The running loops start themselves again from their end callbacks. A drink lies
 * over the running and ends with the next stop().
 */
#include "gym/treadmill.h"

#include <algorithm>

#include "game/numbers.h"
#include "game/training.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/placing.h"
#include "scene/scene.h"

namespace {

constexpr const char* things = "gym_assets/brontell_gym_100x100_08.png";
constexpr int columns = 3;
constexpr double left = 8;  // of where a worker's table would be

// Seen from the runner's middle
constexpr Point beltPlace{0, 70};
constexpr Point shadowPlace{0, 76};
constexpr Point chargePlace{0, 86};
constexpr double chargeWidth = 128;
// The bar keeps this sliver of its width when it is empty, so its scale never becomes zero.
constexpr double emptyCharge = 0.001;
constexpr Point meterPlace{88, 53};

constexpr Point headPlace{8, -64};
constexpr Point handPlaces[] = {{32, -4}, {-20, 0}};
constexpr double standsApart = 14;  // his feet from the middle
constexpr double runsApart = 4;
constexpr double hip = -0.7;  // feet hang from there, in heights of their picture

// Running
constexpr double slowest = 800;  // milliseconds a step
// A step takes 800 - 75 * speed, so speed 4 gives 500. Speeds up to 10 keep the time above zero
// (800 - 750 = 50); 11 would give -25.
constexpr double fasterBy = 75;  // with each speed
constexpr double bodyBobs = 1;
constexpr double headBobs = 2;
constexpr Point nearHands{16, 4};  // how far in they swing

// Resting
constexpr double nodTime = 1500;
// A look named more than once comes up more often: three of the five entries look straight on.
constexpr const char* runningLooks[] = {"eyesstraight", "eyesstraight", "eyesstraight", "eyesright",
                                        "eyesdownright"};

// A drink
constexpr Point mouthPlace{27, -42};
constexpr double canSize = 0.6;
constexpr double canDown = 24;
constexpr double gripDown = 36;
constexpr int lightsTime = 750;
constexpr double tiltAngle = -112;
const Pace tilts{.time = 600, .ease = Ease::inOutQuad, .delay = 150};
constexpr int lastSip = 500;

// The bonus
constexpr Point bonusPlace{-50, 0};
constexpr double bonusRises = 32;
const Pace rises{.time = 450};
const Pace fades{.time = 100, .delay = 350};

}  // namespace

/** The faster he runs, the farther swing arms and legs. */
struct Treadmill::Stride {
    double time;   // of half a swing
    double angle;  // of the feet
    Point hands;   // how far out they swing: the far one, the near one
};

// Speeds 0 and 1 (800 and 725) get the short stride, 2 to 6 (650 to 350) the middle one, and 7
// (275) and above the long one. The loops ask again whenever they turn round, so a new speed shows
// without a restart.
Treadmill::Stride Treadmill::stride() const {
    const double time = slowest - fasterBy * speed();
    if (time < 300) return {time, 45, {32, -20}};
    if (time < 700) return {time, 30, {28, -16}};
    return {time, 20, {24, -8}};
}

// Place 5 comes to column 2 and row 2; the layout is read from index 1 on. The order of the calls
// matters: the sip hangs in the runner's group, and refresh() touches belt, lights, runner and
// sip, so all of them must exist by then.
Treadmill::Treadmill(Scene& scene, int place)
    : Resting(scene), group(own(scene.layers.gym->group())), place_(place) {
    const Layout& l = scene.layout;
    const auto column = static_cast<std::size_t>((place - 1) % columns + 1);
    const auto row = static_cast<std::size_t>((place - 1) / columns + 1);
    group->place(l.workerLocationsX[column] - left * l.scaler, l.workerLocationsY[row]);
    group.settle();
    createTreadmill();
    createRunner();
    createSip();
    refresh();
    pace(0);
}

int Treadmill::speed() const {
    return gymSpeed(scene_.game);
}

int Treadmill::topSpeed() const {
    return topGymSpeed(scene_.game);
}

void Treadmill::createTreadmill() {
    const Placing drawn(scene_);
    const Frames treadmill(stage_.sheet("gym_assets/brontell_treadmill_04.png"));
    drawn.picture(group, "gym_assets/brontell_treadmill_bg_gray_01.png", chargePlace);
    charge_ = drawn.picture(group, "gym_assets/brontell_treadmill_bg_green_01.png",
                            {chargePlace.x - chargeWidth / 2, chargePlace.y});
    // Held by its left edge, which lies at 0 - 128 / 2 = -64, the bar grows to the right when
    // pace() changes scaleX.
    charge_->anchorX = 0;
    drawn.sprite(group, treadmill, "shadow", shadowPlace);
    belt_ = drawn.sprite(group, treadmill, "anim1", beltPlace);
    meter_ = std::make_unique<SpeedMeter>(stage_, group);
    drawn.size(meter_->group);
    drawn.place(meter_->group, meterPlace);
}

void Treadmill::createRunner() {
    const Placing drawn(scene_);
    person_ = group->group();
    figure_ = Figure(scene_, person_, person_);
    figure_.shadow.remove();
    for (const int side : {0, 1}) {
        const auto& foot = figure_.feet[static_cast<std::size_t>(side)];
        // The foot turns about this point, so a rotation in swingFeet() swings it like a leg.
        foot->anchorY = hip;
        auto& hand = figure_.hands[static_cast<std::size_t>(side)];
        drawn.place(hand, handPlaces[side]);
        hand.settle();
    }
    setFeet(standsApart);
    drawn.place(figure_.face.group, headPlace);
    figure_.face.group.settle();
    body_ = Ref<Object>(figure_.body);
    // Each part goes in front of those before it: the far foot and hand end up behind the body,
    // the near ones before body and head.
    for (const Ref<Object>& part :
         {Ref<Object>(figure_.feet[0]), Ref<Object>(figure_.hands[0]), Ref<Object>(figure_.body),
          Ref<Object>(figure_.face.group), Ref<Object>(figure_.feet[1]), Ref<Object>(figure_.hands[1])})
        part->toFront();
}

// The origin of the group is at the mouth and the can hangs below it, so that turning the group in
// drink() tips the can about the mouth.
void Treadmill::createSip() {
    const Placing drawn(scene_);
    sip_ = person_->group();
    drawn.place(sip_, mouthPlace);
    drawn.sprite(sip_, Frames(stage_.sheet(things)), "energydrink", {0, canDown}, canSize);
    sipHand_ = drawn.sprite(sip_, scene_.sheets->hands, "1", {2, gripDown});
    sip_->visible = false;
}

void Treadmill::refresh() {
    const GymData& gym = scene_.game.gymData;
    group->visible = gym.treadmillLevel[place_] != 0;
    const int runner = gym.selectedWorkerType[place_];
    // Somebody who stays on keeps running. A change clears running_ as well, and so the next
    // Visit::keepPace() sees a treadmill at rest and can start it for the new runner.
    if (runner != runner_ || runner == 0) {
        stop();
        running_ = false;
        belt_->pause();
    }
    runner_ = runner;
    person_->visible = manned();
    if (manned()) {
        figure_.person(runner);
        figure_.face.mouth("mouthsmile");
    }
    light(speed());
}

void Treadmill::light(int speed) const {
    meter_->show(speed, topSpeed());
}

void Treadmill::pace(double charge) {
    // At top speed there is no next light to fill up to, so the bar stays full whatever the
    // charge; without a runner it stays empty. Below top speed a charge of 0.4 gives 0.4 of the
    // full width.
    const bool full = speed() >= topSpeed();
    charge_->scaleX =
        scene_.layout.scaler * (manned() ? std::max(full ? 1 : charge, emptyCharge) : emptyCharge);
    belt_->speed = 1 + speed();
    // During a drink filling_ raises the lights one by one, and setting them here would jump ahead
    // of it.
    if (!filling_.running()) light(speed());
}

void Treadmill::stop() {
    endDrink();
    face_.cancel();
    eyes_.cancel();
    feet_.cancel();
    // swingFeet() keeps only the tween of the first foot, so the tweens are cancelled by the foot
    // they move.
    for (const auto& foot : figure_.feet) stage_.tweens.cancel(foot);
    hold();
}

void Treadmill::run() {
    if (!manned()) return;
    stop();
    running_ = true;
    belt_->speed = 1 + speed();
    belt_->play();
    swingHands();
    setFeet(runsApart);
    swingFeet();
    bob();
    face_.every(randomBetween(2000, 4000), [this] { mimic(); });
}

// The side flips first, so the hands start inwards. At speed 0 the far hand goes between 16 and
// 24, the near one between 4 and -8. Only the near hand's tween carries the callback; a second one
// would double the loop with every swing.
void Treadmill::swingHands() {
    handSide_ = -handSide_;
    const double unit = scene_.layout.scaler;
    const Stride now = stride();
    const Pace pace{.time = now.time};
    const Point to = handSide_ < 0 ? nearHands : now.hands;
    figure_.hands[0].anim = tween(figure_.hands[0], {.x = to.x * unit}, pace);
    figure_.hands[1].anim = tween(figure_.hands[1], {.x = to.y * unit}, pace, [this] { swingHands(); });
}

void Treadmill::setFeet(double apart) {
    figure_.feet[0]->place(apart * scene_.layout.scaler, 0);
    figure_.feet[1]->place(-apart * scene_.layout.scaler, 0);
}

void Treadmill::swingFeet() {
    footSide_ = -footSide_;
    const Stride now = stride();
    tween(figure_.feet[1], {.rotation = -footSide_ * now.angle}, {.time = now.time});
    feet_ = tween(figure_.feet[0], {.rotation = footSide_ * now.angle}, {.time = now.time},
                  [this] { swingFeet(); });
}

// A head below its rest goes up, any other goes down, so the first move is down. Each move takes
// half the time of a swing: at speed 0 that is 400 of 800 milliseconds, one down and one up.
void Treadmill::bob() {
    auto& head = figure_.face.group;
    const double way = (head->y > head.rest.y ? -1 : 1) * scene_.layout.scalerY;
    const Pace pace{.time = stride().time / 2};
    body_.anim = tween(body_, {.y = body_.rest.y + way * bodyBobs}, pace);
    head.anim = tween(head, {.y = head.rest.y + way * headBobs}, pace, [this] { bob(); });
}

void Treadmill::mimic() {
    static constexpr const char* mouths[] = {"mouthstraight", "mouthworry", "mouthsmile", "mouthsmile",
                                             "mouthsmile"};
    figure_.face.gaze(runningLooks[randomBetween(0, 4)]);
    figure_.face.mouth(speed() == topSpeed() ? "mouthsmile" : mouths[randomBetween(0, 4)]);
}

// Only a running treadmill is brought to rest, so repeated calls do not start the resting loops
// again. The feet need straightening by hand, as stop() may catch them in the middle of a swing.
void Treadmill::rest() {
    if (!running_) return;
    stop();
    running_ = false;
    belt_->pause();
    for (const auto& foot : figure_.feet) foot->rotation = 0;
    setFeet(standsApart);
    sway();
    nod();
    for (auto& hand : figure_.hands) swing(hand);
    lookAbout();
    smile();
    face_.every(randomBetween(2000, 4000), [this] { smile(); });
}

// Goes to the other side of the rest by 0.5 to 1.1 units, a new width each time. It also brings y
// back to the rest, from which bob() may have left it.
void Treadmill::nod() {
    auto& head = figure_.face.group;
    const double way = (head->x > head.rest.x ? -1 : 1) * randomBetween(5, 11) / 10.0 * scene_.layout.scaler;
    head.anim = tween(head, {.x = head.rest.x + way, .y = head.rest.y},
                      {.time = nodTime, .ease = Ease::inOutQuad}, [this] { nod(); });
}

void Treadmill::lookAbout() {
    glance();
    eyes_.after(randomBetween(2000, 4000), [this] { lookAbout(); });
}

// run() has to come first: its stop() ends an earlier drink, and called later it would hide the
// can again. The near hand gives way to the one on the can, and cancelling its tween halts the
// loop of both hands until the next run().
void Treadmill::drink(int speedBefore) {
    if (!manned()) return;
    run();
    figure_.face.look("eyesright", "mouthsmile");
    figure_.hands[1].anim.cancel();
    figure_.hands[1]->visible = false;
    sipHand_->show(std::to_string(runner_));
    sip_->visible = true;
    sip_->rotation = 0;

    const int more = topSpeed() - speedBefore;
    // From speed 2 to a top speed of 5 there are three lights, one every 750 / 3 = 250
    // milliseconds. With nothing to add the division is skipped.
    if (more > 0) {
        light(speedBefore);
        filling_.every(
            lightsTime / more, [this, lights = speedBefore]() mutable { light(++lights); }, more);
    }
    // After a delay of 150, a tilt of 600 and a last sip of 500 milliseconds, run() clears the can
    // away through stop() and starts the hands again.
    tilt_ =
        tween(sip_, {.rotation = tiltAngle}, tilts, [this] { drinking_.after(lastSip, [this] { run(); }); });
}

/** Also when something else comes up before the can is empty. */
void Treadmill::endDrink() {
    // The visible can is the mark of a drink in progress. Cancelling its timers leaves the lights
    // halfway, so they are set to the real speed at the end.
    if (!sip_->visible) return;
    sip_->visible = false;
    tilt_.cancel();
    drinking_.cancel();
    filling_.cancel();
    figure_.hands[1]->visible = true;
    light(speed());
}

void Treadmill::showBonus(int percent, bool best, Act done) {
    const Placing drawn(scene_);
    const Ref<Object> words =
        best ? Ref<Object>(Label(scene_, group, LetterSize::middle, "maxPlain"))
             : Ref<Object>(letters(scene_, group, LetterSize::middle, "+" + std::to_string(percent) + "%"));
    words->tint = gold;
    drawn.place(words, bonusPlace);
    // The fading starts after 350 milliseconds and takes 100, so it ends together with the rise of
    // 450.
    tween(words, {.alpha = 0}, fades);
    tween(words, {.y = words->y - bonusRises * scene_.layout.scalerY}, rises,
          [this, words, done = std::move(done)] {
              // The label goes before done() is told, and the refresh waits until now, so the
              // treadmill takes up the new state after its bonus was seen.
              words->remove();
              refresh();
              if (done) done();
          });
}
