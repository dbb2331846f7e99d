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

// Seen from the middle of her chest
constexpr Colour pupils = rgb(40, 26, 20);
constexpr double faceSize = 1.226;  // as large as that of any boss
constexpr double headUp = 50;
constexpr double headRaised = 8;
constexpr double headLowered = 10;
constexpr double deskDown = 51;
constexpr double handAside = 60;
constexpr double handDown = 10;
constexpr double handRaised = 32;
constexpr double bangDown = 26;
constexpr double bangWidth = 0.6;
constexpr double bangHeight = 0.3;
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
    : View(scene.stage), group(scene.layers.gym->group()), bubble(scene.layers.talk->group()), scene_(scene) {
    const Layout& l = scene.layout;
    group->place(l.screenW / 2, l.bossLineY);
    createFigure();
    createBubble();
    pose();
}

GymBoss::~GymBoss() {
    group.remove();
    bubble.remove();
}

void GymBoss::createFigure() {
    const Placing drawn(scene_);
    const Frames own(stage_.sheet(things));
    drawn.sprite(group, Frames(stage_.sheet("gym_assets/brontell_gym_128x128_01.png")), "1-body", {});
    head_ = group->group();
    drawn.place(head_, {0, -headUp});
    head_.settle();
    face_ = drawn.sprite(head_, own, "face/1-worry", {}, faceSize);
    eyes_ = drawn.sprite(head_, scene_.sheets->bossEyes, "eyesstraight", {});
    eyes_->tint = pupils;
    drawn.picture(group, "gym_assets/brontell_gym_boss_table_01.png", {0, deskDown});
    for (Arm* arm : {&left_, &right_}) {
        const double side = arm == &left_ ? -handAside : handAside;
        arm->flash = drawn.sprite(group, scene_.sheets->bossHands, "1-1", {side, bangDown});
        arm->flash->scaleX *= bangWidth;
        arm->flash->scaleY *= bangHeight;
        arm->flash->blend = stage::Blend::add;
        arm->flash->alpha = 0;
        arm->flash.settle();
        arm->hand = drawn.sprite(group, own, "hand/1-1", {side, handDown});
    }
}

void GymBoss::createBubble() {
    const Layout& l = scene_.layout;
    const Placing drawn(scene_);
    const Point from = l.iPhone4 ? bubbleShortPhone : bubblePlace;
    bubble->place(l.rightPoint() + from.x * l.scaler, l.bossLineY + from.y * l.scalerY);
    wantsTreadmill_ = drawn.picture(bubble, "gym_assets/brontell_speech_bubble_treadmill_04.png", {});
    wantsBills_ = bubble->group();
    drawn.sprite(wantsBills_, Frames(stage_.sheet("graphics/brontell_speech_bubble2_01.png")), "black", {});
    const Label words(scene_, wantsBills_, LetterSize::middle, scene_.specialFont ? "more" : "getMore");
    words->tint = gold;
    drawn.place(words, moreWords);
    drawn.sprite(wantsBills_, scene_.sheets->smallIcons, "bill", moreBill);
    bubble->visible = false;
}

void GymBoss::holdHead(double up) {
    head_->y = head_.rest.y - up * scene_.layout.scalerY;
}

void GymBoss::rest() {
    for (Arm* arm : {&left_, &right_}) {
        arm->hand.anim.cancel();
        arm->hand.rest.restore(arm->hand);
    }
    right_.hand->rotation = 0;
    right_.hand->show("hand/1-1");
}

void GymBoss::pose() {
    static constexpr const char* moods[] = {"straight", "straight", "happy", "happy", "happy",
                                            "happy",    "happy",    "worry", "angry", "angry"};
    rest();
    const int look = randomBetween(1, 10);
    eyes_->show(look == 1 ? "eyesstraight" : "eyesdown");
    holdHead(look <= 6 ? headRaised : -headLowered);
    const bool fast = gymSpeed(scene_.game) == topGymSpeed(scene_.game);
    face_->show(std::string("face/1-") + (fast ? "happy" : moods[randomBetween(0, 9)]));
    idle_.after(1000 * randomBetween(5, 10), [this] { pose(); });
}

void GymBoss::say(Says what) {
    rest();
    shrink_.cancel();
    bubble->scale(1);
    wantsBills_->visible = what == Says::getMore;
    wantsTreadmill_->visible = what == Says::buyTreadmill;
    bubble->visible = what != Says::trainingRuns;
    face_->show(what == Says::buyTreadmill ? "face/1-worry" : "face/1-straight");
    if (what == Says::getMore) {
        eyes_->show("eyesdownright");
        right_.hand->show("hand/1-2");
        right_.hand->rotation = 45;
    } else {
        holdHead(headRaised);
        eyes_->show(what == Says::trainingRuns ? "eyesup" : "eyesright");
    }
    if (what == Says::trainingRuns) {
        right_.hand->show("hand/1-2");
        right_.hand->rotation = -90;
        right_.hand->y -= cheerRaised * scene_.layout.scaler;
    }
    talk_.after(talkTime, [this, what] {
        rest();
        face_->show("face/1-straight");
        eyes_->show(what == Says::getMore ? "eyesdown" : "eyesstraight");
        shrink_ =
            tween(bubble, {.scaleX = shrunk, .scaleY = shrunk}, shrinks, [this] { bubble->visible = false; });
    });
}

void GymBoss::beSilent() {
    if (!talk_.running() && !bubble->visible) return;
    talk_.cancel();
    shrink_.cancel();
    bubble->visible = false;
    rest();
}

void GymBoss::bang(double x) {
    Arm& arm = x > scene_.layout.contentWidth / 2 ? right_ : left_;
    arm.hand.anim.cancel();
    arm.hand->y = arm.hand.rest.y;
    arm.hand.anim = tween(arm.hand, {.y = arm.hand.rest.y - handRaised * scene_.layout.scalerY}, hits,
                          [&arm] { arm.hand->y = arm.hand.rest.y; });
    arm.flash.anim.cancel();
    arm.flash.rest.restore(arm.flash);
    arm.flash->alpha = bangBright;
    const double grown = bangGrows * arm.flash.rest.scaleX;
    arm.flash.anim = tween(arm.flash, {.scaleX = grown, .scaleY = grown / 2, .alpha = 0}, flashes);
}
