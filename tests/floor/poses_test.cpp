/*
 * Checks the table of tool poses and how halfStroke divides a stroke's time between the hit and
 * the way back. For each tool one half strikes and the other does not, but which comes first
 * depends on the tool.
 */
#include "floor/poses.h"

#include <gtest/gtest.h>

namespace {

TEST(PosesTest, everyStrokeGoesDownAndUpInItsTime) {
    for (int tool = 1; tool <= 11; ++tool) {
        const ToolPose& pose = poseOf(tool);
        const HalfStroke first = halfStroke(pose, 1, 1000, 0);
        const HalfStroke second = halfStroke(pose, 2, 1000, 0);
        EXPECT_NE(first.strikes, second.strikes) << tool;
        EXPECT_DOUBLE_EQ(first.time + second.time, 1000) << tool;
    }
}

TEST(PosesTest, hittingIsQuickAndOnlyTheWayBackHasHaste) {
    const HalfStroke hit = halfStroke(poseOf(1), 1, 35, -5);
    EXPECT_TRUE(hit.strikes);
    // Tool 1 hits in a twentieth of the stroke: 35 * 0.05 = 1.75. The way back gets the other
    // 33.25, and the haste of -5 makes it 28.25.
    EXPECT_DOUBLE_EQ(hit.time, 1.75);
    EXPECT_FALSE(hit.wavers);
    EXPECT_DOUBLE_EQ(halfStroke(poseOf(1), 2, 35, -5).time, 28.25);
    // Tool 7 hits in its second half, a tenth of 1000. Its first half is the way back, so that one
    // carries the haste: 900 - 5 = 895.
    EXPECT_DOUBLE_EQ(halfStroke(poseOf(7), 2, 1000, -5).time, 100);
    EXPECT_DOUBLE_EQ(halfStroke(poseOf(7), 1, 1000, -5).time, 895);
}

TEST(PosesTest, whatIsSwungStaysOnTheMaterialsSideOfTheFace) {
    for (int tool = 1; tool <= 11; ++tool) {
        const ToolPose& pose = poseOf(tool);
        if (pose.swing == Swing::stir || pose.rotation == pose.hitRotation) continue;
        EXPECT_LT(pose.rest.x + pose.raised.x, 0) << tool;
        EXPECT_LT(pose.rest.x + pose.hit.x, 0) << tool;
    }
}

TEST(PosesTest, anUnknownToolIsHeldLikeAChisel) {
    for (int tool : {0, -3, 12}) EXPECT_EQ(&poseOf(tool), &poseOf(chisel)) << tool;
}

}  // namespace
