// Boards come and go before the pictures on a wall. One that reaches over the middle of a picture would leave
// the rest peeping out behind it: nothing is seen of it meanwhile. The menu is one, too: when it goes, boards
// come back over some pictures, which would flash before.
//
//   listen(scene.stage.acted, [this] { hideHalfHidden(picture_, boards_); });  // so that it never flashes
#pragma once

#include <vector>

#include "scene/props.h"

/** It comes back softly, as the next board may follow at once. Boards that aren't visible hide nothing. */
void hideHalfHidden(Prop<Sprite>& picture, const std::vector<Ref<Object>>& boards);
