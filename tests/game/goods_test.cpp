/*
 * These tests cover what the store sells: its names, what each item gives, and how purchases are
 * remembered. A purchase is granted under its receipt, written into the save, and confirmed as
 * consumed later. Bought bills are counted apart from earned ones, so that they can be carried
 * into another game that is loaded over the present one.
 */
#include "game/goods.h"

#include <gtest/gtest.h>

#include "device/profile.h"
#include "game/new_game.h"
#include "game/owned.h"
#include "game/record.h"

namespace {

constexpr Seconds now = 1e9;

TEST(Goods, EveryStoreKnowsThemByItsOwnNames) {
    Game google = newGame({});
    Game apple = newGame(*device::findProfile("apple"));
    EXPECT_EQ(goodsId(google, slot::package1), "com.quorvane.brontell.package1");
    EXPECT_EQ(goodsId(apple, slot::bundle3), "com.tollivex.brontell.bundle3");
    // Slots count from 1, so 0 is the answer for a name that this store doesn't know.
    EXPECT_EQ(goodsSlot(apple, "com.quorvane.brontell.package1"), 0);
    for (int slot = 1; slot <= numberOfGoods; slot++)
        EXPECT_EQ(goodsSlot(google, goodsId(google, slot)), slot);
}

TEST(Goods, AnOfferEndsWhenItIsBought) {
    const double bills[] = {30, 110, 420, 1500, 110, 420, 1400, 110, 110, 30, 30, 30};
    for (int slot = 1; slot <= numberOfGoods; slot++) {
        Game game = newGame({});
        game.iapData.currentOfferType = 2;
        game.specialOfferEndTime = now + 100;
        const double before = game.bills;
        grantGoods(game, slot, "receipt", now);
        EXPECT_EQ(game.bills - before, bills[slot - 1]);
        // These slots leave a running offer alone. Every other one sets it to 0 and keeps its
        // type, here 2, as the last offer.
        const bool goesOn = slot <= slot::package4 || slot == 7;
        EXPECT_EQ(game.iapData.currentOfferType, goesOn ? 2 : 0) << slot;
        EXPECT_EQ(game.iapData.lastOfferType, goesOn ? 0 : 2) << slot;
        EXPECT_EQ(game.goldToolsMultiplier, slot == slot::bundle1 || slot == slot::bundle2 ? 2 : 1);
        EXPECT_EQ(game.autoClickerLevel, slot == slot::bundle3 ? 1 : 0);
    }
}

TEST(Goods, TheSaveRemembersWhatWasGivenOut) {
    Game game = newGame({});
    grantGoods(game, slot::package1, "one", now);
    grantGoods(game, slot::package2, "two", now);
    Game later = newGame({});
    ASSERT_TRUE(readRecord(later, writeRecord(game, now), now));
    EXPECT_TRUE(alreadyGranted(later, goodsId(game, slot::package1), "one"));
    EXPECT_TRUE(alreadyGranted(later, goodsId(game, slot::package2), "two"));
    EXPECT_FALSE(alreadyGranted(later, goodsId(game, slot::package1), "three"));
    // Two purchases wait to be consumed, and they come up in the order in which they were granted:
    // confirming the first brings up the second.
    EXPECT_EQ(later.pendingConsume, goodsId(game, slot::package1));
    confirmConsumed(later, goodsId(game, slot::package1));
    EXPECT_EQ(later.pendingConsume, goodsId(game, slot::package2));
    // Being consumed doesn't wipe out the receipt, or the same purchase could be granted twice.
    EXPECT_TRUE(alreadyGranted(later, goodsId(game, slot::package1), "one"));
}

/** It names what it has given out, but not the receipt. */
TEST(Goods, APurchaseOfAnOlderSaveIsOnlyConsumed) {
    Game game = newGame({});
    // With no receipt on record, the name alone has to do, so any receipt for it counts as
    // granted.
    game.pendingConsume = goodsId(game, slot::package1);
    Game later = newGame({});
    ASSERT_TRUE(readRecord(later, writeRecord(game, now), now));
    EXPECT_TRUE(alreadyGranted(later, game.pendingConsume, "unknown"));
    later.initiatedPurchase = game.pendingConsume;  // the store can sell it again: the old one is used up
    EXPECT_FALSE(alreadyGranted(later, game.pendingConsume, "unknown"));
}

/** Earned bills are spent before bought ones. Both go with the game that they were earned and spent in. */
TEST(Goods, WhatWasBoughtHereAndIsLeftComesAlongIntoAnotherGame) {
    const Game other = newGame({});
    Game game = other;
    game.bills = 5;
    grantGoods(game, slot::package2, "one", now);
    const Game copy = game;
    grantGoods(game, slot::bundle3, "two", now);
    game.bills -= 100;
    // This has to be called between spending and earning. Of the 100 spent, 5 were earned and 95
    // bought, which leaves 45 of the 140 bought bills. Had the 1000 come first, they would seem to
    // have paid for it.
    countBoughtBills(game);
    game.bills += 1000;
    ASSERT_TRUE(readRecord(game, writeRecord(game, now), now));

    Game loaded = other;
    bringPurchases(game, loaded);
    EXPECT_EQ(loaded.bills, 45);
    EXPECT_EQ(loaded.autoClickerLevel, 1);

    game.bills = 0;
    countBoughtBills(game);
    // The copy dates from before the spending and still holds its bills. Bringing the purchases
    // along must not add any, neither the first time nor when the result is used again.
    for (int times = 2; times > 0; times--) {
        loaded = copy;
        bringPurchases(game, loaded);
        EXPECT_EQ(loaded.bills, copy.bills) << "what was spent stays spent";
        game = loaded;
    }

    Game onAnotherPhone = other;
    bringPurchases(other, loaded);
    bringPurchases(loaded, onAnotherPhone);
    // Purchases that came in with a loaded game don't travel on into a third one.
    EXPECT_EQ(onAnotherPhone, other);
}

/** The first was bought only here, the last only on another phone. */
TEST(Goods, EachComesAlongOnceHoweverManyThereAreAndHoweverLongTheirReceipts) {
    const auto buy = [](Game& game, int first, int last) {
        // Receipts differ only at their very end, after 1001 equal characters, so cutting them
        // short would make them all the same.
        for (int number = first; number <= last; number++)
            grantGoods(game, slot::package1, std::string(1001, 'r') + std::to_string(number), now);
    };
    Game game = newGame({});
    Game loaded = game;
    buy(game, 0, rememberedPurchases - 1);
    buy(loaded, 1, rememberedPurchases);
    ASSERT_TRUE(readRecord(loaded, writeRecord(loaded, now), now));
    const double before = loaded.bills;
    bringPurchases(game, loaded);
    // Both games hold as many purchases as are remembered and share all but one each. Only number
    // 0 is new to the loaded game, and it brings 30 bills.
    EXPECT_EQ(loaded.bills, before + 30);
}

TEST(Goods, ToolsGrowBetterToTheLast) {
    double multiplier = 1;
    for (const double next : {2, 3, 4, 5, 6, 7, 10, 15, 20})
        EXPECT_EQ(multiplier = nextTools(multiplier), next);
    // The last step ends at 210, and from there the multiplier stays as it is.
    EXPECT_EQ(nextTools(205), 210);
    EXPECT_EQ(nextTools(210), 210);
}

}  // namespace
