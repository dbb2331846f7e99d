// When the copy of the game in the player's account is to be made anew: on another day, or after three hours.
#pragma once

#include "game/game.h"

/** Only for players who use it, or have something to lose; and only where they are signed in. */
bool cloudCopyOld(const Game& game, Seconds now);
