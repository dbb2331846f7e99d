/*
 * Checks the gift key and the event key of the menu for games in different states. Both are worked
 * out from the game at every call, so the tests change a field and ask again.
 */
#include "game/menu_keys.h"

#include <gtest/gtest.h>

#include "device/profile.h"
#include "game/countdowns.h"
#include "game/new_game.h"

namespace {

// Either level 5 or a single trophy brings the key. Only then do the draws matter: with one left
// it is the gift, with none the countdown.
TEST(MenuKeys, TheGiftWaitsForPlayersWhoKnowTheGame) {
    struct {
        int draws, level, trophies;
        GiftKey key;
    } const cases[] = {{1, 4, 0, GiftKey::none},      {1, 5, 0, GiftKey::gift},
                       {1, 1, 1, GiftKey::gift},      {0, 4, 0, GiftKey::none},
                       {0, 5, 0, GiftKey::countdown}, {0, 1, 1, GiftKey::countdown}};
    for (const auto& one : cases) {
        Game game = newGame(device::Profile{});
        game.dailyDrawsLeft = one.draws;
        game.factory[1].factoryLevel = one.level;
        game.achievementProgress[Task::trophies] = one.trophies;
        EXPECT_EQ(giftKey(game), one.key) << one.draws << one.level << one.trophies;
    }
}

// The steps build on each other, as the game keeps what earlier ones have set. An empty result is
// not the same as a key with shown set to false: it leaves the key alone.
TEST(MenuKeys, TheEventTellsWhatItIsDoing) {
    Game game = newGame(device::Profile{});
    game.networkTimeAvailable = true;
    game.eventData.localEventId = 3;
    EXPECT_FALSE(eventKey(game)->shown);

    game.eventData.eventState = EventState::waiting;
    EXPECT_TRUE(eventKey(game)->shown);
    EXPECT_FALSE(eventKey(game)->lit);
    game.eventData.longWaitingTime = true;
    EXPECT_FALSE(eventKey(game)->shown);

    game.eventData.eventState = EventState::active;
    EXPECT_FALSE(eventKey(game)) << "as it was, until its files are here";
    game.eventData.eventDataAvailable = true;
    EXPECT_TRUE(eventKey(game)->lit);
    EXPECT_EQ(eventKey(game)->time, EventKey::running);

    game.eventData.eventState = EventState::completed;
    Factory& factory = game.factory[eventFactoryNumber];
    factory.factoryLevel = 20;
    EXPECT_EQ(eventKey(game)->time, EventKey::over);
    factory.upgradeRequired = true;
    EXPECT_STREQ(eventKey(game)->words, "collect");

    // Without the network's time the key asks for a connection, although the upgrade to collect is
    // still there.
    game.networkTimeAvailable = false;
    game.eventData.localEventStartTime = 1000;
    factory.totalMoneyEarned = 5;
    EXPECT_STREQ(eventKey(game)->words, "connecting2");
}

}  // namespace
