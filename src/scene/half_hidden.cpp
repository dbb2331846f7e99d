/*
 * Blanks a picture at once while a visible board covers its middle, and fades it in when none
 * does.
 */
#include "scene/half_hidden.h"

#include <algorithm>

#include "stage/stage.h"

namespace {

const Pace comesBack{.time = 200, .delay = 150};

}  // namespace

void hideHalfHidden(Prop<Sprite>& picture, const std::vector<Ref<Object>>& boards) {
    const Point middle = picture->bounds().middle();
    const auto hides = [&](const auto& board) { return board->visible && board->bounds().contains(middle); };
    if (std::ranges::any_of(boards, hides)) {
        // A fade still running could raise the alpha again.
        picture.anim.cancel();
        picture->alpha = 0;
    } else if (picture->alpha == 0 && !picture.anim.running()) {
        // Calls during the fade don't start it anew.
        picture.anim = picture->stage()->tweens.start(picture, {.alpha = 1}, comesBack);
    }
}
