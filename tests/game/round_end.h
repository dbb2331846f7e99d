#pragma once

#include "game/economy.h"
#include "game/new_game.h"
#include "game/standing.h"
#include "game/trophy.h"

/** Five factories that wait for their upgrade at the level of the next trophy, and its price. */
inline Game roundEnd(int trophies) {
    Game game = newGame();
    game.achievementProgress[Task::trophies] = trophies;
    openFactories(game, factoriesPerRound);
    const TrophyGoal goal = nextTrophy(game);
    for (int i = 1; i <= factoriesPerRound; ++i) {
        game.factory[i].factoryLevel = goal.level;
        game.factory[i].upgradeRequired = goal.level < maxFactoryLevel;
    }
    game.money = goal.price;
    return game;
}
