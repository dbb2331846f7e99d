// What he does on the floor: he taps, wakes, frees, catches and harvests.
#include <algorithm>

#include "floor/boss.h"
#include "floor/bubble_wrap.h"
#include "floor/envelope.h"
#include "floor/floor.h"
#include "floor/incidents.h"
#include "floor/pointing_hand.h"
#include "floor/tutorials.h"
#include "floor/worker.h"
#include "game/badges.h"
#include "game/standing.h"
#include "game/work.h"
#include "person.h"
#include "rewards/flying_reward.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr int tapsInARow = 15;
constexpr int tapPause = 120;     // milliseconds
constexpr int patience = 15'000;  // until he harvests, full tables or not
constexpr int mostFreeingTaps = 500;

}  // namespace

/** Some seconds of play. */
void Person::workOn() {
    answerAll();
    openTab(floorTab);
    followHand();
    catchWhatFlies();
    tapFloor(tapsInARow);
    lookAfterFloor();
    spend();
    if (roundComplete(game())) lookIntoMenu();
    noteDown();
}

/** The hand shows a beginner what to tap. */
void Person::followHand() {
    const auto& hand = scene().floor->tutorials->hand;
    if (hand && hand->hand->shown()) tapAt(hand->ring->x, hand->ring->y, 300);
}

void Person::tapFloor(int times) {
    for (int i = 0; i < times; ++i) tapAt(0.75 * player_.width(), 0.75 * player_.height(), tapPause);
}

void Person::catchWhatFlies() {
    const FlyingReward& flyer = *scene().rewards->flyingReward;
    for (int tries = 0; tries < 3 && flyer.active; ++tries) tap(flyer.group, 400);
    answerAll();
}

void Person::lookAfterFloor() {
    freeTables();
    wakeSleepers();
    const auto& workers = scene().floor->workers;
    const bool full = std::ranges::any_of(
        workers, [](const auto& worker) { return employed(worker->slot()) && worker->tableFull(); });
    if (full || player_.clock.now() - harvested_ > patience) harvest();
}

void Person::wakeSleepers() {
    for (int table = 1; table <= tablesPerFactory; ++table) {
        const Worker& sleeper = *scene().floor->workers[table];
        for (int taps = 0; taps < 2 && sleeper.slot().isSleeping; ++taps) tap(sleeper.head, 100);
    }
}

void Person::harvest() {
    harvested_ = player_.clock.now();
    tap(scene().floor->boss->body, 600);
}

/** Bubbles are popped one by one, ice wants many taps, and a letter is opened. */
void Person::freeTables() {
    const Incidents& incidents = *scene().floor->incidents;
    if (incidents.envelope && tap(incidents.envelope->group, 2000)) answerAll();
    const auto cover = [this] { return coveredBy(game(), game().currentFactory); };
    for (int taps = 0; taps < mostFreeingTaps && cover() != 0; ++taps) {
        const auto& left = game().incidents[cover()].incidentStatus;
        const auto covered = std::ranges::find_if(left, [](int count) { return count > 0; });
        if (covered == left.end()) {
            wait(500);  // the last bill is on its way
        } else if (cover() == Incident::iceBlock) {
            tap(scene().floor->workers[static_cast<int>(covered - left.begin()) + 1]->body, 50);
        } else {
            for (const char* bubble : {"bubble1", "bubble2", "bubble3", "bubble4"})
                tap(drawing(incidents.bubbleWrap->group, bubble), 50);
        }
    }
    if (cover() != 0) complain("the tables stay covered");
}

/** Nobody leaves a factory that flies. */
void Person::finishPowerUp() {
    while (scene().statusBar->powerUpShown()) {
        answerAll();
        tapFloor(tapsInARow);
        harvest();
    }
}

/** He looks after every factory, and stays in the last one that still grows. */
void Person::goRound() {
    int growing = 1;
    for (int factory = factoriesOpen(game()); factory > 0; --factory) {
        goTo(factory);
        lookAfterFloor();
        giveMedal();
        spend();
        noteDown();
        if (!here().upgradeRequired) growing = std::max(growing, factory);
    }
    goTo(growing);
}
