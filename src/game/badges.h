// What the badges on the tabs tell the player: that something can be bought, hired, collected or claimed
// there. Worked out from the state alone.
#pragma once

#include "game/game.h"

/** All five factories wait for their upgrade at the level that a trophy asks for, and it can be paid. */
bool roundComplete(const Game& game);
/** A gift waits in the menu. */
bool dailyDrawDue(const Game& game);
bool menuBadge(const Game& game);

struct WorkersBadge {
    bool shown = false;
    bool hire = false;  // somebody new can be paid
    const char* frame = "notification2";
};
WorkersBadge workersBadge(const Game& game);

struct ShopBadge {
    bool shown = false;
    const char* frame = "notification2";
    enum Pulse { none, secondFactory, newItem } pulse = none;
};
ShopBadge shopBadge(const Game& game, Seconds now);
