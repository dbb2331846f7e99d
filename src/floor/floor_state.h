// What the player sees on the floor, put away when the factory is left, and brought back with all that was
// made meanwhile.
#pragma once

struct Scene;

/** Keeps what stands on the floor in the factory's record; from now on it works unseen. Does nothing while
    the game is loading, nor while the event's factory waits for the server: it has worked unseen since it was
    put away. */
void storeFactoryState(Scene& scene);
/** Brings the current factory's workers and piles back onto the floor, with what they made since then. */
void applyOfflineProgress(Scene& scene);
