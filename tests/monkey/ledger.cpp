/*
 * Keeps its own account of the player's bills and says when they change without a reason. Before
 * each touch the numbers visible on the screen are remembered, and a later change is accepted if
 * one of these pages named it, if it is a small present, if purchases explain it, or if the cloud
 * copy was loaded. begin() sets the starting point, look() compares and moves it on, and
 * lookAtDisk() checks that the record keeps up. An empty string means that all is well.
 */
#include "ledger.h"

#include <algorithm>
#include <cctype>

#include "game/goods.h"
#include "game/record.h"

namespace {

constexpr std::size_t memory = 40;  // touches; a video or a call may lie between a tap and what it brings
constexpr std::int64_t savedBy = 20'000;  // milliseconds; after a purchase the next save waits for a backup
constexpr double smallPresent = 10;

void addNumbers(const std::string& letters, std::set<double>& numbers) {
    std::string digits;
    // The added space ends a number that stands last in the text.
    for (const char letter : letters + " ") {
        // The cast is needed because isdigit is undefined for negative chars, which the bytes of
        // other alphabets can be.
        if (std::isdigit(static_cast<unsigned char>(letter))) {
            digits += letter;
        } else if (!digits.empty()) {
            // Numbers of nine digits or more are left out. Separators split a number, so "1,234"
            // is remembered as 1 and 234.
            if (digits.size() < 9) numbers.insert(std::stod(digits));
            digits.clear();
        }
    }
}

// Something hidden or fully transparent is skipped with all its children, since the player can't
// have read it there.
void read(const Ref<Object>& object, std::set<double>& numbers) {
    if (!object->visible || object->alpha <= 0) return;
    if (const auto* text = dynamic_cast<const stage::Text*>(&*object)) addNumbers(text->letters(), numbers);
    if (const auto* group = dynamic_cast<const Group*>(&*object))
        for (int i = 1; i <= group->count(); ++i) read(group->child(i), numbers);
}

}  // namespace

void Ledger::begin(double bills) {
    bills_ = bills;
    paid_ = phone_.game().grantedPurchases;
    bought_ = phone_.game().iapData.iapBillsPurchased;
    pages_.clear();
}

// What the bills would be after loading the cloud copy: its bills and the unspent part of
// purchases it doesn't know. With 40 in the copy and an unknown receipt with 25 unspent that makes
// 65.
double Ledger::fromCloud() const {
    const Game& game = phone_.game();
    const std::string copy = game.cloudSaveData.value_or("");
    double bills = game.cloudSaveParameters.cloudSaveBills.value_or(0);
    for (const GrantedPurchase& one : game.grantedPurchases)
        if (copy.find('"' + one.receipt + '"') == std::string::npos) bills += one.unspent;
    return bills;
}

void Ledger::fingerDown() {
    // The oldest page goes first, so the list never grows beyond its limit here.
    if (pages_.size() == memory) pages_.pop_front();
    read(phone_.handset->stage.root(), pages_.emplace_back());
}

// The sign is dropped, since a price of 25 is written as 25 while the bills change by -25.
bool Ledger::told(double change) const {
    return std::ranges::any_of(pages_, [&](const auto& page) { return page.contains(std::abs(change)); });
}

/** Each receipt pays what some goods bring, once. Other bills may have been spent in the same moment. */
std::string Ledger::lookAtPurchases(double change, double bought) const {
    const auto& granted = phone_.game().grantedPurchases;
    const auto receipts = [](const List<GrantedPurchase>& purchases) {
        std::set<std::string> found;
        for (const GrantedPurchase& one : purchases) found.insert(one.receipt);
        return found;
    };
    const bool twice = receipts(granted).size() < static_cast<std::size_t>(granted.size());
    // A double receipt is reported when the list has just grown, not again at each later look.
    if (twice && granted.size() > paid_.size()) return "a receipt was paid twice";
    // The smallest package for every new receipt is the least that must have come in.
    const double least = goodsAt(slot::package1).bills * (granted.size() - paid_.size());
    if (bought < least || change == 0) return "a purchase brought too little";
    return {};
}

std::string Ledger::look() {
    const Game& game = phone_.game();
    double change = game.bills - bills_;
    const double bought = game.iapData.iapBillsPurchased - bought_;
    const bool purchase = game.grantedPurchases.size() > paid_.size();
    bought_ = game.iapData.iapBillsPurchased;
    if (change == 0 && !purchase) return {};
    const bool loaded = fromCloud() == game.bills;
    // Has to run before paid_ is replaced below, because it compares the two lists.
    const std::string wrong = purchase && !loaded ? lookAtPurchases(change, bought) : "";
    // Leaves the part that the purchase doesn't explain. If 100 were bought and 25 spent at once,
    // the change of 75 becomes -25, and a page must have named 25.
    if (purchase) change -= bought;
    paid_ = game.grantedPurchases;
    bills_ = game.bills;
    changed_ = now();
    fingerDown();  // what it brings may be told just now
    if (!wrong.empty() || change == 0) return wrong;
    if (bills_ < 0) return "less than no bills";
    // Only gains can be small. A loss always needs another explanation.
    const bool small = 0 < change && change <= smallPresent;
    if (small || told(change) || loaded) return {};
    return "nobody knows why bills changed by " + stage::numberText(change) + " to " +
           stage::numberText(bills_);
}

std::string Ledger::lookAtDisk() const {
    const auto saved = summariseRecord(phone_.record());
    // Waits until the last change is old enough to have been saved. More bills on the disk than
    // here are accepted, while a record without a number compares as less and is reported as 0.
    if (now() - changed_ < savedBy || !saved || saved->cloudSaveBills >= bills_) return {};
    return stage::numberText(bills_) + " bills were " + stage::numberText(saved->cloudSaveBills.value_or(0)) +
           " on the disk";
}
