/*
 * Lets the menu and the events steer each other, and clears the floor when an event is completed
 * before the player's eyes.
 */
#include "app/screens.h"
#include "app/ties.h"
#include "events/events.h"
#include "game/standing.h"
#include "management/management.h"
#include "management/recruit_screen.h"
#include "menu/menu.h"
#include "shop/shop.h"
#include "store/offers.h"
#include "store/store.h"

void Ties::tieEvents() {
    Events& events = *scene_.events;
    Menu& menu = *scene_.menu;
    listen(menu.eventButtonPressed, [&events] { events.eventButtonPressed(); });
    listen(menu.backToFactoriesWanted, [&events] { events.backToFactories(); });
    listen(events.stateChanged, [&menu] { menu.updateEventButtonVisibility(); });
    listen(events.dressed, [this] { scene_.management->updateSprites(); });
    listen(events.completed, [this] {
        // Who is in a factory of his own when the event ends keeps his open screens.
        if (!inEvent(scene_.game)) return;
        // These would lie over the reward.
        closeScreens(scene_, Waits::never);
        // The offer waits for an answer and its row has no close function, so closeScreens()
        // doesn't reach it.
        scene_.store->offers->close();
        // Nothing can be bought there any more.
        scene_.management->recruitScreen->close();
        scene_.management->refresh();
        scene_.shop->refresh();
    });
    listen(events.buttonMoves, [&menu] { menu.setEventButtonLocation(); });
}
