// What the event server tells of an event: when it runs, which colours its factory has, which tools its
// products take. It comes from outside, so all of it is read and judged before any of it counts.
#pragma once

#include <optional>
#include <string>

#include "game/game.h"

struct EventDefinition {
    stage::Colour behind;  // the floor
    stage::Colour floor;
    stage::Colour wall;
    stage::Colour lamp;
    Seconds startTime = 0;  // network time
    Seconds duration = 0;
    List<int> toolTypes;  // by product; empty: as before
    std::optional<int> powerUpAnimType;
    int requiredEventVersion = 1;
};

/** Nothing when any part of it is missing or can't be. */
std::optional<EventDefinition> readEventDefinition(const std::string& json);

/** What the server answers to who asks for the event of the week. */
struct Announcement {
    std::optional<int> event;  // 0: none; nothing when it doesn't say
};
/** Nothing when it can't be read. */
std::optional<Announcement> readAnnouncement(const std::string& json);
