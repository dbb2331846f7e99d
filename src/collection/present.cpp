/*
 * Plays the unpacking of a present and reports what is taken. Timers lead from the closed box to
 * the open one and then to a ring of things, which float until they are touched. Touches count
 * only once the ring is complete. A touch sends taken at once, while empty follows when the last
 * thing has faded, so the owner can count first and clean up later.
 */
#include "collection/present.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "collection/product_sheets.h"
#include "game/numbers.h"
#include "scene/placing.h"
#include "scene/scene.h"
#include "scene/shade.h"
#include "scene/sounds.h"

namespace {

constexpr double shade = 0.6;
constexpr double shadeTime = 500;
constexpr Colour black{0, 0, 0};

constexpr int closedTime = 1000;
constexpr int openTime = 1000;
constexpr double boxSinks = 64;
constexpr double boxTime = 400;

constexpr double shadowDown = 16;
constexpr double shadowAlpha = 0.7;
constexpr double spreadTime = 300;
/** From the middle, by how many there are. */
double reach(std::size_t count) {
    // Wider rings for more things; a single one stays in the middle.
    return count <= 1 ? 0 : count <= 3 ? 150 : count <= 9 ? 180 : 230;
}

// They rise and sink
constexpr int floatEvery = 1050;
// Shorter than floatEvery, so each move is finished before the next begins.
constexpr double floatTime = 1000;
constexpr int floatWay = 8;
constexpr int floatMore = 16;

constexpr double riseWay = 100;
constexpr double riseTime = 450;
// With the fade itself this makes 450, so a thing vanishes just as its rise ends.
constexpr double fadeDelay = 400;
constexpr double fadeTime = 50;

}  // namespace

Present::Present(Scene& scene, const List<int>& products)
    : View(scene.stage),
      scene_(scene),
      shade_(own(shadeIn(scene.layers.dialogs))),
      group_(own(scene.layers.dialogs->group())),
      pictures_(largeProducts(scene)) {
    const Placing drawn(scene);
    const Layout& l = scene.layout;
    tween(shade_, {.alpha = shade}, {.time = shadeTime});
    group_->place(l.contentWidth / 2, l.contentHeight / 2);
    box_ = drawn.sprite(group_, Frames(stage_.sheet("graphics2/brontell_giftbox3_03.png")), "close", {});
    // Room for all of them beforehand: the touch handlers keep references into this vector, and
    // growing it would move the things away from under them.
    things.reserve(static_cast<std::size_t>(products.size()));
    for (const int product : products) createThing(product);
    after(closedTime, [this] { open(); });
}

void Present::createThing(int product) {
    const Placing drawn(scene_);
    Thing& thing = things.emplace_back(Thing{.product = product, .group = group_->group()});
    const std::string name = std::to_string(product);
    stage_.prepare(pictures_.find(name)->sheet);
    // The same picture in black, made first so that it lies beneath the coloured one.
    const auto shadow = drawn.sprite(thing.group, pictures_, name, {0, shadowDown});
    shadow->tint = black;
    shadow->alpha = shadowAlpha;
    drawn.sprite(thing.group, pictures_, name, {});
    // Hidden until the box opens, though already lying in its middle.
    thing.group->visible = false;
    onTouch(thing.group, [this, &thing](const Touch& finger) { return touch(thing, finger); });
}

void Present::open() {
    box_->show("open");
    for (Thing& thing : things) thing.group->visible = true;
    scene_.sounds->play(scene_.sounds->lotterySound2);
    tween(box_, {.y = boxSinks * scene_.layout.scalerY, .alpha = 0}, {.time = boxTime});
    after(openTime, [this] { spread(); });
}

void Present::spread() {
    const double radius = reach(things.size()) * scene_.layout.scalerY;
    for (std::size_t i = 0; i < things.size(); ++i) {
        // Counted from 1, so the last thing is at the full circle, on the right. Four things go
        // below, left, above and right, in that order.
        const double angle =
            2 * std::numbers::pi * static_cast<double>(i + 1) / static_cast<double>(things.size());
        Thing& thing = things[i];
        // All moves take the same time, so the last one's end stands for the whole ring and starts
        // touching and floating once.
        const bool last = i + 1 == things.size();
        thing.group.anim = tween(thing.group, {.x = std::cos(angle) * radius, .y = std::sin(angle) * radius},
                                 {.time = spreadTime, .ease = Ease::inOutQuad}, [this, &thing, last] {
                                     thing.group.settle();
                                     if (!last) return;
                                     touchEnabled_ = true;
                                     floatAbout();
                                     // The timer waits a full interval first, hence the direct
                                     // call before it.
                                     floatTimer_.every(floatEvery, [this] { floatAbout(); });
                                 });
    }
}

void Present::floatAbout() {
    const double scale = scene_.layout.scalerY;
    for (Thing& thing : things) {
        if (thing.touched) continue;
        // Those below their resting place return to it, the others sink, so they alternate. The
        // way down is 8 plus 8 to 16, so 16 to 24 units, drawn anew each time.
        const bool low = thing.group->y > thing.group.rest.y;
        const double sinks = low ? 0 : (floatWay + randomBetween(floatWay, floatMore)) * scale;
        // The old move is stopped before its handle is replaced, or two would pull at the same y.
        thing.group.anim.cancel();
        thing.group.anim = tween(thing.group, {.y = thing.group.rest.y + sinks},
                                 {.time = floatTime, .ease = Ease::inOutQuad});
    }
}

bool Present::touch(Thing& thing, const Touch& finger) {
    if (thing.touched) return false;  // it rises past others that are still to be taken
    // Before the ring is complete a touch is swallowed without effect; afterwards it counts when
    // the finger is lifted.
    if (finger.ended() && touchEnabled_) take(thing);
    return true;
}

void Present::take(Thing& thing) {
    // Set first: it stops the floating for this thing and keeps it from being taken twice.
    thing.touched = true;
    thing.group->toFront();
    scene_.sounds->play(scene_.sounds->blingSound2);
    thing.group.anim.cancel();
    // Rises from wherever floating has left it, not from its resting place.
    thing.group.anim =
        tween(thing.group, {.y = thing.group->y - riseWay * scene_.layout.scalerY}, {.time = riseTime});
    const int product = thing.product;
    tween(thing.group, {.alpha = 0}, {.time = fadeTime, .delay = fadeDelay}, [this, &thing, product] {
        thing.group->visible = false;
        // Things still rising are visible too, so the last to fade reports, even if several were
        // touched quickly.
        if (std::ranges::any_of(things, [](const Thing& other) { return other.group->visible; })) return;
        scene_.sounds->play(scene_.sounds->blingSound);
        // Has to stay the last step, as the album destroys this present when it hears it.
        empty(product);
    });
    // Sent at the touch, well before the fade ends, so the count climbs immediately.
    taken(product);
}
