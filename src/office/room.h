// The big boss's room, from the wallpaper to the front of his desk. All its layers share one measure: 0,0 is
// the middle of the desk's upper edge, and a unit is as large as on a tablet 768 wide.
#pragma once

#include "scene/props.h"

struct Scene;

struct Room {
    /** The tabs begin at `tabs`; all ends at `bottom`. */
    Room(const Scene& scene, const Ref<Group>& screen, double tabs, double bottom);

    Ref<Group> wall;  // and who sits before it
    Ref<Group> desk;
    Ref<Group> onDesk;
    Ref<Group> before;  // what slides up in front

    double halfWidth = 0;
    double foot = 0;        // where the tabs begin
    double letters = 1;     // scales words, which are made for the screen, to this measure
    double deskY = 0;       // on the screen
    double screenFoot = 0;  // where the tabs begin, there
};
