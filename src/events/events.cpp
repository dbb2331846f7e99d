#include "events/events.h"

#include "scene/network_time.h"
#include "scene/scene.h"

Events::Events(Scene& scene) : View(scene.stage), scene_(scene) {
    scene.events = this;
}

Events::~Events() {
    scene_.events = nullptr;
}

void Events::open() {
    initEvent();
}

void Events::initEvent() {
    if (!scene_.networkTime->server.empty()) scene_.networkTime->checkTime(true);
}
