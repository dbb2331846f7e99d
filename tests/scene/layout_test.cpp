/*
 * Checks how a screen's size and insets decide the kind of phone, the scale of the pictures and
 * the height of the boss's line, and where the tables stand on a tablet.
 */
#include "scene/layout.h"

#include <gmock/gmock.h>

#include "device/profile.h"

namespace {

struct Phone {
    const char* name;
    int width, height;
    device::Insets insets;
    bool apple;
    // and what comes of it
    bool iPad, iPhone4;
    double scaler, scalerY, bossLineY;
};

class LayoutTest : public testing::TestWithParam<Phone> {};

TEST_P(LayoutTest, sortsThePhoneByItsScreen) {
    const Phone& phone = GetParam();
    // A copy of a known profile lends whatever isn't set below; size and insets come from the
    // case.
    device::Profile profile = *device::findProfile(phone.apple ? "apple" : "android");
    profile.pixelWidth = phone.width;
    profile.pixelHeight = phone.height;
    profile.insets = phone.insets;
    const Layout layout = layoutFor(profile);
    EXPECT_EQ(layout.iPad, phone.iPad);
    EXPECT_EQ(layout.iPhone4, phone.iPhone4);
    EXPECT_NEAR(layout.scaler, phone.scaler, 1e-9);
    EXPECT_NEAR(layout.scalerY, phone.scalerY, 1e-9);
    EXPECT_NEAR(layout.bossLineY, phone.bossLineY, 1e-9);
}

// About 1.659. The longer screen of the same width below gets 1080 / 640 = 1.6875 instead, so
// width alone doesn't settle the scale.
constexpr double tall = 1080 / 768.0 * 1.18;
INSTANTIATE_TEST_SUITE_P(
    , LayoutTest,
    testing::Values(Phone{"tablet", 768, 1024, {}, false, true, false, 1, 1, 196},
                    Phone{"phone", 1080, 1920, {}, false, false, false, tall, tall, 0.173 * 1920},
                    Phone{"short", 640, 960, {}, false, false, true, 1, 1, 0.201 * 960},
                    Phone{"tallSmall", 640, 1136, {}, false, false, false, 1, 1, 0.175 * 1136},
                    Phone{"squat", 600, 976, {}, false, false, true, 0.9375, 0.9375, 0.201 * 976},
                    Phone{"wide", 1200, 1920, {}, false, false, true, 1.78125, 1.78125, 0.201 * 1920},
                    Phone{"long", 1080, 2340, {}, false, false, false, 1.6875, 1.6875, 0.173 * 2340},
                    Phone{"bar", 768, 1024, {.bottom = 20}, false, true, false, 1, 0.965, 192},
                    Phone{"silentNotch",
                          1125,
                          2436,
                          {},
                          true,
                          false,
                          false,
                          1125 / 640.0,
                          1125 / 640.0 * 2202 / 2436,
                          0.173 * 2436 + 132}),
    [](const auto& test) { return std::string(test.param.name); });

TEST(TablesTest, standInThreeColumnsAndRows) {
    const Layout tablet = layoutFor(*device::findProfile("tablet"));
    // Index 0 is unused, as tables count from 1. Table 6 is the third in the second row, so its
    // item lies at 616 - 57 = 559 and 602 + 17 = 619.
    EXPECT_THAT(tablet.workerLocationsX, testing::ElementsAre(0, 152, 384, 616));
    EXPECT_THAT(tablet.workerLocationsY, testing::ElementsAre(0, 390, 602, 814));
    EXPECT_EQ(tablet.itemPositionsX[6], 616 - 57);
    EXPECT_EQ(tablet.itemPositionsY[6], 602 + 17);
}

}  // namespace
