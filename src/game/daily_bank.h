// The bonus of the day, from the first trophy on: about what all factories make in an hour, more for every
// trophy and for every day in a row on which the player came for it. A trophy that is won after that brings
// one more, which waits for him.
#pragma once

#include "game/game.h"

constexpr int mostBankDays = 5;  // that count

struct BankBonus {
    double base = 0;
    int trophies = 0;
    int days = 1;

    double reward() const { return base * trophies * days; }
};

/** False when all were collected today, or there is no trophy yet. */
bool bankBonusWaits(const Game& game, Seconds now);
/** A guess that is different every time. */
BankBonus drawBankBonus(const Game& game);
void payBankBonus(Game& game, const BankBonus& bonus, Seconds now);
