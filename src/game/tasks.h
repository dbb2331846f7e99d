// Seven things to do, for months: bonus jobs, products, people, trophies, coins, robots and ducks. Each has
// its goals, one after another, and each goal that is reached pays bills once.
#pragma once

#include "game/game.h"

constexpr int numberOfTasks = 7;

struct TaskState {
    double progress = 0;
    double target = 0;
    bool rewardAvailable = false;
    bool done = false;  // all goals are reached and paid

    double share() const { return progress < target ? progress / target : 1; }
};
TaskState taskState(const Game& game, int task);
double billsFor(int task);

/** Pays the next goal of a task. False when it isn't reached. */
bool collectTask(Game& game, int task);
/** For any of them; it shows in the menu. */
bool rewardWaits(const Game& game);
/** Also those who began to work without being hired. */
void countPeopleMet(Game& game);
