/*
 * Builds a complete game from a row of fixed values and the tester's wish, and puts it in the
 * place of the running one. prepare() starts from newGame(), sets trophies and money, then
 * furnishes the factories, fills the tables, sets the levels and lets incidents happen, in that
 * order. beginPreset() carries over what must survive, sends the result through a saved record
 * into the running game, and finishes with openGame().
 */
#include "game/presets.h"

#include <algorithm>

#include "game/blockers.h"
#include "game/calendar.h"
#include "game/economy.h"
#include "game/mishaps.h"
#include "game/new_game.h"
#include "game/new_round.h"
#include "game/numbers.h"
#include "game/opening.h"
#include "game/record.h"
#include "game/standing.h"

namespace {

// `earned` is the total of the whole game; what the single factories earned is worked out in
// setLevels(). `untilJob` is the wait for the first bonus job, `jobPeriod` the period set for the
// game.
struct Values {
    double trophies;
    double money;
    double bills;
    double earned;
    int workers;
    int tableLevel;
    int upgradeLevel;
    int bossLevel;
    bool growing;  // tables, factories and bosses are better in later factories
    int workerTypesKnown;
    int productsKnown;
    Seconds giftPeriod;
    Seconds jobPeriod;
    Seconds untilJob;
    TestEvent event = TestEvent::none;
};
constexpr Seconds day = bigGiftCounterDefaultTime;
constexpr Seconds halfDay = bonusJobDefaultTime;
constexpr Seconds halfHour = 1800;
// Found by the number of the Preset, so the rows must keep the order of that enum. It begins at 1,
// which is why row 0 is empty.
constexpr Values values[] = {
    {},
    {0, 0, 0, 0, 1, 1, 1, 1, false, 0, 0, day, halfDay, halfDay},
    {68, 300e9, 300, 11999999999990, 36, 7, 1, 10, false, 164, 5, day, halfDay, halfDay},
    {1, 414e6, 1200, 120000, 15, 2, 2, 2, true, numberOfWorkerTypes, 399, 20, 10, 10, TestEvent::brief},
    {17, 0, 0, 0, 1, maxTableLevel, 1, 1, false, numberOfWorkerTypes, 439, day, halfDay, 10, TestEvent::late},
};

// A late game
constexpr int skilled = 10;  // the level of who works in the first factory
constexpr struct { int factory, tables; } robotTables[] = {{2, 8}, {3, 9}};

// All tables full
constexpr int ready = 100;
constexpr double readyValue = 1000;
constexpr int mostPoints = 9999;  // for the collection: one more, and it is complete

/** Coins for a level; above the last one there is nothing more to earn. */
double requirement(const Factory& factory, int level) {
    // The list needs at least one entry, since the upper bound of clamp must not lie below 1.
    const auto& all = factory.levelMoneyRequirement;
    return all[std::clamp(level, 1, all.size())];
}

int levelFor(const Factory& factory) {
    int level = 1;
    // Goes through all levels and keeps the last one that is paid for, so the costs have to rise
    // with the level.
    for (int i = 1; i <= std::min(maxFactoryLevel, factory.levelMoneyRequirement.size()); ++i)
        if (factory.totalMoneyEarned >= factory.levelMoneyRequirement[i]) level = i;
    return level;
}

void seat(Game& game, int factory, Preset preset) {
    for (int table = 1; table <= tablesPerFactory; ++table) {
        WorkerStats& slot = game.factory[factory].workerStats[table];
        // Clears whatever newGame() left at this table before somebody new sits down.
        slot = {};
        // The order runs on from factory to factory: table 1 of factory 2 comes right after the
        // last table of factory 1.
        slot.workerType = game.workerOrderOriginal[table + tablesPerFactory * (factory - 1)];
        slot.medal = preset == Preset::secondRound;
        game.workersDiscovered[slot.workerType] = true;
        if (preset != Preset::fullTables) continue;
        slot.readyCount = ready;
        slot.stackValue = readyValue;
    }
}

void fillTables(Game& game, const PresetWish& wish) {
    const bool everywhere = wish.trophies || wish.preset == Preset::fullTables;
    // With `everywhere` the event's factory is staffed too. Otherwise the late game staffs the
    // whole round, and the second round leaves its last factory empty.
    const int last = everywhere                    ? eventFactoryNumber
                     : wish.preset == Preset::late ? factoriesPerRound
                                                   : factoriesPerRound - 1;
    for (int i = 1; i <= last; ++i) seat(game, i, wish.preset);
    if (wish.preset != Preset::late) return;

    game.robotShopAvailable = true;
    if (everywhere) return;
    for (WorkerStats& slot : game.factory[1].workerStats) slot.level = skilled;
    // The robots' type comes from currentFactorySet, so the sets must be mixed before the tables
    // are filled.
    for (const auto& [factory, tables] : robotTables)
        for (int table = 1; table <= tables; ++table)
            game.factory[factory].workerStats[table].robotType = game.currentFactorySet[factory];
}

/** What each factory has earned, and so its level and its product. */
void setLevels(Game& game, const PresetWish& wish) {
    const int trophies = wish.trophies.value_or(0);
    for (int i = 1; i <= game.factory.size(); ++i) {
        Factory& factory = game.factory[i];
        if (wish.trophies) {
            const bool late = wish.preset == Preset::late;
            // With 3 trophies wished, the late game stands at level 5 and the others at level 80,
            // unless maxFactoryLevel is lower.
            factory.factoryLevel =
                std::min(late ? trophies + 2 : levelsPerStep * (trophies + 1), maxFactoryLevel);
            // One coin less than the next level costs, so that the next coins earned bring it. At
            // the highest level requirement() stays within the list.
            factory.totalMoneyEarned = requirement(factory, factory.factoryLevel + 1) - 1;
            factory.currentProductId = late ? 1 : productsPerFactory;
            continue;
        }
        const bool last = i == factoriesPerRound;
        if (wish.preset == Preset::late)
            factory.totalMoneyEarned =
                last ? requirement(factory, 1400) - 1 : requirement(factory, 350) + 10000;
        // One coin short of level 41, which levelFor() below turns into level 40.
        if (wish.preset == Preset::secondRound) factory.totalMoneyEarned = requirement(factory, 41) - 1;
        if (wish.preset == Preset::fullTables)
            factory.totalMoneyEarned = requirement(factory, last ? 801 : 361) - 1;
        factory.factoryLevel = levelFor(factory);
        factory.currentProductId = wish.preset == Preset::secondRound ? 10 : 1;
    }
    // The loop above went through the event's factory as well, so its coins are taken back here.
    // Its level stays as set only if trophies were wished.
    game.factory[eventFactoryNumber].totalMoneyEarned = 0;
    if (!wish.trophies) game.factory[eventFactoryNumber].factoryLevel = 1;
}

void furnishFactories(Game& game, const Values& own) {
    for (int i = 1; i <= game.factory.size(); ++i) {
        Factory& factory = game.factory[i];
        // Counts from the first factory on: in the second round, factory 1 has table level 2 + 1 =
        // 3 and factory 3 has 2 + 3 = 5.
        const int better = own.growing ? i : 0;
        factory.tableLevel = own.tableLevel + better;
        factory.factoryUpgradeLevel = own.upgradeLevel + better;
        factory.bossLevel = own.bossLevel + better;
        factory.opened = true;
    }
}

/** Each in a factory of its own. */
void letHappen(Game& game, const PresetWish& wish, Seconds now) {
    if (trophiesWon(game) > 0 && (wish.bubbleWrap || wish.ice)) resetIncidents(game, now);
    if (factoriesOpen(game) < factoriesPerRound) return;
    // Starts anywhere and moves on by one with every incident, from the last factory back to the
    // first. That keeps them apart as long as a round has at least three factories.
    int factory = randomBetween(1, factoriesPerRound);
    const auto strike = [&](Incident::Kind kind) {
        game.incidents[kind].activeFactory = factory;
        factory = factory % factoriesPerRound + 1;
    };
    if (wish.bubbleWrap) strike(Incident::bubbleWrap);
    if (wish.ice) strike(Incident::iceBlock);
    if (!wish.resignation) return;
    strike(Incident::resignation);
    resign(game);
}

Game prepare(const PresetWish& wish, Seconds now) {
    const Values& own = values[static_cast<int>(wish.preset)];
    Game game = newGame();
    const bool firstDay = wish.preset == Preset::firstDay;
    // The first day takes no wished trophies, because it returns before anything that would fit
    // the factories to them.
    game.achievementProgress[Task::trophies] = firstDay ? 0 : wish.trophies.value_or(own.trophies);
    game.money = own.money;
    game.bills = own.bills;
    game.totalMoneyEarned = own.earned;
    game.numberOfWorkers = own.workers;
    game.startTime = now;
    game.bigGiftCounterEndTime = now + own.giftPeriod;
    game.bonusJobCounterEndTime = now + own.untilJob;
    if (firstDay) return game;

    // Asks for the trophies written above, and has to come before fillTables(), which reads the
    // sets.
    if (trophiesWon(game) > 0) mixFactorySets(game);
    std::fill_n(game.workersDiscovered.begin(), own.workerTypesKnown, true);
    std::fill_n(game.productsDiscovered.begin(), own.productsKnown, true);
    game.collectionPoints = wish.preset == Preset::fullTables ? mostPoints : own.productsKnown;
    furnishFactories(game, own);
    fillTables(game, wish);
    setLevels(game, wish);
    if (wish.preset != Preset::late) game.lastBankCollectDay = dayOfYear(now);
    letHappen(game, wish, now);
    return game;
}

}  // namespace

void beginPreset(Game& game, const PresetWish& wish, Seconds now) {
    // Built beside the running game, because the settings and the open purchases below are still
    // to be read from the old one.
    Game begun = prepare(wish, now);
    begun.musicVolume = game.musicVolume;
    begun.sfxVolume = game.sfxVolume;
    begun.personalizedAds = game.personalizedAds;
    begun.pendingConsume = game.pendingConsume;
    begun.eventEnvironment = game.eventEnvironment;
    // By way of a saved game, so that all of it fits together.
    readRecord(game, writeRecord(begun, now), now);
    const Values& own = values[static_cast<int>(wish.preset)];
    // These are set after readRecord(), so that reading the record can't put other values over
    // them.
    game.bigGiftPeriod = own.giftPeriod;
    game.bonusJobPeriod = own.jobPeriod;
    game.gymData.gymDefaultDuration = halfHour;
    game.eventData.testEvent = own.event;
    game.firstTimeStart = wish.preset == Preset::firstDay;
    game.startLogoShown = false;
    // Comes last, because it judges the trophies, earnings and current factory that were just
    // read.
    openGame(game);
}
