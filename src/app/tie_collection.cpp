/*
 * Opens the collection from the menu, passes gift boxes from events on to it, and gives the screen
 * back to the menu afterwards.
 */
#include "app/ties.h"
#include "collection/collection.h"
#include "events/events.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "menu/menu.h"
#include "scene/tabs.h"

void Ties::tieCollection() {
    Collection& collection = *scene_.collection;
    listen(scene_.menu->collectionWanted, [&collection] { collection.open(); });
    listen(collection.closed, [this] {
        // The collection is also closed by a change to another tab, and then the menu must stay
        // hidden.
        if (scene_.game.selectedTab == menuTab) scene_.menu->show();
    });
    listen(scene_.events->completed, [&collection] { collection.prepare(); });
    listen(scene_.events->giftBoxesEarned,
           [&collection](int boxes) { collection.giveCollectionReward(boxes); });
    listen(scene_.floor->tabSwitch->selected, [&collection](int tab) {
        if (tab != menuTab) collection.close();
    });
}
