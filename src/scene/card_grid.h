// Twenty cards to a page, in rows that suit the screen. Everybody who can be chosen stands on such pages.
#pragma once

#include "stage/geometry.h"

struct Layout;

class CardGrid {
  public:
    CardGrid() = default;
    CardGrid(const Layout& layout, const stage::Bounds& area);

    static constexpr int cards = 20;
    double cardSize = 1;  // of the art
    /** The middle of a card, from 1, row by row. */
    stage::Point card(int place) const;

  private:
    int columns_ = 0;
    stage::Point step_;
    stage::Point middle_;
};
