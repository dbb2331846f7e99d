/*
 * Keeps a ring of 80 pictures in the boss's smoke group and sends them off in turn. The
 * constructor makes them hidden, with size and direction settled for good; a timer then calls
 * blow(), which takes the next one and starts it again from wherever the boss's head is at that
 * moment.
 */
#include "floor/smoke.h"

#include "floor/boss.h"
#include "floor/floor.h"
#include "game/numbers.h"
#include "scene/scene.h"

namespace {

constexpr const char* puffFile = "graphics/smoke01.png";
constexpr int puffs = 80;
constexpr double small = 0.1;  // as it leaves him
constexpr double dense = 0.8;

constexpr double aside = 64;
constexpr double up = 16;
constexpr int wavers = 10;  // each drifts that much further or less far, and rises so
constexpr int smallest = 8;
constexpr int largest = 16;

const Pace drifts{.time = 700};
const Pace fades{.time = 1200, .ease = Ease::inQuad, .delay = 30};
// A puff's turn comes round after 80 × 16 = 1280 ms, and its fade ends after 30 + 1200 = 1230 ms.
constexpr int interval = 16;  // milliseconds; 80 puffs later the first one is gone

}  // namespace

Smoke::Smoke(Scene& scene)
    : View(scene.stage), scene_(scene), group_(own(scene.floor->boss->smokeGroup->group())), puffs_(puffs) {
    const Layout& l = scene.layout;
    double side = l.scaler;
    for (Puff& puff : puffs_) {
        const double size = randomBetween(smallest, largest) * l.scaler;
        puff.picture = group_->picture(puffFile, size, size);
        puff.picture->blend = stage::Blend::add;
        puff.picture->visible = false;
        // With both scalers at 1 that is 54 to 74 sideways and 6 to 26 up.
        puff.way = {side * (aside + randomBetween(-wavers, wavers)),
                    -l.scalerY * (up + randomBetween(-wavers, wavers))};
        side = -side;
    }
    timer_.every(interval, [this] { blow(); });
}

void Smoke::blow() {
    Puff& puff = puffs_[next_];
    next_ = (next_ + 1) % puffs_.size();
    const Ref<Picture>& picture = puff.picture;
    puff.drift.cancel();
    puff.fade.cancel();
    picture->place(scene_.floor->boss->head->x, scene_.floor->boss->head->y);
    picture->scale(small);
    picture->alpha = dense;
    picture->visible = true;
    // One tween has x and the scale, the other y and alpha, so the two never write the same value.
    puff.drift = tween(picture, {.x = picture->x + puff.way.x, .scaleX = 1, .scaleY = 1}, drifts);
    puff.fade = tween(picture, {.y = picture->y + puff.way.y, .alpha = 0}, fades,
                      [picture] { picture->visible = false; });
}
