#pragma once

#include "game/game.h"

/** So many tables have robots, from the first factory on; nobody else is one. */
inline void haveRobots(Game& game, int robots) {
    for (Factory& factory : game.factory)
        for (WorkerStats& slot : factory.workerStats) {
            slot.robotType = robots-- > 0 ? 1 : 0;
            if (slot.robotType != 0 && slot.workerType == 0) slot.workerType = 1;
        }
}
