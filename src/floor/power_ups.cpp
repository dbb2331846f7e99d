#include "floor/power_ups.h"

#include <string>

#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/harvest.h"
#include "floor/power_up_effects.h"
#include "floor/reminders.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "game/saver.h"
#include "game/work.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"

namespace {

// The button lies on the bar's middle panel, left of what it counts down
constexpr double buttonLeft = 70;
constexpr double buttonLeftTablet = 87;
constexpr double buttonDown = 0.56;  // of the panel's height
constexpr double imageUp = 5;

constexpr int tick = 1000;  // milliseconds

std::string pictureOf(PowerUp type, const Game& game) {
    if (type == PowerUp::rage) return "rage";
    if (type == PowerUp::motivator) return "motivator";
    if (type == PowerUp::megaphone) return "megaphone";
    return std::to_string(game.currentFactorySet[factoryOnFloor(game)]) + "-" +
           std::to_string(static_cast<int>(type));
}

}  // namespace

PowerUps::PowerUps(Scene& scene)
    : View(scene.stage), scene_(scene), effects_(std::make_unique<PowerUpEffects>(scene)) {}

PowerUps::~PowerUps() = default;

Factory& PowerUps::factory() const {
    return scene_.game.factory[factoryOnFloor(scene_.game)];
}

void PowerUps::createPowerUpItems() {
    const Layout& l = scene_.layout;
    const auto& panel = scene_.statusBar->bg2;
    button.remove();
    button = scene_.statusBar->group->group();
    button->x = l.screenW / 2 - (l.iPad ? buttonLeftTablet : buttonLeft) * panel->scaleX;
    button->y = l.topInset + buttonDown * panel->height() * panel->scaleY;
    image = button->sprite(scene_.sheets->powerUps, "1-1");
    image->scaleX = l.scaler;
    image->scaleY = l.scalerY;
    image->y = -imageUp * l.scalerY;
    button->visible = false;
}

void PowerUps::startPowerUp(PowerUp type, const PowerUpTerms& terms) {
    Factory& here = factory();
    here.startedPowerUp = static_cast<int>(type);
    here.powerUpDoubler = terms.doubler;
    here.powerUpAdditions = terms.additions;
    here.powerUpFree = terms.free;
    here.powerUpStartTime = scene_.now();
    beginning();
    resumePowerUps(true);
    scene_.floor->tabSwitch->selectTab(floorTab);
    scene_.floor->workLoop->refreshFloor();  // also when that tab was selected
}

void PowerUps::resumePowerUps(bool withHarvest) {
    if (runningIn(factory()) != PowerUp::none && powerUpTimeLeft(factory(), scene_.now()) <= 0) endUnseen();
    const PowerUp type = runningIn(factory());
    updatePowerupLevelBonus(type);
    if (type != PowerUp::none) {
        if (withHarvest) scene_.floor->harvest->harvestProducts(HarvestType::ending);
        if (scene_.floor->boss->isSleeping) scene_.floor->boss->wakeUp();
        effects_->begin(type);
        showButton();
    }
    showPowerUpBar();
}

void PowerUps::pausePowerUps() {
    scene_.timers.powerUpCheckTimer.cancel();  // who comes back looks what is left
    effects_->stop();
}

bool PowerUps::endPowerUp(PowerUp type) {
    Factory& here = factory();
    if (type == PowerUp::none || runningIn(here) != type) return false;
    here.startedPowerUp = 0;
    scene_.floor->harvest->harvestProducts(HarvestType::ending);
    effects_->stop();
    restAfter(type, here.powerUpFree);
    hidePowerUpBar();
    scene_.tabs->updatePurchaseNotifications();
    scene_.floor->reminders->updateTimeCounters();
    return true;
}

/** It ran out while nobody looked: what was made since then is worth no more than usual, and stays where it
    is. */
void PowerUps::endUnseen() {
    Factory& here = factory();
    restAfter(runningIn(here), here.powerUpFree);
    here.startedPowerUp = 0;
}

/** Rage and motivator can't be used again at once. */
void PowerUps::restAfter(PowerUp type, bool free) {
    Game& game = scene_.game;
    if (type == PowerUp::rage) game.bossRageAvailable = false;
    if (type == PowerUp::motivator) game.motivator.motivatorAvailable = false;
    const auto& timer = type == PowerUp::rage ? scene_.rageTimer : scene_.motivatorTimer;
    if ((type != PowerUp::rage && type != PowerUp::motivator) || !timer) return;
    if (!free) timer->resetTimer();
    timer->show();
}

void PowerUps::updatePowerupLevelBonus(PowerUp type) {
    const auto [strength, time] = levelBonus(type, factory().factoryLevel);
    scene_.game.updatePowerupLevelBonus = strength;
    scene_.game.powerUpBonusTime = time;
}

void PowerUps::showPowerUpBar() {
    auto& timer = scene_.timers.powerUpCheckTimer;
    Factory& here = factory();
    const PowerUp type = runningIn(here);
    if (type == PowerUp::none) return timer.cancel();
    const Seconds left = powerUpTimeLeft(here, scene_.now());
    if (left <= 0) {
        endPowerUp(type);
        scene_.saver->saveGame();
        return;
    }
    const bool shown = scene_.statusBar->powerUpShown();
    scene_.statusBar->showPowerUp(powerUpShare(here, left), static_cast<int>(left));
    if (!shown) changed();
    if (!timer.running()) timer.every(tick, [this] { showPowerUpBar(); });
}

void PowerUps::hidePowerUpBar() {
    const bool shown = scene_.statusBar->powerUpShown();
    scene_.statusBar->hidePowerUp();
    showButton();
    if (shown) changed();
}

void PowerUps::showButton() {
    const PowerUp type = runningIn(factory());
    button->visible = type != PowerUp::none;
    if (button->visible) image->show(pictureOf(type, scene_.game));
}
