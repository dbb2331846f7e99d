#include "game/cloud_copy.h"

#include <gtest/gtest.h>

#include "game/calendar.h"
#include "game/new_game.h"
#include "game/standing.h"

namespace {

TEST(CloudCopy, GrowsOldInThreeHoursOrOvernight) {
    const Seconds noonInUtc = 1'700'049'600;
    const Seconds noon = noonInUtc - secondsAheadOfUtc(noonInUtc);  // where the player is
    Game game = newGame();
    game.googlePlayLoginDone = true;
    game.autoSaveDate = dateText(noon);
    game.autoSaveTime = noon;
    EXPECT_FALSE(cloudCopyOld(game, noon + 86400));  // a beginner has nothing to lose
    openFactories(game, 2);
    EXPECT_FALSE(cloudCopyOld(game, noon + 3 * 3600));
    EXPECT_TRUE(cloudCopyOld(game, noon + 3 * 3600 + 1));
    game.autoSaveDate = dateText(noon - 86400);
    EXPECT_TRUE(cloudCopyOld(game, noon));
    game.googlePlayLoginDone = false;
    EXPECT_FALSE(cloudCopyOld(game, noon));
}

}  // namespace
