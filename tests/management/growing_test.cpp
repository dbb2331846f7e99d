// From the first start to a full factory, by touches alone: nine workers, better tables, the first robot.
// PICTURES=/tmp/look test_management --gtest_filter='*Growing*' keeps what was on the screen.
#include <filesystem>

#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/tutorials.h"
#include "floor/worker.h"
#include "game/economy.h"
#include "game/hiring.h"
#include "game/prices.h"
#include "game/staff.h"
#include "game/standing.h"
#include "management/camera_tutorial.h"
#include "management/management.h"
#include "management/podium.h"
#include "management/recruit_screen.h"
#include "management/worker_card.h"
#include "player.h"
#include "rewards/flying_reward.h"
#include "scene/tabs.h"

namespace {

class Growing : public testing::TestWithParam<const char*> {
  protected:
    Game& game() { return player.game(); }
    Management& tab() { return *player.scene().management; }
    WorkerCard& card(int slot) { return *tab().cards[slot]; }
    const WorkerStats& worker(int slot) { return game().factory[1].workerStats[slot]; }

    void openTab(int number) {
        if (game().selectedTab == number) return;
        player.wait(600);  // the tabs don't answer to who taps fast
        player.tap(player.scene().tabs->tabs[number]);
        player.wait(400);
        ASSERT_EQ(game().selectedTab, number);
    }
    void wakeEverybody() {
        for (int slot = 1; slot <= tablesPerFactory; ++slot) {
            const Worker& sleeper = *player.scene().floor->workers[slot];
            for (int taps = 0; taps < 2 && sleeper.slot().isSleeping; ++taps) player.tap(sleeper.head);
        }
    }
    /** The boss takes what was made while the phone lay on the night table. */
    void earn(double coins) {
        game().ratingDone = true;  // else he is asked in the middle of it
        for (int nights = 0; nights < 2000 && game().money < coins; ++nights) {
            openTab(1);
            player.away(3600);
            player.putAside();
            player.tap(player.scene().floor->boss->body);
            player.wait(600);
            player.putAside();
            wakeEverybody();
        }
        ASSERT_GE(game().money, coins);
        openTab(2);
    }
    /** What it costs is what the rules say, and the coins are gone afterwards. */
    template <class Touches>
    void buy(double price, Touches touches) {
        earn(price);
        player.putAside();
        player.scene().rewards->flyingReward->disappear();  // else the tap may catch it
        const double before = game().money;
        touches();
        EXPECT_EQ(game().money, before - price);
    }
    void picture(const std::string& name) {
        const char* folder = std::getenv("PICTURES");
        if (!folder) return;
        std::filesystem::create_directories(folder);
        const std::string file = std::string(GetParam()) + "_" + std::to_string(++pictures_) + "_" + name;
        EXPECT_TRUE(player.handset->stage.savePng(std::string(folder) + "/" + file + ".png"));
    }

    Player player{GetParam()};

  private:
    int pictures_ = 0;
};

TEST_P(Growing, FromOneWorkerToTheFirstRobot) {
    player.wait(9000);
    for (int slot = 1; slot <= tablesPerFactory; ++slot) {
        if (employed(worker(slot))) continue;
        buy(hirePrice(game()), [&] {
            player.tap(card(slot).hireButton);
            player.wait(1000);
            picture("recruit" + std::to_string(slot));
            player.tap(tab().recruitScreen->hireButton);
            player.wait(1800);
        });
        ASSERT_TRUE(employed(worker(slot))) << slot;
    }
    EXPECT_EQ(game().numberOfWorkers, 9);
    ASSERT_TRUE(tab().cameraTutorial);
    picture("camera");
    player.tap(player.scene().floor->boss->camera);
    player.wait(500);
    player.putAside();  // the photo
    ASSERT_TRUE(game().uiActive);

    for (int level = 2; level <= 3; ++level) {
        buy(tablePrice(game()), [&] {
            player.tap(tab().podium->group);
            player.wait(300);
        });
        EXPECT_EQ(game().factory[1].tableLevel, level);
    }
    while (worker(5).level < mostPersonLevel) {
        const int level = worker(5).level;
        buy(workerUpgradePrice(game(), level), [&] { player.tap(card(5).key); });
        ASSERT_EQ(worker(5).level, level + 1);
    }
    picture("learned");
    game().robotShopAvailable = true;  // the shop sells it
    buy(robotPrice(game()), [&] {
        player.tap(card(5).key);
        player.wait(2000);
    });
    EXPECT_NE(worker(5).robotType, 0);
    EXPECT_TRUE(game().uiActive);
    picture("robot");
    openTab(1);
    EXPECT_NE(player.scene().floor->workers[5]->slot().robotType, 0);
}

INSTANTIATE_TEST_SUITE_P(Screens, Growing, testing::Values("android", "tablet"));

}  // namespace
