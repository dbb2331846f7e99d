// A stage in memory with pictures made for the test, and a look at its pixels.
#pragma once

#include <SDL_image.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <nlohmann/json.hpp>
#include <string>

#include "stage/stage.h"

namespace stage {

struct Paint {
    int r = 0;
    int g = 0;
    int b = 0;
    int a = 255;

    bool operator==(const Paint&) const = default;
    /** Blending rounds. */
    bool near(const Paint& o, int by = 2) const {
        // Each channel is compared by itself, alpha included: with 2 allowed, 100 is near 102 but
        // not 103.
        return std::abs(r - o.r) <= by && std::abs(g - o.g) <= by && std::abs(b - o.b) <= by &&
               std::abs(a - o.a) <= by;
    }
    friend std::ostream& operator<<(std::ostream& out, const Paint& p) {
        return out << "(" << p.r << ", " << p.g << ", " << p.b << ", " << p.a << ")";
    }
};

// Holds a picture file as 32-bit pixels, whatever format it was stored in, so at() needs to know
// only one layout.
class Photo {
  public:
    explicit Photo(const std::string& file) {
        SDL_Surface* raw = IMG_Load(file.c_str());
        pixels_ = SDL_ConvertSurfaceFormat(raw, SDL_PIXELFORMAT_ARGB8888, 0);
        SDL_FreeSurface(raw);
    }
    ~Photo() { SDL_FreeSurface(pixels_); }
    // The destructor frees the surface, so a copy would free it a second time.
    Photo(const Photo&) = delete;

    int width() const { return pixels_ ? pixels_->w : 0; }
    int height() const { return pixels_ ? pixels_->h : 0; }
    // x and y have to lie within width() and height(), which are 0 when there is no picture. The
    // pitch counts bytes, so the row is found before the cast to whole pixels. In a pixel
    // 0xFF102030 the top byte is alpha, which gives (16, 32, 48, 255).
    Paint at(int x, int y) const {
        const Uint32 p = reinterpret_cast<const Uint32*>(static_cast<const Uint8*>(pixels_->pixels) +
                                                         y * pixels_->pitch)[x];
        return {static_cast<int>((p >> 16) & 255), static_cast<int>((p >> 8) & 255),
                static_cast<int>(p & 255), static_cast<int>(p >> 24)};
    }

  private:
    SDL_Surface* pixels_ = nullptr;
};

/** Pictures of plain colours, written as the drawings are: files and the list of them. */
class Pictures {
  public:
    // The process id in the name keeps tests that run at the same time out of each other's folder.
    Pictures() : folder(std::filesystem::temp_directory_path() / ("stage_test_" + std::to_string(getpid()))) {
        std::filesystem::create_directories(folder);
    }
    ~Pictures() { std::filesystem::remove_all(folder); }
    Pictures(const Pictures&) = delete;

    using Colouring = std::function<Paint(int x, int y)>;

    void file(const std::string& path, int width, int height, const Colouring& colour) const {
        SDL_Surface* pixels = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x) {
                const Paint p = colour(x, y);
                reinterpret_cast<Uint32*>(static_cast<Uint8*>(pixels->pixels) + y * pixels->pitch)[x] =
                    SDL_MapRGBA(pixels->format, static_cast<Uint8>(p.r), static_cast<Uint8>(p.g),
                                static_cast<Uint8>(p.b), static_cast<Uint8>(p.a));
            }
        IMG_SavePNG(pixels, (folder / path).c_str());
        SDL_FreeSurface(pixels);
    }
    /** Two pixels a unit, frames side by side. `colour` is asked for every frame and place in it. */
    void sheet(const std::string& path, int size, const std::vector<Paint>& frames,
               nlohmann::json names = {}) {
        // The frame follows from x alone: with size 10 a frame is 20 pixels wide, so x = 25 falls
        // into frame 1.
        file(path, 2 * size * static_cast<int>(frames.size()), 2 * size,
             [&](int x, int) { return frames[static_cast<std::size_t>(x / (2 * size))]; });
        list(path, size, static_cast<int>(frames.size()), std::move(names));
    }
    void list(const std::string& path, int size, int count, nlohmann::json names = {}) {
        // All frames stand in one row, so there are as many columns as frames; the scale of 2
        // matches the two pixels a unit in sheet().
        nlohmann::json entry{{"frame", {size, size}}, {"count", count}, {"columns", count}, {"scale", 2}};
        if (!names.is_null()) entry["names"] = std::move(names);
        assets["pictures"][path] = std::move(entry);
    }
    // The list stays in memory until this is called, so it has to follow the last sheet() or
    // list().
    void save() const { std::ofstream(folder / "assets.json") << assets; }

    const std::filesystem::path folder;
    nlohmann::json assets{{"pictures", nlohmann::json::object()}, {"fonts", nlohmann::json::object()}};
};

}  // namespace stage
