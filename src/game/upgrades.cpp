/*
 * Carries out purchases in the shop and two changes that follow from them, a factory opening and a
 * worker resigning. A purchase is compared with the row the player tapped, then paid, and only
 * then applied to the game. Some upgrades raise a level or set a flag right here, others are
 * handed on to helpers. All state lives in Game; the event keeps its own robot shop and golden
 * multiplier, so several paths first ask whether it is on.
 */
#include "game/upgrades.h"

#include "game/countdowns.h"
#include "game/economy.h"
#include "game/employee_of_the_day.h"
#include "game/goods.h"
#include "game/offers.h"
#include "game/owned.h"
#include "game/standing.h"
#include "game/work.h"

namespace {

constexpr int golden = 2;

// The same upgrade is bought twice on one site: the first purchase starts the countdown, a second
// one while it runs ends it and opens the factory at once. With two factories open, the first sets
// buildFactoryId to 3. Once the round has all its factories, the robot shop is sold instead.
void buildNextFactory(Game& game, Seconds now) {
    if (inEvent(game)) {
        game.eventData.eventRobotShopAvailable = true;
    } else if (factoriesOpen(game) >= factoriesPerRound) {
        game.robotShopAvailable = true;
    } else if (game.buildFactoryId != 0) {
        endPeriod(game, Countdown::nextFactory);
        openNextFactory(game);
    } else {
        game.buildFactoryId = factoriesOpen(game) + 1;
        startPeriod(game, Countdown::nextFactory, now);
    }
}

// Raises the multiplier that goldenRobots reads, then lifts the robots already at work to the top
// level. People keep their level, since their robotType is 0.
void gildRobots(Game& game) {
    const bool event = inEvent(game);
    (event ? game.eventData.eventGoldenRobotMultiplier : game.goldenRobotMultiplier) = golden;
    // In the event the range is just its own factory, so the ordinary ones stay untouched; outside
    // it, the event's factory is left out.
    const int first = event ? eventFactoryNumber : 1;
    const int last = event ? eventFactoryNumber : factoriesOpen(game);
    for (int i = first; i <= last; ++i)
        for (WorkerStats& worker : game.factory[i].workerStats)
            if (worker.robotType != 0) worker.level = mostRobotLevel;
}

void apply(Game& game, Upgrade upgrade, Seconds now) {
    Factory& here = game.factory[game.currentFactory];
    switch (upgrade) {
        case Upgrade::profits:
            ++here.factoryUpgradeLevel;
            return;
        case Upgrade::taps:
            ++here.bossLevel;
            return;
        case Upgrade::nextFactory:
            return buildNextFactory(game, now);
        case Upgrade::goldenRobots:
            return gildRobots(game);
        case Upgrade::tools:
        case Upgrade::betterTools:
            return gainTools(game);
        case Upgrade::autoClicker:
        case Upgrade::fasterClicker:
            // The running offer sold this very clicker, so it ends with the purchase.
            if (game.iapData.currentOfferType == clickerOffer) endOffer(game, now);
            return gainAutoClicker(game);
        case Upgrade::luckyLeaf:
            game.luckyLeafOwned = true;
            return;
        case Upgrade::cloneMachine:
            game.cloneMachineOwned = true;
            return;
        case Upgrade::megaphone:
            game.megaphoneOwned = true;
            return;
        case Upgrade::strongTables:
        case Upgrade::strongerTables:
            ++game.spaceMultiplier;
            return;
        case Upgrade::nextLevels:
        case Upgrade::motivator:
        case Upgrade::bossRage:
        case Upgrade::coinRain:
        case Upgrade::permanent:
            return;
    }
}

}  // namespace

bool buyUpgrade(Game& game, Upgrade upgrade, const ShopRow& tapped, Seconds now) {
    const ShopRow row = shopRow(game, upgrade, now);
    // The order matters: a row that has changed stops the test before pay is called, so nothing is
    // charged.
    if (!row.sellsSameAs(tapped) || !pay(game, row.price)) return false;
    apply(game, upgrade, now);
    return true;
}

void openNextFactory(Game& game) {
    const int last = factoriesOpen(game);
    // Keeps last + 1 within the round's factories.
    if (last >= factoriesPerRound) return;
    Factory& opened = game.factory[last + 1];
    opened.opened = true;
    opened.factoryLevel = 1;
}

int resignOverClones(Game& game, int table) {
    const int here = game.currentFactory;
    Incident& incident = game.incidents[Incident::resignation];
    int factories = 0;
    for (int i = 1; i <= factoriesOpen(game); ++i) factories += fullyStaffed(game.factory[i]);
    // An incident with an active factory blocks the next one, so only one resignation is open at a
    // time.
    if (factories < factoriesPerRound || here == eventFactoryNumber || coveredBy(game, here) != 0 ||
        incident.activeFactory != 0)
        return 0;

    // Steps to the next table and wraps round: after the last one, the remainder 0 plus 1 gives
    // table 1.
    if (table == eotdSlot(game, here)) table = table % tablesPerFactory + 1;
    WorkerStats& slot = game.factory[here].workerStats[table];
    incident.activeFactory = here;
    incident.incidentStatus = List<int>::of(tablesPerFactory);
    // One number tells both who left and of what kind: a person of type 3 is stored as 3, a robot
    // of type 3 as resignedRobot + 3. It must be read before the slot is emptied below.
    incident.incidentStatus[table] =
        slot.robotType != 0 ? Incident::resignedRobot + slot.robotType : slot.workerType;
    slot = {.cloneId = slot.cloneId};  // the next clone costs no less
    return table;
}
