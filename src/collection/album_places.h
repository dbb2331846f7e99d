// Where things stand in the album, on every phone and tablet: worked out from the room below the title.
#pragma once

#include "scene/card_grid.h"
#include "scene/props.h"

struct Scene;
class TitleScreen;

struct AlbumPlaces {
    AlbumPlaces(const Scene& scene, const TitleScreen& screen);

    Bounds strip;  // where the chosen one stands
    Bounds pages;
    Point stage;  // the middle of its golden floor
    Point plate;
    Point dots;
    Point count;
    CardGrid grid;  // of the cards on a page
};
