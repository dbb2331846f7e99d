/*
 * Moves a factory's level along with the coins in totalMoneyEarned. Once raiseLevel has set
 * upgradeRequired it answers 0, until beginNextLevels clears the flag.
 */
#include "game/growth.h"

#include <algorithm>

#include "game/economy.h"
#include "game/level_bar.h"
#include "game/offline.h"
#include "game/orders.h"

namespace {

/** The last level before the next upgrade. */
int endOfLevels(int level) {
    return ((level - 1) / levelsPerStep + 1) * levelsPerStep;
}

}  // namespace

int raiseLevel(Game& game, int factory, bool throughEnds) {
    Factory& record = game.factory[factory];
    const List<double>& required = record.levelMoneyRequirement;
    const int before = record.factoryLevel;
    if (record.upgradeRequired || before >= maxFactoryLevel) return 0;
    int earned = before;
    while (required.has(earned + 1) && required[earned + 1] <= record.totalMoneyEarned) ++earned;

    const int end =
        throughEnds ? std::max(levelCap(game, factory), endOfLevels(before)) : endOfLevels(before);
    // Reaching the end doesn't stop the factory yet, only coins for a level past it do. From level
    // 18 with coins for 23 it stands at 20, waits, and 5 is answered.
    record.upgradeRequired = earned > end;
    record.factoryLevel = std::min({earned, end, maxFactoryLevel});
    return earned - before;
}

void beginNextLevels(Game& game, int factory, Seconds now) {
    Factory& record = game.factory[factory];
    ++record.factoryLevel;
    // Set back to what the new level needs, so that coins earned beyond it don't lift the factory
    // further.
    record.totalMoneyEarned = record.levelMoneyRequirement.get(record.factoryLevel, record.totalMoneyEarned);
    record.upgradeRequired = false;
    if (bonusJobIn(game, factory)) return;  // it goes on with what is there
    record.currentProductId = productAtLevel(record.factoryLevel);
    for (WorkerStats& slot : record.workerStats) emptyTable(slot);
    stampFactory(game, factory, now);
}
