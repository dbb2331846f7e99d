#include "app/ties.h"
#include "events/events.h"
#include "management/management.h"
#include "menu/menu.h"

void Ties::tieEvents() {
    Events& events = *scene_.events;
    Menu& menu = *scene_.menu;
    listen(menu.eventButtonPressed, [&events] { events.eventButtonPressed(); });
    listen(menu.backToFactoriesWanted, [&events] { events.backToFactories(); });
    listen(events.stateChanged, [&menu] { menu.updateEventButtonVisibility(); });
    listen(events.dressed, [this] { scene_.management->updateSprites(); });
    listen(events.buttonMoves, [&menu] { menu.setEventButtonLocation(); });
}
