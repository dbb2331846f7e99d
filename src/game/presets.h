// Games for testers to begin from: the first day, a late one, a second round, tables that are all full.
#pragma once

#include <optional>

#include "game/game.h"

enum class Preset { firstDay = 1, late, secondRound, fullTables };

struct PresetWish {
    Preset preset = Preset::firstDay;
    std::optional<int> trophies;  // instead of its own; every factory then waits for the next one
    // What has happened somewhere, once all factories are open
    bool bubbleWrap = false;
    bool ice = false;
    bool resignation = false;
};

/** Puts such a game in the place of this one. What the player has set, and what the store still owes, stays.
 */
void beginPreset(Game& game, const PresetWish& wish, Seconds now);
