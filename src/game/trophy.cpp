/*
 * Works out what the next trophy demands, how far each factory has come, and whether it can be
 * bought now. nextTrophy only reads the game, and buyTrophy relies on its answer, then marks the
 * trophy as bought without taking money or raising the trophy count.
 */
#include "game/trophy.h"

#include <algorithm>

#include "game/calendar.h"
#include "game/economy.h"
#include "game/level_bar.h"
#include "game/standing.h"

namespace {

// The order matters: a closed factory is `unopened` whatever its level, and standing still counts
// only once the level is reached.
TrophyGoal::State stateOf(const Game& game, int factory, int level) {
    const Factory& record = game.factory[factory];
    if (factory > factoriesOpen(game)) return TrophyGoal::unopened;
    if (record.factoryLevel < level) return TrophyGoal::below;
    return standsStill(record) ? TrophyGoal::complete : TrophyGoal::reached;
}

}  // namespace

TrophyGoal nextTrophy(const Game& game) {
    const int next = static_cast<int>(trophiesWon(game)) + 1;
    TrophyGoal goal;
    goal.trophy = next <= numberOfTrophies ? next : 0;
    goal.level = factoryLevelRequired.get(next, maxFactoryLevel);
    goal.price = resetRequirements.get(next);
    for (int i = 1; i <= factoriesPerRound; ++i) {
        goal.factories[i] = stateOf(game, i, goal.level);
        // Levels beyond the goal don't make up for another factory: with a goal of 100, levels 120
        // and 40 add up to 140.
        if (goal.factories[i] != TrophyGoal::unopened)
            goal.levels += std::min(game.factory[i].factoryLevel, goal.level);
    }
    goal.allComplete = std::ranges::all_of(
        goal.factories, [](TrophyGoal::State state) { return state == TrophyGoal::complete; });
    goal.buyable = goal.allComplete && goal.trophy != 0 && game.money >= goal.price && !game.trophyBought;
    return goal;
}

bool buyTrophy(Game& game, Seconds now) {
    if (!nextTrophy(game).buyable) return false;
    game.trophyBought = true;
    if (game.lastBankCollectDay == dayOfYear(now)) game.trophyBankWaits = true;
    return true;
}
