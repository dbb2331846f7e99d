// Every room in its busiest moment, drawn as a phone draws it. A line tells how many milliseconds of work a
// frame is, against the busy floor and against SDL alone drawing the very same pictures, and how long the
// longest frame took, which is mostly the one in which the room opens.
#include <SDL.h>
#include <benchmark/benchmark.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <ctime>

#include "cloud/cloud.h"
#include "collection/collection.h"
#include "events/event_guide.h"
#include "events/events.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/tab_switch.h"
#include "game/training.h"
#include "game/trophy.h"
#include "management/management.h"
#include "menu/gift_draw.h"
#include "menu/menu.h"
#include "office/office.h"
#include "rewards/confetti_rain.h"
#include "rewards/flying_reward.h"
#include "rewards/rich_player.h"
#include "scene/tabs.h"
#include "tape.h"

namespace {

constexpr double mostOfBare = 1.3;
constexpr double mostOfFloor = 2;   // when a storm of coins comes down on it
constexpr double mostGrowth = 1e6;  // bytes in an hour: tables fill up, and a room takes more
constexpr int frames = 240;
constexpr int frameTime = 16;
constexpr int lookingAround = 180;

/** Of all threads: without a graphics chip some of them draw. */
double work() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return 1e3 * static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_nsec);
}

/** Somebody who has played for weeks, and looks at the screen. */
class Guest : public RichPlayer {
  public:
    Guest() {
        close();
        events = std::make_unique<EventServer>(ASSETS "/events", clock);
        setenv("SDL_VIDEODRIVER", "offscreen", 0);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        handset = std::make_unique<Handset>(
            *device::findProfile("android"),
            Handset::Place{
                .assets = ASSETS, .documents = folder.path, .eventServer = events->address(), .window = true},
            clock);
        handset->phone.http.internet = std::make_unique<device::Internet>();
        handset->phone.http.waits = true;
        for (wait(loading); !scene().events->guide->shown(); wait(1000)) putAside();
        scene().events->guide->remove();
        putAside();
        for (int i = 0; i < lookingAround; ++i) {  // and the game looks ahead
            show();
            SDL_Delay(frameTime / 2);
        }
    }
    void leave() {
        wait(5000);
        putAside();
        scene().floor->gymDoor->returnFromGym();
        scene().events->backToFactories();
        chooseTab(floorTab);
        scene().rewards->confettiRain->removeImmediately();
        wait(1000);
    }
    void show() {
        clock.advance(frameTime);
        handset->frame();
    }
    void chooseTab(int tab) { scene().floor->tabSwitch->selectTab(tab); }
    void touch(stage::Touch::Phase phase, double x, double y) {
        handset->touch(phase, 1, x * width(), y * height());
    }
    void win() {
        const TrophyGoal goal = nextTrophy(game());
        for (int i = 1; i <= factoriesPerRound; ++i) {
            Factory& factory = game().factory[i];
            factory.factoryLevel = goal.level;
            factory.totalMoneyEarned = factory.levelMoneyRequirement[goal.level + 1];
            factory.upgradeRequired = true;
        }
        game().money = goal.price;
    }
    void train() {
        GymData& gym = game().gymData;
        gym.firstTime = false;
        for (int place = 1; place <= tablesPerFactory; ++place) {
            gym.treadmillLevel[place] = 3;
            gym.selectedWorkerType[place] = place;
            gym.currentTreadmillSpeed[place] = 3;
        }
        startTraining(game(), static_cast<Seconds>(clock.today()));
    }
    void tapFloor(int count) {
        if (count % 6 == 0) touch(stage::Touch::Phase::began, 0.75, 0.75);
        if (count % 6 == 3) touch(stage::Touch::Phase::ended, 0.75, 0.75);
    }
    /** Back and forth, twice a second. */
    void swipe(int count, Point way) {
        const int step = count % 30;
        const double from = count / 30 % 8 < 4 ? -0.5 : 0.5;
        const double share = std::min(step, 15) / 15.0 - 0.5;
        touch(step == 0    ? stage::Touch::Phase::began
              : step == 15 ? stage::Touch::Phase::ended
                           : stage::Touch::Phase::moved,
              0.5 + 2 * from * share * way.x, 0.6 + 2 * from * share * way.y);
    }
};

struct Moment {
    const char* name;
    void (*act)(Guest& guest, int frame);
};

const Moment moments[] = {
    {"floor",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.scene().floor->powerUps->startPowerUp(PowerUp::speed);
         guest.tapFloor(frame);
     }},
    {"workers",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.chooseTab(workersTab);
         if (frame == 30) guest.scene().management->endCameraTutorial();
         if (frame >= 60) guest.swipe(frame, {0.6, 0});
     }},
    {"shop",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.chooseTab(shopTab);
         if (frame >= 60) guest.swipe(frame, {0, 0.3});
     }},
    {"shop_bill_rain",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.chooseTab(shopTab);
         if (frame == 60) guest.scene().rewards->confettiRain->moneyRain(1500);
     }},
    {"coin_rain",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.scene().rewards->confettiRain->coinRain(1500);
     }},
    {"confetti",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.scene().rewards->confettiRain->show(true);
     }},
    {"gift_box",
     [](Guest& guest, int frame) {
         FlyingReward& flyer = *guest.scene().rewards->flyingReward;
         if (frame == 0) flyer.appear({.flyer = Flyer::giftBox, .force = true});
         if (frame == 20) guest.tap(flyer.group);
     }},
    {"menu",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.chooseTab(menuTab);
     }},
    {"settings",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.chooseTab(menuTab);
         if (frame == 60) guest.scene().menu->openSettings();
     }},
    {"draw_of_the_day",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.chooseTab(menuTab);
         if (frame == 30) guest.scene().menu->openDraw();
         if (frame == 60) guest.tap(guest.scene().menu->draw->boxes[2].group);
     }},
    {"collection",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.chooseTab(menuTab);
         if (frame == 30) guest.scene().collection->open();
         if (frame >= 60) guest.swipe(frame, {0.8, 0});
     }},
    {"present",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.scene().collection->prepare();  // it was caught, and pops first
         if (frame == 40) guest.scene().collection->giveCollectionReward(5);
     }},
    {"tasks",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.chooseTab(menuTab);
         if (frame == 30) guest.scene().office->openTasks();
         if (frame >= 60) guest.swipe(frame, {0, 0.3});
     }},
    {"trophy",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.chooseTab(menuTab);
         if (frame == 30) guest.scene().office->open();
         if (frame == 60) {
             guest.win();
             guest.scene().office->showResetAnimation();
         }
     }},
    {"factories",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.scene().rewards->showEarnings(Rewards::Visit::button);
     }},
    {"event",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.scene().events->eventButtonPressed();
     }},
    {"gym",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.train();
         if (frame == 0) guest.chooseTab(shopTab);
         if (frame == 30) guest.scene().floor->gymDoor->enterGym();
         if (frame >= 60) guest.tapFloor(frame);
     }},
    {"photo",
     [](Guest& guest, int frame) {
         if (frame == 0) guest.chooseTab(workersTab);
         if (frame == 30) guest.scene().cloud->takePhoto();
     }},
};

double median(std::vector<double>& values) {
    const auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 2);
    std::ranges::nth_element(values, middle);
    return *middle;
}

void room(benchmark::State& state, const Moment& moment) {
    using Clock = std::chrono::steady_clock;
    Guest guest;
    std::vector<double> game;
    std::vector<double> bare;
    double longest = 0;
    int pictures = 0;
    for (auto _ : state)
        for (int frame = 0; frame < frames; ++frame) {
            const auto start = Clock::now();
            const double before = work();
            moment.act(guest, frame);
            guest.show();
            const double drawn = work();
            longest =
                std::max(longest, std::chrono::duration<double, std::milli>(Clock::now() - start).count());
            Tape tape;
            {
                const Recording recording(tape);
                guest.handset->stage.draw();
            }
            const double again = work();
            tape.play();
            bare.push_back(work() - again);
            game.push_back(drawn - before);
            pictures += tape.pictures;
        }
    const double usual = median(game);
    static const double floor = usual;  // which comes first
    state.counters["ms"] = usual;
    state.counters["of_floor"] = usual / floor;
    state.counters["of_bare"] = usual / median(bare);
    state.counters["longest"] = longest;
    if (usual > mostOfBare * median(bare)) state.SkipWithError("the game takes more than its pictures");
    if (usual > mostOfFloor * floor) state.SkipWithError("too much is drawn");
    state.counters["pictures"] = pictures / frames;
}

double bytesInUse() {
    const auto memory = mallinfo2();
    return static_cast<double>(memory.uordblks + memory.hblkhd);
}

/** Visits one after the other; those that end the round or take taps to get out are left out. */
void hourInAllRooms(benchmark::State& state) {
    Guest guest;
    const auto visit = [&guest](const Moment& moment) {
        for (int frame = 0; frame < frames; ++frame) {
            guest.clock.advance(frameTime);
            moment.act(guest, frame);
            guest.handset->frame(false);
        }
        guest.leave();
    };
    const auto visitAll = [&visit] {
        for (const Moment& moment : moments)
            if (const std::string_view name = moment.name; name != "trophy" && name != "draw_of_the_day")
                visit(moment);
    };
    for (auto _ : state) {
        const auto end = guest.clock.now() + 3'600'000;
        visitAll();
        const double first = bytesInUse();
        const int tweens = guest.handset->stage.tweens.count();
        const int timers = guest.handset->stage.schedule.count();
        while (guest.clock.now() < end) visitAll();
        const double grown = bytesInUse() - first;
        state.counters["bytes"] = grown;
        if (grown > mostGrowth) state.SkipWithError("something stays behind");
        state.counters["tweens"] = guest.handset->stage.tweens.count() - tweens;
        state.counters["timers"] = guest.handset->stage.schedule.count() - timers;
    }
}
BENCHMARK(hourInAllRooms)->Unit(benchmark::kSecond)->Iterations(1);

const bool known = [] {
    for (const Moment& moment : moments)
        benchmark::RegisterBenchmark(moment.name, room, moment)->Iterations(1)->Unit(benchmark::kSecond);
    return true;
}();

}  // namespace
