/*
 * Fits twenty cards into an area, as five columns of four rows or four columns of five, and finds
 * the middle of each.
 */
#include "scene/card_grid.h"

#include <algorithm>

#include "scene/layout.h"

namespace {

constexpr stage::Point cardRoom{148, 140};  // as drawn
constexpr double largestCard = 1.12;

}  // namespace

CardGrid::CardGrid(const Layout& l, const stage::Bounds& area)
    : columns_(l.iPad || l.iPhone4 ? 5 : 4), middle_(area.middle()) {
    const int rows = cards / columns_;
    const stage::Point room{area.width() / columns_ / l.scaler, area.height() / rows / l.scalerY};
    cardSize = std::min({room.x / cardRoom.x, room.y / cardRoom.y, largestCard});
    step_ = {std::min(room.x, cardSize * cardRoom.x) * l.scaler, room.y * l.scalerY};
}

stage::Point CardGrid::card(int place) const {
    const int column = (place - 1) % columns_;
    const int row = (place - 1) / columns_;
    // Offsets count from the middle of the area: with four columns, places 1 to 4 lie -1.5, -0.5,
    // 0.5 and 1.5 steps from it.
    return {middle_.x + (column - (columns_ - 1) / 2.0) * step_.x,
            middle_.y + (row - (cards / columns_ - 1) / 2.0) * step_.y};
}
