/*
 * Rewrites dates and fractions by one row of a shared table. The English row stands first because
 * rowOf falls back to it, and dates are also parsed by its form.
 */
#include "text/forms.h"

#include <algorithm>
#include <ctime>
#include <iterator>

#include "text/locale.h"

namespace {

struct Form {
    std::string_view locale;
    const char* date;
    char point;
};
constexpr Form forms[] = {
    {"EN", "%m/%d/%y", '.'},      {"DE", "%d.%m.%y", ','},      {"FR", "%d/%m/%y", ','},
    {"ES", "%d/%m/%y", ','},      {"PT", "%d/%m/%y", ','},      {"IT", "%d/%m/%y", ','},
    {"JA", "%Y/%m/%d", '.'},      {"RU", "%d.%m.%y", ','},      {"KR", "%Y. %m. %d.", '.'},
    {"ZH-HANS", "%Y/%m/%d", '.'}, {"ZH-HANT", "%Y/%m/%d", '.'},
};
// Only the counts are compared, so a new language needs a row here under the very name it has in
// locales.
static_assert(std::size(forms) == std::size(locales));

}  // namespace

std::string writeDate(const std::string& kept, std::string_view locale) {
    std::tm day{};
    const char* rest = strptime(kept.c_str(), forms[0].date, &day);
    if (!rest) return kept;
    // The longest form is the Korean, 13 characters as in "2025. 12. 20.", which fits with its
    // closing zero.
    char text[20];
    return std::string(text, std::strftime(text, sizeof text, rowOf(forms, locale).date, &day)) + rest;
}

std::string writeFraction(std::string number, std::string_view locale) {
    std::ranges::replace(number, '.', rowOf(forms, locale).point);
    return number;
}
