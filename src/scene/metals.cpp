/*
 * Looks up a metal by its multiplier, which must match exactly; whatever the table lacks gets
 * `mastersWork`.
 */
#include "scene/metals.h"

#include <algorithm>

namespace {

constexpr Metal metals[] = {
    {1, "", stage::white},
    {2, "goldentool", rgb(255, 220, 0)},
    {3, "jadetool", rgb(160, 255, 185)},
    {4, "diamondtool", rgb(0, 240, 255)},
    {5, "dragontool", rgb(180, 200, 255)},
    {6, "adamtool", rgb(220, 220, 220)},
    {7, "lasertool", rgb(0, 185, 255)},
    {10, "luditool", stage::white},
};
constexpr Metal mastersWork{15, "mastertool", rgb(246, 83, 139)};

}  // namespace

// 5 finds "dragontool", while 15, but also 8, ends at "mastertool". The result refers to constants
// and stays valid.
const Metal& metalOf(double multiplier) {
    const auto* metal =
        std::ranges::find(metals, multiplier, [](const Metal& known) { return known.multiplier; });
    return metal == std::end(metals) ? mastersWork : *metal;
}
