/*
 * Draws a great many daily gifts and compares the share of each number of bills, and of the medal,
 * with the expected odds. Both tests start from a new game with a given number of open factories.
 * The medal test goes on changing one game, so its expectations build on what the lines before
 * them have set.
 */
#include "game/daily_draw.h"

#include <gtest/gtest.h>

#include <map>

#include "device/profile.h"
#include "game/new_game.h"
#include "game/numbers.h"
#include "game/standing.h"

namespace {

// With this many draws a share near one half strays by about 0.0016 (one standard deviation), so
// the tolerance of 0.01 leaves roughly six deviations of room.
constexpr int draws = 100000;

struct Odds {
    std::map<int, double> bills;
    double medal = 0;
};

Odds drawMany(const Game& game) {
    Odds odds;
    for (int i = 0; i < draws; ++i) {
        const Gift gift = drawGift(game);
        odds.bills[gift.bills] += 1.0 / draws;
        odds.medal += gift.medal ? 1.0 / draws : 0;
    }
    return odds;
}

Game gameWith(int factories) {
    Game game = newGame(device::Profile{});
    openFactories(game, factories);
    return game;
}

TEST(DailyDraw, HoldsWhatItPromises) {
    // Small: 2 bills twice as often as 3. One draw in five is big, from the second factory on.
    const struct {
        int factories;
        // With two factories, four draws in five are small: 4/5 * 2/3 = 8/15 for 2 bills and 4/15
        // for 3. The big fifth is split evenly over 3, 4 and 5 bills, 1/15 each. From the fourth
        // factory on it is split over 4 and 5 only, 1/10 each.
        std::map<int, double> bills;
    } cases[] = {
        {1, {{2, 2. / 3}, {3, 1. / 3}}},
        {2, {{2, 8. / 15}, {3, 4. / 15 + 1. / 15}, {4, 1. / 15}, {5, 1. / 15}}},
        {3, {{2, 8. / 15}, {3, 4. / 15 + 1. / 15}, {4, 1. / 15}, {5, 1. / 15}}},
        {4, {{2, 8. / 15}, {3, 4. / 15}, {4, 1. / 10}, {5, 1. / 10}}},
        {5, {{2, 8. / 15}, {3, 4. / 15}, {4, 1. / 10}, {5, 1. / 10}}},
    };
    for (const auto& [factories, bills] : cases) {
        const Odds odds = drawMany(gameWith(factories));
        // Equal sizes rule out a number of bills that isn't listed, which the loop below wouldn't
        // notice.
        ASSERT_EQ(odds.bills.size(), bills.size()) << factories;
        for (const auto& [count, share] : bills)
            EXPECT_NEAR(odds.bills.at(count), share, 0.01) << factories << count;
    }
}

TEST(DailyDraw, MedalsAreForWhoCanGiveThemAway) {
    Game game = gameWith(2);
    EXPECT_NEAR(drawMany(game).medal, 0.5, 0.01);
    // The lucky leaf turns the even chance into certainty, so a single draw is enough to check it.
    game.luckyLeafOwned = true;
    EXPECT_TRUE(drawGift(game).medal);
    game.medalAvailable = true;
    EXPECT_EQ(drawMany(game).medal, 0);
    game.medalAvailable = false;
    // The only worker of a new game sits in this slot. Once he wears a medal there is nobody left
    // to give one to, and even the leaf brings none.
    game.factory[1].workerStats[5].medal = true;
    EXPECT_EQ(drawMany(game).medal, 0);

    // A worker in the event factory counts only while the network time is known and the event is
    // active, so he changes nothing until both are set below.
    game.factory[eventFactoryNumber].workerStats[1].workerType = 1;
    EXPECT_EQ(drawMany(game).medal, 0);
    game.networkTimeAvailable = true;
    game.eventData.eventState = EventState::active;
    EXPECT_TRUE(drawGift(game).medal);

    Game beginner = gameWith(1);
    EXPECT_EQ(drawMany(beginner).medal, 0);
    beginner.luckyLeafOwned = true;
    EXPECT_TRUE(drawGift(beginner).medal);
}

}  // namespace
