// What may have happened while the player was away: people wrapped in bubbles, frozen in ice, or one of them
// gone for good. One thing at a time, at least sixty hours apart, and only where all nine tables are taken.
#pragma once

#include "game/game.h"

/** Perhaps something has happened. What runs already may come to its end here, when its factory has lost
    somebody. */
void drawMishap(Game& game, Seconds now);
/** The factory that somebody is about to leave; 0: none. */
int resignationDue(const Game& game);
/** He goes, and what lies on his table with him. Robots stay, and so does the employee of the day. */
void resign(Game& game);
/** His letter was read: he is gone for good, and his place is free. Whoever was hired there since stays. */
void retire(Game& game);
