/*
 * Checks the saved game: writeRecord turns a game into JSON text and readRecord fills a game from
 * it, refusing text that is no record and putting right single values that do not fit. The fixture
 * keeps a busy game and its record as editable JSON; a test changes the record and calls load to
 * see what a player would find. Writing also settles fields in the game it is given. Summaries and
 * records from the cloud go through the same checks with rules of their own.
 */
#include "game/record.h"
#include "game/owned.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "busy_game.h"
#include "game/calendar.h"
#include "game/goods.h"
#include "game/standing.h"

using nlohmann::json;
using testing::ElementsAre;

namespace {

// The order of the members matters, because record is written from busy. JSON arrays count from 0
// and the game's lists from 1, so record["f"][2] is factory 3.
struct RecordTest : testing::Test {
    Game busy = busyGame();
    json record = json::parse(writeRecord(busy, someDay));

    // Reads record as it stands at the moment of the call, into a new game, so edits made before
    // it take effect and earlier loads leave no trace.
    Game load(Origin origin = Origin::file) const {
        Game game = newGame();
        EXPECT_TRUE(readRecord(game, record.dump(), someDay, origin));
        return game;
    }
};

TEST_F(RecordTest, comesBackAsItWent) {
    Game loaded = load();
    // An empty diff means that a second writing gives the same record, whatever the order of its
    // keys.
    EXPECT_EQ(json::diff(record, json::parse(writeRecord(loaded, someDay))), json::array());
    EXPECT_EQ(loaded.money, busy.money);
    EXPECT_EQ(loaded.bills, 0.1);
    EXPECT_EQ(loaded.achievementProgress, busy.achievementProgress);
    for (int i = 1; i <= 6; i++) EXPECT_EQ(loaded.factory[i].workerStats, busy.factory[i].workerStats) << i;
}

/** Whatever was played before it was read. */
TEST_F(RecordTest, isTheSameOverAnyOtherGame) {
    // Carries values that a new game's record leaves unset. A key such as "da" is missing when its
    // day is unset, so reading has to clear the field instead of skipping it.
    Game before = busyGame();
    before.eventAdDay = before.dailyDrawDay = before.flyingBillDay = "07";
    before.eventData.doubledProfits = true;
    before.eventData.eventEnvironmentPrevious = "alpha";
    before.spaceMultiplier = 4;
    before.notificationId.reset();  // the phone's
    Game begun = newGame();
    const std::string other = writeRecord(begun, someDay);
    Game fresh = newGame();
    readRecord(fresh, other, someDay);
    readRecord(before, other, someDay);
    EXPECT_EQ(json::diff(json::parse(writeRecord(fresh, someDay)), json::parse(writeRecord(before, someDay))),
              json::array());
    // Compared directly as well, so that a difference the written records do not show is still
    // found.
    EXPECT_EQ(before.eventData.eventEnvironmentPrevious, fresh.eventData.eventEnvironmentPrevious);
    EXPECT_EQ(factoriesOpen(before), factoriesOpen(fresh));
}

// Players' files depend on these names.
TEST_F(RecordTest, keepsItsKeys) {
    // The pieces join into one string, so each needs its space at the end; without it two keys
    // would run together.
    const char* keys =
        "a1 a2 acl aeo au aud aut b b2 b3 b4 b5 b6 bcd bd bi bis bo bu c ced cei cest cf cmo cot crt cts d "
        "d3 d5 d6 "
        "db1 db2 db3 dts du dud eeo egr eo ers es env f f3 fcd fcn fco fic fir fnf fnf3 fts gdda gdet gdft "
        "gdie gds gdst "
        "gdtl "
        "gdts gdwb gdwt go gp grm ho hw ibp in1 in1b in2 in2b in3 is1 is2 is3 lad lat lce ler lis lne lot lpi "
        "lpt "
        "lso lul "
        "m m2 m3 ma mad mo mot mts n ne notificationId nu nuc pad pbc pbd pco pd pr3 r rat ro s s2 sdo sm "
        "sot stn "
        "suspendTime swd3 t2 tb tpb tts v v3 vat w1 w2 w3 w4 w5";
    std::set<std::string> expected;
    std::istringstream list(keys);
    for (std::string key; list >> key;) expected.insert(key);
    std::set<std::string> found;
    for (const auto& item : record.items()) found.insert(item.key());
    // Comparing whole sets fails for a lost key and for an additional one.
    EXPECT_EQ(found, expected);

    // The JSON library sorts an object's keys, so the expected text is alphabetical and ends in a
    // space.
    auto keysOf = [](const json& object) {
        std::string all;
        for (const auto& item : object.items()) all += item.key() + " ";
        return all;
    };
    EXPECT_EQ(keysOf(record["f"][5]), "bo cu fa fu la mu op su ta to up2 w6 ");
    EXPECT_EQ(keysOf(record["f"][5]["w6"][8]), "bo cid cu eo is le me rc re rt ru st wo ");
}

TEST_F(RecordTest, keepsUnsetApartFromNothing) {
    EXPECT_FALSE(record.contains("da"));
    EXPECT_FALSE(record.contains("d7"));
    EXPECT_EQ(record["bo"], 0);   // set, and over
    EXPECT_EQ(record["pbd"], 0);  // never
    EXPECT_EQ(record["dud"], "");
    Game game = load();
    EXPECT_EQ(game.dailyDrawDay, std::nullopt);
    EXPECT_EQ(game.bonusJobCounterEndTime, 0);

    // The three fields cover a day that is set, an empty one and a time that is unset. The empty
    // day is written as the number 0 and has to come back as an empty text.
    game.dailyDrawDay = "07";
    game.eventAdDay = "";
    game.bonusJobCounterEndTime.reset();
    // load reads the fixture's record, so the changed game has to be written back into it first.
    record = json::parse(writeRecord(game, someDay));
    EXPECT_EQ(record["da"], "07");
    EXPECT_EQ(record["d7"], 0);
    EXPECT_FALSE(record.contains("bo"));
    EXPECT_EQ(load().eventAdDay, "");
}

TEST_F(RecordTest, settlesWhatMayNotStayOpen) {
    // A negative time becomes the present. A 0 is dated back by 12 hours, or by 59.4 hours with a
    // fifth factory or a trophy, and a time already set stays.
    struct {
        double before, trophies;
        int factories;
        double after;
    } const cases[] = {{-5, 0, 4, someDay},
                       {0, 0, 4, someDay - 43200},
                       {0, 0, 5, someDay - 213840},
                       {0, 1, 1, someDay - 213840},
                       {99, 0, 1, 99}};
    for (const auto& row : cases) {
        Game game = newGame();
        game.lastIncidentStartTime = row.before;
        game.achievementProgress[Task::trophies] = row.trophies;
        openFactories(game, row.factories);
        // Called for what it does to the game itself; the text it returns is not needed.
        writeRecord(game, someDay);
        EXPECT_EQ(game.lastIncidentStartTime, row.after);
        EXPECT_EQ(game.startTime, someDay);
    }
}

TEST_F(RecordTest, refusesWhatIsNoRecordOfThisVersion) {
    // The texts run from nothing at all through other kinds of JSON, a record without its first
    // nine characters and very deep nesting to versions that do not match. The version has to be a
    // text, so the number 79 is refused too.
    for (const std::string& text :
         {std::string(), std::string("{}"), std::string("[1]"), std::string("\"00079\""),
          record.dump().substr(9), std::string(100'000, '['), std::string(R"({"v":"00078","m2":5})"),
          std::string(R"({"v":79,"m2":5})")}) {
        Game game = newGame();
        EXPECT_FALSE(readRecord(game, text, someDay)) << text.substr(0, 50);
        // A refusal may not leave half a record behind: the 5 coins of the last two texts must not
        // arrive.
        EXPECT_EQ(game.money, 0);
        EXPECT_TRUE(game.firstTimeStart);
        EXPECT_EQ(summariseRecord(text), std::nullopt);
    }
}

// One damaged value and what becomes of it. The field is returned as a double so that numbers,
// flags and comparisons share one table, with true as 1.
struct Repair {
    const char* key;  // a path into the record
    json value;
    std::function<double(const Game&)> field;
    double expected;
};

// What a save may hold, and what the player finds.
TEST_F(RecordTest, putsRightWhatDoesNotFit) {
    const double now = someDay;
    const Day today = dayOfMonth(now);
    // Numbers beyond their range are mostly brought to its edge, such as 12 to level 10, while a
    // wrong type or an unknown worker falls back to a default. End times too far ahead are
    // shortened: 72000 seconds for "rat" become 43200. Paths count from 0, so "/a1/2" is
    // achievement 3.
    const std::vector<Repair> repairs{
        {"/m2", -5, [](auto& g) { return g.money; }, 0},
        {"/m2", "rich", [](auto& g) { return g.money; }, 0},
        {"/b6", 1e300, [](auto& g) { return g.bills; }, 9999999},
        {"/nu", 60, [](auto& g) { return g.numberOfWorkers; }, 45},
        {"/go", 500, [](auto& g) { return g.goldToolsMultiplier; }, 210},
        {"/b4", 9000, [](auto& g) { return g.bonusJobProductsLeft; }, 5000},
        {"/c", 7, [](auto& g) { return g.currentFactory; }, 1},
        {"/c", 0, [](auto& g) { return g.currentFactory; }, 1},
        {"/f/0/ta", 25, [](auto& g) { return g.factory[1].tableLevel; }, 20},
        {"/f/0/w6/0/wo", 230, [](auto& g) { return g.factory[1].workerStats[1].workerType; }, 0},
        {"/f/0/w6/0/wo", 230, [](auto& g) { return employed(g.factory[1].workerStats[1]); }, 0},
        {"/f/0/w6/0/le", 12, [](auto& g) { return g.factory[1].workerStats[1].level; }, 10},
        {"/f/5/w6/0/re", nullptr, [](auto& g) { return g.factory[6].workerStats[1].readyStack[20]; }, 0},
        {"/grm", 2, [](auto& g) { return g.factory[1].workerStats[2].level; }, 40},
        {"/grm", 2, [](auto& g) { return g.factory[6].workerStats[2].level; }, 20},
        {"/egr", 2, [](auto& g) { return g.factory[6].workerStats[2].level; }, 40},
        {"/is3/4", 500, [](auto& g) { return g.incidents[3].incidentStatus[5]; }, 0},
        {"/f/1/su", now + 3e7, [](auto& g) { return g.factory[2].suspendTime; }, now},
        {"/lis", now + 3e7, [](auto& g) { return g.lastIncidentStartTime; }, now},
        {"/eo", now + 3e5, [](auto& g) { return g.eotdEndTime; }, now + 86400},
        {"/eeo", 1e5, [](auto& g) { return g.earnedEotdTime; }, 86400},
        {"/rat", now + 72000, [](auto& g) { return g.bossRageBuildEndTime; }, now + 43200},
        {"/mot", now + 36000, [](auto& g) { return g.motivator.motivatorBuildEndTime; }, now + 21600},
        {"/gds", "asleep", [](auto& g) { return g.gymData.state == GymState::idle; }, 1},
        {"/lce", 123, [](auto& g) { return g.eventData.localEventId; }, 0},
        {"/cei", "", [](auto& g) { return g.eventData.localEventId; }, 0},
        {"/aut", "1699999999", [](auto& g) { return g.autoSaveTime; }, 1699999999},
        {"/a1/2", nullptr, [](auto& g) { return g.achievementProgress[3]; }, 155},
        {"/a2/2", nullptr, [](auto& g) { return g.achievementRewardsCollected[3]; }, 0},
        {"/stn", 0, [](auto& g) { return g.shopTutorialNumber; }, 2},
        {"/sdo", true, [](auto& g) { return g.spaceMultiplier; }, 2},
        {"/sm", 3, [](auto& g) { return g.spaceMultiplier; }, 3},
        {"/pad", 1, [](auto& g) { return g.personalizedAds; }, 1},
        {"/dud", "never", [](auto& g) { return g.dailyDucksLeft; }, 1},
        {"/v2", "never", [](auto& g) { return g.shopVideoAdsLeft; }, 4},
        {"/d4", today, [](auto& g) { return g.dailyDoubleAdsLeftToday; }, 8},
    };
    for (const Repair& repair : repairs) {
        const json whole = record;
        // The pointer adds a key that the record lacks, as with "/d4". The copy taken before is
        // put back afterwards, so no repair meets the damage of another.
        record[json::json_pointer(repair.key)] = repair.value;
        EXPECT_EQ(repair.field(load()), repair.expected) << repair.key << " " << repair.value;
        record = whole;
    }
}

TEST_F(RecordTest, leavesNoIceThatCannotBeBroken) {
    record["in2"] = 3;
    // Table 4 of the frozen factory 3 loses its worker. Its ice goes to 0, and the other eight
    // tables keep their 30.
    record["f"][2]["w6"][3]["wo"] = 0;
    const Game emptyTable = load();
    EXPECT_THAT(emptyTable.incidents[Incident::iceBlock].incidentStatus,
                ElementsAre(30, 30, 30, 0, 30, 30, 30, 30, 30));
    // Wrap and ice may not share a factory: the wrap stays and the ice is lifted altogether.
    record["in1"] = 3;  // packed as well
    const Game both = load();
    EXPECT_EQ(both.incidents[Incident::bubbleWrap].activeFactory, 3);
    EXPECT_EQ(both.incidents[Incident::iceBlock].activeFactory, 0);
}

TEST_F(RecordTest, bringsNewSetsIntoARunningRound) {
    // Closes factories 3 to 5, so that only the first two are still being played.
    for (int i = 2; i < 5; i++) record["f"][i]["op"] = false;
    record["fnf3"] = true;
    record["cf"] = {1, 2, 3, 4, 5};
    Game game = load();
    // The open factories keep their sets, and the closed 3 and 4 receive 12 and 13. The sixth
    // place is filled although the record names only five.
    EXPECT_THAT(game.currentFactorySet, ElementsAre(1, 2, 12, 13, 5, 14));
    // The request is used up by this reading, so the sets are not dealt out again at the next one.
    EXPECT_FALSE(game.forceNewFactoryNext3);
    EXPECT_EQ(factoriesOpen(game), 2);
    EXPECT_EQ(game.factory[4].workerStats[1].workerType, 0);  // nobody works in a closed factory
}

TEST_F(RecordTest, countsAtMost45Robots) {
    // Six factories of nine tables would make 54 robots; the task's progress has to agree with the
    // number that counts.
    for (json& factory : record["f"])
        for (json& slot : factory["w6"]) slot["rt"] = 3;
    Game game = load();
    EXPECT_EQ(robotsOwned(game), 45);
    EXPECT_EQ(game.achievementProgress[Task::robots], 45);
}

TEST_F(RecordTest, takesNoEventFactoryFromTheCloud) {
    Game game = newGame();
    game.eventData.localEventId = 5;
    game.eventData.eventState = EventState::completed;
    game.factory[6].factoryLevel = 77;
    // The event factory set up above has to survive a copy that cannot be read, since nothing was
    // replaced.
    EXPECT_FALSE(readRecord(game, "damaged", someDay, Origin::cloud));
    EXPECT_EQ(game.factory[6].factoryLevel, 77);
    // A good copy replaces the regular factories, but the event starts afresh: level 1 is neither
    // the 77 from here nor taken from the copy.
    EXPECT_TRUE(readRecord(game, writeCloudRecord(busy, someDay), someDay, Origin::cloud));
    EXPECT_EQ(game.eventData.eventState, EventState::unknown) << "it was the other game's";
    EXPECT_EQ(game.factory[6].factoryLevel, 1) << "neither here nor there";
    EXPECT_EQ(game.factory[5].factoryLevel, 1234);
    EXPECT_EQ(robotsOwned(game), 5);
    EXPECT_EQ(game.foreignCopy, ForeignCopy()) << "another phone found it";
    EXPECT_EQ(game.cloudSaveParameters.cloudSaveDate, dateText(someDay) + "  " + timeText(someDay));
}

TEST_F(RecordTest, tellsWhatACopyHolds) {
    // A closed factory does not count, which leaves four times level 1234 for the total.
    record["f"][4]["op"] = false;
    record["cloudSaveDate"] = "today";
    auto summary = summariseRecord(record.dump());
    // Stops the test here if there is no summary, because the lines below look into it.
    ASSERT_TRUE(summary);
    EXPECT_EQ(summary->cloudSaveDate, "today");
    EXPECT_EQ(summary->cloudSaveTrophies, 2);
    EXPECT_EQ(summary->cloudSaveMoney, busy.money);
    EXPECT_EQ(summary->currentLevelTotal, 4 * 1234);
    record.erase("f");
    record.erase("m2");
    record["b6"] = "?";
    summary = summariseRecord(record.dump());
    // Missing and unreadable values stay unset in a summary, so they can be told from a real 0.
    // Reading a whole game puts a number in their place.
    EXPECT_FALSE(summary->currentLevelTotal || summary->cloudSaveMoney || summary->cloudSaveBills);
}

TEST_F(RecordTest, isReadWithAllPurchasesButNotWithMegabytes) {
    // The number in front keeps the purchases apart; each carries over 9000 characters, so the
    // record grows large but must still be readable.
    for (int i = 0; i < rememberedPurchases; ++i)
        grantGoods(busy, slot::package4, std::to_string(i) + std::string(9000, 'r'), someDay);
    const std::string text = writeRecord(busy, someDay);
    Game game = newGame();
    EXPECT_TRUE(readRecord(game, text, someDay));
    EXPECT_EQ(game.grantedPurchases.size(), rememberedPurchases);

    // Spaces after the end are valid JSON, so only the length can be the reason for the refusal.
    const std::string padded = text + std::string(1'000'000, ' ');
    EXPECT_FALSE(readRecord(game, padded, someDay));
    EXPECT_FALSE(summariseRecord(padded));
    EXPECT_EQ(judgeRecord(padded).kind, RecordKind::foreign);
}

}  // namespace
