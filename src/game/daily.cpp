/*
 * Fills up the daily counters whose stored day isn't today. beginDay first forgets days that no
 * longer count, then looks after the bank's streak, then refills; the refill relies on that order.
 * It doesn't stamp the days itself: useToday does that when something is used. countBankDays keeps
 * the streak by which the bank's bonus is multiplied.
 */
#include "game/daily.h"

#include <algorithm>

#include "game/calendar.h"
#include "game/economy.h"

namespace {

constexpr double firstDays = 48;  // hours
constexpr Seconds aDay = 86400;
constexpr Seconds doublesComeBackAfter = 28800;
constexpr int doublesThatComeBack = 3;

int flyingBills(const Game& game, Seconds now) {
    return inTheFirstDays(game, now) ? flyingBillsInTheFirstDays : flyingBillsAvailablePerDay;
}

/** Else it would be today again in a month. */
void forgetOtherDays(Game& game, const Day& today) {
    for (auto* day : {&game.shopVideoAdDay, &game.doublerAdDay, &game.dailyDoubleAdDay, &game.eventAdDay,
                      &game.flyingBillDay})
        if (*day && *day != today) *day = Day();
    for (Day* day : {&game.lastProductBoxDay, &game.dailyDucksDay})
        if (*day != today) day->clear();
}

/** Who came to the bank yesterday comes a day in a row, also when it was called today where he was then. */
void forgetBankDays(Game& game, Seconds lastSeen, Seconds now) {
    game.lastBankAddDay = 0;
    // After more than one midnight the streak is lost: 0 stands for no collecting, and
    // countBankDays then begins again at 1.
    if (midnightsBetween(lastSeen, now) != 1)
        game.lastBankCollectDay = 0;
    else if (game.lastBankCollectDay == dayOfYear(now))
        game.lastBankCollectDay = dayOfYear(lastSeen);
}

void refill(Game& game, const Day& today, Seconds now) {
    if (game.lastProductBoxDay != today) game.prodBoxesCollectedToday = 0;
    if (game.dailyDucksDay != today) game.dailyDucksLeft = 1;
    if (game.shopVideoAdDay != today) game.shopVideoAdsLeft = shopTvAdsAvailableDaily;
    if (game.doublerAdDay != today) game.doublerAdsLeftToday = doublerAdsAvailablePerDay;
    if (game.dailyDoubleAdDay != today) game.dailyDoubleAdsLeftToday = game.dailyDoubleAdsAvailablePerDay;
    if (game.eventAdDay != today) game.eventAdsLeftToday = eventAdsAvailablePerDay;
    if (game.flyingBillDay != today) game.flyingBillsAvailableToday = flyingBills(game, now);
    if (game.dailyDoubleAdsLeftToday == 0 && now - game.previousTripleAdTimeStamp > doublesComeBackAfter) {
        game.dailyDoubleAdsLeftToday = doublesThatComeBack;
        game.previousTripleAdTimeStamp = now;  // the next ones after as long again
    }
}

}  // namespace

bool inTheFirstDays(const Game& game, Seconds now) {
    const double hours = hoursPlayed(game, now);
    return hours > 0 && hours < firstDays;
}

void beginDay(Game& game, Seconds lastSeen, Seconds now) {
    const Day today = dayOfMonth(now);
    const bool another = midnightsBetween(lastSeen, now) != 0;
    // On another day an empty Day is handed over, so even a stamp with today's number, left from a
    // month ago, is cleared and its counter refilled.
    forgetOtherDays(game, another ? Day() : today);
    if (another) forgetBankDays(game, lastSeen, now);
    refill(game, today, now);
}

void countBankDays(Game& game, Seconds now) {
    const int today = dayOfYear(now);
    const int last = game.lastBankCollectDay;
    if (last == today) return;
    // On the first day of the year, today - 1 would be 0, so going back 24 hours finds 365 or 366.
    const bool yesterday = last > 0 && last == (today > 1 ? today - 1 : dayOfYear(now - aDay));
    if (!yesterday) {
        game.lastBankCollectDay = 0;
        game.bankDaysInARow = 1;
    } else if (game.lastBankAddDay != today) {
        // lastBankAddDay keeps a second look on the same day from counting again. Collected on day
        // 41, a streak of 2 becomes 3 on day 42 and stays 3 however often this is asked.
        game.bankDaysInARow++;
        game.lastBankAddDay = today;
    }
}

void useToday(Game& game, std::optional<Day>& day, int& left, Seconds now) {
    const Day today = dayOfMonth(now);
    const bool pastMidnight = day && !day->empty() && *day != today;
    // `left` refers to a counter that this may refill, so it must come before one is taken off.
    // With `now` given twice no midnight lies between, and the bank's streak is left alone.
    if (pastMidnight) beginDay(game, now, now);
    day = today;
    left = std::max(0, left - 1);
}
