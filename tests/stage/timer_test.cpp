/*
 * Drives a Schedule and its Timers with a clock that the tests move by hand, so that weeks pass in
 * an instant. Moving the clock calls nobody: pass moves it by one frame and then lets the schedule
 * make the calls that have come due, several in one frame if it was long.
 */
#include "stage/timer.h"

#include <gmock/gmock.h>

#include <memory>
#include <string>

namespace stage {
namespace {

using testing::ElementsAre;

struct TimerTest : testing::Test {
    HandClock clock;
    Schedule schedule{clock};
    Timer timer{schedule};
    int calls = 0;
    Timer::Call count = [this] { calls++; };

    void pass(std::int64_t milliseconds, std::int64_t frame = 1) {
        for (std::int64_t end = clock.now() + milliseconds; clock.now() < end;) {
            // The last frame is cut short to land exactly on the end, so 18000 ms in frames of 7
            // don't overshoot.
            clock.advance(std::min(frame, end - clock.now()));
            schedule.advance();
        }
    }
};

TEST_F(TimerTest, keepsItsBeatAtAnyFrameRate) {
    for (const int frame : {1, 7, 16, 17, 33, 100, 250}) {
        calls = 0;
        timer.every(18, count);
        pass(18'000, frame);
        EXPECT_EQ(calls, 1000) << frame << " ms a frame";
    }
}

TEST_F(TimerTest, waitsForWeeks) {
    // 30 days are 2592000000 ms, more than a signed 32 bit number holds, so the product has to be
    // wide from its first factor.
    constexpr std::int64_t month = std::int64_t{30} * 24 * 60 * 60 * 1000;
    timer.after(month, count);
    pass(month - 1, 60'000);
    EXPECT_EQ(calls, 0);
    pass(1);
    EXPECT_EQ(calls, 1);
}

TEST_F(TimerTest, catchesUpAQuarterOfASecondAfterAStall) {
    Timer slow(schedule);
    Timer thrice(schedule);
    int slowCalls = 0;
    int thriceCalls = 0;
    timer.every(100, count);
    slow.every(1000, [&] { slowCalls++; });
    thrice.every(
        10, [&] { thriceCalls++; }, 3);
    // A single frame. Beats more than 250 ms old are dropped, yet thrice still gets its three
    // calls, though their times, 10 to 30, are long past.
    pass(10'050, 10'050);
    EXPECT_EQ(calls, 3);      // those of 9800, 9900 and 10000
    EXPECT_EQ(slowCalls, 1);  // the one of 10000
    EXPECT_EQ(thriceCalls, 3);
    pass(50);  // and the beat is the old one
    EXPECT_EQ(calls, 4);
    EXPECT_EQ(schedule.count(), 2);
}

TEST_F(TimerTest, callsInTheOrderOfTheirTimes) {
    std::string order;
    Timer second(schedule);
    Timer third(schedule);
    timer.every(20, [&] { order += 'a'; });
    second.after(30, [&] { order += 'b'; });
    third.after(20, [&] { order += 'c'; });
    pass(45, 45);
    EXPECT_EQ(order, "acba");
}

TEST_F(TimerTest, oneMillisecondIsTheNextFrame) {
    timer.after(1, [this] {
        calls++;
        // Counted from the first call's time this would be due at 2, within the same frame of 16,
        // but it has to wait for the next one.
        timer.after(1, count);
    });
    pass(16, 16);
    EXPECT_EQ(calls, 1);
    pass(16, 16);
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(timer.running());
}

TEST_F(TimerTest, endsWithinItsOwnCall) {
    auto owned = std::make_unique<Timer>(schedule);
    const auto held = std::make_shared<int>(0);  // what the call holds must live until it returns
    timer.every(10, [this] {
        // Five beats are due in the first frame of 50, so the cancel must also stop the three that
        // remain in it.
        if (++calls == 2) timer.cancel();
    });
    owned->every(10, [&owned, held] {
        owned.reset();
        ++*held;
    });
    pass(100, 50);
    EXPECT_EQ(calls, 2);
    EXPECT_EQ(*held, 1);
    EXPECT_EQ(held.use_count(), 1);
}

TEST_F(TimerTest, pauseGivesTheTimeLeft) {
    timer.every(100, count, 2);
    pass(130);
    // The second beat is due at 200, which leaves 70 at 130; pausing again later doesn't change
    // that.
    EXPECT_EQ(timer.pause(), 70);
    pass(1000);
    EXPECT_EQ(timer.pause(), 70);
    EXPECT_TRUE(timer.running() && timer.paused());
    timer.resume();
    pass(69);
    EXPECT_EQ(calls, 1);
    pass(1);
    EXPECT_EQ(calls, 2);
    EXPECT_FALSE(timer.running());
    EXPECT_EQ(timer.pause(), 0);
    timer.resume();
    timer.cancel();
    pass(200);
    EXPECT_EQ(calls, 2);
}

struct Names : TimerList {
    using TimerList::TimerList;
    NamedTimer work{*this};
    NamedTimer blink{*this};
};

TEST_F(TimerTest, aNameHoldsOneTimer) {
    Names names(schedule);
    names.work.every(10, [] { FAIL() << "was replaced"; });
    names.work.every(10, count);
    names.blink.every(10, count);
    timer.every(10, count);
    pass(10);
    EXPECT_EQ(calls, 3);
    // Ends work and blink but not timer, which isn't in the list and makes the fourth call.
    names.cancelAll();
    pass(10);
    EXPECT_EQ(calls, 4);
}

}  // namespace
}  // namespace stage
