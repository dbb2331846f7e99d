// What a new day brings back: videos, flying bills, the streak at the bank. Of the day on which something was
// used only the number is kept, and that returns after a month, or a year. So it counts only while midnight
// hasn't passed since the player was last seen.
#pragma once

#include "game/game.h"

constexpr int flyingBillsInTheFirstDays = 4;
/** They begin with the first hour. */
bool inTheFirstDays(const Game& game, Seconds now);

/** Refills what was used on another day. Asked when a game is read, and whenever the player comes back. */
void beginDay(Game& game, Seconds lastSeen, Seconds now);
/** Counts the days in a row on which the player came to the bank. */
void countBankDays(Game& game, Seconds now);
/** One less is `left` of what a day brings; `day` tells when it was used. */
void useToday(Game& game, std::optional<Day>& day, int& left, Seconds now);
