/*
 * Checks how numbers are written for the player and how prices and the like are read, whatever the
 * language of the phone.
 */
#include "game/numbers.h"

#include <gtest/gtest.h>

#include <locale>

// Numbers are shortened above 99,999. The unit is chosen before rounding, so 9,999,999 becomes
// 10000 K and not 10 M. Q is the last unit and simply grows longer, and negative numbers are left
// as they are.
TEST(Numbers, areShortened) {
    const struct {
        double value;
        const char *down, *rounded;
    } cases[] = {
        {250, "250", "250"},
        {12.5, "12.5", "12.5"},
        {99'999, "99999", "99999"},
        {99'999.5, "99 K", "100 K"},
        {9'999'999, "9999 K", "10000 K"},
        {10'000'000, "10 M", "10 M"},
        {123'556'789, "123 M", "124 M"},
        {1e16, "10000 T", "10000 T"},
        {2e16, "20 Q", "20 Q"},
        {4e22, "40000000 Q", "40000000 Q"},
        {-2'000'000, "-2000000", "-2000000"},
    };
    for (const auto& row : cases) {
        EXPECT_EQ(formatShortNumber(row.value), row.down);
        EXPECT_EQ(formatShortNumberRounded(row.value), row.rounded);
    }
}

// Fractions of a second are dropped, and there are no hours: 3600 gives 60:00.
TEST(Numbers, countDownInMinutesAndSeconds) {
    EXPECT_EQ(formatMinutesSeconds(0), "0:00");
    EXPECT_EQ(formatMinutesSeconds(59.9), "0:59");
    EXPECT_EQ(formatMinutesSeconds(65), "1:05");
    EXPECT_EQ(formatMinutesSeconds(3600), "60:00");
}

TEST(Numbers, haveAPointInEveryLanguage) {
    struct Comma : std::numpunct<char> {
        char do_decimal_point() const override { return ','; }
        char do_thousands_sep() const override { return '.'; }
        std::string do_grouping() const override { return "\3"; }
    };
    // The locale owns the new facet and deletes it. The old one is put back at the end, as the
    // global locale would reach the other tests too.
    const std::locale before = std::locale::global(std::locale(std::locale(), new Comma));
    EXPECT_EQ(readNumber("4.99"), 4.99);
    EXPECT_EQ(readNumber("-12"), -12);
    // The whole text must be a number: blanks, signs of currency and leftovers spoil it, and 1e999
    // is too large for a double.
    for (const char* text : {"", " 4", "4,99", "4.99 ", "$4.99", "1e999", "nan"})
        EXPECT_FALSE(readNumber(text)) << text;
    std::locale::global(before);
}
