#include "floor/start_logo.h"

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/floor.h"
#include "scene/scene.h"

namespace {

constexpr double belowBoss = 150;
constexpr int beats = 15;
constexpr double larger = 1.04;
const Pace shrinks{.time = 100, .ease = Ease::inQuad};

}  // namespace

StartLogo::StartLogo(Scene& scene, std::function<void()> over)
    : View(scene.stage),
      picture(stage_.root()->picture("graphics/brontell_logo2_01.png")),
      over_(std::move(over)),
      beatsLeft_(beats) {
    picture->place(stage_.screen().width / 2, scene.floor->boss->group->y + belowBoss * scene.layout.scalerY);
    picture->scaleX = scene.layout.scaler;
    picture->scaleY = scene.layout.scalerY;
    rest_ = Rest(picture);
    scene.floor->boss->wakeUp();
    scene.floor->bossAnim->bossTalk(Talk::morning, 1);
    beat();
}

StartLogo::~StartLogo() {
    picture.remove();
}

void StartLogo::beat() {
    picture->scaleX = larger * rest_.scaleX;
    picture->scaleY = larger * rest_.scaleY;
    if (--beatsLeft_ >= 0) {
        tween(picture, rest_.size(), shrinks, [this] { beat(); });
    } else {
        const auto over = std::move(over_);
        over();
    }
}
