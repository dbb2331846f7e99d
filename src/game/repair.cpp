/*
 * Brings a game that was just read back into agreement with itself, in one pass over the same Game
 * object. repairGame runs the steps, and their order counts: factories are opened before the seats
 * in them are checked, and seats are settled before the ice that lies on them. Counts that can be
 * derived, such as the robots owned, are worked out anew instead of being believed.
 */
#include "game/repair.h"

#include <algorithm>
#include <cmath>

#include "game/blockers.h"
#include "game/calendar.h"
#include "game/countdowns.h"
#include "game/daily.h"
#include "game/economy.h"
#include "game/employee_of_the_day.h"
#include "game/goods.h"
#include "game/hiring_order.h"
#include "game/new_game.h"
#include "game/owned.h"
#include "game/standing.h"

namespace {

constexpr int missingSet = 6;  // there are sets 1 to 5 and 7 to 14

// Maps 6 to 5 and leaves every other number alone, 0 included, so an empty robot type stays empty.
int existingSet(int set) {
    return set == missingSet ? missingSet - 1 : set;
}

/** Factories open one after another. */
void repairOpenFactories(Game& game) {
    openFactories(game, factoriesOpen(game));
    if (game.factory.has(eventFactoryNumber) && game.eventData.eventActive)
        game.factory[eventFactoryNumber].opened = true;

    for (int& set : game.currentFactorySet) set = existingSet(set);
    // has() is asked before the factory is looked up, since the saved number may name none. The
    // gym, a missing factory and a closed one all lead back to factory 1.
    if (game.currentFactory == gymNumber || !game.factory.has(game.currentFactory) ||
        !game.factory[game.currentFactory].opened)
        game.currentFactory = 1;
}

// The type is cleared first, because it then serves as an index into workersDiscovered. A seat in
// a closed factory loses its worker whatever the type was.
void repairSlot(Game& game, const Factory& factory, bool goldenRobots, WorkerStats& slot) {
    if (!factory.opened || slot.workerType < 1 || slot.workerType > numberOfWorkerTypes) slot.workerType = 0;
    if (employed(slot)) game.workersDiscovered[slot.workerType] = true;

    slot.robotType = existingSet(slot.robotType);
    if (slot.robotType != 0) {
        slot.isSleeping = false;
        if (goldenRobots) slot.level = mostRobotLevel;
    } else {
        slot.level = std::min(slot.level, mostPersonLevel);
    }
}

// Looks at factories 1 to factoriesPerRound only and stops at the first worker it finds.
bool nobodyWorks(const Game& game) {
    for (int i = 1; i <= factoriesPerRound; i++)
        for (const WorkerStats& slot : game.factory[i].workerStats)
            if (employed(slot)) return false;
    return true;
}

// The event factory has a golden multiplier of its own; 2 means golden in either. Robots are
// counted last, when repairSlot has emptied the seats that don't hold.
void repairWorkers(Game& game, int factories) {
    for (int i = 1; i <= factories; i++) {
        bool golden = (i == eventFactoryNumber ? game.eventData.eventGoldenRobotMultiplier
                                               : game.goldenRobotMultiplier) == 2;
        for (WorkerStats& slot : game.factory[i].workerStats) repairSlot(game, game.factory[i], golden, slot);
    }
    if (nobodyWorks(game)) seatFirstWorker(game);
    game.achievementProgress[Task::robots] = robotsOwned(game);
}

/** The first players of sets 12 and 13 meet them in the next factories of the running round. */
void bringInNewSets(Game& game) {
    // With three factories open, set 12 goes to the fourth and set 13 to the fifth. A set that the
    // round already has isn't placed twice, but its place is still passed over. When all factories
    // are open nothing is placed, and the flag stays for a later round.
    int next = factoriesOpen(game) + 1;
    if (!game.forceNewFactoryNext3 || trophiesWon(game) <= 1) return;
    for (int set : {12, 13}) {
        if (next > factoriesPerRound) return;
        if (!game.currentFactorySet.find(set)) {
            game.currentFactorySet[next] = set;
            game.forceNewFactoryNext3 = false;
        }
        next++;
    }
}

void repairTasks(Game& game) {
    // Trophies are whole and at most numberOfTrophies, so 2.7 becomes 2. No task can have more
    // rewards collected than it has targets.
    double& count = game.achievementProgress[Task::trophies];
    count = std::floor(std::min<double>(count, numberOfTrophies));
    for (int i = 1; i <= achievementTargets.size(); i++)
        game.achievementRewardsCollected[i] =
            std::min(game.achievementRewardsCollected[i], achievementTargets[i].size());
    if (count > 0 && game.shopTutorialNumber == 0) game.shopTutorialNumber = 2;
}

/** Ice can be broken only where somebody sits, and no factory is packed and frozen at once. */
void repairIncidents(Game& game) {
    Incident& ice = game.incidents[Incident::iceBlock];
    // Has to come before the comparison: with neither incident active both factories are 0 and
    // would seem to be the same. When they really meet, the ice gives way and the wrapping stays.
    if (ice.activeFactory == 0) return;
    if (ice.activeFactory == game.incidents[Incident::bubbleWrap].activeFactory)
        return endIncident(game, Incident::iceBlock);
    for (int slot = 1; slot <= tablesPerFactory; slot++)
        if (!employed(game.factory[ice.activeFactory].workerStats[slot])) ice.incidentStatus[slot] = 0;
}

/** Somebody who never was can't have left. */
void repairResignation(Game& game) {
    Incident& resignation = game.incidents[Incident::resignation];
    // Asked before and after the cleaning, so that the incident is ended only if its last entry
    // was removed here. Numbers above resignedRobot are kept.
    const bool somebodyLeft = anyLeft(resignation);
    for (int& who : resignation.incidentStatus)
        if (who > numberOfWorkerTypes && who <= Incident::resignedRobot) who = 0;
    if (somebodyLeft && !anyLeft(resignation)) endIncident(game, Incident::resignation);
}

void repairEventAndGym(Game& game) {
    EventData& event = game.eventData;
    // An event whose reward was collected is over for this phone and must not be taken up again.
    if (event.lastCollectedEventId == event.localEventId) event.localEventId = 0;
    event.eventState = EventState::unknown;  // until the server has told the time
    int& middle = game.gymData.treadmillLevel[5];
    if (middle == 0) middle = GymData().treadmillLevel[5];  // was always there, and has the speed of all
}

}  // namespace

void repairGame(Game& game, Seconds now, int factories) {
    repairOpenFactories(game);
    repairTasks(game);
    mendWorkerOrder(game);
    repairWorkers(game, factories);
    bringInNewSets(game);
    repairIncidents(game);
    allowForWrongClock(game, now);
    repairEotd(game);
    // A save without a suspend time counts as suspended just now, so no time has passed for it.
    beginDay(game, game.lastSuspendTime.value_or(now), now);
    repairEventAndGym(game);
    repairResignation(game);
    adoptPendingConsume(game);

    // A bonus job needs both its number and its factory; with either missing it can't be offered.
    if (game.bonusJobId == 0 || game.bonusJobFactory == 0) game.bonusJobAvailableStatus = 0;
    if (game.personalizedAds != 1 || game.amazonBuild)
        game.personalizedAds = adPersonalisation(utcOffset(now), game.amazonBuild);
}
