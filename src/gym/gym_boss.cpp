/*
 * Draws the gym's boss and her speech bubble, and moves her by timers. Left alone, she takes a
 * random pose every few seconds; say puts on a fixed one for a second and then lets the bubble
 * shrink away, and bang strikes the desk with one hand. They share the same hands and face, so
 * each first cancels or restores what an earlier movement may have left half done.
 */
#include "gym/gym_boss.h"

#include "game/numbers.h"
#include "game/training.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/label.h"
#include "scene/placing.h"
#include "scene/scene.h"

namespace {

constexpr const char* things = "gym_assets/brontell_gym_100x100_08.png";

constexpr Colour pupils = rgb(40, 26, 20);
constexpr double faceSize = 1.226;  // as large as that of any boss
constexpr double bangGrows = 3;
constexpr double bangBright = 0.3;
constexpr double cheerRaised = 80;

constexpr Point bubblePlace{-24, 11};  // from the right column of treadmills
constexpr Point bubbleShortPhone{-30, 7};
constexpr Point moreWords{27, -28};
constexpr Point moreBill{25, 28};

constexpr int talkTime = 1000;
constexpr double shrunk = 0.9;
const Pace shrinks{.time = 200, .ease = Ease::inQuad};
const Pace hits{.time = 100, .ease = Ease::inQuad};
const Pace flashes{.time = 200};

}  // namespace

GymBoss::GymBoss(Scene& scene)
    : View(scene.stage),
      group(own(scene.layers.gym->group())),
      bubble(own(scene.layers.talk->group())),
      scene_(scene) {
    const Layout& l = scene.layout;
    group->place(l.screenW / 2, l.bossLineY);
    createFigure();
    createBubble();
    pose();
}

// The parts are added from back to front: the desk covers the body, and the hands lie on the desk.
void GymBoss::createFigure() {
    const Frames hers(stage_.sheet(things));
    her_.addBody(group, Frames(stage_.sheet("gym_assets/brontell_gym_128x128_01.png")));
    her_.body->show("1-body");
    her_.addHead(group);
    her_.addFace(hers, faceSize);
    her_.eyes->tint = pupils;
    Placing(scene_).picture(group, "gym_assets/brontell_gym_boss_table_01.png", {0, BossFigure::deskDown});
    her_.addBangs(group);
    her_.addHands(group, hers);
}

void GymBoss::createBubble() {
    const Layout& l = scene_.layout;
    const Placing drawn(scene_);
    const Point from = l.iPhone4 ? bubbleShortPhone : bubblePlace;
    bubble->place(l.rightPoint() + from.x * l.scaler, l.bossLineY + from.y * l.scalerY);
    // Both contents are made once, in the same bubble; say shows the one that fits.
    wantsTreadmill_ = drawn.picture(bubble, "gym_assets/brontell_speech_bubble_treadmill_04.png", {});
    wantsBills_ = bubble->group();
    drawn.sprite(wantsBills_, Frames(stage_.sheet("graphics/brontell_speech_bubble2_01.png")), "black", {});
    const Label words(scene_, wantsBills_, LetterSize::middle, scene_.specialFont ? "more" : "getMore");
    words->tint = gold;
    drawn.place(words, moreWords);
    drawn.sprite(wantsBills_, scene_.sheets->smallIcons, "bill", moreBill);
    bubble->visible = false;
}

void GymBoss::rest() {
    // The animation must stop before the hand is put back, or it would go on moving it. The
    // rotation and the picture are reset by hand.
    for (Prop<Sprite>* hand : {&her_.handLeft, &her_.handRight}) {
        hand->anim.cancel();
        hand->rest.restore(*hand);
        (*hand)->rotation = 0;
        (*hand)->show("hand/1-1");
    }
}

void GymBoss::pose() {
    // Repeated entries make a mood likelier: of the ten, five are happy, two straight, two angry
    // and one worried. At top speed she is happy without drawing.
    static constexpr const char* moods[] = {"straight", "straight", "happy", "happy", "happy",
                                            "happy",    "happy",    "worry", "angry", "angry"};
    rest();
    const int look = randomBetween(1, 10);
    her_.eyes->show(look == 1 ? "eyesstraight" : "eyesdown");
    // The same number decides head and eyes: 1 to 6 raises the head, the rest lowers it, and only
    // 1 makes her look straight ahead.
    her_.head->y = look <= 6 ? her_.head.upperY : her_.head.lowerY;
    const bool fast = gymSpeed(scene_.game) == topGymSpeed(scene_.game);
    her_.face->show(std::string("face/1-") + (fast ? "happy" : moods[randomBetween(0, 9)]));
    // Each pose orders the next one, 5 to 10 seconds later.
    idle_.after(1000 * randomBetween(5, 10), [this] { pose(); });
}

void GymBoss::say(Says what) {
    rest();
    // A bubble still shrinking would otherwise be hidden by the end of its old animation, just
    // after the new words appeared.
    shrink_.cancel();
    bubble->scale(1);
    wantsBills_->visible = what == Says::getMore;
    wantsTreadmill_->visible = what == Says::buyTreadmill;
    // For a running training she says nothing and only raises her hand.
    bubble->visible = what != Says::trainingRuns;
    her_.face->show(what == Says::buyTreadmill ? "face/1-worry" : "face/1-straight");
    if (what == Says::getMore) {
        her_.eyes->show("eyesdownright");
        her_.handRight->show("hand/1-2");
        her_.handRight->rotation = 45;
    } else {
        her_.head->y = her_.head.upperY;
        her_.eyes->show(what == Says::trainingRuns ? "eyesup" : "eyesright");
    }
    if (what == Says::trainingRuns) {
        her_.handRight->show("hand/1-2");
        her_.handRight->rotation = -90;
        // Counted from the resting height that rest has just restored; without that, repeated
        // cheers would lift the hand higher and higher.
        her_.handRight->y -= cheerRaised * scene_.layout.scaler;
    }
    talk_.after(talkTime, [this, what] {
        rest();
        her_.face->show("face/1-straight");
        her_.eyes->show(what == Says::getMore ? "eyesdown" : "eyesstraight");
        shrink_ =
            tween(bubble, {.scaleX = shrunk, .scaleY = shrunk}, shrinks, [this] { bubble->visible = false; });
    });
}

void GymBoss::beSilent() {
    // When she isn't talking, her present pose and a strike of her hand go on undisturbed.
    if (!talk_.running() && !bubble->visible) return;
    talk_.cancel();
    shrink_.cancel();
    bubble->visible = false;
    rest();
}

void GymBoss::bang(double x) {
    // She strikes with the hand on the side of x, as seen from the middle of the content.
    const bool right = x > scene_.layout.contentWidth / 2;
    auto& hand = right ? her_.handRight : her_.handLeft;
    auto& flash = right ? her_.bangRight : her_.bangLeft;
    hand.anim.cancel();
    // Quick strikes may overlap, so each starts again from the resting height.
    hand->y = hand.rest.y;
    hand.anim = tween(hand, {.y = hand.upperY}, hits, [&hand] { hand->y = hand.rest.y; });
    flash.anim.cancel();
    flash.rest.restore(flash);
    flash->alpha = bangBright;
    // Grows from the resting size, not the present one, so that strikes in a row don't add up. A
    // resting scale of 1 ends 3 wide and 1.5 high, faded out.
    const double grown = bangGrows * flash.rest.scaleX;
    flash.anim = tween(flash, {.scaleX = grown, .scaleY = grown / 2, .alpha = 0}, flashes);
}
