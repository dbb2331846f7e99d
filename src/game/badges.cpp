/*
 * Works out from the state which tabs deserve a badge, without changing anything in the game.
 * Small helpers each answer one question, mostly whether the coins or bills at hand reach a price,
 * and the public functions combine their answers. The shop's badge is settled in two steps: first
 * whether it is shown, then its picture and pulse, where a later choice overwrites an earlier one.
 * Once an event is over, the badges of workers and shop stay at their hidden defaults.
 */
#include "game/badges.h"

#include "game/boosts.h"
#include "game/economy.h"
#include "game/hiring.h"
#include "game/hurry.h"
#include "game/offers.h"
#include "game/owned.h"
#include "game/prices.h"
#include "game/shop_rows.h"
#include "game/staff.h"
#include "game/standing.h"
#include "game/tasks.h"
#include "game/trophy.h"

namespace {

constexpr int giftFromLevel = 5;    // of the first factory
constexpr int lastBillUpgrade = 9;  // the badge is silent about the last, dearest step

// One table with a payable step is enough, so the search stops there. The kind is tested first
// because a price counts only when there is a step to take.
bool somebodyCanImprove(const Game& game) {
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        const NextStep step = nextStep(game, slot);
        if (step.kind != NextStep::none && canPay(game, step.price)) return true;
    }
    return false;
}

bool billsBuyUpgrade(const Game& game) {
    const Factory& factory = game.factory[game.currentFactory];
    const auto buys = [&](const List<double>& prices, int level) {
        // Prices are looked up by the level already reached: at level 8 the bills are compared
        // with prices[8], at level 9 no price is looked up.
        return level < lastBillUpgrade && game.bills >= prices[level];
    };
    return buys(factoryUpgradeBills, factory.factoryUpgradeLevel) ||
           buys(bossUpgradeBills, factory.bossLevel);
}

bool canBuildFactory(const Game& game, Seconds now) {
    if (inEvent(game)) return false;
    // While a factory is being built, bills for hurrying it decide. Coins decide only when nothing
    // is being built, no end time is set and the robot shop isn't available.
    if (game.buildFactoryId != 0)
        return game.bills >= hurryPrice(Countdown::nextFactory, game.nextFactoryBuildEndTime - now);
    return game.nextFactoryBuildEndTime == 0 && !game.robotShopAvailable &&
           game.money >= newFactoryPrice(game);
}

bool canOpenRobotShop(const Game& game) {
    const bool offered = inEvent(game) || factoriesOpen(game) == factoriesPerRound;
    return offered && !robotShopOpen(game) && coinsHere(game) >= robotShopPrice(game);
}

bool canOpenLevels(const Game& game) {
    const ShopRow row = shopRow(game, Upgrade::nextLevels, 0);
    return row.sells() && affords(game, row.price);
}

/** The machines that take over the tapping start free of charge once they have rested; the boss's rage
    comes first. */
const char* readyMachine(const Game& game, Seconds now) {
    // An end time equal to now already counts as rested.
    if (unlocked(game, PowerUp::rage) && game.bossRageBuildEndTime <= now) return "ragenotification";
    if (unlocked(game, PowerUp::motivator) && game.motivator.motivatorBuildEndTime <= now) return "motivator";
    return nullptr;
}

const char* offer(const Game& game, Seconds now) {
    if (!game.productCallbackReceived || !offerRuns(game, now)) return nullptr;
    switch (game.iapData.currentOfferType) {
        case billOffer:
            return "offer";
        case toolsOffer:
        case clickerOffer:
            return "bundleoffer";
        default:
            return nullptr;
    }
}

/** The coin rain is announced only in the shop itself. */
bool newShopItem(const Game& game) {
    const NewItem newest = newestItem(game);
    // Both tests go by the order of NewItem: an item placed before the coin rain would never be
    // announced, and the tutorial number is compared with the same numbering.
    return newest > NewItem::coinRain && static_cast<int>(newest) > game.shopTutorialNumber;
}

}  // namespace

bool roundComplete(const Game& game) {
    return nextTrophy(game).buyable;
}

bool dailyDrawDue(const Game& game) {
    return game.factory[1].factoryLevel >= giftFromLevel && game.dailyDrawsLeft > 0;
}

bool menuBadge(const Game& game) {
    // These three belong to the round and are silent during an event, while a waiting reward shows
    // even then.
    const bool ofRound =
        game.bankNotificationPending || game.bonusJobAvailableStatus == 1 || roundComplete(game);
    return rewardWaits(game) || (ofRound && !inEvent(game));
}

WorkersBadge workersBadge(const Game& game) {
    if (eventOver(game)) return {};
    WorkersBadge badge;
    badge.hire = !fullyStaffed(factoryHere(game)) && canHire(game);
    badge.shown = badge.hire || canUpgradeTable(game) || somebodyCanImprove(game);
    // The medal takes over the picture, but hire keeps its answer.
    if (game.medalAvailable) {
        badge.shown = true;
        badge.frame = "medalnotification";
    }
    return badge;
}

ShopBadge shopBadge(const Game& game, Seconds now) {
    if (eventOver(game)) return {};
    ShopBadge badge;
    badge.shown =
        billsBuyUpgrade(game) || canBuildFactory(game, now) || canOpenRobotShop(game) || canOpenLevels(game);
    // Nothing else can begin while a power-up runs, so a rested machine isn't announced until it
    // is over. An offer beats a machine for the picture.
    const char* machine = powerUpRuns(game) ? nullptr : readyMachine(game, now);
    const char* special = offer(game, now);
    if (machine || special) {
        badge.shown = true;
        badge.frame = special ? special : machine;
    }
    const bool firstFactory = trophiesWon(game) == 0 && factoriesOpen(game) == 1 && game.currentFactory == 1;
    if (newShopItem(game)) {
        badge.frame = "notification2";
        badge.pulse = ShopBadge::newItem;
    } else if (badge.shown && !special && firstFactory && game.buildFactoryId == 0 &&
               game.money >= newFactoryPrice(game)) {
        badge.pulse = ShopBadge::secondFactory;
    }
    return badge;
}
