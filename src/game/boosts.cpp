/*
 * Holds the numbers of each power-up and derives from them its strength, its duration and what is
 * left of it. A factory stores the number of its power-up, the level it counts from, its start
 * time and two factors for its length; the rest is worked out anew at each call. Strength and
 * duration both take their extra from levelBonus, and boostHere turns the result into a plain
 * factor, which is 1 when nothing applies.
 */
#include "game/boosts.h"

#include <algorithm>
#include <cmath>

#include "game/economy.h"
#include "game/work.h"

namespace {

// clang-format off
constexpr PowerUpRules allRules[] {
//                       boosts         strength bonus  duration longer  bringer           staffed, rest
    {PowerUp::none,      Boost::nothing,   1,      0,      0,      0,    Bringer::nobody},
    {PowerUp::speed,     Boost::work,      5,      5,     20,      0,    Bringer::giftBox},
    {PowerUp::profit,    Boost::coins,     5,      5,     20,     10,    Bringer::giftBox},
    {PowerUp::music,     Boost::work,     10,     10,     10,      0,    Bringer::giftBox},
    {PowerUp::mug,       Boost::taps,     10,     10,     10,      0,    Bringer::giftBox},
    {PowerUp::rage,      Boost::taps,    100,     50,     10,      0,    Bringer::shop,    5, Countdown::bossRage},
    {PowerUp::motivator, Boost::nothing,   1,      1,     10,      0,    Bringer::shop,    2, Countdown::motivator},
    {PowerUp::megaphone, Boost::nothing,   1,      1,      5,      0,    Bringer::flyer}};
// clang-format on
static_assert(tellsOfAll(allRules));

// The 13th level of the second twenty. Without this bound, level 13 would already get a bonus,
// since its place within its twenty is high enough.
constexpr int firstBonusLevel = 33;

// By level within its twenty, from the 13th on: tenths of the power-up's strength
constexpr int bonusFrom = 13;
// One entry for each place from 13 to 20; a longer step between upgrades would need more entries.
constexpr int bonusTenths[] = {2, 3, 4, 5, 6, 7, 8, 10};
constexpr int longerFrom = 17;

/** The further a factory has come, the more its bonus counts. */
constexpr struct {
    // The first row that is reached counts, so the tiers must fall from row to row; the last one,
    // 0, catches the rest.
    int tier, factor;
} tiers[] = {{45, 80}, {40, 70}, {35, 60}, {30, 50}, {25, 40}, {20, 30},
             {15, 25}, {10, 15}, {8, 10},  {5, 5},   {3, 2},   {0, 1}};

constexpr double untripled = 1.0 / 3;

}  // namespace

const PowerUpRules& rulesOf(PowerUp type) {
    // The result is used unchecked: the static_assert above makes sure that every type before end
    // has a row.
    return *rowOf(allRules, type);
}

List<PowerUp> broughtBy(Bringer bringer) {
    List<PowerUp> types;
    for (const PowerUpRules& rules : allRules)
        if (rules.bringer == bringer) types.add(rules.type);
    return types;
}

PowerUp runningIn(const Factory& factory) {
    return static_cast<PowerUp>(factory.startedPowerUp);
}

PowerUp runningHere(const Game& game) {
    return runningIn(game.factory[factoryOnFloor(game)]);
}

bool acts(const Game& game, PowerUp type) {
    return !game.powerUpPaused && runningHere(game) == type;
}

bool runsAnywhere(const Game& game, PowerUp type, Seconds now) {
    return std::ranges::any_of(game.factory, [&](const Factory& factory) {
        // A start that lies ahead of the clock counts as not running. Unlike powerUpTimeLeft, this
        // leaves the start time as it is.
        const Seconds since = now - factory.powerUpStartTime;
        return runningIn(factory) == type && since >= 0 && since < powerUpTime(factory);
    });
}

double powerUpStrength(const Game& game, PowerUp type, int factoryLevel) {
    const PowerUpRules& rules = rulesOf(type);
    const double strength = rules.strength + levelBonus(type, factoryLevel).strength;
    return rules.boosts == Boost::work ? strength * tapPower(game) : strength;
}

double boostHere(const Game& game, Boost what) {
    const PowerUp type = runningHere(game);
    if (game.powerUpPaused || rulesOf(type).boosts != what) return 1;
    // The level stored with the power-up decides, not the one that the factory has now.
    return powerUpStrength(game, type, game.factory[factoryOnFloor(game)].powerUpLevel);
}

LevelBonus levelBonus(PowerUp type, int factoryLevel) {
    const int tier = (factoryLevel - 1) / levelsPerStep;
    const int place = (factoryLevel - 1) % levelsPerStep + 1;
    if (factoryLevel < firstBonusLevel || place < bonusFrom) return {};
    const PowerUpRules& rules = rulesOf(type);
    // Adding 5 before dividing by 10 rounds to the nearest whole number. For profit at level 77,
    // tier 3 and place 17 give (5 * 6 + 5) / 10 = 3, doubled by the factor of tier 3 to 6. With
    // its own 5 it multiplies by 11, and it lasts 20 + 10 seconds.
    const int bonus = (rules.bonus * bonusTenths[place - bonusFrom] + 5) / 10;
    const auto* reached = std::find_if(std::begin(tiers), std::end(tiers),
                                       [tier](const auto& row) { return tier >= row.tier; });
    return {.strength = bonus * reached->factor, .time = place >= longerFrom ? rules.longer : 0};
}

Seconds powerUpDuration(PowerUp type, int factoryLevel) {
    return rulesOf(type).duration + levelBonus(type, factoryLevel).time;
}

Seconds powerUpTime(const Factory& factory) {
    return powerUpDuration(runningIn(factory), factory.powerUpLevel) * factory.powerUpDoubler *
           factory.powerUpAdditions;
}

Seconds powerUpTimeLeft(Factory& factory, Seconds now) {
    // Moving a start from the future to now is lasting, hence the factory that isn't const. Only
    // whole seconds are taken off: 3.7 seconds into 20, 17 are left.
    factory.powerUpStartTime = std::min(factory.powerUpStartTime, now);
    return std::max(0.0, powerUpTime(factory) - std::floor(now - factory.powerUpStartTime));
}

// A power-up must be running, for otherwise its time is 0 and can't divide. Half of an untripled
// 20 seconds gives 0.5 / 3, about a sixth of the bar.
double powerUpShare(const Factory& factory, Seconds left) {
    const bool whole = factory.powerUpDoubler > 1 || rulesOf(runningIn(factory)).bringer == Bringer::flyer;
    return left / powerUpTime(factory) * (whole ? 1 : untripled);
}

// The strength must be read before the power-up is cleared. Clearing it keeps a second call, or
// harvestMultiplier, from multiplying the same stacks again.
void payProfit(const Game& game, Factory& factory) {
    const PowerUp type = runningIn(factory);
    if (rulesOf(type).boosts != Boost::coins) return;
    const double times = powerUpStrength(game, type, factory.powerUpLevel);
    for (WorkerStats& slot : factory.workerStats) slot.stackValue *= times;
    factory.startedPowerUp = 0;
}

double harvestMultiplier(const Game& game) {
    const int upgrade = game.factory[factoryOnFloor(game)].factoryUpgradeLevel;
    return factoryBonusMultiplier.get(upgrade, 1) * boostHere(game, Boost::coins);
}
