// What a player comes to own, for coins or bills or in a bundle: the next tools, a faster auto clicker.
#pragma once

struct Factory;
struct Game;

/** By what the next tools multiply all profits: 1, 2 ... 7, 10, 15 ... 210. The last ones have no next. */
double nextTools(double multiplier);
void gainTools(Game& game);
void gainAutoClicker(Game& game);

/** All that work somewhere, in the event's factory too, and one who has resigned until his letter is read.
    More than 45 count as 45. */
int robotsOwned(const Game& game);
int clonesOwned(const Game& game);
/** Somebody works at every table. */
bool fullyStaffed(const Factory& factory);
