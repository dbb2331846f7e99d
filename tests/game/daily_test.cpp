/*
 * Checks what a new day refills and how days in a row at the bank are counted, on the player's
 * local calendar. The first tests set single counters and call beginDay with the time of the last
 * visit and the present one. The DaysApartTest fixture instead uses up a whole day's supply, moves
 * the clock or the time zone, and compares what is left as one string. It does so for a game kept
 * in memory and for one read back from its record, which must agree.
 */
#include "game/daily.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>
#include <string>

#include "game/calendar.h"
#include "game/daily_bank.h"
#include "game/flyers.h"
#include "game/new_game.h"
#include "game/record.h"
#include "game/video_bills.h"

namespace {

constexpr Seconds day = 86400;

/** Where the player is, on a day that begins then in UTC. */
Seconds noonOf(Seconds midnight) {
    const Seconds noon = midnight + day / 2;
    // Shifts noon in UTC to the moment when the local clock shows noon on that same date. Two
    // hours ahead of UTC, for example, that is 10:00 UTC. Tests that expect a certain day number
    // therefore work in any time zone.
    return noon - secondsAheadOfUtc(noon);
}

TEST(Daily, refillsOnceADay) {
    const Seconds now = 1'700'000'000;
    Game game = newGame();
    game.startTime = now - 10 * day;
    // The counters are empty but marked with today's date, so the first beginDay has to leave them
    // at 0 and only the one a day later may fill them.
    game.shopVideoAdDay = game.flyingBillDay = game.eventAdDay = dayOfMonth(now);
    game.shopVideoAdsLeft = game.flyingBillsAvailableToday = game.eventAdsLeftToday = 0;
    beginDay(game, now, now);
    EXPECT_EQ(game.shopVideoAdsLeft, 0);
    beginDay(game, now, now + day);
    EXPECT_EQ(game.shopVideoAdsLeft, 4);
    EXPECT_EQ(game.flyingBillsAvailableToday, 3);
    EXPECT_EQ(game.eventAdsLeftToday, 20);

    // Hours since the game was first started. From half an hour up to, but not including, 47.5
    // hours there are four flying bills instead of three. Each row passes a last visit one day
    // earlier, so beginDay refills anew.
    const struct {
        double hours;
        int bills;
    } cases[] = {{0.4, 3}, {0.5, 4}, {30, 4}, {47.4, 4}, {47.5, 3}, {50, 3}};
    for (const auto& row : cases) {
        game.startTime = now + day - row.hours * 3600;
        beginDay(game, now, now + day);
        EXPECT_EQ(game.flyingBillsAvailableToday, row.bills) << row.hours;
    }
}

/** The same day, whether the phone has kept the game or not. */
TEST(Daily, ThreeDoublingsComeBackEveryEightHours) {
    // Seven in the morning, local time, so that the last row, sixteen hours later, still falls on
    // the same day.
    const Seconds morning = noonOf(1'700'000'000 - 1'700'000'000 % 86400) - 5 * 3600;
    Game game = newGame();
    game.previousTripleAdTimeStamp = morning;
    // The rows share one game, so their order matters. After exactly eight hours nothing has come
    // yet, after nine there are three, and that refill restarts the wait, so ten and sixteen hours
    // bring none.
    const struct { int hours, left; } cases[] = {{8, 0}, {9, 3}, {10, 0}, {16, 0}};
    for (const auto& row : cases) {
        const Seconds now = morning + row.hours * 3600;
        game.dailyDoubleAdDay = dayOfMonth(now);
        game.dailyDoubleAdsLeftToday = 0;
        beginDay(game, now, now);
        EXPECT_EQ(game.dailyDoubleAdsLeftToday, row.left) << row.hours;
    }
}

TEST(Daily, countsDaysAtTheBank) {
    const Seconds silvester = noonOf(1'703'980'800);  // 31 December 2023
    // Today is day 365. Collected yesterday, the count goes from 5 to 6, unless today was already
    // added. Collected two days ago or not at all, it starts again at 1.
    const struct {
        int collected, added, days;
    } cases[] = {{364, 364, 6}, {364, 365, 5}, {365, 365, 5}, {363, 363, 1}, {0, 0, 1}};
    for (const auto& row : cases) {
        Game game = newGame();
        game.bankDaysInARow = 5;
        game.lastBankCollectDay = row.collected;
        game.lastBankAddDay = row.added;
        countBankDays(game, silvester);
        EXPECT_EQ(game.bankDaysInARow, row.days) << row.collected;
        // From day 365 to day 1 of the new year is a single step, so the days in a row go on
        // across the year's end.
        game.lastBankCollectDay = 365;
        countBankDays(game, silvester + day);
        EXPECT_EQ(game.bankDaysInARow, row.days + 1);
    }
}

TEST(Daily, ALeapYearHasOneDayMoreAtTheBank) {
    const Seconds silvester = noonOf(1'735'603'200);  // 31 December 2024
    for (const bool missed : {false, true}) {
        Game game = newGame();
        game.bankDaysInARow = 5;
        // 31 December is day 366 here. Day 365 on New Year's Day therefore means that one day was
        // missed and the count falls back to 1, whereas after an ordinary year it would go on.
        game.lastBankCollectDay = missed ? 365 : 366;
        countBankDays(game, silvester + day);
        EXPECT_EQ(game.bankDaysInARow, missed ? 1 : 6);
    }
}

class DaysApartTest : public testing::Test {
  protected:
    // The time zone belongs to the whole process, so it is set to UTC again for the tests that run
    // afterwards.
    ~DaysApartTest() override { travel("UTC"); }

    static void travel(const char* zone) {
        setenv("TZ", zone, 1);
        tzset();
    }
    /** "2026-03-07 09:00", where the player is. */
    static Seconds at(const char* when) {
        std::tm parts{};
        strptime(when, "%Y-%m-%d %H:%M", &parts);
        // Lets mktime find out whether summer time applies on that date. The 0 from the
        // initialisation would claim winter time and put summer dates an hour off.
        parts.tm_isdst = -1;
        return static_cast<Seconds>(std::mktime(&parts));
    }
    /** Everything that a day brings is taken, on the fifth day in a row. */
    static Game takeAll(Seconds now) {
        Game game = newGame();
        game.startTime = now - 100 * day;
        game.achievementProgress[Task::trophies] = 1;
        game.bankDaysInARow = 5;
        game.lastBankAddDay = dayOfYear(now);
        payBankBonus(game, {}, now);
        game.lastProductBoxDay = game.dailyDucksDay = dayOfMonth(now);
        game.prodBoxesCollectedToday = 1;
        game.dailyDucksLeft = 0;
        // Each video also uses up a flying bill, so four of them empty both the four videos and
        // the three bills.
        for (int i = 0; i < 4; ++i) earnVideoBills(game, now);
        for (int i = 0; i < 20; ++i) useToday(game, game.eventAdDay, game.eventAdsLeftToday, now);
        for (int i = 0; i < 30; ++i) useToday(game, game.doublerAdDay, game.doublerAdsLeftToday, now);
        // Leaves one of the eight. With none left, three could come back after eight hours, and a
        // return on the same day would find more than was left.
        for (int i = 0; i < 7; ++i) useToday(game, game.dailyDoubleAdDay, game.dailyDoubleAdsLeftToday, now);
        return game;
    }
    // Lists the six counters in a fixed order, then "box" and "bank" if those can still be had, so
    // that one comparison covers everything a day brings.
    static std::string whatIsLeft(const Game& game, Seconds now) {
        std::string left;
        for (const int some : {game.shopVideoAdsLeft, game.flyingBillsAvailableToday, game.eventAdsLeftToday,
                               game.doublerAdsLeftToday, game.dailyDoubleAdsLeftToday, game.dailyDucksLeft})
            left += std::to_string(some) + " ";
        left += game.lastProductBoxDay == dayOfMonth(now) ? "" : "box ";
        return left + (bankBonusWaits(game, now) ? "bank" : "");
    }
};

TEST_F(DaysApartTest, ANewDayBeginsWhateverItsNumber) {
    const std::string nothing = "0 0 0 0 1 0 ";
    const std::string everything = "4 3 20 30 8 1 box bank";
    const char* home = "Europe/Berlin";
    // The bank count is 5 on the same day, 6 on the very next one and 1 after a gap. Some rows
    // return on the same day of the month or of the year, where a bare day number would look
    // unchanged.
    const struct {
        const char *left, *zone, *back;
        bool newDay;
        int daysInARow;
    } cases[] = {
        {"2026-03-07 00:05", home, "2026-03-07 23:55", false, 5},
        {"2026-03-07 23:59", home, "2026-03-08 00:01", true, 6},
        {"2026-03-07 09:00", home, "2026-03-08 09:00", true, 6},
        {"2026-03-07 00:05", home, "2026-03-08 23:55", true, 6},
        {"2026-03-07 09:00", home, "2026-03-09 08:00", true, 1},
        {"2026-03-07 09:00", home, "2026-04-07 09:00", true, 1},
        {"2026-03-07 09:00", home, "2027-03-07 09:00", true, 1},
        {"2026-03-07 09:00", home, "2027-03-08 09:00", true, 1},
        {"2026-12-31 20:00", home, "2027-01-01 08:00", true, 6},
        {"2026-12-30 20:00", home, "2027-01-01 08:00", true, 1},
        {"2026-10-25 00:05", home, "2026-10-25 23:55", false, 5},  // a day of 25 hours
        {"2026-04-07 09:00", home, "2026-04-07 08:00", false, 5},  // the clock was set back
        {"2026-04-07 09:00", home, "2026-03-07 09:00", true, 1},
        {"2027-03-07 09:00", home, "2026-03-07 09:00", true, 1},
        {"2026-03-07 08:00", "America/Los_Angeles", "2026-03-07 16:00", true, 6},  // over the date line
    };
    for (const auto& row : cases) {
        // The one row with another zone leaves from Tokyo. 08:00 on 7 March there is still 15:00
        // on the 6th in Los Angeles, so the return on the 7th begins a new day although both dates
        // read the same.
        travel(row.zone == home ? home : "Asia/Tokyo");
        const Seconds left = at(row.left);
        Game game = takeAll(left);
        ASSERT_EQ(whatIsLeft(game, left), nothing);
        const std::string saved = writeRecord(game, left);
        // The zone may change only now: the departure time and the record belong to the old one,
        // the return to the new one.
        travel(row.zone);
        const Seconds now = at(row.back);
        const std::string what = std::string(row.left) + " to " + row.back;

        Game loaded = game;
        // The phone ended the game meanwhile, and once more before anything was saved.
        ASSERT_TRUE(readRecord(loaded, saved, now) && readRecord(loaded, saved, now));
        // Only the game in memory goes through beginDay. For the loaded one, readRecord has to
        // bring in the new day by itself.
        beginDay(game, left, now);
        for (Game* one : {&game, &loaded}) {
            // Counting twice on one day must not add a second day.
            for (int looks = 0; looks < 2; ++looks) countBankDays(*one, now);
            EXPECT_EQ(whatIsLeft(*one, now), row.newDay ? everything : nothing) << what;
            EXPECT_EQ(one->bankDaysInARow, row.daysInARow) << what;
        }
    }
}

/** Also who comes every day, and takes it only now and then. */
TEST_F(DaysApartTest, WhatWasTakenAMonthAgoIsForgotten) {
    const Seconds then = at("2026-03-07 09:00");
    Game game = takeAll(then);
    for (int days = 1; days <= 365; ++days) {
        const Seconds now = then + days * day;
        // The last visit was twelve hours ago, the evening before, so every step begins a new day.
        // After 31 steps the day of the month is the same as at the start, and after 365 the day
        // of the year, yet the old marks must not count.
        beginDay(game, now - day / 2, now);
        countBankDays(game, now);
        ASSERT_EQ(whatIsLeft(game, now), "4 3 20 30 8 1 box bank") << days;
    }
}

TEST_F(DaysApartTest, WhoPlaysPastMidnightUsesTheNewDay) {
    const Seconds evening = at("2026-03-07 23:50");
    Game game = takeAll(evening);
    game.shopVideoAdsLeft = 1;
    // It is ten past midnight and beginDay hasn't run, so earning has to notice the new day
    // itself. It refills to 4 and 3 before it takes one of each, and yesterday's last video is
    // lost.
    earnVideoBills(game, evening + 1200);
    EXPECT_EQ(game.shopVideoAdsLeft, 3);
    EXPECT_EQ(game.flyingBillsAvailableToday, 2);
}

}  // namespace
