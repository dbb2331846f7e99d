/*
 * Offers a reward for watching a video or for paying bills, with two keys side by side and, if
 * asked for, a strip with stars drifting behind the words. Both keys go through choose when a
 * press is decided and through chosen when it is carried out, sharing chosen_ so that one press at
 * a time counts. Meanwhile flicker calls itself again and again to look for a video and to redraw
 * the television. The stars run in loops of their own, which driftStars and burstStars replace by
 * stopping the old ones first.
 */
#include "scene/doubler.h"

#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/game_ads.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

constexpr const char* stripTablet = "graphics/brontell_powerup_boost_bg_ipad_03.png";
constexpr const char* stripPhone = "graphics/brontell_powerup_boost_bg_iphone_03.png";
constexpr double tabletHeight = 260;
constexpr double phoneHeight = 13.0 / 32;  // of its width
constexpr double overlap = 4;              // beyond the screen's edges

constexpr double wordsUp = 0.26;  // of its height
constexpr double buttonAside = 116;
constexpr double buttonDown = 24;

constexpr Point billPlace{22, -8};
constexpr Point pricePlace{-34, -6};
constexpr double freeGrown = 1.1;
const Pace freePulse{.time = 290, .ease = Ease::inOutQuad};

// The television
constexpr int flickerTime = 300;
constexpr int brightOnce = 8;  // in so many flickers
// Looked at in flicker's steps of 300, so a new request goes out after about 1200 rather than
// 1000.
constexpr int askAgain = 1000;
constexpr int patience = 25000;
constexpr Point wheelPlace{-15, -11};
constexpr double wheelSize = 0.6;
// Ten whole turns, so the jump back to 0 in spin is not seen.
constexpr double spinAngle = 3600;
constexpr double spinTime = 15000;

// The stars
constexpr double beyond = 128;  // the screen's edge
constexpr double crossTime = 6500;
constexpr int nextStar = 1300;
constexpr double burstTime = 2500;
constexpr int nextBurst = 250;
constexpr double burstSmall = 0.1;
constexpr double burstLarge = 2.4;
constexpr double burstFar = 1.5;

}  // namespace

Doubler::Doubler(Scene& scene, const Ref<Group>& parent, DoublerOffer offer)
    : View(scene.stage), group(own(parent->group())), scene_(scene), offer_(std::move(offer)) {
    const Layout& l = scene.layout;
    if (offer_.strip) {
        const double width = l.screenW + overlap * l.scaler;
        const double high = l.iPad ? tabletHeight * l.scalerY : phoneHeight * l.screenW;
        strip = group->picture(l.iPad ? stripTablet : stripPhone, width, high);
        // Made before the words and the keys, so that the stars pass behind them.
        createStars(offer_.stars);
    }
    words = Label(scene, group, LetterSize::middle, offer_.words);
    words->y = -wordsUp * height();
    createTv();
    createBillButton();
    offerVideo(true);
}

// Also holds without a strip, because the words are placed by it. A phone screen 320 wide gives
// 320 * 13 / 32 = 130, which puts the words 33.8 above the middle.
double Doubler::height() const {
    const Layout& l = scene_.layout;
    return l.iPad ? tabletHeight * l.scalerY : phoneHeight * l.screenW;
}

void Doubler::createTv() {
    tv = group->group();
    tv->y = buttonDown * scene_.layout.scalerY;
    screen_ = drawn_.sprite(tv, scene_.sheets->bigButtons, "off", {});
    wheel_ = drawn_.sprite(tv, scene_.sheets->upgradeIcons, "loadindicator", wheelPlace, wheelSize);
    Press press{.time = 150, .ease = Ease::outQuad};
    press.ready = [this] { return videoReady() && (!offer_.ready || offer_.ready()); };
    press.decided = [this] {
        scene_.sounds->click();
        choose(tv);
    };
    button(tv, std::move(press), [this] {
        // chosen comes first in the test: it must release the claim even when the open bill shop
        // keeps the video from starting.
        if (chosen(tv) && !scene_.overlays.popUpBillShop->visible) offer_.watch();
    });
    // Serves as a clock: flicker asks whether it still runs, to decide if the wheel may show. It
    // must therefore start before the first flicker.
    giveUp_.after(patience, [] {});
    spin();
    flicker();
}

void Doubler::createBillButton() {
    billButton = group->group();
    // Takes its height from the television, so createTv has to run first.
    billButton->y = tv->y;
    key_ = drawn_.sprite(billButton, scene_.sheets->bigButtons, "greenoff", {});
    bill_ = drawn_.sprite(billButton, scene_.sheets->smallIcons, "bill", billPlace);
    price_ = letters(scene_, billButton, LetterSize::middle, "1");
    drawn_.place(price_, pricePlace);
    free_ = Label(scene_, billButton, LetterSize::middle, "free");
    free_->y = pricePlace.y * scene_.layout.scalerY;
    free_->visible = false;
    Press press{.time = 150, .ease = Ease::outQuad};
    press.ready = [this] { return !offer_.ready || offer_.ready(); };
    press.down = [this] { key_->show("greenon"); };
    press.up = [this] { key_->show("greenoff"); };
    press.decided = [this] {
        scene_.sounds->click();
        if (choose(billButton) && offer_.payPressed) offer_.payPressed();
    };
    button(billButton, std::move(press), [this] {
        if (chosen(billButton)) offer_.pay();
    });
}

/** Of two fingers only the first counts: nobody pays for what a video brings. */
bool Doubler::choose(const Ref<Group>& key) {
    // Asks offer_.ready once more, as the answer may have changed since the press began.
    if (chosen_ || (offer_.ready && !offer_.ready())) return false;
    chosen_ = key;
    return true;
}

bool Doubler::chosen(const Ref<Group>& key) {
    const bool first = chosen_ == key;
    // Released by the key that holds it alone. If the bill key was first, the television's call
    // returns false and leaves the bill's claim in place.
    if (first) chosen_ = {};
    return first;
}

bool Doubler::videoReady() const {
    return scene_.gameAds && scene_.gameAds->videoAdAvailable && offer_.videosLeft();
}

void Doubler::offerVideo(bool offered) {
    tv->visible = offered;
    tv->x = -buttonAside * scene_.layout.scaler;
    // Without a video the bill key moves to the middle.
    billButton->x = offered ? buttonAside * scene_.layout.scaler : 0;
}

void Doubler::offerFree(bool free) {
    free_->visible = free;
    bill_->visible = price_->visible = !free;
    freePulse_.cancel();
    // beatFree grows the word when its scale is exactly 1 and shrinks it otherwise, so a pulse cut
    // off halfway must be set back before a new one begins.
    free_->scale(1);
    if (free) beatFree();
}

void Doubler::beatFree() {
    const double next = free_->scaleX == 1 ? freeGrown : 1;
    freePulse_ = tween(free_, {.scaleX = next, .scaleY = next}, freePulse, [this] { beatFree(); });
}

void Doubler::enableBill(bool enabled) {
    key_->show(enabled ? "greenoff" : "disabled");
    bill_->visible = price_->visible = enabled;
}

/** Looks for a video, and shows what it finds. */
void Doubler::flicker() {
    const bool ready = videoReady();
    const bool left = offer_.videosLeft();
    // A connection not yet known counts as none, which keeps the wheel hidden.
    const bool online = scene_.gameAds && scene_.gameAds->networkConnection.value_or(false);
    screen_->show(!ready ? "off" : randomBetween(1, brightOnce) == 1 ? "bright" : "dim");
    screen_->desaturation = ready ? 0 : 1;
    wheel_->visible = !ready && left && online && giveUp_.running();
    // poll_ spaces out the requests. They go on after the wheel has given up, as long as videos
    // are left.
    if (!ready && left && scene_.gameAds && !poll_.running()) {
        poll_.after(askAgain, [] {});
        scene_.gameAds->checkAdAvailability();
    }
    flicker_.after(flickerTime, [this] { flicker(); });
}

void Doubler::spin() {
    wheel_->rotation = 0;
    tween(wheel_, {.rotation = spinAngle}, {.time = spinTime}, [this] { spin(); });
}

void Doubler::createStars(int count) {
    for (int i = 0; i < count; ++i) {
        const auto star = drawn_.sprite(group, scene_.sheets->powerUpIcons, "star", {});
        stars_.push_back({star, stage::Timer(stage_.schedule)});
    }
    // Starts once the list is complete; the callbacks keep an index, not a reference that a
    // growing list could make invalid.
    driftStars();
}

void Doubler::stopStars() {
    for (Star& star : stars_) {
        // A star is either waiting for its start or flying, so both are cancelled; otherwise the
        // old loop would run on beside the new one.
        star.start.cancel();
        star.sprite.anim.cancel();
    }
}

void Doubler::driftStars() {
    stopStars();
    const double start = scene_.layout.screenW / 2 + beyond * scene_.layout.scaler;
    for (std::size_t i = 0; i < stars_.size(); ++i) {
        stars_[i].sprite->place(start, 0);
        // The starts are staggered: with five stars the last sets off at 5201, and the first
        // begins again near 6501, which keeps the gaps even.
        stars_[i].start.after(1 + static_cast<int>(i) * nextStar, [this, i] { cross(i, {}); });
    }
}

void Doubler::burstStars(Point from) {
    stopStars();
    for (std::size_t i = 0; i < stars_.size(); ++i) {
        stars_[i].sprite->place(from.x, from.y);
        stars_[i].start.after(1 + static_cast<int>(i) * nextBurst,
                              [this, i, from] { cross(i, {.from = from, .burst = true}); });
    }
}

// Flies one star once and then calls itself with the same flight, drawing size, turn and height
// afresh where they are random. This repeats until stopStars.
void Doubler::cross(std::size_t index, Flight flight) {
    const Layout& l = scene_.layout;
    Prop<Sprite>& star = stars_[index].sprite;
    const double edge = l.screenW / 2 + beyond * l.scaler;
    // With bothWays the stars of odd index come from the left, and the goal -start sends them to
    // the right.
    const double start = offer_.bothWays && index % 2 == 1 ? -edge : edge;
    const double size = (flight.burst ? burstSmall : randomBetween(8, 12) / 10.0) * l.scaler;
    star->scale(size);
    star->rotation = 0;
    Goal goal{.x = -start, .rotation = -randomBetween(360, 1080)};
    if (flight.burst) {
        star->place(flight.from.x, flight.from.y);
        // Even stars fly left, odd ones right. With a screen 320 wide and a scaler of 1 the edge
        // is 288 and the goal 432 from the middle, while the star grows from 0.1 to 2.4.
        goal.x = burstFar * (index % 2 == 0 ? -edge : edge);
        goal.scaleX = goal.scaleY = burstLarge * l.scaler;
    } else {
        star->place(start, randomBetween(-30, 70) * l.scaler);
    }
    star.anim = tween(star, goal, {.time = flight.burst ? burstTime : crossTime},
                      [this, index, flight] { cross(index, flight); });
}
