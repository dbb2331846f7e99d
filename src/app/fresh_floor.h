// The records hold other factories than before, from the player's account or of a new round: the first of
// them comes on screen, and everything that stands there is made anew.
#pragma once

struct Scene;

void showFreshFloor(Scene& scene);
