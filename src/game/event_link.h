// Somebody opened the game by the address that leads to the event of the week. Has the big boss news for
// them?
#pragma once

#include "game/game.h"

enum class LinkNews { none, needsTrophy, startsSoon };

LinkNews newsAfterLink(const Game& game);
