// What may befall a factory, as numbers: the bubbles and the ice that are left on each table, and who has
// resigned.
#pragma once

#include "game/game.h"

/** Bubbles or ice on any of its tables */
bool anyLeft(const Incident& incident);
/** 1 whole, 2 cracked, 3 nearly broken, 0 gone */
int iceStage(int tapsLeft);
/** The table that somebody left; 0 when nobody did. */
int resignedSlot(const Game& game);

/** The factory is free; the next time all tables are covered again. */
void endIncident(Game& game, Incident::Kind kind);
/** A new round begins: nothing has happened yet, and for a while nothing will. */
void resetIncidents(Game& game, Seconds now);
