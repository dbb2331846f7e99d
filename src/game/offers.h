// When there is a special offer, and which. One lasts two hours; the next comes about two days after it
// began, and sells something else. Who never bought bills in ten days meets cheaper ones more often.
#pragma once

#include "game/game.h"

enum OfferType { noOffer, billOffer, toolsOffer, clickerOffer };

/** Brings an offer, or lets one end. */
void checkOffers(Game& game, Seconds now);
bool offerRuns(const Game& game, Seconds now);
/** How long it has been there. */
Seconds offerAge(const Game& game, Seconds now);
/** What the running offer sells, as a slot of the store. */
int offerSlot(const Game& game, int type);
/** What a price saves, in percent; 0 when either isn't known, or when it saves nothing. */
int discount(double price, double before);
