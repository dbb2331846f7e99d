/*
 * Works out the figures behind production from the state in Game, without changing it. A worker's
 * level comes from workLevel and goes, with a boost, into the pace of his tools and the progress
 * of his table, so that what is seen and what is made rest on the same numbers. Functions without
 * a factory argument use the one on the floor, which in the gym is the one visited before.
 */
#include "game/work.h"

#include <algorithm>

#include "game/boosts.h"
#include "game/discoveries.h"
#include "game/economy.h"
#include "game/numbers.h"
#include "game/orders.h"

namespace {

constexpr double robotLevel = 20;
constexpr double goldenRobotLevel = 40;

// The experience of people and robots
constexpr double robotBonus = 5;
constexpr double robotMedalBonus = 1;
constexpr double awardBonus = 0.5;
constexpr double medalBonus = 0.5;

constexpr double slowestStroke = 1000;
constexpr double fastestStroke = 80;  // of a person
constexpr double robotStroke = 70;
constexpr double goldenRobotStroke = 35;
constexpr double bestPerson = 10;

constexpr int ballFrames = 41;

}  // namespace

int factoryOnFloor(const Game& game) {
    return game.currentFactory == gymNumber ? game.lastFactoryBeforeGym.value_or(1) : game.currentFactory;
}

int coveredBy(const Game& game, int factory) {
    // When both cover the same factory, the bubble wrap is answered.
    for (const int kind : {Incident::bubbleWrap, Incident::iceBlock})
        if (game.incidents[kind].activeFactory == factory) return kind;
    return 0;
}

int tableRoom(const Game& game, int factory) {
    // The clamp keeps the index inside the capacity table, even for a level of 0.
    const int level = std::clamp(game.factory[factory].tableLevel, 1, maxTableLevel);
    return static_cast<int>(tableCapacity[level] * game.spaceMultiplier);
}

bool goldenRobots(const Game& game, int factory) {
    const int multiplier = factory == eventFactoryNumber ? game.eventData.eventGoldenRobotMultiplier
                                                         : game.goldenRobotMultiplier;
    return multiplier > 1;
}

double workLevel(const Game& game, int factory, const WorkerStats& slot) {
    if (slot.robotType == 0) return slot.level;
    return goldenRobots(game, factory) ? goldenRobotLevel : robotLevel;
}

// For example, a robot with upgrade level 3 and a medal has 5 + 3 + 1 = 9. A person with two
// awards, 50 percent from workouts and a medal has 1 + 1 + 0.5 + 0.5 = 3. An empty slot gives 1,
// which leaves a product unchanged.
double xpBonus(const Game& game, const WorkerStats& slot) {
    if (slot.robotType != 0) return robotBonus + slot.robotUpgradeLevel + (slot.medal ? robotMedalBonus : 0);
    if (slot.workerType == 0) return 1;
    return 1 + awardBonus * game.workersAwarded.get(slot.workerType) +
           game.gymData.workerWorkoutBonus.get(slot.workerType) / 100 + (slot.medal ? medalBonus : 0);
}

int productInWork(const Game& game, int factory) {
    return bonusJobIn(game, factory) ? game.bonusJobId : game.factory[factory].currentProductId;
}

int productInWork(const Game& game) {
    return productInWork(game, factoryOnFloor(game));
}

double strokesPerProduct(const Game& game, int factory) {
    const Factory& record = game.factory[factory];
    // A bonus job is looked up by its product, ordinary work by the factory's level; a missing
    // entry counts as one stroke.
    return record.productClicks.get(bonusJobIn(game, factory) ? game.bonusJobId : record.factoryLevel, 1);
}

double strokesPerProduct(const Game& game) {
    return strokesPerProduct(game, factoryOnFloor(game));
}

double productValue(const Game& game, int factory) {
    const Factory& record = game.factory[factory];
    return record.productValues.get(record.factoryLevel, 1);
}

double productValue(const Game& game) {
    return productValue(game, factoryOnFloor(game));
}

double tapPower(const Game& game) {
    // The boss and the collection are added first, so the boost multiplies both.
    const double base = clickPowerMultiplier.get(game.factory[factoryOnFloor(game)].bossLevel, 1) +
                        collectionTapBonus(game.collectionPoints);
    return base * boostHere(game, Boost::taps);
}

WorkPace workPace(double level, double boost) {
    // Level 5 with boost 2 takes 1000 / 5 / 2 = 100 ms, and nobody goes below 80.
    double stroke = std::max(fastestStroke, slowestStroke / level / boost);
    // Above level 10 it must be a robot, whose stroke is fixed whatever the boost. The exact
    // comparison works because workLevel hands out the constant itself.
    if (level > bestPerson) stroke = level == goldenRobotLevel ? goldenRobotStroke : robotStroke;

    // The slower the stroke, the smaller the part of it that a swipe takes.
    constexpr struct { double below, share; } bands[] = {{100, 1}, {300, 0.8}, {400, 0.7}, {600, 0.5}};
    double share = 0.3;
    // The bands must rise, as the first that fits wins: a stroke of 250 ms falls below 300, so the
    // swipe takes 0.8 of it, 200 ms. From 600 on it stays at 0.3.
    for (const auto& band : bands) {
        if (stroke >= band.below) continue;
        share = band.share;
        break;
    }
    return {stroke, stroke * share};
}

double progressPerTick(double level, double boost) {
    return level / 10 * boost;
}

double progressPerTap(double level, bool motivator) {
    return motivator ? level : level / 10;
}

int ballFrame(double progress, double maxProgress) {
    // 20 of 40 gives 20.5, which rounds up to frame 21. The clamp ends at 41, so the full ball is
    // left to the caller; maxProgress must be above zero.
    return std::clamp(static_cast<int>(roundHalfUp(ballFrames * progress / maxProgress)), 1, ballFrames);
}
