/*
 * Drags, throws and taps a list by hand-made touches on a clock that the tests advance. Fling is
 * tested first by itself, as a plain sum over places and times. The list's tests then work with
 * ten rows in a window four rows high, so it can scroll by 600, and with one button among the rows
 * to see whether a touch went to it or to the list. drag() leaves the finger down, so a letGo()
 * has to follow.
 */
#include "scene/scroll_list.h"

#include "floor/floor_test.h"

namespace {

TEST(FlingTest, glidesAsFastAsTheFingerWas) {
    struct Case {
        std::vector<std::pair<double, std::int64_t>> moves;
        std::int64_t letGo;
        double way;
    };
    // Four moves are too few and five are enough. The sign follows the finger, and a long rest
    // before letting go takes the throw away. The last two cases have no time between their moves:
    // without any way the result is 0, and with some it is held to the greatest speed, 10 * 60 *
    // 0.3 = 180.
    const Case cases[] = {
        {{{0, 0}, {10, 10}, {20, 20}, {30, 30}}, 40, 0},             // too few moves mean no throw
        {{{0, 0}, {10, 10}, {20, 20}, {30, 30}, {40, 40}}, 50, 24},  // 1 a millisecond
        {{{0, 0}, {-10, 10}, {-20, 20}, {-30, 30}, {-40, 40}}, 50, -24},
        {{{0, 0}, {10, 10}, {20, 20}, {30, 30}, {40, 40}}, 400, 0},     // it lay still
        {{{7, 5}, {7, 5}, {7, 5}, {7, 5}, {7, 5}}, 5, 0},               // no way in no time
        {{{0, 5}, {1, 5}, {2, 5}, {3, 5}, {10, 5}}, 5, 10 * 60 * 0.3},  // all at once: the fastest
    };
    for (const Case& c : cases) {
        Fling fling;
        fling.begin();
        for (const auto& [place, time] : c.moves) fling.follow(place, time);
        EXPECT_DOUBLE_EQ(fling.glide(c.letGo, 1), c.way);
    }
}

class ScrollListTest : public FloorTest {
  protected:
    static constexpr double row = 100;
    static constexpr double height = 4 * row;

    ScrollListTest() {
        list.window->place(500, 800);
        list.setLength(10 * row);
        key = list.rows->box(80, 80);
        key->y = 1.5 * row;
        struct Keys : View {
            Keys(stage::Stage& stage, const Ref<Object>& object, int& taps) : View(stage) {
                button(object, [&taps] { ++taps; });
            }
        };
        keys = std::make_unique<Keys>(stage, key, taps);
        // Lets a drag that begins on the key carry the list along.
        list.carry(key);
    }
    void drag(double fromY, double toY, int steps = 10, int step = 20, double across = 0) {
        stage.touch(Phase::began, 1, 500, fromY);
        for (int i = 1; i <= steps; ++i) {
            pass(step);
            stage.touch(Phase::moved, 1, 500 + across * i / steps, fromY + (toY - fromY) * i / steps);
        }
    }
    // With the usual rest the list stays where it was dragged; with 10 ms it is thrown.
    void letGo(double y, int rest = 200) {
        pass(rest);
        stage.touch(Phase::ended, 1, 500, y);
    }

    ScrollList list{scene, stage.root(), 300, height, row};
    Ref<Box> key;
    std::unique_ptr<View> keys;
    int taps = 0;
};

TEST_F(ScrollListTest, followsTheFingerAndComesBackFromItsEnds) {
    drag(900, 700);
    EXPECT_NEAR(list.scrolled(), 200, 1);
    letGo(700);
    pass(500);
    EXPECT_NEAR(list.scrolled(), 200, 1);

    // The finger goes down by 330 from a list scrolled by 200, which would be 130 beyond the
    // start, but it stops at 100.
    drag(650, 980);
    EXPECT_NEAR(list.scrolled(), -row, 1);  // it gives way by a row at most
    letGo(980);
    pass(500);
    EXPECT_EQ(list.scrolled(), 0);

    list.goToEnd();
    EXPECT_EQ(list.scrolled(), 10 * row - height);
    drag(900, 700);
    // The end moves from 600 to 400 under the finger, and the list goes there when it is let go.
    list.setLength(8 * row);  // rows went while it was held
    letGo(700);
    pass(500);
    EXPECT_EQ(list.scrolled(), 8 * row - height);
    // Nobody holds the list now, so it must be within its new length at once, without a frame in
    // between.
    list.setLength(7 * row);
    EXPECT_EQ(list.scrolled(), 7 * row - height);
}

TEST_F(ScrollListTest, glidesOnWhenItIsThrown) {
    drag(900, 800, 10, 10);
    letGo(800, 10);
    pass(500);
    const double thrown = list.scrolled();
    // The finger itself went 100, so the glide has added at least 10.
    EXPECT_GT(thrown, 110);
    EXPECT_LT(thrown, 10 * row - height);

    list.goTo(0);
    drag(900, 800, 5, 10);
    letGo(800, 10);
    pass(500);
    const double flicked = list.scrolled();
    EXPECT_GT(flicked, 110);
    list.goTo(0);
    // The same flick again must come to exactly the same place: moves left from the finger before
    // would change its speed.
    drag(900, 800, 5, 10);
    letGo(800, 10);
    pass(500);
    EXPECT_EQ(list.scrolled(), flicked) << "a finger of the same number has come before";
}

TEST_F(ScrollListTest, aTapOnAButtonIsTheButtonsAndADragTheLists) {
    const Ref<Object> button = key;
    tap(button);
    EXPECT_EQ(taps, 1);

    const double y = button->bounds().middle().y;
    drag(y, y - 60);
    letGo(y - 60);
    pass(500);
    EXPECT_EQ(taps, 1);  // though the button came along below the finger
    EXPECT_NEAR(list.scrolled(), 60, 1);

    // Caught in flight, the list only stops.
    list.goTo(0);
    drag(850, 800, 10, 10);
    letGo(800, 10);
    pass(50);
    const auto at = button->bounds().middle();
    // Without this the touch could miss the key altogether, and the count below would prove
    // nothing.
    ASSERT_TRUE(list.window->bounds().contains(at));
    stage.touch(Phase::began, 1, at.x, at.y);
    stage.touch(Phase::ended, 1, at.x, at.y);
    pass(500);
    EXPECT_EQ(taps, 1);
}

// Slips by 15 towards the side where the list can't go any further: down at its start and up at
// its end. The next tap follows after 120 ms, so the key's place is read anew each time.
TEST_F(ScrollListTest, tapsThatSlipAtItsEndsAllCount) {
    list.setLength(5 * row);
    for (const double slip : {15, -15}) {
        slip > 0 ? list.goTo(0) : list.goToEnd();
        taps = 0;
        for (int i = 1; i <= 3; ++i) {
            const double y = key->bounds().middle().y;
            drag(y, y + slip, 2);
            letGo(y + slip, 10);
            pass(120);
            EXPECT_EQ(taps, i) << slip;
        }
    }
}

TEST_F(ScrollListTest, whatLiesOutsideTheWindowFeelsNothing) {
    // The key lies at 150 in the rows, which is now 150 above the window's top.
    list.goTo(300);
    tap(key);
    EXPECT_EQ(taps, 0);
}

}  // namespace
