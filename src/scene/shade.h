// The darkness behind what asks for the player. It covers the whole screen, and no touch passes it, not even
// while it is still clear.
//
//   shade_ = shadeIn(scene_.layers.dialogs);
//   tween(shade_, {.alpha = 0.75}, {.time = 200});
#pragma once

#include "scene/props.h"

Ref<Box> shadeIn(const Ref<Group>& parent, double alpha = 0);
