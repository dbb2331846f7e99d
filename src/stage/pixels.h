// Work on pixels in memory: alpha, red, green and blue, a byte each.
#pragma once

#include <SDL.h>

#include <memory>
#include <string>

namespace stage {

struct Free {
    void operator()(SDL_Surface* pixels) const { SDL_FreeSurface(pixels); }
};
using Pixels = std::unique_ptr<SDL_Surface, Free>;

inline Uint32 channel(Uint32 pixel, int shift) {
    return (pixel >> shift) & 255;
}

/** Asks `change` for each pixel's new colour by its old one and its place. */
template <class Change>
void eachPixel(SDL_Surface& pixels, Change change) {
    for (int y = 0; y < pixels.h; ++y) {
        auto* row = reinterpret_cast<Uint32*>(static_cast<Uint8*>(pixels.pixels) + y * pixels.pitch);
        for (int x = 0; x < pixels.w; ++x) row[x] = change(row[x], x, y);
    }
}

/** Null, and a word about it, when the file is no picture. */
Pixels readPng(const std::string& file);
/** May be made by several threads at once. */
Pixels copied(const SDL_Surface& pixels);
void multiplyByAlpha(SDL_Surface& pixels);
void divideByAlpha(SDL_Surface& pixels);
/** Half as wide and high; colours must be multiplied by their alpha. */
Pixels halved(const SDL_Surface& pixels);

}  // namespace stage
