/*
 * Turns what a factory has earned into levels and tells the player about it. rise() changes the
 * record and the product at once, tell() does all that is seen and heard; checkLevelUp() runs one
 * right after the other, while a caller with coins still in flight keeps the number of levels from
 * rise() and hands it to tell() later. upgradeFactoryNow() is a separate way up, which begins the
 * next levels and sets the floor up afresh.
 */
#include "floor/levels.h"

#include <algorithm>
#include <string>

#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/order_board.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/growth.h"
#include "game/orders.h"
#include "game/saver.h"
#include "game/standing.h"
#include "scene/report.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

constexpr int ratingLevel = 14;  // in every other factory
constexpr int ratingDelay = 4000;
constexpr int together = 2000;                  // until the last of five factories has its coins
constexpr int milestones[] = {2, 3, 4, 5, 10};  // levels of the very first factory that the makers watch

}  // namespace

Levels::Levels(Scene& scene) : View(scene.stage), scene_(scene) {}

void Levels::checkLevelUp(int factory, bool throughEnds) {
    const Game& game = scene_.game;
    // rise() runs first, as an argument, so the record already holds the new level when tell()
    // reads it.
    tell(factory, rise(factory, throughEnds));
    if (factory == game.currentFactory && !bonusJobHere(game)) scene_.floor->workLoop->setToWork();
}

int Levels::rise(int factory, bool throughEnds) {
    const int gained = raiseLevel(scene_.game, factory, throughEnds);
    // The product is chosen by the level, so this has to follow raiseLevel().
    if (gained > 0) scene_.floor->orderBoard->selectNextProduct(factory);
    return gained;
}

void Levels::tell(int factory, int gained) {
    if (gained == 0) return;
    Game& game = scene_.game;
    if (factory == game.currentFactory) {
        // Before the flag is set: celebrate() reads the old value to see whether an earlier level
        // is still being celebrated.
        celebrate(factory);
        game.levelingUp = true;
    }
    ring();
    scene_.saver->saveGame();
    levelReached(factory);
    reportLevel(factory);
    askForRatingLater(factory, gained);
}

/** One jingle is enough for all that rise together, after an absence. */
void Levels::ring() {
    if (rung_.running()) return;
    scene_.sounds->playOnFloor(scene_.sounds->levelUpSound);
    // The timer does nothing when it ends; only its running counts. Silent calls don't prolong it:
    // of rises at 0, 1500 and 2500 ms, the first and the last ring.
    rung_.after(together, [] {});
}

void Levels::celebrate(int factory) {
    const Game& game = scene_.game;
    // A due upgrade takes the place of the usual cheer.
    if (game.factory[factory].upgradeRequired) {
        scene_.floor->bossAnim->talk->about(Talk::upgradeDue);
    } else {
        if (game.levelingUp) scene_.floor->bossAnim->talk->remove();
        scene_.floor->bossAnim->talk->about(Talk::levelUp);
    }
    scene_.statusBar->animateProgressBarLevelUp();
    scene_.floor->orderBoard->updateOrderBoard();
}

void Levels::reportLevel(int factory) {
    const Game& game = scene_.game;
    const int level = game.factory[factory].factoryLevel;
    if (factory != 1 || trophiesWon(game) > 0) return;
    // Only the level that was reached is compared, not those passed on the way.
    if (std::ranges::find(milestones, level) != std::end(milestones))
        report(scene_, Milestone{"first_factory_level_" + std::to_string(level)});
}

/** Not while he is busy; then another time. */
void Levels::askForRatingLater(int factory, int gained) {
    const Game& game = scene_.game;
    const int level = game.factory[factory].factoryLevel;
    // Two levels at once, from 13 to 15, also count as having passed 14; reaching 15 from 14
    // doesn't, as gained is 1 then.
    const bool passed = level == ratingLevel || (level == ratingLevel + 1 && gained > 1);
    if (game.ratingDone || factory > factoriesPerRound || factory % 2 == 0 || !passed) return;
    after(ratingDelay, [this] {
        // Looked at when the delay is over, since a boost, the gym or a dialog may have begun in
        // the meantime.
        const bool busy = powerUpRuns(scene_.game) || inGym(scene_.game) ||
                          scene_.overlays.open({&Overlays::collectDialog});
        if (!busy) ratingWanted();
    });
}

void Levels::upgradeFactoryNow(int factory) {
    Game& game = scene_.game;
    if (eventOver(game)) return;
    // First of all, because selectNextProduct() below reads the level that this sets.
    beginNextLevels(game, factory, scene_.now());
    const bool here = factory == game.currentFactory;
    // A bonus job on the floor isn't disturbed: then there are only the sound, the bar and the
    // save.
    if (here && !bonusJobHere(game)) {
        scene_.floor->workLoop->stopCurrentFactoryWork();
        scene_.floor->orderBoard->selectNextProduct(factory);
        scene_.floor->tabSwitch->selectTab(floorTab);
        scene_.floor->workLoop->refreshFloor();
        scene_.floor->orderBoard->group->visible = true;
        scene_.floor->employeeBoard->updateEmployeeBoardVisibility();
    }
    if (here) {
        scene_.sounds->play(scene_.sounds->levelUpSound);
        scene_.statusBar->animateProgressBarLevelUp(true);
    }
    scene_.saver->saveGame();
}
