/*
 * Checks when mishaps begin, which kind is drawn, where they may happen and how they end.
 * drawMishap() both ends a mishap whose factory no longer qualifies and, if enough time has
 * passed, may start another. The fixture has five open factories, a worker at every table and a
 * last mishap just long enough ago, so a test needs to spoil only what it is about. Resignations
 * go further through resignationDue() and resign().
 */
#include "game/mishaps.h"

#include <gtest/gtest.h>

#include <map>

#include "device/profile.h"
#include "game/economy.h"
#include "game/new_game.h"
#include "game/numbers.h"
#include "game/standing.h"

namespace {

// A fixed moment, so that no result depends on the clock.
constexpr Seconds now = 1'700'000'000;
using Kind = Incident::Kind;

class MishapsTest : public testing::Test {
  protected:
    MishapsTest() {
        seedRandom(1);
        openFactories(game, 5);
        game.lastIncidentStartTime = now - incidentOccurenceFrequency - 1;
        for (int factory = 1; factory <= factoriesPerRound; ++factory)
            for (WorkerStats& slot : game.factory[factory].workerStats) slot = {.workerType = 7};
    }
    // The kind that is active, or 0 if there is none. With several at once it tells only the first
    // in this list.
    int started() const {
        for (const int kind : {Kind::bubbleWrap, Kind::iceBlock, Kind::resignation})
            if (game.incidents[kind].activeFactory != 0) return kind;
        return 0;
    }
    /** How many of a hundred */
    std::map<int, double> draw() {
        std::map<int, double> share;
        const Game before = game;
        // Every draw starts from the same game, or the first mishap would keep the others from
        // starting. 2000 draws at 0.05 make 100.
        for (int i = 0; i < 2000; ++i) {
            game = before;
            drawMishap(game, now);
            share[started()] += 0.05;
        }
        game = before;
        return share;
    }

    device::Profile profile;
    Game game = newGame(profile);
};

TEST_F(MishapsTest, HalfOfThemAreResignations) {
    auto share = draw();
    EXPECT_NEAR(share[Kind::bubbleWrap], 25, 4);
    EXPECT_NEAR(share[Kind::resignation], 50, 4);

    game.incidents[Kind::resignation].envelopesLeftThisRound = 0;
    EXPECT_EQ(draw()[Kind::resignation], 0);
    game.incidents[Kind::resignation].envelopesLeftThisRound = 5;
    // Four factories are too few without a trophy. With one, a single factory is enough, as a
    // later test shows.
    openFactories(game, 4);  // in the first round
    EXPECT_EQ(draw()[Kind::resignation], 0);
}

TEST_F(MishapsTest, SixtyHoursLieBetweenThem) {
    // The full time to the second is still too early; it takes one second more.
    game.lastIncidentStartTime = now - incidentOccurenceFrequency;
    drawMishap(game, now);
    EXPECT_EQ(started(), 0);
    // 0 means that there was no mishap yet. The first call only starts the clock, and the wait
    // counts from there.
    game.lastIncidentStartTime = 0;
    drawMishap(game, now);
    EXPECT_EQ(started(), 0);
    EXPECT_EQ(game.lastIncidentStartTime, now);
    drawMishap(game, now + incidentOccurenceFrequency + 1);
    EXPECT_NE(started(), 0);
    EXPECT_EQ(game.lastIncidentStartTime, now + incidentOccurenceFrequency + 1);
}

TEST_F(MishapsTest, NothingHappensWhereATableIsEmptyOrAJobRuns) {
    openFactories(game, 1);
    game.achievementProgress[Task::trophies] = 1;
    // The job keeps the bubble wrap away but not the resignation.
    game.bonusJobFactory = 1;
    EXPECT_EQ(draw()[Kind::bubbleWrap], 0);
    EXPECT_NEAR(draw()[Kind::resignation], 50, 4);
    game.factory[1].workerStats[9] = {};
    drawMishap(game, now);
    EXPECT_EQ(started(), 0);
}

TEST_F(MishapsTest, OnlyWhatDoesNotRunCanHappen) {
    game.incidents[Kind::bubbleWrap].activeFactory = 1;
    game.incidents[Kind::iceBlock].activeFactory = 2;
    // A draw may start nothing, so it gets several tries.
    for (int i = 0; i < 50 && game.incidents[Kind::resignation].activeFactory == 0; ++i)
        drawMishap(game, now);
    EXPECT_GT(game.incidents[Kind::resignation].activeFactory, 2);
    const Game all = game;
    // With every kind running nothing can start, and the time of the last one must not move
    // either.
    drawMishap(game, now + 1e7);
    EXPECT_EQ(game.lastIncidentStartTime, all.lastIncidentStartTime);
}

TEST_F(MishapsTest, WhatLosesItsFactoryBeginsWholeTheNextTime) {
    // No time has passed, so no new mishap can hide that the old one has ended.
    game.lastIncidentStartTime = now;
    Incident& wrap = game.incidents[Kind::bubbleWrap];
    wrap.activeFactory = 2;
    wrap.incidentStatus[1] = 0;
    game.factory[2].workerStats[5] = {};
    drawMishap(game, now);
    EXPECT_EQ(wrap.activeFactory, 0);
    EXPECT_EQ(wrap.incidentStatus[1], 11);
}

TEST_F(MishapsTest, WhoResignsLeavesAnEmptyTable) {
    game.incidents[Kind::resignation].activeFactory = 3;
    // Five ready at every table make the resignation due, and the answer is the number of its
    // factory.
    for (WorkerStats& slot : game.factory[3].workerStats) slot.readyCount = 5;
    ASSERT_EQ(resignationDue(game), 3);
    resign(game);
    int gone = 0;
    for (int table = 1; table <= tablesPerFactory; ++table) {
        const WorkerStats& slot = game.factory[3].workerStats[table];
        if (slot.workerType != 0) continue;
        ++gone;
        EXPECT_FALSE(employed(slot));
        EXPECT_EQ(slot.readyCount, 0);
        EXPECT_EQ(game.incidents[Kind::resignation].incidentStatus[table], 7);
    }
    EXPECT_EQ(gone, 1);
    EXPECT_EQ(resignationDue(game), 0);
}

// With nobody who could go, the resignation ends and no table is emptied. The second pass clears
// the robots again, so the employee of the day is tested by himself.
TEST_F(MishapsTest, RobotsAndTheEmployeeOfTheDayStay) {
    for (const bool robots : {true, false}) {
        game.incidents[Kind::resignation].activeFactory = 3;
        for (WorkerStats& slot : game.factory[3].workerStats) {
            slot.robotType = robots ? 3 : 0;
            slot.isEOTD = !robots;
        }
        resign(game);
        EXPECT_EQ(game.incidents[Kind::resignation].activeFactory, 0);
        EXPECT_EQ(game.factory[3].workerStats.find(WorkerStats{}), 0);
    }
}

}  // namespace
