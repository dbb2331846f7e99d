#include "app/rooms.h"

Rooms::Rooms(Scene& scene) : floor_(scene), menu_(scene), events_(scene) {}

void Rooms::open() {
    floor_.assemble();
    menu_.open();
    events_.open();
}
