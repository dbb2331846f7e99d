/*
 * Asks the phone's store for the prices of all goods and writes them into the game's data. load()
 * sends the question and sets the next try, take() stores the answer and then tells the listeners
 * of arrived. The game's productCallbackReceived ends the tries and is what the offers wait for.
 */
#include "store/price_list.h"

#include <algorithm>
#include <string>

#include "device/device.h"
#include "game/goods.h"
#include "game/numbers.h"
#include "scene/scene.h"

namespace {

constexpr int retryTime = 10000;  // milliseconds
constexpr std::string_view plainLetters[] = {"1", "2", "3", "4", "5", "6", "7", "8", "9",
                                             "0", ".", "$", "€", "£", "¥", ",", "?", " "};

}  // namespace

bool plainPrice(std::string_view price) {
    // Takes one known letter at a time off the front. They are strings because a sign like € is
    // longer than one char: "€4.99" is used up and passes, "4.99 kr" stops at the k.
    while (!price.empty()) {
        const auto letter =
            std::ranges::find_if(plainLetters, [&](auto one) { return price.starts_with(one); });
        if (letter == std::end(plainLetters)) return false;
        price.remove_prefix(letter->size());
    }
    return true;
}

PriceList::PriceList(Scene& scene) : View(scene.stage), scene_(scene), service_(scene.device.store) {}

void PriceList::loadAfter(int milliseconds) {
    retry_.after(milliseconds, [this] {
        if (!scene_.game.productCallbackReceived) load();
    });
}

void PriceList::load() {
    // Set before the checks below, so a store that isn't ready yet is asked again in ten seconds.
    loadAfter(retryTime);
    if (!service_.active() || !service_.canLoad()) return;
    std::vector<std::string> ids;
    for (int slot = 1; slot <= numberOfGoods; slot++) ids.push_back(goodsId(scene_.game, slot));
    service_.load(ids, whileHere([this](const std::vector<device::Product>& products) { take(products); }));
}

void PriceList::take(const std::vector<device::Product>& products) {
    // An empty answer leaves the flag unset, and the tries go on.
    if (products.empty()) return;
    Game& game = scene_.game;
    game.productCallbackReceived = true;
    for (const auto& product : products) {
        const int slot = goodsSlot(game, product.id);
        if (slot == 0) continue;
        game.iapData.iapPrices[slot] = product.price;
        // Amazon's store writes an amount only as text; one with a currency sign is no number.
        if (game.amazonBuild)
            game.iapData.iapPricesOnly[slot] = readNumber(product.price).value_or(0);
        else if (product.amount || game.isApple)
            game.iapData.iapPricesOnly[slot] = product.amount.value_or(0);
    }
    if (!game.amazonBuild && plainPrice(game.iapData.iapPrices[slot::package1])) game.bitmapIapPrices = true;
    // Comes last, as listeners read the prices and flags set above.
    arrived();
}
