#include "floor/factory_switch.h"

#include <algorithm>
#include <string>
#include <utility>

#include "floor/backdrop.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/floor_state.h"
#include "floor/incidents.h"
#include "floor/order_board.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "floor/work_item.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/game.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/scene.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

FactorySwitch::FactorySwitch(Scene& scene) : View(scene.stage), scene_(scene) {
    listen(scene.statusBar->neighbourWanted, [this](int towards) { changeToNeighbour(towards); });
}

int FactorySwitch::reachable(int factory) const {
    const Game& game = scene_.game;
    if (factory == eventFactoryNumber && game.eventData.eventActive) return factory;
    return std::clamp(factory, 1, factoriesOpen(game));
}

bool FactorySwitch::changeFactory(int factory, bool noAutoclickAnim) {
    Game& game = scene_.game;
    const EmployeeBoard& board = *scene_.floor->employeeBoard;
    if (inGym(game) || scene_.game.selectionMode || board.dialogShown()) return false;
    if (reachable(factory) == eventFactoryNumber && !inEvent(game))
        game.lastFactoryBeforeEventFactory = game.currentFactory;
    leaveFactory();
    enterFactory(factory, noAutoclickAnim);
    return true;
}

bool FactorySwitch::changeToNeighbour(int towards) {
    const Game& game = scene_.game;
    return changeFactory(std::clamp(game.currentFactory + towards, 1, factoriesOpen(game)));
}

void FactorySwitch::leaveFactory() {
    leaving();
    scene_.floor->bossAnim->stopWatching();
    storeFactoryState(scene_);
    scene_.floor->powerUps->pausePowerUps();
    scene_.floor->workLoop->stopCurrentFactoryWork();
}

void FactorySwitch::enterFactory(int factory, bool noAutoclickAnim) {
    const int left = std::exchange(scene_.game.currentFactory, reachable(factory));
    if (left != scene_.game.currentFactory) stage_.cancelTouches();  // they were meant for what stood there
    applyOfflineProgress(scene_);
    scene_.floor->workLoop->resumeFactoryWork();
    refreshFactoryView();

    endLevelUp();
    scene_.floor->bossAnim->talk->end();
    scene_.floor->bossAnim->animateBoss();
    resumeAutoClick(noAutoclickAnim);
    scene_.floor->employeeBoard->updateEmployeeBoard();
    scene_.floor->tabSwitch->arrangeDesk();
    updateBossSleep();
    scene_.floor->incidents->refresh();
    scene_.floor->incidents->checkResignedWorker();
    for (const auto& worth : scene_.floor->boss->clickCounters) worth->visible = false;
    entered();
}

void FactorySwitch::resumeAutoClick(bool noAutoclickAnim) {
    OrderBoard& board = *scene_.floor->orderBoard;
    if (scene_.game.autoClickEnabled && !noAutoclickAnim) board.enableAutoClick(false);
}

/** It was told of the factory that was left. */
void FactorySwitch::endLevelUp() {
    if (scene_.game.levelingUp) scene_.floor->bossAnim->talk->interruptLevelUp();
    scene_.game.levelingUp = false;
    scene_.statusBar->stopProgressBarGlow();
}

void FactorySwitch::refreshFactoryView() {
    Game& game = scene_.game;
    if (inGym(game)) return;  // who comes back sees it anew
    scene_.floor->boss->changeBoss();
    scene_.floor->orderBoard->updateOrderBoard();
    for (int table = 1; table <= tablesPerFactory; ++table) refreshTable(table);
    if (game.selectedTab == floorTab) scene_.floor->productGroup->visible = true;
    changeFactoryTextures();
    scene_.floor->powerUps->showPowerUpBar();
    updateBossSleep();
}

void FactorySwitch::refreshTable(int table) {
    Worker& worker = *scene_.floor->workers[table];
    worker.changeWorker();
    scene_.floor->items[table]->renew();
    worker.updateAnimation();
    if (employed(worker.slot())) worker.resumeWork();
}

void FactorySwitch::changeFactoryTextures() {
    const Game& game = scene_.game;
    if (inGym(game)) return;  // who comes back sees it dressed anew
    const Factory& factory = game.factory[game.currentFactory];
    scene_.floor->backdrop->changeTheme();
    scene_.statusBar->changeTheme();
    scene_.tabs->show(game.selectedTab);
    scene_.floor->boss->desk->show(std::to_string(factory.bossLevel));
    for (int table = 1; table <= tablesPerFactory; ++table)
        scene_.floor->workers[table]->workbench->show(std::to_string(factory.tableLevel));
}

bool FactorySwitch::everybodyRests() const {
    int people = 0;
    for (int table = 1; table <= tablesPerFactory; ++table) {
        const Worker& worker = *scene_.floor->workers[table];
        const WorkerStats& slot = worker.slot();
        if (!employed(slot)) continue;
        ++people;
        const bool waits = slot.robotType == 0 && worker.tableFull();
        if (!slot.isSleeping && !waits) return false;
    }
    return people > 0;
}

void FactorySwitch::updateBossSleep() {
    const Game& game = scene_.game;
    // He looks on while the player buys time for somebody.
    const bool looksOn = scene_.floor->employeeBoard->dialogShown();
    if (everybodyRests() && coveredBy(game, game.currentFactory) == 0 && !looksOn)
        scene_.floor->boss->enableSleepAnim();
    else if (scene_.floor->boss->isSleeping)
        scene_.floor->boss->wakeUp();
}
