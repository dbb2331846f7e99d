/*
 * Turns requests into transactions that reach the one listener through the turns queue, not inside
 * the call. A purchase goes from buy through an alert to sell, which puts it in open_ and writes
 * it down before telling; finish, consume and refund take it out and write again. The constructor
 * reads the record back, so start or restore can tell of purchases from an earlier run. An id has
 * to go through load before buy can show its price.
 */
#include "device/store.h"

#include <algorithm>
#include <cstdio>
#include <sstream>

namespace device {

namespace {

constexpr const char* purchases = "purchases";

/** How a language writes what something costs. */
struct Money {
    const char* language;
    const char* before;
    const char* after;
    const char* currency;
    double rate;  // for a dollar
    int decimals;
    char point;
};
constexpr Money moneys[] = {
    {"en", "$", "", "USD", 1, 2, '.'},        {"de", "", "\u00a0€", "EUR", 1, 2, ','},
    {"fr", "", "\u00a0€", "EUR", 1, 2, ','},  {"it", "", "\u00a0€", "EUR", 1, 2, ','},
    {"es", "", "\u00a0€", "EUR", 1, 2, ','},  {"ru", "", "\u00a0₽", "RUB", 90, 2, ','},
    {"ja", "¥", "", "JPY", 150, 0, '.'},      {"ko", "₩", "", "KRW", 1350, 0, '.'},
    {"pt", "R$\u00a0", "", "BRL", 5, 2, ','}, {"zh", "¥", "", "CNY", 7, 2, '.'},
};

const Money& moneyOf(const std::string& language) {
    // Only the beginning has to match, so "pt-BR" finds "pt". A language that isn't in the table
    // gets the first row, dollars.
    const auto found = std::ranges::find_if(
        moneys, [&](const Money& money) { return language.starts_with(money.language); });
    return found == std::end(moneys) ? moneys[0] : *found;
}

std::string written(const Money& money, double amount) {
    char digits[32];
    // For Russian, 0.99 dollars become 89.1 roubles, are printed as "89.10" and end as "89,10"
    // with the sign behind.
    std::snprintf(digits, sizeof digits, "%.*f", money.decimals, amount);
    std::string number = digits;
    std::replace(number.begin(), number.end(), '.', money.point);
    return money.before + number + money.after;
}

}  // namespace

LocalStore::LocalStore(Turns& turns, Alerts& alerts, const Profile& profile,
                       const std::filesystem::path& folder)
    : turns_(turns), alerts_(alerts), shop_(profile.shop), language_(profile.language), account_(folder) {
    recall();
}

void LocalStore::start(Listener listener) {
    listener_ = std::move(listener);
    if (shop_ == Shop::google)
        tell({.state = Transaction::State::ready, .error = offline ? Transaction::unavailable : 0});
    if (shop_ == Shop::apple) restore();
}

void LocalStore::load(const std::vector<std::string>& ids, Loaded loaded) {
    const Money& money = moneyOf(language_);
    std::vector<Product> products;
    for (const auto& id : ids) {
        // Offline the answer still comes, with an empty list.
        if (offline) break;
        const auto known = dollars.find(id);
        // The place in the list sets the price, and products priced by `dollars` count too: after
        // one of those in first place, the second still costs 1.99.
        const double price =
            known == dollars.end() ? static_cast<double>(products.size()) + 0.99 : known->second;
        const double amount = price * money.rate;
        prices_[id] = written(money, amount);
        products.push_back({id, prices_[id], money.currency, amount});
    }
    turns_.later([loaded = std::move(loaded), products] { loaded(products); }, 200);
}

void LocalStore::buy(const std::string& id) {
    if (silent) return;
    if (offline) return fail(id, Transaction::unavailable);
    const bool owned =
        std::any_of(open_.begin(), open_.end(), [&](const auto& one) { return one.product == id; });
    // Only Google's store refuses a second purchase of an open product; elsewhere it gets a
    // receipt of its own.
    if (owned && shop_ == Shop::google) return fail(id, Transaction::alreadyOwned);
    alerts_.show({.title = "Buy this?",
                  .text = id + "\n" + prices_[id] + "\nHere it costs nothing.",
                  .buttons = {"Buy", "Cancel"}},
                 [this, id](int button) {
                     // Button 1 is "Buy"; any other number counts as a cancel.
                     if (button == 1) return sell(id);
                     tell({.state = Transaction::State::cancelled, .product = id});
                 });
}

void LocalStore::sell(const std::string& id) {
    open_.push_back({.state = Transaction::State::purchased,
                     .product = id,
                     .receipt = "receipt " + std::to_string(++receipts_)});
    remember();
    tell(open_.back());
}

void LocalStore::finish(const Transaction& transaction) {
    // Goes by receipt, so of two open purchases of one product only the right one ends; close goes
    // by product and ends both. The listener isn't told of this.
    if (std::erase_if(open_, [&](const auto& one) { return one.receipt == transaction.receipt; }) > 0)
        remember();
}

void LocalStore::consume(const std::string& id) {
    if (offline) return fail(id, Transaction::unavailable);
    if (!close(id)) return fail(id, Transaction::notOwned);
    tell({.state = Transaction::State::consumed, .product = id});
}

void LocalStore::restore() {
    for (const auto& one : open_) tell(one);
}

void LocalStore::refund(const std::string& id) {
    close(id);
    tell({.state = Transaction::State::refunded, .product = id});
}

bool LocalStore::close(const std::string& id) {
    if (std::erase_if(open_, [&](const auto& one) { return one.product == id; }) == 0) return false;
    remember();
    return true;
}

/** How many were sold, then a line for each that is open. */
void LocalStore::remember() {
    // The count is kept so that receipts go on after a restart and don't repeat. With three sold
    // and the second still open the text is "3", then "receipt 2", a tab and the product.
    std::string text = std::to_string(receipts_) + "\n";
    for (const auto& one : open_) text += one.receipt + "\t" + one.product + "\n";
    account_.replace(purchases, text);
}

void LocalStore::recall() {
    std::string text;
    if (account_.read(purchases, text)) return;
    std::istringstream lines(text);
    // The line break after the count has to go, or it would become part of the first receipt.
    lines >> receipts_ >> std::ws;
    for (std::string receipt, product; std::getline(lines, receipt, '\t') && std::getline(lines, product);)
        open_.push_back({.state = Transaction::State::purchased, .product = product, .receipt = receipt});
}

void LocalStore::fail(const std::string& id, int error) {
    tell({.state = Transaction::State::failed, .product = id, .error = error, .errorText = "failed"});
}

void LocalStore::tell(const Transaction& transaction) {
    // The transaction is copied, since the reference may point into open_, which can change before
    // the next turn.
    turns_.later([this, transaction] {
        if (listener_) listener_(transaction);
    });
}

}  // namespace device
