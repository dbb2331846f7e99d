// What the status bar tells of a factory: how far it is to the next level, what keeps it from there, and
// which buttons lead to the other factories.
#pragma once

#include "game/game.h"

/** Where a factory's levels end in this round. */
int levelCap(const Game& game, int factory);
/** Coins lift it no more: it waits for its upgrade, or nothing comes after its level. */
bool standsStill(const Factory& factory);
/** How much of the way to the next level is earned, from 0 to 1; all of it when it stands still. Without the
    coins that are still underway. */
double levelShare(const Game& game, int factory, double underway = 0);

/** What hides parts of the bar. */
struct BarCovers {
    bool level = false;    // the level bar
    bool buttons = false;  // the arrows and the factory button
    bool powerUp = false;  // a power-up runs, and shows its own bar
};

struct BarLook {
    bool factoryButton = false;
    bool leftArrow = false;
    bool rightArrow = false;
    const char* icon = nullptr;  // over the factory button: "lightning", "check"

    bool level = false;                 // the level bar
    const char* ground = "background";  // "bubble", "ice": wrapped up or frozen, it shows nothing else
    const char* fill = "yellow";
    bool shines = false;  // the factory stands still
};

BarLook barLook(const Game& game, const BarCovers& covers);
