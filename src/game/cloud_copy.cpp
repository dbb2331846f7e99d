#include "game/cloud_copy.h"

#include "game/calendar.h"
#include "game/employee_of_the_day.h"
#include "game/event_presets.h"
#include "game/standing.h"

namespace {

constexpr Seconds keepsFresh = 3 * 3600;

}  // namespace

const char* cloudCopyName(const Game& game) {
    return game.isApple ? "savegame" : "autosave";
}

bool worthACloudCopy(const Game& game) {
    return game.autoSaveEnabled || factoriesOpen(game) > 1 || trophiesWon(game) > 0;
}

bool cloudCopyOld(const Game& game, Seconds now) {
    const bool connected = game.isApple ? game.cloudInitDone : game.googlePlayLoginDone;
    return connected && worthACloudCopy(game) &&
           (game.autoSaveDate != dateText(now) || now - game.autoSaveTime > keepsFresh);
}

bool cloudCopyBehind(const Game& game, const CloudSaveParameters& copy) {
    double levels = 0;
    for (int i = 1; i <= factoriesOpen(game); ++i) levels += game.factory[i].factoryLevel;
    const bool own = copy.startTime && copy.startTime == game.startTime;
    return own && copy.cloudSaveTrophies <= trophiesWon(game) && copy.currentLevelTotal.value_or(0) < levels;
}

void beginEventAnew(Game& game, Seconds now) {
    emptyEventFactory(game);
    game.eventData.lastPlayedId = 0;
    if (game.activeEOTDFactory != eventFactoryNumber) return;
    eotdTimeIsUp(game);
    keepPaidTime(game, now);
}

void noteCloudCopy(Game& game, Seconds now) {
    game.autoSaveEnabled = true;
    game.autoSaveDate = dateText(now);
    game.autoSaveTime = now;
}
