#include "store/cash_desk.h"

#include "device/device.h"
#include "game/goods.h"
#include "game/saver.h"
#include "scene/report.h"
#include "scene/scene.h"

using device::Transaction;

namespace {

// All in milliseconds.
constexpr int googleStartDelay = 500;
constexpr int firstLoadDelay = 1000;  // Apple's and Amazon's prices; Google's come when its store is ready
constexpr int patience = 15000;       // for the store's answer, until something else can be bought
constexpr int consumeDelay = 2000;    // after the prices came, and after the game was taken up again
constexpr int consumeRetry = 5000;
constexpr int consumeNextRetry = 8000;

constexpr const char* generalFailure = "failed";  // Amazon's word; others tell of what the player did

}  // namespace

CashDesk::CashDesk(Scene& scene)
    : View(scene.stage), prices(scene), scene_(scene), service_(scene.device.store) {
    listen(prices.arrived, [this] { consumeAfter(consumeDelay); });
}

CashDesk::~CashDesk() {
    release();
}

bool CashDesk::google() const {
    return scene_.game.shop == device::Shop::google;
}

void CashDesk::open() {
    if (google()) return start_.after(googleStartDelay, [this] { start(); });
    start();
    prices.loadAfter(firstLoadDelay);
    if (!scene_.game.isApple) return service_.restore();
    scene_.device.reachability.watch(whileHere([this](bool connected) {
        if (connected && scene_.game.iapData.appStoreInitDone) prices.load();
    }));
}

void CashDesk::close() {
    closed_ = true;
}

void CashDesk::start() {
    service_.start(whileHere([this](const Transaction& told) { hear(told); }));
}

void CashDesk::resume() {
    release();
    if (scene_.game.isApple) return;
    if (!scene_.game.productCallbackReceived) prices.load();
    consumeAfter(consumeDelay);
}

// Buying

void CashDesk::buy(int slot) {
    if (buying_) return;
    Game& game = scene_.game;
    if (game.locale == "RU") game.eulaShown = true;
    if (!service_.canBuy()) {
        if (!game.amazonBuild)
            scene_.device.alerts.show({.title = scene_.texts["purchase"].letters,
                                       .text = scene_.texts["purchaseNotAllowed"].letters,
                                       .buttons = {scene_.texts["okNative"].letters}});
        return;
    }
    if (!game.eulaShown) return termsWanted();

    buying_ = true;
    stage_.turnPage();  // the store asks before everything else
    const std::string id = goodsId(game, slot);
    if (google())
        game.initiatedPurchase = id;
    else
        scene_.device.alerts.busy(true);
    patience_.after(patience, [this] { release(); });
    service_.buy(id);
}

void CashDesk::release() {
    patience_.cancel();
    scene_.device.alerts.busy(false);
    buying_ = false;
}

// What the store tells

void CashDesk::hear(const Transaction& told) {
    if (closed_) return;
    if (told.state == Transaction::State::ready) return ready(told.error == 0);
    release();
    scene_.game.iapData.appStoreInitDone = scene_.game.isApple;
    switch (told.state) {
        case Transaction::State::purchased:
            return purchased(told);
        case Transaction::State::consumed:
        case Transaction::State::refunded:  // the bills stay with the player
            consumed(told.product);
            break;
        case Transaction::State::failed:
            failed(told);
            break;
        default:
            break;
    }
    if (scene_.game.initiatedPurchase == told.product) scene_.game.initiatedPurchase.clear();
    service_.finish(told);
}

/** Google's store is. What was paid for while the game was away is told now. */
void CashDesk::ready(bool well) {
    if (!well) return start_.after(patience, [this] { start(); });
    service_.restore();
    if (!scene_.game.productCallbackReceived) prices.load();
}

void CashDesk::purchased(const Transaction& told) {
    Game& game = scene_.game;
    if (game.isApple && told.error != 0) return service_.finish(told);
    const int slot = goodsSlot(game, told.product);
    if (slot == 0) return;  // a later game may know what it is: the store keeps it until then

    const bool known = alreadyGranted(game, told.product, told.receipt);
    if (!known) grantGoods(game, slot, told.receipt, scene_.now());
    if (game.initiatedPurchase == told.product) game.initiatedPurchase.clear();
    // As long as it isn't on the disk, the store must tell again.
    if (!scene_.saver->saveNow())
        consumeAfter(consumeRetry);
    else
        google() ? service_.consume(told.product) : service_.finish(told);
    if (known) return;
    if (goodsAt(slot).extra == Extra::tools) reportTools(scene_);
    scene_.saver->backUpAfter(tillOf(game.shop).backup);
    granted(slot);
}

void CashDesk::consumed(const std::string& product) {
    confirmConsumed(scene_.game, product);
    scene_.saver->saveGame();
}

void CashDesk::failed(const Transaction& told) {
    if (google()) return failedAtGoogle(told);
    if (scene_.game.isApple || told.errorText == generalFailure) regret();
}

void CashDesk::failedAtGoogle(const Transaction& told) {
    const bool asked = scene_.game.initiatedPurchase == told.product;
    const bool waits = !scene_.game.pendingConsume.empty();
    if (told.error == Transaction::notOwned) consumed(told.product);
    if (told.error == Transaction::alreadyOwned)
        service_.restore();  // it was paid for, and is given out or consumed now
    if (told.error != Transaction::unavailable) return;
    if (asked || !waits) regret();
    if (waits) consumeAfter(consumeRetry);
}

void CashDesk::regret() {
    scene_.device.alerts.show({.title = scene_.texts["purchaseFailed"].letters,
                               .text = scene_.texts["checkInternetConnection"].letters,
                               .buttons = {scene_.texts["close"].letters}});
}

/** The store tells again of what it thinks unused, and that is consumed. What it doesn't mention it has
    consumed long ago, and says so when asked. A purchase that the game hasn't heard of is never touched, nor
    one that isn't on the disk yet: the store alone knows of it after a restart. */
void CashDesk::consumeAfter(int milliseconds) {
    if (scene_.game.pendingConsume.empty()) return;
    consume_.after(milliseconds, [this] {
        service_.restore();
        consume_.after(consumeNextRetry, [this] {
            const std::string& waits = scene_.game.pendingConsume;
            const bool due = !waits.empty() && waits != scene_.game.initiatedPurchase;
            if (due && scene_.saver->saveNow()) service_.consume(waits);
            consumeAfter(consumeNextRetry);
        });
    });
}
