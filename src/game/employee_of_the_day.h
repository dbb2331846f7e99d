// The employee of the day, in short eotd: for a while that was paid for, one worker of one factory earns
// tenfold. First time is bought, with a video or a bill, then the player chooses who gets it. Who is chosen
// already stays it for longer.
#pragma once

#include "game/game.h"

constexpr Seconds eotdTime = 28800;  // that a video or a bill buys

/** With so much time left no more can be bought. */
bool eotdFull(const Game& game, Seconds now);
/** Where he sits in this factory; 0 when he isn't there. */
int eotdSlot(const Game& game, int factory);

/** Adds what a video or a bill bought. Answers false when nobody in this factory is chosen yet: the
    time waits until somebody is chosen. */
bool grantEotdTime(Game& game, int factory, Seconds now);
/** Chooses a worker of the factory on screen. There is never a second one. */
void chooseEotd(Game& game, int slot, Seconds now);
/** Everybody earns as he did before. Time that waits for somebody goes on waiting. */
void endEotd(Game& game);
/** His time is up, as far as the clock can be trusted: see keepPaidTime(). */
void eotdTimeIsUp(Game& game);
/** At a start and a return. If the clock was wrong meanwhile, what was paid for and isn't over goes on. */
void keepPaidTime(Game& game, Seconds now);
/** For a game that was loaded: nobody earns tenfold unless he was chosen, or in a factory that is closed. */
void repairEotd(Game& game);

/** Is the board beside the boss there to be tapped? */
bool employeeBoardShown(const Game& game);
