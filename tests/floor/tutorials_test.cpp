/*
 * Plays the game through a simulated player and checks where the tutorial hands point, when they
 * step aside and when a lesson counts as learned. There are two hands, one for the lessons and one
 * that shows how to wake people, and the tests watch that they don't get in each other's way.
 * Progress is made by real taps or by writing harvests, money, workers and open factories into the
 * game. Lessons need time to appear, so nearly each step is followed by a wait, and several tests
 * leave or restart the game to see what is remembered.
 */
#include "floor/tutorials.h"
#include "floor/floor.h"
#include "floor/start_logo.h"

#include "floor/boss.h"
#include "floor/order_board.h"
#include "floor/tab_switch.h"
#include "floor/worker.h"
#include "game/standing.h"
#include "management/management.h"
#include "management/recruit_screen.h"
#include "player.h"
#include "scene/tabs.h"

namespace {

class TutorialsTest : public testing::Test {
  protected:
    TutorialsTest() { player.wait(3500); }  // the floor stands, the title still covers it
    void start() { player.wait(5500); }
    Tutorials& tutorials() { return *player.scene().floor->tutorials; }
    Game& game() { return player.game(); }
    // A hand may exist and be hidden, as in another tab, so both are asked. A test that wants the
    // lesson to be over checks that there is no hand at all.
    bool pointing() { return tutorials().hand && tutorials().hand->hand->shown(); }
    /** The fingertip is on it. */
    bool pointsAt(const Ref<Object>& thing) {
        return pointing() && thing->bounds().contains({tutorials().hand->ring->x, tutorials().hand->ring->y});
    }
    const Ref<Object>& tab(int i) { return player.scene().tabs->tabs[static_cast<std::size_t>(i)]; }
    Worker& middle() { return *player.scene().floor->workers[5]; }
    /** Tables fill, and people fall asleep. */
    void sleepOver(bool restarts) {
        // Either the game is closed and started anew with the clock put forward between, or it is
        // merely left. The lessons must come out the same both ways.
        if (restarts) {
            player.close();
            player.clock.advance(300'000);
            player.start();
            player.wait(5000);
        } else {
            player.away(300);
        }
        player.wait(3000);
    }
    bool showsWaking(const Ref<Object>& thing) {
        const auto& hand = tutorials().waker;
        return hand && hand->hand->shown() && thing->bounds().contains({hand->ring->x, hand->ring->y});
    }

    Player player;
};

TEST_F(TutorialsTest, ABeginnerLearnsToTapToHarvestAndToHire) {
    start();
    ASSERT_TRUE(pointing());
    bool floor = false;
    bool boss = false;
    // Plays like a beginner: goes where the hand points, else harvests at the boss if table 5 is
    // full and more than 25 harvests are done, else taps the floor. The flags note that the hand
    // has pointed at the boss and elsewhere. The limit of 2000 lets a lesson that gets stuck fail
    // instead of running forever.
    for (int taps = 0; taps < 2000 && !pointsAt(tab(2)); ++taps) {
        floor |= pointing() && !pointsAt(player.scene().floor->boss->group);
        boss |= pointsAt(player.scene().floor->boss->body);
        if (pointing())
            player.tap(tutorials().hand->ring->x, tutorials().hand->ring->y);
        else if (middle().tableFull() && game().achievementProgress[Task::harvests] > 25)
            player.tap(player.scene().floor->boss->body);
        else
            player.tap(player.width() / 2, 0.85 * player.height());
    }
    EXPECT_TRUE(floor);
    EXPECT_TRUE(boss);
    ASSERT_TRUE(pointsAt(tab(2)));

    player.wait(1000);  // the tabs don't answer to who taps fast
    player.tap(tab(2));
    player.wait(2000);
    ASSERT_TRUE(pointsAt(tutorials().hireButton));
    player.tap(tutorials().hireButton);
    // Looks every 20 ms for two seconds, since a hand that flashes up over the recruit screen
    // would be missed by a single look at the end.
    for (int i = 0; i < 100; ++i, player.wait(20))
        EXPECT_FALSE(pointing() && player.scene().management->recruitScreen->shown());
    EXPECT_FALSE(pointing());
    player.tap(player.scene().management->recruitScreen->hireButton);
    player.wait(3000);
    EXPECT_EQ(game().numberOfWorkers, 2);
    EXPECT_TRUE(pointsAt(tab(1)));
    player.tap(tab(1));
    player.wait(1100);
    EXPECT_FALSE(tutorials().hand);
}

TEST_F(TutorialsTest, AfterEachAbsenceTheHandShowsHowToWakePeopleUntilItIsLearned) {
    start();
    // Past the beginner's lessons, with a second worker at table 9: somebody can then be woken who
    // isn't the one the hand points at.
    game().achievementProgress[Task::harvests] = 100;
    game().numberOfWorkers = 2;
    game().factory[1].workerStats[9].workerType = 20;
    sleepOver(false);
    EXPECT_TRUE(showsWaking(player.scene().floor->boss->body)) << "his table is full";
    player.tap(player.scene().floor->boss->body);
    for (const bool restarts : {false, true}) {
        sleepOver(restarts);
        EXPECT_TRUE(showsWaking(middle().head));
        // Waking somebody else doesn't count as learned. The hand leaves with the tab and is back
        // at the worker of table 5 on return.
        player.tapOn(player.scene().floor->workers[9]->body);
        EXPECT_FALSE(player.scene().floor->workers[9]->slot().isSleeping) << "by accident";
        player.tap(tab(3));
        EXPECT_FALSE(tutorials().waker);
        player.tap(tab(1));
        player.wait(2500);
        EXPECT_TRUE(showsWaking(middle().head));
    }
    // The place is copied before the taps, because the hand is gone once he wakes.
    const stage::Point shown{tutorials().waker->ring->x, tutorials().waker->ring->y};
    for (int i = 0; i < 2; ++i) player.tap(shown.x, shown.y);
    EXPECT_FALSE(middle().slot().isSleeping);
    EXPECT_FALSE(tutorials().waker);
    // What has been learned must outlast a restart as well, though he really is asleep again.
    for (const bool restarts : {false, true}) {
        sleepOver(restarts);
        EXPECT_TRUE(middle().slot().isSleeping);
        EXPECT_FALSE(tutorials().waker) << "he knows";
    }
}

TEST_F(TutorialsTest, TheHandStaysAtTheBossWhenABeginnerComesBack) {
    start();
    for (int taps = 0; taps < 500 && !middle().tableFull(); ++taps)
        player.tap(player.width() / 2, 0.85 * player.height());
    player.wait(2500);
    ASSERT_TRUE(pointsAt(player.scene().floor->boss->body));
    player.away(3);
    // Either hand may do the pointing, but at no step may both be missing or be somewhere else. In
    // the end it is the waking hand that stands there.
    for (int i = 0; i < 100; ++i, player.wait(20))
        ASSERT_TRUE(pointsAt(player.scene().floor->boss->body) ||
                    showsWaking(player.scene().floor->boss->body));
    EXPECT_TRUE(tutorials().waker);
}

TEST_F(TutorialsTest, WakingPeopleWaitsForOtherLessonsAndForWhateverLiesOverThem) {
    start();
    game().achievementProgress[Task::harvests] = 100;
    // With one worker and money for another, the lesson about hiring comes before the one about
    // waking.
    game().money = 1000;
    sleepOver(true);
    EXPECT_TRUE(pointsAt(tab(2)));
    EXPECT_FALSE(tutorials().waker) << "he can hire somebody";

    // A second worker ends the hiring lesson, and a second factory brings two other things first:
    // the collect dialog, then the hand that swipes. Waking gets its turn after these have gone,
    // and steps back again for the letter.
    game().numberOfWorkers = 2;
    openFactories(game(), 2);
    sleepOver(true);
    EXPECT_TRUE(player.scene().overlays.collectDialog->visible);
    EXPECT_FALSE(tutorials().waker);
    player.putAside();
    player.wait(3000);
    EXPECT_TRUE(tutorials().hand) << "it swipes";
    EXPECT_FALSE(showsWaking(player.scene().floor->boss->body));
    player.wait(12'000);
    EXPECT_TRUE(showsWaking(player.scene().floor->boss->body));

    game().incidents[Incident::resignation].activeFactory = 1;
    player.wait(20);
    EXPECT_FALSE(tutorials().waker) << "a letter lies there";
}

TEST_F(TutorialsTest, OnlyBeginnersNeedIt) {
    start();
    tutorials().removeTutorials();
    // Takes the lesson away after looking, so that each call starts with none and the answers
    // don't depend on one another.
    const auto shows = [this] {
        tutorials().showTutorial();
        player.wait(2500);
        const bool shown = pointing();
        tutorials().removeTutorials();
        return shown;
    };
    EXPECT_TRUE(shows());
    game().achievementProgress[Task::trophies] = 1;
    EXPECT_FALSE(shows());
    game().achievementProgress[Task::trophies] = 0;
    // Whatever visible thing is in this slot counts as an open dialog; a tab will do.
    player.scene().overlays.collectDialog = tab(1);
    EXPECT_FALSE(shows());
}

TEST_F(TutorialsTest, SwipesUntilThePlayerDoes) {
    start();
    openFactories(game(), 2);
    tutorials().showSwipeTutorial();
    player.wait(200);
    // The hand is measured twice to see that it travels left, the way to the next factory. It
    // hides in another tab, comes back with the floor, and ends when the current factory is 2.
    const double from = tutorials().hand->hand->x;
    player.wait(600);
    EXPECT_TRUE(pointing());
    EXPECT_LT(tutorials().hand->hand->x, from);
    player.tap(tab(3));
    player.wait(1500);
    EXPECT_FALSE(pointing());
    player.tap(tab(1));
    player.wait(1500);
    EXPECT_TRUE(pointing());
    game().currentFactory = 2;
    player.wait(1300);
    EXPECT_FALSE(tutorials().hand);
}

/** Nobody knows whether his phone keeps the game, or ends it. */
TEST_F(TutorialsTest, ARestartTeachesWhatHasntBeenLearnedYet) {
    const auto restart = [this] {
        player.close();
        player.start();
        player.wait(12'000);
    };
    start();
    // With money and a single worker the hiring lesson returns after each restart, whether
    // harvests are few, just beyond 25 or many.
    for (const int harvested : {20, 26, 400}) {
        game().achievementProgress[Task::harvests] = harvested;
        game().money = 1000;
        restart();
        EXPECT_TRUE(pointsAt(tab(2))) << harvested;
    }
    game().numberOfWorkers = 2;
    restart();
    EXPECT_FALSE(tutorials().hand) << "he has hired somebody";

    openFactories(game(), 2);
    restart();
    EXPECT_TRUE(tutorials().hand) << "his second factory stands empty";
    // The swiping hand gives up after a while even if nobody swipes. A worker in factory 2 proves
    // that the player has been there, so then it doesn't come at all.
    player.wait(10'000);
    EXPECT_FALSE(tutorials().hand) << "he may have been there already";
    game().factory[2].workerStats[1].workerType = 20;
    restart();
    EXPECT_FALSE(tutorials().hand) << "he has been there";
}

TEST_F(TutorialsTest, TheBoxingGloveGoesFirst) {
    start();
    const auto& board = player.scene().floor->orderBoard->texture;
    game().autoClickerLevel = 1;
    tutorials().showAutoClickerTutorial();
    // Neither starting nor removing the ordinary lessons may displace the one about the board.
    // From another tab it first points back to tab 1, then at the board again until that is
    // tapped.
    tutorials().showTutorial();
    tutorials().removeTutorials();
    player.wait(3000);
    EXPECT_TRUE(pointsAt(board));
    player.tap(tab(3));
    player.wait(500);
    EXPECT_TRUE(pointsAt(tab(1)));
    player.tap(tab(1));
    player.wait(500);
    EXPECT_TRUE(pointsAt(board));
    player.tap(board);
    player.wait(3000);
    EXPECT_FALSE(tutorials().hand);
}

TEST_F(TutorialsTest, TheSloganThrobsAndGoes) {
    // The slogan comes some time after the fixture's first wait; up to five seconds are allowed
    // for it. Another tab hides its picture at once, but the object lives on until its time is
    // over.
    for (int i = 0; i < 50 && !tutorials().startLogo; ++i) player.wait(100);
    ASSERT_TRUE(tutorials().startLogo);
    player.tap(tab(3));
    EXPECT_FALSE(tutorials().startLogo->picture->shown());
    player.wait(2000);
    EXPECT_FALSE(tutorials().startLogo);

    player.tap(tab(1));
    tutorials().showStartLogo();
    player.wait(1000);
    // Shown again while it is still up: it is there at two seconds and gone at three, so the
    // second call leaves nothing behind.
    tutorials().showStartLogo();
    player.wait(1000);
    EXPECT_TRUE(tutorials().startLogo);
    player.wait(1000);
    EXPECT_FALSE(tutorials().startLogo);
}

}  // namespace
