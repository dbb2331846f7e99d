// Bills become two days' work of all factories at once, and the one on screen rises with it.
#pragma once

#include "game/game.h"

enum class CoinRain { shower = 1, storm };

struct RainOffer {
    double bills = 0;
    double coins = 0;
    int level = 0;        // where the factory on screen comes to stand
    bool capped = false;  // it could have risen further, but not in this round
    double earned = 0;    // what it has then earned in all
};

/** The first shower is free; there is no storm before it. */
bool rainOffered(const Game& game, CoinRain rain);
RainOffer rainOffer(const Game& game, CoinRain rain);
/** Pays and gives, both or neither. The level itself rises with the next look at it. */
bool takeRain(Game& game, CoinRain rain);
