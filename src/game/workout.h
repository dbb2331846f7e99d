// What training brings: each day on a treadmill adds to somebody's lasting bonus, up to a cap that every
// trophy raises.
#pragma once

struct Game;

/** How much workout bonus anybody may have, in percent. */
double workoutCap(const Game& game);
/** All that he can do reaches the cap, trophies included: he leaves his treadmill, and gets on none again. */
bool fullyTrained(const Game& game, int workerType);
/** His workout alone reaches it. */
bool workoutFull(const Game& game, int workerType);

/** Who may run on one of the nine treadmills. */
enum class Runner {
    stranger,  // not met yet
    done,      // he can't get better
    taken,     // runs on another treadmill
    free
};
Runner runnerFor(const Game& game, int treadmill, int workerType);
/** Somebody is there to run on it. */
bool runnerFound(const Game& game, int treadmill);
