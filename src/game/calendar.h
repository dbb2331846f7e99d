// The player's calendar: which day it is where the phone is. Daily gifts come back when it changes.
#pragma once

#include <string>

#include "game/game.h"

/** "01" to "31" */
Day dayOfMonth(Seconds now);
/** 1 to 366 */
int dayOfYear(Seconds now);
/** How many midnights the player has slept through; fewer than none when the clock was set back. */
int midnightsBetween(Seconds then, Seconds now);
/** Since the player began; whole hours. */
double hoursPlayed(const Game& game, Seconds now);
/** "12/20/25" and "19:55:02" on every phone, for saved games go from one to another. */
std::string dateText(Seconds now);
std::string timeText(Seconds now);
/** "+0100": how far the phone's time zone is ahead of UTC. */
std::string utcOffset(Seconds now);
Seconds secondsAheadOfUtc(Seconds now);
