// Every phone has pictures that take long. What happens meanwhile comes to be known at their end, and is
// played in its order all the same.
#include <gtest/gtest.h>

#include <functional>
#include <map>

#include "device/local.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "game/standing.h"
#include "menu/menu.h"
#include "menu/quit_dialog.h"
#include "player.h"
#include "rewards/flying_reward.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "shop/coin_rain_dialog.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"
#include "store/bill_packs.h"
#include "store/bill_shop.h"
#include "store/store.h"

namespace {

using Phase = stage::Touch::Phase;

/** Somebody rich with two factories, in the shop. */
class LongPictureTest : public testing::Test {
  protected:
    LongPictureTest() {
        player.wait(7000);
        // A copy: the running game stays as it is until goOnWith starts from the changed one. That
        // start takes its time again, hence the second long wait.
        Game game = player.game();
        game.numberOfWorkers = 9;
        openFactories(game, 2);
        game.money = 1e12;
        game.bills = 5000;
        game.shopTutorialNumber = 3;
        game.cameraTutorialShown = true;
        // All nine tables in both factories are taken.
        for (const int factory : {1, 2})
            for (int table = 1; table <= 9; ++table)
                game.factory[factory].workerStats[table] = {.workerType = table, .level = 20};
        player.goOnWith(game);
        player.wait(7000);
        scene().floor->tabSwitch->selectTab(shopTab);
        player.wait(1000);
    }

    Game& game() { return player.game(); }
    Scene& scene() { return player.scene(); }
    Handset& phone() { return *player.handset; }

    /** So many milliseconds from now. */
    void happens(std::int64_t after, const std::function<void()>& what) {
        // Sorted by time; what falls on the same millisecond keeps the order in which it was
        // added.
        news_.insert({player.clock.now() + after, what});
    }
    void tap(std::int64_t after, Point place) {
        // The place is copied, because these functions run long after tap has returned.
        happens(after, [=, this] { phone().touch(Phase::began, 1, place.x, place.y); });
        happens(after + 50, [=, this] { phone().touch(Phase::ended, 1, place.x, place.y); });
    }
    void picture(std::int64_t takes) {
        // The clock jumps over the whole picture first. Whatever fell into that time is then
        // handed over with its own time, and one frame follows. With picture(400), a tap at 100
        // and a key at 300 arrive as 100, 150 and 300, before the frame at 400.
        player.clock.advance(takes);
        for (; !news_.empty() && news_.begin()->first <= player.clock.now(); news_.erase(news_.begin()))
            phone().at(news_.begin()->first, news_.begin()->second);
        // A phone that was put away in the meantime draws nothing.
        if (!phone().away()) phone().frame(false);
        scene().rewards->flyingReward->disappear();  // nobody catches by chance what flies past
    }
    Point priceOf(Upgrade upgrade) {
        const auto& row = scene().shop->upgrades->row(upgrade);
        // Scrolls the row into view before measuring, so the point holds until the list moves
        // again.
        scene().shop->upgrades->list.goTo(row.group->y - 200);
        return row.button.group->bounds().middle();
    }

    Player player;

  private:
    std::multimap<std::int64_t, std::function<void()>> news_;
};

TEST_F(LongPictureTest, ATapBeforeTheBackKeyMeansWhatWasOpen) {
    const std::pair<const char*, std::function<void()>> dialogs[] = {
        {"More bills!", [this] { scene().store->billShop->show(); }},
        {"Exit Game", [this] { phone().back(); }},
        {"Coin Rain",
         [this] {
             // Looked up when the dialog is opened, as the list has been scrolled by then.
             const Point price = priceOf(Upgrade::coinRain);
             player.tap(price.x, price.y);
         }},
    };
    for (const auto& [name, open] : dialogs) {
        player.wait(2000);
        open();
        player.wait(2000);
        const double money = game().money, bills = game().bills;
        const Point below = priceOf(Upgrade::profits);
        // The tap and the key fall into one picture. The tap aims at a price below the dialog,
        // which is still open at that time, so nothing may be bought.
        tap(100, below);
        happens(300, [this] { phone().back(); });
        picture(400);
        player.wait(1000);
        // The money may grow meanwhile, but a purchase would lower it.
        EXPECT_GE(game().money, money) << name;
        EXPECT_EQ(game().bills, bills) << name;
    }
}

TEST_F(LongPictureTest, WhatWasBoughtBeforeTheGameIsPutAwayIsHis) {
    const int level = game().factory[1].factoryUpgradeLevel;
    tap(100, priceOf(Upgrade::profits));
    // The finger is up at 150, long before the game is put away at 380 in the same picture. The
    // purchase has to count although no frame follows.
    happens(380, [this] { phone().suspend(); });
    picture(400);
    EXPECT_EQ(game().factory[1].factoryUpgradeLevel, level + 1);
}

TEST_F(LongPictureTest, EveryTapOnAnArrowCountsHoweverSeldomThePhoneDraws) {
    scene().floor->tabSwitch->selectTab(floorTab);
    player.wait(1000);
    const Point back = scene().statusBar->leftButton->bounds().middle();
    const Point on = scene().statusBar->rightButton->bounds().middle();
    constexpr int taps = 40;
    constexpr int pause = 210;
    // The taps alternate between the arrows, so each one leads to the other of the two factories
    // and makes one change.
    for (int i = 0; i < taps; ++i) tap(pause * i, i % 2 == 0 ? on : back);
    int changes = 0;
    const auto heard = scene().floor->factorySwitch->entered.listen([&] { ++changes; });
    // Runs for 8610 milliseconds, so that the last tap, from 8190 to 8240, is still played.
    for (int time = 0; time < pause * (taps + 1); time += 83) picture(83);
    EXPECT_EQ(changes, taps);
}

TEST_F(LongPictureTest, WhatIsDoneWhileThePhoneAsksIsntMeantForTheGame) {
    scene().store->billShop->show();
    player.wait(2000);
    // Questions left over from the start are answered first, so that the one found below comes
    // from the purchase.
    auto& alerts = phone().phone.alerts;
    while (alerts.open()) alerts.answer(0);
    const Point price = scene().store->billShop->packs().buttons[1]->bounds().middle();
    tap(10, price);
    tap(200, price);
    // The first tap, over at 60, makes the phone ask. The second tap and the key come after that
    // in the same picture and must not reach the game.
    happens(300, [this] { phone().back(); });
    picture(350);
    ASSERT_TRUE(alerts.open());
    tap(1000, price);
    happens(2000, [&] { alerts.answer(2); });
    // The tap at 1000 comes before the answer at 2000, though both become known together. It must
    // not buy once the question is gone.
    picture(2100);
    player.wait(1000);
    EXPECT_FALSE(alerts.open()) << "it asks twice";
    EXPECT_TRUE(scene().overlays.popUpBillShop->visible);
}

TEST_F(LongPictureTest, TheBackKeyDuringAVideoMeansTheVideo) {
    phone().phone.ads.loadVideo();
    player.wait(2000);
    phone().phone.ads.showVideo();
    ASSERT_TRUE(phone().phone.covered());
    player.wait(1000);
    // Pressed while the video still covers the game. The key must not be kept and then open the
    // quit dialog when the video is over.
    phone().back();
    player.wait(5000);
    EXPECT_FALSE(scene().overlays.quitDialog->visible);
}

}  // namespace
