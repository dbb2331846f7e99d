// Known points of the whole economy, worked out by hand from its curves: what a product brings and takes,
// what a level costs, and what a worker without experience has made after a minute, an hour and thirty days.
#include <gtest/gtest.h>

#include "game/new_game.h"
#include "game/offline.h"

namespace {

struct Point {
    int factory, level, worker, table, upgrade;
    double clicks, value, levelMoney;
    double minute, hour, month;
};

// clang-format off
constexpr Point points[] {
    // factory, level, worker, table, upgrade | clicks, value, coins for the level | a minute, an hour, a month
    {1,    1,  1,  1,  1,     5,      1,                 0,      10,        10,         10},
    {1,    7,  3,  2,  1,    50,     18,             10000,      54,       360,        360},
    {2,   20,  6,  5,  2,   800,   1100,          16000000,       0,     59400,     110000},
    {3,   45, 10, 12,  4,    36,     57,         210588000,    3648,     68400,      68400},
    {4,  321, 20, 16,  7,    35,     99,       92780857340,   33660,    693000,     693000},
    {5,  640, 20, 20, 10,  2000, 187500,    24926775326150,       0, 135000000, 7500000000},
    {5, 2000, 40, 20, 10,  2000, 229500, 16527791568583300, 4590000, 330480000, 9180000000}};
// clang-format on

TEST(EconomyTable, knownPoints) {
    constexpr Seconds left = 1'700'000'000;
    for (const Point& point : points) {
        SCOPED_TRACE("factory " + std::to_string(point.factory) + ", level " + std::to_string(point.level));
        Game game = newGame({});
        game.currentFactory = eventFactoryNumber;  // nobody looks
        Factory& factory = game.factory[point.factory];
        EXPECT_EQ(factory.productClicks[point.level], point.clicks);
        EXPECT_EQ(factory.productValues[point.level], point.value);
        EXPECT_EQ(factory.levelMoneyRequirement[point.level], point.levelMoney);

        factory.factoryLevel = point.level;
        factory.tableLevel = point.table;
        factory.factoryUpgradeLevel = point.upgrade;
        const auto made = [&](Seconds seconds) {
            factory.workerStats[5] = {.workerType = 1, .level = point.worker};
            factory.suspendTime = left;
            return getFactoryStatistics(game, point.factory, left + seconds).money;
        };
        EXPECT_EQ(made(60), point.minute);
        EXPECT_EQ(made(3600), point.hour);
        EXPECT_EQ(made(30 * 86400), point.month);
    }
}

}  // namespace
