/*
 * Builds a game from nothing: first what the phone decides, then the beta's settings over it, then
 * the factories and the people. The steps rely on each other, as the factory list needs its length
 * before it is reset, and the first worker is taken from the order of hiring. A new round calls
 * resetFactories again, but on a game that goes on. keepPhone works apart from this and carries
 * the phone's fields from one game into another.
 */
#include "game/new_game.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <utility>

#include "game/calendar.h"
#include "game/economy.h"
#include "game/hiring_order.h"
#include "game/publisher.h"
#include "game/standing.h"

namespace {

/** "13" is 13, "6.0.1" is 6.01: enough to compare. */
double androidVersion(const std::string& text) {
    // strtod stops at the second point, so "6.0.4" gives 6.0 here and 4 / 100 is added below. A
    // text that doesn't begin with a number gives 0.
    double number = std::strtod(text.c_str(), nullptr);
    if (text.rfind("6.0.", 0) == 0) number += std::strtod(text.c_str() + 4, nullptr) / 100;
    return number;
}

void describePhone(Game& game, const device::Profile& phone) {
    game.isApple = phone.apple();
    game.amazonBuild = phone.amazon();
    game.shop = phone.shop;
    game.cloudSaveAvailable = !phone.amazon();
    game.attributionEnabled = publisher::analytics && !phone.amazon();
    if (phone.amazon()) game.androidAppPackageName = "com.quorvane.brontellAmazon";
    if (!phone.apple()) game.android13plus = androidVersion(phone.systemVersion) > 12;
    game.personalizedAds =
        adPersonalisation(utcOffset(static_cast<Seconds>(std::time(nullptr))), phone.amazon());
}

void makeBeta(Game& game) {
    game.isBeta = true;
    game.cheats = true;
    game.eventEnvironment = "alpha";
    // Both numbers are set, what a day brings and what is left of it, so that the first day is a
    // full one already.
    game.dailyDoubleAdsAvailablePerDay = 99;
    game.dailyDoubleAdsLeftToday = 99;
    game.gymData.gymDefaultDuration = 15;
}

}  // namespace

Game newGame(const device::Profile& phone, bool beta) {
    Game game;
    describePhone(game, phone);
    if (beta) makeBeta(game);
    game.factory = List<Factory>::of(eventFactoryNumber);
    // Must come before resetFactories, which seats the first worker out of this order.
    initWorkerOrder(game);
    resetFactories(game);
    return game;
}

// What isn't named here stays as it is in `to`, so a new field that belongs to the phone needs its
// own line.
void keepPhone(const Game& from, Game& to) {
    to.isApple = from.isApple;
    to.amazonBuild = from.amazonBuild;
    to.shop = from.shop;
    to.isBeta = from.isBeta;
    to.cheats = from.cheats;
    to.gpPC = from.gpPC;
    to.interstitialAdsDisabled = from.interstitialAdsDisabled;
    to.attributionEnabled = from.attributionEnabled;
    to.android13plus = from.android13plus;
    to.version = from.version;
    to.eventEnvironment = from.eventEnvironment;
    to.iOSAppId = from.iOSAppId;
    to.androidAppPackageName = from.androidAppPackageName;
    to.personalizedAds = from.personalizedAds;
    // What the beta build sets travels along, except for the advertisements left today, which stay
    // those of `to`.
    to.dailyDoubleAdsAvailablePerDay = from.dailyDoubleAdsAvailablePerDay;
    to.gymData.gymDefaultDuration = from.gymData.gymDefaultDuration;
    to.eventData.eventsSupported = from.eventData.eventsSupported;
    to.eventData.supportedEventVersion = from.eventData.supportedEventVersion;

    to.locale = from.locale;
    to.specialFontEnabled = from.specialFontEnabled;
    to.notificationId = from.notificationId;
    to.applicationExitCalled = from.applicationExitCalled;

    to.loggedIntoGC = from.loggedIntoGC;
    to.googlePlayLoginDone = from.googlePlayLoginDone;
    to.cloudSaveAvailable = from.cloudSaveAvailable;
    to.cloudInitDone = from.cloudInitDone;
    to.cloudSaveData = from.cloudSaveData;
    to.cloudSaveParameters = from.cloudSaveParameters;

    to.iapData.iapPrices = from.iapData.iapPrices;
    to.iapData.iapPricesOnly = from.iapData.iapPricesOnly;
    to.iapData.appStoreInitDone = from.iapData.appStoreInitDone;
    to.productCallbackReceived = from.productCallbackReceived;
    to.bitmapIapPrices = from.bitmapIapPrices;
    to.pendingConsume = from.pendingConsume;
}

void resetFactories(Game& game, bool keepEventFactory) {
    for (int i = 1; i <= game.factory.size(); i++) {
        Factory& factory = game.factory[i];
        // A kept event factory holds on to its people, its coins and whether it is open; only its
        // level requirements are written anew below.
        bool kept = i == eventFactoryNumber && keepEventFactory;
        if (!kept) factory = {};
        // The factories of the round get values and clicks for their products. One beyond them is
        // open from the start when an event is supported and active.
        if (i <= factoriesPerRound) {
            factory.productValues = productValues(i);
            factory.productClicks = productClicks();
        } else if (!kept) {
            factory.opened = game.eventData.eventsSupported && game.eventData.eventActive;
        }
        factory.levelMoneyRequirement = levelRequirements(i);
    }
    // Must follow the loop, which has just closed and emptied this factory.
    game.factory[1].opened = true;
    seatFirstWorker(game);
}

void seatFirstWorker(Game& game) {
    WorkerStats& first = game.factory[1].workerStats[middleTable];
    // Clears the whole slot first, so that no robot, clone or level of somebody before him
    // remains.
    first = {};
    // A type of 0 would mean an empty table, and nobody could earn anything; so it is at least 1.
    first.workerType = std::max(game.workerOrderOriginal[middleTable], 1);
}

int adPersonalisation(const std::string& utcOffset, bool amazonBuild) {
    const List<std::string> nearEurope{"-0300", "-0200", "-0100", "+0000", "+0100", "+0200", "+0300"};
    if (amazonBuild) return 1;
    // "+0100" is in the list and gives 2, "+0530" isn't and gives 3. A text that isn't five
    // characters long tells no zone and gives 2, like Europe.
    return utcOffset.size() == 5 && !nearEurope.find(utcOffset) ? 3 : 2;
}
