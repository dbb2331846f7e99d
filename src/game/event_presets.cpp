/*
 * Gives the event factory one of ten economies, picked by the event's id, and clears the factory
 * again. initializeEventFactoryStats copies a row of each price table into game.eventData and the
 * factory, and derives product values and strokes from those of the ordinary factories.
 * eventStatsSetupOk links the two halves: while it is set nothing is filled again, and
 * emptyEventFactory takes it back. Presets count from 0 but lists from 1, hence the `+ 1` at the
 * lookups.
 */
#include "game/event_presets.h"

#include <algorithm>
#include <utility>

#include "game/economy.h"
#include "game/hiring_order.h"
#include "game/numbers.h"

namespace {

constexpr int presets = 10;
constexpr int presetWithoutEvent = 1;
constexpr int eventLevels = 2001;

// A row for each economy, 0 to 9; all prices are event coins.

// For the next worker, by who works there; the first one comes for nothing.
const List<List<double>> hireCosts{
    {0, 300, 800, 12000, 60000, 80000, 1.5e6, 1e7, 5e7, 1e10},
    {0, 100, 1000, 10000, 50000, 100000, 1e6, 1e7, 5e7, 1e10},
    {0, 200, 1200, 15000, 40000, 120000, 800000, 1.4e7, 2e7, 1e10},
    {0, 300, 800, 12000, 60000, 100000, 1e6, 1e7, 3e7, 1e10},
    {0, 200, 1000, 15000, 50000, 80000, 1e6, 6e6, 1.5e7, 1e10},
    {0, 100, 1200, 12000, 50000, 80000, 800000, 1e7, 1e7, 1e10},
    {0, 200, 800, 10000, 60000, 120000, 1.5e6, 1.4e7, 2e7, 1e10},
    {0, 200, 1000, 12000, 50000, 100000, 1e6, 6e6, 1e7, 1e10},
    {0, 100, 1200, 15000, 40000, 80000, 1e6, 1e7, 2e7, 1e10},
    {0, 200, 1000, 10000, 50000, 120000, 800000, 6e6, 1.5e7, 1e10},
};

// For better tables, by their level, up to 13.
const List<List<double>> nextTableCosts{
    {500, 2000, 5000, 10000, 25000, 40000, 80000, 150000, 200000, 300000, 440000, 700000, 1e6},
    {400, 1000, 6000, 8000, 20000, 30000, 100000, 160000, 220000, 320000, 380000, 750000, 1.1e6},
    {800, 1500, 7000, 12000, 15000, 50000, 60000, 140000, 180000, 300000, 400000, 650000, 900000},
    {600, 2500, 6000, 10000, 18000, 40000, 80000, 150000, 200000, 280000, 380000, 700000, 1e6},
    {500, 3000, 5000, 11000, 22000, 30000, 100000, 160000, 220000, 320000, 440000, 750000, 900000},
    {400, 1800, 4000, 9000, 26000, 50000, 80000, 140000, 200000, 280000, 400000, 700000, 1.1e6},
    {500, 2000, 3000, 10000, 24000, 40000, 80000, 150000, 180000, 300000, 380000, 650000, 900000},
    {700, 2400, 5000, 8000, 25000, 30000, 60000, 160000, 220000, 320000, 440000, 700000, 1e6},
    {600, 1800, 6000, 9000, 18000, 35000, 100000, 150000, 200000, 300000, 400000, 750000, 1e6},
    {300, 2200, 7000, 12000, 16000, 30000, 80000, 140000, 180000, 280000, 440000, 650000, 900000},
};
// Goes on after the 13 prices of a row: entry 14 is 1.5e6, and the joined list has 21 entries.
const List<double> highTableCosts{1.5e6, 2e6, 2.5e6, 3.2e6, 4e6, 5e6, 1e7, 999999999999};

// For a better worker, by his level, up to 10. People don't get further.
const List<List<double>> workerUpgradeCosts{
    {300, 1000, 10000, 50000, 100000, 500000, 1e6, 5e6, 1e7, 5e7},
    {400, 1200, 15000, 80000, 120000, 600000, 2e6, 1e7, 5e7, 1e8},
    {200, 1100, 8000, 50000, 150000, 400000, 800000, 2e6, 2e7, 8e7},
    {300, 1000, 10000, 70000, 200000, 700000, 1.5e6, 1e7, 3e7, 1.5e8},
    {400, 600, 6000, 50000, 120000, 500000, 2e6, 8e6, 2e7, 7e7},
    {200, 800, 8000, 30000, 80000, 500000, 700000, 1.5e6, 7e6, 2e7},
    {300, 2000, 10000, 60000, 90000, 500000, 800000, 2e6, 1e7, 4e7},
    {500, 900, 10000, 40000, 100000, 500000, 1e6, 4e6, 6e6, 1e7},
    {200, 1500, 8000, 80000, 120000, 500000, 1.2e6, 3e6, 1e7, 5e7},
    {600, 2000, 10000, 30000, 90000, 500000, 3e6, 5e6, 1.5e7, 4e7},
};
// Goes on after the ten prices of a row, up to 21 entries as well.
const List<double> neverUpgraded{999999999, 999999999, 99999999, 99999999, 99999999, 99999999,
                                 99999999,  99999999,  99999999, 99999999, 999999999};

// For the next robot, by those that work there.
const List<List<double>> robotCosts{
    {100000, 1e6, 5e6, 1e7, 5e7, 1e8, 5e8, 1e9, 3e9, 1e11, 1e12},
    {200000, 2e6, 1e7, 2e7, 1e8, 2e8, 1e9, 2e9, 6e9, 2e11, 2e12},
    {300000, 1.5e6, 8e6, 1.2e7, 6e7, 1.2e8, 6e8, 1.2e9, 4e9, 1.2e11, 1.2e12},
    {100000, 800000, 4e6, 8e6, 4e7, 8e7, 4e8, 8e8, 2e9, 8e10, 8e11},
    {200000, 1.5e6, 7e6, 1.4e7, 6e7, 1.2e8, 6e8, 1.1e9, 3.2e9, 1.2e11, 1.2e12},
    {300000, 1e6, 4e6, 8e6, 4e7, 8e7, 4e8, 8e8, 2e9, 8e10, 8e11},
    {50000, 500000, 1e6, 5e7, 1e8, 3e8, 8e8, 3e9, 5e9, 3e11, 5e12},
    {400000, 1e6, 5e6, 2e7, 5e7, 1.5e8, 5e8, 2e9, 3e9, 1e11, 1e12},
    {300000, 2e6, 4e6, 1.5e7, 4e7, 2e8, 4e8, 2e9, 3e9, 1e11, 1e12},
    {200000, 1e6, 5e6, 2e7, 1e8, 2e8, 1e9, 2e9, 6e9, 2e11, 2e12},
};

// Strokes for one product: the toy workshop's, times a factor of the level and of the economy.
const List<double> clickAdjustments{-0.2, 0.1, -0.1, 0.05, 0, 0.25, -0.15, 0.15, 0.2, -0.05};
// Up to this level the strokes stay as productClicks() has them, whatever the economy.
constexpr int sameClicksUntil = 20;
// Bands must go upwards, and the last has to reach eventLevels: clickFactor uses the band it finds
// without asking whether there was one.
constexpr struct {
    int toLevel;
    double factor;
} clickBands[] = {{60, 1},  {100, 1.3}, {200, 1.6}, {300, 1.8},      {400, 2.2},
                  {500, 3}, {600, 4},   {700, 5},   {eventLevels, 6}};

// `first` comes by value, so the tables themselves stay as they are.
List<double> joined(List<double> first, const List<double>& then) {
    for (const double value : then) first.add(value);
    return first;
}

// Needs a list with at least 2001 entries.
List<double> firstLevels(const List<double>& all) {
    List<double> levels;
    for (int level = 1; level <= eventLevels; ++level) levels.add(all[level]);
    return levels;
}

double clickFactor(int level) {
    return std::ranges::find_if(clickBands, [level](const auto& band) { return level <= band.toLevel; })
        ->factor;
}

List<double> clicksOf(int preset) {
    List<double> clicks = firstLevels(productClicks());
    const double adjustment = clickAdjustments[preset + 1];
    // The adjustment is added to the factor, so it weighs less at high levels: preset 0 turns 1
    // into 0.8 at level 30, but 6 into 5.8 at level 800. Preset 1 at level 70 has 1.3 + 0.1 = 1.4,
    // which makes 70 strokes out of 50.
    for (int level = sameClicksUntil + 1; level <= eventLevels; ++level)
        clicks[level] = roundHalfUp((clickFactor(level) + adjustment) * clicks[level]);
    return clicks;
}

// offerAgain needs the workerType, so it has to run before the slot is blanked.
void dismiss(Game& game, WorkerStats& slot) {
    offerAgain(game, slot.workerType);
    slot = {};
}

}  // namespace

int eventPresetNumber(int eventId) {
    // 37 gives 7, 40 gives 0, and -13 gives 3, since % keeps the sign. Taking abs() after the
    // remainder also works for the smallest int, which has no positive counterpart.
    return eventId == 0 ? presetWithoutEvent : std::abs(eventId % presets);
}

void initializeEventFactoryStats(Game& game) {
    EventData& event = game.eventData;
    // A second call changes nothing, so another localEventId takes effect only once the flag was
    // cleared.
    if (event.eventStatsSetupOk) return;
    const int preset = eventPresetNumber(event.localEventId);
    const int row = preset + 1;
    event.presetNumber = preset;
    event.nextTableCost = joined(nextTableCosts[row], highTableCosts);
    event.workerUpgradeCost = joined(workerUpgradeCosts[row], neverUpgraded);
    event.robotCost = robotCosts[row];
    Factory& factory = game.factory[eventFactoryNumber];
    // Values are borrowed from an ordinary factory; the remainder plus 1 keeps its number between
    // 1 and factoriesPerRound.
    factory.productValues = firstLevels(productValues(preset % factoriesPerRound + 1));
    factory.productClicks = clicksOf(preset);
    factory.hireCosts = hireCosts[row];
    event.eventStatsSetupOk = true;
}

void emptyEventFactory(Game& game) {
    game.eventAdDay = Day();
    game.eventAdsLeftToday = eventAdsAvailablePerDay;
    game.money2 = 0;

    EventData& event = game.eventData;
    event.eventRobotShopAvailable = false;
    event.eventGoldenRobotMultiplier = 1;
    event.presetNumber = presetWithoutEvent;
    event.eventStatsSetupOk = false;
    event.doubledProfits = false;
    event.nextTableCost = event.workerUpgradeCost = event.robotCost = {};

    Factory& factory = game.factory[eventFactoryNumber];
    // Blanked first, because the fresh factory below takes these slots over. The loop meets
    // unoccupied slots too, so offerAgain has to cope with their workerType.
    for (WorkerStats& slot : factory.workerStats) dismiss(game, slot);
    // Whatever isn't named here or copied below goes back to its default, among it the product
    // values, strokes and hire costs that initializeEventFactoryStats fills in. A new field of
    // Factory that must survive has to be added to the copies.
    Factory fresh{.opened = factory.opened, .workerStats = factory.workerStats};
    fresh.startedPowerUp = factory.startedPowerUp;
    fresh.powerUpStartTime = factory.powerUpStartTime;
    fresh.powerUpDoubler = factory.powerUpDoubler;
    fresh.powerUpAdditions = factory.powerUpAdditions;
    fresh.powerUpFree = factory.powerUpFree;
    fresh.powerUpLevel = factory.powerUpLevel;
    fresh.levelMoneyRequirement = factory.levelMoneyRequirement;
    factory = fresh;
}

void resetEventStats(Game& game) {
    // Comes first, so that offerAgain has run for the dismissed workers before the order is
    // shuffled.
    emptyEventFactory(game);
    reshuffleEventWorkerOrder(game);
}
