/*
 * Checks when the workers tab, the shop tab and the menu have a badge, and when a round is
 * complete. Tests of the tabs start from settled(), where there is nothing to announce, change a
 * little and look whether the badge follows. The tables build a new game for each row, so no row
 * depends on another.
 */
#include "game/badges.h"

#include <gmock/gmock.h>

#include <functional>

#include "game/economy.h"
#include "game/new_game.h"
#include "game/standing.h"

namespace {

using Change = std::function<void(Game&)>;

// Passed to shopBadge as the time. Rows set their end times against it: 49 has passed, 99 has not.
constexpr Seconds today = 50;

// Assigns whole WorkerStats, so whatever else was in a slot, such as a robot, goes back to its
// default.
void staff(Factory& factory, int level = 1) {
    for (WorkerStats& worker : factory.workerStats) worker = {.workerType = 1, .level = level};
}

/** Two factories; the second, on screen, is fully staffed and wants for nothing that a poor player could buy.
 */
Game settled() {
    Game game = newGame();
    openFactories(game, 2);
    game.currentFactory = 2;
    game.numberOfWorkers = 10;
    staff(game.factory[2], 10);
    game.factory[2].tableLevel = maxTableLevel;
    game.shopTutorialNumber = 3;
    return game;
}

TEST(BadgesTest, workersTabTellsWhatCoinsBuy) {
    struct Case {
        const char* what;
        Change change;
        bool shown;
        bool hire;
    };
    // Money stays as newGame() sets it unless a row changes it, so the two rows with an empty
    // table differ in money alone. Only the one that can pay asks to hire.
    const Case cases[] = {
        {"nothing left to buy", [](Game& g) { g.money = 1e12; }, false, false},
        {"a lesson", [](Game& g) { g.money = 1e12, g.factory[2].workerStats[4].level = 9; }, true, false},
        {"an empty table", [](Game& g) { g.money = 1e12, g.factory[2].workerStats[4] = {}; }, true, true},
        {"an empty table, no money", [](Game& g) { g.factory[2].workerStats[4] = {}; }, false, false},
        {"a better table", [](Game& g) { g.money = 1e12, g.factory[2].tableLevel = 3; }, true, false},
        {"a robot", [](Game& g) { g.money = 1e12, g.robotShopAvailable = true; }, true, false},
        {"a robot, but the event has a robot shop of its own",
         [](Game& g) {
             // The event factory gets a copy of the fully staffed second one and plenty of money2,
             // so that the robot shop is what decides.
             g.money2 = 1e12, g.robotShopAvailable = true;
             g.factory[eventFactoryNumber] = g.factory[2], g.currentFactory = eventFactoryNumber;
         },
         false, false},
        {"a medal", [](Game& g) { g.medalAvailable = true; }, true, false},
    };
    for (const Case& one : cases) {
        Game game = settled();
        one.change(game);
        EXPECT_EQ(workersBadge(game).shown, one.shown) << one.what;
        EXPECT_EQ(workersBadge(game).hire, one.hire) << one.what;
    }
}

TEST(BadgesTest, robotsGetBetterUntilTheirLastUpgrade) {
    Game game = settled();
    game.money = 1e300;
    game.robotShopAvailable = true;
    game.achievementProgress[Task::trophies] = 1;
    for (WorkerStats& worker : game.factory[2].workerStats)
        worker.robotType = 2, worker.robotUpgradeLevel = 295;
    // With a trophy 295 is the last upgrade, so at 294 one robot can still be improved. Without
    // the trophy the same robot brings no badge.
    EXPECT_FALSE(workersBadge(game).shown);
    game.factory[2].workerStats[9].robotUpgradeLevel = 294;
    EXPECT_TRUE(workersBadge(game).shown);
    game.achievementProgress[Task::trophies] = 0;
    EXPECT_FALSE(workersBadge(game).shown);
}

TEST(BadgesTest, shopTabTellsWhatWaits) {
    struct Case {
        const char* what;
        Change change;
        const char* frame;  // nullptr: no badge
    };
    // One bill is enough at the levels of settled(), yet 50 are too few once bossLevel and
    // factoryUpgradeLevel stand at 9. The last row has a factory under way so that its 2000000
    // coins can't announce a new one.
    const Case cases[] = {
        {"nothing", [](Game&) {}, nullptr},
        {"bills for the boss", [](Game& g) { g.bills = 1; }, "notification2"},
        {"the dearest steps only",
         [](Game& g) { g.bills = 50, g.factory[2].bossLevel = g.factory[2].factoryUpgradeLevel = 9; },
         nullptr},
        {"coins for a factory", [](Game& g) { g.money = 600000; }, "notification2"},
        {"a factory is being built",
         [](Game& g) { g.money = 600000, g.buildFactoryId = 3, g.nextFactoryBuildEndTime = today + 6000; },
         nullptr},
        {"a motivator that starts for nothing", [](Game& g) { staff(g.factory[1]); }, "motivator"},
        {"one that has rested",
         [](Game& g) { staff(g.factory[1]), g.motivator.motivatorBuildEndTime = today - 1; }, "motivator"},
        {"one that rests", [](Game& g) { staff(g.factory[1]), g.motivator.motivatorBuildEndTime = 99; },
         nullptr},
        {"a bundle",
         [](Game& g) {
             g.productCallbackReceived = true, g.iapData.currentOfferType = 2;
             g.specialOfferEndTime = today + 1;
         },
         "bundleoffer"},
        {"a bundle that is gone",
         [](Game& g) { g.productCallbackReceived = true, g.iapData.currentOfferType = 2; }, nullptr},
        {"new levels",
         [](Game& g) {
             g.money = 2000000, g.buildFactoryId = 3, g.nextFactoryBuildEndTime = today + 6000;
             g.factory[2].upgradeRequired = true, g.factory[2].factoryLevel = 20;
         },
         nullptr},  // not before a trophy
    };
    for (const Case& one : cases) {
        Game game = settled();
        one.change(game);
        const ShopBadge badge = shopBadge(game, today);
        // A hidden badge counts as nullptr whatever its frame. EXPECT_STREQ takes two null
        // pointers as equal, and a null pointer as different from any text.
        EXPECT_STREQ(badge.shown ? badge.frame : nullptr, one.frame) << one.what;
    }
}

TEST(BadgesTest, nothingIsForSaleAfterTheEvent) {
    Game game = settled();
    game.currentFactory = eventFactoryNumber;
    game.money2 = game.bills = 1e12;
    EXPECT_TRUE(shopBadge(game, today).shown);
    game.eventData.eventState = EventState::completed;
    EXPECT_FALSE(shopBadge(game, today).shown);
    EXPECT_FALSE(workersBadge(game).shown);
}

TEST(BadgesTest, aRoundIsCompleteWhenAllFactoriesAreAndItIsPaid) {
    Game game = newGame();
    openFactories(game, 5);
    game.money = 1e8;
    for (int i = 1; i <= 5; ++i) game.factory[i].factoryLevel = 20, game.factory[i].upgradeRequired = true;
    EXPECT_TRUE(roundComplete(game));
    // 1e8 is just enough: with one coin less the round isn't complete, though all five factories
    // are ready.
    game.money -= 1;
    EXPECT_FALSE(roundComplete(game));
    game.money += 1;
    game.factory[4].upgradeRequired = false;
    EXPECT_FALSE(roundComplete(game));

    game.factory[4].upgradeRequired = true;
    EXPECT_TRUE(menuBadge(game));
    // With the event factory on screen the finished round brings no menu badge, but five ducks do.
    game.currentFactory = eventFactoryNumber;
    EXPECT_FALSE(menuBadge(game));
    game.achievementProgress[Task::ducks] = 5;
    EXPECT_TRUE(menuBadge(game));
}

}  // namespace
