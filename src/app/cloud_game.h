// Another game came from the player's account while this one was open. Its factories may look quite
// different: all that stands on the floor is made anew, and play begins in the first of them.
#pragma once

struct Scene;

/** The state is the new game's already. */
void startCloudGame(Scene& scene);
