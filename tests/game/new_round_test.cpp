/*
 * Checks what resetUniverse() takes from a game and what it leaves. The widest test saves a full
 * game before and after and compares the two records key by key; the others look at single rules,
 * such as awards, the event's belongings, the employee of the day and the looks of the factories.
 * awardWorkers() and chooseFactorySets() are also called by themselves. The result of
 * resetUniverse() tells whether a new round was begun.
 */
#include "game/new_round.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>

#include "busy_game.h"
#include "game/boosts.h"
#include "game/countdowns.h"
#include "game/economy.h"
#include "game/owned.h"
#include "game/record.h"
#include "game/standing.h"

namespace {

using nlohmann::json;

// Takes a copy, so saving can't alter the game that is being compared.
json saved(Game game) {
    return json::parse(writeRecord(game, someDay));
}

/** All that a new round may touch, by its key in the saved game. Whatever isn't named here stays. */
const std::set<std::string> changed{"m2",  "b6",          // coins go, ten bills come
                                    "a1",  "a2",   "tb",  // a trophy more; robots are counted anew
                                    "w5",                 // awards
                                    "f",   "c",    "cf",  // factories and their looks
                                    "bu",  "ne",          // the one that was being built
                                    "nu",  "nuc",  "w1",  "w2",  "w4",  // who works, who asks for work
                                    "ma",  "ro",   "grm",               // medal, robots
                                    "b2",  "b3",   "b4",  "b5",         // the bonus job
                                    "in1", "in1b", "is1", "in3", "is3",
                                    "env", "lis",  // what befell the factories
                                    "eo",  "aeo",  "fnf3"};

// Every key in changed must really differ after the new round. So whatever the round resets needs
// a value here that differs from the fresh one, or the comparison finds no change and fails. A new
// field that the round resets needs a line here and its key above.
Game fullSave() {
    Game game = busyGame();
    game.achievementProgress[Task::robots] = 30;
    game.achievementRewardsCollected[Task::robots] = 3;
    game.medalAvailable = true;
    game.robotShopAvailable = true;
    game.goldenRobotMultiplier = 2;
    game.goldToolsMultiplier = 60;
    game.autoClickerLevel = 2;
    game.buildFactoryId = 5;
    game.nextFactoryBuildEndTime = someDay + 900;
    game.bonusJobProductsLeft = 40;
    game.activeEOTDFactory = 2;
    game.eotdEndTime = someDay + 3000;
    game.earnedEotdTime = 28800;
    game.incidents[Incident::bubbleWrap] = {
        .activeFactory = 4, .billsCollected = 1, .incidentStatus = List<int>::of(tablesPerFactory, 2)};
    game.incidents[Incident::resignation].activeFactory = 3;
    game.incidents[Incident::resignation].incidentStatus[4] = 17;
    game.incidents[Incident::resignation].envelopesLeftThisRound = 1;
    game.forceNewFactoryNext3 = true;
    game.bills = 500;
    return game;
}

}  // namespace

TEST(NewRound, FromAFullSaveTakesTheRoundAndLeavesTheRest) {
    Game game = fullSave();
    const json before = saved(game);
    ASSERT_TRUE(resetUniverse(game, someDay));
    const json after = saved(game);
    for (const auto& [key, value] : before.items()) {
        SCOPED_TRACE(key);
        // The list works both ways: what is named must change, and what isn't must stay the same.
        if (changed.contains(key))
            EXPECT_NE(value, after[key]);
        else
            EXPECT_EQ(value, after[key]);
    }
    // "f" as a whole changes, but the event factory within it must not. JSON arrays count from 0,
    // hence the -1.
    EXPECT_EQ(before["f"][eventFactoryNumber - 1], after["f"][eventFactoryNumber - 1]);
    EXPECT_EQ(game.money, 0);
    // The 500 from fullSave() and ten for the new trophy.
    EXPECT_EQ(game.bills, 510);
    EXPECT_EQ(game.achievementProgress[Task::trophies], 3);
}

TEST(NewRound, BeginsInAFactoryWithOneWorker) {
    Game game = fullSave();
    // A power-up that is still running would otherwise go on in a factory that is closed by now.
    game.factory[5].startedPowerUp = static_cast<int>(PowerUp::rage);
    game.factory[5].powerUpStartTime = someDay;
    resetUniverse(game, someDay);
    EXPECT_FALSE(runsAnywhere(game, PowerUp::rage, someDay));  // nothing would fly
    EXPECT_EQ(game.currentFactory, 1);
    EXPECT_EQ(factoriesOpen(game), 1);
    for (int i = 1; i <= factoriesPerRound; ++i) {
        const Factory& factory = game.factory[i];
        EXPECT_EQ(factory.opened, i == 1);
        EXPECT_EQ(factory.factoryLevel, 1);
        EXPECT_EQ(factory.suspendTime, someDay);
        // The loop leaves out the event factory, which keeps its workers.
        EXPECT_EQ(std::ranges::count_if(factory.workerStats, employed), i == 1 ? 1 : 0);
    }
    const int first = game.factory[1].workerStats[5].workerType;
    // The first worker comes from the fifth place of the original order, and has to leave
    // workerOrder because he no longer asks for work.
    EXPECT_EQ(first, game.workerOrderOriginal[5]);
    EXPECT_EQ(game.workerOrder.find(first), 0);
}

TEST(NewRound, PaysEveryTrophyOnce) {
    Game game = fullSave();
    EXPECT_TRUE(resetUniverse(game, someDay));
    const json after = saved(game);
    // The round has only just begun, so a second call refuses and changes nothing, not even the
    // bills or the trophies.
    EXPECT_FALSE(resetUniverse(game, someDay));
    EXPECT_EQ(after, saved(game));
}

TEST(NewRound, AwardsWhoWorkedButNoClones) {
    Game game = newGame();
    auto& tables = game.factory[2].workerStats;
    tables[1].workerType = 30;
    tables[2].workerType = 31;
    // A robot at the table doesn't cost the worker the award; a cloneId does, and so does working
    // in the event factory.
    tables[2].robotType = 7;
    tables[3].workerType = tables[3].cloneId = 32;
    game.factory[eventFactoryNumber].workerStats[1].workerType = 33;
    awardWorkers(game);
    EXPECT_EQ(game.workersAwarded[30], 1);
    EXPECT_EQ(game.workersAwarded[31], 1);
    EXPECT_EQ(game.workersAwarded[32], 0);
    EXPECT_EQ(game.workersAwarded[33], 0);
}

TEST(NewRound, KeepsWhatBelongsToTheEvent) {
    Game game = fullSave();
    // In fullSave() he works in factory 2, where the round would end his time. In the event
    // factory he keeps it.
    game.activeEOTDFactory = eventFactoryNumber;
    resetUniverse(game, someDay);
    EXPECT_EQ(game.activeEOTDFactory, eventFactoryNumber);
    EXPECT_EQ(game.eotdEndTime, someDay + 3000);
    EXPECT_EQ(robotsOwned(game), 1);
    // Robots are counted anew: the 30 become the one that is left in the event factory.
    EXPECT_EQ(game.achievementProgress[Task::robots], 1);
    EXPECT_EQ(clonesOwned(game), 1);
}

/** Nor does what was left of his time come back with the next start. */
TEST(NewRound, EndsTheEmployeeOfTheDay) {
    Game game = fullSave();
    game.earnedEotdTime = 0;
    // His time is marked as paid up to its end. If the round left this behind, the correction of
    // the clock a minute later could bring him back.
    game.eotdPaidUntil = game.eotdEndTime;
    resetUniverse(game, someDay);
    allowForWrongClock(game, someDay + 60);
    EXPECT_EQ(game.eotdEndTime, 0);
    EXPECT_EQ(game.earnedEotdTime, 0);
}

// While the flag is set, the choice is fixed by the number of trophies, and it clears the flag.
// After two trophies the row is fixed even without it.
TEST(NewRound, ShowsEveryLookOnceBeforeItMixesThem) {
    const struct {
        double trophies;
        bool unseen;
        List<int> sets;
    } rows[] = {{1, true, {7, 8, 9, 10, 11, 14}},
                {2, false, {12, 13, 4, 3, 2, 14}},
                {9, true, {12, 13, 7, 8, 9, 14}}};
    Game game = newGame();
    for (const auto& row : rows) {
        game.achievementProgress[Task::trophies] = row.trophies;
        game.forceNewFactoryNext3 = row.unseen;
        chooseFactorySets(game);
        EXPECT_EQ(game.currentFactorySet, row.sets);
        EXPECT_FALSE(game.forceNewFactoryNext3);
    }
    // The game now has nine trophies and no flag, so the sets are mixed. A round has six different
    // ones, and over 200 rounds each set turns up except 6.
    std::set<int> seen;
    for (int round = 0; round < 200; ++round) {
        chooseFactorySets(game);
        const std::set<int> sets(game.currentFactorySet.begin(), game.currentFactorySet.end());
        EXPECT_EQ(sets.size(), 6u);
        seen.insert(sets.begin(), sets.end());
    }
    EXPECT_EQ(seen, (std::set{1, 2, 3, 4, 5, 7, 8, 9, 10, 11, 12, 13, 14}));
}
