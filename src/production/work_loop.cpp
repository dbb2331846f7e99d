/*
 * Keeps the tables of the factory on the floor producing. startFactoryWork arms a repeating timer
 * whose ticks call advanceWork; this adds to the progress of each item until a full one goes to
 * its worker's finalizeWork. A tap takes the same path with another step size. Ticks and taps
 * count only while game.currentFactoryWorkStarted is set. Worker and item slots must be filled, as
 * rebuildWorkers does, before work starts, since most methods use them unchecked. refreshFloor
 * decides what is visible and which layer lies over which.
 */
#include "production/work_loop.h"

#include <algorithm>
#include <cmath>
#include <string>

#include "floor/boss_anim.h"
#include "floor/employee_board.h"
#include "floor/incidents.h"
#include "floor/worker.h"
#include "main/game.h"
#include "production/bonus_job.h"
#include "production/factory_switch.h"
#include "production/order_board.h"
#include "production/orders.h"
#include "production/power_ups.h"
#include "production/tab_switch.h"
#include "production/tutorials.h"
#include "production/work.h"
#include "scene/boss.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "text/time_counter.h"

namespace {

// progressPerTick is given only level and boost, not this length, so changing it alone changes how
// fast the factories produce. At 100 there are ten steps a second.
constexpr int tick = 100;  // milliseconds
constexpr int floorTab = 1;
constexpr int beginnersHarvest = 26;  // products; until then a hand shows what to do

}  // namespace

WorkLoop::WorkLoop(Scene& scene) : View(scene.stage), scene_(scene) {}

// Order matters: the product of this factory is copied into the game first, and the surroundings
// are dressed before work or a bonus job begins.
void WorkLoop::startFactoryWork() {
    Game& game = scene_.game;
    game.currentProductId = game.factory[factoryOnFloor(game)].currentProductId;
    for (int slot = 1; slot <= tablesPerFactory; ++slot) scene_.workers[slot]->changeWorker();
    updateClickPower();
    scene_.timers.workTimer.every(tick, [this] { advanceWork(); });
    scene_.timers.harvestActivateTimer.cancel();
    dressScene();
    // With a bonus job in this factory beginWork is skipped, so neither are the items renewed here
    // nor is currentFactoryWorkStarted set.
    bonusJobHere(game) ? scene_.bonusJob->startBonusJob() : beginWork();
    workStarted();
}

// A fresh start: items are renewed, unlike in resumeFactoryWork, which restores what each worker
// had left. Tables of disabled workers keep their old item.
void WorkLoop::beginWork() {
    Game& game = scene_.game;
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        Worker& worker = *scene_.workers[slot];
        if (!worker.enabled) continue;
        scene_.items[slot]->renew();
        worker.updateAnimation();
        worker.resumeWork();
    }
    scene_.boss->restHands();
    scene_.boss->clickCounterGroup->toFront();
    scene_.factorySwitch->updateBossSleep();
    // Counts finished harvests: at 25 the hand still comes, at 26 no more.
    if (game.achievementProgress[Task::harvests] < beginnersHarvest) scene_.tutorials->showTutorial();
    scene_.tabSwitch->selectTab(floorTab);
    scene_.employeeBoard->updateEmployeeBoard();
    scene_.orderBoard->autoClickerIndicator->visible = game.autoClickerLevel > 0;
    // Opens the gate in advanceWork; without it each tick and tap returns false at the top.
    game.currentFactoryWorkStarted = true;
}

void WorkLoop::dressScene() {
    scene_.statusBar->updateIconVisibility();
    scene_.statusBar->updateBillCount();
    scene_.statusBar->updateMoneyCount();
    scene_.boss->changeBoss();
    scene_.bossAnim->animateBoss();
    scene_.powerUps->hidePowerUpBar();
    scene_.factorySwitch->changeFactoryTextures();
    scene_.factorySwitch->updateFactoryMultiplier();
    scene_.orderBoard->updateOrderBoard();
    scene_.statusBar->updateProgressBar();
    scene_.tabs->updateMenuButton();
    scene_.tabs->updatePurchaseNotifications();
}

// Brings back half-done work. remainder is the finished share of an item: with maxProgress 1 and
// remainder 0.4, progress becomes 0.4. Workers with no remainder are skipped, and their items stay
// as they are.
void WorkLoop::resumeFactoryWork() {
    scene_.powerUps->resumePowerUps();
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        Worker& worker = *scene_.workers[slot];
        if (!worker.enabled || worker.remainder <= 0) continue;
        WorkItem& item = *scene_.items[slot];
        item.progress = item.maxProgress * worker.remainder;
        // A full table keeps the ball it shows; the frame for progress would replace it.
        if (!worker.tableFull) worker.progressBall->frame(ballFrame(item.progress, item.maxProgress));
    }
    scene_.game.currentFactoryWorkStarted = true;
}

// Slots are tested because they may still be empty. The timer and currentFactoryWorkStarted are
// not touched here.
void WorkLoop::stopCurrentFactoryWork() {
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        if (scene_.items[slot]) scene_.items[slot]->material->visible = false;
        if (scene_.workers[slot]) scene_.workers[slot]->stopWork();
    }
    scene_.productGroup->visible = scene_.productCounterGroup->visible = false;
}

// Gets everybody going who is enabled and awake; sleepers are left asleep. Does nothing once the
// event is over.
void WorkLoop::setToWork() {
    if (eventOver(scene_.game)) return;
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        Worker& worker = *scene_.workers[slot];
        if (!worker.enabled || worker.isSleeping) continue;
        worker.updateAnimation();
        worker.work();
    }
}

// The result says whether the step was allowed, not whether a table moved: with all workers asleep
// or busy it is still true.
bool WorkLoop::advanceWork(bool tap) {
    const Game& game = scene_.game;
    if (!game.currentFactoryWorkStarted || eventOver(game)) return false;
    const bool motivator = scene_.boss->motivatorEnabled;
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        Worker& worker = *scene_.workers[slot];
        WorkItem& item = *scene_.items[slot];
        if (!worker.canStrike() || !worker.initReady || worker.animPaused || worker.finalizing) continue;
        // While he fetches material there is nothing to work on: the ball stays at its first frame
        // and the step is lost for this table.
        if (worker.pickUpActive) {
            worker.progressBall->frame(1);
            continue;
        }
        item.progress +=
            tap ? progressPerTap(worker.level, motivator) : progressPerTick(worker.level, worker.boost);
        // The cap makes the comparison below exact: 0.95 plus 0.1 becomes 1, not 1.05, and equals
        // a maxProgress of 1. Without it an overshooting item would never be finished.
        item.progress = std::min(item.progress, item.maxProgress);
        worker.progressBall->frame(ballFrame(item.progress, item.maxProgress));
        if (item.progress == item.maxProgress) worker.finalizeWork();
    }
    return true;
}

// False when the slot has no item or the event is over; true only says that the item was told to
// come.
bool WorkLoop::pickUpMaterial(int slot) {
    if (!scene_.items[slot] || eventOver(scene_.game)) return false;
    scene_.items[slot]->pickUp();
    return true;
}

void WorkLoop::rebuildWorkers() {
    Game& game = scene_.game;
    // A factory beyond the last active one cannot be shown, so the game falls back to the first.
    if (game.currentFactory > game.lastActiveFactory) game.currentFactory = 1;
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        createWorkItem(slot);
        scene_.workers[slot] = std::make_unique<Worker>(scene_, slot);
        // advanceWork passes over workers without initReady, so a disabled one gets no progress
        // even before other checks.
        scene_.workers[slot]->initReady = scene_.workers[slot]->enabled;
    }
}

void WorkLoop::createWorkItem(int slot) {
    scene_.items[slot] = std::make_unique<WorkItem>(scene_, slot);
    // What he was about to fetch is gone.
    if (scene_.workers[slot]) scene_.workers[slot]->pickUpActive = false;
}

Ref<Sprite> WorkLoop::createProductSprite(int slot, int productId) {
    const Game& game = scene_.game;
    const Layout& l = scene_.layout;
    // A bonus job overrides whatever product was asked for. Otherwise 0 stands for the product in
    // work, and any other number is taken as it is.
    const int id = bonusJobHere(game) || productId == 0 ? productInWork(game) : productId;
    auto product = scene_.productGroup->sprite(scene_.sheets->products,
                                               std::to_string(productFrame(factoryOnFloor(game), id)));
    product->place(l.itemPositionsX[slot], l.itemPositionsY[slot]);
    product->scaleX = l.scaler;
    product->scaleY = l.scalerY;
    return product;
}

// Has to run again whenever rage or mug changes, as both go into the power; all counters then show
// the same value.
void WorkLoop::updateClickPower() {
    const Boss& boss = *scene_.boss;
    clickPower = tapPower(scene_.game, boss.rageEnabled, boss.mugEnabled);
    for (const auto& counter : boss.clickCounters) counter->set(clickPower);
}

// Three ways out: in the gym nothing is touched; on another tab the workers are hidden and
// tabRefreshed is sent unless the collect dialog shows; on the floor that dialog leaves everything
// as it is. The rest goes from bottom to top, so raiseOverlays must come last.
void WorkLoop::refreshFloor() {
    const Game& game = scene_.game;
    if (game.gymEnabled) return;
    const bool collecting = scene_.overlays.collectDialog->visible;
    if (game.selectedTab != floorTab) {
        for (int slot = 1; slot <= tablesPerFactory; ++slot) scene_.workers[slot]->show(false);
        if (!collecting) tabRefreshed(game.selectedTab);
        return;
    }
    if (collecting) return;

    for (int slot = 1; slot <= tablesPerFactory; ++slot) refreshTable(slot);
    raiseLayers();
    updateClickPower();
    refreshIncidents();
    raiseOverlays();
}

void WorkLoop::refreshTable(int slot) {
    Worker& worker = *scene_.workers[slot];
    worker.harvestText->alpha = 0;
    if (worker.enabled)
        worker.takePlace();
    else
        worker.show(false);
    // The closing pose comes after takePlace, which would otherwise have the last word on how he
    // stands.
    const bool over = eventOver(scene_.game);
    if (over) worker.eventCompletedStance();
    scene_.items[slot]->material->visible = worker.enabled && !worker.productSwipeAnimation && !over;
}

void WorkLoop::raiseLayers() {
    const Overlays& over = scene_.overlays;
    if (over.giftDialog->visible) return;
    // The order is the stacking: each layer goes in front of the one before, so the click counters
    // end on top.
    const std::initializer_list<Ref<Group>> layers{
        scene_.workerGroup, scene_.productGroup, scene_.productCounterGroup,
        scene_.itemGroup,   scene_.handGroup,    scene_.boss->clickCounterGroup};
    for (const auto& layer : layers) {
        // Under the daily bank the layers become visible but keep their depth, so that they do not
        // cover it.
        if (!over.dailyBank->visible) layer->toFront();
        layer->visible = true;
    }
    // Ice is tall: on short phones it would hide the price.
    const bool frozen = coveredBy(scene_.game, scene_.game.currentFactory) == Incident::iceBlock;
    if (frozen && !over.dailyBank->visible) scene_.orderBoard->group->toFront();
}

/** What lay over the floor does so again. */
void WorkLoop::raiseOverlays() {
    // Later calls end up higher: navigation first, then the employee board, then the bill shop and
    // the special offer on top.
    scene_.tabs->bringNavigationToFront();
    if (scene_.employeeBoard->dialogShown()) scene_.employeeBoard->sortItems();
    for (const Ref<Object>& overlay : {scene_.overlays.popUpBillShop, scene_.overlays.specialOffer})
        if (overlay->visible) overlay->toFront();
}

void WorkLoop::refreshIncidents() {
    const int cover = coveredBy(scene_.game, scene_.game.currentFactory);
    // Nobody sleeps in the cold.
    if (cover == Incident::iceBlock)
        for (int slot = 1; slot <= tablesPerFactory; ++slot) scene_.workers[slot]->wakeUp();
    scene_.incidents->refresh();
    // 0 means that nothing covers the floor. Only then are taps on and is it checked whether
    // somebody resigned.
    tapsEnabled = cover == 0;
    if (tapsEnabled) scene_.incidents->checkResignedWorker();
}

// The three layers hidden here become visible again in raiseLayers, by way of refreshFloor.
void WorkLoop::workersShopLayout() {
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        scene_.workers[slot]->show(false);
        scene_.items[slot]->material->visible = false;
    }
    for (const auto& layer : {scene_.handGroup, scene_.itemGroup, scene_.productGroup})
        layer->visible = false;
    if (scene_.overlays.specialOffer->visible) scene_.overlays.specialOffer->toFront();
}
