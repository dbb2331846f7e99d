/*
 * Turns the boss's eyes after a moving thing by looking again every 40 ms: each follow method
 * checks that its target still counts, turns the eyes and arms next_ for the next look. Both share
 * that one timer, so stop() ends whichever runs, and the eyes stay where they were last turned
 * until rest().
 */
#include "floor/boss_eyes.h"

#include <algorithm>

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/floor.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/standing.h"
#include "scene/scene.h"

namespace {

constexpr int step = 40;  // milliseconds
constexpr double widest = 4.2;
constexpr double widestToCandidate = 3.2;

// So far aside or down his eyes are turned as wide as they get.
constexpr double rewardAside = 32;
constexpr double rewardDown = 28;
constexpr double candidateAside = 150;
constexpr double headUp = 40;  // above his middle

}  // namespace

BossEyes::BossEyes(Scene& scene, const Sight& sight) : View(scene.stage), scene_(scene), sight_(sight) {}

void BossEyes::rest() {
    const auto& eyes = scene_.floor->boss->eyes;
    eyes->place(eyes.rest.x, eyes.rest.y);
}

// Beyond -1 and 1 nothing more happens: a right of 3 turns them as far as 1. Only the sideways
// reach follows wide; up and down it is widest, for candidates too.
void BossEyes::turn(double right, double down, double wide) {
    const auto& eyes = scene_.floor->boss->eyes;
    eyes->place(eyes.rest.x + std::clamp(right, -1.0, 1.0) * wide * scene_.layout.scaler,
                eyes.rest.y + std::clamp(down, -1.0, 1.0) * widest * scene_.layout.scalerY);
}

void BossEyes::followReward() {
    Boss& boss = *scene_.floor->boss;
    if (boss.isSleeping || inGym(scene_.game) || !sight_.flyingReward->visible) return stop();
    const Layout& l = scene_.layout;
    const Point reward = sight_.flyingReward->toScreen({});
    boss.showMood("happy");
    boss.eyes->show("eyesstraight");
    boss.holdHead(Boss::Head::raised);
    // With both scales at 1, a reward 16 to the right gives 0.5 and moves the eyes 2.1; one 40
    // above his middle leaves them level.
    turn((reward.x - boss.group->x) / rewardAside * l.scaler,
         (reward.y - boss.group->y + headUp * l.scalerY) / rewardDown * l.scalerY, widest);
    next_.after(step, [this] { followReward(); });
}

void BossEyes::followCandidates() {
    if (scene_.floor->boss->isSleeping || !scene_.overlays.recruitScreen->visible) return stop();
    watchCandidate();
    next_.after(step, [this] { followCandidates(); });
}

void BossEyes::watchCandidate() {
    Boss& boss = *scene_.floor->boss;
    if (sight_.candidate || acts(scene_.game, PowerUp::rage))
        boss.showMood(sight_.candidatePromising && !sight_.candidateHeld ? "happy" : "straight");
    // Also keeps an empty candidate from being used below; he then looks straight down.
    if (!sight_.candidate || sight_.candidatesPass) return turn(0, 1, widestToCandidate);
    const double aside = sight_.candidate->toScreen({}).x - boss.group->x;
    turn(aside / candidateAside * scene_.layout.scaler, 1, widestToCandidate);
}
