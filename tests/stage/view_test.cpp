/*
 * Checks what a view offers for its lifetime: buttons, touches, timers, tweens and signals. The
 * tests send touches to the stage and pass time on a hand clock; the callbacks write into one
 * shared string, heard, whose order shows what was called and when. A button answers the release
 * first and acts only after a spring back of 100 ms, so a test has to pass that time before it
 * looks for the action. The last two tests destroy the view, once from outside and then from
 * within its own callbacks.
 */
#include "stage/view.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>

namespace stage {
namespace {

using Phase = Touch::Phase;

/** A view that opens what it would keep to itself. */
struct OpenView : View {
    using View::after;
    using View::button;
    using View::listen;
    using View::onTouch;
    using View::tween;
    using View::View;
    using View::whileHere;
};

// The view is held by a pointer so that a test can end it early while the stage and the box live
// on. Placed at 100, the box of 100 reaches from 50 to 150, which is what the x of the touches
// refers to.
struct ViewTest : testing::Test {
    HandClock clock;
    Stage stage{{.width = 200, .height = 200}, clock};
    Ref<Box> box = stage.root()->box(100, 100);
    std::unique_ptr<OpenView> view = std::make_unique<OpenView>(stage);
    std::string heard;

    ViewTest() {
        box->place(100, 100);
        box->scaleX = -1;  // mirrored, as some buttons are
    }

    std::function<void()> say(const char* word) {
        return [this, word] { heard += word; };
    }
    void pass(std::int64_t milliseconds) {
        clock.advance(milliseconds);
        stage.advance();
    }
    void touch(Phase phase, double x, std::int64_t finger = 1) { stage.touch(phase, finger, x, 100); }
    // The letters tell the calls apart: dsu is a press that was let go on the button, du one that
    // was not.
    Press spoken() { return {.down = say("d"), .up = say("u"), .sound = say("s")}; }
};

TEST_F(ViewTest, aButtonSpringsBackAndThenActs) {
    view->button(box, spoken(), say("A"));
    touch(Phase::began, 51);
    EXPECT_EQ(box->scaleX, -0.95);
    EXPECT_EQ(box->scaleY, 0.95);
    // Pressed, the box reaches only from 52.5 to 147.5, yet 51 still counts as a release on it.
    touch(Phase::ended, 51);  // on the edge that the pressed button has left
    pass(50);
    // Half of the 100 ms has gone, so half of the missing 0.05 is back.
    EXPECT_DOUBLE_EQ(box->scaleY, 0.975);
    touch(Phase::began, 100);  // too early for the next press
    touch(Phase::ended, 100);
    EXPECT_EQ(heard, "dsu");
    pass(50);
    EXPECT_EQ(heard, "dsuA");
    EXPECT_EQ(box->scaleX, -1);
    touch(Phase::began, 100);
    touch(Phase::ended, 100);
    pass(100);
    EXPECT_EQ(heard, "dsuAdsuA");
}

// Leaving the button calls up at once, and moving back calls down again, hence dudu. When the
// finger comes back only with its release there is no second down, but the sound, up and the
// action still follow: dusuA.
TEST_F(ViewTest, aButtonLetGoOutsideOnlySpringsBack) {
    const struct {
        const char* what;
        std::function<void()> touches;
        const char* heard;
    } cases[] = {
        {"ended outside", [this] { touch(Phase::moved, 10), touch(Phase::ended, 10); }, "du"},
        {"ended outside at once", [this] { touch(Phase::ended, 10); }, "du"},
        {"cancelled", [this] { touch(Phase::cancelled, 100); }, "du"},
        {"taken by another", [this] { stage.root()->hold(1), touch(Phase::ended, 100); }, "du"},
        {"left, back, cancelled",
         [this] { touch(Phase::moved, 10), touch(Phase::moved, 90), stage.cancelTouches(); }, "dudu"},
        {"left and back", [this] { touch(Phase::moved, 10), touch(Phase::ended, 90); }, "dusuA"},
    };
    // One button serves all the cases, so each has to leave it at rest and ready for the next
    // press.
    view->button(box, spoken(), say("A"));
    for (const auto& test : cases) {
        heard.clear();
        touch(Phase::began, 100);
        test.touches();
        pass(15);
        pass(200);
        EXPECT_EQ(heard, test.heard) << test.what;
        EXPECT_EQ(box->scaleY, 1) << test.what;
    }
}

TEST_F(ViewTest, aButtonKnowsItsRestAndItsGuard) {
    bool open = false;
    stage.root()->onTouch([this](const Touch&) {
        heard += "r";
        return false;
    });
    bool ready = true;
    const Press press{
        .rest = {2, 3}, .guard = [&] { return open; }, .ready = [&] { return ready; }, .keeps = false};
    // A guard that says no lets the touch go on to the root, hence rr, and the rest scale is not
    // applied yet. With keeps false the root also hears the touches that the open button takes:
    // four more, from two fingers.
    view->button(box, press, say("A"));
    touch(Phase::began, 100);
    touch(Phase::ended, 100);
    EXPECT_EQ(heard, "rr");
    EXPECT_EQ(box->scaleY, 1);
    open = true;
    touch(Phase::began, 100);
    touch(Phase::began, 110, 2);  // a second finger changes nothing
    touch(Phase::ended, 110, 2);
    EXPECT_EQ(box->scaleY, 3 * 0.95);
    touch(Phase::ended, 100);
    pass(100);
    EXPECT_EQ(heard, "rrrrrrA");
    EXPECT_EQ(box->scaleX, 2);
    // Unlike the guard, a button that is not ready swallows the touch: the root hears nothing, and
    // the scale stays.
    ready = false;
    touch(Phase::began, 100);
    EXPECT_EQ(heard, "rrrrrrA");
    EXPECT_EQ(box->scaleX, 2);
}

/** Two fingers, or something that opens by itself. */
TEST_F(ViewTest, aButtonThatSomethingOpensOverDoesNothingUnlessItHasBegun) {
    const struct {
        const char* what;
        double size;
        bool begun;
        const char* heard;
    } cases[] = {
        {"a dialog", 200, false, ""}, {"a dialog, too late", 200, true, "A"}, {"a bird", 40, false, "A"}};
    for (const auto& test : cases) {
        auto key = stage.root()->box(100, 100);
        key->place(100, 100);
        view->button(key, {.decided = test.begun ? say("") : std::function<void()>{}}, say("A"));
        heard.clear();
        touch(Phase::began, 100);
        touch(Phase::ended, 100);
        auto opened = stage.root()->group();
        // It opens after the release, during the spring back. A size of 200 covers the whole key;
        // 40 covers only 80 to 120, which includes the touched point but not the key's edges, and
        // does not stop the action.
        const auto shade = opened->box(test.size, test.size);
        shade->place(100, 100);
        shade->stopTouches();
        pass(200);
        EXPECT_EQ(heard, test.heard) << test.what;
        opened.remove();
        key.remove();
        pass(1000);  // the next key is another one
    }
}

TEST_F(ViewTest, allThatItStartedEndsWithIt) {
    Signal<int> signal;
    view->tween(box, {.x = 0}, {.time = 100}, say("tween"));
    view->after(10, say("after"));
    view->onTouch(box, [this](const Touch&) {
        heard += "touch";
        return false;
    });
    // The handler above returns false, so the same touch also presses the button. Its action is
    // still waiting for the spring back when the view goes, so it is heard neither before nor
    // after.
    view->button(box, say("button"));
    view->listen(signal, [this](int number) { heard += std::to_string(number); });
    // The wrapped function may outlive the view; called afterwards, it does nothing.
    const std::function<void(int)> kept = view->whileHere([this](int) { heard += "kept"; });
    kept(1);
    signal(7);
    touch(Phase::began, 100);
    touch(Phase::ended, 100);
    EXPECT_EQ(heard, "kept7touchtouch");
    view.reset();
    heard.clear();
    kept(2);
    signal(8);
    touch(Phase::began, 100);
    pass(500);
    EXPECT_EQ(heard, "");
    // Silence alone would not show a tween or a timer that was left behind, so what remains is
    // counted too.
    EXPECT_EQ(stage.tweens.count() + stage.schedule.count(), 0);
}

TEST_F(ViewTest, mayGoInEachOfItsOwnCalls) {
    const auto tap = [this] {
        touch(Phase::began, 100);
        touch(Phase::ended, 100);
    };
    Signal<> signal;
    // Writes first and resets last, since the view that goes may own the very function that is
    // running.
    const auto end = [this] {
        heard += "x";
        view.reset();
    };
    const std::function<void()> ways[] = {
        [&] { view->tween(box, {.x = 100}, {.time = 10}, end); },
        [&] { view->after(10, end); },
        [&] { view->listen(signal, end), signal(); },
        [&] { view->onTouch(box, [end](const Touch&) { return end(), true; }), tap(); },
        [&] { view->button(box, end), tap(); },
        [&] { view->button(box, {.guard = [end] { return end(), false; }}, {}), tap(); },
        [&] { view->button(box, {.down = end}, {}), tap(); },
        [&] { view->button(box, {.up = end}, {}), tap(); },
        [&] { view->button(box, {.sound = end}, {}), tap(); },
    };
    // A way that ends the view at the first touch still sends the second, and the two passes let
    // whatever was started come due. A single x means that end ran once and nothing followed it.
    for (const auto& start : ways) {
        view = std::make_unique<OpenView>(stage);
        heard.clear();
        start();
        pass(100);
        pass(100);
        EXPECT_EQ(heard, "x");
        EXPECT_EQ(view, nullptr);
    }
}

}  // namespace
}  // namespace stage
