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

/** Where coins come from. Some count for more than the purse. */
enum class Income {
    harvest,        // made or caught in the factory on screen
    silentHarvest,  // its level doesn't grow by them
    absence,        // made in another factory while nobody looked
    piggyBank,
    coinRain
};
/** Every coin that the player gets is booked here. `factory` is the one that made them in his absence. */
void earn(Game& game, Income income, double coins, int factory = 0);
/** Takes the money. False, and nothing is taken, when there isn't enough. */
bool pay(Game& game, const Price& price);

/** All that the player has. */
struct Purse {
    double coins = 0;
    double eventCoins = 0;
    double bills = 0;

    bool operator==(const Purse&) const = default;
};
Purse purseOf(const Game& game);
