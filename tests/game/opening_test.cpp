/*
 * Checks what openGame changes in a game before it is played: it lowers the first factory's level
 * requirements for beginners and repairs a state that could not be played. Each test sets the
 * fields on a new or busy game, calls openGame and looks at the same game again.
 */
#include "game/opening.h"

#include <gtest/gtest.h>

#include "game/busy_game.h"
#include "game/standing.h"
#include "player.h"

namespace {

TEST(Opening, MakesTheFirstFactoryEasierForBeginnersOnly) {
    const double usual = newGame().factory[1].levelMoneyRequirement[4];
    struct Case {
        double earned;
        int eased;
        double trophies;
        bool easy;
    };
    // Money earned rules out the easing unless ftueSetup says it was given before, as the second
    // and third cases show. A trophy rules it out either way.
    for (const auto& [earned, eased, trophies, easy] :
         {Case{0, 0, 0, true}, Case{50, 0, 0, false}, Case{50, 1, 0, true}, Case{0, 1, 1, false}}) {
        Game game = newGame();
        game.factory[1].totalMoneyEarned = earned;
        game.ftueSetup = eased;
        game.achievementProgress[Task::trophies] = trophies;
        openGame(game);
        EXPECT_EQ(game.factory[1].levelMoneyRequirement[4], easy ? 500 : usual);
    }
}

TEST(Opening, PutsRightWhatCannotBePlayed) {
    Game game = busyGame();
    game.currentFactory = gymNumber;
    game.factory[1].currentProductId = 0;
    game.factory[5].opened = false;
    game.activeEOTDFactory = 5;
    game.eotdEndTime = someDay;
    openGame(game);
    EXPECT_EQ(game.currentFactory, 1);
    EXPECT_EQ(game.factory[1].currentProductId, 1);
    EXPECT_EQ(factoriesOpen(game), 4);
    EXPECT_EQ(game.eotdEndTime, 0);
    // Lists count from 1, so a find of 0 means that whoever sits at this table no longer waits in
    // the order.
    EXPECT_EQ(game.workerOrder.find(game.factory[2].workerStats[1].workerType), 0);

    game.activeEOTDFactory = eventFactoryNumber;  // paid for, and still running
    game.eotdEndTime = someDay;
    openGame(game);
    EXPECT_EQ(game.eotdEndTime, someDay);
}

}  // namespace
