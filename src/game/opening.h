// What is settled between reading the saved game and showing it.
#pragma once

#include "game/game.h"

/** Brings what was read into the order in which play begins. */
void openGame(Game& game);
