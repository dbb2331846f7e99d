/*
 * Plays simulated finger strokes on an assembled floor and checks when a sideways drag turns to
 * the neighbouring factory, when the floor springs back and when the finger is ignored. A drag
 * puts finger 1 down and leaves it there, letting go ends it, and a swipe plays a whole path from
 * touch to release. The tests then let the clock run and read the outcome from the x of the worker
 * group, the current factory and uiActive. Time is part of each gesture: the waits decide whether
 * a touch counts as a fast tap, and whether the page is still turning.
 */
#include "floor/swipe.h"
#include "floor/floor.h"

#include "floor/backdrop.h"
#include "floor/boss_anim.h"
#include "floor/boss_talk.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor_test.h"
#include "game/hold.h"
#include "scene/tabs.h"

namespace {

class SwipeTest : public FloorTest {
  protected:
    SwipeTest() { scene.floor->assemble(); }

    // Leaves the finger down, so that a test can look at the floor in the middle of the gesture;
    // letGo should follow with the same offset. The number of steps sets how far each move jumps:
    // 300 in 12 steps is 25 at a time, 400 in 2 steps is 200.
    void drag(double by, int steps = 12) {
        pass(160);  // else they are fast taps
        stage.touch(Phase::began, 1, startX, startY);
        for (int i = 1; i <= steps; ++i) {
            stage.touch(Phase::moved, 1, startX + by * i / steps, startY);
            pass(10);
        }
    }
    void swipe(std::initializer_list<Point> way, int finger = 1) {
        pass(200);
        for (const Point& at : way) {
            // The loop variable has to be a reference: its address tells the first point, which
            // puts the finger down, from the later ones, which move it. The path must hold at
            // least one point, since the release repeats the last.
            stage.touch(&at == way.begin() ? Phase::began : Phase::moved, finger, at.x, at.y);
            pass(20);
        }
        stage.touch(Phase::ended, finger, (way.end() - 1)->x, (way.end() - 1)->y);
    }
    void letGo(double by) { stage.touch(Phase::ended, 1, startX + by, startY); }
    double floorX() { return scene.floor->workerGroup->x; }

    const double startX = 540;
    const double startY = 1000;
    const double threshold = 90;  // a twelfth of the screen
};

TEST_F(SwipeTest, everythingFollowsTheFinger) {
    drag(300);
    // The boss rests at an x of his own, so the drag is added to it, while hall and workers rest
    // at 0 and show the bare 300. The status bar stays in place and changes just its arrow.
    const double bossX = scene.floor->boss->group.rest.x;
    EXPECT_EQ(scene.floor->boss->group->x, bossX + 300);
    EXPECT_EQ(scene.floor->backdrop->backgroundGroup->x, 300);
    EXPECT_EQ(floorX(), 300);
    EXPECT_EQ(scene.statusBar->leftButton->name(), "arrowon");
    EXPECT_EQ(scene.statusBar->group->x, 0);
    letGo(300);
    EXPECT_EQ(scene.statusBar->leftButton->name(), "arrowoff");
    pass(400);
    EXPECT_EQ(floorX(), 0);
    EXPECT_EQ(scene.floor->boss->group->x, bossX);
    EXPECT_TRUE(game.uiActive);
}

TEST_F(SwipeTest, nothingOfTheNextFactoryIsThereAtOnce) {
    Prop<Group> cards = scene.layers.cards->group();
    const auto follow =
        scene.floor->swipe->moving.listen([&](const Swipe::Follows& follows) { follows(cards); });
    const Backdrop& hall = *scene.floor->backdrop;
    const double seen = 0.3;
    drag(300);
    letGo(300);
    // At 210 ms the number of the factory has changed already, but what belongs to it must still
    // be nearly transparent; 200 ms later it is fully there. A longer first wait would miss the
    // moment this test is about.
    pass(210);
    ASSERT_EQ(game.currentFactory, 1);
    EXPECT_LT(scene.floor->workerGroup->alpha, seen);
    EXPECT_LT(cards->alpha, seen);
    EXPECT_LT(scene.layers.talk->alpha, seen);
    for (int i = 1; i <= 4; ++i) EXPECT_LT(hall.decorations[i]->alpha, seen) << "decoration " << i;
    pass(200);
    EXPECT_EQ(cards->alpha, 1);
    EXPECT_EQ(hall.decorations[2]->alpha, 1);
}

TEST_F(SwipeTest, leadsOnlyToOpenFactories) {
    enum Outcome { back, previous, next };
    struct Case {
        int factory;
        double by;
        Outcome outcome;
    };
    // Rightwards leads to the previous factory, leftwards to the next. The threshold must be
    // passed, not just reached: 90 springs back, 91 turns the page. Factory 1 has none before it
    // and 3 no open one after it, so 300 that way comes to nothing.
    for (const Case& one : std::initializer_list<Case>{{2, threshold, back},
                                                       {2, threshold + 1, previous},
                                                       {2, -threshold, back},
                                                       {2, -threshold - 1, next},
                                                       {2, 800, previous},
                                                       {1, 300, back},
                                                       {1, -300, next},
                                                       {3, -300, back},
                                                       {3, 300, previous},
                                                       {eventFactoryNumber, 300, back}}) {
        SCOPED_TRACE(testing::Message() << "from factory " << one.factory << " by " << one.by);
        game.currentFactory = one.factory;
        drag(one.by);
        letGo(one.by);
        // Just before the change the old floor has almost left by a screen's width, or has almost
        // come back. Later it stands at 0 in both cases, so the outcomes have to be told apart
        // now.
        pass(190);
        const double width = scene.layout.screenW;
        EXPECT_NEAR(floorX(), one.outcome == back ? 0 : one.outcome == next ? -width : width, 20);
        EXPECT_EQ(game.uiActive, one.outcome == back);
        pass(400);
        EXPECT_EQ(floorX(), 0);
    }
}

TEST_F(SwipeTest, waitsUntilThePageHasChanged) {
    drag(300);
    letGo(300);
    // With the wait inside drag, the second finger comes down 260 ms after the release, while the
    // turn isn't over, and its moves are ignored. The last drag begins at 550 ms and is followed.
    pass(100);
    drag(-100, 3);
    EXPECT_EQ(floorX(), 0);
    letGo(-100);
    pass(100);
    game.currentFactory = 2;
    drag(-100, 3);
    EXPECT_EQ(floorX(), -100);
}

TEST_F(SwipeTest, dropsWhatIsNoDrag) {
    // Two jumps of 200 are too wide for one finger, so the floor doesn't move at all.
    drag(400, 2);  // another finger
    EXPECT_EQ(floorX(), 0);
    letGo(400);
    // Twenty moves of 50: the one to 950 is followed, the one to 1000 is not.
    drag(1000, 20);  // almost off the screen: the floor stays where it was last
    EXPECT_EQ(floorX(), 950);
}

TEST_F(SwipeTest, passesOverWhatCanBeTapped) {
    pass(1000);  // until the tabs listen
    const Bounds board = scene.floor->orderBoard->texture->bounds();
    const Bounds tab = scene.tabs->tabs[workersTab]->bounds();
    const double y = board.middle().y;
    // What matters is where the finger comes down, not what it crosses. This path starts 30 beside
    // the board and runs 150 to the left, over it; the later one starts above the tabs and runs
    // 140 to the right, down into them. Both are longer than the threshold.
    swipe({{board.xMax + 30, y}, {board.xMax - 10, y}, {board.xMax - 60, y}, {board.xMax - 120, y}});
    pass(600);
    EXPECT_EQ(game.currentFactory, 3) << "over the board";
    const double x = tab.xMin;
    swipe({{x, tab.yMin - 20}, {x + 40, tab.yMin - 10}, {x + 80, tab.yMin + 10}, {x + 140, tab.yMin + 30}});
    pass(600);
    EXPECT_EQ(game.currentFactory, 2) << "down to the tabs";
}

TEST_F(SwipeTest, theEarlierOfTwoFingersMustGoFar) {
    struct Case {
        double share;  // of the screen's width
        int factory;
    };
    // While a second finger is down, 0.15 of the width is not enough for the first, though it is
    // more than the usual twelfth; 0.3 is. The two short cases come first because the long one
    // leaves factory 2.
    for (const auto& [share, factory] : {Case{0.15, 2}, {-0.15, 2}, {0.3, 1}}) {
        pass(200);
        const double far = share * scene.layout.screenW;
        stage.touch(Phase::began, 1, startX, startY);
        pass(40);
        stage.touch(Phase::began, 2, 100, startY);
        for (int i = 1; i <= 10; ++i) {
            stage.touch(Phase::moved, 1, startX + far * i / 10, startY);
            // The second finger keeps reporting moves but only trembles between 100 and 101, so it
            // can't turn the page itself.
            stage.touch(Phase::moved, 2, 100 + i % 2, startY);
            pass(30);  // two who come at once are fast taps, for a while
        }
        letGo(far);
        stage.touch(Phase::ended, 2, 100, startY);
        pass(600);
        EXPECT_EQ(game.currentFactory, factory) << share;
        EXPECT_EQ(floorX(), 0);
    }
}

TEST_F(SwipeTest, forgetsAThumbThatLeavesWhileThePageTurns) {
    const Point board = scene.floor->orderBoard->texture->bounds().middle();
    // Finger 1 rests while finger 2 swipes 400 to the left, and is lifted during the turn. If it
    // were still remembered, its next touch, on the board, could pass for a swipe and lead from 3
    // back to 2.
    stage.touch(Phase::began, 1, 100, startY);
    swipe({{500, startY}, {400, startY}, {300, startY}, {200, startY}, {100, startY}}, 2);
    stage.touch(Phase::ended, 1, 100, startY);
    pass(600);
    ASSERT_EQ(game.currentFactory, 3);
    const double y = board.y;
    swipe({board, {board.x + 100, y}, {board.x + 200, y}, {board.x + 300, y}, {board.x + 400, y}});
    pass(600);
    EXPECT_EQ(game.currentFactory, 3) << "the next finger has its name, and begins on the board";
}

TEST_F(SwipeTest, theNextHallStaysWhateverBecomesOfTheOldOne) {
    drag(-300);
    letGo(-300);
    pass(100);
    const Ref<Group>& halls = scene.layers.hall;
    // Children are counted from 1, so this is the last one, the hall that is sliding in. It must
    // survive a change of the old hall's textures halfway, and is gone, with no width left, once
    // the turn is over.
    const Ref<Object> next = halls->child(halls->count());
    EXPECT_GT(next->bounds().width(), 0);
    scene.floor->factorySwitch->changeFactoryTextures();  // as when its ice has gone
    EXPECT_GT(next->bounds().width(), 0);
    pass(200);
    EXPECT_EQ(next->bounds().width(), 0);
}

TEST_F(SwipeTest, theBossTakesHisWordsAlong) {
    const Ref<Group>& words = scene.floor->speechBubble->group;
    // Words and boss are in different groups, so their distance is taken in screen coordinates. It
    // is checked every 10 ms for 190 ms, which is still before the page changes.
    const auto besideHim = [&] { return words->toScreen({}).x - scene.floor->boss->group->toScreen({}).x; };
    const double place = besideHim();
    scene.floor->bossAnim->talk->about(Talk::slogan);
    pass(640);
    drag(-300);
    letGo(-300);
    EXPECT_TRUE(words->visible);
    for (int i = 0; i < 19; ++i) {
        pass(10);
        EXPECT_NEAR(besideHim(), place, 30) << words->alpha;
    }
    EXPECT_LT(words->alpha, 1) << "he hasn't come to his end";
}

TEST_F(SwipeTest, fastTapsLeadNowhere) {
    drag(300);
    // Set between the drag and its release: even a swipe that has gone far enough is dropped when
    // fast tapping has begun meanwhile.
    game.clickingActive = true;
    letGo(300);
    pass(250);
    EXPECT_EQ(floorX(), 0);
    EXPECT_TRUE(game.uiActive);
}

TEST_F(SwipeTest, floorStaysWhileOthersNeedIt) {
    // A Hold lasts as long as the object lives; the optional lets one entry of the table begin it
    // and end it at will.
    std::optional<Hold> busy;
    // Each function puts one obstacle up or takes it away again. The loop tries it twice, before
    // the finger comes down and in mid-drag, and has to clear it each time so that it doesn't hide
    // the next.
    const std::vector<std::pair<const char*, std::function<void(bool)>>> reasons{
        {"gym", [&](bool on) { game.currentFactory = on ? gymNumber : 2; }},
        {"busy", [&](bool on) { on ? void(busy.emplace(game)) : busy.reset(); }},
        {"one factory", [&](bool on) { openFactories(game, on ? 1 : 3); }},
        {"choosing an employee", [&](bool on) { scene.game.selectionMode = on; }},
    };
    for (const auto& [name, set] : reasons) {
        SCOPED_TRACE(name);
        set(true);
        drag(300);
        EXPECT_EQ(floorX(), 0);
        letGo(300);
        set(false);
        // Begun before it, the swipe is given up.
        drag(300);
        EXPECT_EQ(floorX(), 300);
        set(true);
        // The finger is still down and moves on to 310, yet the floor goes back to 0. Lifting it
        // afterwards must lead nowhere, even though the obstacle is gone by then.
        stage.touch(Phase::moved, 1, startX + 310, startY);
        pass(250);
        EXPECT_EQ(floorX(), 0);
        letGo(310);
        set(false);
        pass(250);
        EXPECT_EQ(floorX(), 0);
    }
}

}  // namespace
