// Which big order comes next: a product and a number that the workers of one factory can manage, if the
// player keeps tapping.
#pragma once

#include "game/game.h"

constexpr int bonusJobBills = 2;  // for a job that is done

/** Offers the next job. One that is offered or running stays. */
void offerBonusJob(Game& game);
/** Pays the running job; its factory goes back to its own product. */
void payBonusJob(Game& game);
/** There is none, offered or running. */
void clearBonusJob(Game& game);
