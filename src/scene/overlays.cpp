/*
 * Goes through everyScreen and stops at the first visible one that isn't in the asker's list.
 */
#include "scene/overlays.h"

#include <algorithm>

bool Overlays::open(std::initializer_list<Screen> lookedThrough) const {
    return std::ranges::any_of(everyScreen, [&](Screen screen) {
        return (this->*screen)->visible && std::ranges::find(lookedThrough, screen) == lookedThrough.end();
    });
}
