/*
 * Draws bonus jobs many times over and checks the range they come from, the factories they land in
 * and that a waiting job isn't replaced. offerBonusJob() acts only when no job is offered or
 * running, so the loops call clearBonusJob() before every draw.
 */
#include "game/job_offer.h"

#include <gtest/gtest.h>

#include "game/new_game.h"
#include "game/numbers.h"
#include "game/orders.h"
#include "game/standing.h"

namespace {

// staff is the sum of the workers' levels. With 6, for example, products up to 4 are asked for, in
// amounts from 100 to 200 that divide by 10.
TEST(JobOfferTest, asksForWhatTheWorkersCanManage) {
    struct Case {
        int staff, lastProduct, least, most, step;
    };
    seedRandom(7);
    for (const auto& c : {Case{5, 2, 10, 20, 2}, Case{6, 4, 100, 200, 10}, Case{39, 7, 600, 800, 10},
                          Case{45, 9, 300, 1500, 100}, Case{90, 14, 1000, 5000, 100}}) {
        Game game = newGame({});
        // The worker whom newGame() seats adds the missing level.
        game.factory[1].workerStats[2] = {.workerType = 2, .level = c.staff - 1};
        // A level without a workerType must not count, or the 50 would lift every case into a
        // higher range.
        game.factory[1].workerStats[3] = {.level = 50};  // nobody
        int highest = 0, most = 0;
        for (int i = 0; i < 2000; ++i) {
            clearBonusJob(game);
            offerBonusJob(game);
            ASSERT_EQ(game.bonusJobAvailableStatus, JobStatus::offered);
            ASSERT_EQ(game.bonusJobFactory, 1);
            ASSERT_GE(game.bonusJobProductsLeft, c.least) << c.staff;
            ASSERT_EQ(game.bonusJobProductsLeft % c.step, 0) << c.staff;
            // At 45 the harder products, from 5 on, stop at 1000, while the easier ones go up to
            // 1500.
            const bool hard = c.staff == 45 && game.bonusJobId >= 5;
            ASSERT_LE(game.bonusJobProductsLeft, hard ? 1000 : c.most);
            highest = std::max(highest, game.bonusJobId);
            most = std::max(most, game.bonusJobProductsLeft);
        }
        // The upper ends must really be reached, not just respected.
        EXPECT_EQ(highest, c.lastProduct) << c.staff;
        EXPECT_EQ(most, c.most) << c.staff;
    }
}

TEST(JobOfferTest, staysOutOfBlockedFactoriesIfItCan) {
    Game game = newGame({});
    game.incidents[Incident::bubbleWrap].activeFactory = 2;
    game.incidents[Incident::iceBlock].activeFactory = 1;
    const auto offeredIn = [&game](int factory) {
        for (int i = 0; i < 200; ++i) {
            clearBonusJob(game);
            offerBonusJob(game);
            if (game.bonusJobFactory == factory) return true;
        }
        return false;
    };
    // With both open factories blocked the job has to go to one of them.
    openFactories(game, 2);
    EXPECT_TRUE(offeredIn(1) && offeredIn(2));
    openFactories(game, 5);
    EXPECT_FALSE(offeredIn(1) || offeredIn(2));
    EXPECT_TRUE(offeredIn(3) && offeredIn(5));
}

TEST(JobOfferTest, anOfferWaits) {
    Game game = newGame({});
    offerBonusJob(game);
    // A mark that a new draw would overwrite.
    game.bonusJobProductsLeft = 3;
    for (const int status : {JobStatus::offered, JobStatus::running}) {
        game.bonusJobAvailableStatus = status;
        offerBonusJob(game);
        EXPECT_EQ(game.bonusJobProductsLeft, 3);
        EXPECT_EQ(game.bonusJobAvailableStatus, status);
    }
}

}  // namespace
