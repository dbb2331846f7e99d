/*
 * Turns a share into a place and a length, both reckoned from the fill's rest, so repeated calls
 * don't add up.
 */
#include "scene/fill.h"

#include <algorithm>

namespace {

constexpr double least = 0.0001;
constexpr double roundEnd = 6;

}  // namespace

Goal filled(const Prop<Sprite>& fill, double share) {
    // Half full at a rest scale of 1, it stands 3 units further right.
    share = std::clamp(share, least, 1.0);
    return {.x = fill.rest.x + fill.rest.scaleX * roundEnd * (1 - share), .scaleX = fill.rest.scaleX * share};
}

void fillUp(const Prop<Sprite>& fill, double share) {
    const Goal goal = filled(fill, share);
    fill->x = *goal.x;
    fill->scaleX = *goal.scaleX;
}
