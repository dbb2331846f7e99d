/*
 * Decides when the game is copied to the account and whether the copy found there may be replaced.
 * cloudCopyOld tells that a new one is due, cloudCopyGivesWay compares trophies, levels and
 * purchases with the old one, and noteCloudCopy records the date and time from which the next one
 * is reckoned. For another game's copy, foreignCopy remembers between calls how long it has been
 * found unchanged.
 */
#include "game/cloud_copy.h"

#include <algorithm>
#include <utility>

#include "game/calendar.h"
#include "game/employee_of_the_day.h"
#include "game/event_presets.h"
#include "game/standing.h"

namespace {

constexpr Seconds keepsFresh = 3 * 3600;
// Who shares his account doesn't get a new copy himself for up to two weeks after a trophy.
constexpr int untouchedDays = 21;

/** It is another game's, and this one has left it behind. Days count, not hours, and only by the server's
    clock: players set their own. */
bool forsaken(Game& game, const CloudSaveParameters& copy, Seconds now) {
    // Without the server's time nothing is counted or recorded, and the copy stays.
    if (!game.networkTimeOffset) return false;
    ForeignCopy& found = game.foreignCopy;
    const Seconds today = now + *game.networkTimeOffset;
    const int days = midnightsBetween(found.lastFound, today);
    // A last sighting more than 21 days ahead of today can't be right, so the count starts over
    // instead of waiting for that day.
    const bool clockWasAhead = days < -untouchedDays;
    if (found.date != copy.cloudSaveDate || clockWasAhead)
        found = {copy.cloudSaveDate, today};
    else if (days > 0)
        found = {found.date, today, found.days + 1};
    // Days on which the copy was found are counted, not days gone by: a look after ten days adds
    // 1, and a second look on the same day adds nothing.
    const bool richer = copy.cloudSaveBills.value_or(0) > game.bills;  // somebody may have paid for them
    return found.days >= untouchedDays && !richer;
}

/** One of these isn't among those. */
bool anyMissing(const List<GrantedPurchase>& these, const List<GrantedPurchase>& those) {
    return std::ranges::any_of(these, [&those](const GrantedPurchase& one) {
        return std::ranges::find(those, one.receipt, &GrantedPurchase::receipt) == those.end();
    });
}

}  // namespace

const char* cloudCopyName(const Game& game) {
    return game.isApple ? "savegame" : "autosave";
}

bool worthACloudCopy(const Game& game) {
    return game.autoSaveEnabled || factoriesOpen(game) > 1 || trophiesWon(game) > 0;
}

bool cloudCopyOld(const Game& game, Seconds now) {
    const bool connected = game.isApple ? game.cloudInitDone : game.googlePlayLoginDone;
    // The date is compared as well as the hours, so a copy from 23:50 is old at 00:10.
    return connected && worthACloudCopy(game) &&
           (game.autoSaveDate != dateText(now) || now - game.autoSaveTime > keepsFresh);
}

bool cloudCopyGivesWay(Game& game, const CloudSaveParameters& copy, Seconds now) {
    double levels = 0;
    for (int i = 1; i <= factoriesOpen(game); ++i) levels += game.factory[i].factoryLevel;
    const double copyLevels = copy.currentLevelTotal.value_or(0);
    // Two missing start times would be equal, so the copy must have one to count as the same game.
    const bool own = copy.startTime && copy.startTime == game.startTime;
    const bool behind = copy.cloudSaveTrophies <= trophiesWon(game) && copyLevels < levels;
    if (behind) return own || forsaken(game, copy, now);
    // Pairs compare trophies first and levels only when those are equal. A copy with 1 trophy and
    // 400 levels isn't further than a game with 2 and 50, yet it isn't behind either, and gives
    // way only if it lacks a purchase.
    const bool further = std::pair(copy.cloudSaveTrophies, copyLevels) > std::pair(trophiesWon(game), levels);
    const bool holdsOthers = anyMissing(copy.purchases, game.grantedPurchases) ||
                             copy.billsBought > game.iapData.iapBillsPurchased;
    return own && !further && !holdsOthers && anyMissing(game.grantedPurchases, copy.purchases);
}

void beginEventAnew(Game& game, Seconds now) {
    emptyEventFactory(game);
    game.eventData.lastPlayedId = 0;
    // An employee of the day in another factory isn't touched.
    if (game.activeEOTDFactory != eventFactoryNumber) return;
    eotdTimeIsUp(game);
    keepPaidTime(game, now);
}

void noteCloudCopy(Game& game, Seconds now) {
    // From now on worthACloudCopy holds, even before a second factory or a trophy.
    game.autoSaveEnabled = true;
    game.autoSaveDate = dateText(now);
    game.autoSaveTime = now;
}
