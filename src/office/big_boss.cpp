/*
 * Puts the boss together from sprites on the wall and on the desk and keeps him moving by chains
 * that restart themselves. The timer next_ drives idle(), which throws dice for his mood, gaze and
 * fists and then sets the timer again; the fists and the bubble run on tweens whose endings begin
 * the next stroke. turnTo() breaks into this for a few seconds. The ceremony takes over the same
 * timer and hands: cheer() first, then lowerHands() to end the waving, then calmDown() to end the
 * flicker.
 */
#include "office/big_boss.h"

#include <algorithm>
#include <string>

#include "game/badges.h"
#include "game/economy.h"
#include "game/game.h"
#include "game/numbers.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/sounds.h"

namespace {

// One more tooth than trophies, up to this: 4 trophies give 5 teeth, 12 or more give 13.
constexpr int mostTeeth = 13;
// With 30 he still wears the old body; 31 is the first number that brings the other.
constexpr int olderFrom = 30;  // trophies, after which he dresses up

constexpr double bodyUp = 20;
constexpr double headUp = 190;
constexpr double mouthDown = 51;
constexpr double eyesUp = 20;

// His head sinks when he looks down, and deep when he looks closely.
constexpr double sunk = 35;
constexpr double deep = 135;
const Pace nods{.time = 250, .ease = Ease::outQuad};

// The bubble beside his head, with the trophy in it
constexpr double bubbleShare = 0.3;  // of the screen's width
constexpr double bubbleUp = 20;
constexpr Point dreamPlace{24, -14};
constexpr double cloudRises = 8;
constexpr double dreamRises = 10;
const Pace floats{.time = 2500, .ease = Ease::inOutQuad};

// His fists
constexpr double handSide = 186;
constexpr double handUp = 10;
constexpr Point shadowPlace{4, 35};  // under the knuckles
constexpr double shadowWide = 1.1;
constexpr double shadowFlat = 0.42;
constexpr double poundsUp = 100;
const Pace pounds{.time = 100, .ease = Ease::inQuad};
constexpr double inward = 64;  // when he cheers
constexpr double cheersUp = 64;
constexpr double cheersIn = 4;

constexpr int afterTab = 3000;  // milliseconds until he goes on as before
constexpr int flickerTime = 300;

// True once in that many calls on average: oneIn(4) in a quarter of them.
bool oneIn(int number) {
    return randomBetween(1, number) == 1;
}

}  // namespace

BigBoss::BigBoss(Scene& scene, const Room& room, int trophies)
    : View(scene.stage),
      scene_(scene),
      teeth_(std::min(trophies + 1, mostTeeth)),
      wantsMore_(trophies < numberOfTrophies),
      bubbleX_(bubbleShare * 2 * room.halfWidth) {
    const auto body = room.wall->picture(trophies > olderFrom ? "graphics/brontell_big_boss_body_04.png"
                                                              : "graphics/brontell_big_boss_body_03.png");
    body->y = -bodyUp;
    head = room.wall->group();
    createHead();
    createBubble(trophies);
    createHands(room);
    floatBubble();
    idle();
}

void BigBoss::createHead() {
    head->y = -headUp;
    // Both sheets go into one set of frames, so that face() can ask for a mood without knowing
    // which sheet holds it.
    Frames faces;
    faces.add(stage_.sheet("graphics/brontell_big_boss_heads1_04.png"));
    faces.add(stage_.sheet("graphics/brontell_big_boss_heads2_04.png"));
    face_ = head->sprite(faces, "1-straight");
    mouth_ = head->sprite(stage_.sheet("graphics/brontell_big_boss_mouths_02.png"), "hidden");
    mouth_->y = mouthDown;
    eyes_ = head->sprite(stage_.sheet("graphics/brontell_big_boss_eyes_01.png"), "eyesstraight");
    eyes_->y = -eyesUp;
    // Hung on the head, so the bubble sinks and rises with each nod.
    bubble_ = head->group();
}

void BigBoss::createBubble(int trophies) {
    cloud_ = bubble_->sprite(stage_.sheet("graphics/brontell_speech_bubble3_03.png"), "bigthought");
    cloud_->place(bubbleX_, -bubbleUp);
    // Settled after it is placed: floatBubble() measures its strokes from this rest.
    cloud_.settle();
    dream_ = bubble_->sprite(scene_.sheets->mediumTrophies, "unknown");
    dream_->place(bubbleX_ + dreamPlace.x, dreamPlace.y - bubbleUp);
    dream_.settle();
    // The trophy he dreams of is the next one: with 4 won it shows "5".
    dream_->show(std::to_string(trophies + 1));
    const auto click = scene_.sounds->click;
    // A tap only puts the bubble out of sight. It goes on floating, and idle() or turnTo() may
    // show it again.
    button(bubble_,
           {.time = 150,
            .ease = Ease::outQuad,
            .pressed = 0.85,
            .ready = [this] { return !celebrating_; },
            .sound = click},
           [this] { bubble_->visible = false; });
}

void BigBoss::createHands(const Room& room) {
    const SheetRef sheet = stage_.sheet("graphics/brontell_big_boss_hands_03.png");
    // Both shadows are made before either fist, so that the fists lie over them.
    for (Prop<Sprite>* hand : {&leftHand, &rightHand}) {
        const double side = hand == &leftHand ? -1 : 1;
        const auto shadow = room.onDesk->sprite(scene_.sheets->powerUpIcons, "shadow");
        shadow->place(side * handSide + shadowPlace.x, shadowPlace.y - handUp);
        shadow->scaleX = shadowWide;
        shadow->scaleY = shadowFlat;
        (side < 0 ? leftShadow_ : rightShadow_) = shadow;
    }
    for (Prop<Sprite>* hand : {&leftHand, &rightHand}) {
        // One picture serves both hands. scaleX is 1 for the left and -1 for the right, which
        // mirrors it.
        const double side = hand == &leftHand ? -1 : 1;
        *hand = room.onDesk->sprite(sheet, "1-1");
        (*hand)->place(side * handSide, -handUp);
        (*hand)->scaleX = -side;
        // This rest is what pound(), wave() and lowerHands() reckon from, so it has to be taken
        // while the hand lies on the desk.
        hand->settle();
    }
}

// Mouth frames are named by teeth and mood: 5 teeth and "happy" make "5-happy". Without a mouth
// the sprite shows "hidden", and the face has to do alone.
void BigBoss::face(const char* mood, const char* mouth) {
    face_->show(std::string("1-") + mood);
    mouth_->show(mouth ? std::to_string(teeth_) + "-" + mouth : "hidden");
}

void BigBoss::beHappy() {
    face("happy", oneIn(2) ? "happy" : "laugh");
}

// The way down is counted from the upright head: 35 leads to y = 35 - 190 = -155, and 0 raises it
// again. The last nod is cancelled first, as it may still be under way.
void BigBoss::moveHead(double down) {
    nod_.cancel();
    nod_ = tween(head, {.y = down - headUp}, nods);
}

void BigBoss::idleAfter(int milliseconds) {
    next_.after(milliseconds, [this] { idle(); });
}

void BigBoss::idle() {
    const bool down = oneIn(2);
    eyes_->show(down ? "eyesdown" : "eyesstraight");
    moveHead(down ? sunk : 0);
    // Out of ten throws five are straight, two angry, and one each unhappy, happy and worried.
    // When he is content the throw is fixed at 7, the happy one.
    const bool content = !wantsMore_ || roundComplete(scene_.game);
    const int mood = content ? 7 : randomBetween(1, 10);
    if (mood <= 5)
        face("straight");
    else if (mood == 6)
        face("unhappy");
    else if (mood == 7)
        beHappy();
    else if (mood == 8)
        face("worry");
    else
        face("angry", "angry");
    // turnTo() may have left the other cloud there for a locked vault.
    cloud_->show("bigthought");
    bubble_->visible = wantsMore_ && oneIn(5);
    // Once begun, the pounding lasts until a later round decides against it or turnTo() stops it.
    // A content boss pounds too, but keeps his happy face.
    if (oneIn(4)) {
        if (!content) face("angry", "angry");
        pound();
    } else {
        stopPounding();
    }
    idleAfter(1000 * randomBetween(2, 4));
}

// The return to idle() is set before the cases, since most of them leave with a return. The locked
// vault sets it once more at its end, to two to four seconds.
void BigBoss::turnTo(Sight sight) {
    stopPounding();
    idleAfter(afterTab);
    switch (sight) {
        case Sight::poster:
            face("straight");
            eyes_->show("eyesleft");
            return moveHead(0);
        case Sight::trophy:
            oneIn(2) ? beHappy() : face("worry");
            eyes_->show("eyesdown");
            return moveHead(oneIn(2) ? deep : sunk);
        case Sight::vault:
            beHappy();
            eyes_->show("eyesright");
            return moveHead(0);
        case Sight::lockedVault:
            cloud_->show("bigdefault");
            bubble_->visible = true;
            face("angry", "angry");
            eyes_->show(oneIn(2) ? "eyesright" : "eyesstraight");
            moveHead(0);
            idleAfter(1000 * randomBetween(2, 4));
    }
}

/** Both fists rise together and fall at once. */
void BigBoss::pound() {
    leftHand.anim.cancel();
    rightHand.anim.cancel();
    // Only the right hand is asked, and only its tween calls back, so one chain moves both fists.
    // From rest they rise 100 in 100 ms; from anywhere else they drop within 1 ms, which makes the
    // blow.
    const double up = rightHand->y == rightHand.rest.y ? poundsUp : 0;
    const Pace pace = up > 0 ? pounds : Pace{.time = 1};
    leftHand.anim = tween(leftHand, {.y = leftHand.rest.y - up}, pace);
    rightHand.anim = tween(rightHand, {.y = rightHand.rest.y - up}, pace, [this] { pound(); });
}

void BigBoss::stopPounding() {
    lowerHands();
}

// Cancelling comes first, or a running tween would carry the hand off again. It also breaks the
// chain of pound() or wave(), which hangs on the right hand's tween. The hands are back at once,
// without a movement.
void BigBoss::lowerHands() {
    for (Prop<Sprite>* hand : {&leftHand, &rightHand}) {
        hand->anim.cancel();
        hand->rest.restore(*hand);
    }
}

void BigBoss::floatBubble() {
    // y grows downwards, so "at or below rest" means that the next stroke goes up. The trophy
    // rises 10 and the cloud 8, which lets it drift a little inside. The trophy's tween carries
    // the chain.
    const bool up = cloud_->y >= cloud_.rest.y;
    cloud_.anim = tween(cloud_, {.y = cloud_.rest.y - (up ? cloudRises : 0)}, floats);
    dream_.anim =
        tween(dream_, {.y = dream_.rest.y - (up ? dreamRises : 0)}, floats, [this] { floatBubble(); });
}

void BigBoss::hideBubble() {
    cloud_.anim.cancel();
    dream_.anim.cancel();
    bubble_->visible = false;
}

// Whatever idle() had begun is ended before the show starts: the nod, the fists and the bubble.
// The head is set upright by hand because the cancelled nod may have left it halfway.
void BigBoss::cheer() {
    celebrating_ = true;
    hideBubble();
    nod_.cancel();
    head->y = -headUp;
    lowerHands();
    leftShadow_->visible = rightShadow_->visible = false;
    beHappy();
    flicker();
    wave();
}

void BigBoss::flicker() {
    // Takes the timer that idle() waits on, so he does not fall back into his usual moods while he
    // cheers.
    next_.every(flickerTime, [this] {
        eyes_->show(oneIn(2) ? "eyesdown" : "eyesstraight");
        mouth_->show(std::to_string(teeth_) + (oneIn(2) ? "-happy" : "-laugh"));
    });
}

void BigBoss::wave() {
    // The x of the right hand tells which half comes next. From rest the fists go in by 64 and
    // stay low; there they turn up, to 68 in and 64 high; from 68 they come back to 64 and down.
    // cheersIn must therefore not be 0, or they would stay up.
    const bool up = rightHand->x == rightHand.rest.x - inward;
    const double in = inward + (up ? cheersIn : 0);
    const double rise = up ? cheersUp : 0;
    leftHand.anim = tween(leftHand, {.x = leftHand.rest.x + in, .y = leftHand.rest.y - rise}, pounds);
    rightHand.anim = tween(rightHand, {.x = rightHand.rest.x - in, .y = rightHand.rest.y - rise}, pounds,
                           [this] { wave(); });
}

void BigBoss::calmDown() {
    // Ends the flicker and sets no new round of idle(). He keeps this face until urge() or
    // turnTo() gives him another.
    next_.cancel();
    face("straight");
    eyes_->show("eyesdown");
}

void BigBoss::urge() {
    face("angry", "angry");
    eyes_->show("eyesstraight");
}
