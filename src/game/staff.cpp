/*
 * Sells improvements for the workers and tables of one factory and hands out medals. A worker
 * climbs a single ladder: levels first, then the change into a robot, then robot upgrades once a
 * trophy is won. Questions such as nextStep and allRobotsOffer only read the game, while each
 * purchase asks them again, pays through payHere and changes the worker or table only after the
 * payment succeeded. An event that has ended blocks paying altogether.
 */
#include "game/staff.h"

#include <algorithm>

#include "game/economy.h"
#include "game/employee_of_the_day.h"
#include "game/owned.h"
#include "game/prices.h"
#include "game/purse.h"
#include "game/standing.h"
#include "game/work.h"

namespace {

Factory& here(Game& game) {
    return game.factory[factoryOnFloor(game)];
}

const Factory& here(const Game& game) {
    return game.factory[factoryOnFloor(game)];
}

bool hasTrophy(const Game& game) {
    return trophiesWon(game) > 0;
}

bool payHere(Game& game, double price) {
    return !eventOver(game) && pay(game, {price, coinsOf(game)});
}

// The title is ended first, while the worker still holds it. The level is worked out last, because
// workLevel gets the worker as he now is, with his robot type set and no upgrades. The robots are
// counted after the change, so that this one is among them.
void becomeRobot(Game& game, WorkerStats& worker) {
    if (worker.isEOTD) endEotd(game);
    worker.cloneId = 0;
    worker.medal = worker.isSleeping = false;
    worker.robotUpgradeLevel = 0;
    worker.robotType = game.currentFactorySet[game.currentFactory];
    worker.level = static_cast<int>(workLevel(game, game.currentFactory, worker));
    game.achievementProgress[Task::robots] = robotsOwned(game);
}

}  // namespace

bool robotShopOpen(const Game& game) {
    return inEvent(game) ? game.eventData.eventRobotShopAvailable : game.robotShopAvailable;
}

// An empty table and a finished ladder both answer `none` with price 0. A person below
// mostPersonLevel is offered a level even when the robot shop is open, so nobody skips training by
// paying.
NextStep nextStep(const Game& game, int slot) {
    const WorkerStats& worker = here(game).workerStats[slot];
    if (!employed(worker)) return {};
    if (worker.robotType != 0) {
        if (!hasTrophy(game) || worker.robotUpgradeLevel >= mostRobotUpgrades) return {};
        return {NextStep::robotUpgrade, robotUpgradePrice(game, worker.robotUpgradeLevel)};
    }
    if (worker.level < mostPersonLevel) return {NextStep::level, workerUpgradePrice(game, worker.level)};
    if (!robotShopOpen(game)) return {};
    return {NextStep::robot, robotPrice(game)};
}

bool canPay(const Game& game, double price) {
    return !eventOver(game) && affords(game, {price, coinsOf(game)});
}

bool takeNextStep(Game& game, int slot) {
    // The step is fixed before paying and its price is the one charged. The three cases exclude
    // one another because `step` is a copy: somebody who has just become a robot doesn't get an
    // upgrade as well.
    const NextStep step = nextStep(game, slot);
    if (step.kind == NextStep::none || !payHere(game, step.price)) return false;
    WorkerStats& worker = here(game).workerStats[slot];
    if (step.kind == NextStep::level) ++worker.level;
    if (step.kind == NextStep::robot) becomeRobot(game, worker);
    if (step.kind == NextStep::robotUpgrade) ++worker.robotUpgradeLevel;
    return true;
}

bool canUpgradeTable(const Game& game) {
    return here(game).tableLevel < maxTableLevel && canPay(game, tablePrice(game));
}

bool upgradeTable(Game& game) {
    if (!canUpgradeTable(game) || !payHere(game, tablePrice(game))) return false;
    ++here(game).tableLevel;
    return true;
}

RobotsOffer allRobotsOffer(const Game& game) {
    const auto& workers = here(game).workerStats;
    const auto isRobot = [](const WorkerStats& worker) { return employed(worker) && worker.robotType != 0; };
    // One person or empty table closes the offer. The price is still summed then, so callers must
    // look at `open` before they use it.
    RobotsOffer offer{.open = hasTrophy(game) && std::ranges::all_of(workers, isRobot)};
    for (const WorkerStats& worker : workers)
        if (worker.robotUpgradeLevel < mostRobotUpgrades)
            offer.price += robotUpgradePrice(game, worker.robotUpgradeLevel);
    return offer;
}

List<int> upgradeAllRobots(Game& game) {
    const RobotsOffer offer = allRobotsOffer(game);
    List<int> better;
    if (!offer.open || !payHere(game, offer.price)) return better;
    // The sum was paid as a whole, so this loop must skip exactly those robots that allRobotsOffer
    // left out of the price. A robot at 295 costs nothing there and isn't listed here.
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        WorkerStats& worker = here(game).workerStats[slot];
        if (worker.robotUpgradeLevel >= mostRobotUpgrades) continue;
        ++worker.robotUpgradeLevel;
        better.add(slot);
    }
    return better;
}

bool mayGetMedal(const Game& game, int slot) {
    const WorkerStats& worker = here(game).workerStats[slot];
    return employed(worker) && !worker.medal;
}

bool medalWanted(const Game& game) {
    // Without a medal to give, the loop ends before it looks at any table.
    for (int slot = 1; game.medalAvailable && slot <= tablesPerFactory; ++slot)
        if (mayGetMedal(game, slot)) return true;
    return false;
}

bool awardMedal(Game& game, int slot) {
    if (!game.medalAvailable || !mayGetMedal(game, slot)) return false;
    WorkerStats& worker = here(game).workerStats[slot];
    // A medal takes a person straight to the top level, which makes the robot his next step. A
    // robot gets the medal but keeps its level.
    if (worker.robotType == 0) worker.level = mostPersonLevel;
    worker.medal = true;
    game.medalAvailable = false;
    ++game.medalsAwarded;
    return true;
}
