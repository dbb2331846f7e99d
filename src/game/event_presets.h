// What things cost and bring in an event's factory. There are ten economies; the last digit of an event's id
// chooses the one that it is played with.
#pragma once

#include "game/game.h"

/** 0 to 9; without an event 1. */
int eventPresetNumber(int eventId);

/** Gives the event factory the prices of its event, unless it has them. They aren't saved: after a start they
    are missing until somebody asks. */
void initializeEventFactoryStats(Game& game);

/** Who was hired there asks for work again. */
void emptyEventFactory(Game& game);
/** The same for the next event, in which other people ask. */
void resetEventStats(Game& game);
