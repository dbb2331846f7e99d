/*
 * Checks how prices depend on the current factory, the trophies and the factories already open,
 * and how the event keeps a price list and purse of its own. Most expectations compare two prices
 * from the same game, so the base price itself may change.
 */
#include "game/prices.h"

#include <gmock/gmock.h>

#include "game/new_game.h"
#include "game/standing.h"

namespace {

TEST(PricesTest, growFromFactoryToFactory) {
    Game game = newGame();
    const double lesson = workerUpgradePrice(game, 3);
    const double levels = levelsPrice(game);
    game.currentFactory = 3;
    EXPECT_EQ(workerUpgradePrice(game, 3), 10 * lesson);
    EXPECT_EQ(levelsPrice(game), 3 * levels);
}

TEST(PricesTest, aSecondFactoryCostsMoreInLaterRounds) {
    Game game = newGame();
    EXPECT_EQ(newFactoryPrice(game), 100000);
    game.achievementProgress[Task::trophies] = 1;
    EXPECT_EQ(newFactoryPrice(game), 400000);
    openFactories(game, 2);
    EXPECT_EQ(newFactoryPrice(game), 1000000);
    EXPECT_EQ(robotShopPrice(game), 250000000);
}

TEST(PricesTest, theEventCountsItsOwnPeopleInItsOwnCoins) {
    Game game = newGame();
    game.currentFactory = eventFactoryNumber;
    game.money = 5;
    game.money2 = 7;
    EXPECT_EQ(coinsHere(game), 7);

    Factory& event = game.factory[eventFactoryNumber];
    event.hireCosts = {10, 20, 30, 40};
    game.eventData.robotCost = {100, 200, 300, 400};
    // The comparison turns into worker 1 at the first three tables and 0, nobody, at the others.
    for (int i = 1; i <= tablesPerFactory; ++i) event.workerStats[i] = {.workerType = i <= 3};
    event.workerStats[2].robotType = eventFactorySet;
    // Three people are placed, so the fourth price is due. One of them is a robot, so the next
    // robot costs the second price, unless the call names its number.
    EXPECT_EQ(hirePrice(game), 40);
    EXPECT_EQ(clonePrice(game), 40);
    EXPECT_EQ(robotPrice(game), 200);
    EXPECT_EQ(robotPrice(game, 3), 300);

    const double regular = robotUpgradePrice(game, 0);  // preset 1 asks 1.1 times as much
    game.currentFactory = 1;
    // Half a coin of tolerance leaves room for rounding.
    EXPECT_NEAR(regular, 1.1 * robotUpgradePrice(game, 0), 0.5);
}

}  // namespace
