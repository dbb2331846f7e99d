/*
 * Makes up a job from what one factory's people can do: it draws the factory, adds up the levels
 * of those employed there, finds the row of the table for that sum, and draws product and number
 * from it. The job is four fields of the game, filled together by the offer and emptied together
 * at the end. Paying needs a job that is there, since it looks up the factory by its number and
 * place 0 throws.
 */
#include "game/job_offer.h"

#include <iterator>

#include "game/numbers.h"
#include "game/orders.h"
#include "game/standing.h"
#include "game/work.h"

namespace {

struct Amount {
    int from, to;
};

/** What may be asked of people whose levels add up to less than `below`. */
struct Order {
    // Rows are tried from the top, so the bounds must rise. The 0 in the last row stops the search
    // and takes everybody from 90 on.
    int below;
    int firstProduct, lastProduct;
    // A 99 lies beyond the last product of its row, so `hard` stays unread there.
    int hardFrom;  // products from here on take longer: fewer are asked for
    int dozen;     // the number is a multiple of this
    Amount easy, hard;
};

// clang-format off
constexpr Order orders[] {
    { 6, 2,  2, 99,   2, { 5, 10}, {}},
    {10, 1,  4, 99,  10, {10, 20}, {}},
    {20, 1,  5, 99,  10, {15, 25}, {}},
    {30, 1,  6, 99,  10, {30, 60}, {}},
    {40, 1,  7, 99,  10, {60, 80}, {}},
    {50, 1,  9,  5, 100, {10, 15}, { 3, 10}},
    {60, 1, 10,  5, 100, {20, 30}, { 4, 12}},
    {70, 1, 13,  7, 100, {25, 35}, { 5, 15}},
    {80, 1, 14,  8, 100, {30, 40}, { 6, 16}},
    {90, 1, 14,  8, 100, {30, 45}, { 9, 18}},
    { 0, 1, 14,  8, 100, {30, 50}, {10, 20}}};
// clang-format on

int drawFactory(const Game& game) {
    constexpr int enoughToChoose = 3;
    int factory = 0;
    // With fewer than three factories open the first draw counts, covered or not. Otherwise it
    // draws until one is uncovered, so one of them must be.
    do {
        factory = randomBetween(1, factoriesOpen(game));
    } while (factoriesOpen(game) >= enoughToChoose && coveredBy(game, factory) != 0);
    return factory;
}

int staffLevel(const Factory& factory) {
    int sum = 0;
    for (const WorkerStats& slot : factory.workerStats) sum += employed(slot) ? slot.level : 0;
    return sum;
}

}  // namespace

void offerBonusJob(Game& game) {
    // A status without a product or without anything left to make is no job, and gets replaced.
    const bool valid = game.bonusJobId != 0 && game.bonusJobProductsLeft > 0;
    if (game.bonusJobAvailableStatus != JobStatus::none && valid) return;

    game.bonusJobFactory = drawFactory(game);
    const int staff = staffLevel(game.factory[game.bonusJobFactory]);
    const Order* order = std::begin(orders);
    while (order->below != 0 && staff >= order->below) ++order;
    // Levels of 55 lead to the row below 60. Product 3 is easy there: 20 to 30 times 100 pieces.
    // Product 7 is hard: 4 to 12 times 100.
    game.bonusJobId = randomBetween(order->firstProduct, order->lastProduct);
    const Amount& amount = game.bonusJobId < order->hardFrom ? order->easy : order->hard;
    game.bonusJobProductsLeft = order->dozen * randomBetween(amount.from, amount.to);
    game.bonusJobAvailableStatus = JobStatus::offered;
}

void payBonusJob(Game& game) {
    Factory& factory = game.factory[game.bonusJobFactory];
    factory.currentProductId = productAtLevel(factory.factoryLevel);
    game.bills += bonusJobBills;
    ++game.achievementProgress[Task::bonusJobs];
    clearBonusJob(game);
}

void clearBonusJob(Game& game) {
    game.bonusJobId = 0;
    game.bonusJobFactory = 0;
    game.bonusJobProductsLeft = 0;
    game.bonusJobAvailableStatus = JobStatus::none;
}
