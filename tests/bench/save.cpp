// How long the player waits when the game is saved, which happens after most purchases, and when it starts.
#include <benchmark/benchmark.h>

#include "game/busy_game.h"
#include "game/saver.h"

namespace {

struct Phone {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / "brontell-bench";
    device::Documents documents{folder};
    stage::SystemClock clock;
    stage::Schedule schedule{clock};
    Game game = busyGame();
    Saver saver{game, documents, schedule, clock};

    Phone() { saver.saveNow(); }
    ~Phone() { std::filesystem::remove_all(folder); }
};

/** What a frame pays for it. */
void saveFullGame(benchmark::State& state) {
    Phone phone;
    for (auto _ : state) {
        phone.saver.saveGame();
        state.PauseTiming();
        phone.saver.problem();
        state.ResumeTiming();
    }
}

/** Until it lies on the disk. */
void saveFullGameNow(benchmark::State& state) {
    Phone phone;
    for (auto _ : state)
        if (!phone.saver.saveNow()) state.SkipWithError(phone.saver.problem().c_str());
}

void loadFullGame(benchmark::State& state) {
    Phone phone;
    for (auto _ : state)
        if (!phone.saver.loadGame()) state.SkipWithError("there was no game");
}

BENCHMARK(saveFullGame)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(saveFullGameNow)->Unit(benchmark::kMillisecond)->UseRealTime();
BENCHMARK(loadFullGame)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
