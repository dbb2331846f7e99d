// What the player sees on the floor, put away when the factory is left, and brought back with all that was
// made meanwhile.
#pragma once

struct Scene;

/** At each tick: whatever is saved while the factory is on screen holds all that was made until then, and how
    long that took. So nothing is lost or made twice when the game ends without a warning. */
void followFloor(Scene& scene);
/** Keeps what stands on the floor in the factory's record; from now on it works unseen. Does nothing while
    the game is loading, nor while the event's factory waits for the server: it has worked unseen since it was
    put away. */
void storeFactoryState(Scene& scene);
/** Brings the current factory's workers and piles back onto the floor, with what they made since then. */
void applyOfflineProgress(Scene& scene);
