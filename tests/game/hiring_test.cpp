/*
 * Checks who asks for work in the current factory and what a hire does to the game. The fixture
 * empties the first factory's tables, gives every worker type its own number as its place in the
 * order and hands out plenty of money. The tests then seat workers or clear places in workerOrder,
 * and read the line again through candidates(). A Candidate from that line is what hire() takes.
 */
#include "game/hiring.h"

#include <gmock/gmock.h>

#include "game/economy.h"
#include "game/new_game.h"
#include "game/owned.h"
#include "game/prices.h"

namespace {

using testing::ElementsAre;

class HiringTest : public testing::Test {
  protected:
    HiringTest() {
        // Everybody stands where his number says.
        for (int i = 1; i <= numberOfWorkerTypes; ++i) game.workerOrder[i] = game.workerOrderOriginal[i] = i;
        for (WorkerStats& slot : game.factory[1].workerStats) slot = {};
        game.money = 1e15;
        game.numberOfWorkers = 0;
    }
    // Clones come out as negative types, so one list shows both the order and the kind: -4 is a
    // clone of type 4.
    std::vector<int> line() {
        std::vector<int> types;
        for (const Candidate& who : candidates(game)) types.push_back(who.clone ? -who.type : who.type);
        return types;
    }
    // Whoever sits at a table must leave workerOrder too, as 0 there means that the type no longer
    // asks for work.
    void seat(int slot, int type, int level = 1) {
        game.factory[game.currentFactory].workerStats[slot] = {.workerType = type, .level = level};
        game.workerOrder[type] = 0;
    }

    Game game = newGame();
};

TEST_F(HiringTest, TwelveAskForAFactorysTables) {
    EXPECT_THAT(line(), ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12));
    seat(5, 1);
    EXPECT_THAT(line(), ElementsAre(2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12));
    game.workerOrder[4] = game.workerOrder[5] = 0;  // they left
    EXPECT_THAT(line(), ElementsAre(2, 3, 6, 7, 8, 9, 10, 11, 12, 65, 66));
    for (int i = 1; i <= 74; ++i) game.workerOrder[i] = 0;
    EXPECT_THAT(line(), ElementsAre(175, 176, 177));
    for (int i = 175; i <= 178; ++i) game.workerOrder[i] = 0;
    EXPECT_THAT(line(), ElementsAre());
    game.currentFactory = eventFactoryNumber;
    for (WorkerStats& slot : game.factory[6].workerStats) slot = {};
    EXPECT_EQ(line().front(), 140);
}

TEST_F(HiringTest, ClonesStandWhereTheyWouldHaveBeenHired) {
    // Nine taken tables leave three of the twelve places to people: 9, 10 and 11. Robots (2) and
    // clones (3) aren't cloned, so seven clones join them.
    for (int type = 1; type <= 9; ++type) seat(type, type == 9 ? 200 : type, 7);
    game.factory[1].workerStats[2].robotType = 1;
    game.factory[1].workerStats[3].cloneId = 3;
    game.cloneMachineOwned = true;
    EXPECT_THAT(line(), ElementsAre(-1, -4, -5, -6, -7, -8, 9, 10, 11, -200));

    // An event may shuffle somebody out of the order.
    game.workerOrderOriginal[5] = game.workerOrderOriginal[10] = 0;
    // Without an original place the clone of 5 goes to the end.
    EXPECT_THAT(line(), ElementsAre(-1, -4, -6, -7, -8, 9, -200, 10, 11, -5));
}

TEST_F(HiringTest, AHireFillsTheTable) {
    WorkerStats& free = game.factory[1].workerStats[6];
    free.cloneId = 44;  // whoever left was a clone
    free.medal = true;
    const double price = hirePrice(game);
    const double before = game.money;
    // Lists count from 1, so this is the second in line, type 2.
    ASSERT_TRUE(hire(game, 6, candidates(game)[2]));
    EXPECT_EQ(game.money, before - price);
    EXPECT_EQ(free.workerType, 2);
    EXPECT_EQ(free.cloneId, 0);
    EXPECT_FALSE(free.medal);
    EXPECT_EQ(game.workerOrder[2], 0);
    EXPECT_TRUE(game.workersDiscovered[2]);
    EXPECT_FALSE(hire(game, 6, candidates(game)[1]));  // taken

    free.level = 8;
    game.cloneMachineOwned = true;
    const Candidate clone = candidates(game)[2];
    ASSERT_TRUE(clone.clone);
    const double clonesPrice = getNextCloneCost(game);
    game.money = clonesPrice - 1;
    EXPECT_FALSE(hire(game, 7, clone));
    game.money = clonesPrice;
    ASSERT_TRUE(hire(game, 7, clone));
    EXPECT_EQ(game.money, 0);
    EXPECT_EQ(game.factory[1].workerStats[7].level, 8);
    EXPECT_EQ(clonesOwned(game), 1);
    // The clone adds no discovery to that of the person hired before.
    EXPECT_EQ(game.achievementProgress[Task::discoveries], 1);
}

}  // namespace
