// What the game sells for money: four packs of bills, five special offers and three bundles, counted from 1
// in this order. A purchase is given out once, whatever happens to the phone between the store's word and the
// game's thanks: what was given is remembered in the save, by the receipt.
#pragma once

#include <string>
#include <string_view>

#include "game/game.h"

enum class Extra { none, tools, autoClicker };

struct Goods {
    std::string_view name;  // the end of its id in the store
    double bills;
    double dollars;  // what the stores are told to ask for it
    Extra extra = Extra::none;
    bool endsOffer = false;  // it was the special offer
};

constexpr int numberOfGoods = 12;
namespace slot {
constexpr int package1 = 1, package2 = 2, package3 = 3, package4 = 4;
constexpr int special2 = 6, special4 = 8;
constexpr int bundle1 = 10, bundle2 = 11, bundle3 = 12;
}  // namespace slot

/** What each store wants in its own way. */
struct Till {
    std::string_view prefix;  // of the ids there
    bool consumes;            // sells a thing again only when it knows that the last one was used up
    int backup;               // milliseconds from a purchase to the backup of the game
};
Till tillOf(device::Shop shop);

const Goods& goodsAt(int slot);
std::string goodsId(const Game& game, int slot);
/** 0 when the game doesn't sell such a thing. */
int goodsSlot(const Game& game, std::string_view id);

/** Tells receipts apart, which may have thousands of letters, and is short enough to remember them all. */
std::string receiptMark(const std::string& receipt);
bool alreadyGranted(const Game& game, std::string_view id, const std::string& receipt);
/** Gives the player what was bought. Answers the bills. */
double grantGoods(Game& game, int slot, const std::string& receipt, Seconds now);

/** Wherever bills may have been spent: first those go that were earned, then those that were bought first. */
void countBoughtBills(Game& game);
/** Another game takes the place of `from`. What was bought on this phone and isn't in that one comes along,
    but for the bills that were spent. */
void bringPurchases(const Game& from, Game& to);

/** Google sells a thing again only when the store knows that the last one was used up. */
bool waitsForConsume(const Game& game, std::string_view id);
void confirmConsumed(Game& game, std::string_view id);
/** Older saves name one such thing, without its receipt. */
void adoptPendingConsume(Game& game);

/** The special offer is over. */
void endOffer(Game& game, Seconds now);
