// What the phone says while the player is away: that the factory waits, and what for.
#pragma once

#include <string>
#include <vector>

#include "game/game.h"

/** What game.notificationPermitState says. */
struct Reminding {
    enum Kind { notAsked, allowed, refused };
};

/** What the phone will say, and when: seconds from now, and the text's key. */
struct Note {
    Seconds in = 0;
    std::string text;

    bool operator==(const Note&) const = default;
};

/** Six notes within a month, mostly of the gift that waits, and one for a factory that is being built. */
std::vector<Note> notesFor(const Game& game, Seconds now);
