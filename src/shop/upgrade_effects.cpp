/*
 * Makes a purchase visible on the floor after the game state has already changed; nothing is paid
 * for here. `show` picks the effect for each upgrade, and `before` matters just for the next
 * factory, where the new state alone can't tell a started building from a finished one. Tools and
 * the auto clicker go through `catchUp`, which compares the game with the two values remembered
 * here, so it also serves changes that were not bought in the shop. Signals pass on what concerns
 * other parts of the scene.
 */
#include "shop/upgrade_effects.h"

#include "floor/boss.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/levels.h"
#include "floor/order_board.h"
#include "floor/power_ups.h"
#include "floor/reminders.h"
#include "floor/speech_bubble.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/worker.h"
#include "game/numbers.h"
#include "game/standing.h"
#include "game/upgrades.h"
#include "scene/catalogue.h"
#include "scene/report.h"
#include "scene/scene.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

constexpr double machineTime = 3;  // times as long as one from a gift

// Tables count from 1. Each of them must hold a worker object, employed or not, because the
// pointer is dereferenced unchecked.
template <class Do>
void eachWorker(Floor& floor, Do act) {
    for (int table = 1; table <= tablesPerFactory; ++table) act(*floor.workers[table]);
}

}  // namespace

// Both remembered values start from the game as it is now, so the first `catchUp` shows just what
// changed since construction.
UpgradeEffects::UpgradeEffects(Scene& scene)
    : View(scene.stage),
      scene_(scene),
      tools_(scene.game.goldToolsMultiplier),
      clicker_(scene.game.autoClickerLevel) {}

void UpgradeEffects::show(Upgrade upgrade, const ShopRow& before) {
    switch (upgrade) {
        case Upgrade::profits:
            return scene_.floor->orderBoard->updateOrderBoard();
        case Upgrade::nextFactory:
            // A row that was counting down belonged to a building site, so this purchase cut the
            // wait short and the factory stands. Without a countdown the purchase has just begun
            // the building.
            if (before.countsDown) return showNewFactory();
            return showBuilding();
        case Upgrade::nextLevels:
            scene_.floor->levels->upgradeFactoryNow(scene_.game.currentFactory);
            return scene_.floor->reminders->enableNotification();
        case Upgrade::goldenRobots:
            return showGoldenRobots();
        case Upgrade::motivator:
            return startMachine(PowerUp::motivator);
        case Upgrade::bossRage:
            return startMachine(PowerUp::rage);
        case Upgrade::tools:
        // Reported here and not in `catchUp`, which also runs for tools that were not bought.
        case Upgrade::betterTools:
            reportTools(scene_);
            return catchUp();
        case Upgrade::autoClicker:
        case Upgrade::fasterClicker:
            return catchUp();
        case Upgrade::cloneMachine:
            return letSomebodyResign();
        case Upgrade::megaphone:
            return megaphoneBought();
        case Upgrade::strongTables:
        case Upgrade::strongerTables:
            return showStrongTables();
        // These start nothing from here. The switch has no default, so a compiler's enum warnings
        // can point out an upgrade that was added and forgotten.
        case Upgrade::taps:
        case Upgrade::coinRain:
        case Upgrade::permanent:
        case Upgrade::luckyLeaf:
            return;
    }
}

// `std::exchange` stores the new value and returns the old one, so a second call without a change
// does nothing. With `clicker_` at 0 and the game at level 1, it compares 0 with 1, and
// `showClicker` already finds 1 in `clicker_`.
void UpgradeEffects::catchUp() {
    const Game& game = scene_.game;
    if (std::exchange(tools_, game.goldToolsMultiplier) != game.goldToolsMultiplier) showTools();
    if (std::exchange(clicker_, game.autoClickerLevel) != game.autoClickerLevel) showClicker();
}

void UpgradeEffects::showBuilding() {
    scene_.counter(Countdown::nextFactory).updateTime();
    scene_.floor->reminders->enableNotification();
}

void UpgradeEffects::showNewFactory() {
    scene_.statusBar->popArrows();
    scene_.floor->reminders->enableNotification();
    if (!inGym(scene_.game)) scene_.floor->tutorials->showSwipeTutorial();
    reportFactory();
    factoryOpened(factoriesOpen(scene_.game));
}

// Before the first trophy each new factory is a milestone, the third as "Factory_3_built". With
// one trophy just the second factory counts, and with more none does.
void UpgradeEffects::reportFactory() {
    const int factory = factoriesOpen(scene_.game);
    const double trophies = trophiesWon(scene_.game);
    if (trophies == 0) report(scene_, Milestone{"Factory_" + std::to_string(factory) + "_built"});
    if (trophies == 1 && factory == 2) report(scene_, Milestone{"Factory_2_built_on_round_2"});
}

void UpgradeEffects::showTools() {
    // The sheet is set up before the workers renew their sprites; the other way round they would
    // still take the old tools.
    scene_.sheets->setupToolSprites();
    eachWorker(*scene_.floor, [this](Worker& worker) {
        worker.updateToolSprite();
        worker.updateAnimation();
        if (scene_.game.selectedTab == floorTab) worker.resumeWork();
    });
    scene_.floor->orderBoard->updateOrderBoard();
}

/** The player switches the faster glove on again, and learns how with the first one. */
void UpgradeEffects::showClicker() {
    scene_.floor->orderBoard->disableAutoClick();
    scene_.floor->tabSwitch->arrangeDesk();  // its special offer is over
    if (scene_.game.iapData.currentOfferType == 0) scene_.offerGone();
    // `clicker_` holds the new level by now, so 1 means the first glove.
    if (clicker_ == 1) scene_.floor->tutorials->showAutoClickerTutorial();
}

void UpgradeEffects::showGoldenRobots() {
    scene_.sheets->setupWorkers();
    eachWorker(*scene_.floor, [](Worker& worker) {
        worker.updateSprites();
        worker.changeWorker();
        worker.resetWorkerStats();
    });
    scene_.floor->employeeBoard->createEmployeeBoardHead();
    scene_.floor->speechBubble->setupSpeechBubbleSprites();
    robotsGilded();
}

/** Full tables fill up further at once. */
void UpgradeEffects::showStrongTables() {
    eachWorker(*scene_.floor, [](Worker& worker) {
        // Empty tables are skipped, as nobody there could resume work.
        if (employed(worker.slot())) worker.resumeWork();
    });
    tablesStrengthened();
}

// `rest` is dereferenced unchecked, so the rules of `type` must name a countdown.
void UpgradeEffects::startMachine(PowerUp type) {
    scene_.floor->powerUps->startPowerUp(type, {.doubler = machineTime});
    scene_.counter(*rulesOf(type).rest).resetTimer(true);
}

void UpgradeEffects::letSomebodyResign() {
    // A result of 0 leaves the floor as it is. Otherwise the floor changes to the factory that is
    // already current, to show it anew.
    if (resignOverClones(scene_.game, randomBetween(1, tablesPerFactory)) == 0) return;
    scene_.floor->factorySwitch->changeFactory(scene_.game.currentFactory);
}
