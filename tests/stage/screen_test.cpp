/*
 * Checks how a 768 by 1024 design is fitted into windows of other shapes, and that window
 * fractions map back to its coordinates with the centre fixed.
 */
#include <gtest/gtest.h>

#include "stage/stage.h"

using namespace stage;

TEST(Screen, ShowsMoreThanTheContentAboveAndBelowIt) {
    struct Case {
        int width, height;
        Point actual;
    };
    const HandClock clock;
    for (const auto& [width, height, actual] : {
             Case{768, 1024, {768, 1024}},
             Case{1536, 2048, {768, 1024}},
             Case{1536, 2100, {768, 1050}},
             Case{900, 1024, {768, 1024}},
         }) {
        const Stage stage({.width = 768, .height = 1024, .pixelWidth = width, .pixelHeight = height}, clock);
        EXPECT_EQ(stage.actualWidth(), actual.x) << width;
        EXPECT_EQ(stage.actualHeight(), actual.y) << height;
        const Point corner = stage.fromWindow(0, 0);
        // At 900 pixels the scale stays 1, so the 132 spare pixels split into 66 on either side;
        // yet actualWidth remains 768.
        EXPECT_NEAR(corner.x, width == 900 ? -66 : 0, 1e-9) << width;
        EXPECT_NEAR(corner.y, (1024 - actual.y) / 2, 1e-9) << height;
        const Point middle = stage.fromWindow(0.5, 0.5);
        EXPECT_NEAR(middle.x, 384, 1e-9);
        EXPECT_NEAR(middle.y, 512, 1e-9);
    }
}
