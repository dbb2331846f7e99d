// Where things stand in the album, on every phone and tablet: worked out from the room below the title.
#pragma once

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
    double cardSize = 1;  // of the art

    static constexpr int cards = 20;
    /** The middle of a card, from 1, row by row. */
    Point card(int place) const;

  private:
    int columns_ = 0;
    Point step_;
    Point middle_;
};
