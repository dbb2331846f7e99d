/*
 * Passes the shop's upgrades on to the management, which draws the gilded robots and strengthened
 * tables anew.
 */
#include "app/ties.h"
#include "management/management.h"
#include "management/podium.h"
#include "shop/shop.h"
#include "shop/upgrade_effects.h"

void Ties::tieShop() {
    UpgradeEffects& upgrades = *scene_.shop->effects;
    listen(upgrades.robotsGilded, [this] { scene_.management->updateSprites(); });
    listen(upgrades.tablesStrengthened, [this] {
        scene_.management->podium->updateGlow();
        scene_.management->refresh();
    });
}
