// The gift of the day: what may be in it, and how it becomes the player's. That happens in one step, so that
// nothing is lost, and nothing won twice, whatever interrupts the show around it.
#pragma once

#include "game/game.h"

struct Gift {
    int bills = 0;       // 2 to 5
    bool medal = false;  // for a worker who has none
};

/** Drawn by chance: more bills with more factories; medals only for who has somebody to give one to. */
Gift drawGift(const Game& game);

/** The day's draw is used, and the gift is paid. */
void takeGift(Game& game, const Gift& gift, Seconds now);
