// Which power-up runs, what it is worth, and how long it lasts. Each factory has one at a time, and its clock
// goes on while the player is elsewhere.
//
// A new one needs its name here, a row of numbers in boosts.cpp, and a row of looks and sounds in
// floor/power_up_effects.cpp; the compiler tells when a row is missing.
#pragma once

#include <algorithm>
#include <iterator>
#include <optional>
#include <type_traits>

#include "game/countdowns.h"
#include "game/game.h"

enum class PowerUp {
    none = 0,
    speed = 1,   // uniforms
    profit = 2,  // the toy on the boss's desk
    music = 3,
    mug = 4,
    rage = 5,
    motivator = 6,
    megaphone = 7,
    end  // isn't one: all others stand before it
};
constexpr int powerUpKinds = static_cast<int>(PowerUp::end) - 1;

/** What it multiplies. One that multiplies nothing taps by itself. */
enum class Boost { nothing, work, coins, taps };

/** Who brings it. What comes in gift boxes, or begins in the shop, is found in mystery boxes, too. */
enum class Bringer { nobody, giftBox, shop, flyer };

struct PowerUpRules {
    PowerUp type;
    Boost boosts;
    int strength;
    int bonus;         // what the last of every twenty levels adds, before the factory has come far
    Seconds duration;  // unless it is tripled
    Seconds longer;    // in the very last of those levels
    Bringer bringer;
    // What begins in the shop
    int staffed = 0;                     // so many fully staffed factories unlock it
    std::optional<Countdown> rest = {};  // until it can begin again
};
const PowerUpRules& rulesOf(PowerUp type);
/** All that he brings. */
List<PowerUp> broughtBy(Bringer bringer);

/** For tables that tell something of each power-up, or of each kind of anything else, whatever their
    order. */
template <class Rows, class Kind>
requires std::is_enum_v<Kind>
constexpr auto rowOf(const Rows& rows, Kind type) {
    return std::find_if(std::begin(rows), std::end(rows),
                        [type](const auto& row) { return row.type == type; });
}
template <class Rows>
constexpr bool tellsOfAll(const Rows& rows) {
    using Kind = decltype(std::begin(rows)->type);
    for (int type = 0; type < static_cast<int>(Kind::end); ++type)
        if (rowOf(rows, static_cast<Kind>(type)) == std::end(rows)) return false;
    return true;
}

PowerUp runningIn(const Factory& factory);
/** In the factory on the floor. Until it is over nothing else begins there, and no way leads out. */
PowerUp runningHere(const Game& game);
inline bool powerUpRuns(const Game& game) {
    return runningHere(game) != PowerUp::none;
}
/** It runs here, and everybody feels it: it isn't paused. */
bool acts(const Game& game, PowerUp type);
/** Also in a factory that isn't on screen. */
bool runsAnywhere(const Game& game, PowerUp type, Seconds now);

/** By how much it multiplies work, coins or taps, when it begins at this level. People who hurry follow the
    boss's taps. */
double powerUpStrength(const Game& game, PowerUp type, int factoryLevel);
/** By how much work, coins or taps are multiplied now. */
double boostHere(const Game& game, Boost what);
/** How many times as fast everybody works. */
inline double workBoost(const Game& game) {
    return boostHere(game, Boost::work);
}

/** What the last levels of every twenty add, once a factory has come far. */
struct LevelBonus {
    int strength = 0;
    Seconds time = 0;
};
LevelBonus levelBonus(PowerUp type, int factoryLevel);

/** How long it lasts, unless it is tripled. */
Seconds powerUpDuration(PowerUp type, int factoryLevel);
/** From its beginning to its end. */
Seconds powerUpTime(const Factory& factory);
/** 0 when it is over. A clock that was set back begins anew. */
Seconds powerUpTimeLeft(Factory& factory, Seconds now);
/** How much of its bar is filled. What could have been tripled, but wasn't, begins at a third. */
double powerUpShare(const Factory& factory, Seconds left);

/** It ends, if it multiplies coins: what lies on the tables is worth as much more as it promised. */
void payProfit(const Game& game, Factory& factory);

/** By what every harvest on screen is multiplied. */
double harvestMultiplier(const Game& game);
