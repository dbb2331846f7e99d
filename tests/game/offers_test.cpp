/*
 * Checks when checkOffers() starts a special offer, which one it picks and how it copes with
 * clocks that were wrong. The tests call it with made-up times counted from start, and then read
 * the offer's type and times from the game. As every call may change the game, the times within a
 * test run in the order in which a player would meet them.
 */
#include "game/offers.h"

#include <gtest/gtest.h>

#include <optional>

#include "device/profile.h"
#include "game/economy.h"
#include "game/goods.h"
#include "game/new_game.h"
#include "game/standing.h"

namespace {

constexpr Seconds hour = 3600;
constexpr Seconds start = 1e9;

// Somebody who may get offers: level 6 is just enough, and with bills bought before the row of
// cheap bill offers stays away.
Game veteran() {
    Game game = newGame({});
    game.startTime = start;
    game.factory[1].factoryLevel = 6;
    game.iapData.iapBillsPurchased = 30;
    return game;
}

TEST(Offers, TheFirstOneSellsToolsAfterSixteenHours) {
    Game game = veteran();
    // Sixteen hours to the second are too early.
    checkOffers(game, start + 16 * hour);
    EXPECT_EQ(game.iapData.currentOfferType, noOffer);
    checkOffers(game, start + 16 * hour + 1);
    EXPECT_EQ(game.iapData.currentOfferType, toolsOffer);
    EXPECT_EQ(game.specialOfferEndTime, start + 16 * hour + 1 + specialOfferDuration);

    Game beginner = veteran();
    beginner.factory[1].factoryLevel = 5;
    checkOffers(beginner, start + 100 * hour);
    EXPECT_EQ(beginner.iapData.currentOfferType, noOffer);
}

TEST(Offers, TheNextOneComesAfterTwoDaysAndSellsSomethingElse) {
    const struct {
        int last, current;  // a current one has expired while nobody played
        int next;
    } cases[] = {
        {billOffer, noOffer, toolsOffer},       {toolsOffer, noOffer, clickerOffer},
        {clickerOffer, noOffer, billOffer},     {billOffer, toolsOffer, toolsOffer},
        {toolsOffer, toolsOffer, clickerOffer}, {clickerOffer, clickerOffer, billOffer},
    };
    // The choice goes round from tools to clicker to bills, and only last decides it. After bills
    // come the tools, even if a tools offer has just expired.
    for (const auto& one : cases) {
        Game game = veteran();
        game.iapData.lastOfferType = one.last;
        game.iapData.currentOfferType = one.current;
        game.iapData.lastOfferTime = start;
        if (one.current != noOffer) game.specialOfferEndTime = start + specialOfferDuration;
        // A copy, because the early call already clears the expired offer.
        Game early = game;
        checkOffers(early, start + 47 * hour);
        EXPECT_EQ(early.iapData.currentOfferType, noOffer);
        checkOffers(game, start + 47 * hour + 1);
        EXPECT_EQ(game.iapData.currentOfferType, one.next) << one.last << ' ' << one.current;
    }
}

TEST(Offers, NobodyIsOfferedWhatTheyOwn) {
    Game game = veteran();
    game.iapData.lastOfferType = billOffer;
    game.goldToolsMultiplier = maxToolLevel;
    checkOffers(game, start + 100 * hour);
    EXPECT_EQ(game.iapData.currentOfferType, clickerOffer);

    game = veteran();
    // With tools and clicker both owned only bills are left, even twice in a row.
    game.iapData.lastOfferType = billOffer;
    game.goldToolsMultiplier = maxToolLevel;
    game.autoClickerLevel = 1;
    checkOffers(game, start + 100 * hour);
    EXPECT_EQ(game.iapData.currentOfferType, billOffer);
}

TEST(Offers, WhoJustBoughtSomethingIsLeftInPeace) {
    Game game = veteran();
    game.iapData.lastOfferType = billOffer;
    game.iapData.lastTimePurchasedIap = start + 100 * hour;
    // A purchase gives six hours of peace, and here the last second counts: at 106 hours the offer
    // comes.
    checkOffers(game, start + 106 * hour - 1);
    EXPECT_EQ(game.iapData.currentOfferType, noOffer);
    checkOffers(game, start + 106 * hour);
    EXPECT_EQ(game.iapData.currentOfferType, toolsOffer);
}

TEST(Offers, AClockThatIsSetBackProlongsNothing) {
    Game game = veteran();
    checkOffers(game, start + 100 * hour);
    // The offer begun at 100 hours would last 50 hours longer on this clock, so it is counted
    // again from the new time.
    checkOffers(game, start + 50 * hour);
    EXPECT_EQ(game.specialOfferEndTime, start + 50 * hour + specialOfferDuration);
    EXPECT_EQ(game.iapData.lastOfferTime, start + 50 * hour);
}

/** In the account the game is known by its first day. */
TEST(Offers, OnlyTheServersClockPutsTheFirstDayRight) {
    constexpr Seconds off = 1000 * hour;
    const struct {
        const char* what;
        bool hasCopy;
        std::optional<Seconds> serversAhead;
        Seconds expected;
    } cases[] = {{"there it isn't known yet", false, {}, start - off},
                 {"nobody knows whose clock was wrong", true, {}, start},
                 {"the phone's is slow now", true, off, start},
                 {"the phone's was fast then", true, 0, start - off},
                 {"it is fast still, but less", true, -off, start - off}};
    for (const auto& one : cases) {
        Game game = veteran();
        game.autoSaveEnabled = one.hasCopy;
        game.networkTimeAvailable = one.serversAhead.has_value();
        game.networkTimeOffset = one.serversAhead;
        checkOffers(game, start - off);
        EXPECT_EQ(game.startTime, one.expected) << one.what;
    }
}

TEST(Offers, WhoNeverBoughtBillsMeetsCheapOnesInARow) {
    Game game = veteran();
    game.iapData.iapBillsPurchased = 0;
    openFactories(game, 2);
    int bills = 0;
    // From 241 hours on, in steps of three, an offer runs at each of the 587 checks, and more than
    // half of them show bills.
    for (Seconds now = start + 241 * hour; now < start + 2000 * hour; now += 3 * hour) {
        checkOffers(game, now);
        ASSERT_TRUE(offerRuns(game, now));
        if (game.iapData.currentOfferType == billOffer) {
            bills++;
            EXPECT_EQ(offerSlot(game, billOffer), slot::special4);
        }
    }
    EXPECT_GT(bills, 300);
}

TEST(Offers, ATagTellsWhatIsSaved) {
    // 9.99 is just under half of 19.99, which rounds to 50. A price of 0 on either side gives no
    // tag, and as the old price it couldn't be divided by.
    EXPECT_EQ(discount(9.99, 19.99), 50);
    EXPECT_EQ(discount(5, 5), 0);
    EXPECT_EQ(discount(0, 19.99), 0);
    EXPECT_EQ(discount(9.99, 0), 0);
}

}  // namespace
