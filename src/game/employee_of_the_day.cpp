/*
 * Keeps the one chosen worker and his clock. Bought time lands in earnedEotdTime and waits there;
 * once somebody is chosen, addWaitingTime moves it to eotdEndTime. eotdPaidUntil remembers beside
 * it how long was paid for, so that keepPaidTime can undo an end that a wrong clock brought on.
 * The choice is stored twice, in activeEOTDFactory and in the worker's isEOTD, and repairEotd
 * makes the two agree.
 */
#include "game/employee_of_the_day.h"

#include <algorithm>

#include "game/economy.h"
#include "game/standing.h"
#include "game/work.h"

namespace {

constexpr Seconds fullTime = 57600;
constexpr int leastWorkers = 5;         // for one of them to stand out
constexpr int firstRoundFactories = 4;  // open, before a new player meets the board

// Clears the mark everywhere before it sets one, so two can't remain; slot 0 just clears.
void markEotd(Game& game, int factory, int slot) {
    for (Factory& each : game.factory)
        for (WorkerStats& worker : each.workerStats) worker.isEOTD = false;
    if (slot != 0) game.factory[factory].workerStats[slot].isEOTD = true;
}

void addWaitingTime(Game& game, Seconds now) {
    if (game.eotdEndTime == 0) game.eotdEndTime = now;
    game.eotdEndTime += game.earnedEotdTime;
    // While the clock is far behind, what was paid before goes by the right time.
    const Seconds paidBefore = game.eotdPaidUntil.value_or(0);
    game.eotdPaidUntil = paidBefore > now + longestEotd ? paidBefore + game.earnedEotdTime : game.eotdEndTime;
    game.earnedEotdTime = 0;
}

}  // namespace

bool eotdFull(const Game& game, Seconds now) {
    // 57600 is longestEotd less one purchase of 28800, so a purchase that is still allowed can't
    // lead beyond 86400 seconds.
    return game.eotdEndTime - now > fullTime;
}

int eotdSlot(const Game& game, int factory) {
    if (!game.factory.has(factory)) return 0;
    const auto& slots = game.factory[factory].workerStats;
    for (int slot = slots.size(); slot > 0; --slot)
        if (employed(slots[slot]) && slots[slot].isEOTD) return slot;
    return 0;
}

bool grantEotdTime(Game& game, int factory, Seconds now) {
    // On a false answer the time stays here until chooseEotd uses it.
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

// Also forgets what was paid for, so keepPaidTime can't bring it back as it can after eotdTimeIsUp
// alone.
void endEotd(Game& game) {
    eotdTimeIsUp(game);
    game.eotdPaidUntil.reset();
}

void eotdTimeIsUp(Game& game) {
    const int factory = game.activeEOTDFactory;
    // Slot and end time are needed before the lines below clear them.
    const int slot = eotdSlot(game, factory);
    // What he made in an event is booked once its server has told the time.
    if (factory == eventFactoryNumber && slot != 0 && !timeKnown(game))
        game.factory[factory].workerStats[slot].eotdEnded = game.eotdEndTime;
    game.eotdEndTime = 0;
    game.activeEOTDFactory = 0;
    markEotd(game, 0, 0);
}

void keepPaidTime(Game& game, Seconds now) {
    game.eotdEndTime = std::min(game.eotdEndTime, now + longestEotd);
    const Seconds left = game.eotdPaidUntil.value_or(now) - now;
    if (left <= 0 || left > longestEotd) return;  // it is over, or the clock is wrong now
    if (game.eotdEndTime != 0) {
        game.eotdEndTime = now + left;
    } else {
        // He was ended too early, so the rest waits for a new choice: paid until 7200 seconds from
        // now, 7200 are added. Without the reset a later call would add them again.
        game.earnedEotdTime = std::min(game.earnedEotdTime + left, longestEotd);
        game.eotdPaidUntil.reset();
    }
}

void repairEotd(Game& game) {
    const int factory = game.activeEOTDFactory;
    // Factory 0, nobody chosen, passes as open; the branches it can reach then wipe stray marks.
    const bool open =
        factory == eventFactoryNumber ? game.eventData.eventsSupported : factory <= factoriesOpen(game);
    if (!open)
        endEotd(game);
    else if (game.eotdEndTime == 0)
        eotdTimeIsUp(game);
    else
        markEotd(game, factory, eotdSlot(game, factory));
}

bool employeeBoardShown(const Game& game) {
    const int factory = game.currentFactory;
    if (!game.factory.has(factory)) return false;
    if (game.activeEOTDFactory != 0 && game.activeEOTDFactory != factory) return false;
    const auto& slots = game.factory[factory].workerStats;
    if (std::ranges::count_if(slots, employed) < leastWorkers) return false;
    if (coveredBy(game, factory) != 0) return false;
    const bool beginner = trophiesWon(game) == 0 && factoriesOpen(game) < firstRoundFactories;
    // Somebody chosen in this factory keeps the board there even for a beginner.
    return !beginner || game.activeEOTDFactory == factory;
}
