/*
 * Checks what the rows of the shop show in many states of the game, and what a purchase from such
 * a row does. A row is a snapshot made by shopRow, and buyUpgrade gets it back together with the
 * game, so it can refuse when the two no longer agree. The first test walks through a table of
 * states and compares the rows. The others buy, let time pass or change the game between showing
 * and buying, and look at the bills, coins and upgrades that result.
 */
#include "game/shop_rows.h"

#include <gtest/gtest.h>

#include <functional>

#include "device/profile.h"
#include "game/countdowns.h"
#include "game/economy.h"
#include "game/new_game.h"
#include "game/robots.h"
#include "game/standing.h"
#include "game/upgrades.h"

namespace {

using Key = ShopRow::Key;
// A fixed moment handed to shopRow and buyUpgrade, so that each end time in the tests is simply
// this plus or minus some seconds.
constexpr Seconds now = 1'000'000;

// Any workerType but 0 would do for a taken table; the level and the other fields stay as they
// were.
void staff(Factory& factory) {
    for (WorkerStats& worker : factory.workerStats) worker.workerType = 1;
}

// Here buy takes a fresh row and uses it at once, so it can never be out of date. Tests about
// outdated rows keep a row and call buyUpgrade themselves.
class ShopRowsTest : public testing::Test {
  protected:
    ShopRow row(Upgrade upgrade) const { return shopRow(game, upgrade, now); }
    Factory& here() { return game.factory[game.currentFactory]; }
    void winTrophies(double count) { game.achievementProgress[Task::trophies] = count; }
    bool buy(Upgrade upgrade) { return buyUpgrade(game, upgrade, row(upgrade), now); }

    // The profile is used without a check, so one of this name must exist.
    Game game = newGame(*device::findProfile("android"));
};

/** A state, and what one of its rows must show. */
struct RowCase {
    const char* state;
    // May be empty, which leaves the new game as it is.
    std::function<void(Game&)> set;
    Upgrade upgrade;
    // When this is false the row must be hidden and nothing else is compared, so the key and price
    // given in such a case have no effect.
    bool shown;
    Key key;
    double price = 0;
    const char* title = nullptr;
    // Unlike title and words, this is compared in each shown row: leaving it out demands a title
    // without a number.
    const char* number = "";
    // Null means that the words don't matter, while an empty text demands that there are none.
    const char* words = nullptr;
};

TEST_F(ShopRowsTest, showWhatTheStateGives) {
    // The helpers return functions that run later, in the loop below, so they capture their
    // arguments by value: the arguments themselves are gone by then.
    const auto trophies = [](double count) {
        return [count](Game& g) { g.achievementProgress[Task::trophies] = count; };
    };
    // From 10 on, each master level adds 5: 55 is master 9, 60 is master 10 and 90 is master 16.
    // The row for better tools names the next one, so 55 shows 10.0 and 90 shows 17.0. At 210,
    // master 40, nothing better is left and that row disappears.
    const auto tools = [](double held) { return [held](Game& g) { g.goldToolsMultiplier = held; }; };
    // The row for a faster glove shows the level it leads to: level 1 offers 2.0 for 250 and level
    // 2 offers 3.0 for 500. At 0 there is no glove to improve and at 3 none better, so it is
    // hidden.
    const auto clicker = [](int level) { return [level](Game& g) { g.autoClickerLevel = level; }; };
    // The trophy takes the game out of its first round, in which the row for strong tables is
    // hidden unless a table is at its best.
    const auto tables = [](double times) {
        return [times](Game& g) {
            g.achievementProgress[Task::trophies] = 1;
            g.spaceMultiplier = times;
        };
    };
    const auto staffed = [](int factories) {
        return [factories](Game& g) {
            openFactories(g, factories);
            for (int i = 1; i <= factories; ++i) staff(g.factory[i]);
        };
    };
    // Hurrying costs one bill for each twenty minutes begun: 1200 seconds cost 1 and 1201 cost 2.
    // With 59 seconds left it is free.
    const auto builds = [](Seconds left) {
        return [left](Game& g) {
            g.buildFactoryId = 2;
            g.nextFactoryBuildEndTime = now + left;
        };
    };
    // A round ends 20 levels later with each trophy in these cases. At level 20 the row is hidden
    // without a trophy but offers level 21 with one; at level 40 one trophy no longer suffices. In
    // factory 6 level 1980 still offers the next without any.
    const auto waitsAt = [](int level, double won, int factory) {
        return [=](Game& g) {
            openFactories(g, 5);
            g.currentFactory = factory;
            g.achievementProgress[Task::trophies] = won;
            g.factory[factory].factoryLevel = level;
            g.factory[factory].upgradeRequired = true;
        };
    };
    // Both end times are set, so the same rest serves either row. Boss rage costs one bill for
    // each hour begun: 60 seconds cost 1, 3601 cost 2 and 43200 cost 12. The motivator asks 6 for
    // the same 43200. An end that has passed leaves both free to start.
    const auto rests = [&](Seconds left) {
        return [=](Game& g) {
            staffed(5)(g);
            g.bossRageBuildEndTime = now + left;
            g.motivator.motivatorBuildEndTime = now + left;
        };
    };
    const auto event = [](Game& g) { g.currentFactory = eventFactoryNumber; };

    // Each case starts from a new game, so its state must set up all it depends on. Several cases
    // come in pairs on either side of a limit, such as 1200 and 1201 seconds or two and three
    // staffed factories; moving a limit in the game means changing both.
    const RowCase cases[] = {
        {"new game", {}, Upgrade::profits, true, Key::price, 3, "multiplier"},
        {"best factory", [](Game& g) { g.factory[1].factoryUpgradeLevel = 10; }, Upgrade::profits, true,
         Key::done, 9999},
        {"strong boss", [](Game& g) { g.factory[1].bossLevel = 3, g.collectionPoints = 250; }, Upgrade::taps,
         true, Key::price, 4, "multiplier", "+2"},

        {"one factory", {}, Upgrade::nextFactory, true, Key::price, 100000, "factory2"},
        {"two factories", [](Game& g) { openFactories(g, 2); }, Upgrade::nextFactory, true, Key::price,
         600000},
        {"after a trophy", trophies(1), Upgrade::nextFactory, true, Key::price, 400000, "factory2"},
        {"almost built", builds(59), Upgrade::nextFactory, true, Key::price, 0, "building"},
        {"twenty minutes to build", builds(1200), Upgrade::nextFactory, true, Key::price, 1},
        {"a second more", builds(1201), Upgrade::nextFactory, true, Key::price, 2},
        {"all factories", [](Game& g) { openFactories(g, 5), g.achievementProgress[Task::trophies] = 2; },
         Upgrade::nextFactory, true, Key::price, 450000000, "robotShop"},
        {"robots bought", [](Game& g) { openFactories(g, 5), g.robotShopAvailable = true, haveRobots(g, 3); },
         Upgrade::nextFactory, true, Key::done, 50000000, "robotShop", "", "robotShopDesc1"},
        {"event", event, Upgrade::nextFactory, true, Key::price, 10000000, "robotShop"},

        {"end of the first round", waitsAt(20, 0, 3), Upgrade::nextLevels, false, Key::none},
        {"end of twenty levels", waitsAt(20, 1, 3), Upgrade::nextLevels, true, Key::price, 3000000, "level",
         "21"},
        {"end of the second round", waitsAt(40, 1, 3), Upgrade::nextLevels, false, Key::none},
        {"frozen", [&](Game& g) { waitsAt(20, 1, 3)(g), g.incidents[Incident::iceBlock].activeFactory = 3; },
         Upgrade::nextLevels, false, Key::none},
        {"late event", waitsAt(1980, 0, 6), Upgrade::nextLevels, true, Key::price, 91000000000, "level",
         "1981"},

        {"robot shop, one trophy",
         [](Game& g) { g.robotShopAvailable = true, g.achievementProgress[Task::trophies] = 1; },
         Upgrade::goldenRobots, false, Key::price, 15},
        {"robot shop, two trophies",
         [](Game& g) { g.robotShopAvailable = true, g.achievementProgress[Task::trophies] = 2; },
         Upgrade::goldenRobots, true, Key::price, 15},

        {"one staffed factory", staffed(1), Upgrade::motivator, true, Key::lock, 0, "motivator", "",
         "motivatorLocked"},
        {"two staffed factories", staffed(2), Upgrade::motivator, true, Key::start},
        {"four staffed factories", staffed(4), Upgrade::bossRage, true, Key::lock},
        {"five staffed factories", staffed(5), Upgrade::bossRage, true, Key::start},
        {"tired for a minute", rests(60), Upgrade::bossRage, true, Key::price, 1, "bossRage", "",
         "bossRageNow"},
        {"tired for an hour and a second", rests(3601), Upgrade::bossRage, true, Key::price, 2},
        {"tired for half a day", rests(43200), Upgrade::bossRage, true, Key::price, 12},
        {"the motivator is never dearer", rests(43200), Upgrade::motivator, true, Key::price, 6},
        {"rested long ago", rests(-5), Upgrade::bossRage, true, Key::start},
        {"wrapped up", [&](Game& g) { staffed(5)(g), g.incidents[Incident::bubbleWrap].activeFactory = 1; },
         Upgrade::bossRage, true, Key::none, 0, "bossRage", "", ""},

        {"two staffed factories", staffed(2), Upgrade::coinRain, true, Key::lock, 0, "coinRainTitle", "",
         "coinRainLocked"},
        {"three staffed factories", staffed(3), Upgrade::coinRain, true, Key::arrow},
        {"after a trophy", trophies(1), Upgrade::coinRain, true, Key::arrow},
        {"event", event, Upgrade::coinRain, true, Key::lock, 0, "coinRainTitle", "", ""},
        {"upgrade due",
         [](Game& g) { g.achievementProgress[Task::trophies] = 1, g.factory[1].upgradeRequired = true; },
         Upgrade::coinRain, true, Key::none},

        {"no tools", tools(1), Upgrade::tools, true, Key::price, 100, "goldenTools"},
        {"no tools", tools(1), Upgrade::betterTools, false, Key::price, 100},
        {"golden tools", tools(2), Upgrade::tools, true, Key::done, 100, "goldenTools"},
        {"golden tools", tools(2), Upgrade::betterTools, true, Key::price, 200, "jadeTools"},
        {"laser tools", tools(7), Upgrade::betterTools, true, Key::price, 999, "ludicrousTools"},
        {"ludicrous tools", tools(10), Upgrade::betterTools, true, Key::price, 800, "masterTools", ""},
        {"master 9", tools(55), Upgrade::betterTools, true, Key::price, 800, "masterTools", "10.0"},
        {"master 10", tools(60), Upgrade::betterTools, true, Key::price, 1000, "masterTools", "11.0"},
        {"master 12", tools(70), Upgrade::betterTools, true, Key::price, 1200, "masterTools", "13.0"},
        {"master 16", tools(90), Upgrade::betterTools, true, Key::price, 1400, "masterTools", "17.0"},
        {"best tools", tools(210), Upgrade::tools, true, Key::done, 1400, "masterTools", "40.0"},
        {"best tools", tools(210), Upgrade::betterTools, false, Key::price, 1400},

        {"no glove", clicker(0), Upgrade::autoClicker, true, Key::price, 150},
        {"no glove", clicker(0), Upgrade::fasterClicker, false, Key::none},
        {"glove", clicker(1), Upgrade::autoClicker, true, Key::done, 150, "autoClicker", "",
         "autoClickerPurchased"},
        {"glove", clicker(1), Upgrade::fasterClicker, true, Key::price, 250, "autoClicker", "2.0"},
        {"fast glove", clicker(2), Upgrade::fasterClicker, true, Key::price, 500, "autoClicker", "3.0"},
        {"fastest glove", clicker(3), Upgrade::fasterClicker, false, Key::none},

        {"first round", {}, Upgrade::strongTables, false, Key::price, 200},
        {"a table at its best", [](Game& g) { g.factory[1].tableLevel = maxTableLevel; },
         Upgrade::strongTables, true, Key::price, 200, "spaceDoubler", "2X"},
        {"strong tables", tables(2), Upgrade::strongTables, true, Key::done, 200, "spaceDoubler", "2X"},
        {"strong tables", tables(2), Upgrade::strongerTables, true, Key::price, 250, "strongTables3"},
        {"stronger tables", tables(3), Upgrade::strongerTables, true, Key::price, 300, "strongTables4"},
        {"strongest tables", tables(4), Upgrade::strongTables, true, Key::done, 300, "strongTables4"},
        {"strongest tables", tables(4), Upgrade::strongerTables, false, Key::none},

        {"nothing has happened yet", {}, Upgrade::megaphone, false, Key::price, 80},
        {"a medal waits", [](Game& g) { g.luckyLeafOwned = g.medalAvailable = true; }, Upgrade::luckyLeaf,
         true, Key::done, 50, "luckyLeaf", "", "alreadyOwnAMedal"},
    };
    for (const RowCase& c : cases) {
        // Some states appear more than once, so the row's number is needed to tell which case
        // failed.
        SCOPED_TRACE(std::string(c.state) + ", row " + std::to_string(static_cast<int>(c.upgrade)));
        game = newGame(*device::findProfile("android"));
        // Calling an empty std::function would throw.
        if (c.set) c.set(game);
        const ShopRow shown = row(c.upgrade);
        EXPECT_EQ(shown.shown, c.shown);
        if (!c.shown) continue;
        EXPECT_EQ(shown.key, c.key);
        EXPECT_EQ(shown.price.amount, c.price);
        EXPECT_EQ(shown.titleNumber, c.number);
        // Where no title is given the shown one is compared with itself, which can't fail.
        EXPECT_EQ(shown.title, c.title ? c.title : shown.title);
        EXPECT_EQ(shown.words, c.words ? c.words : shown.words);
    }
}

// The rage runs in factory 2 while the player stands in another one, and the row there must still
// say so. startedPowerUp isn't cleared between the two checks; the start time alone decides that
// an hour later it is over.
TEST_F(ShopRowsTest, whatRunsElsewhereIsInUseUntilItsTimeIsOver) {
    openFactories(game, 5);
    for (int i = 1; i <= 5; ++i) staff(game.factory[i]);
    game.factory[2].startedPowerUp = 5;
    game.factory[2].powerUpStartTime = now - 5;
    EXPECT_EQ(row(Upgrade::bossRage).key, Key::done);
    EXPECT_FALSE(buy(Upgrade::bossRage));
    game.factory[2].powerUpStartTime = now - 3600;
    EXPECT_EQ(row(Upgrade::bossRage).key, Key::start);
}

TEST_F(ShopRowsTest, buyOnlyWhatWasTapped) {
    game.bills = 5000;
    // The row offers golden tools for 100. With the multiplier at 2 they are owned already, so
    // buying must fail although 5000 bills would pay for it.
    const ShopRow golden = row(Upgrade::tools);
    game.goldToolsMultiplier = 2;  // a bundle came while the button sprang back
    EXPECT_FALSE(buyUpgrade(game, Upgrade::tools, golden, now));
    const ShopRow jade = row(Upgrade::betterTools);
    // The row showed jade tools, but at 3 the next purchase would give a better kind at another
    // price.
    game.goldToolsMultiplier = 3;
    EXPECT_FALSE(buyUpgrade(game, Upgrade::betterTools, jade, now));
    // Both upgrades belong to a factory, so a row shown in factory 1 must not be paid for in
    // factory 2.
    for (const Upgrade upgrade : {Upgrade::profits, Upgrade::taps}) {
        game.currentFactory = 1;
        const ShopRow first = row(upgrade);
        game.currentFactory = 2;  // another finger led there
        EXPECT_FALSE(buyUpgrade(game, upgrade, first, now));
    }
    game.currentFactory = 1;
    // Four refusals, and not one bill may be gone.
    EXPECT_EQ(game.bills, 5000);

    // The site was finished meanwhile: hurrying it must not begin the next one.
    game.money = 1e9;
    ASSERT_TRUE(buy(Upgrade::nextFactory));
    // The same upgrade now means something else: while the site is being built, its row sells the
    // finish for bills.
    const ShopRow hurry = row(Upgrade::nextFactory);
    EXPECT_EQ(hurry.price, (Price{1, Currency::bills}));
    endPeriod(game, Countdown::nextFactory);
    openNextFactory(game);
    // The coins left would pay for a third factory, so the refusal has to come from the outdated
    // row and not from an empty purse.
    EXPECT_FALSE(buyUpgrade(game, Upgrade::nextFactory, hurry, now));
    EXPECT_EQ(game.buildFactoryId, 0);
    EXPECT_EQ(factoriesOpen(game), 2);
}

TEST_F(ShopRowsTest, payAndGiveBothOrNeither) {
    // One bill short of the 100 that golden tools cost.
    game.bills = 99;
    EXPECT_FALSE(buy(Upgrade::tools));
    EXPECT_EQ(game.goldToolsMultiplier, 1);
    // Exactly enough for both: 100 for the tools and 3 for the profits, which leaves 0.
    game.bills = 103;
    EXPECT_TRUE(buy(Upgrade::tools));
    EXPECT_TRUE(buy(Upgrade::profits));
    EXPECT_EQ(game.bills, 0);
    EXPECT_EQ(game.goldToolsMultiplier, 2);
    EXPECT_EQ(here().factoryUpgradeLevel, 2);

    game.money = 100000;
    EXPECT_TRUE(buy(Upgrade::nextFactory));
    EXPECT_EQ(game.money, 0);
    // The second factory takes 120 seconds to build. That is less than twenty minutes, so a single
    // bill finishes it below.
    EXPECT_EQ(game.nextFactoryBuildEndTime, now + 120);
    game.bills = 1;
    // The second purchase from this row hurries the site: the factory is open at once and no site
    // remains.
    EXPECT_TRUE(buy(Upgrade::nextFactory));
    EXPECT_EQ(game.bills, 0);
    EXPECT_EQ(game.buildFactoryId, 0);
    EXPECT_TRUE(game.factory[2].opened);
}

// The glove and its faster version are bought under two types of offer. Type 2 runs on untouched;
// type 3 ends, and then both its end time and its type go back to 0.
TEST_F(ShopRowsTest, aBoughtGloveEndsItsSpecialOffer) {
    game.bills = 1000;
    game.specialOfferEndTime = now + 100;
    game.iapData.currentOfferType = 2;  // of tools
    EXPECT_TRUE(buy(Upgrade::autoClicker));
    EXPECT_EQ(game.specialOfferEndTime, now + 100);
    game.iapData.currentOfferType = 3;
    EXPECT_TRUE(buy(Upgrade::fasterClicker));
    EXPECT_EQ(game.specialOfferEndTime, 0);
    EXPECT_EQ(game.iapData.currentOfferType, 0);
}

// The states add up, as nothing is taken back between the checks. What was unlocked last hides
// what came before: the trophy replaces coinRain by strongTables although three factories are
// still staffed.
TEST_F(ShopRowsTest, announceEachNewThingOnce) {
    EXPECT_EQ(newestItem(game), NewItem::none);
    game.incidents[Incident::iceBlock].activeFactory = 1;  // it hides the padlock, and unlocks nothing
    EXPECT_EQ(newestItem(game), NewItem::none);
    openFactories(game, 3);
    for (int i = 1; i <= 3; ++i) staff(game.factory[i]);
    EXPECT_EQ(newestItem(game), NewItem::coinRain);
    winTrophies(1);
    EXPECT_EQ(newestItem(game), NewItem::strongTables);
    game.blockerIncidentShown = true;
    EXPECT_EQ(newestItem(game), NewItem::megaphone);
}

// The answer is the number of the table whose worker resigns, or 0 if nobody does. Nobody has to
// go while an open factory has free tables, as the fifth does at first.
TEST_F(ShopRowsTest, clonesMakeSomebodyResignWhereAllIsFull) {
    openFactories(game, 5);
    for (int i = 1; i <= 4; ++i) staff(game.factory[i]);
    EXPECT_EQ(resignOverClones(game, 4), 0);
    staff(game.factory[5]);
    here().workerStats[4].robotType = 3;
    here().workerStats[3].isEOTD = true;
    EXPECT_EQ(resignOverClones(game, 3), 4);  // the employee of the day stays
    EXPECT_EQ(game.incidents[Incident::resignation].incidentStatus[4], 1003);
    // The table is free at once, while the resignation stays on record and blocks a second one.
    EXPECT_FALSE(employed(here().workerStats[4]));
    EXPECT_EQ(resignOverClones(game, 5), 0);  // one at a time
}

}  // namespace
