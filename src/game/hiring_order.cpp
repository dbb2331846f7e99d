#include "game/hiring_order.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "game/discoveries.h"
#include "game/events.h"
#include "game/numbers.h"
#include "game/standing.h"

namespace {

constexpr int firstPlace = 5;  // who stands there begins the round

// Types that come late while the player has met few: the first places in the order go to the others.
struct Newcomers {
    int discovered;  // below this many
    int window;      // only the first types are shuffled among themselves
};
constexpr Newcomers newcomers[] = {{100, 120}, {120, 140}};
constexpr int lateMixFrom = 131;  // from here on everybody may still swap with anybody

constexpr int rareType = 120;  // keeps his own place until this many are discovered
constexpr int rareTypeUntil = 115;

// Who asks for work in an event stands from here on.
constexpr int eventPlacesFrom = 140;
// A trophy leaves these places to an event that the player has entered. The first one is held back, but not
// carried over.
constexpr int heldPlacesFrom = 150;
constexpr int heldPlacesTo = 162;

bool held(const Game& game, int place) {
    return place >= heldPlacesFrom && place <= heldPlacesTo && eventEntered(game);
}

/** From `last` down to `first`, each place swaps with a random one up to itself. */
void shuffle(Game& game, int last, int first) {
    for (int i = last; i >= first; i--) {
        int j = randomBetween(1, i);
        if (!held(game, i) && !held(game, j)) std::swap(game.workerOrder[i], game.workerOrder[j]);
    }
}

void putInPlace(List<int>& order, int type, int place) {
    if (int found = order.find(type)) std::swap(order[found], order[place]);
}

/** Whoever works in the event goes on there. */
void beginWithSomebodyFree(Game& game) {
    const auto& event = game.factory[eventFactoryNumber].workerStats;
    const auto busy = [&](int type) { return std::ranges::count(event, type, &WorkerStats::workerType) > 0; };
    int place = firstPlace;
    while (busy(game.workerOrder[place])) ++place;
    std::swap(game.workerOrder[firstPlace], game.workerOrder[place]);
}

int drawBaseLevel() {
    int level = randomBetween(1, 3);
    int luck = randomBetween(1, 50);
    if (luck == 25) level = 4;
    if (luck == 50) level = 5;
    return level;
}

}  // namespace

void initWorkerOrder(Game& game) {
    const int discovered = workersMet(game);
    const List<int> before = game.workerOrderOriginal;

    game.workerOrder = List<int>::of(numberOfWorkerTypes);
    std::iota(game.workerOrder.begin(), game.workerOrder.end(), 1);
    if (eventEntered(game))
        for (int i = heldPlacesFrom + 1; i <= heldPlacesTo; i++) putInPlace(game.workerOrder, before[i], i);

    int window = numberOfWorkerTypes;
    for (const Newcomers& row : newcomers)
        if (discovered < row.discovered) window = std::min(window, row.window);
    shuffle(game, window, 2);
    if (window < numberOfWorkerTypes) shuffle(game, numberOfWorkerTypes, lateMixFrom);

    if (discovered < rareTypeUntil && !held(game, game.workerOrder.find(rareType)))
        putInPlace(game.workerOrder, rareType, rareType);
    if (trophiesWon(game) == 0) putInPlace(game.workerOrder, beginner, firstPlace);
    beginWithSomebodyFree(game);
    game.workersDiscovered[game.workerOrder[firstPlace]] = true;

    game.workerOrderOriginal = game.workerOrder;
    game.workerBaseLevel = List<int>::of(numberOfWorkerTypes);
    for (int& level : game.workerBaseLevel) level = drawBaseLevel();
}

void strikeHired(Game& game) {
    for (const Factory& factory : game.factory)
        for (const WorkerStats& slot : factory.workerStats)
            if (slot.workerType > 0)
                std::replace(game.workerOrder.begin(), game.workerOrder.end(), slot.workerType, 0);
}

void offerAgain(Game& game, int type) {
    if (const int place = game.workerOrderOriginal.find(type)) game.workerOrder[place] = type;
}

void reshuffleEventWorkerOrder(Game& game) {
    List<int>& order = game.workerOrder;
    List<int>& original = game.workerOrderOriginal;
    for (int i = eventPlacesFrom; i <= numberOfWorkerTypes; ++i) order[i] = original[i];
    strikeHired(game);
    for (int i = numberOfWorkerTypes; i >= eventPlacesFrom; --i) {
        const int j = randomBetween(1, i);
        if (order[i] == 0 || order[j] == 0) continue;
        std::swap(order[i], order[j]);
        std::swap(original[i], original[j]);
    }
}

void mendWorkerOrder(Game& game) {
    List<int>& order = game.workerOrder;
    List<int>& original = game.workerOrderOriginal;
    const List<int> before = std::exchange(original, List<int>::of(numberOfWorkerTypes));
    List<bool> placed = List<bool>::of(numberOfWorkerTypes);
    const auto take = [&](int place, int type) {
        if (type == 0 || placed[type]) return false;
        original[place] = type;
        return placed[type] = true;
    };
    for (int i = 1; i <= numberOfWorkerTypes; ++i)
        if (!take(i, order[i])) order[i] = 0;
    for (int i = 1; i <= numberOfWorkerTypes; ++i)
        if (original[i] == 0) take(i, before[i]);
    for (int type = 1; type <= numberOfWorkerTypes; ++type) {
        if (placed[type]) continue;
        const int free = original.find(0);
        take(free, type);
        if (!before.find(type)) order[free] = type;  // else he was hired
    }
}
