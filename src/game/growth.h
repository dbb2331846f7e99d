// A factory rises by the coins that it has earned. At the end of every twenty levels it stops, and waits
// for its upgrade.
#pragma once

#include "game/game.h"

/** Raises a factory to the level that it has earned, and answers by how many levels it would rise if nothing
    stopped it; 0 when it stays. What the coin rain brings goes on through the ends of twenty levels, up to
    where the round ends: `throughEnds`. */
int raiseLevel(Game& game, int factory, bool throughEnds = false);
/** The factory was upgraded: it begins its next twenty levels with empty tables. */
void beginNextLevels(Game& game, int factory, Seconds now);
