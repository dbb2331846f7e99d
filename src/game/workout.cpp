/*
 * Measures training against a cap that grows with the trophies won, and decides from that who may
 * run on a given treadmill.
 */
#include "game/workout.h"

#include "game/discoveries.h"
#include "game/standing.h"

namespace {

constexpr double capPerRound = 500;

}  // namespace

double workoutCap(const Game& game) {
    // Two trophies make it (1 + 2) * 500 = 1500.
    return (1 + trophiesWon(game)) * capPerRound;
}

bool fullyTrained(const Game& game, int workerType) {
    return experiencePercent(game, workerType) >= workoutCap(game);
}

bool workoutFull(const Game& game, int workerType) {
    return game.gymData.workerWorkoutBonus[workerType] >= workoutCap(game);
}

Runner runnerFor(const Game& game, int treadmill, int workerType) {
    if (!game.workersDiscovered[workerType]) return Runner::stranger;
    if (fullyTrained(game, workerType)) return Runner::done;
    const int runs = game.gymData.selectedWorkerType.find(workerType);
    // A type on no treadmill is found at 0. The one already running here counts as free, so that
    // he can be chosen again.
    return runs == 0 || runs == treadmill ? Runner::free : Runner::taken;
}

bool runnerFound(const Game& game, int treadmill) {
    for (int type = 1; type <= numberOfWorkerTypes; ++type)
        if (runnerFor(game, treadmill, type) == Runner::free) return true;
    return false;
}
