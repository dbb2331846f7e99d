// How long the player waits for the first frame, and whether a long day at the factory costs more and more.
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <chrono>
#include <cstdlib>
#include <functional>

#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/tab_switch.h"
#include "floor/worker.h"
#include "menu/menu.h"
#include "player.h"
#include "scene/tabs.h"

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
        if (player.scene().floor->workers[5]->tableFull()) player.tap(player.scene().floor->boss->body);
        if (player.scene().overlays.open()) player.putAside();  // a present flew under his finger
    }
    player.wait(2000);
    player.tap(player.scene().floor->boss->body);
    player.wait(500);
    return static_cast<double>(mallinfo2().uordblks);
}

void hire(Player& player, int people) {
    player.game().numberOfWorkers = people;
    for (int table = 1; people > 1 && table <= people; ++table)
        player.game().factory[1].workerStats[table].workerType = table;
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
        const double first = play(player, 600);  // at the end of its levels the factory waits for more
        const double grown = play(player, 3000) - first;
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

/** Seconds of work for ten seconds of play, all of it drawn. */
double drawn(Handset& handset, stage::HandClock& clock, const std::function<void(int frame)>& finger) {
    const Watch watch;
    for (int frame = 0; frame < 10 * 60; ++frame) {
        clock.advance(16);
        finger(frame);
        handset.frame();
    }
    return watch.seconds();
}

/** The longest list of the game, thrown up and down, against nine people who work. */
void scrolling(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "dummy", 1);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    for (auto _ : state) {
        Player player;
        player.wait(loading);
        hire(player, 9);
        player.close();
        Handset handset(*device::findProfile("android"),
                        {.assets = ASSETS, .documents = player.folder.path, .window = true}, player.clock);
        drawn(handset, player.clock, [](int) {});
        const double quiet = drawn(handset, player.clock, [](int) {});

        const auto& stage = handset.stage;
        handset.app.scene().floor->tabSwitch->selectTab(shopTab);
        const double x = stage.screen().width / 2;
        const double middle = 0.65 * stage.screen().height;
        const double shop = drawn(handset, player.clock, [&](int frame) {
            using Phase = stage::Touch::Phase;
            const int step = frame % 30;
            const double way = (frame / 30 % 8 < 4 ? -20.0 : 20.0) * step;
            handset.touch(step == 0    ? Phase::began
                          : step == 20 ? Phase::ended
                                       : Phase::moved,
                          1, x, middle + (step > 20 ? 0 : way));
        });
        state.counters["floor"] = quiet;
        state.counters["shop"] = shop;
        state.SetIterationTime(shop);
        if (shop > quiet) state.SkipWithError("scrolling costs more than a quiet floor");
    }
}

BENCHMARK(hourOfPlay)->Unit(benchmark::kSecond)->Iterations(1)->Arg(1)->Arg(9);
BENCHMARK(firstFrame)->Unit(benchmark::kMillisecond)->Iterations(5)->UseManualTime();
BENCHMARK(scrolling)->Unit(benchmark::kSecond)->Iterations(1)->UseManualTime();

}  // namespace
