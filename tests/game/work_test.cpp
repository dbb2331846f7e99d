/*
 * Checks the arithmetic of work: how fast a worker strokes, what his experience adds, how strong a
 * tap is and which product is on the table. The tests set single fields of a new game and compare
 * the results with fixed numbers, so a changed formula shows here first.
 */
#include "game/work.h"

#include <gtest/gtest.h>

#include "game/boosts.h"
#include "game/new_game.h"

namespace {

TEST(WorkTest, experienceMakesFast) {
    struct Case {
        double level, boost, stroke, swipe;
    };
    // A stroke takes 1000 divided by level and boost until a lower limit stops it: 5 x 1 and 1 x 5
    // both give 200, but 1 x 50 gives 80 instead of 20. The limit falls with the level, so level
    // 40 gets down to 35.
    for (const auto& [level, boost, stroke, swipe] : {Case{1, 1, 1000, 300},
                                                      {2, 1, 500, 250},
                                                      {5, 1, 200, 160},
                                                      {10, 1, 100, 80},
                                                      {1, 5, 200, 160},
                                                      {1, 50, 80, 80},
                                                      {20, 1, 70, 70},
                                                      {20, 10, 70, 70},
                                                      {40, 1, 35, 35}}) {
        const WorkPace pace = workPace(level, boost);
        EXPECT_DOUBLE_EQ(pace.stroke, stroke) << level << " x " << boost;
        EXPECT_DOUBLE_EQ(pace.swipe, swipe) << level << " x " << boost;
    }
}

TEST(WorkTest, experienceMakesProductsDearer) {
    Game game = newGame();
    game.workersAwarded[17] = 2;
    game.gymData.workerWorkoutBonus[17] = 30;
    // The workout bonus is in percent: 30 adds 0.3. The medal adds another 0.5. Type 18 has
    // neither and keeps the neutral factor 1.
    EXPECT_DOUBLE_EQ(xpBonus(game, {.workerType = 17}), 2.3);
    EXPECT_DOUBLE_EQ(xpBonus(game, {.workerType = 17, .medal = true}), 2.8);
    EXPECT_DOUBLE_EQ(xpBonus(game, {.workerType = 18}), 1);
    EXPECT_DOUBLE_EQ(xpBonus(game, {}), 1);
    EXPECT_DOUBLE_EQ(xpBonus(game, {.workerType = 17, .robotType = 4, .medal = true, .robotUpgradeLevel = 7}),
                     13);
}

TEST(WorkTest, theEventHasGoldenRobotsOfItsOwn) {
    Game game = newGame();
    const WorkerStats robot{.workerType = 1, .level = 3, .robotType = 7};
    EXPECT_EQ(workLevel(game, 1, robot), 20);
    EXPECT_EQ(workLevel(game, 1, {.workerType = 1, .level = 3}), 3);
    // Each multiplier counts on its own side only: the event's doubles 20 to 40 in the event
    // factory, the ordinary one does so in factory 1.
    game.eventData.eventGoldenRobotMultiplier = 2;
    EXPECT_EQ(workLevel(game, 1, robot), 20);
    EXPECT_EQ(workLevel(game, eventFactoryNumber, robot), 40);
    game.eventData.eventGoldenRobotMultiplier = 1;
    game.goldenRobotMultiplier = 2;
    EXPECT_EQ(workLevel(game, 1, robot), 40);
    EXPECT_EQ(workLevel(game, eventFactoryNumber, robot), 20);
}

TEST(WorkTest, aTapGrowsWithTheBossAndWithDiscoveries) {
    Game game = newGame();
    const auto with = [&game](PowerUp type) {
        game.factory[1].startedPowerUp = static_cast<int>(type);
        return tapPower(game);
    };
    EXPECT_EQ(with(PowerUp::none), 1);
    // 250 points lift a tap from 1 to 3. The mug then makes it ten times as strong and the rage a
    // hundred times, while the motivator leaves it alone.
    game.collectionPoints = 250;
    EXPECT_EQ(with(PowerUp::none), 3);
    EXPECT_EQ(with(PowerUp::mug), 30);
    EXPECT_EQ(with(PowerUp::rage), 300);
    EXPECT_EQ(with(PowerUp::motivator), 3);
    game.factory[1].bossLevel = 10;
    game.factory[1].powerUpLevel = 33;  // adds 2
    EXPECT_EQ(with(PowerUp::mug), 12 * 22);
}

TEST(WorkTest, aBonusJobTakesItsOwnProduct) {
    Game game = newGame();
    game.factory[1].factoryLevel = 30;
    const double usual = strokesPerProduct(game);
    game.bonusJobFactory = 1;
    game.bonusJobId = 3;
    // At status 1 the job's product is not yet in work, although factory and id are set. At 2 it
    // replaces the usual one, but only in the factory of the job, as the change to factory 2
    // shows.
    game.bonusJobAvailableStatus = 1;
    EXPECT_EQ(strokesPerProduct(game), usual);
    game.bonusJobAvailableStatus = 2;
    EXPECT_EQ(productInWork(game), 3);
    EXPECT_EQ(strokesPerProduct(game), game.factory[1].productClicks[3]);
    EXPECT_EQ(productValue(game), game.factory[1].productValues[30]);
    game.currentFactory = 2;
    EXPECT_EQ(productInWork(game), game.factory[2].currentProductId);
}

TEST(WorkTest, theBallIsFullOnlyWhenTheTableIs) {
    EXPECT_EQ(ballFrame(0, 60), 1);
    // Frames start at 1, so half of the table's 60 comes to 1 + 40 / 2 = 21.
    EXPECT_EQ(ballFrame(30, 60), 21);
    EXPECT_EQ(ballFrame(59.9, 60), 41);
    EXPECT_EQ(ballFrame(60, 60), fullBall - 1);
}

}  // namespace
