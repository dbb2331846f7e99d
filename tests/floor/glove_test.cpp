/*
 * Checks when the glove taps, with which hand, and how fast better ones are.
 */
#include "floor/glove.h"

#include <gtest/gtest.h>

namespace {

using Side = GloveTaps::Side;

// One look that finds work brings ten taps, even if nobody works any more; then it looks again.
// begin() drops the rest.
TEST(GloveTest, looksNowAndThenWhetherAnybodyWorks) {
    GloveTaps taps;
    EXPECT_EQ(taps.next(false), Side::none);
    EXPECT_EQ(taps.next(false), Side::none);
    EXPECT_EQ(taps.next(true), Side::right);
    EXPECT_EQ(taps.next(false), Side::left);
    for (int tap = 3; tap <= 10; ++tap) EXPECT_NE(taps.next(false), Side::none) << tap;
    EXPECT_EQ(taps.next(false), Side::none);
    EXPECT_EQ(taps.next(true), Side::right);
    taps.begin();
    EXPECT_EQ(taps.next(false), Side::none);
}

TEST(GloveTest, betterOnesAreFaster) {
    EXPECT_EQ(glovePeriod(1), 100);
    EXPECT_EQ(glovePeriod(2), 60);
    EXPECT_EQ(glovePeriod(3), 35);
}

}  // namespace
