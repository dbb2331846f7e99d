#include "game/server_date.h"

#include <chrono>
#include <regex>

std::optional<Seconds> serverDate(const std::string& header) {
    static const std::regex form(R"([A-Za-z]+, (\d+) ([A-Za-z]+) (\d+) (\d+):(\d+):(\d+) GMT)");
    static const std::string months = "JanFebMarAprMayJunJulAugSepOctNovDec";
    std::smatch found;
    if (!std::regex_search(header, found, form)) return std::nullopt;
    for (int i = 1; i <= 6; i++)
        if (found.length(i) > 4) return std::nullopt;
    const auto month = found.length(2) == 3 ? months.find(found.str(2)) : std::string::npos;
    if (month == std::string::npos || month % 3 != 0) return std::nullopt;

    const auto number = [&](int i) { return std::stoi(found.str(i)); };
    const std::chrono::year_month_day day{std::chrono::year(number(3)),
                                          std::chrono::month(static_cast<unsigned>(month / 3 + 1)),
                                          std::chrono::day(static_cast<unsigned>(number(1)))};
    if (!day.ok()) return std::nullopt;
    const double days = std::chrono::sys_days(day).time_since_epoch().count();
    return ((days * 24 + number(4)) * 60 + number(5)) * 60 + number(6);
}
