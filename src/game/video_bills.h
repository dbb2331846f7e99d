// A few videos a day pay in bills, the first one best.
#pragma once

#include "game/game.h"

/** What the next one pays; 0 when there is none left today. */
int billsForVideo(const Game& game);
/** It was watched. Answers what it paid: one bill at least, also when a new day began meanwhile. */
int earnVideoBills(Game& game, Seconds now);
