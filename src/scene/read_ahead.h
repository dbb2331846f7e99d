// Pictures that a room begins with. They are read while the player is on the way, so that it opens at once.
// Ask for them whenever he may come soon: what is there already costs nothing, and stays longer.
#pragma once

#include <initializer_list>
#include <vector>

#include "scene/props.h"

struct Scene;

/** The largest first. They are known as long as the answer is kept. */
std::vector<SheetRef> readAhead(stage::Stage& stage, std::initializer_list<const char*> pictures);
/** Nearly every screen begins with one. */
void readTitleBars(const Scene& scene);
