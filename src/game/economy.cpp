/*
 * Builds the lists of prices and targets once, at the start of the program, and works out from
 * them what the next worker, clone or robot costs. Some lists are written out, others come from a
 * rule that gets the entry's number, counted from 1. A list that is computed from another has to
 * stand below it, or it would read one that isn't filled yet. The functions at the end pick an
 * entry by what the player has; trophies then raise the price of clones and robots.
 */
#include "game/economy.h"

#include <algorithm>
#include <cmath>
#include <initializer_list>

#include "game/numbers.h"
#include "game/owned.h"
#include "game/standing.h"

namespace {

/** Entries up to `upTo` follow one rule, with this factor or step. */
struct Band {
    int upTo;
    double value;
};

// Takes the first band that reaches the entry, so bands must go upwards. Beyond the last one its
// value goes on. There has to be at least one band, since the last is read without a check.
double bandValue(std::initializer_list<Band> bands, int entry) {
    for (const Band& band : bands)
        if (entry <= band.upTo) return band.value;
    return std::data(bands)[bands.size() - 1].value;
}

/** Rounds to a price that reads well: in the first of these steps that lies below it. */
double roundPrice(double price, std::initializer_list<double> steps) {
    // Steps go from large to small. With 1e8 and 1e5, 127,600,000 becomes 1e8, while 74,812,345
    // becomes 74,800,000. A price that exceeds no step stays as it is.
    for (double step : steps)
        if (price > step) return step * roundHalfUp(price * (1 / step));
    return price;
}

template <class Rule>
List<double> listOf(int size, Rule rule) {
    List<double> list;
    for (int i = 1; i <= size; i++) list.add(rule(i));
    return list;
}

}  // namespace

// clang-format off

const List<double> factoryCosts            {0, 200000, 1000000, 2000000, 5000000, 999999999999999};
const List<double> factoryCostsFirstRound  {0, 100000,  600000, 2000000, 5000000, 999999999999999};
const List<Seconds> nextFactoryBuildTime          {7200, 28800, 43200, 86400};
const List<Seconds> nextFactoryBuildTimeFirstRound {120,  3600, 43200, 86400};

const List<double> factoryBonusMultiplier {1, 2,  3,  4,  5,  8, 10, 12, 15,   20};
const List<double> factoryUpgradeBills    {3, 6, 10, 15, 20, 25, 30, 40, 50, 9999};
const List<double> clickPowerMultiplier   {1, 2,  3,  4,  5,  8, 10, 12, 15,   20};
const List<double> bossUpgradeBills       {1, 2,  4,  8, 10, 12, 15, 20, 30, 9999};

const List<int> tableCapacity {
     10,  20,  30,  40,  50,  60,  70,  80,  90,  100,
    200, 300, 400, 500, 600, 700, 800, 900, 1000, 2000};
const List<double> nextTableCost {
       500,    2000,    5000,   10000,   20000,   40000,   80000,  150000,  200000,   300000,
    400000,  700000, 1000000, 1500000, 2000000, 2500000, 3200000, 4000000, 5000000, 10000000,
    999999999999};

const List<double> nextWorkerCostDefault {
           50,       200,       600,      1500,      3000,      6000,     10000,     20000,     30000,     50000,
        70000,     90000,    110000,    130000,    150000,    170000,    180000,    200000,    240000,    260000,
       280000,    300000,    320000,    340000,    380000,    420000,    450000,    500000,    600000,    700000,
       800000,    900000,   1000000,   1200000,   1400000,   1600000,   2000000,   2500000,   3000000,   4000000,
      5000000,   6000000,   7000000,   8000000,  10000000,  12000000,  14000000,  20000000,  25000000,  30000000,
     40000000,  55000000,  70000000, 100000000, 100000000, 110000000, 120000000, 130000000, 140000000, 150000000,
    160000000, 170000000, 200000000, 99999999999, 999999999999, 999999999999, 9999999999999, 1e18};
// Cheaper from the fifth to the twelfth, so that the first factories fill up soon.
const List<double> nextWorkerCostFirstRound = listOf(nextWorkerCostDefault.size(), [](int i) {
    // Shifted by four: entry 5 reads the first, 2500 instead of 3000, and entry 12 the eighth,
    // 80000 instead of 90000. Outside of these get() falls back to the default price.
    const List<double> cheaper {2500, 4000, 6000, 10000, 20000, 30000, 50000, 80000};
    return cheaper.get(i - 4, nextWorkerCostDefault[i]);
});

const List<double> workerUpgradeCost {
         300,     1000,     5000,    10000,    20000,    35000,    60000,   100000,   200000,   400000,
    99999999, 99999999, 99999999, 99999999, 99999999, 99999999, 99999999, 99999999, 99999999, 99999999,
    999999999};
const List<double> workerUpgradeCostMultiplier {1, 4, 10, 15, 40, 1, 1};
const List<double> tableUpgradeCostMultiplier  {1, 3,  4,  6,  8, 1, 1};

// clang-format on

const List<double> factoryUpgradeCost = listOf(110, [](int i) {
    // The formula goes on from the ninth number by 1e9 an entry: 2e9 for the tenth, 1.02e11 for
    // the last.
    const List<double> first{1e6, 5e6, 1e7, 3e7, 5e7, 1e8, 3e8, 5e8, 1e9};
    return first.get(i, 1e9 + (i - 9) * 1e9);
});

// Reads the worker price two entries ahead, up to entry 67, so nextWorkerCostDefault must not get
// shorter than that. Entry 2 is 2^1.1 * 1500, about 3215.
const List<double> nextCloneCost = listOf(65, [](int i) {
    if (i == 1) return 1000.0;
    if (i == 45) return 1e9;
    return std::pow(i, 1.1) * nextWorkerCostDefault[i + 2];
});

// Entry 4 is 4 * 1e6, entry 5 jumps to 5 * 1.5e6 = 7.5e6. From 45 on the price stays at 5.4e8.
const List<double> nextRobotPrice = listOf(50, [](int i) {
    return std::min(i, 45) *
           bandValue(
               {{4, 1e6}, {9, 1.5e6}, {14, 2e6}, {19, 3e6}, {29, 5e6}, {34, 6e6}, {39, 1e7}, {50, 1.2e7}}, i);
});

// Each price is built on the rounded one before it.
const List<double> robotUpgradeCost = [] {
    const List<double> first{5e6, 1e7, 2e7, 5e7, 1e8};
    List<double> costs;
    for (int i = 1; i <= 300; i++) {
        double step = bandValue({{19, 2e8},
                                 {24, 3e8},
                                 {31, 5e8},
                                 {39, 1e9},
                                 {49, 2e9},
                                 {54, 5e9},
                                 {59, 1e10},
                                 {64, 5e10},
                                 {69, 1e11},
                                 {79, 5e11},
                                 {89, 1e12},
                                 {300, 2e12}},
                                i);
        // costs[i - 1] is read only after the five fixed prices, so one stands before it. Entry 6
        // is 1e8 + 2e8 = 3e8.
        double raw = first.has(i) ? first[i] : costs[i - 1] + step;
        costs.add(roundPrice(raw, {1e8, 1e5}));
    }
    costs.add(costs[300] * 1000);
    return costs;
}();

const List<double> resetRequirements = listOf(numberOfTrophies, [](int i) { return i * 1e8; });

// Trophy 3 asks for level 60, trophy 100 for 2000, which is maxFactoryLevel.
const List<int> factoryLevelRequired = [] {
    List<int> levels;
    for (int i = 1; i <= numberOfTrophies; i++) levels.add(20 * i);
    return levels;
}();

namespace {

/** From `first` on by five and by two in turn: 1e6, 5e6, 1e7, 5e7 ... */
void addFivesAndTwos(List<double>& targets, double first, double last) {
    // `last` itself still counts, together with its fivefold. Powers of ten of this size are exact
    // in a double, so the comparison can rely on them.
    for (double power = first; power <= last; power *= 10) {
        targets.add(power);
        targets.add(5 * power);
    }
}

List<double> harvestTargets() {
    List<double> targets{1000, 5000, 10000, 20000, 40000, 80000, 100000, 200000};
    for (double target = 300000; target <= 1000000; target += 100000) targets.add(target);
    for (double target = 1500000; target <= 5000000; target += 500000) targets.add(target);
    addFivesAndTwos(targets, 1e7, 1e17);
    targets.add(1e23);
    return targets;
}

List<double> discoveryTargets() {
    List<double> targets{10, 20, 40, 50, 60, 70, 80, 90, 95};
    for (double target = 100; target <= 220; target += 5) targets.add(target);
    return targets;
}

List<double> earningTargets() {
    // Sixteen targets up to 5e13 come first. Then one follows the other with a fifth more, 6e13,
    // 7.2e13, until there are 100.
    List<double> targets;
    addFivesAndTwos(targets, 1e6, 1e13);
    while (targets.size() < 100) targets.add(roundHalfUp(targets[targets.size()] * 1.2));
    return targets;
}

}  // namespace

// The outer position is the task's number, so a list put in between would shift the tasks behind
// it.
const List<List<double>> achievementTargets{
    listOf(2000, [](int i) { return 5.0 * i; }),
    harvestTargets(),
    discoveryTargets(),
    listOf(numberOfTrophies, [](int i) { return double(i); }),
    earningTargets(),
    {1, 5, 10, 20, 30, 45},
    listOf(500, [](int i) { return 5.0 * i; }),
};

double getNextWorkerCost(const Game& game) {
    bool firstRound = trophiesWon(game) == 0;
    const List<double>& costs = firstRound ? nextWorkerCostFirstRound : nextWorkerCostDefault;
    // The index is the number hired: with 5 hired the next costs 2500 before the first trophy,
    // 3000 afterwards. With nobody hired the clamp reads entry 1.
    return costs[std::clamp(game.numberOfWorkers, 1, costs.size())];
}

double getNextCloneCost(const Game& game) {
    // One clone owned and two trophies: 3215 * 3 is about 9646, which is rounded to 10000.
    double price = nextCloneCost[clonesOwned(game) + 1] * (1 + trophiesWon(game));
    return roundPrice(price, {1e8, 1e6, 1e5, 1e4, 1e3, 1e2});
}

double getNextRobotCost(const Game& game) {
    // The price goes by the robot to come, the trophy factor by those owned. With 10 owned and one
    // trophy: 11 * 2e6 * (1 + 2.4) = 7.48e7. The clamp keeps owned + 1 inside the list.
    int owned = std::clamp(robotsOwned(game), 0, nextRobotPrice.size() - 1);
    double perTrophy = bandValue({{9, 1}, {19, 2.4}, {29, 6}, {39, 10}, {50, 15}}, owned);
    double price = nextRobotPrice[owned + 1] * (1 + perTrophy * trophiesWon(game));
    return roundPrice(roundHalfUp(price), {1e8, 1e5});
}
