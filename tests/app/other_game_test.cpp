/*
 * Gives a running player a different game through goOnWith() and checks that the floor follows it.
 * Each test waits until the first game is loaded, copies it, changes the copy and hands it over.
 * What the old game had left on screen, such as products, a power-up, ice or a tutorial's hand,
 * must not survive.
 */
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
TEST(OtherGame, TakesTheFloorOverFromTheOldOne) {
    Player player;
    player.game().eulaShown = true;
    player.wait(9000);
    // A reference, so the checks below read the state after the other game has come.
    Game& game = player.game();
    Scene& scene = player.scene();
    openFactories(game, 2);
    game.factory[2].workerStats[5] = {.workerType = 30, .readyCount = 7, .stackValue = 70};
    scene.floor->factorySwitch->changeFactory(2);
    scene.floor->powerUps->startPowerUp(PowerUp::rage);
    scene.floor->tabSwitch->selectTab(4);

    const Seconds hourAgo = static_cast<Seconds>(player.clock.today()) - 3600;
    // The copy is taken with the second factory, the rage and the fourth tab still in it. Since
    // the second factory is then closed, the floor has to find its way back to the first.
    Game other = game;
    other.currentFactorySet = {7, 8, 9, 10, 11, eventFactorySet};
    other.factory[2].opened = false;
    other.factory[1].factoryLevel = 3;
    // An hour has passed for the only person left, which is why the first table is expected to be
    // full.
    other.factory[1].suspendTime = hourAgo;
    other.factory[1].workerStats = List<WorkerStats>::of(tablesPerFactory);
    other.factory[1].workerStats[1] = {.workerType = 17, .level = 2};
    other.money = 500;
    player.goOnWith(other);
    player.wait(500);

    EXPECT_EQ(game.currentFactory, 1);
    EXPECT_EQ(factoriesOpen(game), 1);
    EXPECT_EQ(game.selectedTab, 1);
    EXPECT_EQ(game.money, 500);
    EXPECT_EQ(productInWork(game), 3);
    EXPECT_FALSE(acts(game, PowerUp::rage));
    const auto& workers = player.scene().floor->workers;
    EXPECT_TRUE(workers[1]->tableFull() && workers[1]->group->shown());
    EXPECT_FALSE(employed(workers[5]->slot()) || workers[5]->group->shown());
    EXPECT_EQ(game.factory[1].workerStats[5].readyCount, 0);
    EXPECT_EQ(game.factory[2].startedPowerUp, 0);
}

/** Seven of nine tables stand in ice when the other game comes. */
TEST(OtherGame, BringsItsOwnTables) {
    Player player;
    player.game().eulaShown = true;
    player.wait(9000);
    Scene& scene = player.scene();
    Incident& ice = player.game().incidents[Incident::iceBlock];
    // Tables 1 and 2 are free, 3 to 9 have 30 each.
    ice = {.activeFactory = 1, .incidentStatus = {0, 0, 30, 30, 30, 30, 30, 30, 30}};
    scene.floor->incidents->refresh();
    ASSERT_FALSE(scene.floor->workers[5]->workbench->visible);
    Game other = player.game();
    // Only the factory is cleared and the 30s stay in the list, so they alone must not hide a
    // table.
    other.incidents[Incident::iceBlock].activeFactory = 0;
    player.goOnWith(other);
    player.wait(100);
    for (int table = 1; table <= tablesPerFactory; ++table)
        EXPECT_TRUE(player.scene().floor->workers[table]->workbench->visible) << table;
}

TEST(OtherGame, ExplainsNothingThatItsPlayerOwns) {
    Player player;
    player.wait(9000);
    Game other = player.game();
    // Somebody who already has an automatic clicker and two workers needs no hand to show him how
    // to get them.
    other.autoClickerLevel = 1;
    other.numberOfWorkers = 2;
    player.goOnWith(other);
    player.wait(100);
    EXPECT_FALSE(player.scene().floor->tutorials->hand);
}

}  // namespace
