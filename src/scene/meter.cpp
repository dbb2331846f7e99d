/*
 * Lines up ten cells over a trough and lights them by level. The constructor fixes places and
 * sizes once; show() then only changes each cell's frame, named by lookOf() with a number behind
 * it for any colour but the first.
 */
#include "scene/meter.h"

#include <algorithm>
#include <string>

#include "scene/scene.h"

namespace {

// The trough around the cells
constexpr Colour troughColour = rgb(36, 26, 18);
constexpr double troughAlpha = 0.62;
constexpr double troughHeight = 1.2;  // of a cell's width
constexpr double rim = 0.2;

// At level 7 cell 1 is "left", 2 to 6 "on", 7 "laston", 8 and 9 "off" and 10 "rightoff". Both ends
// have frames of their own, so at level 1 no cell is "laston".
const char* lookOf(int cell, int level) {
    if (cell == 1) return level > 0 ? "left" : "off";
    if (cell == Meter::cells) return level >= cell ? "righton" : "rightoff";
    return cell > level ? "off" : cell == level ? "laston" : "on";
}

}  // namespace

Meter::Meter(const Scene& scene, const Ref<Group>& parent, const Frames& looks) : group(parent->group()) {
    const Layout& l = scene.layout;
    trough = group->box(1, 1, troughColour);
    trough->alpha = troughAlpha;
    for (int i = 0; i < cells; ++i) {
        const auto& cell = lights[i] = group->sprite(looks, "off");
        const double width = cell->width() * l.scaler;
        // From -4.5 to 4.5 widths: the group's middle lies between the fifth and sixth cell.
        cell->place((i - (cells - 1) / 2.0) * width, 0);
        cell->scaleX = l.scaler;
        cell->scaleY = l.scalerY;
        trough->ownWidth = (cells + 2 * rim) * width;
        trough->ownHeight = troughHeight * cell->width() * l.scalerY;
    }
    trough->corner = trough->ownHeight / 2;
}

void Meter::show(int level, int colour) {
    const std::string suffix = colour == 1 ? "" : std::to_string(colour);
    for (int i = 1; i <= cells; ++i) lights[i - 1]->show(lookOf(i, std::min(level, cells)) + suffix);
}
