/*
 * Exercises the tweens of a stage against a clock that moves only by hand, so that positions can
 * be computed beforehand. A tween is started on a box, time is passed, and the box's fields, the
 * tween's handle and the number of finished calls are compared. Most tests use pass(), which moves
 * the clock first and then advances the stage once, however long the time was; the tests of
 * pictures call play() instead, until it returns false. Each test gets a fixture of its own, with
 * a new stage and box and the count at zero.
 */
#include "stage/tween.h"

#include <gtest/gtest.h>

#include "stage/stage.h"

namespace stage {
namespace {

struct TweenTest : testing::Test {
    HandClock clock;
    Stage stage{{.width = 100, .height = 100}, clock};
    Tweens& tweens = stage.tweens;
    Ref<Box> box = stage.root()->box(10, 10);
    int done = 0;
    Tweens::Done count = [this] { done++; };

    // One call is one advance of the stage, so a long time shows what fits into a single frame:
    // pass(1000) lets a tween of 10 ms end, but does not move the one that its end starts.
    void pass(std::int64_t milliseconds) {
        clock.advance(milliseconds);
        stage.advance();
    }
};

TEST_F(TweenTest, easesFromNothingToAll) {
    const struct {
        Ease ease;
        double quarter;
        double half;
    } curves[] = {
        {Ease::linear, 0.25, 0.5},     {Ease::inQuad, 0.0625, 0.25},      {Ease::outQuad, 0.4375, 0.75},
        {Ease::inOutQuad, 0.125, 0.5}, {Ease::inExpo, 0.005524, 0.03125}, {Ease::outExpo, 0.823223, 0.96875},
    };
    // For inExpo a quarter is 2^(10 * (0.25 - 1)) = 2^-7.5, about 0.005524. That formula gives
    // 2^-10 at 0, so the ends have to be exact, while the values between may differ by a
    // millionth.
    for (const auto& [ease, quarter, half] : curves) {
        const int name = static_cast<int>(ease);
        EXPECT_EQ(eased(ease, 0), 0) << name;
        EXPECT_NEAR(eased(ease, 0.25), quarter, 1e-6) << name;
        EXPECT_NEAR(eased(ease, 0.5), half, 1e-6) << name;
        EXPECT_EQ(eased(ease, 1), 1) << name;
    }
}

TEST_F(TweenTest, readsItsStartAfterTheDelayAndEndsExactly) {
    tweens.start(box, {.x = 0.1, .alpha = 0}, {.time = 300, .delay = 100}, count);
    tweens.start(box, {.y = 30}, {.time = 100, .by = true});
    pass(50);
    EXPECT_EQ(box->x, 0);
    EXPECT_EQ(box->y, 15);
    box->x = 50;  // the tween begins here
    box->scaleX = 2;
    // This pass uses up the rest of the delay, 50 + 50 = 100. The next one is half of the 300, so
    // x is 50 + (0.1 - 50) / 2 = 25.05, counted from the x written during the delay and not from
    // the 0 at the start.
    pass(50);
    pass(150);
    EXPECT_DOUBLE_EQ(box->x, 25.05);
    EXPECT_EQ(box->alpha, 0.5);
    EXPECT_EQ(done, 0);
    pass(1000);
    // Adding the whole difference to 50 gives 0.1 only up to a rounding error, so this exact
    // comparison demands the target itself.
    EXPECT_EQ(box->x, 0.1);
    EXPECT_EQ(box->alpha, 0);
    EXPECT_EQ(box->y, 30);
    EXPECT_EQ(box->scaleX, 2);
    pass(10);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(tweens.count(), 0);
}

TEST_F(TweenTest, oneLinkOfAChainEndsInAFrame) {
    Tween link;
    std::function<void()> next = [&] {
        if (++done < 3) link = tweens.start(box, {.x = 10}, {.time = 10, .by = true}, next);
    };
    // Here done becomes 1 and the first link starts. In the long frame it ends, done becomes 2 and
    // the second link starts without getting the time left over. Only the passes of 5 and 5 move
    // that one, to 15 and then to its end, where done is 3 and no link follows.
    next();
    Timer timer(stage.schedule);
    timer.after(5, [&] { tweens.start(box, {.y = 10}, {.time = 1}); });
    pass(1000);
    EXPECT_EQ(done, 2);
    EXPECT_EQ(box->x, 10);
    EXPECT_EQ(box->y, 0) << "began in this frame";
    EXPECT_TRUE(link.running());
    pass(5);
    EXPECT_EQ(box->x, 15);
    EXPECT_EQ(box->y, 10);
    pass(5);
    EXPECT_EQ(done, 3);
    EXPECT_FALSE(link.running());
}

TEST_F(TweenTest, cancelledItStaysAndCallsNothing) {
    const auto other = stage.root()->box(10, 10);
    auto byHandle = tweens.start(box, {.x = 100}, {.time = 100}, count);
    auto another = tweens.start(box, {.y = 100}, {.time = 100}, count);
    tweens.start(box, {.rotation = 100}, {.time = 100}, count);
    tweens.start(other, {.x = 100}, {.time = 100}, count);
    pass(10);
    byHandle.cancel();
    pass(10);
    another.cancel();
    // An empty reference cancels nothing: the rotation still goes on to 30, and the other box
    // keeps moving.
    tweens.cancel(Ref<Object>());
    pass(10);
    tweens.cancel(box);
    pass(10);
    other->remove();
    pass(100);
    EXPECT_EQ(box->x, 10);
    EXPECT_EQ(box->y, 20);
    EXPECT_EQ(box->rotation, 30);
    EXPECT_EQ(other->x, 40);
    EXPECT_EQ(done, 0);
    byHandle.cancel();
    Tween().cancel();
    EXPECT_FALSE(tweens.start(other, {.x = 1}, {}, count).running());
}

TEST_F(TweenTest, pausesInItsDelayAndInItsCourse) {
    auto tween = tweens.start(box, {.x = 100}, {.time = 100, .delay = 100}, count);
    pass(50);
    tween.pause();
    pass(500);
    tween.resume();
    // Half of the delay was left at the pause, so 50 of these go to it and 50 to the movement.
    pass(100);
    EXPECT_EQ(box->x, 50);
    tween.pause();
    tween.pause();
    pass(500);
    EXPECT_EQ(box->x, 50);
    EXPECT_TRUE(tween.running());
    // One resume is enough after two pauses.
    tween.resume();
    pass(50);
    EXPECT_EQ(box->x, 100);
    EXPECT_EQ(done, 1);
}

TEST_F(TweenTest, mayDestroyItsObjectAndCancelOthersWhenItEnds) {
    Tween next;
    tweens.start(box, {.x = 1}, {.time = 10}, [&] {
        box.remove();
        next.cancel();
        done++;
    });
    // A second reference, to read the box after the first tween's end has removed it.
    const auto kept = box;
    tweens.start(box, {.y = 1}, {.time = 10}, count);
    next = tweens.start(stage.root(), {.y = 1}, {.time = 10}, count);
    pass(10);
    EXPECT_EQ(done, 1);
    EXPECT_EQ(kept->y, 0);
    EXPECT_EQ(tweens.count(), 0);
}

TEST_F(TweenTest, doesNotJumpAfterALongLoad) {
    Timer timer(stage.schedule);
    timer.after(1, [&] {
        clock.advance(3000);
        tweens.start(box, {.x = 100}, {.time = 200}, count);
    });
    clock.advance(16);
    stage.frame();
    pass(20);
    EXPECT_EQ(box->x, 60);  // a hundred of the load, and the frame's own
}

/** However the pictures fall between the steps, and where one link of a chain follows the other. */
TEST_F(TweenTest, movesEvenlyFromPictureToPicture) {
    // Each link moves 1 per millisecond, so pictures of 7 and 9 ms may lie 1 off the mean of 8. In
    // 60 pictures 480 ms go by and the chain changes links four times; time lost at a change would
    // show as too short a move.
    std::function<void()> next = [&] { tweens.start(box, {.x = 100}, {.time = 100, .by = true}, next); };
    next();
    double before = 0;
    for (int pictures = 0; pictures < 60; ++pictures) {
        clock.advance(pictures % 2 == 0 ? 7 : 9);
        while (stage.play()) {
        }
        EXPECT_NEAR(box->x - before, 8, 1.01) << pictures;
        before = box->x;
    }
}

TEST_F(TweenTest, whatIsStoppedBetweenTwoPicturesStaysWhereItWasSeen) {
    Tween moves = tweens.start(box, {.x = 1000}, {.time = 1000});
    Timer stops(stage.schedule);
    // The stop falls between the ninth picture at 99 ms and the tenth at 110, and the box may not
    // step back behind what was already seen.
    stops.after(100, [&] { moves.cancel(); });
    double before = 0;
    for (int pictures = 0; pictures < 20; ++pictures) {
        clock.advance(11);
        while (stage.play()) {
        }
        EXPECT_GE(box->x, before) << pictures;
        before = box->x;
    }
}

TEST_F(TweenTest, standsStillWithTheStage) {
    tweens.start(box, {.x = 100}, {.time = 100});
    pass(10);
    stage.standStill(true);
    pass(5000);
    clock.advance(5000);  // a phone that sleeps draws no frames either
    stage.standStill(false);
    // Neither of the 5000 counts, so 10 before and 10 after make 20.
    pass(10);
    EXPECT_EQ(box->x, 20);
}

}  // namespace
}  // namespace stage
