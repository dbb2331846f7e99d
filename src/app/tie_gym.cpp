/*
 * Ties the gym to the shop, the store and the menu, which serve it during a visit as well as on
 * the floor. There is a visit only at times, so signals that can come without one test for it
 * first.
 */
#include "app/ties.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "game/game.h"
#include "gym/gym.h"
#include "gym/gym_guide.h"
#include "gym/gym_shop.h"
#include "gym/shoe_key.h"
#include "gym/visit.h"
#include "menu/menu.h"
#include "scene/tabs.h"
#include "shop/gym_sign.h"
#include "shop/shop.h"
#include "store/store.h"

void Ties::tieGym() {
    listen(scene_.floor->tabSwitch->selected, [this](int tab) {
        if (tab == shopTab && !scene_.shop->gymSign->out()) scene_.gym->prepare();
    });
    listen(scene_.gym->billPageMade,
           [this](const Ref<Group>& page, Point size) { scene_.store->showPacksIn(page, size); });
    listen(scene_.store->granted, [this](double) {
        // Bills can be granted outside the gym, where there is no gym shop to refresh.
        if (scene_.gym->visit) scene_.gym->visit->shop->refresh();
    });
    // The menu has its place over the gym, too.
    listen(scene_.gym->menuWanted, [this](bool wanted) {
        // During a visit selectedTab takes its values from Visit, not from the floor's tabs.
        scene_.game.selectedTab = wanted ? Visit::menu : Visit::floor;
        wanted ? scene_.menu->show() : scene_.menu->hide();
    });
    listen(scene_.menu->steppedBack, [this](bool back) {
        if (scene_.gym->visit) scene_.gym->visit->shoeKey->group->visible = !back;
    });
    // No test here: this signal must come only during a visit.
    listen(scene_.gym->wayOutWanted, [this] { scene_.gym->visit->guide->light(scene_.menu->cabinet->back); });
}
