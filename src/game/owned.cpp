/*
 * Raises the tools and the auto clicker step by step up to their highest values, and counts the
 * robots, clones and staffed tables found in the factories.
 */
#include "game/owned.h"

#include <algorithm>

#include "game/economy.h"
#include "game/game.h"
#include "game/standing.h"

namespace {

constexpr double lastSingle = 7;
constexpr double ludicrous = 10;
constexpr double step = 5;
constexpr int fastestClicker = 3;

}  // namespace

double nextTools(double multiplier) {
    // 6 leads to 7, 7 to 10 and 10 to 15. At maxToolLevel the answer is maxToolLevel again, so
    // gaining more changes nothing.
    if (multiplier < lastSingle) return multiplier + 1;
    if (multiplier < ludicrous) return ludicrous;
    return std::min<double>(multiplier + step, maxToolLevel);
}

void gainTools(Game& game) {
    game.goldToolsMultiplier = nextTools(game.goldToolsMultiplier);
}

void gainAutoClicker(Game& game) {
    game.autoClickerLevel = std::min(game.autoClickerLevel + 1, fastestClicker);
}

int robotsOwned(const Game& game) {
    const Incident& resignation = game.incidents[Incident::resignation];
    // A robot who resigned adds one, however many entries match, because any_of answers just yes
    // or no. Without an active factory, old entries don't count.
    int robots = resignation.activeFactory != 0 &&
                 std::ranges::any_of(resignation.incidentStatus,
                                     [](int who) { return who > Incident::resignedRobot; });
    for (const Factory& factory : game.factory)
        for (const WorkerStats& slot : factory.workerStats) robots += slot.robotType != 0;
    return std::min(robots, mostRobots);
}

int clonesOwned(const Game& game) {
    int clones = 0;
    for (const Factory& factory : game.factory)
        for (const WorkerStats& slot : factory.workerStats) clones += slot.cloneId > 0;
    return clones;
}

bool fullyStaffed(const Factory& factory) {
    return std::ranges::all_of(factory.workerStats, employed);
}
