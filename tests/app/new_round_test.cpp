/*
 * Takes a player to the point where a trophy can be bought, buys it and checks that the new round
 * begins completely and just once. Winner rewrites the running game so that money and levels meet
 * the goal exactly. The tests buy the trophy first and then call startNewRound(), or leave that to
 * the next start of the game. expectFirstDay() holds what has to be true afterwards in either
 * case.
 */
#include "app/new_round.h"

#include "device/analytics.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/incidents.h"
#include "floor/power_ups.h"
#include "floor/worker.h"
#include "game/calendar.h"
#include "game/economy.h"
#include "game/standing.h"
#include "game/trophy.h"
#include "player.h"
#include "rewards/daily_bank.h"
#include "rewards/rewards.h"
#include "scene/catalogue.h"

namespace {

/** Somebody whose five factories wait for the upgrade that only a trophy brings. */
class Winner : public Player {
  public:
    explicit Winner(double trophies = 0) {
        // The game has to be loaded before it is rewritten.
        wait(loading);
        Game& mine = game();
        mine.eulaShown = true;
        // Must be set before nextTrophy() is asked, which reads its goal from this game.
        mine.achievementProgress[Task::trophies] = trophies;
        openFactories(mine, factoriesPerRound);
        const TrophyGoal goal = nextTrophy(mine);
        // Exactly the price, so nothing is left over and expectFirstDay() can ask for 0.
        mine.money = goal.price;
        mine.bills = 30;
        int type = 0;
        for (int i = 1; i <= factoriesPerRound; ++i) {
            mine.factory[i].upgradeRequired = true;
            mine.factory[i].factoryLevel = goal.level;
            for (WorkerStats& slot : mine.factory[i].workerStats)
                slot = {.workerType = ++type, .readyCount = 3, .stackValue = 30};
        }
        // The fourth factory is on screen, so finding the first one there later proves that the
        // round has changed it.
        scene().floor->factorySwitch->changeFactory(4);
        wait(100);
    }
    int peopleOnScreen() {
        int people = 0;
        for (int table = 1; table <= tablesPerFactory; ++table)
            people += scene().floor->workers[table]->group->shown() ? 1 : 0;
        return people;
    }

    static constexpr int loading = 9000;
};

/** What would be wrong if a round began twice, or only half. */
void expectFirstDay(Winner& player, double trophies) {
    // The numbers would betray a second beginning: 30 bills and the 10 of one new round make 40,
    // two rounds would bring more.
    const Game& game = player.game();
    EXPECT_EQ(game.achievementProgress[Task::trophies], trophies);
    EXPECT_EQ(game.bills, 30 + 10);
    EXPECT_EQ(game.money, 0);
    EXPECT_EQ(game.workersAwarded[1], 1);
    EXPECT_EQ(game.currentFactory, 1);
    EXPECT_EQ(player.peopleOnScreen(), 1);
    EXPECT_TRUE(player.scene().rewards->dailyBank);
}

TEST(NewRound, ShowsTheFirstOfFiveOtherFactories) {
    Winner player;
    // Something still running from the old round, which must not act in the new one.
    player.scene().floor->powerUps->startPowerUp(PowerUp::rage);
    player.wait(200);
    ASSERT_TRUE(buyTrophy(player.game(), player.scene().now()));
    startNewRound(player.scene());
    // Called twice on purpose: the second call must change nothing.
    startNewRound(player.scene());
    player.wait(500);
    expectFirstDay(player, 1);
    EXPECT_EQ(player.game().currentFactorySet[1], 7);
    EXPECT_FALSE(acts(player.game(), PowerUp::rage));
    EXPECT_EQ(player.scene().floor->workers[5]->slot().readyCount, 0);
}

TEST(NewRound, FreesWhoWasCaughtInIce) {
    Winner player(6);
    player.game().incidents[Incident::iceBlock] = {.activeFactory = 4,
                                                   .incidentStatus = List<int>::of(tablesPerFactory, 30)};
    player.scene().floor->incidents->refresh();
    // Makes sure that the ice really hides the workbench; otherwise its being visible at the end
    // would prove nothing.
    ASSERT_FALSE(player.scene().floor->workers[5]->workbench->visible);
    ASSERT_TRUE(buyTrophy(player.game(), player.scene().now()));
    startNewRound(player.scene());
    player.wait(500);
    expectFirstDay(player, 7);
    EXPECT_TRUE(player.scene().floor->workers[5]->workbench->visible);
}

/** Also when that of the day was collected before. */
TEST(NewRound, ItsPiggyBankWaitsUntilItIsCollected) {
    Winner player(1);
    // The bank counts as collected today, so only the new round can be the reason for another.
    player.game().lastBankCollectDay = dayOfYear(static_cast<Seconds>(player.clock.today()));
    ASSERT_TRUE(buyTrophy(player.game(), player.scene().now()));
    startNewRound(player.scene());
    player.wait(500);
    player.away(30);
    EXPECT_TRUE(player.scene().rewards->dailyBank);
    player.close();
    player.start();
    player.wait(Winner::loading);
    // A reference to the scene's own pointer, so the last check sees whether the bank has gone.
    const auto& bank = player.scene().rewards->dailyBank;
    ASSERT_TRUE(bank);
    player.tap(bank->pig);
    player.wait(1000);
    player.tap(bank->collectButton);
    player.away(30);
    EXPECT_GE(player.game().money, 2 * 10000);
    EXPECT_FALSE(bank);
}

/** The trophy was bought and saved; then the phone ended the game. */
TEST(NewRound, BeginsAtTheNextStartWhenItCouldNotBefore) {
    Winner player;
    ASSERT_TRUE(buyTrophy(player.game(), player.scene().now()));
    player.close();
    // The first start has to make up for the round that was bought, and the second must not begin
    // it again: the bills become 40 and stay 40.
    for (int start = 0; start < 2; ++start) {
        player.start();
        player.wait(Winner::loading);
        expectFirstDay(player, 1);
        player.handset.reset();
    }
}

}  // namespace
