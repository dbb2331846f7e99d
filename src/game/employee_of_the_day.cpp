#include "game/employee_of_the_day.h"

#include <algorithm>

#include "game/work.h"

namespace {

constexpr Seconds fullTime = 57600;
constexpr int leastWorkers = 5;         // for one of them to stand out
constexpr int firstRoundFactories = 4;  // open, before a new player meets the board

void markEotd(Game& game, int factory, int slot) {
    for (Factory& each : game.factory)
        for (WorkerStats& worker : each.workerStats) worker.isEOTD = false;
    if (slot != 0) game.factory[factory].workerStats[slot].isEOTD = true;
}

void addWaitingTime(Game& game, Seconds now) {
    if (game.eotdEndTime == 0) game.eotdEndTime = now;
    game.eotdEndTime += game.earnedEotdTime;
    game.earnedEotdTime = 0;
}

}  // namespace

bool eotdFull(const Game& game, Seconds now) {
    return game.eotdEndTime - now > fullTime;
}

int eotdSlot(const Game& game, int factory) {
    if (!game.factory.has(factory)) return 0;
    const auto& slots = game.factory[factory].workerStats;
    for (int slot = slots.size(); slot > 0; --slot)
        if (slots[slot].enabled && slots[slot].isEOTD) return slot;
    return 0;
}

bool grantEotdTime(Game& game, int factory, Seconds now) {
    game.earnedEotdTime += eotdTime;
    if (game.activeEOTDFactory != factory || eotdSlot(game, factory) == 0) return false;
    addWaitingTime(game, now);
    return true;
}

void chooseEotd(Game& game, int slot, Seconds now) {
    game.activeEOTDFactory = game.currentFactory;
    markEotd(game, game.currentFactory, slot);
    addWaitingTime(game, now);
}

void endEotd(Game& game) {
    game.eotdEndTime = 0;
    game.activeEOTDFactory = 0;
    markEotd(game, 0, 0);
}

void repairEotd(Game& game) {
    const int factory = game.activeEOTDFactory;
    const bool open =
        factory == eventFactoryNumber ? game.eventData.eventsSupported : factory <= game.lastActiveFactory;
    if (game.eotdEndTime == 0 || !open)
        endEotd(game);
    else
        markEotd(game, factory, eotdSlot(game, factory));
}

bool employeeBoardShown(const Game& game) {
    const int factory = game.currentFactory;
    if (!game.factory.has(factory)) return false;
    if (game.activeEOTDFactory != 0 && game.activeEOTDFactory != factory) return false;
    const auto& slots = game.factory[factory].workerStats;
    if (std::ranges::count_if(slots, &WorkerStats::enabled) < leastWorkers) return false;
    if (coveredBy(game, factory) != 0) return false;
    const bool beginner =
        game.achievementProgress[Task::trophies] == 0 && game.lastActiveFactory < firstRoundFactories;
    return !beginner || game.activeEOTDFactory == factory;
}
