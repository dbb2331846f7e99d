/*
 * Each test brings a running game into some state, changes the data in Game directly, as another
 * save would, then calls startCloudGame and waits. The checks ask the scene as well as the data,
 * because what the old game left on the floor has to go too.
 */
#include "app/cloud_game.h"
#include "floor/floor.h"

#include "floor/boss.h"
#include "floor/factory_switch.h"
#include "floor/incidents.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/standing.h"
#include "game/work.h"
#include "player.h"

namespace {

/** Products at the middle table of the second factory, and a boss in a rage; then the other game comes. */
TEST(CloudGame, TakesTheFloorOverFromTheOldOne) {
    Player player;
    player.game().eulaShown = true;
    player.wait(9000);
    Game& game = player.game();
    Scene& scene = player.scene();
    openFactories(game, 2);
    // These products stay in the data of factory 2, while the other game has nobody at table 5. A
    // floor that still showed the old factory would fail the checks on workers[5].
    game.factory[2].workerStats[5] = {.workerType = 30, .readyCount = 7, .stackValue = 70};
    scene.floor->factorySwitch->changeFactory(2);
    scene.floor->powerUps->startPowerUp(PowerUp::rage);
    scene.floor->tabSwitch->selectTab(4);

    const Seconds hourAgo = static_cast<Seconds>(player.clock.today()) - 3600;
    game.currentFactorySet = {7, 8, 9, 10, 11, eventFactorySet};
    game.factory[2].opened = false;
    Factory& first = game.factory[1];
    first.factoryLevel = 3;
    // The hour away gives the worker at table 1 time to fill it, as tableFull checks below. The
    // money must stay at 500 all the same.
    first.suspendTime = hourAgo;
    first.workerStats = List<WorkerStats>::of(tablesPerFactory);
    first.workerStats[1] = {.workerType = 17, .level = 2};
    game.money = 500;
    startCloudGame(scene);
    player.wait(500);

    EXPECT_EQ(game.currentFactory, 1);
    EXPECT_EQ(factoriesOpen(game), 1);
    EXPECT_EQ(game.selectedTab, 1);
    EXPECT_EQ(game.money, 500);
    // The 3 comes from the factoryLevel set above.
    EXPECT_EQ(productInWork(game), 3);
    EXPECT_FALSE(acts(scene.game, PowerUp::rage));
    EXPECT_TRUE(scene.floor->workers[1]->tableFull() && scene.floor->workers[1]->group->shown());
    EXPECT_FALSE(employed(scene.floor->workers[5]->slot()) || scene.floor->workers[5]->group->shown());
    EXPECT_EQ(first.workerStats[5].readyCount, 0);
    // Rage was started while factory 2 was the current one, and no trace of it may stay there,
    // although that factory is closed now.
    EXPECT_EQ(game.factory[2].startedPowerUp, 0);
}

/** Seven of nine tables stand in ice when the other game comes. */
TEST(CloudGame, BringsItsOwnTables) {
    Player player;
    player.game().eulaShown = true;
    player.wait(9000);
    Scene& scene = player.scene();
    Incident& ice = player.game().incidents[Incident::iceBlock];
    // One entry for each of the nine tables: the first two are 0 and free, the others, table 5
    // among them, have 30.
    ice = {.activeFactory = 1, .incidentStatus = {0, 0, 30, 30, 30, 30, 30, 30, 30}};
    scene.floor->incidents->refresh();
    // Makes sure that the ice did hide a workbench, or the loop at the end could pass without any
    // ice.
    ASSERT_FALSE(scene.floor->workers[5]->workbench->visible);
    // Changed in the data without a refresh, so the benches are still hidden when startCloudGame
    // begins.
    ice.activeFactory = 0;
    startCloudGame(scene);
    player.wait(100);
    for (int table = 1; table <= tablesPerFactory; ++table)
        EXPECT_TRUE(scene.floor->workers[table]->workbench->visible) << table;
}

TEST(CloudGame, ExplainsNothingThatItsPlayerOwns) {
    Player player;
    player.wait(9000);
    player.game().autoClickerLevel = 1;
    startCloudGame(player.scene());
    player.wait(100);
    EXPECT_FALSE(player.scene().floor->tutorials->hand);
}

}  // namespace
