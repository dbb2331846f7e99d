/*
 * Runs the whole game with a simulated player on a local device and checks how things are sold in
 * it. A test loads the game, opens a shop or an offer or calls the cash desk directly, answers the
 * store's alert and then compares the bills, the open alert and what is shown. Alerts are answered
 * by the number of a button, 1 to buy and 2 to refuse, and time has to pass around each answer,
 * since the store replies late. The last tests check the lettering and the scale of prices without
 * any player.
 */
#include "store/store.h"
#include "game/standing.h"

#include <algorithm>

#include "device/local.h"
#include "floor/boss.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/tab_switch.h"
#include "game/goods.h"
#include "game/offers.h"
#include "gym/gym.h"
#include "gym/gym_shop.h"
#include "gym/visit.h"
#include "player.h"
#include "rewards/flying_reward.h"
#include "rewards/gift_dialog.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"
#include "shop/shop.h"
#include "store/bill_packs.h"
#include "store/bill_shop.h"
#include "store/cash_desk.h"
#include "store/offers.h"
#include "store/price_label.h"
#include "store/price_list.h"
#include "words.h"

namespace {

// The player is empty until a test creates it, and the other helpers reach through it, so start()
// or a new Player has to come first.
class StoreRoomTest : public testing::Test {
  protected:
    static constexpr int loaded = 12000;

    // Leaves no alert open, so that the next one a test sees is its own. When it is called again,
    // the old player is destroyed only after the new one has been built.
    void start(const char* profile) {
        player = std::make_unique<Player>(profile);
        player->wait(loaded);
        while (player->handset->phone.alerts.open()) answer(1);  // may it follow the player?
    }
    // The network time is set as known, with no offset, before the door is used. A failed ASSERT
    // ends only this function, not the test that called it.
    void enterGym() {
        player->game().networkTimeAvailable = true;
        player->game().networkTimeOffset = 0;
        player->scene().floor->tabSwitch->selectTab(shopTab);
        player->scene().floor->gymDoor->enterGym();
        player->wait(1000);
        ASSERT_TRUE(inGym(player->game()));
    }
    device::LocalStore& shop() { return player->handset->phone.store; }
    CashDesk& desk() { return *player->scene().store->cashDesk; }
    void answer(int button) {
        player->handset->phone.alerts.answer(button);
        player->wait(100);
    }
    // An empty title stands for no open alert, so a test can compare one string in both cases.
    std::string alert() {
        const auto* open = player->handset->phone.alerts.open();
        return open ? open->title : "";
    }

    std::unique_ptr<Player> player;
};

TEST_F(StoreRoomTest, WhoeverTapsOnWithoutBillsIsntAskedForMoney) {
    start("android");
    player->putAside();
    player->game().bills = 0;
    const Layout& l = player->scene().layout;
    for (const double aside : {0.1, 0.2}) {
        player->scene().floor->employeeBoard->showDialog();
        player->wait(1000);
        // The taps come every 250 ms on the same spot, so the later ones can land on the shop that
        // has popped up meanwhile. They must not begin a purchase, which would show as an alert.
        for (int taps = 3; taps > 0; --taps) {
            player->tap((0.5 + aside) * l.contentWidth, 0.55 * l.contentHeight + 200 * l.scalerY);
            player->wait(250);
        }
        EXPECT_TRUE(player->scene().overlays.popUpBillShop->visible);
        EXPECT_EQ(alert(), "");
        player->wait(1000);
        player->putAside();
    }
}

TEST_F(StoreRoomTest, AfterEveryFailureSomethingCanBeBought) {
    for (const char* profile : {"android", "apple", "amazon"}) {
        SCOPED_TRACE(profile);
        start(profile);
        const double bills = player->game().bills;
        // Two requests in a row lead to one question only: after a single refusal nothing is open.
        desk().buy(slot::package1);
        desk().buy(slot::package2);  // another finger
        player->wait(20);
        answer(2);
        EXPECT_EQ(alert(), "") << "no is no failure";

        shop().offline = true;
        desk().buy(slot::package1);
        player->wait(100);
        EXPECT_EQ(alert(), "Purchase failed");
        answer(1);
        shop().offline = false;

        shop().silent = true;
        desk().buy(slot::package1);
        // Without an answer the device must not stay blocked. On apple and amazon it is still busy
        // after 14 seconds and free after 15.5; on android it is free at the first look already.
        player->wait(14000);
        EXPECT_EQ(player->handset->phone.alerts.busy(), std::string(profile) != "android");
        player->wait(1500);
        EXPECT_FALSE(player->handset->phone.alerts.busy());
        shop().silent = false;

        shop().forbidden = true;
        desk().buy(slot::package1);
        // On amazon no alert opens when buying is forbidden; the other two say so under this
        // title.
        EXPECT_EQ(alert(), std::string(profile) == "amazon" ? "" : "Purchase");
        answer(1);
        shop().forbidden = false;
        EXPECT_EQ(player->game().bills, bills);

        // After all the failures the same goods are bought twice, for 30 bills each time. The
        // second round shows that the first purchase was really finished.
        for (int times = 1; times <= 2; times++) {
            desk().buy(slot::package1);
            player->wait(20);
            answer(1);
            player->wait(100);
            EXPECT_EQ(player->game().bills, bills + 30 * times);
        }
    }
}

TEST_F(StoreRoomTest, AStoreThatWasOfflineIsAskedAgain) {
    // start() can't be used here: the store has to be offline before the loading begins, not after
    // it.
    player = std::make_unique<Player>("android");
    shop().offline = true;
    player->wait(loaded);
    EXPECT_FALSE(player->game().productCallbackReceived);
    shop().offline = false;
    // The test asks for nothing in these 30 seconds, so the price can only come from a try that
    // the game repeats by itself.
    player->wait(30000);
    EXPECT_EQ(player->game().iapData.iapPrices[slot::package1], "$1.99");
    EXPECT_TRUE(player->game().bitmapIapPrices);
}

TEST_F(StoreRoomTest, TheGymsKeysAskWhatItCostsUntilTheStoreSays) {
    player = std::make_unique<Player>("android");
    shop().offline = true;
    player->wait(loaded);
    enterGym();
    // Reads the page afresh at each call, as its text changes when the prices arrive.
    const auto written = [&] { return lettersIn(*player->scene().gym->visit->shop->billPage()); };
    player->scene().gym->visit->shop->clipboard.turnTo(Clipboard::bills);
    EXPECT_NE(written().find("?"), std::string::npos);
    // The page in the factory shows no question mark in the same situation; only the gym's does.
    EXPECT_EQ(lettersIn(*player->scene().shop->billPage()).find("?"), std::string::npos);
    shop().offline = false;
    player->wait(30000);
    EXPECT_EQ(written().find("?"), std::string::npos);
    EXPECT_NE(written().find("$1.99"), std::string::npos);
}

TEST_F(StoreRoomTest, ARefundKeepsTheBills) {
    start("android");
    desk().buy(slot::package1);
    player->wait(20);
    answer(1);
    const double bills = player->game().bills;
    // The store goes by its own id, which is found from the slot. The bills were read after the
    // purchase, so the 30 bought ones are among those that have to stay.
    shop().refund(goodsId(player->game(), slot::package1));
    player->wait(100);
    EXPECT_EQ(player->game().bills, bills);
}

TEST_F(StoreRoomTest, TheShopPopsUpAndSells) {
    start("android");
    BillShop& shop = *player->scene().store->billShop;
    player->scene().statusBar->billShopWanted();
    player->wait(200);
    ASSERT_TRUE(shop.shown());
    const double bills = player->game().bills;
    // This pack brings 1500 bills, and the sale closes the shop by itself. The second time the
    // shop is closed by going back, without a sale.
    player->tap(shop.packs().buttons[4]);
    player->wait(300);
    answer(1);
    EXPECT_EQ(player->game().bills, bills + 1500);
    EXPECT_FALSE(shop.shown());
    player->scene().statusBar->billShopWanted();
    player->wait(200);
    player->handset->back();
    EXPECT_FALSE(shop.shown());
}

TEST_F(StoreRoomTest, TheShopStaysInTheGym) {
    start("android");
    enterGym();
    // The shop is open when the player goes away. He comes back to the factory, and the shop must
    // not have come along.
    player->scene().statusBar->billShopWanted();
    player->wait(200);
    player->away(1000);  // long enough to come back to the factory
    EXPECT_FALSE(inGym(player->game()));
    EXPECT_FALSE(player->scene().store->billShop->shown());
}

TEST_F(StoreRoomTest, ItAlsoSellsOverAPresentThatCostsABill) {
    start("android");
    player->game().bills = 0;
    player->game().doubleTutorialShown = true;  // else the first one is free
    Rewards& rewards = *player->scene().rewards;
    rewards.flyingReward->appear({.flyer = Flyer::giftBox, .force = true});
    player->wait(300);
    player->tap(rewards.flyingReward->group);
    player->wait(7000);
    ASSERT_TRUE(rewards.giftDialog);
    // With no bills this tap opens the shop instead of doubling. The purchase spends nothing by
    // itself: it brings 30, and only the second tap takes one, which leaves 29.
    player->tap(rewards.giftDialog->doubler->billButton);
    player->wait(300);
    player->tap(player->scene().store->billShop->packs().buttons[1]);
    player->wait(300);
    answer(1);
    EXPECT_EQ(player->game().bills, 30);
    player->tap(rewards.giftDialog->doubler->billButton);
    player->wait(300);
    EXPECT_EQ(player->game().bills, 29);
}

TEST_F(StoreRoomTest, ANewOfferPopsUpOnceAndSellsTools) {
    start("android");
    Game& game = player->game();
    // Together with a start that lies 17 hours back, this level makes an offer due.
    game.factory[1].factoryLevel = 6;
    *game.startTime -= 17 * 3600;
    Offers& offers = *player->scene().store->offers;
    offers.checkOfferAvailability();
    player->wait(5000);
    ASSERT_TRUE(offers.shown());
    desk().buy(slot::package1);  // the store's answer comes late
    player->wait(100);
    answer(1);
    EXPECT_FALSE(offers.shown());
    // The offer is still to be had, as the boss shows below, but it has popped up once and does
    // not do so again by itself.
    offers.checkOfferAvailability();
    player->wait(5000);
    EXPECT_FALSE(offers.shown());

    player->scene().floor->tabSwitch->selectTab(3);
    EXPECT_TRUE(player->scene().floor->boss->iapOfferItem->visible);
    player->scene().floor->boss->offerWanted();
    player->wait(1000);
    ASSERT_TRUE(offers.shown());
    // Switched on before the purchase, so that the milestone is told; it has to arrive exactly
    // once.
    game.attributionEnabled = true;
    player->tap(offers.buyButton());
    player->wait(300);
    answer(1);
    EXPECT_EQ(game.goldToolsMultiplier, 2);
    const auto& told = player->handset->phone.analytics.milestones;
    EXPECT_EQ(std::ranges::count(told, "golden_tools_purchased", &device::Milestone::name), 1);
    EXPECT_FALSE(offers.shown());
    EXPECT_FALSE(player->scene().floor->boss->iapOfferItem->visible);
}

/** The player finds that somebody has resigned: his factory is entered anew below it. */
TEST_F(StoreRoomTest, AnOpenOfferEndsInTimeWhateverHappensBelow) {
    start("android");
    Game& game = player->game();
    game.factory[1].factoryLevel = 6;
    openFactories(game, 2);
    *game.startTime -= 17 * 3600;
    const Offers& offers = *player->scene().store->offers;
    player->scene().store->offers->checkOfferAvailability();
    player->wait(5000);
    ASSERT_TRUE(offers.shown());
    // With this the return to the game enters the factory anew while the offer is open. The
    // countdown has to be shown afterwards, and an end set two seconds ahead has to close the
    // offer within the three that pass.
    game.incidents[Incident::resignation].activeFactory = 1;
    player->away(300);
    EXPECT_TRUE(player->scene().counter(Countdown::specialOffer).group->shown());
    game.specialOfferEndTime = player->scene().now() + 2;
    player->wait(3000);
    EXPECT_FALSE(offers.shown());
}

TEST_F(StoreRoomTest, AnOfferIsAnnouncedAsSoonAsItsPriceIsKnown) {
    start("android");
    player->game().factory[1].factoryLevel = 6;
    *player->game().startTime -= 17 * 3600;
    const auto badge = [this] { return player->scene().tabs->shopNotification2->sprite->name(); };
    player->scene().store->offers->checkOfferAvailability();
    player->wait(100);
    EXPECT_EQ(badge(), "bundleoffer");
    // After the restart the test doesn't ask for the offer again, so the badge has to come back
    // from the loading alone.
    player->close();
    player->start();
    player->wait(loaded);
    EXPECT_EQ(badge(), "bundleoffer");
}

TEST(Prices, AreWrittenInOurLettersWhereTheyCan) {
    for (const char* plain : {"$0.99", "0,99 €", "¥120", "?", ""}) EXPECT_TRUE(plainPrice(plain)) << plain;
    // The last one differs from the accepted 0,99 € only in its no-break space.
    for (const char* other : {"US$0.99", "0,99 zł", "₩1,200", "0,99\u00a0€"})
        EXPECT_FALSE(plainPrice(other)) << other;
}

TEST(Prices, FitTheirButton) {
    for (const bool own : {true, false}) {
        // A price may take 80 of the 100: at 80 it keeps its size, while 300 has to shrink to less
        // than 81 / 300 = 0.27. The bound of 81 instead of 80 leaves a little room.
        EXPECT_EQ(priceScale(80, 100, own, false), 1);
        for (const double wide : {96, 120, 160, 300})
            EXPECT_LT(wide * priceScale(wide, 100, own, false), 81) << wide;
    }
    // Here the price is made smaller although 50 would fit into 100 as it is.
    EXPECT_EQ(priceScale(50, 100, false, true), 0.75);
}

}  // namespace
