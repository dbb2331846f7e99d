/*
 * Makes rain out of short-lived pictures, with two timers that run as long as the object does. One
 * lets streaks go at the upper edge of the sky's clip, the other lays splashes at random in the
 * ground's clip. Nothing keeps a list of them: each picture is removed by the end of its own
 * tween.
 */
#include "management/drizzle.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "game/numbers.h"
#include "scene/scene.h"

namespace {

// A cloud lets go of a bundle of streaks every 50 milliseconds.
constexpr int dropBeat = 50;
constexpr double life = 1000;
constexpr double slant = 5;  // degrees from the vertical
constexpr double speed = 700;
constexpr int speedSpread = 200;
constexpr double bundle = 256;  // as wide as the lamp's light
constexpr double startSize = 0.3;
constexpr int sizeSpread = 20;  // percent
constexpr double growth = 1;
constexpr double fadesIn = 160;
constexpr double fadesOut = 150;
constexpr Colour dusk{0.55F, 0.6F, 0.7F};

constexpr int splashBeat = 40;
constexpr double splashLife = 420;
constexpr double splashFrom = 0.2;
constexpr double splashGrows = 0.75;
constexpr double splashAlpha = 0.9;
constexpr int ring = 350;  // as far as they lie from the middle

/** Where the ground is seen, below the middle of the screen. */
struct Band {
    double top, bottom;
};
// Both edges are offsets from the middle of the content, still to be multiplied by the layout's
// scaler.
Band groundOf(const Layout& l) {
    if (l.iPhone4) return {200, 400};
    if (l.iPad) return {100, 400};
    return {100, 420};
}

double about(double middle, int spread) {
    return middle + randomBetween(-spread, spread);
}

}  // namespace

Drizzle::Drizzle(Scene& scene, double lowest)
    : View(scene.stage), group(own(scene.layers.hiring->group())), scene_(scene) {
    const Layout& l = scene.layout;
    const double top = l.topInset + l.statusBarHeight;
    sky_ = group->clip(l.contentWidth, lowest - top);
    sky_->place(l.contentWidth / 2, (top + lowest) / 2);
    const Band band = groundOf(l);
    const double from = l.contentHeight / 2 + band.top * l.scaler;
    // The ground ends at the buttons if they begin higher than the band would reach.
    const double to = std::min(l.contentHeight / 2 + band.bottom * l.scaler, lowest);
    ground_ = group->clip(l.contentWidth, to - from);
    ground_->place(l.contentWidth / 2, (from + to) / 2);
    drops_.every(dropBeat, [this] { fall(); });
    splashes_.every(splashBeat, [this] { splash(); });
}

void Drizzle::fall() {
    const Layout& l = scene_.layout;
    // Between 0.1 and 0.5, so near and far streaks mix.
    const double size = startSize + randomBetween(-sizeSpread, sizeSpread) / 100.0;
    const int half = static_cast<int>(l.contentWidth / 2);
    const auto drop = sky_->picture("gfx_particles/rain.png", bundle * l.scaler, bundle * l.scaler);
    // A clip's children are measured from its middle, so minus half the height is the upper edge.
    drop->place(randomBetween(-half, half), -sky_->areaHeight / 2);
    drop->scale(size);
    drop->blend = stage::Blend::screen;
    drop->tint = dusk;
    drop->rotation = slant;
    drop->alpha = 0;
    // At speed 700 and scaler 1 the way is 700 in one second; with a slant of 5 degrees that is
    // about 61 to the left and 697 down.
    const double way = about(speed, speedSpread) * l.scaler * life / 1000;
    const double angle = slant * std::numbers::pi / 180;
    // A streak that starts at 0.3 ends at 1.3.
    const double grown = size + growth * life / 1000;
    tween(drop,
          {.x = drop->x - way * std::sin(angle),
           .y = drop->y + way * std::cos(angle),
           .scaleX = grown,
           .scaleY = grown},
          {.time = life}, [drop] { drop->remove(); });
    tween(drop, {.alpha = 1}, {.time = fadesIn});
    // Fully bright from 160 to 850 milliseconds, then gone at 1000, just when the picture is
    // removed. With one streak every 50 milliseconds about twenty are alive at a time.
    tween(drop, {.alpha = 0}, {.time = fadesOut, .delay = life - fadesOut});
}

void Drizzle::splash() {
    const Layout& l = scene_.layout;
    const auto drop = ground_->picture("gfx_particles/water_splat1.png", 64 * l.scaler, 16 * l.scaler);
    const int halfHeight = static_cast<int>(ground_->areaHeight / 2);
    const int far = static_cast<int>(ring * l.scaler);
    drop->place(randomBetween(-far, far), randomBetween(-halfHeight, halfHeight));
    drop->scale(splashFrom);
    drop->alpha = splashAlpha;
    tween(drop, {.scaleX = splashGrows, .scaleY = splashGrows}, {.time = splashLife, .ease = Ease::outQuad},
          [drop] { drop->remove(); });
    // The splash grows all the while, but begins to fade only after 210 of its 420 milliseconds.
    tween(drop, {.alpha = 0}, {.time = splashLife / 2, .delay = splashLife / 2});
}
