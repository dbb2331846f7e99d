// What work is worth: how fast somebody works, how much his table holds, what his products bring, and
// how far a tap on the floor helps everybody.
#pragma once

#include "game/game.h"

/** The factory whose tables stand on the floor; in the gym the one that the player came from. */
int factoryOnFloor(const Game& game);
/** What covers a factory's floor, so that nothing can be taken from its tables: Incident::bubbleWrap,
    Incident::iceBlock, or 0. */
int coveredBy(const Game& game, int factory);

/** Products that a table of this factory holds. */
int tableRoom(const Game& game, int factory);
/** A pile of so many isn't drawn higher any more; its number stands beside it. */
constexpr int highestPile = 20;

/** Golden robots are bought for all factories, and for the event's once more in every event. */
bool goldenRobots(const Game& game, int factory);
/** What counts at work: a robot's own level doesn't. */
double workLevel(const Game& game, int factory, const WorkerStats& slot);
/** By how much a worker multiplies the value of all that he makes. The employee of the day multiplies that
    once more. */
double xpBonus(const Game& game, const WorkerStats& slot);
constexpr double eotdBonus = 10;

/** What a factory makes: its own product, or that of a bonus job. Unless told otherwise, the one on the
    floor. */
int productInWork(const Game& game, int factory);
int productInWork(const Game& game);
/** Strokes that it takes. */
double strokesPerProduct(const Game& game, int factory);
double strokesPerProduct(const Game& game);
/** Coins that it brings to somebody without experience. */
double productValue(const Game& game, int factory);
double productValue(const Game& game);

/** Strokes that a tap on the floor adds to every table. */
double tapPower(const Game& game);

/** Milliseconds */
struct WorkPace {
    double stroke;  // of the tool, to and fro
    double swipe;   // of a product onto the pile
};
WorkPace workPace(double level, double boost);

/** Progress of a table with every tenth of a second, or with a tap beside its power. */
double progressPerTick(double level, double boost);
double progressPerTap(double level, bool motivator);

/** The ball above a table: 1 is empty, 41 almost done. */
int ballFrame(double progress, double maxProgress);
constexpr int fullBall = 42;  // no room for another product
