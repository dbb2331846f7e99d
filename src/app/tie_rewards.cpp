/*
 * Turns what happens in the other rooms into flying rewards, confetti and earnings, and hands
 * caught product boxes to the collection. It also keeps the shop's coinsFalling in step with the
 * rain.
 */
#include "app/ties.h"
#include "collection/collection.h"
#include "events/events.h"
#include "game/standing.h"
#include "management/management.h"
#include "menu/menu.h"
#include "rewards/confetti_rain.h"
#include "rewards/flying_reward.h"
#include "rewards/rewards.h"
#include "shop/shop.h"
#include "shop/upgrade_effects.h"
#include "store/store.h"

void Ties::tieRewards() {
    Rewards& rewards = *scene_.rewards;
    listen(scene_.menu->factoriesWanted, [&rewards] { rewards.showEarnings(Rewards::Visit::menu); });
    listen(rewards.menuWanted, [this] { scene_.menu->show(); });
    listen(scene_.management->firstHired, [&rewards] { rewards.flyingReward->promise(Flyer::giftBox); });
    listen(scene_.shop->effects->megaphoneBought,
           [&rewards] { rewards.flyingReward->appear({.flyer = Flyer::megaphone, .force = true}); });
    listen(scene_.store->granted, [&rewards](double bills) {
        // A grant may bring no bills, and then nothing rains.
        if (bills > 0) rewards.confettiRain->moneyRain(bills);
    });
    listen(scene_.events->completed, [this, &rewards] {
        // Only who is in the event when it ends loses an open gift and a flyer on its way.
        if (!inEvent(scene_.game)) return;
        rewards.closeGiftDialog();
        rewards.flyingReward->disappear();
    });
    // A product box takes two signals: this one prepares the collection, and productBoxCaught
    // gives the reward of one box.
    listen(rewards.flyingReward->caught, [this, &rewards](int) {
        if (rewards.flyingReward->flyer() == Flyer::productBox) scene_.collection->prepare();
    });
    listen(rewards.flyingReward->productBoxCaught, [this] { scene_.collection->giveCollectionReward(1); });
    listen(scene_.shop->coinsFell, [this, &rewards](int coins) {
        rewards.confettiRain->coinRain(coins);
        scene_.shop->coinsFalling = true;
    });
    // Without this the shop would count the coins as falling for good after the first rain.
    listen(rewards.confettiRain->coinRainEnded, [this] { scene_.shop->coinsFalling = false; });
    listen(scene_.menu->mishapsWanted, [&rewards] { rewards.showEarnings(Rewards::Visit::afterAbsence); });
}
