/*
 * Drives the tables of the factory on the floor. startFactoryWork dresses the scene and sets a
 * timer that calls advanceWork every 100 ms; a tap uses the same method with another step size,
 * and a full item goes on to Worker::finalizeWork. Progress lies in the WorkItem, the right to
 * strike in the Worker, and currentFactoryWorkStarted gates both kinds of step. Workers and items
 * must exist before the start, as rebuildWorkers makes them; refreshFloor poses them for the
 * selected tab.
 */
#include "floor/work_loop.h"

#include <algorithm>
#include <string>

#include "floor/bonus_job.h"
#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/floor_state.h"
#include "floor/incidents.h"
#include "floor/order_board.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/work_item.h"
#include "floor/worker.h"
#include "game/boosts.h"
#include "game/game.h"
#include "game/orders.h"
#include "game/standing.h"
#include "game/work.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/tabs.h"

namespace {

constexpr int tick = 100;  // milliseconds

}  // namespace

WorkLoop::WorkLoop(Scene& scene) : View(scene.stage), scene_(scene) {}

void WorkLoop::startFactoryWork() {
    Game& game = scene_.game;
    for (int slot = 1; slot <= tablesPerFactory; ++slot) scene_.floor->workers[slot]->changeWorker();
    updateClickPower();
    // The timer may run before the work begins: advanceWork() returns at once until
    // currentFactoryWorkStarted is set, which beginWork() does at its end.
    scene_.timers.workTimer.every(tick, [this] {
        advanceWork();
        followFloor(scene_);
    });
    scene_.timers.harvestActivateTimer.cancel();
    dressScene();
    bonusJobHere(game) ? scene_.floor->bonusJob->startBonusJob() : beginWork();
    // Sent last, so that listeners find the scene dressed and the work or the bonus job begun.
    workStarted();
}

void WorkLoop::beginWork() {
    Game& game = scene_.game;
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        Worker& worker = *scene_.floor->workers[slot];
        if (!employed(worker.slot())) continue;
        scene_.floor->items[slot]->renew();
        worker.updateAnimation();
        worker.resumeWork();
    }
    scene_.floor->boss->restHands();
    scene_.floor->factorySwitch->updateBossSleep();
    scene_.floor->tutorials->showTutorial();
    scene_.floor->tabSwitch->selectTab(floorTab);
    scene_.floor->employeeBoard->updateEmployeeBoard();
    scene_.floor->orderBoard->autoClickerIndicator->visible = game.autoClickerLevel > 0;
    // Comes after the employed tables got their material and pose, for this opens advanceWork().
    game.currentFactoryWorkStarted = true;
}

void WorkLoop::dressScene() {
    scene_.floor->boss->changeBoss();
    scene_.floor->bossAnim->animateBoss();
    scene_.floor->powerUps->showPowerUpBar();
    scene_.floor->factorySwitch->changeFactoryTextures();
    scene_.floor->orderBoard->updateOrderBoard();
}

void WorkLoop::resumeFactoryWork() {
    scene_.floor->powerUps->resumePowerUps();
    scene_.game.currentFactoryWorkStarted = true;
}

// Checks the pointers, so it can also be called before the tables are built. The hidden groups
// come back with showTables().
void WorkLoop::stopCurrentFactoryWork() {
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        if (scene_.floor->items[slot]) scene_.floor->items[slot]->material->visible = false;
        if (scene_.floor->workers[slot]) scene_.floor->workers[slot]->stopWork();
    }
    scene_.floor->productGroup->visible = scene_.floor->productCounterGroup->visible = false;
}

void WorkLoop::setToWork() {
    if (eventOver(scene_.game)) return;
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        Worker& worker = *scene_.floor->workers[slot];
        if (!employed(worker.slot()) || worker.slot().isSleeping) continue;
        worker.updateAnimation();
        worker.work();
    }
}

// False means that the work hasn't begun or the event is over; with all tables idle it is still
// true. The motivator counts for taps, workBoost for ticks.
bool WorkLoop::advanceWork(bool tap) {
    const Game& game = scene_.game;
    if (!game.currentFactoryWorkStarted || eventOver(game)) return false;
    const bool motivator = acts(scene_.game, PowerUp::motivator);
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        Worker& worker = *scene_.floor->workers[slot];
        WorkItem& item = *scene_.floor->items[slot];
        if (!worker.canStrike() || !worker.initReady || worker.animPaused || worker.finalizing) continue;
        // While the next piece is fetched, the ball stays at its first frame and this table loses
        // the step.
        if (worker.pickUpActive) {
            worker.progressBall->frame(1);
            continue;
        }
        item.progress += tap ? progressPerTap(worker.level(), motivator)
                             : progressPerTick(worker.level(), workBoost(game));
        // Cut to the maximum so that the comparison below is exact: 9.5 of 10 plus 0.8 gives 10
        // instead of 10.3, and the rest is lost.
        item.progress = std::min(item.progress, item.maxProgress);
        worker.progressBall->frame(ballFrame(item.progress, item.maxProgress));
        if (item.progress == item.maxProgress) worker.finalizeWork();
    }
    return true;
}

bool WorkLoop::pickUpMaterial(int slot) {
    if (!scene_.floor->items[slot] || eventOver(scene_.game)) return false;
    scene_.floor->items[slot]->pickUp();
    return true;
}

// The factory is corrected first, because items and workers look it up as they are built: with 3
// stored and one open it becomes 1. The new worker is complete before the assignment destroys the
// old one, whose stopWork() then runs with the new one already in the slot.
void WorkLoop::rebuildWorkers() {
    Game& game = scene_.game;
    if (game.currentFactory > factoriesOpen(game)) game.currentFactory = 1;
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        createWorkItem(slot);
        scene_.floor->workers[slot] = std::make_unique<Worker>(scene_, slot);
    }
}

// The old item's timer dies with it, so its finish() may never come to clear pickUpActive. Left
// true, advanceWork() would pass over the table.
void WorkLoop::createWorkItem(int slot) {
    scene_.floor->items[slot] = std::make_unique<WorkItem>(scene_, slot);
    // What he was about to fetch is gone.
    if (scene_.floor->workers[slot]) scene_.floor->workers[slot]->pickUpActive = false;
}

Ref<Sprite> WorkLoop::createProductSprite(int slot, int productId) {
    const Game& game = scene_.game;
    const Layout& l = scene_.layout;
    // Id 0 means the product in work, and a bonus job overrides even a given id.
    const int id = bonusJobHere(game) || productId == 0 ? productInWork(game) : productId;
    auto product = scene_.floor->productGroup->sprite(scene_.sheets->products,
                                                      std::to_string(productFrame(factoryOnFloor(game), id)));
    product->place(l.itemPositionsX[slot], l.itemPositionsY[slot]);
    product->scaleX = l.scaler;
    product->scaleY = l.scalerY;
    return product;
}

void WorkLoop::updateClickPower() {
    clickPower = tapPower(scene_.game);
    for (const auto& counter : scene_.floor->boss->clickCounters) counter->set(clickPower);
}

// Under another tab it hides the workers and passes the call on through tabRefreshed. While
// earnings are collected, both that signal and the posing of the floor are left out. Incidents
// come last, as ice wakes workers whom refreshTable() has just posed.
void WorkLoop::refreshFloor() {
    const Game& game = scene_.game;
    if (inGym(game)) return;
    const bool collecting = scene_.overlays.collectDialog->visible;
    if (game.selectedTab != floorTab) {
        for (int slot = 1; slot <= tablesPerFactory; ++slot) scene_.floor->workers[slot]->show(false);
        if (!collecting) tabRefreshed(game.selectedTab);
        return;
    }
    if (collecting) return;

    for (int slot = 1; slot <= tablesPerFactory; ++slot) refreshTable(slot);
    showTables();
    updateClickPower();
    refreshIncidents();
}

void WorkLoop::refreshTable(int slot) {
    Worker& worker = *scene_.floor->workers[slot];
    worker.harvestText->alpha = 0;
    const bool taken = employed(worker.slot());
    if (taken)
        worker.takePlace();
    else
        worker.show(false);
    const bool over = eventOver(scene_.game);
    // After takePlace(), which resumes his work, so that the final stance isn't overwritten.
    if (over) worker.eventCompletedStance();
    scene_.floor->items[slot]->material->visible = taken && !worker.productSwipeAnimation && !over;
}

void WorkLoop::showTables() {
    if (scene_.overlays.giftDialog->visible) return;
    Floor& floor = *scene_.floor;
    for (const auto& group :
         {floor.workerGroup, floor.productGroup, floor.productCounterGroup, floor.itemGroup, floor.handGroup})
        group->visible = true;
}

// Taps count as enabled only at cover 0. WorkItem::lift() reads tapsEnabled too, and hides the
// piece it lifts while something covers the tables.
void WorkLoop::refreshIncidents() {
    const int cover = coveredBy(scene_.game, scene_.game.currentFactory);
    // Nobody sleeps in the cold.
    if (cover == Incident::iceBlock)
        for (int slot = 1; slot <= tablesPerFactory; ++slot) scene_.floor->workers[slot]->wakeUp();
    scene_.floor->incidents->refresh();
    tapsEnabled = cover == 0;
    if (tapsEnabled) scene_.floor->incidents->checkResignedWorker();
}

void WorkLoop::workersShopLayout() {
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        scene_.floor->workers[slot]->show(false);
        scene_.floor->items[slot]->material->visible = false;
    }
    for (const auto& layer : {scene_.floor->handGroup, scene_.floor->itemGroup, scene_.floor->productGroup})
        layer->visible = false;
}
