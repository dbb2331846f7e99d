// The next trophy: how far the factories of the round are, what it costs, and whether the player can have it.
#pragma once

#include "game/game.h"

struct TrophyGoal {
    enum State {
        unopened,
        below,
        reached,  // the level, but the coins for the next one are still to be earned
        complete
    };

    int trophy = 1;  // which one; 0 when all hundred are won
    int level = 0;   // that all five factories need
    double price = 0;
    List<State> factories = List<State>::of(factoriesPerRound);
    int levels = 0;  // of all factories, each up to the one it needs
    bool allComplete = false;
    bool buyable = false;

    int allLevels() const { return factoriesPerRound * level; }
};
TrophyGoal nextTrophy(const Game& game);
inline bool allTrophiesWon(const Game& game) {
    return nextTrophy(game).trophy == 0;
}

/** From now on the trophy is the player's, whatever comes: save at once. The new round pays it out. False
   when it can't be had. */
bool buyTrophy(Game& game, Seconds now);
