/*
 * These tests check what flies through the picture and what is in it. Chances are measured by
 * drawing many times after a fixed seed and comparing the shares with percentages, within a
 * tolerance. Every test gets its own game from the fixture, but inside a test the changes add up,
 * so the order of its steps matters.
 */
#include "game/flyers.h"

#include <gtest/gtest.h>

#include <cmath>
#include <map>

#include "device/profile.h"
#include "game/calendar.h"
#include "game/economy.h"
#include "game/new_game.h"
#include "game/numbers.h"
#include "game/standing.h"

namespace {

constexpr Seconds now = 1'700'000'000;
// With 20,000 draws a share near 60 percent strays by about 0.35 points (one standard deviation),
// so a tolerance of 1.5 leaves more than four of them.
constexpr int many = 20000;

class FlyersTest : public testing::Test {
  protected:
    // The members are built before this body runs, so the seed governs the draws of the tests and
    // not those of newGame().
    FlyersTest() {
        seedRandom(1);
        game.startTime = now - 1e6;
        game.factory[1].factoryLevel = 10;
    }
    /** How many of a hundred */
    std::map<Flyer, double> draw() {
        // Reading a flyer that never came adds it with 0, which is why the tests can ask for any
        // of them.
        std::map<Flyer, double> share;
        for (int i = 0; i < many; ++i) share[drawFlyer(game, now)] += 100.0 / many;
        return share;
    }

    // The profile has to stand before the game, whose initializer uses it.
    device::Profile profile;
    Game game = newGame(profile);
};

TEST_F(FlyersTest, WhoHasFewBillsSeesMoreOfThem) {
    // The three shares of a row add up to 100. The tenth bill halves the share of bills from 12.5
    // to 6.25, and with nine bills the time played counts too: 15 after 40 hours, 12.5 after a
    // minute.
    const struct {
        double bills;
        Seconds playsFor;
        double gifts, billShare, bags;
    } cases[] = {{0, 1e6, 62.5, 12.5, 25},
                 {9, 40 * 3600, 65, 15, 20},
                 {9, 60, 62.5, 12.5, 25},
                 {10, 1e6, 62.5, 6.25, 31.25},
                 {20, 1e6, 80, 5, 15}};
    for (const auto& row : cases) {
        game.bills = row.bills;
        game.startTime = now - row.playsFor;
        auto share = draw();
        EXPECT_NEAR(share[Flyer::giftBox], row.gifts, 1.5) << row.bills;
        EXPECT_NEAR(share[Flyer::bill], row.billShare, 1.5) << row.bills;
        EXPECT_NEAR(share[Flyer::cashBag], row.bags, 1.5) << row.bills;
    }
    game.flyingBillsAvailableToday = 0;
    // Something ruled out must not come even once, so this is compared exactly.
    EXPECT_EQ(draw()[Flyer::bill], 0);
    game.factory[1].factoryLevel = 21;
    EXPECT_EQ(draw()[Flyer::cashBag], 0);
}

TEST_F(FlyersTest, SpecialOnesComeToThoseWhoKnowTheGame) {
    game.megaphoneOwned = true;
    auto share = draw();
    EXPECT_EQ(share[Flyer::duck] + share[Flyer::productBox] + share[Flyer::megaphone], 0);

    openFactories(game, 4);
    share = draw();
    // Two parts of 22 are about 9.1 percent and one part is about 4.5, so a tolerance of 1 still
    // tells them apart.
    EXPECT_NEAR(share[Flyer::duck], 100 * 2 / 22.0, 1);
    EXPECT_NEAR(share[Flyer::megaphone], 100 * 2 / 22.0, 1);
    EXPECT_EQ(share[Flyer::productBox], 0);

    game.achievementProgress[Task::trophies] = 1;
    EXPECT_NEAR(draw()[Flyer::productBox], 100 / 22.0, 1);
    // A product box has now come today, and no ducks are left for the day, so neither may be drawn
    // again.
    game.lastProductBoxDay = dayOfMonth(now);
    game.dailyDucksLeft = 0;
    share = draw();
    EXPECT_EQ(share[Flyer::productBox] + share[Flyer::duck], 0);
}

TEST_F(FlyersTest, ACashBagPaysAPartOfTheWay) {
    // The last number shrinks the bag. For a step of 1000 coins and 0.4, a bag has to hold between
    // 40 and 61 coins, the bounds being widened a little for rounding.
    const struct {
        int factory, level;
        double less;
    } cases[] = {{1, 10, 1}, {1, 33, 0.8}, {1, 40, 0.4}, {3, 39, 0.42}, {1, 1999, 0.42}};
    for (const auto& [factory, level, less] : cases) {
        game.currentFactory = factory;
        game.factory[factory].factoryLevel = level;
        const auto& needed = game.factory[factory].levelMoneyRequirement;
        const double step = needed[level + 1] - needed[level];
        for (int i = 0; i < 100; ++i) {
            const double coins = drawCashBag(game);
            EXPECT_GE(coins, std::floor(0.1 * step * less)) << level;
            EXPECT_LE(coins, std::ceil(0.15 * step * less) + 1) << level;
        }
    }
}

TEST_F(FlyersTest, ACashBagNeverTakesAnythingAway) {
    game.currentFactory = eventFactoryNumber;
    Factory& event = game.factory[eventFactoryNumber];
    event.levelMoneyRequirement = levelRequirements(eventFactoryNumber);
    for (int level = 1; level <= maxFactoryLevel; ++level) {
        event.factoryLevel = level;
        ASSERT_GT(drawCashBag(game), 0) << level;
    }
    // Behind the last level of all the table tells something that nobody can reach.
    game.currentFactory = 1;
    Factory& first = game.factory[1];
    first.factoryLevel = maxFactoryLevel;
    EXPECT_LT(drawCashBag(game), first.levelMoneyRequirement[maxFactoryLevel]);
}

TEST_F(FlyersTest, PresentsHoldWhatTheyMay) {
    std::map<PowerUp, double> gifts, prizes;
    // This has to come before the loop: the first box has a fixed content and would otherwise be
    // counted among the random ones.
    EXPECT_EQ(openMysteryBox(game, PowerUp::mug), PowerUp::rage);  // the first one
    for (int i = 0; i < many; ++i) {
        gifts[drawGift()] += 100.0 / many;
        prizes[openMysteryBox(game, PowerUp::mug)] += 100.0 / many;
    }
    for (const PowerUp each : {PowerUp::speed, PowerUp::profit, PowerUp::music, PowerUp::mug})
        EXPECT_NEAR(gifts[each], 25, 1.5);
    // The checks above only look up these four, so a fifth kind in the map must have been drawn.
    EXPECT_EQ(gifts.size(), 4);
    // The box is shared out in sevenths: four for the mug that is passed in, one for each of the
    // other three outcomes.
    EXPECT_NEAR(prizes[PowerUp::mug], 400 / 7.0, 1.5);
    for (const PowerUp each : {PowerUp::rage, PowerUp::motivator, PowerUp::none})
        EXPECT_NEAR(prizes[each], 100 / 7.0, 1.5);
    EXPECT_EQ(prizes.size(), 4);
}

TEST_F(FlyersTest, TwoGiftBoxesInARowDiffer) {
    Factory& factory = game.factory[1];
    EXPECT_EQ(openGiftBox(factory, PowerUp::mug), PowerUp::mug);
    // Only the box just before counts, so the mug may return in the third one. Each factory
    // remembers its own: the second still gives a mug although the first has just given one.
    EXPECT_EQ(openGiftBox(factory, PowerUp::mug), PowerUp::speed);
    EXPECT_EQ(openGiftBox(factory, PowerUp::mug), PowerUp::mug);
    EXPECT_EQ(openGiftBox(game.factory[2], PowerUp::mug), PowerUp::mug);
}

}  // namespace
