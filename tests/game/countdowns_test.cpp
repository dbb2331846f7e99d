/*
 * Checks how countdowns are written, what hurrying them costs, how long a new one lasts and when
 * none runs. Tests set an end time or call startPeriod, then ask timeLeft. That call also changes
 * the game: it shortens end times that lie too far ahead, clears leftovers and notes a long wait
 * for an event, so the fields are checked after it as well.
 */
#include "game/countdowns.h"

#include <gtest/gtest.h>

#include "game/economy.h"
#include "game/hurry.h"
#include "game/new_game.h"
#include "game/standing.h"

namespace {

constexpr Seconds now = 1'700'000'000;
constexpr Seconds day = 86400;

Game midGame() {
    Game game = newGame();
    openFactories(game, 5);
    game.dailyDrawsLeft = 0;
    game.achievementProgress[Task::trophies] = 1;
    game.achievementProgress[Task::bonusJobs] = 1;
    return game;
}

TEST(CountdownsTest, writesHoursMinutesAndSeconds) {
    // Zero has a single digit for the hours, the other rows at least two. Hours run on past a day:
    // 432000 / 3600 = 120.
    const std::pair<Seconds, const char*> times[] = {
        {0, "0:00:00"}, {1, "00:00:01"}, {3661, "01:01:01"}, {115200, "32:00:00"}, {432000, "120:00:00"}};
    for (const auto& [left, text] : times) EXPECT_EQ(formatCountdown(left), text);
}

TEST(CountdownsTest, hurryingCostsABillForEachPartBegun) {
    const auto factory = [](Seconds left) {
        Game game = midGame();
        game.buildFactoryId = 3;
        game.nextFactoryBuildEndTime = now + left;
        EXPECT_EQ(timeLeft(game, Countdown::nextFactory, now), left);
        return hurryPrice(Countdown::nextFactory, left);
    };
    // Less than a minute is free; from there each 1200 seconds begun cost a bill, so 1201 cost
    // two.
    EXPECT_EQ(factory(59), 0);
    EXPECT_EQ(factory(60), 1);
    EXPECT_EQ(factory(1200), 1);
    EXPECT_EQ(factory(1201), 2);

    // Here a bill covers 3600 seconds. The motivator stops at 6, where 30000 seconds would come to
    // 9.
    EXPECT_EQ(hurryPrice(Countdown::bossRage, 59), 0);
    EXPECT_EQ(hurryPrice(Countdown::bossRage, 3601), 2);
    EXPECT_EQ(hurryPrice(Countdown::bossRage, 43200), 12);
    EXPECT_EQ(hurryPrice(Countdown::motivator, 21600), 6);
    EXPECT_EQ(hurryPrice(Countdown::motivator, 30000), 6);
}

TEST(CountdownsTest, aClockSetBackLengthensNothing) {
    Game game = midGame();
    game.bigGiftCounterEndTime = now + 2 * day;
    EXPECT_EQ(timeLeft(game, Countdown::bigGift, now), day);
    // The shorter time is stored, not only returned, so the countdown goes on from there.
    EXPECT_EQ(game.bigGiftCounterEndTime, now + day);
    game.specialOfferEndTime = now + day;
    EXPECT_EQ(timeLeft(game, Countdown::specialOffer, now), specialOfferDuration);
    EXPECT_EQ(game.specialOfferEndTime, now + specialOfferDuration);

    game.buildFactoryId = 3;  // begun with the clock a year ahead
    game.nextFactoryBuildEndTime = now + 365 * day;
    game.bossRageBuildEndTime = game.motivator.motivatorBuildEndTime = now + 365 * day;
    // The list is indexed from 0, so factory 3 has its time at index 2.
    EXPECT_EQ(timeLeft(game, Countdown::nextFactory, now), nextFactoryBuildTime[2]);
    EXPECT_EQ(timeLeft(game, Countdown::bossRage, now), bossRageBuildTime);
    EXPECT_EQ(timeLeft(game, Countdown::motivator, now), game.motivator.motivatorBuildTime);
}

TEST(CountdownsTest, aNewPeriodIsAsLongAsThePlayerHasCome) {
    struct Case {
        Countdown kind;
        double trophies;
        double jobs;
        int factories;
        Seconds length;
    };
    // Progress picks the length: a first bonus job lifts 1800 to 43200, and a first trophy makes
    // the second factory take 7200 instead of 120.
    const Case cases[] = {
        {Countdown::bigGift, 0, 0, 1, day},       {Countdown::bonusJob, 0, 0, 1, 1800},
        {Countdown::bonusJob, 0, 1, 1, 43200},    {Countdown::nextFactory, 0, 0, 1, 120},
        {Countdown::nextFactory, 0, 0, 3, 43200}, {Countdown::nextFactory, 1, 0, 1, 7200},
        {Countdown::bossRage, 1, 0, 5, 43200},    {Countdown::motivator, 0, 0, 5, 10800},
        {Countdown::motivator, 1, 0, 5, 21600},   {Countdown::specialOffer, 0, 0, 5, 7200},
        {Countdown::gym, 0, 0, 5, day},
    };
    for (const Case& one : cases) {
        Game game = midGame();
        game.achievementProgress[Task::trophies] = one.trophies;
        game.achievementProgress[Task::bonusJobs] = one.jobs;
        openFactories(game, one.factories);
        game.buildFactoryId = one.factories + 1;
        game.gymData.gymStartTime = now;
        game.gymData.state = GymState::active;
        // The gym's day must come out whole although the two clocks are 50 seconds apart.
        game.networkTimeOffset = 50;
        EXPECT_EQ(startPeriod(game, one.kind, now), one.length);
        // Opening more factories after the start must not change the length of a period under way.
        openFactories(game, 5);
        EXPECT_EQ(timeLeft(game, one.kind, now), one.length) << static_cast<int>(one.kind);
    }
}

TEST(CountdownsTest, nothingCountsDownWhereNothingRuns) {
    Game game = midGame();
    // A draw still left means that the big gift has nothing to count down to.
    game.dailyDrawsLeft = 1;
    game.bonusJobAvailableStatus = 1;
    // No factory is being built, so this end time is a leftover; timeLeft sets it to 0, like the
    // negative one below.
    game.nextFactoryBuildEndTime = now + 100;
    game.bossRageBuildEndTime = -5;
    for (const auto kind : {Countdown::bigGift, Countdown::bonusJob, Countdown::nextFactory,
                            Countdown::bossRage, Countdown::specialOffer, Countdown::motivator,
                            Countdown::employeeOfTheDay, Countdown::event, Countdown::gym})
        EXPECT_EQ(timeLeft(game, kind, now), std::nullopt) << static_cast<int>(kind);
    EXPECT_EQ(game.nextFactoryBuildEndTime, 0);
    EXPECT_EQ(game.bossRageBuildEndTime, 0);
}

TEST(CountdownsTest, eventsGoByTheNetworkTime) {
    Game game = midGame();
    game.networkTimeAvailable = true;
    game.networkTimeOffset = 1000;
    game.eventData.eventState = EventState::waiting;
    // The network's time is now + 1000, so exactly three days are left, which isn't a long wait
    // yet. Asked one second earlier, it is.
    game.eventData.localEventStartTime = now + 1000 + 3 * day;
    game.eventData.localEventDuration = 2 * day;
    EXPECT_EQ(timeLeft(game, Countdown::event, now), 3 * day);
    EXPECT_FALSE(game.eventData.longWaitingTime);
    timeLeft(game, Countdown::event, now - 1);
    EXPECT_TRUE(game.eventData.longWaitingTime);
    game.eventData.eventState = EventState::active;
    // Asked at the very moment of its start, the event has its full two days left.
    EXPECT_EQ(timeLeft(game, Countdown::event, now + 3 * day), 2 * day);
    EXPECT_FALSE(game.eventData.longWaitingTime);
    game.networkTimeAvailable = false;
    EXPECT_EQ(timeLeft(game, Countdown::event, now), std::nullopt);
}

}  // namespace
