// Which of its languages the game speaks on this phone. A phone that speaks another one gets English.
#pragma once

#include <algorithm>
#include <iterator>
#include <string>
#include <string_view>

namespace device {
struct Profile;
}

constexpr std::string_view locales[]{"EN", "DE", "FR", "ES",      "PT",     "IT",
                                     "JA", "RU", "KR", "ZH-HANS", "ZH-HANT"};

std::string chooseLocale(const device::Profile& profile);

/** True where the game's letters don't reach, so that its texts are pictures. */
bool isPictured(std::string_view locale);

/** The row of a language in a table whose rows have a `locale`; the first one where it has none. */
template <class Row, std::size_t count>
const Row& rowOf(const Row (&rows)[count], std::string_view locale) {
    const Row* found = std::find_if(rows, rows + count, [&](const Row& row) { return row.locale == locale; });
    return found == rows + count ? rows[0] : *found;
}
