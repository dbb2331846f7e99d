/*
 * Works out what each row of the shop shows: keys of texts and pictures, a step, a price and the
 * state of its button. shopRow picks the function for an upgrade, and that one builds the row anew
 * from the game and, where something counts down, from the time. The game is only read here, so
 * rows can be asked for as often as wanted. Most rows are first given a price by sellFor or
 * sellOnce, and special states then overwrite the key. The questions at the end, what is unlocked
 * and what is new, rest on the same conditions as the rows.
 */
#include "game/shop_rows.h"

#include <algorithm>

#include "game/boosts.h"
#include "game/discoveries.h"
#include "game/economy.h"
#include "game/hurry.h"
#include "game/level_bar.h"
#include "game/owned.h"
#include "game/prices.h"
#include "game/staff.h"
#include "game/standing.h"
#include "game/work.h"
#include "stage/object.h"

namespace {

using Key = ShopRow::Key;

// At this level the row counts as owned and names no next value.
constexpr int mostSteps = 10;
constexpr int lastRainLevel = 1980;
constexpr int goldenRobotsTrophies = 2;
constexpr int boredRobots = 3;  // so many were bought: the shop has something else to say

constexpr int forCoinRain = 3;  // fully staffed factories

// Bills
constexpr double goldenRobotsPrice = 15;
constexpr double eventGoldenRobotsPrice = 10;
constexpr double luckyLeafPrice = 50;
constexpr double cloneMachinePrice = 80;
constexpr double megaphonePrice = 80;
// Lists count from 1 here: the first clicker costs 150, the second 250, the third 500.
const List<double> autoClickerPrices{150, 250, 500};   // by level + 1
const List<double> strongTablesPrices{200, 250, 300};  // by what the tables hold

struct Tools {
    double multiplier;
    const char* title;
    const char* picture;
    const char* words;
    double price;
};
// Found by the exact multiplier. One that isn't listed, such as 15, makes toolsRow show a master's
// tools.
constexpr Tools allTools[] = {
    {2, "goldenTools", "goldentool", "allProfitsDoubled", 100},
    {3, "jadeTools", "jadetool", "allProfitsTripled", 200},
    {4, "diamondTools", "diamondtool", "allProfits4x", 300},
    {5, "dragonTools", "dragontool", "allProfits5x", 250},
    {6, "adamTools", "adamtool", "allProfits6x", 250},
    {7, "laserTools", "lasertool", "allProfits7x", 250},
    {10, "ludicrousTools", "luditool", "allProfits10x", 999},
};
/** From 15 on all tools are a master's, and dearer the better those are that the player has. */
constexpr struct {
    // The highest multiplier already held for which this price still applies. The entries must
    // rise, since the first that fits is taken.
    double upTo;
    double price;
} mastersPrices[] = {{55, 800}, {65, 1000}, {85, 1200}, {maxToolLevel, 1400}};
constexpr double mastersFrom = 10;
constexpr double mastersStep = 5;

// Pictures go by the set that a factory wears in this round, not by its number.
std::string pictureOf(const Game& game, int factory) {
    return std::to_string(game.currentFactorySet[factory]);
}

// Also sets the key, so a caller that wants another state must set it afterwards.
void sellFor(ShopRow& row, double amount, Currency currency = Currency::bills) {
    row.key = Key::price;
    row.price = {amount, currency};
}

/** Owned for good, or to be had for bills. */
void sellOnce(ShopRow& row, bool owned, double bills) {
    // The price stays in the row when the thing is owned; only the key tells the difference.
    sellFor(row, bills);
    if (owned) row.key = Key::done;
}

// The factory on screen

void showSteps(ShopRow& row, int level, const List<double>& values, const List<double>& prices) {
    row.title = "multiplier";
    row.level = level;
    row.step = level + 1;
    row.value = values[level];
    // Past the last step there is no further value to look up.
    if (level < mostSteps) row.nextValue = values[level + 1];
    sellOnce(row, level >= mostSteps, prices[level]);
}

ShopRow profits(const Game& game) {
    ShopRow row{.picture = pictureOf(game, game.currentFactory),
                .sign = inEvent(game) ? "eventcoin" : "coin",
                .factory = game.currentFactory};
    showSteps(row, factoryHere(game).factoryUpgradeLevel, factoryBonusMultiplier, factoryUpgradeBills);
    return row;
}

ShopRow taps(const Game& game) {
    ShopRow row{.picture = "boss" + pictureOf(game, game.currentFactory),
                .sign = "finger",
                .factory = game.currentFactory};
    showSteps(row, factoryHere(game).bossLevel, clickPowerMultiplier, bossUpgradeBills);
    // The bonus from the collection stands beside the title, as "+5", and isn't part of the row's
    // value.
    const int collected = collectionTapBonus(game.collectionPoints);
    if (collected > 0) row.titleNumber = "+" + std::to_string(collected);
    return row;
}

ShopRow robotShop(const Game& game) {
    const bool event = inEvent(game);
    ShopRow row{.title = "robotShop",
                .picture = event ? "eventrobotshop" : "robotshop",
                .sign = event ? "factory" : "robot"};
    // Paid in the coins of the place the player is in, event or round.
    sellFor(row, robotShopPrice(game), coinsOf(game));
    row.words = "maximizeProfits";
    row.dark = !affords(game, row.price);
    if (!robotShopOpen(game)) return row;
    // An open shop replaces the price key from above, and is never dark, whatever the player can
    // afford.
    row.key = Key::done;
    row.dark = false;
    // Only before the first trophy, and from three robots on.
    const bool bored = trophiesWon(game) == 0 && robotsOwned(game) >= boredRobots;
    row.words = bored ? "robotShopDesc1" : "robotShopDesc2";
    return row;
}

ShopRow nextFactory(const Game& game, Seconds now) {
    // In an event, or with every factory of the round open, there is nothing to build, and the
    // robot shop takes this place.
    if (inEvent(game) || factoriesOpen(game) >= factoriesPerRound) return robotShop(game);
    const int next = factoriesOpen(game) + 1;
    ShopRow row{.sign = "factory", .step = static_cast<double>(next)};
    // 0 means that nothing is being built, so the next factory is offered for coins. Otherwise the
    // row counts down and sells the rest of the building time for bills.
    if (game.buildFactoryId == 0) {
        row.title = "factory" + std::to_string(next);
        row.words = "buildANewFactory";
        row.picture = "crane";
        sellFor(row, newFactoryPrice(game), Currency::coins);
        return row;
    }
    row.title = "building";
    row.words = "buildNow";
    row.urgent = row.countsDown = true;
    row.picture = pictureOf(game, next);
    row.sign.clear();
    const Seconds end = game.nextFactoryBuildEndTime;
    // An end of 0 means no time is left to pay for. Without this case, end - now would be a large
    // negative time.
    sellFor(row, end == 0 ? 0 : hurryPrice(Countdown::nextFactory, end - now));
    return row;
}

ShopRow nextLevels(const Game& game) {
    const Factory& factory = factoryHere(game);
    const int level = factory.factoryLevel;
    ShopRow row{.title = "level",
                .titleNumber = std::to_string(level + 1),
                .words = "upgradeFactory",
                .picture = pictureOf(game, game.currentFactory),
                .sign = "lightning",
                .step = static_cast<double>(level),
                .factory = game.currentFactory};
    // Offered only when the factory stands at a full step and waits for the upgrade, is below both
    // its present cap and the highest level, and isn't covered by an incident. The price is worked
    // out for a visible row only.
    row.shown = factory.upgradeRequired && level % levelsPerStep == 0 &&
                level < levelCap(game, game.currentFactory) && level < maxFactoryLevel &&
                coveredBy(game, game.currentFactory) == 0;
    if (row.shown) sellFor(row, levelsPrice(game), coinsOf(game));
    return row;
}

ShopRow goldenRobotsRow(const Game& game) {
    const bool event = inEvent(game);
    ShopRow row{
        .title = "goldenRobots", .picture = "goldenrobots", .sign = "star", .factory = game.currentFactory};
    // Needs two trophies as well as an open robot shop. The event factory has its own ownership
    // and its own lower price, 10 bills instead of 15.
    row.shown = trophiesWon(game) >= goldenRobotsTrophies && robotShopOpen(game);
    const bool owned = goldenRobots(game, game.currentFactory);
    row.words = event && !owned ? "goldenRobotsEventDescription" : "goldenRobotsDescription";
    sellOnce(row, owned, event ? eventGoldenRobotsPrice : goldenRobotsPrice);
    return row;
}

// What works by itself for a while, then rests

struct Machine {
    PowerUp type;
    const char* name;
    const char* picture;
    // On the same clock as `now`; a time that has passed means rested.
    Seconds restEnd;
};

// The cases are tried in order and the first that fits decides. Running here leaves the plain row.
// A covered factory, or another machine at work, takes the words away, but a locked machine goes
// on saying that it is locked while another runs. After that come running in another factory,
// rested, and resting, where the remaining rest is for sale.
ShopRow machineRow(const Game& game, const Machine& machine, Seconds now) {
    const std::string name = machine.name;
    const bool open = unlocked(game, machine.type);
    ShopRow row{.title = name, .words = name + "Description1", .picture = machine.picture, .sign = "finger"};
    if (runningHere(game) == machine.type) return row;
    if (coveredBy(game, game.currentFactory) != 0 || (powerUpRuns(game) && open)) {
        row.words.clear();
    } else if (!open) {
        row.words = name + "Locked";
        row.key = Key::lock;
    } else if (runsAnywhere(game, machine.type, now)) {
        row.key = Key::done;
    } else if (machine.restEnd <= now) {
        row.key = Key::start;
    } else {
        row.words = name + "Now";
        row.urgent = row.countsDown = true;
        // With restEnd at 1000 and now at 400, the price is for 600 seconds. Only a machine whose
        // rules name a rest may come here, since that value is taken unchecked.
        sellFor(row, hurryPrice(*rulesOf(machine.type).rest, machine.restEnd - now));
        // In the last minute the boss starts as if he had rested; the motivator shows a price of 0.
        if (machine.type == PowerUp::rage && row.price.amount == 0) row.key = Key::start;
    }
    return row;
}

ShopRow motivator(const Game& game, Seconds now) {
    const Seconds restEnd = game.motivator.motivatorBuildEndTime;
    return machineRow(game, {PowerUp::motivator, "motivator", "motivator", restEnd}, now);
}

ShopRow bossRage(const Game& game, Seconds now) {
    return machineRow(game, {PowerUp::rage, "bossRage", "rage", game.bossRageBuildEndTime}, now);
}

ShopRow coinRain(const Game& game) {
    ShopRow row{.title = "coinRainTitle", .picture = "exchange", .sign = "coin"};
    // While a machine runs or an incident covers the factory the row has neither words nor a key
    // of its own.
    if (powerUpRuns(game) || coveredBy(game, game.currentFactory) != 0) return row;
    // An event locks the coin rain without a word; in the round the row says that it is locked.
    if (inEvent(game) || !coinRainUnlocked(game)) {
        row.key = Key::lock;
        // The arrow appears only when no upgrade is due and the level is at most 1980. Otherwise
        // the row stays plain.
        if (!inEvent(game)) row.words = "coinRainLocked";
    } else if (!factoryHere(game).upgradeRequired && factoryHere(game).factoryLevel <= lastRainLevel) {
        row.key = Key::arrow;
        row.words = "makeMoneyDescription";
    }
    return row;
}

// For good

ShopRow toolsRow(double multiplier) {
    ShopRow row{.step = multiplier};
    const auto* tools = std::ranges::find(allTools, multiplier, &Tools::multiplier);
    if (tools != std::end(allTools)) {
        row.title = tools->title;
        row.words = tools->words;
        row.picture = row.sign = tools->picture;
        sellFor(row, tools->price);
        return row;
    }
    row.title = "masterTools";
    row.words = "toolMultiplierDescription";
    row.picture = row.sign = "mastertool";
    // 15 is the first grade and carries no number; 20 gives (20 - 10) / 5 = 2 and is titled 2.0.
    const double grade = (multiplier - mastersFrom) / mastersStep;
    if (grade > 1) row.titleNumber = stage::numberText(grade) + ".0";
    row.wordsNumber = stage::numberText(multiplier);
    // The price goes by the tools one step below. For 60 that is 55, still 800 bills; for 65 it is
    // 60, so 1000. What is held must not exceed maxToolLevel, the last limit in the table, or no
    // entry would be found.
    const double held = multiplier - mastersStep;
    sellFor(row, std::ranges::find_if(mastersPrices, [&](const auto& p) { return held <= p.upTo; })->price);
    return row;
}

ShopRow tools(const Game& game) {
    const double held = game.goldToolsMultiplier;
    // A multiplier of 1 means no tools yet, so the first ones are offered. With more, the row
    // shows the tools held, marked as done.
    ShopRow row = toolsRow(held > 1 ? held : nextTools(held));
    if (held > 1) row.key = Key::done;
    return row;
}

ShopRow betterTools(const Game& game) {
    const double held = game.goldToolsMultiplier;
    ShopRow row = toolsRow(nextTools(held));
    // Hidden until the first tools are owned, because the row above sells those, and again when
    // nothing better is left.
    row.shown = held > 1 && held < maxToolLevel;
    return row;
}

// The first level has names without a number. Level 2 gives the picture "on2", the title number
// "2.0" and the words "autoClicker2Description".
ShopRow clickerRow(int level) {
    ShopRow row{.title = "autoClicker", .sign = "finger", .step = static_cast<double>(level)};
    const std::string number = std::to_string(level);
    row.picture = level > 1 ? "on" + number : "on";
    if (level > 1) row.titleNumber = number + ".0";
    row.words = level > 1 ? "autoClicker" + number + "Description" : "autoClickerDescription";
    sellFor(row, autoClickerPrices[level]);
    return row;
}

ShopRow autoClicker(const Game& game) {
    // Level 0 is shown as the first clicker, for sale. Any higher level is shown as it is, owned.
    ShopRow row = clickerRow(std::max(1, game.autoClickerLevel));
    if (game.autoClickerLevel == 0) return row;
    row.words = "autoClickerPurchased";
    row.key = Key::done;
    return row;
}

ShopRow fasterClicker(const Game& game) {
    const int level = game.autoClickerLevel;
    // The number of prices is also the highest level. At level 3 there is no fourth price, so the
    // row must end here before one is looked up.
    if (level < 1 || level >= autoClickerPrices.size()) return {.shown = false};
    return clickerRow(level + 1);
}

// Empty seats don't count against it, so the answer is also true when nobody is employed.
bool everybodyHasMedals(const Game& game) {
    for (int i = 1; i <= factoriesOpen(game); ++i)
        for (const WorkerStats& worker : game.factory[i].workerStats)
            if (employed(worker) && !worker.medal) return false;
    return true;
}

ShopRow luckyLeaf(const Game& game) {
    ShopRow row{
        .title = "luckyLeaf", .words = "luckyLeafDescription", .picture = "luckyleaf", .sign = "star"};
    sellOnce(row, game.luckyLeafOwned, luckyLeafPrice);
    // The other words are for owners only. A medal still to be given comes before the news that
    // everybody has one.
    if (!game.luckyLeafOwned) return row;
    if (game.medalAvailable)
        row.words = "alreadyOwnAMedal";
    else if (everybodyHasMedals(game))
        row.words = "allWorkersHaveMedals";
    return row;
}

ShopRow cloneMachine(const Game& game) {
    ShopRow row{
        .title = "cloneMachine", .words = "cloneDescription", .picture = "clonemachine", .sign = "star"};
    sellOnce(row, game.cloneMachineOwned, cloneMachinePrice);
    return row;
}

ShopRow megaphone(const Game& game) {
    ShopRow row{.shown = game.blockerIncidentShown,
                .title = "megaphone",
                .words = "megaphoneDescription",
                .picture = "megaphone",
                .sign = "star"};
    sellOnce(row, game.megaphoneOwned, megaphonePrice);
    return row;
}

// One trophy is enough, whatever the tables are like now. Before that, one open factory with its
// tables at the highest level will do.
bool strongTablesKnown(const Game& game) {
    if (trophiesWon(game) > 0) return true;
    for (int i = 1; i <= factoriesOpen(game); ++i)
        if (game.factory[i].tableLevel >= maxTableLevel) return true;
    return false;
}

/** Tables that hold two, three or four times as much. */
ShopRow tablesRow(const Game& game, int times) {
    ShopRow row{.sign = "star", .step = static_cast<double>(times)};
    const std::string number = std::to_string(times);
    row.title = times == 2 ? "spaceDoubler" : "strongTables" + number;
    if (times == 2 && !game.specialFontEnabled) row.titleNumber = "2X";  // pictured words tell it themselves
    row.words = times == 2 ? "spaceDoublerDescription" : "space" + number + "XDescription";
    row.picture = times == 2 ? "spacedoubler" : "space" + number + "x";
    // Twice the space is the first price, 200; four times is the third, 300.
    sellFor(row, strongTablesPrices[times - 1]);
    return row;
}

ShopRow strongTables(const Game& game) {
    const int times = static_cast<int>(game.spaceMultiplier);
    // A multiplier of 1 offers the doubler; from 2 on the row shows what is owned.
    ShopRow row = tablesRow(game, std::max(2, times));
    if (times > 1) row.key = Key::done;
    row.shown = strongTablesKnown(game);
    return row;
}

ShopRow strongerTables(const Game& game) {
    const int times = static_cast<int>(game.spaceMultiplier);
    // With three prices the last step sold leads from 3 to 4, so at 4 the row is hidden. Below 2
    // the doubler in the row above has to be bought first.
    if (!strongTablesKnown(game) || times < 2 || times > strongTablesPrices.size()) return {.shown = false};
    return tablesRow(game, times + 1);
}

}  // namespace

// The switch has no default, so a compiler can warn when an Upgrade is added without a row. A
// value that matches no case gives a hidden row.
ShopRow shopRow(const Game& game, Upgrade upgrade, Seconds now) {
    switch (upgrade) {
        case Upgrade::profits:
            return profits(game);
        case Upgrade::taps:
            return taps(game);
        case Upgrade::nextFactory:
            return nextFactory(game, now);
        case Upgrade::nextLevels:
            return nextLevels(game);
        case Upgrade::goldenRobots:
            return goldenRobotsRow(game);
        case Upgrade::motivator:
            return motivator(game, now);
        case Upgrade::bossRage:
            return bossRage(game, now);
        case Upgrade::coinRain:
            return coinRain(game);
        case Upgrade::permanent:
            return {.title = "permanentUpgrades", .words = "permanentDescription"};
        case Upgrade::tools:
            return tools(game);
        case Upgrade::betterTools:
            return betterTools(game);
        case Upgrade::autoClicker:
            return autoClicker(game);
        case Upgrade::fasterClicker:
            return fasterClicker(game);
        case Upgrade::luckyLeaf:
            return luckyLeaf(game);
        case Upgrade::cloneMachine:
            return cloneMachine(game);
        case Upgrade::megaphone:
            return megaphone(game);
        case Upgrade::strongTables:
            return strongTables(game);
        case Upgrade::strongerTables:
            return strongerTables(game);
    }
    return {.shown = false};
}

int staffedFactories(const Game& game) {
    // The event factory counts along with those of the round, so staffing it helps to unlock
    // machines there too.
    int count = fullyStaffed(game.factory[eventFactoryNumber]);
    for (int i = 1; i <= factoriesOpen(game); ++i) count += fullyStaffed(game.factory[i]);
    return count;
}

bool unlocked(const Game& game, PowerUp machine) {
    return staffedFactories(game) >= rulesOf(machine).staffed;
}

bool coinRainUnlocked(const Game& game) {
    // A trophy unlocks it whatever the staff; before the first one, three fully staffed factories
    // are needed.
    return trophiesWon(game) > 0 || staffedFactories(game) >= forCoinRain;
}

NewItem newestItem(const Game& game) {
    // Tried in this order, and the first that applies hides the others. The coin rain is left out
    // during an event, where its row is locked.
    if (game.blockerIncidentShown) return NewItem::megaphone;
    if (strongTablesKnown(game)) return NewItem::strongTables;
    return coinRainUnlocked(game) && !inEvent(game) ? NewItem::coinRain : NewItem::none;
}
