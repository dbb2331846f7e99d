#include "game/cloud_copy.h"

#include "game/calendar.h"

namespace {

constexpr Seconds keepsFresh = 3 * 3600;

}  // namespace

bool cloudCopyOld(const Game& game, Seconds now) {
    const bool connected = game.isApple ? game.cloudInitDone : game.googlePlayLoginDone;
    const bool worthIt =
        game.autoSaveEnabled || game.lastActiveFactory > 1 || game.achievementProgress[Task::trophies] > 0;
    return connected && worthIt &&
           (game.autoSaveDate != dateText(now) || now - game.autoSaveTime > keepsFresh);
}
