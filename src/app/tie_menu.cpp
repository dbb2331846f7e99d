/*
 * When the menu begins anew, events and achievements drop what they hold.
 */
#include "app/ties.h"
#include "cloud/cloud.h"
#include "events/events.h"
#include "menu/menu.h"

void Ties::tieMenu() {
    listen(scene_.menu->beginsAnew, [this] {
        scene_.events->forget();
        scene_.cloud->achievements.reset();
    });
}
