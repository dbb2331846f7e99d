/*
 * Checks where earn books an income: ordinary or event coins, the earnings task, and the growth of
 * a factory. A table of cases crosses the kind of income with the place the player is in, and each
 * case starts from a new game.
 */
#include "game/purse.h"

#include <gmock/gmock.h>

#include "game/new_game.h"

namespace {

enum Place { here, inTheEvent, waitsForUpgrade, inTheGym };

TEST(Purse, EachIncomeCountsForItsOwn) {
    constexpr int other = 2;
    struct Case {
        Income income;
        Place place;
        double coins, eventCoins, task, growth, growthOfOther;
    };
    // A harvest goes into the purse of the place and lets its factory grow, unless that waits for
    // an upgrade. Income from an absence is paid in ordinary coins even during the event, and it
    // counts for the factory passed to earn.
    constexpr Case cases[] = {{Income::harvest, here, 9, 0, 9, 9, 0},
                              {Income::harvest, inTheEvent, 0, 9, 9, 9, 0},
                              {Income::harvest, waitsForUpgrade, 9, 0, 9, 0, 0},
                              {Income::harvest, inTheGym, 9, 0, 9, 0, 0},
                              {Income::silentHarvest, inTheEvent, 0, 9, 9, 0, 0},
                              {Income::absence, inTheEvent, 9, 0, 0, 0, 9},
                              {Income::absence, waitsForUpgrade, 9, 0, 0, 0, 9},
                              {Income::piggyBank, here, 9, 0, 9, 0, 0},
                              {Income::coinRain, here, 9, 0, 0, 0, 0}};
    for (const Case& c : cases) {
        Game game = newGame();
        const int factory = c.place == inTheEvent ? eventFactoryNumber : 1;
        game.currentFactory = c.place == inTheGym ? gymNumber : factory;
        // The flag is set on every factory, so the absence case also shows that the other factory
        // grows in spite of its own flag.
        for (Factory& each : game.factory) each.upgradeRequired = c.place == waitsForUpgrade;
        earn(game, c.income, 9, other);
        // All five sums are compared at once, so coins booked in a wrong place fail as well as
        // missing ones.
        EXPECT_THAT(
            (std::array{game.money, game.money2, game.achievementProgress[Task::earnings],
                        game.factory[factory].totalMoneyEarned, game.factory[other].totalMoneyEarned}),
            testing::ElementsAre(c.coins, c.eventCoins, c.task, c.growth, c.growthOfOther))
            << static_cast<int>(c.income) << " at " << c.place;
    }
}

}  // namespace
