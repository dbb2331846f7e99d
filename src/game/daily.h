// What a new day brings back: videos, flying bills, the streak at the bank. Asked when the game starts
// and whenever it wakes up.
#pragma once

#include "game/game.h"

constexpr int flyingBillsInTheFirstDays = 4;

/** Refills what was used on another day. */
void refillDailyQuotas(Game& game, Seconds now);
/** Counts the days in a row on which the player came to the bank. */
void countBankDays(Game& game, Seconds now);
