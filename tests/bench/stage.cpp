// How long a frame of the busiest floor takes, beside a bare SDL loop that draws the very same triangles.
// `tools/bench` builds and runs it. In memory, filling pixels takes nearly all the time; with sprites of a
// hundredth of their size, what is left is the work before that, which a graphics chip would wait for.
#include <SDL.h>
#include <benchmark/benchmark.h>

#include <array>
#include <cmath>
#include <list>

#include "stage/drawing.h"
#include "stage/stage.h"

namespace stage {
namespace {

// Both benchmarks place the same sprites with part() and draw them from the same sheets, which
// pictures() makes at the first call. stageFrame puts them into a Stage, with tweens and timers at
// work; bareLoop turns them into finished quads beforehand and hands those to a software renderer.
// The difference between the two at one size is what the stage itself costs. The size argument is
// a percentage of the normal scale, and setting up stays outside the timed loops.
constexpr int width = 1080;
constexpr int height = 1920;
constexpr int sheetCount = 40;
constexpr int framesInSheet = 4;
constexpr int spriteCount = 600;
constexpr int tables = 9;
constexpr int tweenCount = 60;
constexpr int timerCount = 30;
constexpr int frameSize = 100;
// 1080 / 768 is 1.40625: a frame of 100 is about 141 pixels wide at size 100, and 1.4 at size 1.
constexpr double scaler = width / 768.0;
constexpr int frameTime = 16;

std::string sheetPath(int number) {
    return "sheet" + std::to_string(number) + ".png";
}

/** Round spots on transparency, as most of the game's pictures are. */
const Pictures& pictures() {
    // Being static, this is made once, so both benchmarks read the same files and the folder lasts
    // until the program ends.
    static const auto made = [] {
        auto all = std::make_unique<Pictures>();
        for (int i = 0; i < sheetCount; ++i) {
            // The picture is 800 by 200 pixels: four cells of 200, though the list below is given
            // a frame size of 100.
            all->file(sheetPath(i), 2 * frameSize * framesInSheet, 2 * frameSize, [i](int x, int y) {
                // The remainder starts anew in each cell. At x = 250, y = 100 it is 50, so the
                // distance from the cell's middle is 50 / 100 = 0.5, which is inside the spot.
                const double away = std::hypot(x % (2 * frameSize) - frameSize, y - frameSize) / frameSize;
                return Paint{60 + 4 * i, 250 - 5 * i, 128, away < 0.7 ? 255 : away < 0.72 ? 128 : 0};
            });
            all->list(sheetPath(i), frameSize, framesInSheet);
        }
        all->save();
        return all;
    }();
    return *made;
}

/** Where sprite number i stands: the tables' workers are built of many parts each, from all sheets. */
struct Part {
    int sheet;
    int frame;
    Point place;
    double rotation;
};

// Depends on i alone, so both benchmarks get the same layout. Sprite 100 belongs to table 100 * 9
// / 600 = 1 and stands at x = 540 + 63 - 42 = 561, y = 576 + 9 - 45 = 540, with sheet 700 % 40 =
// 20, frame 1 and a rotation of 6.
Part part(int i) {
    const int table = i * tables / spriteCount;
    const double x = width * (0.2 + 0.3 * (table % 3)) + 7 * (i % 13) - 42;
    const double y = height * (0.3 + 0.2 * (table / 3)) + 9 * (i % 11) - 45;
    // 7 and 40 have no common factor, so forty sprites in a row use forty different sheets, and
    // neighbours never share a texture. Frames count from 1.
    return {i * 7 % sheetCount, 1 + i % framesInSheet, {x, y}, i % 5 == 0 ? 3.0 * (i % 7) : 0};
}

void stageFrame(benchmark::State& state) {
    const double scale = scaler * static_cast<double>(state.range()) / 100;
    HandClock clock;
    Stage stage({.width = width, .height = height, .assets = pictures().folder}, clock);
    std::vector<Ref<Group>> workers;
    for (int i = 0; i < tables; ++i) workers.push_back(stage.root()->group());
    std::vector<Ref<Sprite>> sprites;
    for (int i = 0; i < spriteCount; ++i) {
        const Part p = part(i);
        // The same division as for the table in part(); if one changes, the other must, or sprites
        // land in another table's group.
        const auto sprite = workers[static_cast<std::size_t>(i * tables / spriteCount)]->sprite(
            stage.sheet(sheetPath(p.sheet)), std::to_string(p.frame));
        sprite->place(p.place.x, p.place.y);
        sprite->rotation = p.rotation;
        sprite->scale(scale);
        sprites.push_back(sprite);
    }
    // The last index is 590, still below 600. With so long a time no tween ends during the run, so
    // the work of sixty goes into each frame.
    for (int i = 0; i < tweenCount; ++i)
        stage.tweens.start(sprites[static_cast<std::size_t>(i * 10)], {.x = 0, .alpha = 0.999},
                           {.time = 1e12});
    // A list builds its timers in place and never moves them. It is declared after the stage, so
    // the timers go before the schedule they were given.
    std::list<Timer> timers;
    long ticks = 0;
    for (int i = 0; i < timerCount; ++i)
        timers.emplace_back(stage.schedule).every(18 + 10 * i, [&] { ++ticks; });
    // What is done only for the first picture stays out of the measurement.
    stage.draw();
    for (auto _ : state) {
        // Time moves by the same step however long the drawing takes, so a slow machine has no
        // more timers to serve per frame than a fast one.
        clock.advance(frameTime);
        stage.advance();
        stage.draw();
    }
    benchmark::DoNotOptimize(ticks);
}

void bareLoop(benchmark::State& state) {
    const double scale = scaler * static_cast<double>(state.range()) / 100;
    // SDL gives a texture its scale quality when it is created, so the hint has to come before the
    // textures.
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_Surface* memory = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
    SDL_Renderer* renderer = SDL_CreateSoftwareRenderer(memory);
    std::vector<SDL_Texture*> textures;
    for (int i = 0; i < sheetCount; ++i) {
        SDL_Surface* pixels = IMG_Load((pictures().folder / sheetPath(i)).c_str());
        textures.push_back(SDL_CreateTextureFromSurface(renderer, pixels));
        SDL_FreeSurface(pixels);
    }
    std::vector<std::array<SDL_Vertex, 4>> quads;
    for (int i = 0; i < spriteCount; ++i) {
        const Part p = part(i);
        const Transform place = Transform::of(p.place, scale, scale, p.rotation);
        std::array<SDL_Vertex, 4> quad{};
        for (int corner = 0; corner < 4; ++corner) {
            // The corners go round from the upper left: (0, 0), (1, 0), (1, 1), (0, 1).
            const double right = corner == 1 || corner == 2;
            const double down = corner >= 2;
            Point at = place(Point{(right - 0.5) * frameSize, (down - 0.5) * frameSize});
            if (p.rotation == 0) at = {std::round(at.x), std::round(at.y)};
            quad[static_cast<std::size_t>(corner)] = {
                {static_cast<float>(at.x), static_cast<float>(at.y)},
                {255, 255, 255, 255},
                {static_cast<float>((p.frame - 1 + right) / framesInSheet), static_cast<float>(down)}};
        }
        quads.push_back(quad);
    }
    constexpr std::array<int, 6> corners{0, 1, 2, 0, 2, 3};
    for (auto _ : state) {
        SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
        SDL_RenderClear(renderer);
        for (std::size_t i = 0; i < quads.size(); ++i)
            SDL_RenderGeometry(renderer, textures[static_cast<std::size_t>(part(static_cast<int>(i)).sheet)],
                               quads[i].data(), 4, corners.data(), 6);
        SDL_RenderPresent(renderer);
    }
    // Destroying the renderer would free its textures as well, so they go first; the surface goes
    // last, because the renderer draws into it.
    for (SDL_Texture* texture : textures) SDL_DestroyTexture(texture);
    SDL_DestroyRenderer(renderer);
    SDL_FreeSurface(memory);
}

BENCHMARK(bareLoop)->ArgName("size")->Arg(100)->Arg(1)->Unit(benchmark::kMillisecond);
BENCHMARK(stageFrame)->ArgName("size")->Arg(100)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace stage

BENCHMARK_MAIN();
