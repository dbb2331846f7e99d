// The same deeds come to the same on every phone, however many pictures a second it draws.
#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <random>

#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "game/numbers.h"
#include "management/management.h"
#include "management/worker_card.h"
#include "player.h"
#include "rewards/flying_reward.h"
#include "rewards/rewards.h"
#include "scene/scroll_list.h"
#include "scene/tabs.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"

namespace {

using Phase = stage::Touch::Phase;

/** How a phone draws. */
struct Phone {
    const char* name;
    // Sets the length of a usual picture, and for a phone that stumbles also how many pictures lie
    // between two stalls.
    int pictures;     // a second
    int longest = 0;  // milliseconds that one picture a second takes, if it stumbles
};
constexpr Phone usual{"60 pictures", 60};
constexpr Phone others[] = {{"120 pictures", 120},
                            {"90 pictures", 90},
                            {"50 pictures", 50},
                            {"30 pictures", 30},
                            {"12 pictures", 12},
                            {"a phone that stumbles", 60, 230},
                            {"a phone that stumbles badly", 60, 400}};

/** Somebody with nine people, whose every touch has its time, whenever the phone comes to hear of it. */
class Evening {
  public:
    // Loads the game, replaces it by one with nine people and no money, and lets that settle.
    // Chance is seeded and the beginning noted only afterwards, so that each phone starts the
    // measured time with the same state.
    explicit Evening(const Phone& phone) : phone_(phone) {
        constexpr int people = 9;
        player.wait(loading);
        Game game = player.game();
        game.numberOfWorkers = people;
        game.money = 0;
        game.cameraTutorialShown = true;
        for (int table = 1; table <= people; ++table)
            game.factory[1].workerStats[table] = {.workerType = table, .level = 2 * table};
        player.goOnWith(game);
        player.wait(loading);
        seedRandom(1);
        begins_ = player.clock.now();
    }

    /** So many milliseconds after he has begun. */
    void touch(std::int64_t time, Phase phase, Point place, int finger = 1) {
        // Kept by time, so tests may add the taps of one finger after all those of another.
        // Touches of the same time stay in the order in which they were added.
        touches_.insert({begins_ + time, {phase, finger, place}});
    }
    void tap(std::int64_t time, Point place, int finger = 1) {
        touch(time, Phase::began, place, finger);
        touch(time + 50, Phase::ended, place, finger);
    }
    void play(std::int64_t milliseconds) {
        // Each pass is one picture: the clock moves on, touches that have become due are told, and
        // then the frame is drawn. The last picture is cut short, so that every phone plays
        // exactly the same time.
        for (const auto end = begins_ + milliseconds; player.clock.now() < end;) {
            const std::int64_t passes = std::min(picture(), end - player.clock.now());
            // Only what exceeds 250 milliseconds is lost: a picture of 400 adds 150, a picture of
            // 83 nothing.
            lost_ += std::max<std::int64_t>(0, passes - madeUpFor);
            player.clock.advance(passes);
            for (auto told = touches_.begin(); told != touches_.end() && told->first <= player.clock.now();
                 told = touches_.erase(told)) {
                const auto& [phase, finger, place] = told->second;
                // The phone hears of the touch late, with the next picture, but is told the time
                // at which it happened. This is what lets slow phones count quick taps correctly.
                player.handset->at(told->first,
                                   [&] { player.handset->touch(phase, finger, place.x, place.y); });
            }
            player.handset->frame(false);
            player.scene().rewards->flyingReward->disappear();  // nobody catches by chance what flies past
        }
    }

    /** What a stall takes from everything alike is made up for by a quarter of a second. */
    double lost() const { return static_cast<double>(lost_); }

    Player player;

  private:
    static constexpr std::int64_t madeUpFor = 250;
    static constexpr std::int64_t loading = 7000;
    struct Told {
        Phase phase;
        int finger;
        Point place;
    };

    std::int64_t picture() {
        ++pictures_;
        // Every sixtieth picture of a stumbling phone takes between 80 and its longest number of
        // milliseconds. The fixed seed of chance_ gives the same stalls in each evening.
        if (phone_.longest > 0 && pictures_ % phone_.pictures == 0)
            return std::uniform_int_distribution(80, phone_.longest)(chance_);
        // The difference of two rounded-down sums, so the rounding never adds up: at 60 a second
        // the pictures take 16, 17 and 17 milliseconds, and sixty of them exactly 1000.
        return pictures_ * 1000 / phone_.pictures - (pictures_ - 1) * 1000 / phone_.pictures;
    }

    const Phone phone_;
    std::int64_t begins_ = 0;
    std::int64_t pictures_ = 0;
    std::int64_t lost_ = 0;
    std::mt19937 chance_{1};
    std::multimap<std::int64_t, Told> touches_;
};

struct Work {
    const char* name;
    // A plain function pointer, which the lambdas below can become because they capture nothing;
    // that also lets the table be constexpr.
    void (*begins)(Evening& evening);
};

void start(Evening& evening, PowerUp powerUp) {
    evening.player.scene().floor->powerUps->startPowerUp(powerUp);
}

constexpr std::int64_t minute = 60'000;

Point onFloor(Evening& evening) {
    return {0.75 * evening.player.width(), 0.78 * evening.player.height()};
}

constexpr Work works[] = {
    {"NobodyTaps", [](Evening&) {}},
    {"Taps",
     [](Evening& evening) {
         // A tap each 130 milliseconds, 462 in the minute, each held for 50.
         for (int time = 0; time < minute; time += 130) evening.tap(time, onFloor(evening));
     }},
    {"Speed", [](Evening& evening) { start(evening, PowerUp::speed); }},
    {"Music", [](Evening& evening) { start(evening, PowerUp::music); }},
    {"Motivator",
     [](Evening& evening) {
         start(evening, PowerUp::motivator);
         // The finger goes down and is never lifted, so it rests on the floor for the whole
         // minute.
         evening.touch(0, Phase::began, onFloor(evening));
     }},
};

void PrintTo(const Work& work, std::ostream* to) {
    *to << work.name;
}

class PaceTest : public testing::TestWithParam<Work> {
  protected:
    struct Earnings {
        double products;
        double coins;
        double time;  // as a share of the minute
    };
    // Plays one minute of the given work on one phone, and taps the boss every 1.5 seconds to
    // harvest, 39 times in all. He is tapped with the second finger, since the first may be busy
    // or held down on the floor.
    static Earnings earn(const Phone& phone) {
        constexpr int harvests = 1500;  // milliseconds between two
        Evening evening(phone);
        GetParam().begins(evening);
        const Point boss = evening.player.scene().floor->boss->body->bounds().middle();
        for (int time = harvests; time < minute; time += harvests) evening.tap(time, boss, 2);
        evening.play(minute);
        const Game& game = evening.player.game();
        // With 600 milliseconds lost, the time is 0.99 of the minute.
        return {game.achievementProgress[Task::harvests], game.money, 1 - evening.lost() / minute};
    }
};

TEST_P(PaceTest, IsTheSameOnEveryPhone) {
    constexpr double share = 0.02;
    const Earnings wanted = earn(usual);
    // If next to nothing were made, comparing the phones would say little.
    EXPECT_GT(wanted.products, 100);
    for (const Phone& phone : others) {
        const Earnings earned = earn(phone);
        for (const auto& [now, usually] :
             {std::pair(earned.products, wanted.products), std::pair(earned.coins, wanted.coins)}) {
            // A phone may earn less only by the time it lost, with 2 percent to spare, and never
            // more than 2 percent above the usual. If 200 is usual and the time is 0.99, 194 to
            // 204 will do.
            EXPECT_GE(now, (earned.time - share) * usually) << phone.name;
            EXPECT_LE(now, (1 + share) * usually) << phone.name;
        }
    }
}

INSTANTIATE_TEST_SUITE_P(Minutes, PaceTest, testing::ValuesIn(works),
                         [](const auto& test) { return std::string(test.param.name); });

TEST(QuickPaceTest, EveryTapTeachesHoweverSlowThePhone) {
    for (const Phone& phone : others) {
        Evening evening(phone);
        Scene& scene = evening.player.scene();
        // More than eight lessons can cost, so that a missing level means a missed tap.
        evening.player.game().money = 1e12;
        scene.floor->tabSwitch->selectTab(workersTab);
        // A reference to the level in the game, while before keeps the number it had.
        const int& level = evening.player.game().factory[1].workerStats[1].level;
        const int before = level;
        const Point key = scene.management->cards[1]->key->bounds().middle();
        // A tap each 100 milliseconds: on a phone with 12 pictures a second both press and release
        // can fall into one picture, and a stall of 400 holds several taps.
        for (int taps = 0; taps < 8; ++taps) evening.tap(1000 + 100 * taps, key);
        evening.play(3000);
        EXPECT_EQ(level, before + 8) << phone.name;
    }
}

TEST(ListPaceTest, AListGoesAsFarOnEveryPhone) {
    constexpr double units = 200;
    const auto scrolled = [](const Phone& phone, std::int64_t time) {
        Evening evening(phone);
        evening.player.scene().floor->tabSwitch->selectTab(shopTab);
        const double x = evening.player.width() / 2;
        const double y = 0.8 * evening.player.height();
        evening.touch(time, Phase::began, {x, y});
        // Twenty moves of 10 units, 8 milliseconds apart, closer than even the fastest phone
        // draws, so several of them reach the list with one picture.
        for (int moved = 8; moved <= 160; moved += 8)
            evening.touch(time + moved, Phase::moved, {x, y - units * moved / 160});
        evening.touch(time + 165, Phase::ended, {x, y - units});
        evening.play(3000);
        return evening.player.scene().shop->upgrades->list.scrolled();
    };
    const double wanted = scrolled(usual, 1000);
    // Further than the finger went: the list has to roll on after it is let go, or the speed would
    // not be tested at all.
    EXPECT_GT(wanted, units);
    for (const Phone& phone : others)
        for (const std::int64_t time : {900, 960, 1020})
            EXPECT_NEAR(scrolled(phone, time), wanted, 2) << phone.name;
}

}  // namespace
