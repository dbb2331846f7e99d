/*
 * Turns the date of a web answer into seconds since the start of 1970, in GMT. Parts cuts the text
 * at the expected separators, and serverDate calls it strictly in the order of the fields. A
 * failure sticks in Parts, so one check after the last field covers them all.
 */
#include "game/server_date.h"

#include <algorithm>
#include <charconv>
#include <chrono>
#include <string_view>

namespace {

constexpr std::size_t longest = 64;  // letters; a date has 29
constexpr std::size_t mostDigits = 4;

/** Takes a text apart from left to right. Once something doesn't fit, nothing does. */
class Parts {
  public:
    explicit Parts(std::string_view text) : rest(text) {}

    // Drops the separator along with the part. After a failure it searches no more and answers an
    // empty text.
    std::string_view upTo(std::string_view end) {
        const auto at = fits ? rest.find(end) : std::string_view::npos;
        fits = at != std::string_view::npos;
        if (!fits) return {};
        const std::string_view part = rest.substr(0, at);
        rest.remove_prefix(at + end.size());
        return part;
    }
    int numberUpTo(std::string_view end) {
        const std::string_view digits = upTo(end);
        // At most four digits, so the number stays below 10000 and can't overflow.
        fits = fits && !digits.empty() && digits.size() <= mostDigits &&
               std::ranges::all_of(digits, [](char digit) { return digit >= '0' && digit <= '9'; });
        int number = 0;
        if (fits) std::from_chars(digits.data(), digits.data() + digits.size(), number);
        return number;
    }

    std::string_view rest;
    bool fits = true;
};

}  // namespace

std::optional<Seconds> serverDate(const std::string& header) {
    static constexpr std::string_view months = "JanFebMarAprMayJunJulAugSepOctNovDec";
    if (header.size() > longest) return std::nullopt;
    Parts parts(header);
    const bool weekday = !parts.upTo(", ").empty();
    const int day = parts.numberUpTo(" ");
    const std::string_view name = parts.upTo(" ");
    const int year = parts.numberUpTo(" ");
    const int hour = parts.numberUpTo(":");
    const int minute = parts.numberUpTo(":");
    const int second = parts.numberUpTo(" ");
    // The place in the list gives the month: "Nov" is found at 30, and 30 / 3 + 1 is 11. "anF" is
    // found at 1, which isn't a multiple of 3, and is refused below.
    const auto month = name.size() == 3 ? months.find(name) : std::string_view::npos;
    if (!weekday || !parts.fits || !parts.rest.starts_with("GMT") || month == std::string_view::npos ||
        month % 3 != 0)
        return std::nullopt;

    const std::chrono::year_month_day date{std::chrono::year(year),
                                           std::chrono::month(static_cast<unsigned>(month / 3 + 1)),
                                           std::chrono::day(static_cast<unsigned>(day))};
    // Refuses days that the calendar lacks, such as 31 February.
    if (!date.ok()) return std::nullopt;
    const double days = std::chrono::sys_days(date).time_since_epoch().count();
    // 2 January 1970, 01:00:05 is day 1: (24 + 1) * 3600 + 5 = 90005.
    return ((days * 24 + hour) * 60 + minute) * 60 + second;
}
