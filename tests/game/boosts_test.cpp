/*
 * Checks the extra strength and time that a power-up's level gives, and how long a started one
 * runs. The second test moves the clock forwards and back on the same factory, so the order of its
 * calls matters.
 */
#include "game/boosts.h"

#include <gtest/gtest.h>

#include "game/new_game.h"

namespace {

TEST(BoostsTest, theLastLevelsOfEveryTwentyGiveMore) {
    const struct {
        PowerUp type;
        int level, strength;
        Seconds time;
    } cases[] = {
        {PowerUp::speed, 20, 0, 0},     {PowerUp::speed, 32, 0, 0},     {PowerUp::speed, 33, 1, 0},
        {PowerUp::speed, 52, 0, 0},     {PowerUp::speed, 53, 1, 0},     {PowerUp::speed, 60, 5, 0},
        {PowerUp::profit, 60, 5, 10},   {PowerUp::profit, 56, 3, 0},    {PowerUp::profit, 57, 3, 10},
        {PowerUp::speed, 61, 0, 0},     {PowerUp::speed, 80, 10, 0},    {PowerUp::speed, 100, 10, 0},
        {PowerUp::speed, 200, 50, 0},   {PowerUp::speed, 1000, 400, 0}, {PowerUp::rage, 1000, 4000, 0},
        {PowerUp::music, 38, 7, 0},     {PowerUp::motivator, 35, 0, 0}, {PowerUp::motivator, 36, 1, 0},
        {PowerUp::rage, 2000, 4000, 0}, {PowerUp::none, 60, 0, 0},
    };
    // Speed gets nothing at 52, its first point at 53 and 5 at 60, then nothing again at 61: the
    // last eight levels of a twenty count. The motivator waits until 36, and rage gets no more at
    // 2000 than at 1000.
    for (const auto& test : cases) {
        const LevelBonus bonus = levelBonus(test.type, test.level);
        EXPECT_EQ(bonus.strength, test.strength) << test.level;
        EXPECT_EQ(bonus.time, test.time) << test.level;
    }
}

TEST(BoostsTest, lastsAsLongAsItWasPaidFor) {
    const struct {
        PowerUp type;
        int level;
        double doubler, additions;
        Seconds time;
        double bar;  // at its beginning
    } cases[] = {
        {PowerUp::speed, 10, 1, 1, 20, 1.0 / 3}, {PowerUp::speed, 10, 3, 1, 60, 1},
        {PowerUp::speed, 10, 3, 2, 120, 1},      {PowerUp::profit, 40, 3, 2, 180, 1},
        {PowerUp::megaphone, 10, 1, 1, 5, 1},    {PowerUp::rage, 10, 3, 1, 30, 1},
    };
    for (const auto& test : cases) {
        Factory factory;
        factory.powerUpLevel = test.level;
        factory.startedPowerUp = static_cast<int>(test.type);
        factory.powerUpDoubler = test.doubler;
        factory.powerUpAdditions = test.additions;
        factory.powerUpStartTime = 1000;
        // A base time is multiplied by doubler and additions: 20 seconds of speed by 3 and 2 make
        // 120. With a doubler of 1 the bar starts at 20 of 60.
        EXPECT_EQ(powerUpTimeLeft(factory, 1000), test.time);
        EXPECT_DOUBLE_EQ(powerUpShare(factory, test.time), test.bar);
        EXPECT_EQ(powerUpTimeLeft(factory, 1004), test.time - 4);
        EXPECT_EQ(powerUpTimeLeft(factory, 2000), 0);
        EXPECT_EQ(powerUpTimeLeft(factory, 10), test.time);  // the clock was set back
        // The call at 10 moved the start to 10; otherwise the full time would still be left here.
        EXPECT_EQ(powerUpTimeLeft(factory, 12), test.time - 2);
    }
}

}  // namespace
