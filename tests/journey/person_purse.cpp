// How he spends his money.
#include <algorithm>

#include "game/economy.h"
#include "game/prices.h"
#include "game/staff.h"
#include "game/standing.h"
#include "game/trophy.h"
#include "management/management.h"
#include "management/podium.h"
#include "management/recruit_screen.h"
#include "management/worker_card.h"
#include "person.h"
#include "scene/tabs.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"

namespace {

constexpr int mostPurchases = 30;  // in a row
constexpr int secondLook = 700;    // milliseconds
constexpr double trifle = 0.25;    // of the price that he saves for: that much he doesn't mind

}  // namespace

void Person::spend() {
    for (int bought = 0; bought < mostPurchases; ++bought) {
        const auto wish = nextWish();
        if (!wish || wish->price > coinsHere(game()) || !buy(*wish)) break;
        noteDown();
    }
    spendBills();
    openTab(floorTab);
}

/** Nobody sits idle before an empty table; then come the next factory and its levels. He saves for them, but
    buys what is cheap beside them. Nothing at all when only coins lack for a trophy. */
std::optional<Person::Wish> Person::nextWish() {
    for (int table = 1; table <= tablesPerFactory; ++table)
        if (!employed(here().workerStats[table]))
            return Wish{hirePrice(game()), [this, table] { hire(table); }};
    if (nextTrophy(game()).allComplete) return {};
    double savesFor = 0;
    for (const Upgrade upgrade : {Upgrade::nextLevels, Upgrade::nextFactory}) {
        const ShopRow row = shopRow(game(), upgrade, now());
        if (!row.sells() || row.price.currency == Currency::bills) continue;
        savesFor = row.price.amount;
        if (affords(game(), row.price)) return Wish{savesFor, [this, upgrade] { buyInShop(upgrade); }};
    }
    const auto cheapest = cheapestHere();
    return cheapest && savesFor > 0 && cheapest->price > trifle * savesFor ? std::nullopt : cheapest;
}

/** Training, a robot or larger tables. */
std::optional<Person::Wish> Person::cheapestHere() {
    std::optional<Wish> cheapest;
    const auto offer = [&cheapest](double price, std::function<void()> act) {
        if (!cheapest || price < cheapest->price) cheapest = Wish{price, std::move(act)};
    };
    for (int table = 1; table <= tablesPerFactory; ++table)
        if (const NextStep step = nextStep(game(), table); step.kind != NextStep::none)
            offer(step.price, [this, table] { train(table); });
    if (here().tableLevel < maxTableLevel) offer(tablePrice(game()), [this] { buyTables(); });
    return cheapest;
}

/** Grows with whatever coins buy. */
int Person::belongings() {
    const bool builds = game().buildFactoryId != 0;  // until it is one more
    int all = factoriesOpen(game()) + builds + game().robotShopAvailable +
              game().eventData.eventRobotShopAvailable + here().factoryLevel + here().tableLevel;
    for (const WorkerStats& worker : here().workerStats)
        all += employed(worker) + worker.level + worker.robotUpgradeLevel;
    return all;
}

/** Something may fly past just where he taps, or the key have become another one: then he looks first. */
bool Person::buy(const Wish& wish) {
    for (int tries = 0; tries < 3; ++tries) {
        const int before = belongings();
        wish.buy();
        if (belongings() > before) return true;
        answerAll();
        wait(secondLook);
    }
    complain("can't buy something for " + stage::numberText(wish.price));
    return false;
}

void Person::hire(int table) {
    const Management& tab = *scene().management;
    openTab(workersTab);
    tap(tab.cards[table]->hireButton, 1000);
    tap(tab.recruitScreen->hireButton, 2500);
    answerAll();
}

void Person::train(int table) {
    openTab(workersTab);
    tap(scene().management->cards[table]->key);
    for (int i = 0; i < 20 && !game().uiActive; ++i) wait(300);  // a robot comes
}

void Person::buyTables() {
    openTab(workersTab);
    tap(scene().management->podium->group, 500);
}

void Person::buyInShop(Upgrade upgrade) {
    openTab(shopTab);
    UpgradeList& list = *scene().shop->upgrades;
    const auto& button = list.row(upgrade).button.group;
    scrollTo(button, list.list.window);
    tap(button, 800);
    answerAll();
}

/** For the factory before him, a step at a time. */
void Person::spendBills() {
    for (const Upgrade upgrade : {Upgrade::profits, Upgrade::taps}) {
        const ShopRow row = shopRow(game(), upgrade, now());
        if (row.sells() && affords(game(), row.price)) buyInShop(upgrade);
    }
}
