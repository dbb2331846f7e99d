// How long the player waits for the first frame, and whether a long day at the factory costs more and more.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <chrono>
#include <cstdlib>

#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/worker.h"
#include "menu/menu.h"
#include "player.h"

namespace {

constexpr double longestHour = 20;     // seconds that an hour of play may take
constexpr double longestStart = 0.5;   // seconds of work until the first frame
constexpr double mostGrowth = 50'000;  // bytes in an hour
constexpr int loading = 6000;

class Watch {
  public:
    double seconds() const { return std::chrono::duration<double>(Clock::now() - start_).count(); }

  private:
    using Clock = std::chrono::steady_clock;
    Clock::time_point start_ = Clock::now();
};

/** Ten taps a second on the floor, and one on the boss whenever the middle table is full. Answers the bytes
   in use once the tables are empty. */
double play(Player& player, int seconds) {
    for (const auto end = player.clock.now() + 1000 * seconds; player.clock.now() < end;) {
        player.tap(0.75 * player.width(), 0.75 * player.height());
        if (player.scene().floor->workers[5]->tableFull) player.tap(player.scene().floor->boss->body);
    }
    player.wait(2000);
    player.tap(player.scene().floor->boss->body);
    player.wait(500);
    return static_cast<double>(mallinfo2().uordblks);
}

void hire(Player& player, int people) {
    player.game().numberOfWorkers = people;
    for (int table = 1; people > 1 && table <= people; ++table) {
        player.game().factory[1].workerStats[table].enabled = true;
        player.game().factory[1].workerStats[table].workerType = table;
    }
    player.close();
    player.start();
    player.wait(loading);
}

/** The argument tells how many people work. */
void hourOfPlay(benchmark::State& state) {
    for (auto _ : state) {
        const Watch watch;
        Player player;
        player.wait(loading);
        hire(player, static_cast<int>(state.range(0)));
        const double first = play(player, 60);
        const double grown = play(player, 3540) - first;
        state.counters["bytes"] = grown;
        state.counters["level"] = player.game().factory[1].factoryLevel;
        if (grown > mostGrowth) state.SkipWithError("something stays behind");
        if (watch.seconds() > longestHour) state.SkipWithError("it takes too long");
    }
}

/** What is left of the start when all the waits are taken out of it: reading the game, building the floor,
    fetching its pictures and sounds and drawing them. */
void firstFrame(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const Folder folder;
    for (auto _ : state) {
        const Watch watch;
        stage::HandClock clock;
        Handset handset(*device::findProfile("android"),
                        {.assets = ASSETS, .documents = folder.path, .window = true}, clock);
        handset.frame();
        while (handset.app.game().gameLoading) {
            clock.advance(Player::frame);
            handset.frame(false);
            if (const auto& terms = handset.app.scene().menu->termsDialog) terms->accept();
        }
        handset.frame();
        state.SetIterationTime(watch.seconds());
        if (watch.seconds() > longestStart) state.SkipWithError("the player waits too long");
    }
}

BENCHMARK(hourOfPlay)->Unit(benchmark::kSecond)->Iterations(1)->Arg(1)->Arg(9);
BENCHMARK(firstFrame)->Unit(benchmark::kMillisecond)->Iterations(5)->UseManualTime();

}  // namespace
