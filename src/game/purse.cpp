/*
 * Books money in and out of the game's three balances. The balance is picked in one template for
 * reading and changing alike, so a currency means the same field whether it is tested, paid or
 * earned. earn also raises the totals that tasks and factories go by, while pay touches the
 * balance alone.
 */
#include "game/purse.h"
#include "game/standing.h"

namespace {

template <class AnyGame>
auto& purse(AnyGame& game, Currency currency) {
    switch (currency) {
        case Currency::coins:
            return game.money;
        case Currency::eventCoins:
            return game.money2;
        case Currency::bills:
            break;
    }
    return game.bills;
}

/** The gym is no factory, and one that waits for its upgrade stands still. */
void growHere(Game& game, double coins) {
    if (inGym(game)) return;
    Factory& here = game.factory[game.currentFactory];
    if (!here.upgradeRequired) here.totalMoneyEarned += coins;
}

}  // namespace

Currency coinsOf(const Game& game) {
    return inEvent(game) ? Currency::eventCoins : Currency::coins;
}

double inPurse(const Game& game, Currency currency) {
    return purse(game, currency);
}

bool affords(const Game& game, const Price& price) {
    return inPurse(game, price.currency) >= price.amount;
}

/** What was made in an absence has counted for the task when the tables were emptied. */
void earn(Game& game, Income income, double coins, int factory) {
    const bool here = income == Income::harvest || income == Income::silentHarvest;
    // Coins of an absence, the piggy bank or the coin rain go to money even while the event
    // factory is on screen; only harvests there go to money2.
    purse(game, here ? coinsOf(game) : Currency::coins) += coins;
    if (here || income == Income::piggyBank) game.achievementProgress[Task::earnings] += coins;
    if (income == Income::harvest) growHere(game, coins);
    if (income == Income::absence) {
        game.totalMoneyEarned += coins;
        game.factory[factory].totalMoneyEarned += coins;
    }
}

bool pay(Game& game, const Price& price) {
    // A price equal to the balance can be paid, and leaves 0.
    if (!affords(game, price)) return false;
    purse(game, price.currency) -= price.amount;
    return true;
}

Purse purseOf(const Game& game) {
    return {.coins = game.money, .eventCoins = game.money2, .bills = game.bills};
}
