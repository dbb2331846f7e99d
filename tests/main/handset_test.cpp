#include "main/handset.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <filesystem>

namespace {

class HandsetTest : public testing::Test {
  protected:
    HandsetTest() {
        timer.every(100, [this] { ++ticks; });
    }
    ~HandsetTest() override { std::filesystem::remove_all(folder); }

    /** How often the timer fired meanwhile. */
    int pass(std::int64_t milliseconds) {
        ticks = 0;
        for (const auto end = clock.now() + milliseconds; clock.now() < end;) {
            clock.advance(20);
            handset.frame(false);
        }
        return ticks;
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("brontell_handset_" + std::to_string(getpid()));
    stage::HandClock clock;
    Handset handset{device::Profile{}, {.assets = ASSETS, .documents = folder}, clock};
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
    handset.phone.device.ads.start("", "", [](device::AdEvent) {});
    handset.phone.device.ads.loadVideo();
    pass(2000);
    handset.phone.device.ads.showVideo();
    EXPECT_EQ(pass(3000), 0);
    pass(1000);
    EXPECT_EQ(pass(1000), 10);
}

}  // namespace
