/*
 * Checks when the copy in the cloud is too old, and when a copy that differs from this game gives
 * way to it. Another game's copy is judged over many looks on different days, a copy of the same
 * game in a single call by its trophies, levels and purchases. Times are passed in, so no test has
 * to wait.
 */
#include "game/cloud_copy.h"

#include <gtest/gtest.h>

#include "game/calendar.h"
#include "game/new_game.h"
#include "game/standing.h"

namespace {

TEST(CloudCopy, GrowsOldInThreeHoursOrOvernight) {
    const Seconds noonInUtc = 1'700'049'600;
    // Three hours after local noon it is still the same day, so a change of date can't upset the
    // checks of the time.
    const Seconds noon = noonInUtc - secondsAheadOfUtc(noonInUtc);  // where the player is
    Game game = newGame();
    game.googlePlayLoginDone = true;
    game.autoSaveDate = dateText(noon);
    game.autoSaveTime = noon;
    EXPECT_FALSE(cloudCopyOld(game, noon + 86400));  // a beginner has nothing to lose
    openFactories(game, 2);
    EXPECT_FALSE(cloudCopyOld(game, noon + 3 * 3600));
    EXPECT_TRUE(cloudCopyOld(game, noon + 3 * 3600 + 1));
    // Only the date goes back a day while the time still says noon, so the date alone makes the
    // copy old.
    game.autoSaveDate = dateText(noon - 86400);
    EXPECT_TRUE(cloudCopyOld(game, noon));
    game.googlePlayLoginDone = false;
    EXPECT_FALSE(cloudCopyOld(game, noon));
}

/** What a player finds, one look after another, and whether it may go at the last. */
TEST(CloudCopy, OfAnotherGameGivesWayWhenNobodyTouchesIt) {
    struct Look {
        int day = 0;  // by the phone's clock
        const char* date = "12/20/25  19:55:02";
        double levels = 8;
        double bills = 5;
        double ahead = 0;  // of the server's clock, in days
        bool timeKnown = true;
    };
    // With three looks a day the 63rd falls on day 62 / 3 = 20 and the 64th on day 63 / 3 = 21, so
    // a copy goes after 21 days untouched. A new date starts the count again: changed on day 10,
    // the copy has rested only 19 days by day 29.
    struct {
        const char* what;
        int looks;
        Look (*at)(int look);
        bool givesWay;
    } const cases[] = {
        {"the last day but one", 63, [](int i) { return Look{i / 3}; }, false},
        {"the last day", 64, [](int i) { return Look{i / 3}; }, true},
        {"its player was there", 30,
         [](int i) {
             return Look{i, i < 10 ? "01/05/26" : "01/15/26"};
         },
         false},
        {"it was ahead until today", 41, [](int i) { return Look{.day = i, .levels = i < 40 ? 70.0 : 8}; },
         false},
        {"somebody may have paid for it", 40, [](int i) { return Look{.day = i, .bills = 6}; }, false},
        {"a clock that jumps back and forth", 99, [](int i) { return Look{i % 2}; }, false},
        {"a clock that was a year ahead", 23, [](int i) { return Look{i == 0 ? 365 : i - 1}; }, true},
        {"a clock that is set day by day", 40, [](int i) { return Look{.day = i, .ahead = double(i)}; },
         false},
        {"a clock that is set day by day, and nobody has asked the server", 40,
         [](int i) { return Look{.day = i, .timeKnown = false}; }, false},
    };
    for (const auto& row : cases) {
        Game game = newGame();
        // Differs from the copy's start time of 1, which makes the copy another game's.
        game.startTime = 2;
        game.bills = 5;
        game.factory[1].factoryLevel = 70;
        bool givesWay = false;
        for (int i = 0; i < row.looks; ++i) {
            const Look look = row.at(i);
            const CloudSaveParameters copy{.cloudSaveDate = look.date,
                                           .cloudSaveBills = look.bills,
                                           .currentLevelTotal = look.levels,
                                           .startTime = 1};
            // The offset leads from the phone's time to the server's. When day and ahead grow
            // together, the server's time stands still and no days count; without an offset the
            // copy stays.
            game.networkTimeOffset = look.timeKnown ? std::optional(-86400 * look.ahead) : std::nullopt;
            // The same game goes through all looks of a row, and only the last answer counts.
            givesWay = cloudCopyGivesWay(game, copy, 1.7e9 + 86400.0 * look.day);
        }
        EXPECT_EQ(givesWay, row.givesWay) << row.what;
    }
}

/** His has two trophies, 30 levels, and what was bought first and second. */
TEST(CloudCopy, OfHisGameGivesWayToWhatWasPaidFor) {
    using Purchases = List<GrantedPurchase>;
    const Purchases first{{.receipt = "first"}};
    // By default the copy has 1 trophy against 2 and 300 levels against 30, and still gives way:
    // trophies come first. Levels decide when trophies are equal, where 30 gives way and 31
    // doesn't.
    const struct {
        const char* what;
        Purchases purchases;
        bool givesWay;
        double trophies = 1;
        double levels = 300;
        Seconds began = 1;
        double billsBought = 0;
    } cases[] = {
        {"it lacks the second", first, true},
        {"it lacks both, or is older than receipts", {}, true},
        {"it lacks nothing", {{.receipt = "second", .slot = 1}, {.receipt = "first"}}, false},
        {"it has another one", {{.receipt = "first"}, {.receipt = "on another phone"}}, false},
        {"it has a damaged one", {{.receipt = "first"}, {}}, false},
        {"as many levels", first, true, 2, 30},
        {"more levels", first, false, 2, 31},
        {"more trophies", first, false, 3, 5},
        {"another game's", first, false, 1, 300, 7},
        {"an older one that sold more", {}, false, 1, 300, 1, 1500},
    };
    // A copy stays if it has a purchase that this game lacks, or more billsBought. The same
    // receipts in another order are no difference.
    for (const auto& row : cases) {
        Game game = newGame();
        game.startTime = 1;
        game.achievementProgress[Task::trophies] = 2;
        game.factory[1].factoryLevel = 30;
        game.grantedPurchases = {{.receipt = "first"}, {.receipt = "second"}};
        const CloudSaveParameters copy{.cloudSaveTrophies = row.trophies,
                                       .currentLevelTotal = row.levels,
                                       .startTime = row.began,
                                       .purchases = row.purchases,
                                       .billsBought = row.billsBought};
        EXPECT_EQ(cloudCopyGivesWay(game, copy, 1.7e9), row.givesWay) << row.what;
    }
}

}  // namespace
