// After a save was read: what follows from it is worked out again, and what doesn't fit together is put
// right. Every single value lies in its range already.
#pragma once

#include "game/game.h"

/** `factories`: how many of them came with the save. */
void repairGame(Game& game, Seconds now, int factories);
