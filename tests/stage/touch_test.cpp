/*
 * Sends numbered fingers to a stage of 100 by 100 and compares strings of what the listeners
 * heard. The helpers use one number for x and y, and a box lies around its place, so low covers 20
 * to 80 and top 40 to 60. The fixtures build on each other: first who is asked, holds and is
 * cancelled, then taps timed by a clock moved by hand, then a second finger that opens something.
 * What appears under a tapping finger often has to wait before it answers.
 */
#include <gtest/gtest.h>

#include <string>

#include "stage/stage.h"

namespace stage {
namespace {

using Phase = Touch::Phase;

/** Two boxes in a group, over a floor. `heard` says who heard what: "a+" began, "a~" moved, "a-" ended,
    "a!" cancelled. */
struct TouchTest : testing::Test {
    HandClock clock;
    Stage stage{{.width = 100, .height = 100}, clock};
    std::string heard;
    Ref<Box> floor = box(stage.root(), 50, 100);
    Ref<Group> group = stage.root()->group();
    Ref<Box> low = box(group, 50, 60);
    Ref<Box> top = box(group, 50, 20);

    static Ref<Box> box(const Ref<Group>& parent, double place, double size) {
        const auto made = parent->box(size, size);
        made->place(place, place);
        return made;
    }

    TouchListener tell(const char* name, bool answer = false) {
        return touchListener([this, name, answer](const Touch& touch) {
            heard += name;
            // The index relies on the phases being numbered in the order began, moved, ended,
            // cancelled.
            heard += "+~-!"[static_cast<int>(touch.phase)];
            return answer;
        });
    }

    void listenAll() {
        floor->onTouch(tell("f"));
        group->onTouch(tell("g"));
        low->onTouch(tell("l"));
        top->onTouch(tell("t"));
    }

    std::string touch(Phase phase, double place, std::int64_t finger = 1) {
        heard.clear();
        stage.touch(phase, finger, place, place);
        return heard;
    }
    std::string tap(double place) {
        // Copied before the cancel below, which frees the finger for the next tap but also adds to
        // heard.
        const auto began = touch(Phase::began, place);
        stage.touch(Phase::cancelled, 1, place, place);
        return began;
    }
};

TEST_F(TouchTest, asksTheTopmostFirstUntilOneKeepsIt) {
    listenAll();
    EXPECT_EQ(tap(50), "t+l+g+f+");
    EXPECT_EQ(tap(40), "t+l+g+f+") << "edges belong to it";
    EXPECT_EQ(tap(39), "l+g+f+");
    EXPECT_EQ(tap(10), "f+") << "a group lies only where its objects do";
    // An answer of true ends the search at low, but both of low's own listeners are still called.
    // Once low is in front, top isn't asked at all.
    low->onTouch(tell("L", true));
    EXPECT_EQ(tap(50), "t+l+L+") << "all listeners of an object hear it";
    low->toFront();
    EXPECT_EQ(tap(50), "l+L+");
}

TEST_F(TouchTest, eachPhaseReachesWhatIsUnderTheFingerThen) {
    listenAll();
    EXPECT_EQ(touch(Phase::moved, 50), "") << "no finger is down";
    EXPECT_EQ(touch(Phase::began, 62), "l+g+f+");
    EXPECT_EQ(touch(Phase::moved, 50), "t~l~g~f~");
    EXPECT_EQ(touch(Phase::ended, 62), "l-g-f-t!") << "who knew of it hears that it left";
    EXPECT_EQ(touch(Phase::ended, 62), "");
}

TEST_F(TouchTest, aFingerThatHasSlidTapsNobodyButCatchesWhatFliesPast) {
    listenAll();
    touch(Phase::began, 40);
    // From 40 to 59 the finger stays on the same objects but has gone too far for a tap, so they
    // hear a cancel. A catchable object gets the end even if the finger came down outside it, as
    // at 30 below.
    EXPECT_EQ(touch(Phase::ended, 59), "t!l!g!f!") << "not even where it began on the same";
    top->catchable = true;
    touch(Phase::began, 30);
    EXPECT_EQ(touch(Phase::ended, 50), "t-l!g!f!");
}

TEST_F(TouchTest, tellsWhereAndWhenATouchBegan) {
    Touch last;
    floor->onTouch([&](const Touch& touch) {
        last = touch;
        return true;
    });
    clock.advance(500);
    stage.touch(Phase::began, 7, 20, 30);
    clock.advance(40);
    stage.touch(Phase::began, 8, 1, 1);
    stage.touch(Phase::moved, 7, 25, 35);
    EXPECT_EQ(last.finger, 7);
    EXPECT_EQ(last.x, 25);
    EXPECT_EQ(last.yStart, 30);
    EXPECT_EQ(last.time, 540);
    EXPECT_EQ(last.timeStart, 500);
}

TEST_F(TouchTest, hiddenObjectsGetNone) {
    listenAll();
    top->alpha = 0;
    EXPECT_EQ(tap(50), "l+g+f+");
    top->alpha = 0.001;
    low->visible = false;
    EXPECT_EQ(tap(50), "t+g+f+");
    // Overrides the object's own visible but not its group's: once the group is hidden, only the
    // floor answers.
    low->touchable = true;
    EXPECT_EQ(tap(50), "t+l+g+f+");
    group->visible = false;
    EXPECT_EQ(tap(50), "f+");
    group->visible = true;
    group->alpha = 0;
    EXPECT_EQ(tap(50), "f+");
}

TEST_F(TouchTest, aClipCutsThem) {
    const auto clip = stage.root()->clip(20, 20);
    clip->place(30, 30);
    const auto wide = clip->box(100, 100);
    wide->onTouch(tell("w"));
    EXPECT_EQ(tap(40), "w+");
    EXPECT_EQ(tap(41), "");
    clip->scale(2);
    EXPECT_EQ(tap(50), "w+");
}

TEST_F(TouchTest, whoHoldsAFingerHearsItAloneUntilItLetsGo) {
    listenAll();
    touch(Phase::began, 50);
    touch(Phase::began, 50, 2);
    low->hold(1);
    EXPECT_EQ(touch(Phase::moved, 5), "l~");
    EXPECT_EQ(touch(Phase::moved, 5, 2), "f~") << "the other finger is free";
    top->letGo(1);
    EXPECT_EQ(touch(Phase::moved, 5), "l~") << "it wasn't the top's to let go";

    heard.clear();
    floor->hold(1);
    EXPECT_EQ(heard, "l!") << "who loses a finger is told";
    EXPECT_EQ(touch(Phase::moved, 50), "f~");
    floor->letGo(1);
    EXPECT_EQ(touch(Phase::moved, 30), "l~g~f~");
    top->hold(1);
    // Top holds the finger and gets its end even at 5, far outside itself. Those who had heard it
    // before top took hold are cancelled.
    EXPECT_EQ(touch(Phase::ended, 5), "t-l!g!f!");
    EXPECT_EQ(touch(Phase::began, 5), "f+") << "it ends with the touch";
    top->hold(1);
    top->remove();
    EXPECT_EQ(touch(Phase::moved, 5), "f~") << "and with the object";
    top->hold(1);
    low->hold(99);
    EXPECT_EQ(touch(Phase::moved, 5), "f~");
}

TEST_F(TouchTest, theDarkSidesFeelNothing) {
    const auto wide = stage.root()->box(300, 100);
    // The box reaches from -100 to 200, past both edges of the stage, so only the stage's own
    // bounds can keep the touches at -1 and 101 from it.
    wide->place(50, 50);
    wide->onTouch(tell("w"));
    EXPECT_EQ(tap(50), "w+");
    for (const double beside : {-1.0, 101.0}) {
        heard.clear();
        stage.touch(Phase::began, 1, beside, 50);
        EXPECT_EQ(heard, "");
    }
}

TEST_F(TouchTest, cancelsAllFingersOnce) {
    listenAll();
    touch(Phase::began, 30);
    touch(Phase::began, 5, 2);
    top->hold(1);
    heard.clear();
    stage.cancelTouches();
    EXPECT_EQ(heard, "t!l!g!f!f!");
    EXPECT_EQ(touch(Phase::moved, 5) + touch(Phase::ended, 5, 2), "");
    touch(Phase::began, 5);
    heard.clear();
    stage.standStill(true);
    EXPECT_EQ(heard, "f!") << "a stage that stands still is not touched";
    EXPECT_EQ(touch(Phase::began, 5), "");
}

TEST_F(TouchTest, listenersComeOnceAndMayGoWhileTheyRun) {
    const auto twice = tell("2");
    top->onTouch(twice);
    top->onTouch(twice);
    TouchListener once;
    once = touchListener([&](const Touch&) {
        heard += "1";
        // In the second tap this listener removes itself while it runs, and also twice, which
        // stands after it and must not be called any more.
        top->offTouch(once);
        top->offTouch(twice);
        return false;
    });
    low->onTouch(tell("l"));
    EXPECT_EQ(tap(50), "2+l+");
    top->offTouch(twice);
    top->onTouch(once);
    top->onTouch(twice);
    EXPECT_EQ(tap(50), "1l+");
    EXPECT_EQ(tap(50), "l+");
}

TEST_F(TouchTest, aListenerMayRemoveItsObjectAndOthers) {
    top->onTouch([this](const Touch&) {
        // Top's second listener and low are passed over once their objects are gone, while the
        // floor, still on the stage, is asked as usual.
        top.remove();
        low.remove();
        heard += "x";
        return false;
    });
    top->onTouch(tell("t"));
    low->onTouch(tell("l"));
    floor->onTouch(tell("f"));
    EXPECT_EQ(tap(50), "xf+");
    floor->onTouch([this](const Touch& touch) {
        stage.root()->removeChildren();
        // Cancelling sends another phase to listeners, and the check keeps this one from
        // cancelling again from within. The floor has left the stage by now, so no f! is heard.
        if (touch.began()) stage.cancelTouches();
        return true;
    });
    EXPECT_EQ(tap(50), "f+");
}

/** Taps where a key lies on a floor. */
struct HastyTouchTest : TouchTest {
    HastyTouchTest() {
        floor->onTouch(tell("f", true));
        low->onTouch(tell("l", true));
        group->insert(low);
    }
    /** Who answers a tap, so long after the last one */
    std::string tapAfter(std::int64_t pause, double place = 50) {
        clock.advance(pause);
        const auto began = touch(Phase::began, place);
        stage.touch(Phase::ended, 1, place, place);
        // The first letter names who answered the beginning, and an empty string means nobody did.
        // The end is sent too, because only a finished tap makes later ones wait.
        return began.substr(0, 1);
    }
    /** Something large opens over all of it. */
    Ref<Group> open() {
        auto dialog = stage.root()->group();
        box(dialog, 50, 100)->onTouch(tell("s", true));
        box(dialog, 50, 10)->onTouch(tell("o", true));
        return dialog;
    }
};

TEST_F(HastyTouchTest, whatHasOpenedUnderTheFingerAnswersAfterAPause) {
    for (const double place : {50.0, 53.0, 55.5}) {  // its key, and the shade beside it
        EXPECT_EQ(tapAfter(5000), "l");
        auto dialog = open();
        // The pause since the last tap counts, even if that tap went unanswered: 150 and 500 ms
        // are too short, 700 is enough.
        EXPECT_EQ(tapAfter(150, place) + tapAfter(500, place), "") << place;
        EXPECT_NE(tapAfter(700, place), "") << place;
        dialog.remove();
    }
}

TEST_F(HastyTouchTest, soDoesWhatLayBehindIt) {
    auto dialog = open();
    EXPECT_EQ(tapAfter(0), "o");
    dialog.remove();
    EXPECT_EQ(tapAfter(300) + tapAfter(300, 55.5), "");
    EXPECT_EQ(tapAfter(700), "l");
    low->visible = false;
    EXPECT_EQ(tapAfter(300), "");
    EXPECT_EQ(tapAfter(700), "f");
}

TEST_F(HastyTouchTest, soDoesAKeyThatHasBecomeAnother) {
    EXPECT_EQ(tapAfter(0) + tapAfter(100), "ll");
    low->becomeAnother();
    EXPECT_EQ(tapAfter(100) + tapAfter(300), "");
    EXPECT_EQ(tapAfter(700), "l");
}

TEST_F(HastyTouchTest, whoNeverPausesIsAnsweredSoon) {
    tapAfter(0);
    const auto dialog = open();
    const auto opened = clock.now();
    while (tapAfter(100).empty()) ASSERT_LT(clock.now(), opened + 1500);
    // With a tap each 100 ms no pause is ever long enough, so the wait has a limit of its own,
    // between 1000 and 1500 ms after the opening.
    EXPECT_GT(clock.now(), opened + 1000);
    EXPECT_EQ(tapAfter(20), "o") << "from then on it is what he means";
}

TEST_F(HastyTouchTest, nobodyElseWaits) {
    const auto small = box(stage.root(), 80, 4);
    const auto beside = box(stage.root(), 85, 4);
    small->onTouch(tell("a", true));
    beside->onTouch(tell("b", true));
    for (int i = 0; i < 20; ++i) {
        EXPECT_EQ(tapAfter(10), "l") << "the same key";
        // Two different keys, but both lay open before, so going from one to the other costs no
        // wait.
        EXPECT_EQ(tapAfter(10, 80) + tapAfter(10, 85), "ab") << "neighbours";
    }
    const auto far = box(stage.root(), 20, 4);
    far->onTouch(tell("c", true));
    EXPECT_EQ(tapAfter(10, 20), "c") << "something new elsewhere";

    const auto bird = box(stage.root(), 50, 10);
    // Exempt in both directions: it answers at once although it is new, and so does what it
    // uncovers when it goes.
    bird->catchable = true;
    bird->onTouch(tell("d", true));
    EXPECT_EQ(tapAfter(10), "d");
    bird->visible = false;
    EXPECT_EQ(tapAfter(10), "l") << "it had only flown past";
}

TEST_F(HastyTouchTest, aSwipeIsNoTap) {
    touch(Phase::began, 50);
    touch(Phase::moved, 60);
    touch(Phase::ended, 60);
    const auto dialog = open();
    EXPECT_EQ(tapAfter(50), "o");
}

TEST_F(HastyTouchTest, whatOpensWhileTheFingerIsDownIsntMeant) {
    touch(Phase::began, 50);
    const auto dialog = open();
    EXPECT_EQ(touch(Phase::ended, 50), "l!");
}

/** A finger that is not answered is not heard of at all. */
TEST_F(HastyTouchTest, aHastyTapEndsNowhere) {
    tapAfter(0);
    const auto dialog = open();
    EXPECT_EQ(touch(Phase::began, 50) + touch(Phase::moved, 40) + touch(Phase::ended, 40), "");
}

/** Two thumbs on a list of keys and a floor, and a dialog that one of them opens. */
struct ThumbsTest : HastyTouchTest {
    Ref<Group> dialogs = stage.screens();
    Ref<Box> key = box(stage.root(), 90, 6);

    ThumbsTest() {
        // Writes nothing to heard itself, so what openByTheOther returns comes from the first
        // finger's side alone. The box it opens covers 15 to 25, away from the tap at 50.
        key->onTouch([this](const Touch& touch) {
            if (touch.ended()) box(dialogs, 20, 10)->onTouch(tell("d", true));
            return true;
        });
    }
    /** What the first finger hears of it. */
    std::string openByTheOther() {
        clock.advance(100);
        touch(Phase::began, 90, 2);
        return touch(Phase::ended, 90, 2);
    }
};

TEST_F(ThumbsTest, whatOneOpensTakesTheKeyFromTheOther) {
    touch(Phase::began, 50);
    low->hold(1);
    EXPECT_EQ(openByTheOther(), "l!");
    EXPECT_EQ(touch(Phase::ended, 50), "");
    EXPECT_EQ(tapAfter(50), "l") << "what he taps next he has seen";
}

TEST_F(ThumbsTest, soDoesWhatOpensOnceTheOtherHasLeftItsNameToIt) {
    // An earlier touch with the same finger number as the one that comes down below. act runs the
    // opening in its name, and timeStart tells the two apart: low, held by the later touch, loses
    // it as if another finger had opened the box.
    const Touch left{.finger = 1, .timeStart = clock.now()};
    clock.advance(100);
    touch(Phase::began, 50);
    low->hold(1);
    heard.clear();
    stage.act(left, [this] { box(dialogs, 20, 10); });
    EXPECT_EQ(heard, "l!");
}

TEST_F(ThumbsTest, theGroundStaysHeld) {
    low->visible = false;
    // Low lost its finger when something opened; a floor marked as ground keeps it and hears the
    // normal end.
    floor->ground = true;
    touch(Phase::began, 50);
    floor->hold(1);
    EXPECT_EQ(openByTheOther(), "");
    EXPECT_EQ(touch(Phase::ended, 50), "f-");
}

TEST_F(ThumbsTest, aDragTakesTheKeyFromTheOther) {
    touch(Phase::began, 50);
    low->hold(1);
    touch(Phase::began, 10, 2);
    touch(Phase::moved, 20, 2);
    heard.clear();
    floor->hold(2);
    EXPECT_EQ(heard, "l!");
}

TEST_F(ThumbsTest, whatOneDragsAlongTheOtherCantPress) {
    key->onTouch(tell("k"));
    const auto press = [this](const Ref<Object>& pressed) {
        return touchListener([pressed](const Touch& touch) {
            if (touch.began()) pressed->hold(touch.finger);
            return true;
        });
    };
    for (const auto& pressed : {low, key}) pressed->onTouch(press(pressed));
    touch(Phase::began, 30);
    group->onTouch(tell("g"));
    touch(Phase::moved, 35);
    // The group takes finger 1 from low. Low lies in the group, so finger 2 can't press it: its
    // hold is cancelled as soon as it is made, and its end goes to the group. The key stands in
    // the root, so its tap goes through, and what it opens cancels the group's finger.
    group->hold(1);
    EXPECT_EQ(touch(Phase::began, 50, 2), "l+l!") << "it moves with the group";
    EXPECT_EQ(touch(Phase::ended, 50, 2), "g-") << "it could have dragged on";
    EXPECT_EQ(touch(Phase::began, 90, 2), "k+") << "it stands elsewhere";
    EXPECT_EQ(touch(Phase::ended, 90, 2), "k-g!") << "and opens something";
}

TEST_F(ThumbsTest, whoHasHeardOfAFingerHearsThatItIsCancelledWhateverLiesThereNow) {
    touch(Phase::began, 50);
    low->visible = false;
    top->onTouch(tell("t", true));
    heard.clear();
    stage.cancelTouches();
    EXPECT_EQ(heard, "l!");
}

TEST_F(ThumbsTest, afterAScreenWasOpenedElsewhereEveryTapIsMeant) {
    low->visible = false;
    EXPECT_EQ(tapAfter(0), "f");
    openByTheOther();
    low->visible = true;
    EXPECT_EQ(tapAfter(100), "l") << "one finger after the other";

    low->visible = false;
    EXPECT_EQ(tapAfter(5000), "f");
    // Above, the fingers tapped strictly in turn, so low answered at once. Here the first one taps
    // while the other is still down; the two work apart, and low, newly shown, has to wait.
    touch(Phase::began, 90, 2);
    EXPECT_EQ(tapAfter(50), "f") << "this thumb taps on meanwhile";
    touch(Phase::ended, 90, 2);
    low->visible = true;
    EXPECT_EQ(tapAfter(100), "");
}

TEST_F(ThumbsTest, whatComesOfACatchIsntMeantByTheOther) {
    // What opens through a catch counts as a surprise, so taps at 20, the edge of low and the
    // centre of the new box, must pause first. The eight taps below get no answer even 1200 ms
    // after the opening.
    key->catchable = true;
    EXPECT_EQ(tapAfter(0, 20), "l");
    openByTheOther();
    EXPECT_EQ(tapAfter(100, 20), "");
    EXPECT_EQ(tapAfter(700, 20), "d");

    dialogs->removeChildren();
    EXPECT_EQ(tapAfter(5000, 20), "l");
    openByTheOther();
    for (int taps = 0; taps < 8; ++taps) EXPECT_EQ(tapAfter(150, 20), "") << "he drums on";
}

TEST_F(ThumbsTest, norWhereHeHasntTappedUntilHeCanHaveSeenIt) {
    key->catchable = true;
    openByTheOther();
    EXPECT_EQ(tapAfter(500, 20), "");
    EXPECT_EQ(tapAfter(0), "l") << "it lay open before";
    // Answered 650 ms after the opening, though only 150 after the last tap at 50: the finger
    // hadn't tapped at 20 before the box opened, so no longer pause is asked of it.
    EXPECT_EQ(tapAfter(150, 20), "d");
}

TEST_F(ThumbsTest, whatATapAstrayOpensOrLightsAnswersAfterAPause) {
    key->onTouch([this](const Touch& touch) {
        if (touch.ended()) dialogs->insert(group);  // into the light, with what lies in it
        return true;
    });
    // The key covers 87 to 93. Repeated taps close beside it make the hit look like a stray one,
    // and then both the new box and the moved group stay silent at 400 ms. A single tap, taps at
    // 70 or taps on the key itself don't have that effect.
    const struct {
        const char* what;
        double taps[2];  // where, in turn, and then hits the key
        int times;
        int pace;
        const char* dialog;
        const char* lit;
    } cases[] = {{"drums beside it", {82, 82}, 5, 200, "", ""},
                 {"slowly", {82, 82}, 2, 500, "", ""},
                 {"slowly with two thumbs", {76, 85}, 4, 350, "", ""},
                 {"has tapped there once", {82}, 1, 200, "d", "l"},
                 {"drums elsewhere", {70, 70}, 5, 200, "d", "l"},
                 {"on it", {88, 88}, 5, 200, "d", "l"}};
    box(stage.root(), 85, 20)->onTouch(tell("w"));  // lies above, and lets every tap pass
    for (const auto& test : cases) {
        stage.root()->insert(group);
        dialogs->removeChildren();
        for (int i = 0; i < test.times; ++i) tapAfter(test.pace, test.taps[i % 2]);
        openByTheOther();
        // 17 lies on the opened box, which covers 15 to 25, but left of low, which starts at 20
        // and could answer instead.
        EXPECT_EQ(tapAfter(400, 17), test.dialog) << test.what;
        EXPECT_EQ(tapAfter(400, 50), test.lit) << test.what;
        EXPECT_EQ(tapAfter(700, 50), "l") << test.what;
        EXPECT_EQ(tapAfter(100, 17), "d") << test.what;
    }
}

TEST_F(ThumbsTest, whatWasOpenedOnPurposeLeadsOnAtOnce) {
    box(stage.root(), 82, 6)->onTouch([this](const Touch& touch) {
        if (touch.ended()) box(dialogs, 70, 10)->onTouch(tell("e", true));
        return true;
    });
    openByTheOther();
    // This box covers 79 to 85 and is a key of its own, so a tap on it isn't one that missed its
    // neighbour, and what it opens answers after 200 ms.
    tapAfter(200, 82);  // right beside it
    EXPECT_EQ(tapAfter(200, 70), "e");
}

}  // namespace
}  // namespace stage
