// What the player sees once a trophy has ended the round: the first of five new factories, with one worker,
// and the piggy bank on its way.
#pragma once

struct Scene;

/** Does nothing when no trophy was bought. */
void startNewRound(Scene& scene);
/** Tells everybody who counts trophies; the new round has begun. */
void announceTrophy(Scene& scene);
