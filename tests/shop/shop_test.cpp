/*
 * Plays the shop through a simulated player and checks the game's state and the objects on screen
 * after each step. The fixture waits until the game is loaded and hands out bills and money. Its
 * steps build on each other: open() turns to the shop, tap() scrolls to a row and presses its key,
 * and buy() puts waits around that. Time moves on by the player's waits, absences and restarts, so
 * their lengths and order are part of what is tested.
 */
#include "shop/shop.h"
#include "game/standing.h"

#include <gtest/gtest.h>

#include "floor/bonus_job.h"
#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/order_board.h"
#include "floor/power_ups.h"
#include "floor/speech_bubble.h"
#include "floor/tutorials.h"
#include "floor/worker.h"
#include "game/economy.h"
#include "game/job_offer.h"
#include "game/staff.h"
#include "management/management.h"
#include "management/worker_card.h"
#include "player.h"
#include "scene/bill_tv.h"
#include "scene/catalogue.h"
#include "scene/clipboard.h"
#include "scene/game_ads.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"
#include "shop/coin_rain_dialog.h"
#include "shop/gym_sign.h"
#include "shop/upgrade_list.h"

namespace {

constexpr int loaded = 6000;
constexpr int bought = 400;    // a tap, the button's spring, and what follows
constexpr int scrolled = 400;  // a player needs time for it, and to see what has come

class ShopTest : public testing::Test {
  protected:
    // The balances are set after loading, on the game that is then in place. Expected sums start
    // from 5000 bills and 1e9 money unless a test sets its own, as in 4997 after one purchase for
    // 3 bills.
    ShopTest() {
        player.wait(loaded);
        player.game().bills = 5000;
        player.game().money = 1e9;
        player.game().shopTutorialNumber = 3;
    }

    Game& game() { return player.game(); }
    Scene& scene() { return player.scene(); }
    Shop& shop() { return *scene().shop; }
    void open() {
        player.tap(scene().tabs->tabs[3]);
        player.wait(bought);
        ASSERT_EQ(game().selectedTab, 3);
    }
    /** Scrolls there as a player would have, and taps the price. */
    void tap(Upgrade upgrade) {
        const auto& row = shop().upgrades->row(upgrade);
        ASSERT_TRUE(row.group->visible);
        shop().upgrades->list.goTo(row.group->y - 200);
        // No wait follows here, so a test can step in while the button still springs back.
        player.tap(row.button.group);
    }
    // The wait before the tap matters as much as the one after it: a key that has just moved under
    // the finger doesn't sell at once. One purchase therefore takes at least 400 + 400 = 800 of
    // waiting.
    void buy(Upgrade upgrade) {
        player.wait(scrolled);
        tap(upgrade);
        player.wait(bought);
    }
    // Factories count from 1. Each worker in them gets at least type 1: a 0 becomes 1, while a 3
    // stays 3.
    void staff(int factories) {
        openFactories(game(), factories);
        for (int i = 1; i <= factories; ++i) {
            for (WorkerStats& worker : game().factory[i].workerStats)
                worker.workerType = std::max(1, worker.workerType);
        }
    }

    Player player;
};

// The twelve purchases come to 1379 bills, so the 5000 last for all of them. Their order matters
// where one builds on another: tools bring the multiplier to 2 and better tools to 3, and the
// tables go the same way.
TEST_F(ShopTest, everyUpgradeIsPaidAndChangesTheFloor) {
    game().achievementProgress[Task::trophies] = 2;
    game().robotShopAvailable = true;
    game().blockerIncidentShown = true;
    open();
    const auto costs = [&](Upgrade upgrade, double bills) {
        const double before = game().bills;
        buy(upgrade);
        EXPECT_EQ(before - game().bills, bills) << static_cast<int>(upgrade);
    };
    costs(Upgrade::profits, 3);
    EXPECT_EQ(harvestMultiplier(game()), 2);
    costs(Upgrade::taps, 1);
    EXPECT_EQ(game().factory[1].bossLevel, 2);
    costs(Upgrade::goldenRobots, 15);
    EXPECT_EQ(game().goldenRobotMultiplier, 2);
    costs(Upgrade::tools, 100);
    EXPECT_EQ(game().goldToolsMultiplier, 2);
    EXPECT_EQ(scene().floor->orderBoard->multiplierText->letters(), "X 4");
    costs(Upgrade::betterTools, 200);
    costs(Upgrade::autoClicker, 150);
    EXPECT_TRUE(scene().floor->orderBoard->autoClickerIndicator->visible);
    costs(Upgrade::fasterClicker, 250);
    costs(Upgrade::luckyLeaf, 50);
    costs(Upgrade::cloneMachine, 80);
    costs(Upgrade::megaphone, 80);
    const int room = scene().floor->workers[5]->tableCapacity();
    costs(Upgrade::strongTables, 200);
    EXPECT_EQ(scene().floor->workers[5]->tableCapacity(), 2 * room);
    costs(Upgrade::strongerTables, 250);

    // All of it is there tomorrow.
    const double bills = game().bills;
    player.close();
    player.start();
    player.wait(loaded);
    EXPECT_EQ(game().bills, bills);
    EXPECT_EQ(game().goldToolsMultiplier, 3);
    EXPECT_EQ(game().spaceMultiplier, 3);
    EXPECT_TRUE(game().luckyLeafOwned && game().cloneMachineOwned && game().megaphoneOwned);
}

// The place is noted straight after the tap, before better tools push the auto clicker down. The
// first tap there comes 400 after the purchase and must sell nothing; the second, 400 later, lifts
// the multiplier from 2 to 3.
TEST_F(ShopTest, whatComesToLieUnderTheFingerIsntSoldAtOnce) {
    open();
    const Ref<Object> clicker = shop().upgrades->row(Upgrade::autoClicker).button.group;
    tap(Upgrade::tools);
    const auto place = clicker->bounds().middle();
    player.wait(bought);
    EXPECT_GT(clicker->bounds().yMin, place.y) << "better tools have pushed it down";
    player.tap(place.x, place.y);
    player.wait(bought);
    EXPECT_EQ(game().goldToolsMultiplier, 2);
    player.tap(place.x, place.y);
    player.wait(bought);
    EXPECT_EQ(game().goldToolsMultiplier, 3);
}

// Each machine starts without a charge, so the bills are still 5000 in both rounds. After 300 away
// it has stopped and its row is back; starting the rage again before it has rested costs 12.
TEST_F(ShopTest, machinesStartOnTheFloorAndRestAfterwards) {
    staff(5);
    open();
    for (const auto& [upgrade, type] :
         {std::pair{Upgrade::motivator, PowerUp::motivator}, std::pair{Upgrade::bossRage, PowerUp::rage}}) {
        buy(upgrade);
        EXPECT_EQ(game().selectedTab, 1);
        EXPECT_EQ(runningIn(game().factory[1]), type);
        EXPECT_EQ(game().bills, 5000);
        player.away(300);
        player.putAside();
        EXPECT_EQ(runningIn(game().factory[1]), PowerUp::none);
        open();
        EXPECT_TRUE(shop().upgrades->row(upgrade).button.group->visible);
    }
    buy(Upgrade::bossRage);
    EXPECT_EQ(game().bills, 5000 - 12);
}

TEST_F(ShopTest, fiveFactoriesLeadToTheFirstRobot) {
    // Each round opens one factory with two presses of the same key: the first starts the building
    // for money, the second finishes it for bills.
    for (int factory = 2; factory <= 5; ++factory) {
        open();
        buy(Upgrade::nextFactory);
        buy(Upgrade::nextFactory);  // it is ready at once, for bills
        ASSERT_EQ(factoriesOpen(game()), factory);
        player.putAside();
    }
    const double money = game().money;
    open();
    buy(Upgrade::nextFactory);
    EXPECT_EQ(money - game().money, 5e7);
    WorkerStats& worker = game().factory[1].workerStats[5];
    worker.level = mostPersonLevel;
    player.tap(scene().tabs->tabs[2]);
    player.wait(bought);
    player.tap(scene().management->cards[5]->key);
    player.wait(2000);
    EXPECT_NE(worker.robotType, 0);
}

// The power-up has to outlast the steps between the two measurements, or the last comparison would
// fail for that reason alone.
TEST_F(ShopTest, goldenRobotsKeepTheUniformsOn) {
    game().achievementProgress[Task::trophies] = 2;
    game().robotShopAvailable = true;
    scene().floor->powerUps->startPowerUp(PowerUp::speed);
    const double boost = workBoost(game());
    // Without this a power-up that did nothing would pass too, as 1 equals 1.
    ASSERT_GT(boost, 1);
    open();
    buy(Upgrade::goldenRobots);
    EXPECT_EQ(game().goldenRobotMultiplier, 2);
    EXPECT_EQ(workBoost(game()), boost);
}

TEST_F(ShopTest, aFactoryIsBuiltWhetherThePlayerWaitsOrNot) {
    open();
    buy(Upgrade::nextFactory);
    EXPECT_EQ(game().buildFactoryId, 2);
    EXPECT_EQ(game().money, 1e9 - 100000);
    // With the 400 that buy() waits after its tap, the factory is still unfinished at 100,400 and
    // open at 121,400, so its end must lie between the two.
    player.wait(100'000);
    EXPECT_EQ(factoriesOpen(game()), 1);
    player.wait(21'000);
    EXPECT_EQ(factoriesOpen(game()), 2);
    EXPECT_EQ(game().buildFactoryId, 0);

    // The next one is finished while the game is put away, the one after while it is closed.
    buy(Upgrade::nextFactory);
    player.away(3601);
    player.putAside();
    player.wait(100);
    EXPECT_EQ(factoriesOpen(game()), 3);
    open();
    buy(Upgrade::nextFactory);
    player.close();
    player.clock.advance(43'201'000);
    player.start();
    player.wait(loaded);
    EXPECT_EQ(factoriesOpen(game()), 4);
    EXPECT_TRUE(game().factory[4].opened);
}

/** The list of what was earned comes first. */
TEST_F(ShopTest, theWayToTheFirstNewFactoryIsShownAlsoWhenItWasBuiltOvernight) {
    open();
    buy(Upgrade::nextFactory);
    player.close();
    player.clock.advance(400'000);
    player.start();
    player.wait(loaded);
    ASSERT_EQ(factoriesOpen(game()), 2);
    ASSERT_TRUE(scene().overlays.collectDialog->visible);
    player.wait(3000);
    player.putAside();
    bool shown = false;
    // The hand may not exist yet or may be out of sight at one moment, so it is looked for up to
    // 30 times, 200 apart: 6000 at most.
    for (int i = 0; i < 30 && !shown; ++i) {
        player.wait(200);
        shown = scene().floor->tutorials->hand && scene().floor->tutorials->hand->hand->shown();
    }
    EXPECT_TRUE(shown);
}

TEST_F(ShopTest, aHurryThatComesTooLateCostsNothing) {
    open();
    buy(Upgrade::nextFactory);
    const double money = game().money;
    // The building's end is set to this moment, followed by tap() and not buy(), whose first wait
    // would let the factory finish before the press. The key still means a hurry, but the counter
    // opens the factory before the sale; nothing may be paid, nor the next building started.
    game().nextFactoryBuildEndTime = static_cast<Seconds>(player.clock.today());
    tap(Upgrade::nextFactory);
    scene().counter(Countdown::nextFactory).updateTime();  // ready, while the button springs back
    player.wait(bought);
    EXPECT_EQ(factoriesOpen(game()), 2);
    EXPECT_EQ(game().buildFactoryId, 0);
    EXPECT_EQ(game().money, money);
    EXPECT_EQ(game().bills, 5000);
}

// Both rests have 50 left, yet only the rage's row already offers a start; the motivator's still
// asks a price. The free last minute thus holds for the first and not for the second.
TEST_F(ShopTest, theLastMinuteOfARestIsFree) {
    staff(5);
    const auto now = static_cast<Seconds>(player.clock.today());
    game().bossRageBuildEndTime = game().motivator.motivatorBuildEndTime = now + 50;
    EXPECT_EQ(shopRow(game(), Upgrade::bossRage, now).key, ShopRow::Key::start);
    EXPECT_EQ(shopRow(game(), Upgrade::motivator, now).key, ShopRow::Key::price);
    open();
    buy(Upgrade::bossRage);
    EXPECT_TRUE(acts(game(), PowerUp::rage));
    EXPECT_EQ(game().bills, 5000);
}

TEST_F(ShopTest, whoLacksBillsIsShownWhereTheyAre) {
    game().bills = 99;
    open();
    buy(Upgrade::tools);
    EXPECT_EQ(game().bills, 99);
    EXPECT_EQ(game().goldToolsMultiplier, 1);
    const auto page = shop().clipboard->page(Clipboard::upgrades)->bounds();
    player.tap(0.75 * player.width(), page.yMin - 0.1 * page.height());
    player.wait(bought);
    EXPECT_EQ(shop().clipboard->shown(), Clipboard::bills);
    EXPECT_TRUE(shop().billPage()->visible);
}

// The shop follows the finger: ten moves of 30 shift it by 300, and on release it returns to its
// old x with the next factory. The purchase afterwards has to count for factory 2.
TEST_F(ShopTest, aSwipeLeadsTheShopToTheNextFactory) {
    staff(2);
    open();
    const double x = shop().group->x;
    const double y = shop().group->y;
    using Phase = stage::Touch::Phase;
    stage::Stage& stage = player.handset->stage;
    stage.touch(Phase::began, 1, x, y);
    for (int i = 1; i <= 10; ++i) {
        stage.touch(Phase::moved, 1, x - 30 * i, y + i);
        player.wait(20);
    }
    EXPECT_NEAR(shop().group->x, x - 300, 1);
    stage.touch(Phase::ended, 1, x - 300, y + 10);
    player.wait(1000);
    EXPECT_EQ(game().currentFactory, 2);
    EXPECT_EQ(shop().group->x, x);
    EXPECT_TRUE(shop().group->visible);
    buy(Upgrade::profits);
    EXPECT_EQ(game().factory[2].factoryUpgradeLevel, 2);

    player.wait(scrolled);
    const Bounds key = shop().upgrades->row(Upgrade::profits).button.group->bounds();
    // The finger comes down 30 left of the key and slides over it: the second move is at -30 + 50
    // = 20 past its left edge. This must turn back to factory 1 without buying, so the level stays
    // 2.
    stage.touch(Phase::began, 1, key.xMin - 30, key.middle().y);
    for (int i = 1; i <= 6; ++i) {
        stage.touch(Phase::moved, 1, key.xMin - 30 + 25 * i, key.middle().y);
        player.wait(20);
    }
    stage.touch(Phase::ended, 1, key.xMin + 120, key.middle().y);
    player.wait(1000);
    EXPECT_EQ(game().currentFactory, 1) << "over a key";
    EXPECT_EQ(game().factory[2].factoryUpgradeLevel, 2);
}

TEST_F(ShopTest, aSlantingScrollTurnsNothing) {
    staff(3);
    game().factory[1].factoryLevel = 5;
    scene().gameAds->videoAdAvailable = true;
    using Phase = stage::Touch::Phase;
    const Ref<Group>& moves = shop().group;
    const double home = moves->x;
    const double far = 0.25 * player.height();
    // Slope is the way aside for each unit up. At 0.8 and steps of 23 a move goes 18.4 aside, and
    // still the list must take the whole gesture.
    for (const double slope : {0.4, 0.6, 0.8})
        for (const double step : {5.0, 11.0, 23.0}) {
            SCOPED_TRACE(testing::Message() << slope << " aside, " << step << " at once");
            player.wait(600);
            // Leaving the shop and coming back makes the television enter anew in each round, so
            // the scroll begins during its entry and must not keep it from its resting place.
            player.tap(scene().tabs->tabs[floorTab]);
            player.wait(1000);
            player.tap(scene().tabs->tabs[shopTab]);
            player.wait(180);  // the television is on its way in
            shop().upgrades->list.goTo(0);
            const Point from{0.6 * player.width(), 0.8 * player.height()};
            const auto touch = [&](Phase phase, double up) {
                player.handset->touch(phase, 1, from.x - slope * up, from.y - up);
                player.wait(20);
            };
            touch(Phase::began, 0);
            for (double up = step; up <= far; up += step) touch(Phase::moved, up);
            EXPECT_GT(shop().upgrades->list.scrolled(), 0.8 * far);
            EXPECT_EQ(moves->x, home);
            touch(Phase::ended, far);
            player.wait(600);
            EXPECT_EQ(game().currentFactory, 1);
            EXPECT_EQ(moves->x, home);
            EXPECT_EQ(shop().tv->group->x, shop().tv->group.rest.x);
        }
}

TEST_F(ShopTest, twoTapsBuyOnce) {
    open();
    // tap() doesn't wait, so the second press comes while the first is still being handled. One
    // purchase for 3 bills leaves 4997.
    tap(Upgrade::profits);
    tap(Upgrade::profits);
    player.wait(bought);
    EXPECT_EQ(game().factory[1].factoryUpgradeLevel, 2);
    EXPECT_EQ(game().bills, 4997);
}

// The same key starts the building and then hurries it. Presses that run on from the start must
// not be taken for a hurry; after a pause of 1000 a new tap is, and opens factory 3.
TEST_F(ShopTest, whoeverTapsOnABuildingSiteDoesntHurryIt) {
    staff(2);
    open();
    const auto& row = shop().upgrades->row(Upgrade::nextFactory);
    shop().upgrades->list.goTo(row.group->y - 200);
    player.tapOn(row.button.group);
    EXPECT_EQ(game().buildFactoryId, 3);
    EXPECT_EQ(game().bills, 5000);
    player.wait(1000);
    player.tap(row.button.group);
    player.wait(bought);
    EXPECT_EQ(factoriesOpen(game()), 3);
}

// The finger goes down on one offer and lifts after another has taken its place: the next
// factory's profits, or the building after the one just completed. Nothing may be paid for either.
TEST_F(ShopTest, whatStoodUnderTheFingerIsBoughtOrNothing) {
    staff(2);
    // The first factory's profits start at level 1, so turning to the second changes what the key
    // offers.
    game().factory[2].factoryUpgradeLevel = 5;
    open();
    const struct {
        Upgrade pressed;
        std::function<void()> meanwhile;
    } cases[] = {
        {Upgrade::profits, [this] { player.tap(scene().statusBar->rightButton); }},
        {Upgrade::nextFactory, [this] { game().nextFactoryBuildEndTime = scene().now(); }},
    };
    for (const auto& test : cases) {
        if (test.pressed == Upgrade::nextFactory) buy(test.pressed);  // and now it can be hurried
        player.wait(1000);
        const auto& row = shop().upgrades->row(test.pressed);
        shop().upgrades->list.goTo(row.group->y - 200);
        const double bills = game().bills, money = game().money;
        const auto key = row.button.group->bounds().middle();
        const auto touch = [&](stage::Touch::Phase phase) { player.handset->touch(phase, 2, key.x, key.y); };
        touch(stage::Touch::Phase::began);
        test.meanwhile();
        player.wait(1100);
        touch(stage::Touch::Phase::ended);
        player.wait(bought);
        EXPECT_EQ(game().bills, bills);
        EXPECT_EQ(game().money, money);
    }
}

// While the first rain is free, button 2 doesn't exist and button 1 accepts it. Later button 2
// costs 5000 - 4960 = 40 bills and lifts the factory from level 4 to 19, which is 15 levels.
TEST_F(ShopTest, theFirstCoinRainIsFree) {
    staff(3);
    open();
    buy(Upgrade::coinRain);
    ASSERT_TRUE(shop().coinRain);
    player.wait(1000);
    EXPECT_FALSE(shop().coinRain->buttons[2]);
    const double money = game().money;
    player.tap(shop().coinRain->buttons[1]->group);
    player.wait(bought);
    EXPECT_FALSE(shop().coinRain);
    EXPECT_GT(game().money, money);
    EXPECT_EQ(game().bills, 5000);
    EXPECT_EQ(game().factory[1].factoryLevel, 4);

    buy(Upgrade::coinRain);
    EXPECT_FALSE(shop().coinRain);  // it still rains
    player.wait(1500);
    buy(Upgrade::coinRain);
    player.wait(1000);
    ASSERT_TRUE(shop().coinRain);
    player.tap(shop().coinRain->buttons[2]->group);
    player.wait(bought);
    EXPECT_EQ(game().bills, 4960);
    EXPECT_EQ(game().factory[1].factoryLevel, 19);
}

TEST_F(ShopTest, noWayLeadsToOtherFactoriesWhileCoinsAreOffered) {
    staff(3);
    open();
    const Ref<Sprite> next = scene().statusBar->rightButton;
    // The second round is there for its first check: closing the dialog has to bring the button
    // back.
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(next->shown());
        buy(Upgrade::coinRain);
        ASSERT_TRUE(shop().coinRain);
        EXPECT_FALSE(next->shown() || scene().statusBar->factoryButton->shown());
        shop().closeCoinRain();
        player.wait(20);
    }
}

TEST_F(ShopTest, theBossPointsAtTheTelevisionAsLongAsItIsThere) {
    game().factory[1].factoryLevel = 5;
    scene().gameAds->videoAdAvailable = true;
    player.wait(4000);  // he says the slogan first
    open();
    const auto& bubble = scene().floor->speechBubble->billText;
    EXPECT_TRUE(shop().tv->group->visible && bubble->shown());
    scene().gameAds->videoAdAvailable = false;
    player.wait(1500);
    EXPECT_FALSE(shop().tv->group->visible || bubble->shown());
}

/** His bubble would hide it, with whatever he was asked last. */
TEST_F(ShopTest, theBossLeavesTheGymsSignInSight) {
    // Four ways to make the boss speak follow each other in the same game, and 5000 after each his
    // bubble must be gone.
    game().achievementProgress[Task::trophies] = 1;
    game().factory[1].tableLevel = 15;  // nobody falls asleep
    game().bills = 0;
    player.wait(loaded);
    open();
    const auto askForBills = [this] {
        scene().statusBar->billShopWanted();
        player.wait(1000);
    };
    const std::function<void()> ways[] = {
        [this] { tap(Upgrade::profits); },
        [&] {
            askForBills();
            player.handset->back();
        },
        [&] {
            askForBills();
            player.away(1000);
            player.putAside();
        },
        [this] {  // a power-up hides it for a while, and what it made counts for a job
            offerBonusJob(game());
            scene().floor->bonusJob->startBonusJob(true);
            scene().floor->powerUps->startPowerUp(PowerUp::speed);
            player.wait(bought);
            open();
            ASSERT_TRUE(scene().floor->speechBubble->group->shown());
            player.wait(20000);
        },
    };
    for (const auto& way : ways) {
        way();
        player.wait(5000);
        // These rule out other reasons for a missing bubble before the bubble itself is checked.
        ASSERT_TRUE(shop().tv->group->shown() && shop().gymSign->group->shown());
        ASSERT_FALSE(scene().floor->boss->isSleeping);
        EXPECT_FALSE(scene().floor->speechBubble->group->shown()) << &way - ways;
    }
}

TEST_F(ShopTest, twoFingersDoNotStartAVideoAndTheGym) {
    game().achievementProgress[Task::trophies] = 1;
    open();
    const Ref<Group> tv = shop().tv->group;
    const Ref<Group> sign = shop().gymSign->group;
    using Phase = stage::Touch::Phase;
    const auto touch = [&](Phase phase, const Ref<Group>& object) {
        const auto place = object->bounds().middle();
        player.handset->touch(phase, object == tv ? 1 : 2, place.x, place.y);
    };
    // The television is held by finger 1 and the sign by finger 2, and they are released 40 apart.
    // The first release wins, and the other must do nothing.
    for (const bool gymFirst : {false, true}) {
        scene().gameAds->videoAdAvailable = game().networkTimeAvailable = true;
        game().networkTimeOffset = 0;
        player.wait(1000);
        ASSERT_TRUE(tv->visible && sign->visible);
        touch(Phase::began, tv);
        touch(Phase::began, sign);
        player.wait(100);
        touch(Phase::ended, gymFirst ? sign : tv);
        player.wait(40);
        touch(Phase::ended, gymFirst ? tv : sign);
        player.wait(300);
        EXPECT_EQ(shop().tv->busy(), !gymFirst);
        EXPECT_EQ(inGym(game()), gymFirst);
        // Long enough for the video to end. Only after that round is the shop opened again, since
        // the other one ends in the gym and is the last.
        player.wait(30'000);
        if (!gymFirst) open();
    }
}

}  // namespace
