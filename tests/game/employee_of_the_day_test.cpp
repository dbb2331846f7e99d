/*
 * Checks how time for the employee of the day is earned, started, ended, saved and repaired, and
 * when his board is shown. Time is kept in two places: earnedEotdTime holds what isn't running
 * yet, and eotdEndTime says when the running period is over. Choosing somebody moves the first
 * into the second. The active factory and the mark on the worker's slot have to agree with that,
 * and only one slot may be marked.
 */
#include "game/employee_of_the_day.h"

#include <gmock/gmock.h>

#include "busy_game.h"
#include "game/countdowns.h"
#include "game/record.h"
#include "game/standing.h"

namespace {

constexpr Seconds now = someDay;
constexpr Seconds day = 86400;

class EmployeeOfTheDay : public testing::Test {
  protected:
    // Counts over all factories, so that a mark left behind in another one shows up too.
    int chosen() const {
        int count = 0;
        for (const Factory& factory : game.factory)
            for (const WorkerStats& slot : factory.workerStats) count += slot.isEOTD;
        return count;
    }

    // Saves and reads at the same moment, into a new game, so that only what the record holds
    // comes through and no time passes in between.
    static Game reopened(Game saved, Seconds when) {
        Game game = newGame();
        EXPECT_TRUE(readRecord(game, writeRecord(saved, when), when));
        return game;
    }

    Game game = busyGame();
};

TEST_F(EmployeeOfTheDay, timeWaitsUntilSomebodyIsChosen) {
    // Nobody is chosen yet, so the eight hours (28,800 seconds) are put aside and the answer is
    // false. They start running at the choice, 100 seconds later, and not when they were earned.
    EXPECT_FALSE(grantEotdTime(game, 3, now));
    EXPECT_EQ(game.earnedEotdTime, 28800);
    EXPECT_EQ(game.eotdEndTime, 0);
    chooseEotd(game, 4, now + 100);
    EXPECT_EQ(game.eotdEndTime, now + 100 + 28800);
    EXPECT_EQ(game.earnedEotdTime, 0);
    EXPECT_EQ(game.activeEOTDFactory, 3);
    EXPECT_EQ(eotdSlot(game, 3), 4);

    // The employee works in factory 3, so more time for it extends the running period to sixteen
    // hours. Time for factory 2 is put aside instead.
    EXPECT_TRUE(grantEotdTime(game, 3, now + 200));
    EXPECT_EQ(game.eotdEndTime, now + 100 + 57600);
    EXPECT_FALSE(grantEotdTime(game, 2, now + 200));
    EXPECT_EQ(game.earnedEotdTime, 28800);
}

TEST_F(EmployeeOfTheDay, nobodySharesIt) {
    game.earnedEotdTime = 28800;
    chooseEotd(game, 4, now);
    game.currentFactory = 2;
    // The slot number refers to the current factory. No earned time is left by now, so this only
    // passes the title on, and the mark in factory 3 has to go.
    chooseEotd(game, 7, now);
    EXPECT_EQ(chosen(), 1);
    EXPECT_EQ(eotdSlot(game, 2), 7);
    EXPECT_EQ(eotdSlot(game, 3), 0);
}

TEST_F(EmployeeOfTheDay, itsEndLeavesNobodyBehind) {
    game.earnedEotdTime = 28800;
    chooseEotd(game, 4, now);
    // Earned while the period is running. Ending it must drop only the running time and keep this.
    game.earnedEotdTime = 28800;
    endEotd(game);
    EXPECT_EQ(chosen(), 0);
    EXPECT_EQ(game.eotdEndTime, 0);
    EXPECT_EQ(game.activeEOTDFactory, 0);
    EXPECT_EQ(game.earnedEotdTime, 28800);
}

// The game is saved, and opened again while the phone's clock is wrong, perhaps until the time is up; then
// once more when it is right.
TEST_F(EmployeeOfTheDay, whatWasPaidForSurvivesAnyClock) {
    // The first value sets the clock to zero, the others put it days or hours off in either
    // direction. The 0.0 is the correct clock, for comparison.
    for (const Seconds wrong : {-now, -30 * day, -3 * day, -7200.0, 0.0, 7200.0, 3 * day, 400 * day}) {
        SCOPED_TRACE(wrong);
        grantEotdTime(game, 3, now);
        chooseEotd(game, 4, now);
        // 1.1 days outlast the eight hours, so the period may run out by the wrong clock and be
        // ended.
        for (const Seconds played : {0.0, 1.1 * day}) {
            Game opened = reopened(game, now + wrong);
            const auto left = timeLeft(opened, Countdown::employeeOfTheDay, now + wrong + played);
            if (left && *left <= 0) endPeriod(opened, Countdown::employeeOfTheDay);
            opened = reopened(opened, now + 3600);
            const Seconds running = std::max(0.0, opened.eotdEndTime - now - 3600);
            // Whatever the wrong clock did, just the one real hour may be gone: 28,800 - 3,600 =
            // 25,200 seconds remain, running or put aside.
            EXPECT_EQ(running + opened.earnedEotdTime, eotdTime - 3600);
        }
        endEotd(game);
    }
}

TEST_F(EmployeeOfTheDay, whatIsOverOrWasGivenUpStaysSo) {
    grantEotdTime(game, 3, now);
    chooseEotd(game, 4, now);
    // By a correct clock the eight hours are long over after a day. Loading must not hand them
    // back here, as it does after a wrong clock.
    Game later = reopened(game, now + day);
    endPeriod(later, Countdown::employeeOfTheDay);
    later = reopened(later, now + day + 60);
    EXPECT_EQ(later.eotdEndTime + later.earnedEotdTime, 0);
    endEotd(game);
    EXPECT_EQ(reopened(game, now + 60).earnedEotdTime, 0);
}

TEST_F(EmployeeOfTheDay, thereIsRoomForADay) {
    // With sixteen hours left, another eight make exactly a day and still fit. One second more and
    // they don't.
    game.eotdEndTime = now + 57600;
    EXPECT_FALSE(eotdFull(game, now));
    game.eotdEndTime = now + 57601;
    EXPECT_TRUE(eotdFull(game, now));
}

TEST_F(EmployeeOfTheDay, aLoadedGameIsPutRight) {
    game.earnedEotdTime = 28800;
    chooseEotd(game, 4, now);
    game.factory[1].workerStats[2].isEOTD = true;  // a second one, from an older version
    repairEotd(game);
    EXPECT_EQ(chosen(), 1);
    EXPECT_EQ(eotdSlot(game, 3), 4);

    struct Case {
        const char* what;
        std::function<void(Game&)> wrong;
    };
    for (const Case& one :
         std::initializer_list<Case>{{"over, but still marked", [](Game& g) { g.eotdEndTime = 0; }},
                                     {"in a factory that is closed", [](Game& g) { openFactories(g, 2); }},
                                     {"in an event that this version can't play", [](Game& g) {
                                          g.currentFactory = eventFactoryNumber;
                                          chooseEotd(g, 1, now);
                                          g.eventData.eventsSupported = false;
                                      }}}) {
        SCOPED_TRACE(one.what);
        // The case spoils the fixture's own game, so it is put back afterwards and the next case
        // starts from a valid choice.
        Game before = game;
        one.wrong(game);
        repairEotd(game);
        EXPECT_EQ(chosen(), 0);
        EXPECT_EQ(game.eotdEndTime, 0);
        EXPECT_EQ(game.activeEOTDFactory, 0);
        game = before;
    }
}

TEST_F(EmployeeOfTheDay, theBoardHangsWhereItIsOfUse) {
    struct Case {
        const char* what;
        std::function<void(Game&)> change;
        bool shown;
    };
    const auto staff = [](Game& g, int count) {
        // The comparison gives worker type 1 to the first slots and 0, an empty place, to the
        // rest.
        for (int slot = 1; slot <= tablesPerFactory; ++slot)
            g.factory[3].workerStats[slot].workerType = slot <= count;
    };
    const auto beginner = [](Game& g) {
        g.achievementProgress[Task::trophies] = 0;
        openFactories(g, 3);
    };
    // The unchanged game stands in factory 3 and shows the board, so each row tells what a single
    // change does to that. For a beginner the board hangs only if the employee is already chosen
    // there.
    const std::initializer_list<Case> cases{
        {"as usual", [](Game&) {}, true},
        {"five workers", [&](Game& g) { staff(g, 5); }, true},
        {"four workers", [&](Game& g) { staff(g, 4); }, false},
        {"he is elsewhere", [](Game& g) { g.activeEOTDFactory = 2; }, false},
        {"bubble wrap", [](Game& g) { g.incidents[Incident::bubbleWrap].activeFactory = 3; }, false},
        {"ice", [](Game& g) { g.incidents[Incident::iceBlock].activeFactory = 3; }, false},
        {"ice elsewhere", [](Game& g) { g.incidents[Incident::iceBlock].activeFactory = 2; }, true},
        {"a beginner", beginner, false},
        {"a beginner with one", [&](Game& g) { beginner(g), g.activeEOTDFactory = 3; }, true},
        {"the gym", [](Game& g) { g.currentFactory = gymNumber; }, false}};
    for (const Case& one : cases) {
        Game changed = game;
        one.change(changed);
        EXPECT_EQ(employeeBoardShown(changed), one.shown) << one.what;
    }
}

}  // namespace
