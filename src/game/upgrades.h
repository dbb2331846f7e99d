// What an upgrade changes in the game, at once and for all who look.
#pragma once

#include "game/shop_rows.h"

/** Takes the price and gives what was sold, both or neither. `tapped` is the row as the player saw it: when
   it sells something else by now, nothing happens. Machines and the coin rain begin elsewhere; here only
   their price is taken. */
bool buyUpgrade(Game& game, Upgrade upgrade, const ShopRow& tapped, Seconds now);

/** The building site is a factory now, and its first worker can come. */
void openNextFactory(Game& game);

/** Where clones are made, somebody may feel replaceable: once all five factories are full, one on screen
   resigns. `table` is who it would be; the employee of the day leaves it to the next one. Answers the table,
   0 when nobody does. */
int resignOverClones(Game& game, int table);
