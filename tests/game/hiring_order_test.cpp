#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>
#include <string>

#include "busy_game.h"
#include "game/discoveries.h"
#include "game/event_presets.h"
#include "game/events.h"
#include "game/hiring.h"
#include "game/hiring_order.h"
#include "game/new_round.h"
#include "game/numbers.h"
#include "game/opening.h"
#include "game/record.h"
#include "game/standing.h"

namespace {

/** Who is missing among all 220, and who is there more than once. */
std::string amiss(const List<int>& types) {
    std::string text;
    for (int type = 1; type <= numberOfWorkerTypes; ++type)
        if (const auto times = std::ranges::count(types, type); times != 1)
            text += std::to_string(type) + " is there " + std::to_string(times) + " times; ";
    return text;
}

/** Clones are nobody of their own. */
List<int> askingOrWorking(const Game& game) {
    List<int> types = game.workerOrder;
    for (const Factory& factory : game.factory)
        for (const WorkerStats& slot : factory.workerStats)
            if (slot.cloneId == 0) types.add(slot.workerType);
    return types;
}

void expectEverybodyOnce(const Game& game, const std::string& when) {
    EXPECT_EQ(amiss(game.workerOrderOriginal), "") << when;
    EXPECT_EQ(amiss(askingOrWorking(game)), "") << when;
}

void fillTables(Game& game, int factory) {
    game.currentFactory = factory;
    game.factory[factory].opened = true;
    for (int table = 1; table <= tablesPerFactory; ++table) {
        game.money = game.money2 = 1e30;
        if (!employed(game.factory[factory].workerStats[table])) hire(game, table, candidates(game).get(1));
    }
    game.currentFactory = 1;
}

void enterEvent(Game& game) {
    resetEventStats(game);
    initializeEventFactoryStats(game);
    game.eventData.lastPlayedId = game.eventData.localEventId;
    fillTables(game, eventFactoryNumber);
}

void winTrophy(Game& game) {
    game.trophyBought = true;
    resetUniverse(game, someDay);
}

void startAnew(Game& game) {
    readRecord(game, writeRecord(game, someDay), someDay);
    openGame(game);
}

TEST(HiringOrder, LetsNewPlayersMeetTheRareOnesLate) {
    seedRandom(1);
    Game game = newGame();
    for (int discovered : {1, 110, 119, 200}) {
        for (int i = 1; i <= numberOfWorkerTypes; i++) game.workersDiscovered[i] = i <= discovered;
        initWorkerOrder(game);
        EXPECT_EQ(amiss(game.workerOrder), "");
        EXPECT_EQ(game.workerOrder[5], 5);
        EXPECT_EQ(game.workerOrder[120] == 120, discovered < 115);
        EXPECT_EQ(game.workerOrderOriginal, game.workerOrder);
    }
}

/** Who asks for work there has been seen already. An event that nobody has entered begins with others. */
TEST(HiringOrder, KeepsThePlacesOfTheEventThatIsPlayed) {
    for (const bool entered : {true, false}) {
        seedRandom(1);
        Game game = newGame();
        announceEvent(game, 7);
        if (entered) enterEvent(game);
        const List<int> before = game.workerOrderOriginal;
        winTrophy(game);
        int kept = 0;
        for (int i = 151; i <= 162; i++) kept += game.workerOrderOriginal[i] == before[i];
        EXPECT_EQ(kept == 12, entered) << kept;
    }
}

/** There is an event at every trophy. Some are never entered, some end before it, some go on after it. */
TEST(HiringOrder, MeetsEverybodyInTheEnd) {
    seedRandom(1);
    Game game = newGame();
    openGame(game);
    constexpr int rounds = 60;
    for (int round = 1; round <= rounds; ++round) {
        SCOPED_TRACE(round);
        announceEvent(game, round);
        const bool entered = round % 3 != 0;
        const bool overBeforeTrophy = round % 3 == 1;
        for (int factory = 1; factory <= factoriesPerRound; ++factory) fillTables(game, factory);
        if (entered) enterEvent(game);
        expectEverybodyOnce(game, "before the trophy");
        if (overBeforeTrophy) {
            finishEvent(game);
            announceEvent(game, round + rounds);
        }
        winTrophy(game);
        expectEverybodyOnce(game, "in the new round");
        startAnew(game);
        expectEverybodyOnce(game, "after a new start");
        for (int factory = 1; factory <= factoriesPerRound; ++factory) fillTables(game, factory);
        if (entered && !overBeforeTrophy) finishEvent(game);
        expectEverybodyOnce(game, "when the event is over");
    }
    EXPECT_EQ(workersMet(game), numberOfWorkerTypes);
}

/** A trophy during an event once wrote over twelve people, and some stood in two places or in none. */
TEST(HiringOrder, OfAnOlderGameIsMended) {
    Game game = newGame();
    std::iota(game.workerOrder.begin(), game.workerOrder.end(), 1);
    game.workerOrderOriginal = game.workerOrder;
    const auto write = [&](int place, int type, bool hired) {
        game.workerOrderOriginal[place] = type;
        game.workerOrder[place] = hired ? 0 : type;
    };
    game.factory[1].workerStats[1].workerType = 2;
    write(2, 2, true);
    write(3, 3, true);           // he has left
    write(151, 2, true);         // works, and once stood in two places
    write(152, 30, false);       // asks for work in two places
    write(153, 0, true);         // nobody at all
    game.workerOrder[20] = 160;  // an event has swapped them, and the old order doesn't know
    game.workerOrder[160] = game.workerOrderOriginal[160] = 20;

    for (const Origin origin : {Origin::file, Origin::cloud}) {
        Game loaded = newGame();
        ASSERT_TRUE(readRecord(loaded, writeRecord(game, someDay), someDay, origin));
        openGame(loaded);
        EXPECT_EQ(amiss(loaded.workerOrderOriginal), "");
        EXPECT_EQ(amiss(askingOrWorking(loaded)), "3 is there 0 times; ");
        EXPECT_EQ(loaded.workerOrder[30], 30);
        EXPECT_EQ(loaded.workerOrder[20], 160);
        const List<int> mended = loaded.workerOrder;
        startAnew(loaded);
        EXPECT_EQ(loaded.workerOrder, mended);
    }
}

}  // namespace
