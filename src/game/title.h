// The employee of the day: for a while that was paid for, one worker of one factory earns tenfold. First
// time is bought, with a video or a bill, then the player chooses who gets it. Who has the title already
// keeps it for longer.
#pragma once

#include "game/game.h"

constexpr Seconds titleTime = 28800;  // that a video or a bill buys

/** With so much time left no more can be bought. */
bool titleFull(const Game& game, Seconds now);
/** Who has the title in this factory; 0 when nobody does. */
int titledSlot(const Game& game, int factory);

/** Adds what a video or a bill bought. Answers false when nobody in this factory has the title yet: the
    time waits until somebody is chosen. */
bool grantTitleTime(Game& game, int factory, Seconds now);
/** Chooses a worker of the factory on screen. There is never a second one. */
void giveTitle(Game& game, int slot, Seconds now);
/** Everybody earns as he did before. Time that waits for somebody goes on waiting. */
void endTitle(Game& game);
/** For a game that was loaded: nobody earns tenfold without the title, or in a factory that is closed. */
void repairTitle(Game& game);

/** Is the board beside the boss there to be tapped? */
bool titleBoardShown(const Game& game);
