#include "game/numbers.h"

#include <gtest/gtest.h>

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

TEST(Numbers, countDownInMinutesAndSeconds) {
    EXPECT_EQ(formatMinutesSeconds(0), "0:00");
    EXPECT_EQ(formatMinutesSeconds(59.9), "0:59");
    EXPECT_EQ(formatMinutesSeconds(65), "1:05");
    EXPECT_EQ(formatMinutesSeconds(3600), "60:00");
}
