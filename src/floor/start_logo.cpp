/*
 * Pops the logo up below the boss, lets it throb and shrinks it away, then calls the function it
 * was given. Each tween starts the next step when it ends, so beat() is both the loop and its way
 * out. With 15 beats that takes about 160 + 15 × 100 + 160 = 1820 ms.
 */
#include "floor/start_logo.h"

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "scene/scene.h"

namespace {

constexpr double belowBoss = 150;
constexpr int beats = 15;
constexpr double larger = 1.04;
const Pace shrinks{.time = 100, .ease = Ease::inQuad};

constexpr double small = 0.3;  // when it pops up, and when it goes
const Pace popsUp{.time = 160, .ease = Ease::outQuad};
const Pace goes{.time = 160, .ease = Ease::inQuad};

}  // namespace

StartLogo::StartLogo(Scene& scene, std::function<void()> over)
    : View(scene.stage),
      picture(own(scene.layers.hints->picture("graphics/brontell_logo2_01.png"))),
      over_(std::move(over)),
      beatsLeft_(beats) {
    picture->place(stage_.screen().width / 2, scene.floor->boss->group->y + belowBoss * scene.layout.scalerY);
    picture->scaleX = scene.layout.scaler;
    picture->scaleY = scene.layout.scalerY;
    // Taken before the logo is made small, since all later sizes are shares of this one.
    rest_ = Rest(picture);
    scene.floor->boss->wakeUp();
    scene.floor->bossAnim->talk->about(Talk::morning);
    picture->scaleX *= small;
    picture->scaleY *= small;
    const Goal popped{.scaleX = larger * rest_.scaleX, .scaleY = larger * rest_.scaleY};
    tween(picture, popped, popsUp, [this] { beat(); });
}

void StartLogo::beat() {
    // The logo jumps to 1.04 of its size at once, and just the way back is a tween.
    picture->scaleX = larger * rest_.scaleX;
    picture->scaleY = larger * rest_.scaleY;
    if (--beatsLeft_ >= 0) {
        tween(picture, rest_.size(), shrinks, [this] { beat(); });
    } else {
        const Goal gone{.scaleX = small * rest_.scaleX, .scaleY = small * rest_.scaleY, .alpha = 0};
        tween(picture, gone, goes, [this] {
            // Moved out first, because the function may destroy this logo and over_ with it while
            // it is still running.
            const auto over = std::move(over_);
            over();
        });
    }
}
