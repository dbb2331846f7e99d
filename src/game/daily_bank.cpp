/*
 * Estimates what the open factories would make in a random time of 2880 to 4320 seconds, and pays
 * it times trophies and days. drawBankBonus changes no state but gives another sum each time, so
 * the bonus that was shown is the one to hand to payBankBonus. countBankDays has to run before the
 * payment, since it does nothing once today is stored.
 */
#include "game/daily_bank.h"

#include <algorithm>

#include "game/calendar.h"
#include "game/economy.h"
#include "game/numbers.h"
#include "game/purse.h"
#include "game/standing.h"
#include "game/work.h"

namespace {

constexpr Seconds sixMinutes = 360;
constexpr int leastSixths = 8;  // 0.8 to 1.2 hours
constexpr int mostSixths = 12;
constexpr double leastBase = 10000;

/** What somebody has trained counts here from his first award on. */
double experience(const Game& game, const WorkerStats& slot) {
    // Training is kept in percent, so 20 takes 0.2 off the bonus. A robot counts as awarded.
    const bool awarded = slot.robotType != 0 || game.workersAwarded.get(slot.workerType) > 0;
    const double trained = awarded ? 0 : game.gymData.workerWorkoutBonus.get(slot.workerType) / 100;
    return (xpBonus(game, slot) - trained) * (slot.isEOTD ? eotdBonus : 1);
}

/** Nobody sleeps, and every table has room. */
double madeIn(const Game& game, int factory, Seconds time) {
    const Factory& record = game.factory[factory];
    const double strokes = record.productClicks.get(record.factoryLevel, 1);
    double made = 0;
    for (const WorkerStats& slot : record.workerStats) {
        if (slot.workerType == 0) continue;
        // Whole products only: at level 2 with 5 strokes for each, 3600 seconds give 3600 * 2 / 5
        // = 1440.
        const double products = roundHalfUp(time * slot.level / strokes);
        made += products * productValue(game, factory) * experience(game, slot);
    }
    return made * factoryBonusMultiplier.get(record.factoryUpgradeLevel, 1);
}

/** Rounded as such sums are read. */
double roundedSum(double sum, double tools) {
    // The unit follows the sum before the tools: 900000 with tools of 2 is rounded to thousands
    // and gives 1800000, while 1234567 gives 2000000.
    const double unit = sum >= 1e9 ? 1e9 : sum >= 1e6 ? 1e6 : 1000;
    return unit * roundHalfUp(sum * tools / unit);
}

}  // namespace

bool bankBonusWaits(const Game& game, Seconds now) {
    return trophiesWon(game) > 0 && (game.trophyBankWaits || game.lastBankCollectDay != dayOfYear(now));
}

BankBonus drawBankBonus(const Game& game) {
    const Seconds time = sixMinutes * randomBetween(leastSixths, mostSixths);
    double sum = 0;
    for (int factory = 1; factory <= factoriesOpen(game); ++factory) sum += madeIn(game, factory, time);
    return {.base = std::max(leastBase, roundedSum(sum, game.goldToolsMultiplier)),
            .trophies = static_cast<int>(trophiesWon(game)),
            .days = std::clamp(game.bankDaysInARow, 1, mostBankDays)};
}

void payBankBonus(Game& game, const BankBonus& bonus, Seconds now) {
    earn(game, Income::piggyBank, bonus.reward());
    // Must come before today is stored. Only a second payment on the same day uses up the trophy's
    // extra bonus; the other way round, the first would take both.
    if (game.lastBankCollectDay == dayOfYear(now)) game.trophyBankWaits = false;
    game.lastBankCollectDay = dayOfYear(now);
}
