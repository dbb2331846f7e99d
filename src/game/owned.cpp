#include "game/owned.h"

#include <algorithm>

#include "game/economy.h"
#include "game/game.h"

namespace {

constexpr double lastSingle = 7;
constexpr double ludicrous = 10;
constexpr double step = 5;
constexpr int fastestClicker = 3;

}  // namespace

double nextTools(double multiplier) {
    if (multiplier < lastSingle) return multiplier + 1;
    if (multiplier < ludicrous) return ludicrous;
    return std::min<double>(multiplier + step, maxToolLevel);
}

void gainTools(Game& game) {
    game.goldToolsMultiplier = nextTools(game.goldToolsMultiplier);
}

void gainAutoClicker(Game& game) {
    game.autoClickerLevel = std::min(game.autoClickerLevel + 1, fastestClicker);
}
