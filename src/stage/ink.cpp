/*
 * Reads a sheet's picture once and looks through the pixels of each frame for the leftmost and
 * rightmost that aren't wholly transparent.
 */
#include "stage/ink.h"

#include <algorithm>
#include <cmath>

#include "stage/pixels.h"

namespace stage {

namespace {

Ink inkIn(const SDL_Surface& pixels, const Bounds& frame, double scale) {
    const auto across = [&](double share) { return static_cast<int>(std::lround(share * pixels.w)); };
    const auto down = [&](double share) { return static_cast<int>(std::lround(share * pixels.h)); };
    // Starts inside out, and each row only searches beyond what is found so far.
    int first = across(frame.xMax);
    int end = across(frame.xMin);
    const int left = end;
    const int right = first;
    for (int y = down(frame.yMin); y < down(frame.yMax); ++y) {
        const auto* row =
            reinterpret_cast<const Uint32*>(static_cast<const Uint8*>(pixels.pixels) + y * pixels.pitch);
        const auto seen = [row](int x) { return channel(row[x], 24) > 0; };
        for (int x = left; x < first; ++x)
            if (seen(x)) first = x;
        for (int x = right; x > end; --x)
            if (seen(x - 1)) end = x;
    }
    // Nothing was seen, so the ends never crossed.
    if (end <= first) return {};
    // With a frame from pixel 100, ink from 110 to 190 and a scale of 0.5, this gives 5 and 45.
    return {(first - left) * scale, (end - left) * scale};
}

}  // namespace

std::vector<Ink> inkOf(const Sheet& sheet, const std::string& file) {
    std::vector<Ink> ink(static_cast<std::size_t>(sheet.count));
    const Pixels pixels = readPng(file);
    // An unreadable file still gives an entry for each frame, all zero.
    if (!pixels) return ink;
    for (int i = 0; i < sheet.count; ++i)
        ink[static_cast<std::size_t>(i)] = inkIn(*pixels, sheet.frame(i + 1), sheet.fileWidth / pixels->w);
    return ink;
}

}  // namespace stage
