/*
 * Runs the boss's idle life as a loop: animateBoss brings him back to rest, chooses a pose for
 * what the screen shows, and arms next_ to call itself again. Some branches leave without arming
 * it. Talk breaks into the loop: its start cancels next_, its end begins a new round. Beside the
 * loop, profitCheck_ only notes a wish to speak, which a later round grants when nothing else is
 * going on. The rage and motivator methods set his hands, flames and smoke directly.
 */
#include "floor/boss_anim.h"

#include <algorithm>

#include "floor/boss.h"
#include "floor/boss_eyes.h"
#include "floor/boss_talk.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/smoke.h"
#include "game/boosts.h"
#include "game/boss_thoughts.h"
#include "game/game.h"
#include "game/numbers.h"
#include "game/standing.h"
#include "scene/scene.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

using Head = Boss::Head;

// Seconds between two poses
constexpr int soonest = 5;
constexpr int latest = 10;

// What he does at his desk: one time in ten each
struct Gaze {
    const char* eyes;
    Head head;
};
constexpr Gaze down{"eyesdown", Head::lowered};
// Repeated entries are weights: down fills eight of the ten places, so his head is mostly low.
constexpr Gaze gazes[] = {{"eyesstraight", Head::raised},
                          {"eyesleft", Head::raised},
                          down,
                          down,
                          down,
                          down,
                          down,
                          down,
                          down,
                          down};
constexpr const char* moods[] = {"straight", "straight", "straight", "straight", "straight",
                                 "unhappy",  "happy",    "worry",    "angry",    "angry"};

// When many products wait in all factories he says so, not too often.
constexpr int profitCheckTime = 5000;
constexpr int manyProducts = 500;
constexpr int hintTime = 3000;
constexpr int hintPauseTime = 600000;
constexpr double bumped = 1.1;
// The button swells at once and shrinks after the delay, so both bumps together take 200 + 350 +
// 50 + 350 = 950 ms.
const Pace firstBump{.time = 350, .ease = Ease::outQuad, .delay = 200};
const Pace secondBump{.time = 350, .ease = Ease::outQuad, .delay = 50};

constexpr int happyTime = 1000;
constexpr int rightFlameAhead = 9;  // frames, so that the two don't flicker in step

template <class Choices>
const auto& anyOf(const Choices& choices) {
    return choices[randomBetween(0, static_cast<int>(std::size(choices)) - 1)];
}

}  // namespace

BossAnim::BossAnim(Scene& scene)
    : View(scene.stage), scene_(scene), eyes_(std::make_unique<BossEyes>(scene, sight)) {
    // Made here and not in the initializer list: talk is declared before eyes_, so there eyes_
    // would not exist yet.
    talk = std::make_unique<BossTalk>(scene, sight, *eyes_);
    listen(talk->began, [this] { next_.cancel(); });
    listen(talk->ended, [this] { animateBoss(); });
}

BossAnim::~BossAnim() = default;

void BossAnim::animateBoss() {
    const Game& game = scene_.game;
    Boss& boss = *scene_.floor->boss;
    if (boss.isSleeping || inGym(game)) return;
    if (sight.flyingReward->visible) return eyes_->followReward();
    // enableMotivator has raised his hands, and lowerHands below would take them down again.
    if (acts(scene_.game, PowerUp::motivator)) return;
    // The first round that gets this far starts the check; without the guard each round would
    // begin the five seconds anew.
    if (!profitCheck_.running()) profitCheck_.every(profitCheckTime, [this] { checkProfits(); });

    const bool overTables = game.selectedTab == workersTab || game.selectedTab == shopTab;
    eyes_->rest();
    boss.holdHead(overTables ? Head::raised : Head::rest);
    boss.lowerHands();
    if (!talk->active) boss.restHands();
    // No timer is armed here, so he looks on until animateBoss is called from elsewhere, as at the
    // end of a talk.
    if (watchesSomething()) return;

    int pause = 1000 * randomBetween(soonest, latest);
    if (!talk->active) {
        if (scene_.overlays.management->visible) return;
        pose();
        if (mayHintAtProfits()) {
            hintAtProfits();
            pause = hintTime;
        }
    }
    // Armed after the hint, so that a cancel sent by talk->began during it can't stop the loop.
    next_.after(pause, [this] { animateBoss(); });
}

/** Something lies before him, and he looks at it until it is gone. */
bool BossAnim::watchesSomething() {
    Boss& boss = *scene_.floor->boss;
    const Overlays& over = scene_.overlays;
    const bool onDesk = acts(scene_.game, PowerUp::profit) || boss.iapOfferItem->visible;
    const struct {
        bool shown;
        const char* mood;
    } things[] = {
        {over.giftDialog->visible, "happy"},
        {over.menu->visible, "straight"},
        {onDesk, "happy"},
        {scene_.game.levelingUp, nullptr},  // his own talk
        {over.shop->visible, "straight"},
        {scene_.floor->employeeBoard && scene_.floor->employeeBoard->dialogShown(), "happy"},
        {over.recruitScreen->visible, "straight"},
    };
    // The first entry shown wins, so their order is their priority. With the menu open while the
    // profit power-up runs, the menu gives the mood "straight", yet onDesk still raises his head
    // below.
    const auto* thing =
        std::find_if(std::begin(things), std::end(things), [](const auto& it) { return it.shown; });
    if (thing == std::end(things)) return false;
    // Without a mood the round ends too, but his face and eyes are left alone.
    if (!thing->mood) return true;
    boss.showMood(thing->mood);
    boss.eyes->show("eyesdown");
    if (onDesk) boss.holdHead(Head::raised);
    return true;
}

void BossAnim::pose() {
    Boss& boss = *scene_.floor->boss;
    Gaze gaze = anyOf(gazes);
    const char* mood = anyOf(moods);
    if (acts(scene_.game, PowerUp::music)) {
        gaze.eyes = "eyesstraight";
        mood = "happy";
    }
    // Checked after the music, so the megaphone wins when both act; the music alone keeps the head
    // height that was drawn.
    if (acts(scene_.game, PowerUp::megaphone)) {
        gaze = {"eyesdown", Head::rest};
        mood = "angry";
    }
    boss.showMood(mood);
    boss.eyes->show(gaze.eyes);
    boss.holdHead(gaze.head);
}

void BossAnim::checkProfits() {
    Game& game = scene_.game;
    // Overwritten at every check, so the wish lapses once the player leaves the floor tab. Exactly
    // 500 products are not enough.
    mentionGoodProfits_ = game.selectedTab == floorTab && !hintPause_.running() &&
                          game.dailyDoubleAdsLeftToday > 0 &&
                          productsWaiting(game, scene_.now()) > manyProducts;
}

// A refusal before the recount leaves the wish standing, so the hint is only put off to a later
// round.
bool BossAnim::mayHintAtProfits() {
    if (!mentionGoodProfits_) return false;
    if (powerUpRuns(scene_.game)) return false;
    if (scene_.timers.autoClickerTimer.running() || inEvent(scene_.game)) return false;
    if (scene_.game.selectionMode) return false;
    if (scene_.overlays.open()) return false;
    checkProfits();  // they may have been collected meanwhile, or belong to another round
    return mentionGoodProfits_;
}

void BossAnim::hintAtProfits() {
    talk->about(Talk::goodProfits);
    mentionGoodProfits_ = false;
    bumpFactoryButton(firstBump, [this] { bumpFactoryButton(secondBump); });
    // The act is empty because only running() matters: until the pause is over, checkProfits
    // raises no new wish.
    hintPause_.after(hintPauseTime, [] {});
}

void BossAnim::bumpFactoryButton(const Pace& pace, Act done) {
    const auto& button = scene_.statusBar->factoryButton;
    bump_.cancel();
    // Taken from the rest size and not the present one, so bumps in quick succession don't add up:
    // 1.1 again, not 1.21.
    button->scaleX = bumped * button.rest.scaleX;
    button->scaleY = bumped * button.rest.scaleY;
    bump_ = tween(button, button.rest.size(), pace, std::move(done));
}

void BossAnim::stopWatching() {
    eyes_->stop();
}

void BossAnim::bossHappy() {
    Boss& boss = *scene_.floor->boss;
    if (!boss.isSleeping) {
        boss.showMood("happy");
        boss.eyes->show(acts(scene_.game, PowerUp::motivator) ? "eyesdown" : "eyesstraight");
        boss.eyes->y = boss.eyes.rest.y;
    }
    if (!scene_.game.levelUpTalkActive) talk->hideAfter(happyTime);
}

void BossAnim::enableRage() {
    Boss& boss = *scene_.floor->boss;
    boss.lowerHands();
    boss.restHands();
    if (!boss.isSleeping) boss.showMood("angry");
    for (auto* flame : {&boss.handFlameLeft, &boss.handFlameRight}) {
        (*flame)->visible = true;
        (*flame)->play();
    }
    boss.handFlameRight->frame(rightFlameAhead);
    smoke_ = std::make_unique<Smoke>(scene_);
}

void BossAnim::disableRage() {
    Boss& boss = *scene_.floor->boss;
    for (auto* flame : {&boss.handFlameLeft, &boss.handFlameRight}) {
        (*flame)->visible = false;
        (*flame)->pause();
    }
    boss.restHands();
    smoke_.reset();
}

void BossAnim::enableMotivator() {
    Boss& boss = *scene_.floor->boss;
    boss.lowerHands();
    boss.restHands();
    boss.motivatorButtons->visible = true;
    bossHappy();
    // Has to come after lowerHands, which would undo it. Each flame keeps its distance to its
    // hand.
    for (const auto& [hand, flame] :
         {std::pair{&boss.handLeft, &boss.handFlameLeft}, {&boss.handRight, &boss.handFlameRight}}) {
        (*hand)->y = hand->upperY;
        (*flame)->y = hand->upperY + boss.handFlameYOffset;
    }
}

void BossAnim::disableMotivator() {
    Boss& boss = *scene_.floor->boss;
    boss.motivatorButtons->visible = false;
    boss.lowerHands();
    boss.restHands();
}
