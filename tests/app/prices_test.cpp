// However coins and bills come or go, every key that asks for them tells whether the player can pay.
#include <functional>

#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/floor_tap.h"
#include "floor/gym_door.h"
#include "floor/harvest.h"
#include "game/coin_rain.h"
#include "game/daily_bank.h"
#include "game/daily_draw.h"
#include "game/goods.h"
#include "game/gym_shop.h"
#include "game/hiring.h"
#include "game/prices.h"
#include "game/staff.h"
#include "game/video_bills.h"
#include "gym/gym.h"
#include "gym/gym_shop.h"
#include "gym/visit.h"
#include "gym/ware_row.h"
#include "management/management.h"
#include "management/medal_panel.h"
#include "management/podium.h"
#include "management/recruit_screen.h"
#include "management/worker_card.h"
#include "rewards/earnings.h"
#include "rewards/rich_player.h"
#include "scene/tabs.h"
#include "shop/coin_rain_dialog.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"
#include "shop/upgrade_row.h"

namespace {

constexpr int opened = 1500;
constexpr int pilesGrow = 10'000;
constexpr int freeTable = 6;

/** The ground of a key is the lowest thing in it. */
std::string ground(const Ref<Group>& key) {
    const auto face = std::dynamic_pointer_cast<stage::Sprite>(key->child(1).shared());
    return face ? face->name() : "";
}
bool lit(const PriceButton& button) {
    return ground(button.group) != "disabled";
}

void openTab(RichPlayer& player, int tab) {
    player.tap(player.scene().tabs->tabs[tab]);
    player.wait(opened);
}

struct Key {
    std::string name;
    std::function<void(RichPlayer&)> open;
    std::function<Price(Scene&)> price;
    std::function<bool(Scene&)> payable;  // as the player sees it
};

const Key keys[] = {
    {"badge", [](auto&) {},
     [](Scene& scene) -> Price {
         const Game& game = scene.game;
         return {std::min({nextStep(game, 5).price, hirePrice(game), tablePrice(game)}), Currency::coins};
     },
     [](Scene& scene) { return scene.tabs->shopNotification->sprite->visible; }},
    {"training", [](RichPlayer& player) { openTab(player, workersTab); },
     [](Scene& scene) -> Price {
         return {nextStep(scene.game, 5).price, Currency::coins};
     },
     [](Scene& scene) { return scene.management->cards[5]->keyFace->name() == "1"; }},
    {"hiring", [](RichPlayer& player) { openTab(player, workersTab); },
     [](Scene& scene) -> Price {
         return {hirePrice(scene.game), Currency::coins};
     },
     [](Scene& scene) { return scene.management->cards[freeTable]->hireButton->name() == "buttonoff"; }},
    {"tables", [](RichPlayer& player) { openTab(player, workersTab); },
     [](Scene& scene) -> Price {
         return {tablePrice(scene.game), Currency::coins};
     },
     [](Scene& scene) { return ground(scene.management->podium->group) == "1"; }},
    {"allRobots",
     [](RichPlayer& player) {
         for (WorkerStats& worker : player.game().factory[1].workerStats)
             worker = {.workerType = 1, .level = 20, .robotType = 1};
         openTab(player, workersTab);
     },
     [](Scene& scene) -> Price {
         return {allRobotsOffer(scene.game).price, Currency::coins};
     },
     [](Scene& scene) { return scene.management->medalPanel->shown(); }},
    {"applicant",
     [](RichPlayer& player) {
         openTab(player, workersTab);
         player.tap(player.scene().management->cards[freeTable]->hireButton);
         player.wait(opened);
     },
     [](Scene& scene) -> Price {
         return {priceOf(scene.game, scene.management->recruitScreen->focused()->who), Currency::coins};
     },
     [](Scene& scene) { return ground(scene.management->recruitScreen->hireButton) == "yellow"; }},
    {"robotShop", [](RichPlayer& player) { openTab(player, shopTab); },
     [](Scene& scene) { return shopRow(scene.game, Upgrade::nextFactory, scene.now()).price; },
     [](Scene& scene) { return lit(scene.shop->upgrades->row(Upgrade::nextFactory).button); }},
    {"profits", [](RichPlayer& player) { openTab(player, shopTab); },
     [](Scene& scene) { return shopRow(scene.game, Upgrade::profits, scene.now()).price; },
     [](Scene& scene) { return lit(scene.shop->upgrades->row(Upgrade::profits).button); }},
    {"coinRain",
     [](RichPlayer& player) {
         openTab(player, shopTab);
         player.scene().shop->upgrades->coinRainWanted();
     },
     [](Scene& scene) -> Price {
         return {rainOffer(scene.game, CoinRain::storm).bills, Currency::bills};
     },
     [](Scene& scene) { return lit(*scene.shop->coinRain->buttons[2]); }},
    {"gym",
     [](RichPlayer& player) {
         openTab(player, shopTab);
         player.game().networkTimeAvailable = true;
         player.game().networkTimeOffset = 0;
         player.scene().floor->gymDoor->enterGym();
         player.wait(2 * opened);
         player.scene().gym->visit->turnTo(Visit::shopTab);
     },
     [](Scene& scene) -> Price {
         return {gymOffer(scene.game, GymWare::nextTreadmill).bills, Currency::bills};
     },
     [](Scene& scene) { return lit(scene.gym->visit->shop->row(GymWare::nextTreadmill).button); }},
};

struct Gain {
    const char* name;
    Currency currency;
    std::function<void(Scene&)> comes;
};

const Gain gains[] = {
    {"a bag that flew by", Currency::coins,
     [](Scene& scene) { scene.floor->floorTap->onBillCollected(Flyer::cashBag, 1); }},
    {"a power-up ended", Currency::coins,
     [](Scene& scene) { scene.floor->harvest->harvestProducts(HarvestType::ending); }},
    {"another factory", Currency::coins, [](Scene& scene) { payFactory(scene, 2, 1); }},
    {"the piggy bank", Currency::coins,
     [](Scene& scene) { payBankBonus(scene.game, drawBankBonus(scene.game), scene.now()); }},
    {"a bill that flew by", Currency::bills,
     [](Scene& scene) { scene.floor->floorTap->onBillCollected(Flyer::bill); }},
    {"a video", Currency::bills, [](Scene& scene) { earnVideoBills(scene.game, scene.now()); }},
    {"the gift of the day", Currency::bills,
     [](Scene& scene) { takeGift(scene.game, {.bills = 2}, scene.now()); }},
    {"money", Currency::bills, [](Scene& scene) { grantGoods(scene.game, 1, "receipt", scene.now()); }},
};

void PrintTo(const Key& key, std::ostream* out) {
    *out << key.name;
}

class Prices : public testing::TestWithParam<Key> {
  protected:
    Prices() {
        Game& game = player.game();
        game.bills = 1000;
        game.coinRainTutorialDone = game.cameraTutorialShown = true;
        game.numberOfWorkers = 10;
        game.factory[1].workerStats[freeTable] = {};
        player.restart(0);
        player.putAside();
        for (Factory& factory : player.game().factory)
            for (double& strokes : factory.productClicks) strokes = 1;  // there is always something to sell
        player.scene().floor->factorySwitch->changeFactory(1);
    }
    double& purse(Currency currency) {
        return currency == Currency::bills ? player.game().bills : player.game().money;
    }

    RichPlayer player;
};

TEST_P(Prices, tellTheTruthHoweverMoneyComesAndGoes) {
    const Key& key = GetParam();
    Scene& scene = player.scene();
    key.open(player);
    const auto payable = [&] {
        player.wait(Player::frame);
        return key.payable(scene);
    };
    const Currency currency = key.price(scene).currency;
    for (const Gain& gain : gains) {
        if (gain.currency != currency) continue;
        player.wait(pilesGrow);
        purse(currency) = key.price(scene).amount - 1;
        EXPECT_FALSE(payable()) << gain.name;
        gain.comes(scene);
        EXPECT_TRUE(payable()) << gain.name;
    }
    purse(currency) = key.price(scene).amount;
    EXPECT_TRUE(payable());
    pay(player.game(), {1, currency});
    EXPECT_FALSE(payable());
}

INSTANTIATE_TEST_SUITE_P(Every, Prices, testing::ValuesIn(keys),
                         [](const auto& key) { return key.param.name; });

}  // namespace
