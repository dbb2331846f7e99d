#include "game/boosts.h"

#include <algorithm>
#include <cmath>

#include "game/economy.h"
#include "game/work.h"

namespace {

constexpr int firstBonusLevel = 33;

// By level within its twenty, from the 13th on: tenths of the power-up's strength
constexpr int bonusFrom = 13;
constexpr int bonusTenths[] = {2, 3, 4, 5, 6, 7, 8, 10};
constexpr int longerFrom = 17;  // the desk toy also lasts longer
constexpr Seconds longer = 10;

/** The further a factory has come, the more its bonus counts. */
constexpr struct {
    int tier, factor;
} tiers[] = {{45, 80}, {40, 70}, {35, 60}, {30, 50}, {25, 40}, {20, 30},
             {15, 25}, {10, 15}, {8, 10},  {5, 5},   {3, 2},   {0, 1}};

constexpr double untripled = 1.0 / 3;

const PowerUpType& typeOf(PowerUp type) {
    return powerUpTypes[static_cast<int>(type)];
}

}  // namespace

PowerUp runningIn(const Factory& factory) {
    return static_cast<PowerUp>(factory.startedPowerUp);
}

PowerUp runningHere(const Game& game) {
    return runningIn(game.factory[factoryOnFloor(game)]);
}

bool acts(const Game& game, PowerUp type) {
    return !game.powerUpPaused && runningHere(game) == type;
}

double powerUpStrength(const Game& game, PowerUp type, int factoryLevel) {
    const double strength = typeOf(type).multiplier + levelBonus(type, factoryLevel).strength;
    const bool hurry = type == PowerUp::speed || type == PowerUp::music;
    return hurry ? strength * tapPower(game) : strength;
}

double strengthHere(const Game& game, PowerUp type) {
    if (!acts(game, type)) return 1;
    return powerUpStrength(game, type, game.factory[factoryOnFloor(game)].powerUpLevel);
}

double workBoost(const Game& game) {
    return strengthHere(game, PowerUp::speed) * strengthHere(game, PowerUp::music);
}

LevelBonus levelBonus(PowerUp type, int factoryLevel) {
    const int tier = (factoryLevel - 1) / levelsPerStep;
    const int place = (factoryLevel - 1) % levelsPerStep + 1;
    if (type == PowerUp::none || factoryLevel < firstBonusLevel || place < bonusFrom) return {};
    const int bonus = (typeOf(type).bonus * bonusTenths[place - bonusFrom] + 5) / 10;
    const auto* reached = std::find_if(std::begin(tiers), std::end(tiers),
                                       [tier](const auto& row) { return tier >= row.tier; });
    return {.strength = bonus * reached->factor,
            .time = type == PowerUp::profit && place >= longerFrom ? longer : 0};
}

Seconds powerUpDuration(PowerUp type, int factoryLevel) {
    return typeOf(type).duration + levelBonus(type, factoryLevel).time;
}

Seconds powerUpTime(const Factory& factory) {
    const PowerUp type = runningIn(factory);
    if (type == PowerUp::none) return 0;
    return powerUpDuration(type, factory.powerUpLevel) * factory.powerUpDoubler * factory.powerUpAdditions;
}

Seconds powerUpTimeLeft(Factory& factory, Seconds now) {
    factory.powerUpStartTime = std::min(factory.powerUpStartTime, now);
    return std::max(0.0, powerUpTime(factory) - std::floor(now - factory.powerUpStartTime));
}

double powerUpShare(const Factory& factory, Seconds left) {
    const bool whole = factory.powerUpDoubler > 1 || runningIn(factory) == PowerUp::megaphone;
    return left / powerUpTime(factory) * (whole ? 1 : untripled);
}

double harvestMultiplier(const Game& game) {
    const int upgrade = game.factory[factoryOnFloor(game)].factoryUpgradeLevel;
    return factoryBonusMultiplier.get(upgrade, 1) * strengthHere(game, PowerUp::profit);
}
