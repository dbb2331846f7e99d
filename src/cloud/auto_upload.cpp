#include "cloud/auto_upload.h"

#include "game/cloud_copy.h"
#include "scene/scene.h"

namespace {

constexpr int waits = 4000;  // milliseconds: the player has something else to wait for

}  // namespace

AutoUpload::AutoUpload(Scene& scene) : View(scene.stage), scene_(scene) {}

bool AutoUpload::due() const {
    return cloudCopyOld(scene_.game, scene_.now());
}

void AutoUpload::check() {
    if (!due()) return;
    asks_.after(waits, [this] {
        if (due()) scene_.cloudCopyDue();
    });
}
