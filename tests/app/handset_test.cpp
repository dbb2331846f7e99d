/*
 * Checks which time counts for the game by letting a timer on the handset's stage fire every 100
 * milliseconds. The clock is moved by hand and frames are drawn in steps of 20, so a second of
 * play gives 10 ticks, while time put away or under a video gives none.
 */
#include "app/handset.h"

#include <gtest/gtest.h>

#include "folder.h"

namespace {

class HandsetTest : public testing::Test {
  protected:
    HandsetTest() {
        timer.every(100, [this] { ++ticks; });
    }

    /** How often the timer fired meanwhile. */
    int pass(std::int64_t milliseconds) {
        ticks = 0;
        for (const auto end = clock.now() + milliseconds; clock.now() < end;) {
            clock.advance(20);
            handset.frame(false);
        }
        return ticks;
    }

    Folder folder;
    stage::HandClock clock;
    // Declared after the folder and the clock it is built from, and before the timer that runs on
    // its stage.
    Handset handset{device::Profile{}, {.assets = ASSETS, .documents = folder.path}, clock};
    stage::Timer timer{handset.stage.schedule};
    int ticks = 0;
};

TEST_F(HandsetTest, TheTimePutAwayIsNotCaughtUp) {
    EXPECT_EQ(pass(1000), 10);
    handset.suspend();
    clock.advance(3'600'000);
    handset.resume();
    EXPECT_EQ(pass(1000), 10);
}

TEST_F(HandsetTest, TheGameStandsStillUnderAnAdvertisement) {
    handset.phone.device.ads.start("", "", false, [](device::AdEvent) {});
    handset.phone.device.ads.loadVideo();
    pass(2000);
    handset.phone.device.ads.showVideo();
    EXPECT_EQ(pass(3000), 0);
    pass(1000);
    EXPECT_EQ(pass(1000), 10);
}

}  // namespace
