/*
 * Runs the life of a power-up in the factory on the floor: its terms and start time are stored in
 * the Factory, and what is left is worked out from the clock. startPowerUp ends the old one,
 * writes the new one and hands over to resumePowerUps, which begins the effects and the bar. The
 * bar looks at the time every second and calls endPowerUp when it is up. Pausing removes only
 * effects and display, so resuming must first settle what ran out meanwhile.
 */
#include "floor/power_ups.h"

#include <string>
#include <utility>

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
    // Lets the items be created again without leaving the old button behind.
    button.remove();
    button = scene_.statusBar->group->group();
    // Measured from the screen's middle in the panel's own scale: at scale 2 the button sits 140
    // left of it, or 174 on a tablet.
    button->x = l.screenW / 2 - (l.iPad ? buttonLeftTablet : buttonLeft) * panel->scaleX;
    button->y = l.topInset + buttonDown * panel->height() * panel->scaleY;
    image = button->sprite(scene_.sheets->powerUps, "1-1");
    image->scaleX = l.scaler;
    image->scaleY = l.scalerY;
    image->y = -imageUp * l.scalerY;
    button->visible = false;
}

void PowerUps::startPowerUp(PowerUp type, const PowerUpTerms& terms) {
    endPowerUp(runningHere(scene_.game));
    // Read after the old power-up has ended and before the new one is written, so that goods
    // already on the tables are taken at the value they had without either.
    const double before = harvestMultiplier(scene_.game);
    Factory& here = factory();
    here.startedPowerUp = static_cast<int>(type);
    here.powerUpLevel = here.factoryLevel;
    here.powerUpDoubler = terms.doubler;
    here.powerUpAdditions = terms.additions;
    here.powerUpFree = terms.free;
    here.powerUpStartTime = scene_.now();
    beginning();
    scene_.floor->harvest->harvestAt(before, HarvestType::ending);
    resumePowerUps();
    scene_.floor->tabSwitch->selectTab(floorTab);
    scene_.floor->workLoop->refreshFloor();  // also when that tab was selected
}

void PowerUps::resumePowerUps() {
    scene_.game.powerUpPaused = false;
    // What ran out during the pause is ended first; then runningHere gives none and begin shows
    // nothing for it.
    if (powerUpRuns(scene_.game) && powerUpTimeLeft(factory(), scene_.now()) <= 0) endUnseen();
    if (powerUpRuns(scene_.game) && scene_.floor->boss->isSleeping) scene_.floor->boss->wakeUp();
    effects_->begin(runningHere(scene_.game));
    showPowerUpBar();
}

void PowerUps::pausePowerUps() {
    tick_.cancel();  // who comes back looks what is left
    scene_.game.powerUpPaused = true;
    effects_->stop();
    button->visible = false;
    scene_.statusBar->hidePowerUp();
}

void PowerUps::leaveMachines() {
    const PowerUp type = runningHere(scene_.game);
    // The other kinds are left running.
    if (type == PowerUp::rage || type == PowerUp::motivator) endUnseen();
}

bool PowerUps::endPowerUp(PowerUp type) {
    Factory& here = factory();
    if (type == PowerUp::none || runningIn(here) != type) return false;
    // Must be read before startedPowerUp is cleared, or the goods would lose the multiplier they
    // were made under.
    const double promised = harvestMultiplier(scene_.game);
    // Cleared before the effects stop, since several of them redraw clothes, hands or click power
    // from what runs now.
    here.startedPowerUp = 0;
    scene_.floor->harvest->harvestAt(promised, HarvestType::ending);
    effects_->stop();
    restAfter(type, here.powerUpFree);
    showPowerUpBar();
    scene_.floor->reminders->updateTimeCounters();
    return true;
}

/** It ran out while nobody looked. What was made stays where it is, and what comes from the shop has rested
    since it began. */
void PowerUps::endUnseen() {
    Factory& here = factory();
    const PowerUp type = runningIn(here);
    here.startedPowerUp = 0;
    restAfter(type, true);
    // When the floor was left, the motivator still ran and letFloorGo kept the glove at rest;
    // nothing else would wake it now.
    if (type == PowerUp::motivator) effects_->wakeGlove();
}

/** What begins in the shop can't be used again at once. */
void PowerUps::restAfter(PowerUp type, bool rested) {
    const auto kind = rulesOf(type).rest;
    // Kinds without a rest in their rules have no counter to touch.
    if (!kind) return;
    TimeCounter& rest = scene_.counter(*kind);
    // Starts the rest from now. After a gift, or an end nobody saw, the counter stays as it is and
    // is only shown.
    if (!rested) rest.resetTimer();
    rest.show();
}

void PowerUps::showPowerUpBar() {
    const PowerUp type = runningHere(scene_.game);
    const Seconds left = type == PowerUp::none ? 0 : powerUpTimeLeft(factory(), scene_.now());
    // endPowerUp calls this method again with nothing running, which clears the bar; so this call
    // only saves and returns.
    if (type != PowerUp::none && left <= 0) {
        endPowerUp(type);
        scene_.saver->saveGame();
        return;
    }
    button->visible = type != PowerUp::none;
    if (type == PowerUp::none) {
        tick_.cancel();
        scene_.statusBar->hidePowerUp();
    } else {
        const std::string shared = PowerUpEffects::lookOf(type).picture;
        const int set = scene_.game.currentFactorySet[factoryOnFloor(scene_.game)];
        image->show(shared.empty() ? PowerUpEffects::pictureIn(set, type) : shared);
        scene_.statusBar->showPowerUp(powerUpShare(factory(), left), static_cast<int>(left));
        // Started once: the timer calls this same method, which would otherwise set up a new one
        // each second.
        if (!tick_.running()) tick_.every(tick, [this] { showPowerUpBar(); });
    }
    // Listeners hear only of a change of type, not of every tick. Replacing one by another of the
    // same kind still tells them twice, as the end in between shows none.
    if (std::exchange(told_, type) != type) changed();
}
