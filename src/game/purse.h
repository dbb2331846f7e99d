// What the player pays with: coins, bills, or in the event factory its own coins.
#pragma once

#include "game/game.h"

enum class Currency { coins, bills, eventCoins };

struct Price {
    double amount = 0;
    Currency currency = Currency::bills;

    bool operator==(const Price&) const = default;
};

/** Coins that pay in the factory on screen. */
Currency coinsOf(const Game& game);
double inPurse(const Game& game, Currency currency);
bool affords(const Game& game, const Price& price);
/** Takes the money. False, and nothing is taken, when there isn't enough. */
bool pay(Game& game, const Price& price);
