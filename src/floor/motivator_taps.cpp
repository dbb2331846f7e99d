/*
 * Taps the floor by itself for as long as a finger is held, and shows a hint while none is. Two
 * timers share the list of fingers in scene_.game.motivator, which is filled elsewhere: a fast one
 * taps, a slow one switches the buttons, the boss's hands and the hint. The constructor puts floor
 * and boss into this mode, and the destructor takes them out again.
 */
#include "floor/motivator_taps.h"

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/floor.h"
#include "floor/floor_tap.h"
#include "floor/tab_switch.h"
#include "game/game.h"
#include "scene/catalogue.h"
#include "scene/label.h"
#include "scene/scene.h"
#include "scene/tabs.h"

namespace {

// 1000 / 18 makes about 55 taps a second.
constexpr int tapTime = 18;     // milliseconds
constexpr int watchTime = 200;  // until somebody who lets go is shown what to do

// The hint, as a share of the screen; its words stand below the hand
constexpr Point hintPlace{0.7, 0.75};
constexpr double wordsDown = 100;
constexpr double wordsTurn = -5;

}  // namespace

MotivatorTaps::MotivatorTaps(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.game.motivator.fingers.clear();
    scene.floor->boss->motivatorButtons->show("off");
    scene.floor->bossAnim->enableMotivator();
    // Before the timers and the listener, since watchFinger() uses the hint and its hand.
    createHint();
    taps_.every(tapTime, [this] { tapFloor(); });
    watch_.every(watchTime, [this] { watchFinger(); });
    // A change of tab is answered at once instead of up to 200 ms later.
    listen(scene.floor->tabSwitch->selected, [this](int) { watchFinger(); });
}

MotivatorTaps::~MotivatorTaps() {
    scene_.game.motivator.fingers.clear();
    Boss& boss = *scene_.floor->boss;
    // Both may have been moved meanwhile, so they go back to their height at rest.
    for (auto* part : {&boss.desk, &boss.motivatorButtons}) (*part)->y = part->rest.y;
    scene_.floor->bossAnim->disableMotivator();
    scene_.floor->floorTap->endClickingMode();
    scene_.floor->floorTap->forgetTaps();
}

void MotivatorTaps::createHint() {
    const Layout& l = scene_.layout;
    hint_ = own(scene_.layers.hints->group());
    hint_->place(hintPlace.x * l.contentWidth, hintPlace.y * l.contentHeight);
    hint_->visible = false;
    hand_ = hint_->sprite(scene_.sheets->tutorialHand, "1");
    hand_->scaleX = l.scaler;
    hand_->scaleY = l.scalerY;
    const Label words(scene_, hint_, LetterSize::middle, "holdYourFinger");
    words->y = wordsDown * l.scalerY;
    words->rotation = wordsTurn;
}

void MotivatorTaps::tapFloor() {
    if (!scene_.game.motivator.fingers.empty()) scene_.floor->floorTap->tapInTurn({.forced = true});
}

void MotivatorTaps::watchFinger() {
    // On another tab nobody is asked to hold, so everything looks as if a finger were down.
    const bool waits = scene_.game.motivator.fingers.empty() && scene_.game.selectedTab == floorTab;
    Boss& boss = *scene_.floor->boss;
    boss.motivatorButtons->show(waits ? "off" : "on");
    for (auto* hand : {&boss.handLeft, &boss.handRight}) (*hand)->y = waits ? hand->upperY : hand->rest.y;
    // Both tests need the visibility of the last round, so it is set at the very end. The hand
    // comes open, and one round later, after 200 ms, it is pressed.
    if (waits && hint_->visible) hand_->show("2");  // pressed, and it stays so
    if (waits && !hint_->visible) hand_->show("1");
    hint_->visible = waits;
}
