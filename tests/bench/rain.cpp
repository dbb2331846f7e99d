// Whether a phone keeps its frames while it rains: the longest frame of each celebration, in memory, with the
// whole factory at work below it.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "player.h"
#include "rewards/confetti_rain.h"
#include "rewards/rewards.h"

namespace {

constexpr double frame = 1000.0 / 60;
constexpr double share =
    0.25;  // of a frame that moving everything may take on this machine: phones are slower
constexpr int loading = 6000;
constexpr int lasts = 7000;

void rains(benchmark::State& state, void (*begin)(ConfettiRain& rain)) {
    using Clock = std::chrono::steady_clock;
    Player player;
    player.wait(loading);
    for (auto _ : state) {
        begin(*player.scene().rewards->confettiRain);
        std::vector<double> frames;
        for (int time = 0; time < lasts; time += 16) {
            player.clock.advance(16);
            const auto start = Clock::now();
            player.handset->frame(false);
            frames.push_back(std::chrono::duration<double, std::milli>(Clock::now() - start).count());
        }
        std::ranges::sort(frames);
        const double slow = frames[frames.size() * 99 / 100];
        state.counters["ms"] = slow;
        if (slow > share * frame) state.SkipWithError("it stutters");
    }
}

BENCHMARK_CAPTURE(rains, confetti, [](ConfettiRain& rain) { rain.show(true); })
    ->Unit(benchmark::kMillisecond)
    ->Iterations(5);
BENCHMARK_CAPTURE(rains, bills, [](ConfettiRain& rain) { rain.moneyRain(1500); })
    ->Unit(benchmark::kMillisecond)
    ->Iterations(5);
BENCHMARK_CAPTURE(rains, coins, [](ConfettiRain& rain) { rain.coinRain(1500); })
    ->Unit(benchmark::kMillisecond)
    ->Iterations(5);

}  // namespace
