/*
 * Turns progress into goals and goals into bills. The tests write achievementProgress straight
 * into a new game and ask taskState which goal it shows. collectTask pays that goal and moves on
 * to the next, and rewardWaits tells whether anything is left to collect.
 */
#include "game/tasks.h"

#include <gtest/gtest.h>

#include "game/new_game.h"

TEST(Tasks, PayOneGoalAfterAnother) {
    Game game = newGame();
    // 6000 lies beyond the goals of 1000 and 5000, so two payments succeed and a third is refused.
    // The share of 0.6 left at the end fits 6000 out of 10000.
    game.achievementProgress[Task::harvests] = 6000;
    EXPECT_TRUE(rewardWaits(game));
    for (const double target : {1000, 5000}) {
        EXPECT_EQ(taskState(game, Task::harvests).target, target);
        EXPECT_TRUE(collectTask(game, Task::harvests));
    }
    EXPECT_FALSE(collectTask(game, Task::harvests));
    EXPECT_EQ(game.bills, 2);
    EXPECT_FALSE(rewardWaits(game));
    EXPECT_EQ(taskState(game, Task::harvests).share(), 0.6);
}

TEST(Tasks, PayMoreForDucks) {
    Game game = newGame();
    game.achievementProgress[Task::ducks] = 5;
    EXPECT_TRUE(collectTask(game, Task::ducks));
    EXPECT_EQ(game.bills, 5);
}

TEST(Tasks, ShowTheGoalThatComesNext) {
    const struct {
        const char* what;
        int task;
        double progress;
        int collected;
        double target;
        bool reward, done;
    } rows[] = {{"nothing yet", Task::robots, 0, 0, 1, false, false},
                {"all of them", Task::robots, 45, 6, 45, false, true},
                {"the last one waits", Task::robots, 45, 5, 45, true, false},
                {"fewer than were paid", Task::robots, 12, 6, 20, false, false},
                {"the last trophy", Task::trophies, 100, 100, 100, false, true},
                {"beyond whole numbers", Task::harvests, 2e23, 46, 1e23, true, false},
                {"more than there are goals", Task::harvests, 2e23, 47, 1e23, false, true}};
    // The number collected picks the goal: 45 robots with 5 paid leave the goal of 45 waiting,
    // with 6 paid they are done. Progress that fell below what was paid, 12 after 6, gives
    // neither.
    for (const auto& row : rows) {
        SCOPED_TRACE(row.what);
        Game game = newGame();
        game.achievementProgress[row.task] = row.progress;
        game.achievementRewardsCollected[row.task] = row.collected;
        const TaskState state = taskState(game, row.task);
        EXPECT_EQ(state.target, row.target);
        EXPECT_EQ(state.rewardAvailable, row.reward);
        EXPECT_EQ(state.done, row.done);
    }
}
