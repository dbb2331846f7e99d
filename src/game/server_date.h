// The date that every web server sends along: "Tue, 15 Nov 1994 08:12:31 GMT".
#pragma once

#include <optional>
#include <string>

#include "game/game.h"

/** Nothing when it is written otherwise. */
std::optional<Seconds> serverDate(const std::string& header);
