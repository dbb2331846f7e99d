/*
 * Hands out the contents of presents and works out what the collection shows and gives.
 * unpackProducts marks things in game.productsDiscovered, which unknownProducts and
 * anythingFoundOn read, and raises collectionPoints, the measure that collectionTapBonus and
 * collectionGoal work with. Lists count from 1.
 */
#include "game/discoveries.h"

#include <algorithm>

#include "game/numbers.h"
#include "game/work.h"

namespace {

constexpr int pointsPerBonus = 100;
// Things that were drawn early are found early: each group is shuffled by itself.
constexpr int groupSize = 44;

/** Those that are still to be found, in the order in which they come. */
List<int> unknownProducts(const Game& game) {
    // A Fisher-Yates shuffle inside 1 to 44, 45 to 88 and so on. Groups are filled without a look
    // at the end, so numberOfProducts must be a multiple of groupSize.
    List<int> found;
    for (int first = 1; first <= numberOfProducts; first += groupSize) {
        List<int> group;
        for (int id = first; id < first + groupSize; ++id) group.add(id);
        for (int i = groupSize; i > 1; --i) std::swap(group[i], group[randomBetween(1, i)]);
        for (const int id : group)
            if (!game.productsDiscovered[id]) found.add(id);
    }
    return found;
}

}  // namespace

// Swaps places 1 and 5, so it is its own inverse.
int workerAt(int place) {
    return place == 1 ? beginner : place == beginner ? 1 : place;
}

int workersMet(const Game& game) {
    return static_cast<int>(std::ranges::count(game.workersDiscovered, true));
}

double experiencePercent(const Game& game, int workerType) {
    WorkerStats person;
    person.workerType = workerType;
    return roundHalfUp(100 * xpBonus(game, person));
}

int collectionTapBonus(int points) {
    return points / pointsPerBonus;
}

int collectionGoal(int points) {
    // 439 points give 440, 440 give 500, 500 give 600; at 10000 the goal stays 10000.
    if (points < numberOfProducts) return numberOfProducts;
    return std::min((points / pointsPerBonus + 1) * pointsPerBonus, mostCollectionPoints);
}

bool anythingFoundOn(const Game& game, int page) {
    for (int place = 1; place <= productsPerPage; ++place)
        if (game.productsDiscovered[(page - 1) * productsPerPage + place]) return true;
    return false;
}

List<int> unpackProducts(Game& game, int count) {
    // Taken once, before the marking starts. With 3 unknown and a count of 5, the last two are
    // drawn from all ids and may repeat.
    const List<int> unknown = unknownProducts(game);
    List<int> things;
    for (int i = 1; i <= count; ++i) {
        const int id = unknown.has(i) ? unknown[i] : randomBetween(1, numberOfProducts);
        game.productsDiscovered[id] = true;
        things.add(id);
    }
    game.collectionPoints = std::min(game.collectionPoints + count, mostCollectionPoints);
    return things;
}
