/*
 * Builds the whole hint in the constructor: the hall darkens, the boss wakes with his thoughts
 * taken away, and a hand points at the middle of his camera. Afterwards only the timer acts, with
 * one beat of the hand every 900 milliseconds.
 */
#include "management/camera_tutorial.h"

#include "floor/boss.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/floor.h"
#include "game/game.h"
#include "scene/report.h"
#include "scene/scene.h"
#include "scene/shade.h"

namespace {

constexpr double darkness = 0.5;
constexpr int tapTime = 900;  // from up to down
constexpr double ringTime = 800;

}  // namespace

// Members are made in the order of their declaration, so the shade enters the dialogs' layer
// before the boss and the hand are given the same layer.
CameraTutorial::CameraTutorial(Scene& scene)
    : View(scene.stage),
      held_(scene.game),
      shade_(own(shadeIn(scene.layers.dialogs, darkness))),
      boss_(scene.floor->boss->group, scene.layers.dialogs),
      hand_(scene, scene.layers.dialogs) {
    scene.overlays.cameraTutorial = shade_;

    Boss& boss = *scene.floor->boss;
    boss.wakeUp();
    scene.floor->bossAnim->talk->remove();
    hand_.pointAt(boss.camera->bounds().middle());
    hand_.show();
    boss.showMood("happy");
    boss.eyes->show("eyesdown");
    report(scene, Milestone{"first_factory_full"});
    beat_.every(tapTime, [this] { hand_.beat(ringTime); });
}
