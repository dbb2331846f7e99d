/*
 * Reads PNG files and changes pixels in memory, for pictures with four bytes a pixel and alpha in
 * the highest. The three colours are treated alike, so it doesn't matter whether red or blue comes
 * first. Each new picture keeps the format of the one it is made from.
 */
#include "stage/pixels.h"

#include <SDL_image.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <fstream>
#include <iostream>
#include <string_view>

namespace stage {

namespace {

/** Its parts follow each other to the last. SDL_image would look for a missing one for ever. */
bool isWhole(const std::string& file) {
    constexpr int sign = 8;
    constexpr int frame = 12;           // of each part: its length and name before it, and a sum behind
    std::array<unsigned char, 8> head;  // length and name
    std::ifstream in(file, std::ios::binary);
    // Leaps from part to part without checking their sums. Behind a first part of 13 bytes the
    // next begins at 8 + 12 + 13 = 33. A leap past the end makes the read fail, as does a missing
    // file.
    for (std::int64_t next = sign; in.seekg(next).read(reinterpret_cast<char*>(head.data()), head.size());) {
        if (std::string_view(reinterpret_cast<char*>(&head[4]), 4) == "IEND") return true;
        // The highest byte is widened first, since shifted by 24 it might not fit an int.
        next += frame + (std::int64_t{head[0]} << 24 | head[1] << 16 | head[2] << 8 | head[3]);
    }
    SDL_SetError("it isn't whole");
    return false;
}

}  // namespace

Pixels readPng(const std::string& file) {
    Pixels raw(isWhole(file) ? IMG_Load(file.c_str()) : nullptr);
    if (!raw) {
        std::cerr << "Broken picture " << file << ": " << IMG_GetError() << '\n';
        return {};
    }
    if (raw->format->format == SDL_PIXELFORMAT_ABGR8888) return raw;  // as good, and nearly all are so
    return Pixels(SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_ARGB8888, 0));
}

Pixels copied(const SDL_Surface& pixels) {
    Pixels copy(SDL_CreateRGBSurfaceWithFormat(0, pixels.w, pixels.h, 32, pixels.format->format));
    // Rows are found by each surface's own pitch, which may differ.
    const auto* from = static_cast<const Uint8*>(pixels.pixels);
    eachPixel(*copy, [&](Uint32, int x, int y) {
        return reinterpret_cast<const Uint32*>(from + y * pixels.pitch)[x];
    });
    return copy;
}

void multiplyByAlpha(SDL_Surface& pixels) {
    eachPixel(pixels, [](Uint32 p, int, int) {
        const Uint32 a = p >> 24;
        // Adding 127 rounds to the nearest: 200 at alpha 128 becomes 100.
        const auto by = [&](int shift) { return (channel(p, shift) * a + 127) / 255 << shift; };
        return a == 255 ? p : (a << 24) | by(16) | by(8) | by(0);
    });
}

void divideByAlpha(SDL_Surface& pixels) {
    eachPixel(pixels, [](Uint32 p, int, int) {
        const Uint32 a = p >> 24;
        if (a == 0 || a == 255) return p;
        // Rounding loses a little: 100 at alpha 128 comes back as 199, not 200. A colour above its
        // alpha would exceed 255 and spill into the next channel, hence the limit.
        const auto by = [&](int shift) {
            return std::min<Uint32>(255, (channel(p, shift) * 255 + a / 2) / a) << shift;
        };
        return (a << 24) | by(16) | by(8) | by(0);
    });
}

Pixels halved(const SDL_Surface& pixels) {
    // An odd last column or row is dropped, so 5 becomes 2. A side of 1 stays 1, and its only
    // pixels are counted twice.
    const int width = std::max(1, pixels.w / 2);
    const int height = std::max(1, pixels.h / 2);
    Pixels small(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, pixels.format->format));
    const auto row = [&](int y) {
        return reinterpret_cast<const Uint32*>(static_cast<const Uint8*>(pixels.pixels) +
                                               std::min(y, pixels.h - 1) * pixels.pitch);
    };
    eachPixel(*small, [&](Uint32, int x, int y) {
        const int right = std::min(2 * x + 1, pixels.w - 1);
        const Uint32 four[] = {row(2 * y)[2 * x], row(2 * y)[right], row(2 * y + 1)[2 * x],
                               row(2 * y + 1)[right]};
        const auto mean = [&](int shift) {
            // Starts at half of 4 to round: 10, 10, 11 and 11 give 44 / 4 = 11.
            Uint32 sum = 2;
            for (const Uint32 p : four) sum += channel(p, shift);
            return sum / 4 << shift;
        };
        return mean(24) | mean(16) | mean(8) | mean(0);
    });
    return small;
}

}  // namespace stage
