// The big boss's room, from the wallpaper to the front of his desk. All its layers share one measure: 0,0 is
// the middle of the desk's upper edge. Where the wall is low, everything is a little smaller.
#pragma once

#include "scene/props.h"

struct Scene;

struct Room {
    /** The title ends at `top`, the tabs begin at `tabs`, and all ends at `bottom`. */
    Room(const Scene& scene, const Ref<Group>& screen, double top, double tabs, double bottom);

    Ref<Group> wall;  // and who sits before it
    Ref<Group> desk;
    Ref<Group> onDesk;
    Ref<Group> before;  // what slides up in front

    double halfWidth = 0;
    double foot = 0;        // where the tabs begin
    double letters = 1;     // scales words, which are made for the screen, to this measure
    double hung = 1;        // size of what hangs on the wall; a narrow one has smaller things
    double deskY = 0;       // on the screen
    double screenFoot = 0;  // where the tabs begin, there
};
