/*
 * Trades a bought trophy for a new round, in steps whose order counts. The trophy is paid and its
 * flag taken away, so a second call does nothing. The workers get their awards while they still
 * sit at their tables, and what was under way is ended before its factories vanish. Then the looks
 * are chosen, the people shuffled and the factories emptied, all but the event's. The robots are
 * counted last, when only those that stay are left.
 */
#include "game/new_round.h"

#include <algorithm>
#include <array>

#include "game/blockers.h"
#include "game/countdowns.h"
#include "game/employee_of_the_day.h"
#include "game/hiring_order.h"
#include "game/job_offer.h"
#include "game/new_game.h"
#include "game/numbers.h"
#include "game/owned.h"
#include "game/standing.h"

namespace {

using Sets = std::array<int, factoriesPerRound>;
constexpr Sets afterFirstTrophy{7, 8, 9, 10, 11};
constexpr Sets afterSecondTrophy{12, 13, 4, 3, 2};
constexpr Sets lastUnseen{12, 13, 7, 8, 9};  // for who played before there were so many
// There is no 6 among the looks.
constexpr std::array allSets{1, 2, 3, 4, 5, 7, 8, 9, 10, 11, 12, 13};

template <class AnySets>
void build(Game& game, const AnySets& sets) {
    // Takes the first five of however many there are. copy_n doesn't make room, so the set must
    // have five places already.
    std::copy_n(sets.begin(), factoriesPerRound, game.currentFactorySet.begin());
}

/** What was under way in the old factories has nowhere to go on. */
void dropPlans(Game& game, Seconds now) {
    clearBonusJob(game);
    endPeriod(game, Countdown::nextFactory);
    resetIncidents(game, now);
    // The event factory outlives the round, and its employee of the day stays, too.
    if (game.activeEOTDFactory != eventFactoryNumber) endEotd(game);
}

void payTrophy(Game& game) {
    ++game.achievementProgress[Task::trophies];
    game.bills += trophyBills;
    game.trophyBought = false;
}

void takeBackCoins(Game& game) {
    game.money = 0;
    game.medalAvailable = false;
    game.robotShopAvailable = false;
    game.goldenRobotMultiplier = 1;
}

void beginFactories(Game& game, Seconds now) {
    chooseFactorySets(game);
    // The order must be there before resetFactories takes the first worker from it. strikeHired
    // comes after, so that it finds him and those of the event at work.
    initWorkerOrder(game);
    resetFactories(game, true);
    strikeHired(game);
    for (int i = 1; i <= factoriesPerRound; ++i) game.factory[i].suspendTime = now;
    game.currentFactory = 1;
    // The one whom resetFactories has just seated.
    game.numberOfWorkers = 1;
}

/** Those of the event work on. The task begins anew with them. */
void countRobots(Game& game) {
    game.achievementProgress[Task::robots] = robotsOwned(game);
    game.achievementRewardsCollected[Task::robots] = 0;
}

}  // namespace

bool resetUniverse(Game& game, Seconds now) {
    if (!game.trophyBought) return false;
    payTrophy(game);
    awardWorkers(game);
    dropPlans(game, now);
    takeBackCoins(game);
    beginFactories(game, now);
    countRobots(game);
    return true;
}

// Must run before the factories are emptied. The event factory isn't asked, as its people work on.
void awardWorkers(Game& game) {
    for (int i = 1; i <= factoriesPerRound; ++i)
        for (const WorkerStats& slot : game.factory[i].workerStats)
            if (slot.workerType > 0 && slot.cloneId == 0) ++game.workersAwarded[slot.workerType];
}

void chooseFactorySets(Game& game) {
    const double trophies = trophiesWon(game);
    // From the third trophy on the looks are mixed, unless forceNewFactoryNext3 asks for the last
    // unseen ones. That happens once, since the flag is cleared below.
    if (trophies > 2 && !game.forceNewFactoryNext3) return mixFactorySets(game);
    build(game, trophies <= 1 ? afterFirstTrophy : trophies == 2 ? afterSecondTrophy : lastUnseen);
    game.forceNewFactoryNext = false;
    game.forceNewFactoryNext3 = false;
}

void mixFactorySets(Game& game) {
    auto sets = allSets;
    // Swaps each place, from the last down, with one at or before it. A place may also stay as it
    // is, which makes all orders equally likely. Nothing is drawn twice, so the first five differ.
    for (std::size_t i = sets.size() - 1; i > 0; --i)
        std::swap(sets[i], sets[static_cast<std::size_t>(randomBetween(0, static_cast<int>(i)))]);
    build(game, sets);
}
