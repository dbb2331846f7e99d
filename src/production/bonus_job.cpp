/*
 * The constructor keeps the scene, and the three job methods have empty bodies.
 */
#include "production/bonus_job.h"

#include "scene/scene.h"

// unbuilt

BonusJob::BonusJob(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

void BonusJob::setupNewBonusJob() {}

void BonusJob::startBonusJob(bool) {}

void BonusJob::completeBonusJob() {}
