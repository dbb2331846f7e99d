/*
 * Shows what the event's factory has piled up and lets the player double or collect it.
 * updateProfitsUI reads the game, redraws the changing parts and sets a timer for its next run.
 * Doubling by bill is done in payBill, which also saves; a video is only asked for by videoWanted,
 * and whoever plays it has to call videoEnded. Either press sets actionStarted_, which blocks the
 * cross and further offers until one of those two methods clears it. The collecting itself is left
 * to whoever listens to that signal.
 */
#include "events/event_earnings.h"

#include <string>

#include "floor/boss.h"
#include "floor/floor.h"
#include "game/economy.h"
#include "game/events.h"
#include "game/numbers.h"
#include "game/offline.h"
#include "game/saver.h"
#include "scene/catalogue.h"
#include "scene/colours.h"
#include "scene/doubler.h"
#include "scene/metals.h"
#include "scene/scene.h"
#include "scene/sounds.h"
#include "scene/status_bar.h"

namespace {

// Places are seen from the middle of the panel.
constexpr PanelLook look{.picture = "graphics2/brontell_time_challenge_double_profits_popup_02.png",
                         .crossPlace = {270, -310},
                         .shade = 0.7};
constexpr double headlineY = -254;

constexpr Point factoryPlace{-204, -150};
constexpr Point barPlace{-66, -176};
constexpr double barSize = 0.9;
constexpr Point multiplierPlace{-122, -122};
constexpr double multiplierSize = 0.8;
constexpr double besideCoin = 24;
constexpr Point toolPlace{-8, -122};
constexpr double toolSize = 0.7;
constexpr Point productPlace{76, -178};
constexpr double productSize = 0.66;
constexpr Point coinPlace{76, -120};
constexpr double besideIcon = 38;

constexpr double stripY = 46;
constexpr double collectY = 250;
constexpr Colour dull = rgb(128, 128, 128);

constexpr int refreshTime = 500;
// Added to the factory's product number, this gives the picture in the products sheet. With 10
// factories of 5 products it would be 50, and product 1 would show picture 51.
constexpr int firstEventProduct = factoriesPerRound * productsPerFactory;

}  // namespace

EventEarnings::EventEarnings(Scene& scene) : EventPanel(scene, look, headlineY) {
    createRow();
    createDoubler();
    createCollectKey();
    cross->toFront();
    listen(crossPressed, [this] {
        if (!actionStarted_) closing();
    });
    listen(scene.statusBar->billShopWanted, [this] {
        // A second visit to the shop replaces the earlier lifts, since emplace destroys the old
        // one first. The panel goes to the front last, above whatever they put into this group.
        boss_.emplace(scene_.floor->boss->group, group);
        talk_.emplace(scene_.layers.talk, group);
        panel->toFront();
    });
    scene.overlays.eventEarnings = group;
    // Has to come last: it uses the row, the doubler and the collect key made above.
    updateProfitsUI();
}

// Defined here because the header only declares Doubler, and unique_ptr needs the whole type to
// delete it.
EventEarnings::~EventEarnings() = default;

void EventEarnings::createRow() {
    const Game& game = scene_.game;
    level_ = EventLevel(scene_, panel, factoryPlace, barPlace, barSize);
    icon(panel, scene_.sheets->smallIcons, "eventcoin", multiplierPlace, multiplierSize);
    const int upgrades = game.factory[eventFactoryNumber].factoryUpgradeLevel;
    const double multiplier = factoryBonusMultiplier.get(upgrades, 1) * game.goldToolsMultiplier;
    // Written once, when the panel is made; updateProfitsUI leaves it as it is.
    const auto times = letters(scene_, panel, LetterSize::small, "X " + stage::numberText(multiplier));
    times->anchorX = 0;
    write(times, {multiplierPlace.x + besideCoin, multiplierPlace.y});
    const Metal& metal = metalOf(game.goldToolsMultiplier);
    times->tint = metal.colour;
    if (game.goldToolsMultiplier > 1) icon(panel, scene_.sheets->smallIcons, metal.tool, toolPlace, toolSize);

    product_ = icon(panel, scene_.sheets->products, std::to_string(firstEventProduct + 1), productPlace,
                    productSize);
    icon(panel, scene_.sheets->smallIcons, "eventcoins", coinPlace);
    amount_ = number(panel, {productPlace.x + besideIcon, productPlace.y});
    profit_ = number(panel, {coinPlace.x + besideIcon, coinPlace.y}, gold);
    amount_->anchorX = profit_->anchorX = 0;
}

void EventEarnings::createDoubler() {
    doubler_ = std::make_unique<Doubler>(
        scene_, panel,
        DoublerOffer{.words = "doubleProfits",
                     .videosLeft = [this] { return profitsAvailable_ && scene_.game.eventAdsLeftToday > 0; },
                     .ready =
                         [this] {
                             // Earnings can be doubled once, and not while another offer is under
                             // way or the bill shop is open.
                             return profitsAvailable_ && !actionStarted_ &&
                                    !scene_.game.eventData.doubledProfits &&
                                    !scene_.overlays.popUpBillShop->visible;
                         },
                     .watch =
                         [this] {
                             actionStarted_ = true;  // until the video is over
                             videoWanted();
                         },
                     .payPressed = [this] { actionStarted_ = true; },
                     .pay = [this] { payBill(); }});
    doubler_->group->y = stripY * scene_.layout.scalerY;
    // Remembered because updateProfitsUI moves the words to the middle of the strip once the
    // earnings are doubled, and back again when there is a new offer.
    offerY_ = doubler_->words->y;
}

void EventEarnings::createCollectKey() {
    collect_ = CollectKey(scene_, panel, scene_.layout.scaler, scene_.sheets->upgradeIcons, "eventcoinstack");
    collect_.group->y = collectY * scene_.layout.scalerY;
    press(
        collect_.group, [this] { return profitsAvailable_ && !doubler_->acting(); },
        [this] { collecting(); });
}

void EventEarnings::updateProfitsUI() {
    Game& game = scene_.game;
    const Seconds now = scene_.now();
    const auto [money, products] = getFactoryStatistics(game, eventFactoryNumber, now);
    const bool doubled = game.eventData.doubledProfits;
    // Has to be set before showSum and enableBill, which depend on it; the conditions of the keys
    // read it as well.
    profitsAvailable_ = money > 0;

    level_.show(eventLevelLook(game));
    const int product = game.factory[eventFactoryNumber].currentProductId;
    product_->show(std::to_string(firstEventProduct + product));
    amount_->set(products);
    // The doubling is worked out for display from the flag kept in the game: 1500 piled up are
    // shown as 3000.
    showSum(doubled ? 2 * money : money, doubled);

    doubler_->tv->visible = doubler_->billButton->visible = !doubled;
    doubler_->enableBill(profitsAvailable_);
    doubler_->words->y = doubled ? 0 : offerY_;
    // Doubled earnings hide the cross, so that they get collected. With nothing piled up the
    // collect key doesn't work, and the cross comes back.
    cross->visible = !doubled || !profitsAvailable_;  // there is always a way out
    // Each run sets the timer for the next, so the call in the constructor is enough to start the
    // chain.
    refresh_.after(refreshTime, [this] { updateProfitsUI(); });
}

void EventEarnings::showSum(double money, bool doubled) {
    profit_->set(formatShortNumberRounded(money));
    collect_.sum->set(formatShortNumberRounded(money));
    collect_.name(scene_.texts[doubled ? "collectX2" : "collect"]);
    // An empty pile outweighs doubling: the key is then disabled, not yellow.
    collect_.face->show(!profitsAvailable_ ? "disabled" : doubled ? "yellow" : "blue");
    collect_.words->tint = collect_.sum->tint = profitsAvailable_ ? stage::white : dull;
    collect_.coins->show(doubled ? "eventbigcoinstack" : "eventcoinstack");
}

void EventEarnings::payBill() {
    // Cleared before the payment is tried, so the cross and the offers work again when it fails
    // and the bill shop is asked for.
    actionStarted_ = false;
    if (!doubleEventEarnings(scene_.game)) return scene_.statusBar->billShopWanted();
    // Saved at once, so that the spent bill and the doubling are kept together.
    scene_.saver->saveGame();
    scene_.sounds->play(scene_.sounds->blingSound);
    updateProfitsUI();
}

// Has to be called however the video ended, or the cross would stay blocked.
void EventEarnings::videoEnded() {
    actionStarted_ = false;
    updateProfitsUI();
}
