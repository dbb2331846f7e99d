#include "game/offline.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "game/boosts.h"
#include "game/economy.h"
#include "game/employee_of_the_day.h"
#include "game/event_presets.h"
#include "game/numbers.h"
#include "game/orders.h"
#include "game/work.h"

namespace {

/** The event factory lives by the server's clock; no time passes in it while that isn't known. */
std::optional<Seconds> factoryClock(const Game& game, int factory, Seconds now) {
    if (factory != eventFactoryNumber) return now;
    if (!game.networkTimeOffset) return {};
    return now + *game.networkTimeOffset;
}

/** What a phone says of the time that passed in an event counts only with the server's word. */
bool timeKnown(const Game& game, int factory) {
    return factory != eventFactoryNumber || (game.networkTimeAvailable && game.networkTimeOffset);
}

/** An event may be over, unnoticed yet. */
Seconds workEnds(const Game& game, int factory, Seconds now) {
    const EventData& event = game.eventData;
    if (factory != eventFactoryNumber || event.localEventStartTime <= 0) return now;
    const Seconds end = event.localEventStartTime + event.localEventDuration;
    return std::min(now, end - game.networkTimeOffset.value_or(0));
}

Seconds timeAway(const Game& game, int factory, Seconds now) {
    const Seconds since = game.factory[factory].suspendTime;
    const auto until = factoryClock(game, factory, workEnds(game, factory, now));
    if (!until || !timeKnown(game, factory) || since <= 0) return 0;
    return std::max(0.0, std::floor(*until - since));
}

/** Packed, frozen or gone. */
bool blocked(const Game& game, int factory, int table) {
    return std::ranges::any_of(game.incidents, [&](const Incident& incident) {
        return incident.activeFactory == factory && incident.incidentStatus.get(table) > 0;
    });
}

/** What the employee of the day made counts so many times. If his time ended meanwhile, it counts for
    its share of the time in which he worked, and never for less than without a title. `fillings` says how
    often he could have filled his table. */
double eotdShare(const Game& game, const WorkerStats& slot, Seconds away, Seconds now, double fillings) {
    const Seconds end = slot.isEOTD ? game.eotdEndTime : slot.eotdEnded.value_or(0);
    if (end <= 0) return 1;
    if (end >= now) return eotdBonus;
    if (away <= 0) return 1;
    const double share = (away - (now - end)) / away;
    return std::max(1.0, eotdBonus * std::min(1.0, share * std::max(1.0, fillings)));
}

/** Coins for one of his products. */
double worth(const Game& game, int factory, const WorkerStats& slot) {
    return productValue(game, factory) * xpBonus(game, slot) * game.goldToolsMultiplier;
}

void addToPile(WorkerStats& slot, int products, int productId) {
    const int before = slot.readyCount;
    slot.readyCount += products;
    for (int place = before + 1; place <= std::min(slot.readyCount, slot.readyStack.size()); ++place)
        slot.readyStack[place] = productId;
}

void workUnseen(Game& game, int factory, WorkerStats& slot, Seconds away, Seconds now) {
    const double perProduct = strokesPerProduct(game, factory);
    const double strokes = away * workLevel(game, factory, slot) + std::floor(slot.currentItemProgress);
    double made = std::floor(strokes / perProduct);
    slot.currentItemProgress = strokes - made * perProduct;

    const int room = tableRoom(game, factory);
    const double times =
        eotdShare(game, slot, away, workEnds(game, factory, now), strokes / perProduct / room);
    if (slot.readyCount + made >= room) {
        slot.readyCount = std::min(slot.readyCount, room);
        made = room - slot.readyCount;
        slot.isSleeping = slot.robotType == 0;
    }
    slot.stackValue += made * worth(game, factory, slot) * times;
    addToPile(slot, static_cast<int>(made), productInWork(game, factory));
}

void everybodyWorks(Game& game, int factory, Seconds away, Seconds now) {
    for (int table = 1; table <= tablesPerFactory; ++table) {
        WorkerStats& slot = game.factory[factory].workerStats[table];
        if (slot.workerType == 0 || blocked(game, factory, table)) continue;
        if (slot.stackValue <= 0) slot.stackValue = roundHalfUp(slot.readyCount * worth(game, factory, slot));
        if (!slot.isSleeping) workUnseen(game, factory, slot, away, now);
        if (bonusJobIn(game, factory)) slot.stackValue = 0;  // it is paid in bills
    }
}

/** The toy on the boss's desk has stopped while nobody looked: what lies there by then is worth as much more
    as it promised. Answers for how long everybody has worked until then. */
Seconds endProfitInTime(Game& game, int factory, Seconds now) {
    Factory& record = game.factory[factory];
    const Seconds end = record.powerUpStartTime + powerUpTime(record);
    if (rulesOf(runningIn(record)).boosts != Boost::coins || end > now || !timeKnown(game, factory)) return 0;
    const Seconds away = timeAway(game, factory, end);
    everybodyWorks(game, factory, away, end);
    payProfit(game, record);
    return away;
}

/** On screen the board sees to that, and shows it. */
void endEotdInTime(Game& game, int factory, Seconds now) {
    if (game.activeEOTDFactory != factory || factory == game.currentFactory) return;
    if (game.eotdEndTime <= 0 || game.eotdEndTime >= now) return;
    eotdTimeIsUp(game);
}

}  // namespace

void emptyTable(WorkerStats& slot) {
    slot.readyCount = 0;
    slot.stackValue = 0;
    slot.readyStack = List<int>::of(slot.readyStack.size());
}

void stampFactory(Game& game, int factory, Seconds now) {
    const auto clock = factoryClock(game, factory, now);
    if (!clock) return;
    game.factory[factory].suspendTime = *clock;
    for (WorkerStats& slot : game.factory[factory].workerStats) slot.eotdEnded.reset();
}

void settleFactory(Game& game, int factory, Seconds now) {
    if (game.factory[factory].productClicks.size() == 0) initializeEventFactoryStats(game);
    const Seconds away = timeAway(game, factory, now);
    const Seconds before = endProfitInTime(game, factory, now);
    everybodyWorks(game, factory, away - before, now);
    endEotdInTime(game, factory, now);
    if (timeKnown(game, factory)) stampFactory(game, factory, now);
}

FactoryStatistics getFactoryStatistics(Game& game, int factory, Seconds now) {
    if (factory == eventFactoryNumber && !game.eventData.eventsSupported) return {};
    if (factory != game.currentFactory) settleFactory(game, factory, now);
    if (coveredBy(game, factory) != 0) return {};
    const Factory& record = game.factory[factory];
    FactoryStatistics all;
    for (int table = 1; table <= tablesPerFactory; ++table) {
        const WorkerStats& slot = record.workerStats[table];
        if (slot.workerType == 0 || blocked(game, factory, table)) continue;
        all.products += slot.readyCount;
        all.money += std::max(0.0, slot.stackValue);
    }
    if (bonusJobIn(game, factory)) all.money = 0;
    all.money = roundHalfUp(all.money * factoryBonusMultiplier.get(record.factoryUpgradeLevel, 1));
    return all;
}

double collectFactoryEarnings(Game& game, int factory, Seconds now) {
    if (coveredBy(game, factory) != 0 || bonusJobIn(game, factory)) return 0;
    const auto [money, products] = getFactoryStatistics(game, factory, now);
    game.achievementProgress[Task::harvests] += products;
    game.achievementProgress[Task::earnings] += money;
    for (WorkerStats& slot : game.factory[factory].workerStats) emptyTable(slot);
    return money;
}
