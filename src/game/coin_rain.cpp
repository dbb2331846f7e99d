/*
 * Sells a rain of coins worth days of production and lifts the current factory by several levels.
 * rainOffer works out price, coins and target level without changing anything, and takeRain
 * charges and applies exactly that offer. The first rain is a free shower; after it the storm is
 * offered, too, and both cost bills.
 */
#include "game/coin_rain.h"

#include <algorithm>

#include "game/level_bar.h"
#include "game/numbers.h"
#include "game/purse.h"
#include "game/standing.h"

namespace {

constexpr Seconds workTime = 172800;
constexpr double robotWorth = 5;
constexpr double perAward = 0.5;

struct Terms {
    double bills;
    double times;  // of the two days
    int levels;
};
constexpr Terms shower{10, 1, 3};
constexpr Terms storm{40, 5, 15};

constexpr double least = 5000;
constexpr double most = 1e14;
// Must fall from left to right, for the first step that the sum reaches is taken: 7,654,321
// becomes 8,000,000, and 640,400 becomes 640,000.
constexpr double steps[] = {1e10, 1e9, 1e8, 1e7, 1e6};
constexpr double smallStep = 1000;

const Terms& termsOf(CoinRain rain) {
    return rain == CoinRain::shower ? shower : storm;
}

/** A sum that reads well. */
double rounded(double sum) {
    if (sum < least) return least;
    const auto* step = std::ranges::find_if(steps, [sum](double s) { return sum >= s; });
    const double to = step == std::end(steps) ? smallStep : *step;
    return std::min(most, to * roundHalfUp(sum / to));
}

/** Neither medals nor titles count, and training only together with awards. */
double skillOf(const Game& game, const WorkerStats& worker) {
    if (worker.robotType != 0) return robotWorth + worker.robotUpgradeLevel;
    const double awards = game.workersAwarded.get(worker.workerType);
    // Without an award, training is left out altogether. With 2 awards and a training bonus of 10
    // the result is 1 + 1 + 0.1 = 2.1.
    if (awards == 0) return 1;
    return 1 + perAward * awards + game.gymData.workerWorkoutBonus.get(worker.workerType) / 100;
}

double production(const Game& game) {
    double sum = 0;
    for (int i = 1; i <= factoriesOpen(game); ++i) {
        const Factory& factory = game.factory[i];
        const double value = factory.productValues.get(factory.factoryLevel);
        const double strokes = factory.productClicks.get(factory.factoryLevel, 1);
        for (const WorkerStats& worker : factory.workerStats) {
            if (worker.workerType == 0) continue;
            // Products are rounded for each worker before their value counts. At level 2 and 100
            // strokes, 172800 * 2 / 100 makes 3456.
            const double products = roundHalfUp(workTime * worker.level / strokes);
            sum += products * value * skillOf(game, worker) * game.goldToolsMultiplier;
        }
    }
    return rounded(sum);
}

}  // namespace

bool rainOffered(const Game& game, CoinRain rain) {
    return rain == CoinRain::shower || game.coinRainTutorialDone;
}

RainOffer rainOffer(const Game& game, CoinRain rain) {
    const Terms& terms = termsOf(rain);
    const Factory& here = game.factory[game.currentFactory];
    const List<double>& required = here.levelMoneyRequirement;
    const int cap = levelCap(game, game.currentFactory);
    const int level = here.factoryLevel + terms.levels;

    RainOffer offer;
    offer.bills = game.coinRainTutorialDone ? terms.bills : 0;
    // The production is rounded and limited before it is multiplied, so a storm brings five times
    // the rounded sum and at least 25000, even when nobody works.
    offer.coins = roundHalfUp(terms.times * production(game));
    offer.capped = level > cap;
    // The cap holds back the level, not the coins. At level 18 with a cap of 20, a storm aims at
    // 33 and is held at 20.
    offer.level = std::min(level, cap);
    const double begun = required.get(offer.level);
    // Who is stopped there has earned all of it: its upgrade is due.
    const double share = offer.capped ? 1 : levelShare(game, game.currentFactory);
    // The share of the current level already earned is carried over to the new one: halfway
    // through 18, a shower leads halfway through 21. Where no further requirement is listed, begun
    // stands in and nothing is added.
    offer.earned = begun + share * (required.get(offer.level + 1, begun) - begun);
    return offer;
}

bool takeRain(Game& game, CoinRain rain) {
    if (!rainOffered(game, rain)) return false;
    // Worked out before paying and earning, so that the offer rests on the state as it was. The
    // total is set after earn, which makes the offer's figure the one that stays.
    const RainOffer offer = rainOffer(game, rain);
    if (!pay(game, {offer.bills, Currency::bills})) return false;
    earn(game, Income::coinRain, offer.coins);
    game.factory[game.currentFactory].totalMoneyEarned = offer.earned;
    game.coinRainTutorialDone = true;
    return true;
}
