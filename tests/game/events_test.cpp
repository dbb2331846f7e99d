/*
 * These tests follow an event from its announcement over its active time to the paid reward. Each
 * one starts with a game from holding(), where the local and the server's times agree, and then
 * changes single fields between checks. Later expectations in a test therefore rest on the earlier
 * changes, and the order of the statements matters.
 */
#include "game/events.h"

#include <gtest/gtest.h>

#include "game/new_game.h"

namespace {

constexpr Seconds start = 1'700'000'000;
constexpr Seconds length = 1000;

// The event is there but not entered: lastPlayedId stays as newGame() leaves it. Tests that need a
// player who took part set it themselves.
Game holding(int event) {
    Game game = newGame();
    EventData& data = game.eventData;
    data.localEventId = event;
    data.localEventStartTime = data.remoteEventStartTime = start;
    data.localEventDuration = data.remoteEventDuration = length;
    data.eventDataAvailable = true;
    return game;
}

TEST(EventState, GoesByTheServersClock) {
    Game game = holding(1230);
    EXPECT_EQ(eventStateAt(game, start - 1), EventState::waiting);
    EXPECT_EQ(eventStateAt(game, start), EventState::active);
    // The end doesn't belong to the event: it is active at start, and already over at start +
    // 1000.
    EXPECT_EQ(eventStateAt(game, start + length), EventState::unknown);
    game.eventData.lastPlayedId = 1230;
    EXPECT_EQ(eventStateAt(game, start + length), EventState::completed);
    game.eventData.eventDataAvailable = false;  // its reward doesn't need them
    EXPECT_EQ(eventStateAt(game, start + length), EventState::completed);
    EXPECT_EQ(eventStateAt(game, start), EventState::unknown);
    game.eventData.eventDataAvailable = true;
    game.eventData.lastCollectedEventId = 1230;
    EXPECT_EQ(eventStateAt(game, start + length), EventState::unknown);
    // The version only counts once the event runs. One second before the start the same game is
    // still waiting.
    game.eventData.requiredEventVersion = 2;
    EXPECT_EQ(eventStateAt(game, start), EventState::activeNotSupported);
    EXPECT_EQ(eventStateAt(game, start - 1), EventState::waiting);
}

TEST(EventState, IsNeverCompletedWithoutAStart) {
    Game game = holding(1230);
    game.eventData.lastPlayedId = 1230;
    game.eventData.localEventStartTime = game.eventData.localEventDuration = 0;
    EXPECT_EQ(eventStateAt(game, start + 1), EventState::active);
    // Without a start, 0 + 1000 would be an end long past, and the event with its matching
    // lastPlayedId would pass for completed.
    game.eventData.remoteEventStartTime = 0;
    EXPECT_EQ(eventStateAt(game, start + 1), EventState::unknown);
}

TEST(EventAnnounced, TakesThePlaceOfOneThatNobodyEntered) {
    Game game = holding(1230);
    announceEvent(game, 1234);
    EXPECT_EQ(game.eventData.localEventId, 1234);
    EXPECT_EQ(game.eventData.localEventStartTime, 0);

    Game entered = holding(1230);
    entered.eventData.lastPlayedId = 1230;
    announceEvent(entered, 1234);
    EXPECT_EQ(entered.eventData.localEventId, 1230);
    entered.eventData.remoteEventStartTime += 60;  // the server moved it
    // The first call takes over the moved start and says so; the second finds both times equal and
    // reports no change.
    EXPECT_TRUE(adoptEventTimes(entered));
    EXPECT_FALSE(adoptEventTimes(entered));
    EXPECT_EQ(entered.eventData.localEventId, 1230);
    EXPECT_EQ(entered.eventData.localEventStartTime, start + 60);
}

TEST(EventReward, GrowsEveryTwentyLevels) {
    // A pending upgrade counts the step just reached, otherwise the row tells of the coming one.
    // So level 1999 has 138 boxes and 152 bills behind it, and the last step's 5 and 6 make the
    // 143 and 158 of level 2000.
    const struct {
        int level;
        bool pending;
        int boxes, bills, allBoxes, allBills;
    } cases[] = {{20, true, 1, 2, 1, 2},  {20, false, 1, 2, 0, 0},       {41, false, 1, 1, 2, 3},
                 {100, true, 2, 2, 6, 7}, {1999, false, 1, 1, 138, 152}, {2000, true, 5, 6, 143, 158}};
    for (const auto& c : cases) {
        const EventReward reward = eventRewardStep(c.level, c.pending);
        EXPECT_EQ(reward.boxes, c.boxes) << c.level;
        EXPECT_EQ(reward.bills, c.bills) << c.level;
        EXPECT_EQ(reward.allBoxes, c.allBoxes) << c.level;
        EXPECT_EQ(reward.allBills, c.allBills) << c.level;
    }
}

TEST(EventFinished, PaysOnceAndMakesRoom) {
    Game game = holding(1230);
    game.eventData.lastPlayedId = 1230;
    game.factory[eventFactoryNumber].factoryLevel = 20;
    game.factory[eventFactoryNumber].upgradeRequired = true;
    EXPECT_EQ(finishEvent(game), 1);
    EXPECT_EQ(game.bills, 2);
    EXPECT_EQ(game.eventData.localEventId, 0);
    // The event is gone after the first payment, so a second call has nothing to pay for.
    EXPECT_EQ(finishEvent(game), 0);
    EXPECT_EQ(game.bills, 2);
    announceEvent(game, 1230);
    EXPECT_FALSE(eventEntered(game));
}

}  // namespace
