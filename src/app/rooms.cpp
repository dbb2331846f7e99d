/*
 * Builds all rooms over one Scene, in the order of their declaration, then furnishes those that
 * have an open() and ties them last, when what the ties reach for exists.
 */
#include "app/rooms.h"

Rooms::Rooms(Scene& scene)
    : floor_(scene),
      management_(scene),
      shop_(scene),
      store_(scene),
      rewards_(scene),
      menu_(scene),
      events_(scene),
      collection_(scene),
      office_(scene),
      cloud_(scene),
      gym_(scene),
      ties_(scene) {}

void Rooms::open() {
    floor_.assemble();
    management_.open();
    shop_.open();
    store_.open();
    rewards_.open();
    menu_.open();
    events_.open();
    cloud_.open();
    gym_.open();
    ties_.tie();
}
