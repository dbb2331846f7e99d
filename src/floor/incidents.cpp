#include "floor/incidents.h"

#include "floor/bubble_wrap.h"
#include "floor/envelope.h"
#include "floor/ice_block.h"
#include "scene/scene.h"

// unbuilt

Incidents::Incidents(Scene& scene) : View(scene.stage), scene_(scene) {
    (void)scene_;
}

Incidents::~Incidents() = default;

void Incidents::refresh() {}

bool Incidents::blocks(int) const {
    return {};
}

void Incidents::checkResignedWorker() {}

void Incidents::resetIncidents() {}
