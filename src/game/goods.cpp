/*
 * Turns a slot number into what is sold there, hands it out and keeps a record of each purchase in
 * game.grantedPurchases. Neither grantGoods nor grant looks for duplicates, so alreadyGranted has
 * to be asked first. New records go behind the older ones, and countBoughtBills reads them back
 * from the newest. Whenever grant or confirmConsumed changes the records, pendingConsume is set
 * anew to the first id that still waits for its consume.
 */
#include "game/goods.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <limits>
#include <ranges>

#include "game/owned.h"

namespace {

// Slot n is row n - 1, so slot 10 is bundle1 with 30 bills and tools. Purchases are recorded by
// slot number: moving a row changes what older records stand for, and the constants in namespace
// slot would have to move with it.
constexpr std::array<Goods, numberOfGoods> goods{{
    {"package1", 30, 1.99},
    {"package2", 110, 4.99},
    {"package3", 420, 14.99},
    {"package4", 1500, 39.99},
    {"special1", 110, 2.99, Extra::none, true},
    {"special2", 420, 7.49, Extra::none, true},
    {"special3", 1400, 19.99},
    {"special4", 110, 0.99, Extra::none, true},
    {"special5", 110, 1.99, Extra::none, true},
    {"bundle1", 30, 4.99, Extra::tools, true},
    {"bundle2", 30, 9.99, Extra::tools, true},
    {"bundle3", 30, 4.99, Extra::autoClicker, true},
}};

std::string firstToConsume(const Game& game) {
    const auto& granted = game.grantedPurchases;
    const auto first = std::ranges::find_if(granted, [](const auto& one) { return !one.consume.empty(); });
    return first == granted.end() ? "" : first->consume;
}

void grant(Game& game, const GrantedPurchase& purchase) {
    const Goods& bought = goodsAt(purchase.slot);
    auto& granted = game.grantedPurchases;
    if (granted.size() >= rememberedPurchases) granted.removeFirst();
    granted.add(purchase);
    // Worked out afresh, since the record dropped above may have been the one that was waiting.
    game.pendingConsume = firstToConsume(game);

    // A purchase that comes from another game adds only its unspent bills here, but its full size
    // to the total below: a pack of 110 with 40 unspent adds 40 and 110.
    game.bills += purchase.unspent;
    game.iapData.iapBillsPurchased += bought.bills;
    if (bought.extra == Extra::tools) gainTools(game);
    if (bought.extra == Extra::autoClicker) gainAutoClicker(game);
}

}  // namespace

/** The compiler asks for the next store's. */
Till tillOf(device::Shop shop) {
    switch (shop) {
        case device::Shop::google:
            return {"com.quorvane.brontell.", true, 15000};
        case device::Shop::apple:
            return {"com.tollivex.brontell.", false, 5000};
        case device::Shop::amazon:
            return {"com.quorvane.brontell.", false, 1500};
    }
    return {};
}

const Goods& goodsAt(int slot) {
    // Slot 0 throws std::out_of_range like one that is too high, because -1 becomes the largest
    // std::size_t.
    return goods.at(static_cast<std::size_t>(slot - 1));
}

std::string goodsId(const Game& game, int slot) {
    return std::string(tillOf(game.shop).prefix) + std::string(goodsAt(slot).name);
}

int goodsSlot(const Game& game, std::string_view id) {
    for (int slot = 1; slot <= numberOfGoods; slot++)
        if (goodsId(game, slot) == id) return slot;
    return 0;
}

std::string receiptMark(const std::string& receipt) {
    // This is 20: digits10 is 19, and the largest 64-bit number has 20 digits. So a mark that is
    // marked again comes back unchanged, and so does a receipt of up to 20 letters.
    constexpr std::size_t longest = std::numeric_limits<std::uint64_t>::digits10 + 1;
    if (receipt.size() <= longest) return receipt;  // a mark, too
    // FNV-1a: unlike std::hash it is the same on every phone that a save may come to.
    constexpr std::uint64_t basis = 14695981039346656037U;
    constexpr std::uint64_t prime = 1099511628211U;
    std::uint64_t mark = basis;
    for (const unsigned char letter : receipt) mark = (mark ^ letter) * prime;
    return std::to_string(mark);
}

bool alreadyGranted(const Game& game, std::string_view id, const std::string& receipt) {
    const std::string mark = receiptMark(receipt);
    return std::ranges::any_of(game.grantedPurchases, [&](const GrantedPurchase& granted) {
        if (!granted.receipt.empty()) return granted.receipt == mark;
        return granted.consume == id && game.initiatedPurchase != id;  // by an older game, without a receipt
    });
}

double grantGoods(Game& game, int slot, const std::string& receipt, Seconds now) {
    const std::string consume = tillOf(game.shop).consumes ? goodsId(game, slot) : "";
    const Goods& bought = goodsAt(slot);
    grant(game, {.receipt = receiptMark(receipt), .consume = consume, .slot = slot, .unspent = bought.bills});
    game.iapData.lastTimePurchasedIap = now;
    if (bought.endsOffer) endOffer(game, now);
    return bought.bills;
}

void countBoughtBills(Game& game) {
    double left = game.bills + game.billsOwed;
    for (GrantedPurchase& one : std::views::reverse(game.grantedPurchases)) {
        // From the newest to the oldest, each purchase keeps what the remaining bills can cover.
        // With 450 left, a newer 420 stays whole and an older 110 shrinks to 30.
        one.unspent = std::min(one.unspent, left);
        left -= one.unspent;
    }
}

void bringPurchases(const Game& from, Game& to) {
    auto& there = to.grantedPurchases;
    // Only records that `from` knows with a slot get one back below. The rest stay at 0: they
    // still stop a second grant, but a later call skips them and doesn't carry them on.
    for (GrantedPurchase& one : there) one.slot = 0;
    List<GrantedPurchase> missing;  // all are looked for before the first comes: it may push out the oldest
    for (const GrantedPurchase& one : from.grantedPurchases) {
        if (one.slot == 0) continue;
        const auto known = std::ranges::find(there, one.receipt, &GrantedPurchase::receipt);
        if (known == there.end())
            missing.add(one);
        else
            known->slot = one.slot;
    }
    for (const GrantedPurchase& one : missing) grant(to, one);
}

bool waitsForConsume(const Game& game, std::string_view id) {
    return std::ranges::any_of(game.grantedPurchases,
                               [&](const auto& granted) { return granted.consume == id; });
}

void confirmConsumed(Game& game, std::string_view id) {
    for (auto& granted : game.grantedPurchases)
        if (granted.consume == id) granted.consume.clear();
    game.pendingConsume = firstToConsume(game);
}

void adoptPendingConsume(Game& game) {
    // The record gets no receipt, so alreadyGranted can know it only by its consume id. The check
    // keeps a second call from adding it twice.
    if (!game.pendingConsume.empty() && !waitsForConsume(game, game.pendingConsume))
        game.grantedPurchases.add({.consume = game.pendingConsume});
}

void endOffer(Game& game, Seconds now) {
    auto& offer = game.iapData;
    game.specialOfferEndTime = 0;
    // When no offer is running, the type of the last one stays as it was.
    if (offer.currentOfferType != 0) offer.lastOfferType = offer.currentOfferType;
    offer.currentOfferType = 0;
    offer.lastOfferTime = now;
}
