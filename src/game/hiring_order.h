// The order in which the 220 people ask for work. Everybody has one place in it; who works is struck out
// until the next round. The first places belong to the factories, one after the other, those from 140 on to
// the event.
#pragma once

#include "game/game.h"

/** Shuffles everybody into a new order, and gives each a starting level. */
void initWorkerOrder(Game& game);
/** Who works somewhere doesn't ask for work. */
void strikeHired(Game& game);
/** Somebody was dismissed. */
void offerAgain(Game& game, int type);
/** Another event: other people than last time ask for work there, and those who were hired then are among all
    others. */
void reshuffleEventWorkerOrder(Game& game);
/** Older games lost people and let others stand in two places. Who asks for work keeps his first place, and
    who was lost gets one that has become free. */
void mendWorkerOrder(Game& game);
