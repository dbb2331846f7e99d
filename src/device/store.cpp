#include "device/store.h"

#include <algorithm>

namespace device {

namespace {

// The Google store's own numbers.
constexpr int unavailable = 2;
constexpr int alreadyOwned = 7;
constexpr int notOwned = 8;

}  // namespace

void LocalStore::start(Listener listener) {
    listener_ = std::move(listener);
    if (shop_ == Shop::google) tell({.state = Transaction::State::ready, .error = offline ? unavailable : 0});
}

void LocalStore::load(const std::vector<std::string>& ids, Loaded loaded) {
    std::vector<Product> products;
    for (const auto& id : ids) {
        if (offline) break;
        const auto dollars = products.size();
        prices_[id] = '$' + std::to_string(dollars) + ".99";
        products.push_back({id, prices_[id], "USD", static_cast<double>(dollars) + 0.99});
    }
    turns_.later([loaded = std::move(loaded), products] { loaded(products); }, 200);
}

void LocalStore::buy(const std::string& id) {
    if (offline) return fail(id, unavailable);
    const bool owned =
        std::any_of(open_.begin(), open_.end(), [&](const auto& one) { return one.product == id; });
    if (owned && shop_ == Shop::google) return fail(id, alreadyOwned);
    alerts_.show({.title = "Buy this?",
                  .text = id + "\n" + prices_[id] + "\nHere it costs nothing.",
                  .buttons = {"Buy", "Cancel"}},
                 [this, id](int button) {
                     if (button == 1) return sell(id);
                     tell({.state = Transaction::State::cancelled, .product = id});
                 });
}

void LocalStore::sell(const std::string& id) {
    open_.push_back({.state = Transaction::State::purchased,
                     .product = id,
                     .receipt = "receipt " + std::to_string(++receipts_)});
    tell(open_.back());
}

void LocalStore::finish(const Transaction& transaction) {
    std::erase_if(open_, [&](const auto& one) { return one.receipt == transaction.receipt; });
}

void LocalStore::consume(const std::string& id) {
    if (offline) return fail(id, unavailable);
    if (std::erase_if(open_, [&](const auto& one) { return one.product == id; }) == 0)
        return fail(id, notOwned);
    tell({.state = Transaction::State::consumed, .product = id});
}

void LocalStore::restore() {
    for (const auto& one : open_) tell(one);
}

void LocalStore::fail(const std::string& id, int error) {
    tell({.state = Transaction::State::failed, .product = id, .error = error, .errorText = "failed"});
}

void LocalStore::tell(const Transaction& transaction) {
    turns_.later([this, transaction] {
        if (listener_) listener_(transaction);
    });
}

}  // namespace device
