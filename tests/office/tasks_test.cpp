/*
 * Plays the screen of tasks: goals reached are paid in bills, one for each tap, and the badge
 * tells while something waits. The tests set progress and rewards collected directly in the game,
 * open the screen through the cabinet, tap a row's button and compare the bills. Other rewards are
 * collected beforehand, since they would keep the badge lit. The payment must hold even when the
 * screen is left while the bills still rise.
 */
#include "game/tasks.h"
#include "office/tasks.h"

#include "floor/power_ups.h"
#include "office/office.h"
#include "rewards/rich_player.h"
#include "scene/tabs.h"
#include "words.h"

namespace {

constexpr int menuPlace = 4;

class Doer : public RichPlayer {
  public:
    using RichPlayer::RichPlayer;

    // Can be called again after the screen was closed, whichever tab is open by then.
    void openTasks() {
        putAside();
        if (game().selectedTab != menuPlace) tap(scene().tabs->tabs[menuPlace]);
        wait(500);
        tap(scene().menu->cabinet->keys[Cabinet::tasks]);
        wait(500);
    }
    Tasks& tasks() { return *scene().office->tasks; }
    // Tasks count from 1 and rows from 0, so task 3 is row 2. The row must be in view to be hit,
    // which is why the tests for ducks go to the end of the list first.
    void collect(int task) { tap(tasks().rows.at(task - 1)->collectButton); }
    bool badge() { return rewardWaits(game()); }
};

/** All that waits by itself has been collected. */
void collectRest(Game& game) {
    // collectTask() pays one goal at a time and says whether it did, so each task is asked until
    // it has nothing left.
    for (int task = 1; task <= numberOfTasks; ++task)
        while (collectTask(game, task)) {
        }
}

}  // namespace

TEST(Tasks, PayOneGoalWithEveryTap) {
    Doer player;
    Game& game = player.game();
    collectRest(game);
    // Ten ducks are two goals of five bills each. The three rounds of taps below therefore give 5,
    // 10 and again 10.
    game.achievementProgress[Task::ducks] = 10;
    game.achievementRewardsCollected[Task::ducks] = 0;
    const double bills = game.bills;
    player.openTasks();
    ASSERT_TRUE(player.scene().office->tasks);
    EXPECT_TRUE(player.badge());
    player.away(5);
    player.tasks().list.goToEnd();
    for (int tap = 1; tap <= 3; ++tap) {
        player.collect(Task::ducks);
        // Comes while the first payment is still being counted up, and must not pay the next goal
        // already.
        player.collect(Task::ducks);  // while the bills rise
        player.wait(1200);
        EXPECT_EQ(game.bills, bills + 5 * std::min(tap, 2));
    }
    EXPECT_FALSE(player.badge());
    player.tap(player.tasks().screen.cross);
    player.wait(300);
    EXPECT_FALSE(player.scene().office->tasks);
    EXPECT_TRUE(player.scene().overlays.menu->visible);
    EXPECT_TRUE(player.scene().tabs->group->visible);
}

/** The bills are still rising when the screen goes. */
TEST(Tasks, PayForSomethingInTheShop) {
    Doer player;
    Game& game = player.game();
    collectRest(game);
    // Takes away the other reasons for the shop's badge: both build times lie far ahead, and there
    // is nothing to spend. Only the bills from the task can light it.
    game.bossRageBuildEndTime = game.motivator.motivatorBuildEndTime = player.scene().now() + 10'000;
    game.money = game.bills = 0;
    game.achievementProgress[Task::ducks] = 10;
    game.achievementRewardsCollected[Task::ducks] = 0;
    player.openTasks();
    const auto& badge = player.scene().tabs->shopNotification2->sprite;
    EXPECT_FALSE(badge->visible);
    player.tasks().list.goToEnd();
    player.collect(Task::ducks);
    player.wait(1200);
    player.tap(player.tasks().screen.cross);
    player.wait(300);
    EXPECT_TRUE(badge->visible);
}

TEST(Tasks, CountWhatAPowerUpBringsWhileTheyAreRead) {
    Doer player;
    player.scene().floor->powerUps->startPowerUp(PowerUp::speed);
    player.wait(10000);
    player.openTasks();
    const auto written = [&player] { return lettersIn(*player.tasks().screen.group); };
    const std::string before = written();
    player.wait(15000);
    const std::string after = written();
    EXPECT_NE(after, before);
    player.handset->back();
    player.openTasks();
    // A freshly opened screen must read the same as the one that was open all the time; otherwise
    // that one had shown old numbers.
    EXPECT_EQ(written(), after);
}

TEST(Tasks, PayThoughNobodyLooks) {
    enum Leaving { backKey, night, kill };
    for (const Leaving leaving : {backKey, night, kill}) {
        SCOPED_TRACE(leaving);
        Doer player;
        collectRest(player.game());
        player.game().achievementProgress[Task::bonusJobs] = 5;
        player.openTasks();
        const double bills = player.game().bills;
        player.collect(Task::bonusJobs);
        player.wait(100);
        if (leaving == backKey) player.handset->back();
        // So long an absence closes the screen as well, unlike the five seconds in
        // PayOneGoalWithEveryTap.
        if (leaving == night) player.away(30000);
        if (leaving == kill) {
            player.handset->suspend();
            player.killAndRestart();
        }
        player.wait(1500);
        EXPECT_FALSE(player.scene().office->tasks);
        // The goal pays one bill, once: neither lost by leaving early nor paid again after a
        // restart.
        EXPECT_EQ(player.game().bills, bills + 1);
        EXPECT_EQ(player.game().achievementRewardsCollected[Task::bonusJobs], 1);
    }
}
