// The collection is the game's largest screen: 440 things on 22 pages. It opens at once, and nothing of it
// stays.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <chrono>

#include "collection/album.h"
#include "collection/collection.h"
#include "game/game.h"
#include "player.h"

namespace {

constexpr double longestOpening = 0.1;  // seconds
constexpr double mostGrowth = 50'000;   // bytes

double bytesInUse() {
    return static_cast<double>(mallinfo2().uordblks);
}

void openAndClose(Player& player) {
    player.scene().collection->open();
    player.tap(player.scene().collection->album->tabs[1]);
    player.wait(500);
    player.scene().collection->close();
    player.wait(500);
}

void thingsOpen(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    Player player;
    player.wait(6000);
    player.game().achievementProgress[Task::trophies] = 1;
    openAndClose(player);
    const double before = bytesInUse();
    for (auto _ : state) {
        const auto start = Clock::now();
        player.scene().collection->giveCollectionReward(1);
        const double seconds = std::chrono::duration<double>(Clock::now() - start).count();
        state.SetIterationTime(seconds);
        if (seconds > longestOpening) state.SkipWithError("the player waits too long");
        player.scene().collection->close();
        player.wait(500);
    }
    const double grown = bytesInUse() - before;
    state.counters["bytes"] = grown;
    if (grown > mostGrowth) state.SkipWithError("something stays behind");
}

BENCHMARK(thingsOpen)->Iterations(10)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
