/*
 * Compares the progress of each task with its ascending list of goals and pays bills for those
 * reached. What is stored is only the progress and how many rewards were collected; everything
 * else is worked out on each call. Goals are paid one at a time, so a jump past several of them
 * takes several calls of collectTask.
 */
#include "game/tasks.h"

#include <algorithm>

#include "game/discoveries.h"
#include "game/economy.h"

namespace {

constexpr double bills = 1;
constexpr double billsForDucks = 5;  // they are rare

int goalsReached(const Game& game, int task) {
    const List<double>& targets = achievementTargets[task];
    // A goal that is met exactly counts as reached: with goals 10, 20 and 30, a progress of 20
    // gives 2.
    const auto above = std::ranges::upper_bound(targets, game.achievementProgress[task]);
    return static_cast<int>(above - targets.begin());
}

}  // namespace

TaskState taskState(const Game& game, int task) {
    const List<double>& targets = achievementTargets[task];
    const int reached = goalsReached(game, task);
    const int collected = game.achievementRewardsCollected[task];
    // Robots are counted anew in every round, so the next goal may be one that was paid already.
    const int next = reached == 0 ? collected + 1 : std::min(reached, collected) + 1;
    // After the last goal `next` would point behind the list, so the target stays at the last one.
    return {.progress = game.achievementProgress[task],
            .target = targets[std::min(next, targets.size())],
            .rewardAvailable = reached > collected,
            .done = reached == targets.size() && collected == targets.size()};
}

double billsFor(int task) {
    return task == Task::ducks ? billsForDucks : bills;
}

bool collectTask(Game& game, int task) {
    if (!taskState(game, task).rewardAvailable) return false;
    game.bills += billsFor(task);
    ++game.achievementRewardsCollected[task];
    return true;
}

bool rewardWaits(const Game& game) {
    for (int task = 1; task <= numberOfTasks; ++task)
        if (taskState(game, task).rewardAvailable) return true;
    return false;
}

void countPeopleMet(Game& game) {
    game.achievementProgress[Task::discoveries] = workersMet(game);
}
