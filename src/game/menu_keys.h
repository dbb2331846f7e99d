// What the menu's keys for the gift of the day and for the event of the week look like.
#pragma once

#include <optional>

#include "game/game.h"

enum class GiftKey { none, gift, countdown };
/** New players don't know of the gift yet. */
GiftKey giftKey(const Game& game);

struct EventKey {
    bool shown = false;
    bool lit = false;
    bool done = false;  // a tick
    enum Time { none, running, over } time = none;
    const char* words = nullptr;  // their key, instead of the time
};
/** Nothing while the event's files are on their way: the key stays as it is. */
std::optional<EventKey> eventKey(const Game& game);
