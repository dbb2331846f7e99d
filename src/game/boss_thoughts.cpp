/*
 * Answers the boss's questions about tables, waiting products and goals from the current state.
 * The table questions look at the factory on the floor, while the waiting products are summed over
 * all open factories. The three progress functions fill the same pair of numbers, so one bar and
 * one text can show any of them.
 */
#include "game/boss_thoughts.h"

#include <algorithm>
#include <cmath>

#include "game/economy.h"
#include "game/offline.h"
#include "game/standing.h"
#include "game/trophy.h"
#include "game/work.h"

namespace {

/** Calls it with every slot where somebody works. */
template <class Call>
void forEachAtWork(const Game& game, int factory, Call call) {
    for (const WorkerStats& slot : game.factory[factory].workerStats)
        if (employed(slot)) call(slot);
}

}  // namespace

// Empty slots add nothing, because only a table with somebody at it gets products.
int roomOnTables(const Game& game) {
    const int factory = factoryOnFloor(game);
    int room = 0;
    forEachAtWork(game, factory, [&](const WorkerStats&) { room += tableRoom(game, factory); });
    return room;
}

Seconds timeToFill(const Game& game) {
    const int factory = factoryOnFloor(game);
    const Factory& record = game.factory[factory];
    // The work in a full table is the same for everyone, so the slowest worker sets the time. Room
    // for 10 products of 30 clicks makes 300; work levels of 5 and 10 give 60 and 30 seconds, and
    // 60 is the answer.
    const double work = tableRoom(game, factory) * record.productClicks.get(record.factoryLevel, 1);
    Seconds longest = 0;
    forEachAtWork(game, factory, [&](const WorkerStats& slot) {
        longest = std::max(longest, work / workLevel(game, factory, slot));
    });
    return std::floor(longest);
}

int productsWaiting(Game& game, Seconds now) {
    int products = 0;
    for (int factory = 1; factory <= factoriesOpen(game); ++factory) {
        // One active incident leaves out the whole factory, whatever lies on its tables.
        const bool trouble = std::any_of(game.incidents.begin(), game.incidents.end(),
                                         [&](const Incident& one) { return one.activeFactory == factory; });
        if (!trouble) products += getFactoryStatistics(game, factory, now).products;
    }
    return products;
}

bool mayBuildSecond(const Game& game) {
    return trophiesWon(game) == 0 && factoriesOpen(game) == 1 && game.numberOfWorkers == tablesPerFactory &&
           !inEvent(game) && game.buildFactoryId == 0;
}

std::string Progress::text() const {
    const auto whole = [](double number) { return std::to_string(std::llround(number)); };
    return whole(reached) + " / " + whole(goal);
}

Progress trophyProgress(const Game& game) {
    // Tested first, since there is no next trophy to ask for after the last; the bar is then full.
    if (allTrophiesWon(game)) return {.reached = numberOfTrophies, .goal = numberOfTrophies};
    const TrophyGoal goal = nextTrophy(game);
    return {.reached = 1.0 * goal.levels, .goal = 1.0 * goal.allLevels()};
}

Progress eventProgress(const Game& game) {
    const int level = game.factory[eventFactoryNumber].factoryLevel;
    // Subtracting 1 keeps a level that completes a step on its own goal: with 20 levels to a step,
    // level 20 aims at 20 and level 21 at 40.
    return {.reached = 1.0 * level, .goal = 1.0 * levelsPerStep * ((level - 1) / levelsPerStep + 1)};
}

Progress duckProgress(const Game& game) {
    const List<double>& targets = achievementTargets[Task::ducks];
    // Targets count from 1. With no reward collected the first one applies, and after the last
    // reward the last target stays.
    const int tier = std::min(game.achievementRewardsCollected[Task::ducks] + 1, targets.size());
    return {.reached = game.achievementProgress[Task::ducks], .goal = targets[tier]};
}
