#include "production/power_ups.h"

#include "main/game.h"
#include "scene/catalogue.h"
#include "scene/scene.h"
#include "scene/status_bar.h"

// unbuilt, but for the button in the status bar

namespace {

// The button lies on the bar's middle panel, left of what it counts down
constexpr double buttonLeft = 70;
constexpr double buttonLeftTablet = 87;
constexpr double buttonDown = 0.56;  // of the panel's height
constexpr double imageUp = 5;

}  // namespace

PowerUps::PowerUps(Scene& scene) : View(scene.stage), scene_(scene) {}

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

void PowerUps::startPowerUp(PowerUp, int) {}

bool PowerUps::endPowerUp(PowerUp) {
    return {};
}

void PowerUps::updatePowerupLevelBonus(PowerUp) {}

void PowerUps::showPowerUpBar() {}

void PowerUps::hidePowerUpBar() {}

void PowerUps::pausePowerUps() {}

void PowerUps::resumePowerUps(bool) {}
