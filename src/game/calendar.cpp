/*
 * Turns seconds since 1970 into the phone's local dates, times and day counts. Everything but the
 * hours played goes through localTime, so the same limits and time zone hold throughout.
 */
#include "game/calendar.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <ctime>

#include "game/numbers.h"

namespace {

// Far enough for any clock, and safe to convert
constexpr Seconds lastYear = sizeof(std::time_t) > sizeof(int) ? 2e11 : INT_MAX;

std::tm localTime(Seconds now) {
    // Converting a number that the type can't hold is undefined, so it is limited first; times
    // before 1970 become 0.
    auto time = static_cast<std::time_t>(std::clamp<Seconds>(now, 0, lastYear));
    std::tm parts{};
    localtime_r(&time, &parts);
    return parts;
}

std::string print(const char* form, Seconds now) {
    std::tm parts = localTime(now);
    char text[100];
    return {text, std::strftime(text, sizeof text, form, &parts)};
}

}  // namespace

Day dayOfMonth(Seconds now) {
    return print("%d", now);
}
int dayOfYear(Seconds now) {
    return localTime(now).tm_yday + 1;
}
int midnightsBetween(Seconds then, Seconds now) {
    constexpr Seconds day = 86400;
    // Each time is shifted by its own offset, so days break at local midnight even across a change
    // to summer time. From 23:59 to 00:01 is one midnight, though only two minutes.
    const auto date = [](Seconds time) { return std::floor((time + secondsAheadOfUtc(time)) / day); };
    return static_cast<int>(std::clamp<double>(date(now) - date(then), -INT_MAX, INT_MAX));
}
double hoursPlayed(const Game& game, Seconds now) {
    // Without a start time the answer is 0.
    return roundHalfUp((now - game.startTime.value_or(now)) / 3600);
}
std::string dateText(Seconds now) {
    return print("%m/%d/%y", now);
}
std::string timeText(Seconds now) {
    return print("%H:%M:%S", now);
}
std::string utcOffset(Seconds now) {
    return print("%z", now);
}
Seconds secondsAheadOfUtc(Seconds now) {
    return static_cast<Seconds>(localTime(now).tm_gmtoff);
}
