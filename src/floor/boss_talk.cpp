/*
 * Looks up the row for a kind of talk, dresses the bubble and the boss from it, and lets the row's
 * add function fill in the rest. Requests arrive in talk(), which ignores those that refuses()
 * turns down and otherwise runs begin(), where the earlier talk is broken off. The talks share two
 * timers: next_ for the following step or the end, gesture_ for later changes of hands and face. A
 * talk ends through hide(), which clears active and emits ended after the bubble has shrunk, or is
 * cut short by remove() and end(), which emit nothing.
 */
#include "floor/boss_talk.h"

#include <algorithm>

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_eyes.h"
#include "floor/floor.h"
#include "floor/speech_bubble.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/standing.h"
#include "scene/scene.h"
#include "scene/tabs.h"

namespace {

// The bubble springs up, a little too large at first.
constexpr double newBubble = 0.5;
constexpr double tooLarge = 1.06;
constexpr double tip = -118;  // that points to his mouth, and stays there; seen from its middle
const Pace settle{.time = 100, .ease = Ease::inOutQuad};
constexpr double shrunk = 0.9;
const Pace shrink{.time = 200, .ease = Ease::inQuad};

constexpr int coverTime = 500;  // milliseconds until he looks again whether something still covers him

}  // namespace

/** One kind of talk. */
struct BossTalk::Look {
    Talk kind;
    const char* shape;  // of the bubble; none: there is no bubble
    const char* mood;   // none: he keeps his face
    const char* eyes;
    int time;                                   // milliseconds until he has ended; 0: it depends
    void (BossTalk::*add)(const Values&) = {};  // what else there is
    bool evenInRage = false;                    // he makes this face
};

// clang-format off
const BossTalk::Look BossTalk::looks[] = {
    {Talk::coins,          "coin",       "happy",    "eyesstraight", 0,    &BossTalk::showCoins},
    {Talk::levelUp,        "coin",       "happy",    "eyesupright",  0,    &BossTalk::showLevel},
    {Talk::bills,          "green",      "happy",    "eyesstraight", 0,    &BossTalk::showBills},
    {Talk::tables,         "thought",    nullptr,    "eyesstraight", 0,    &BossTalk::thinkOfTables},
    {Talk::candidates,     nullptr,      "straight", "eyesdown",     0,    &BossTalk::watchCandidates},
    {Talk::shop,           "upgrade",    nullptr,    "eyesstraight", 0,    &BossTalk::praiseShop},
    {Talk::hired,          "recruit",    "happy",    "eyesdown",     600,  &BossTalk::welcome},
    {Talk::workerUpgraded, "upgrade",    "happy",    "eyesdown",     0,    &BossTalk::praiseWorker},
    {Talk::tablesUpgraded, "thought",    "happy",    "eyesleft",     0,    &BossTalk::praiseTables},
    {Talk::notEnough,      "black",      "unhappy",  "eyesstraight", 0,    &BossTalk::complain},
    {Talk::slogan,         "brontell",   "happy",    "eyesdown",     1000},
    {Talk::surprise,       nullptr,      "happy",    "eyesdown",     1000},
    {Talk::upgradeDue,     "upgrade",    "straight", "eyesstraight", 2000, &BossTalk::showDueUpgrade},
    {Talk::product,        "default",    "worry",    "eyesleft",     2000, &BossTalk::showProduct},
    {Talk::billRain,       "love",       "happy",    "eyesup",       0,    &BossTalk::rainBills},
    {Talk::trophy,         "default",    "happy",    "eyesstraight", 1500, &BossTalk::showTrophy},
    {Talk::coinRain,       "love",       "happy",    "eyesstraight", 0,    &BossTalk::rainCoins},
    {Talk::buildHint,      "buyfactory", "straight", "eyesstraight", 2000, &BossTalk::hintAtBuilding},
    {Talk::moreBills,      "green",      "happy",    "eyesdown",     0,    &BossTalk::askForBills},
    {Talk::blocked,        "ice",        "worry",    "eyesstraight", 1200, &BossTalk::showBlocker,    true},
    {Talk::duck,           "default",    "happy",    "eyesstraight", 1200, &BossTalk::countDucks,     true},
    {Talk::morning,        nullptr,      "angry",    "eyesdown",     0,    &BossTalk::lookUnderTitle},
    {Talk::goodProfits,    "coin",       "happy",    "eyesupright",  3000, &BossTalk::pointUp},
    {Talk::connecting,     "connecting", "worry",    "eyesright",    2000, &BossTalk::connect,        true},
    {Talk::workerTouched,  "upgrade",    "straight", "eyesdown",     0,    &BossTalk::greetWorker},
};
// clang-format on

BossTalk::BossTalk(Scene& scene, const Sight& sight, BossEyes& eyes)
    : View(scene.stage), scene_(scene), sight_(sight), eyes_(eyes), bubble_(*scene.floor->speechBubble) {}

// Asked before anything is touched, so a refused talk leaves the running one as it is. While
// levelUpTalkActive is set, even another levelUp is turned down; levelingUp alone still lets
// levelUp through.
bool BossTalk::refuses(Talk kind) const {
    const Game& game = scene_.game;
    const Overlays& over = scene_.overlays;
    if (game.levelUpTalkActive || scene_.floor->boss->isSleeping || inGym(game)) return true;
    if (over.collectDialog->visible || over.resetDialog->visible || over.bank->visible) return true;
    if (game.recruitAnimActive && kind != Talk::hired) return true;
    const bool ofCandidates = kind == Talk::candidates || kind == Talk::hired || kind == Talk::notEnough;
    if (over.recruitScreen->visible && !ofCandidates) return true;
    return game.levelingUp && kind != Talk::levelUp;
}

void BossTalk::talk(Talk kind, const Values& values) {
    const Look* look = std::find_if(std::begin(looks), std::end(looks),
                                    [kind](const Look& row) { return row.kind == kind; });
    if (look == std::end(looks) || refuses(kind)) return;
    const bool coversGymSign = kind == Talk::shop && sight_.gymSign->visible;
    // Unlike a refusal, this also takes away the bubble of the talk before.
    if (coversGymSign || scene_.overlays.shareDialog->visible) return remove();
    begin(*look);
    // Set before the add function runs, so add functions of rows with a time must leave next_
    // alone. For hired the bubble begins to shrink after 600 ms and ended comes when the 200 ms of
    // shrinking are over.
    if (look->time > 0) hideAfter(look->time);
    if (look->add) (this->*look->add)(values);
}

// Both timers are cancelled first, or a step left over from the earlier talk would change the face
// or the bubble of this one.
void BossTalk::begin(const Look& look) {
    Boss& boss = *scene_.floor->boss;
    // Read before the row sets the visibility: a bubble that is already there only twitches from
    // 0.9, a new one springs up from half its size.
    const bool wasShown = bubble_.group->visible;
    active = true;
    next_.cancel();
    gesture_.cancel();
    began();

    bubble_.clear();
    bubble_.group->visible = look.shape;
    if (look.shape) bubble_.texture->show(look.shape);
    scene_.floor->backdrop->clearWall();  // while the bubble is as large as it will be
    wasShown ? spring() : spring(newBubble);

    if (!acts(scene_.game, PowerUp::motivator)) boss.lowerHands();
    boss.restHands();
    if (!eyes_.following()) eyes_.rest();
    boss.eyes->show(look.eyes);
    // A row without a mood leaves his face alone here, but its add function may still set one, as
    // thinkOn() does.
    if (look.mood) look.evenInRage ? boss.showFace(look.mood) : boss.showMood(look.mood);
}

// Scaling about the middle would move the tip, so x makes up for it. At share 0.5 the middle
// shifts by 0.5 * -118 = -59 and the tip is another 59 away from it, again -118 from the middle at
// rest.
Goal BossTalk::bubbleSize(double share) const {
    const Rest& rest = bubble_.group.rest;
    return {.x = rest.x + (1 - share) * tip * scene_.layout.scaler,
            .scaleX = share * rest.scaleX,
            .scaleY = share * rest.scaleY};
}

// Two tweens follow each other, up to 1.06 and back to 1. Both are kept in group.anim, so one
// cancel() there reaches whichever is running.
void BossTalk::spring(double from, double time) {
    auto& group = bubble_.group;
    const Goal small = bubbleSize(from);
    group->x = *small.x;
    group->scale(*small.scaleX);
    group.anim.cancel();
    group.anim = tween(group, bubbleSize(tooLarge), {.time = time, .ease = Ease::outQuad},
                       [this] { bubble_.group.anim = tween(bubble_.group, bubbleSize(1), settle); });
}

void BossTalk::hide() {
    Goal goal = bubbleSize(shrunk);
    goal.alpha = 0;
    bubble_.group.anim.cancel();
    bubble_.group.anim = tween(bubble_.group, goal, shrink, [this] {
        bubble_.group->visible = false;
        // Put back once the bubble is invisible, so that the next one doesn't start transparent.
        bubble_.group->alpha = 1;
        active = false;
        ended();
    });
}

void BossTalk::hideAfter(int milliseconds) {
    next_.after(milliseconds, [this] { hide(); });
}

void BossTalk::remove() {
    next_.cancel();
    gesture_.cancel();
    bubble_.group.anim.cancel();
    bubble_.group->visible = false;
    // The timer that would clear this flag has just been cancelled; left set, it would make
    // refuses() turn down every later talk.
    scene_.game.levelUpTalkActive = false;
}

void BossTalk::giveWay() {
    // A running next_ means that the talk goes on or ends by itself. Without one, as with the
    // upgrade picture in the shop, the bubble would stay until the next request.
    if (!next_.running()) remove();
}

// Asks again every 500 ms while he is refused, and gives up once neither the workers nor the shop
// is selected.
void BossTalk::goOnWithTab() {
    const int tab = scene_.game.selectedTab;
    if (tab != workersTab && tab != shopTab) return;
    const Talk kind = tab == workersTab ? Talk::tables : Talk::shop;
    if (refuses(kind)) return next_.after(coverTime, [this] { goOnWithTab(); });
    about(kind);
}

// The pause counts from the start of the shrinking. After a complaint, with 1000 and 2000, he
// calms down at 1000 ms and turns to the tab at 3000 ms.
void BossTalk::calmDownAfter(int milliseconds, int pause) {
    next_.after(milliseconds, [this, pause] {
        Boss& boss = *scene_.floor->boss;
        boss.showMood("straight");
        boss.eyes->show("eyesdown");
        boss.restHands();
        hide();
        next_.after(pause, [this] { goOnWithTab(); });
    });
}

void BossTalk::end() {
    remove();
    active = false;
}

void BossTalk::interruptLevelUp() {
    // The phases of a new level hand over to each other through this timer, so cancelling it keeps
    // the next one from starting.
    next_.cancel();
    for (auto* moving : {&bubble_.speechText1.anim, &bubble_.group.anim, &bubble_.image.anim})
        moving->cancel();
    scene_.game.levelingUp = false;
}
