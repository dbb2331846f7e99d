#include "game/offers.h"

#include <algorithm>
#include <cmath>

#include "game/calendar.h"
#include "game/economy.h"
#include "game/goods.h"
#include "game/numbers.h"
#include "game/standing.h"

namespace {

constexpr Seconds interval = 169200;   // from one offer's beginning to the next
constexpr Seconds cheapInterval = 40;  // for who gets cheap ones
constexpr double cheapAfter = 240;     // hours since the player began
constexpr Seconds firstAfter = 57600;  // since the player began
constexpr Seconds pauseAfterPurchase = 21600;
constexpr int firstLevel = 6;          // of the first factory
constexpr double lastSingleTools = 7;  // from here on tools cost more

bool everythingOf(int type, const Game& game) {
    return type == toolsOffer ? game.goldToolsMultiplier >= maxToolLevel : game.autoClickerLevel > 0;
}

/** Nobody is offered what they have. */
int withoutWhatIsOwned(int type, const Game& game) {
    if (type == toolsOffer && everythingOf(toolsOffer, game)) type = clickerOffer;
    if (type != clickerOffer || !everythingOf(clickerOffer, game)) return type;
    return everythingOf(toolsOffer, game) || randomBetween(1, 3) == 1 ? billOffer : toolsOffer;
}

void start(int type, Game& game, Seconds now) {
    game.iapData.currentOfferType = type;
    game.specialOfferEndTime = now + specialOfferDuration;
    game.iapData.lastOfferTime = now;
    game.iapData.offerShownThisSession = false;
}

/** True for who has come far without ever buying bills. */
bool cheapOffers(const Game& game, Seconds now) {
    return game.iapData.iapBillsPurchased == 0 && hoursPlayed(game, now) > cheapAfter &&
           (trophiesWon(game) > 0 || factoriesOpen(game) > 1);
}

/** A clock that was set back makes nobody wait, and no offer last. */
void trustClock(Game& game, Seconds now) {
    auto& offer = game.iapData;
    offer.lastTimePurchasedIap = std::min(offer.lastTimePurchasedIap, now);
    offer.lastOfferTime = std::min(offer.lastOfferTime, now);
    if (offer.currentOfferType != noOffer && game.specialOfferEndTime > now + specialOfferDuration) {
        game.specialOfferEndTime = now + specialOfferDuration;
        offer.lastOfferTime = now;
    }
    if (!game.startTime) game.startTime = now;
    // The account knows a game by its beginning. Once it has a copy, that moves only when the server's clock
    // says so, too.
    if (!game.autoSaveEnabled)
        game.startTime = std::min(*game.startTime, now);
    else if (timeKnown(game))
        game.startTime = std::min(*game.startTime, now + std::max(0.0, *game.networkTimeOffset));
}

/** The next one, when the last is over but was never put away. */
int afterExpired(const IapData& offer) {
    if (offer.lastOfferType == billOffer) return toolsOffer;
    return offer.currentOfferType == toolsOffer ? clickerOffer : billOffer;
}

int afterPause(const IapData& offer) {
    return offer.lastOfferType == billOffer    ? toolsOffer
           : offer.lastOfferType == toolsOffer ? clickerOffer
                                               : billOffer;
}

void replaceExpired(Game& game, Seconds now, Seconds wait) {
    auto& offer = game.iapData;
    if (offer.lastOfferTime == 0 || now - offer.lastOfferTime <= wait) {
        offer.lastOfferType = offer.currentOfferType;
        offer.currentOfferType = noOffer;
        game.specialOfferEndTime = 0;
        return;
    }
    int next = afterExpired(offer);
    if (offer.cheapOfferType != 0 && randomBetween(1, 10) > 2) next = billOffer;
    start(withoutWhatIsOwned(next, game), game, now);
}

}  // namespace

void checkOffers(Game& game, Seconds now) {
    if (game.amazonBuild) return;
    auto& offer = game.iapData;
    offer.cheapOfferType = cheapOffers(game, now) ? 1 : 0;
    const Seconds wait = offer.cheapOfferType != 0 ? cheapInterval : interval;
    trustClock(game, now);

    if (trophiesWon(game) == 0 && game.factory[1].factoryLevel < firstLevel) return;
    if (offer.currentOfferType == noOffer && offer.lastOfferType == noOffer) {
        if (now - *game.startTime > firstAfter) start(withoutWhatIsOwned(toolsOffer, game), game, now);
    } else if (offer.currentOfferType != noOffer) {
        if (game.specialOfferEndTime < now) replaceExpired(game, now, wait);
    } else if (offer.lastTimePurchasedIap != 0 && now - offer.lastTimePurchasedIap < pauseAfterPurchase) {
        game.specialOfferEndTime = 0;
    } else if (now - offer.lastOfferTime > wait) {
        start(withoutWhatIsOwned(afterPause(offer), game), game, now);
    }
}

bool offerRuns(const Game& game, Seconds now) {
    return game.iapData.currentOfferType != noOffer && game.specialOfferEndTime > now;
}

Seconds offerAge(const Game& game, Seconds now) {
    return specialOfferDuration - (game.specialOfferEndTime - now);
}

int offerSlot(const Game& game, int type) {
    if (type == billOffer) return game.iapData.cheapOfferType != 0 ? slot::special4 : slot::special2;
    if (type == clickerOffer) return slot::bundle3;
    return game.goldToolsMultiplier < lastSingleTools ? slot::bundle1 : slot::bundle2;
}

int discount(double price, double before) {
    if (price <= 0 || before <= price) return 0;
    return static_cast<int>(std::floor(100 * (1 - price / before)));
}
