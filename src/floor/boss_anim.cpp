#include "floor/boss_anim.h"

#include "scene/scene.h"

// unbuilt

BossAnim::BossAnim(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void BossAnim::animateBoss() {}

void BossAnim::bossTalk(int, double, double, double) {}

void BossAnim::removeSpeech() {}

void BossAnim::interruptLevelUpAnim() {}

void BossAnim::bossHappy() {}

void BossAnim::enableRage() {}

void BossAnim::disableRage() {}

void BossAnim::enableMotivator() {}

void BossAnim::disableMotivator() {}
