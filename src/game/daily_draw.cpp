/*
 * Draws a gift without changing the game, then books it in a separate step. takeGift sets the
 * draws left to 0, which lets timeLeft count down to the next gift, and endPeriod brings the draw
 * back.
 */
#include "game/daily_draw.h"

#include <algorithm>

#include "game/calendar.h"
#include "game/numbers.h"
#include "game/standing.h"

namespace {

constexpr int bigDrawOneIn = 5;

/** How many bills a big draw holds, by the number of open factories. */
struct Amount {
    int factories;
    int least, most;
};
// The first row that fits is taken, so the larger number of factories must stand first: four get 4
// or 5 bills, three get 3 to 5. With a single factory no row fits, and the usual draw follows.
constexpr Amount bigDraws[] = {{4, 4, 5}, {2, 3, 5}};

bool lacksMedal(const WorkerStats& worker) {
    return employed(worker) && !worker.medal;
}

bool somebodyLacksMedal(const Game& game) {
    const auto within = [&](int factory) {
        return std::ranges::any_of(game.factory[factory].workerStats, lacksMedal);
    };
    for (int i = 1; i <= factoriesOpen(game); ++i)
        if (within(i)) return true;
    return game.networkTimeAvailable && game.eventData.eventState == EventState::active &&
           within(eventFactoryNumber);
}

bool drawMedal(const Game& game) {
    if (!somebodyLacksMedal(game)) return false;
    // The leaf makes the medal certain where chance gives one in two, but somebody must still lack
    // one and no other medal may be waiting.
    const bool lucky = game.luckyLeafOwned || randomBetween(1, 2) == 1;
    const bool beginner = trophiesWon(game) == 0 && factoriesOpen(game) == 1;
    return lucky && !game.medalAvailable && (!beginner || game.luckyLeafOwned);
}

int drawBills(const Game& game) {
    if (randomBetween(1, bigDrawOneIn) == 1)
        for (const auto& [factories, least, most] : bigDraws)
            if (factoriesOpen(game) >= factories) return randomBetween(least, most);
    // Both 1 and 2 give two bills, so three are the rarer case.
    return std::max(2, randomBetween(1, 3));
}

}  // namespace

Gift drawGift(const Game& game) {
    const bool medal = drawMedal(game);
    return {.bills = drawBills(game), .medal = medal};
}

void takeGift(Game& game, const Gift& gift, Seconds now) {
    game.dailyDrawsLeft = 0;
    game.dailyDrawDay = dayOfMonth(now);
    game.bills += gift.bills;
    game.medalAvailable = game.medalAvailable || gift.medal;
}
