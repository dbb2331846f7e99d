/*
 * Checks the title picture and the ring that shows how far loading has come. The first tests ask
 * titlePicture for the file and the ring's height on given screens, then build a LoadingScreen to
 * see that the picture covers the screen without losing the name. The ring's tests move a clock by
 * hand and advance the stage, reading the sectors' rotation and counting how often the ring tells
 * that it has arrived.
 */
#include <gtest/gtest.h>

#include "app/loading_ring.h"
#include "app/loading_screen.h"
#include "device/profile.h"
#include "stage/stage.h"

namespace {

// A screen in pixels, and the picture and height of the ring expected on it.
struct Title {
    bool apple;
    int width;
    int height;
    const char* file;
    double ringY;
};

class Titles : public testing::TestWithParam<Title> {};

TEST_P(Titles, FitTheScreen) {
    const Title& expected = GetParam();
    device::Profile phone;
    phone.system = expected.apple ? device::System::apple : device::System::android;
    phone.pixelWidth = expected.width;
    phone.pixelHeight = expected.height;
    // The stage is as high as the screen has pixels, so ringY comes out in pixels too.
    const auto title = titlePicture(phone, expected.height);
    EXPECT_EQ(title.file, expected.file);
    EXPECT_NEAR(title.ringY, expected.ringY, 0.01);
}

// Where ringY is a sum, it starts at the middle of the screen and goes down by 0.3725 of the
// height of a picture as wide as the screen. For 1080 x 2340 that is 1170 + 0.3725 * 2338.56,
// about 2041.1.
INSTANTIATE_TEST_SUITE_P(Screens, Titles,
                         testing::Values(Title{true, 768, 1024, "Default-Portrait.png", 1024 * 0.871},
                                         Title{true, 640, 960, "Default@2x.png", 960 * 0.871},
                                         Title{true, 1536, 2048, "Default-Portrait.png", 2048 * 0.916},
                                         Title{true, 1488, 2266, "Default@2x.png", 1961.072},
                                         Title{true, 750, 1334, "Default-667h@2x.png", 1334 * 0.871},
                                         Title{true, 1125, 2436, "Default-812h@3x.png", 2436 * 0.871},
                                         Title{true, 1170, 2532, "Default-812h@3x.png", 2532 * 0.8725},
                                         Title{false, 1080, 1920, "Splash-736h@3x.png", 1920 * 0.871},
                                         Title{false, 1080, 2340, "Splash-812h@3x.png",
                                               1170 + 0.5 * 0.745 * 1080 * 2.1653333333333333},
                                         Title{false, 800, 1280, "Splash-800x1280.png", 1280 * 0.872},
                                         Title{false, 1024, 1280, "Splash-Portrait.png", 1280 * 0.871},
                                         Title{false, 900, 1824, "Splash-812h@3x.png",
                                               912 + 0.5 * 0.745 * 900 * 2.1653333333333333},
                                         Title{false, 1216, 1824, "Splash@2x.png", 1824 * 0.867}));

/** Pictures of another shape than the screen are enlarged until they cover it. */
TEST(TitlePicture, ShowsTheWholeNameOnEveryScreen) {
    // So much may be cut off: a picture 800 wide on a screen of 768 loses 16 on each side and may
    // lose 26.4.
    constexpr double besideName = 0.033;  // of the picture's width, on each side
    using device::System;
    constexpr struct {
        System system;
        int width, height;
    } screens[] = {
        {System::apple, 1488, 2266},   {System::apple, 1640, 2360},   {System::apple, 1668, 2420},
        {System::apple, 1536, 2048},   {System::apple, 640, 960},     {System::apple, 1170, 2532},
        {System::android, 1440, 2160}, {System::android, 1536, 2048}, {System::android, 1200, 1920},
        {System::android, 1080, 2340}, {System::android, 1440, 3200}};
    for (const auto& [system, width, height] : screens) {
        // Names the screen in the message when one of the checks fails.
        SCOPED_TRACE(std::to_string(width) + " x " + std::to_string(height));
        device::Profile phone;
        phone.system = system;
        phone.pixelWidth = width;
        phone.pixelHeight = height;
        stage::HandClock clock;
        stage::Stage stage{
            {.width = static_cast<double>(width), .height = static_cast<double>(height), .assets = ASSETS},
            clock};
        const LoadingScreen screen(stage, stage.layer(), phone);
        const auto picture = screen.group->child(2)->bounds();
        EXPECT_GE(picture.xMin + besideName * picture.width(), 0);
        EXPECT_LE(picture.xMax - besideName * picture.width(), width);
        // Half a pixel is left for rounding; otherwise the picture must reach from top to bottom.
        EXPECT_LE(picture.yMin, 0.5);
        EXPECT_GE(picture.yMax, height - 0.5);
    }
}

struct Ring : testing::Test {
    stage::HandClock clock;
    stage::Stage stage{{.width = 768, .height = 1024, .assets = ASSETS}, clock};
    LoadingRing ring{stage, stage.root(), 384, 892};
    int completed = 0;
    // Held as a member, to go on counting for the whole test.
    std::shared_ptr<void> heard = ring.completed.listen([this] { completed++; });

    // Goes in steps of 10 milliseconds with a frame after each, so pass(150) draws 15 frames.
    void pass(int milliseconds) {
        for (int i = 0; i < milliseconds; i += 10) {
            clock.advance(10);
            stage.advance();
        }
    }
    double angle(int sector) { return group()->child(sector)->rotation; }
    // The ring is the first thing put on the root, and children are numbered from 1.
    stage::Group* group() { return dynamic_cast<stage::Group*>(&*stage.root()->child(1)); }
};

TEST_F(Ring, FansOutAsFarAsItHasCome) {
    ring.goTo(0.1);
    pass(150);
    EXPECT_EQ(completed, 0);
    pass(100);
    EXPECT_EQ(completed, 1);
    // A tenth of the way is 36 degrees. Sectors stand 10 degrees apart: the fourth reaches its 30,
    // the fifth would stand at 40 and stops at 36, as the last one does.
    EXPECT_DOUBLE_EQ(angle(4), 30);
    EXPECT_DOUBLE_EQ(angle(5), 36);
    EXPECT_DOUBLE_EQ(angle(36), 36);
    // More than the whole counts as the whole, so the last sector ends at 360 and not at 540.
    ring.goTo(1.5);
    pass(250);
    EXPECT_DOUBLE_EQ(angle(35), 340);
    EXPECT_DOUBLE_EQ(angle(36), 360);
}

TEST_F(Ring, TellsOnlyOfTheLastMove) {
    ring.goTo(0.4);
    pass(100);
    ring.goTo(0.75);
    pass(500);
    // The move to 0.4 was replaced before it ended and must not be told of.
    EXPECT_EQ(completed, 1);
    ring.goTo(0.2, 0);
    // Neither the replaced move nor the one started with true adds to the count, though 200
    // milliseconds outlast its 100.
    ring.goTo(0.8, 100, true);
    pass(200);
    EXPECT_EQ(completed, 1);
}

TEST_F(Ring, StandsWhilePausedAndStartsAnew) {
    ring.goTo(0.5);
    ring.pause();
    // Twice the time a move needs passes without an arrival; after resume the ring still gets
    // there.
    pass(500);
    EXPECT_EQ(completed, 0);
    ring.resume();
    pass(250);
    EXPECT_EQ(completed, 1);
    ring.reset();
    // Back at the start at once, without waiting for a frame.
    EXPECT_DOUBLE_EQ(angle(36), 0);
}

}  // namespace
