// 100,000 damaged records: whatever is in them, the game that comes out can be played.
#include <gtest/gtest.h>

#include <limits>
#include <nlohmann/json.hpp>
#include <random>

#include "busy_game.h"
#include "game/economy.h"
#include "game/people.h"
#include "game/record.h"
#include "game/standing.h"
#include "game/tools.h"

using nlohmann::json;

namespace {

constexpr int shards = 8;  // run side by side
// This makes 12,500 for each shard.
constexpr int recordsPerShard = 100'000 / shards;
// The largest finite number, so that an infinite amount of money fails the check.
constexpr double mostNumber = std::numeric_limits<double>::max();

/** Makes damaged records of a good one. Most are thinned out, so that a change hits something else every
    time. */
class Mutator {
  public:
    // The first of the 100 records stays whole. The same seed gives the same sequence of numbers,
    // so a shard damages its records in the same way in every run.
    Mutator(unsigned seed, const json& record) : random_(seed), records_(100, record) {
        // Half of them hold factories only, or those would be hit too seldom.
        for (std::size_t i = 1; i < records_.size(); i++) {
            json factories = record["f"];
            thin(factories);
            thin(records_[i]);
            if (i % 2) records_[i] = json::object({{"f", factories}});
        }
    }

    // Values are exchanged while the record is still a tree, and only then is the text damaged,
    // because broken text could no longer be parsed to pick a value from.
    std::string next() {
        json record = records_[random_() % records_.size()];
        for (int changes = 1 + below(8); changes > 0; changes--) {
            json* value = &pick(record);
            *value = strangeValue();
        }
        // Records with factories only have no "v" of their own, so nearly all get one here; one in
        // twenty goes without this step. The record may have become a number or a list by now, and
        // asking those for a key would throw.
        if (record.is_object() && below(20) != 0) record["v"] = "00079";
        std::string text = record.dump();
        if (below(4) == 0) damage(text);
        return text;
    }

  private:
    // Shortens lists to their first few items, drops about three in five members of each object,
    // and does the same to whatever is left inside.
    void thin(json& value) {
        // At most ten items stay, possibly none: a list of 220 keeps between 0 and 10.
        if (value.is_array())
            value.erase(value.begin() + below(std::min(10, static_cast<int>(value.size())) + 1), value.end());
        if (value.is_object())
            for (auto item = value.begin(); item != value.end();)
                item = below(5) < 3 ? value.erase(item) : std::next(item);
        // A plain value iterates over itself here, so without the check for structure the
        // recursion would never end.
        for (json& item : value)
            if (item.is_structured()) thin(item);
    }

    // Walks down from the root and stops at each level with a chance of one in five, so whole
    // branches are replaced as well as single values. The root itself is only returned when it has
    // nothing inside. The reference holds until the record is changed.
    json& pick(json& record) {
        json* value = &record;
        while (value->is_structured() && !value->empty() && (value == &record || below(5) != 0))
            value = &*std::next(value->begin(), below(static_cast<int>(value->size())));
        return *value;
    }

    json strangeValue() {
        // Several numbers lie just beyond a limit that Inspection checks, such as 221 for 220
        // worker types, 301 for 300 robot upgrades and 2001 for 2000 levels.
        static const json values = json::parse(R"([
            null, true, false, 0, -1, 1, 6, 7, 8, 14, 15, 21, 41, 101, 221, 301, 1001, 2001, 0.5, 10.999,
            2147483648, -2147483649, 4294967295.5, 18446744073709551615, 1e18, 1e300, -1e300,
            "", "00", "31", "nan", "-inf", "1e999", "active", "\u202e",
            [], {}, [1, 2, 3], [[null, {}]], {"wo": 5, "rt": 6}, {"op": true, "fa": 0}])");
        // One more choice than there are values: 0 stands for a string of 1001 characters, which
        // is built here instead of being written out.
        int choice = below(static_cast<int>(values.size()) + 1);
        return choice == 0 ? json(std::string(1001, 'x')) : values[static_cast<std::size_t>(choice - 1)];
    }

    void damage(std::string& text) {
        for (int changes = 1 + below(3); changes > 0; changes--) {
            // The place may be the very end of the text, where inserting and erasing are still
            // allowed. That also covers a text that has become empty.
            std::size_t place = static_cast<std::size_t>(below(static_cast<int>(text.size()) + 1));
            switch (below(4)) {
                case 0:
                    // The literal has twelve characters, so below(12) never reaches its closing
                    // zero.
                    text.insert(place, 1, "0-9e\"[]{},:\\"[below(12)]);
                    break;
                case 1:
                    // Deep nesting, to see that the reader copes with it.
                    text.insert(place, std::string(200, '['));
                    break;
                case 2:
                    text.erase(place, static_cast<std::size_t>(below(4)));
                    break;
                case 3:
                    // One time in ten the text is cut off at the place; otherwise it keeps its
                    // size and nothing happens.
                    text.resize(text.size() - (below(10) == 0 ? text.size() - place : 0));
                    break;
            }
        }
    }

    // Gives 0 to end - 1. The end must be above 0, since it divides; callers add 1 where a size
    // could be 0.
    int below(int end) { return static_cast<int>(random_() % static_cast<unsigned>(end)); }

    std::mt19937 random_;
    std::vector<json> records_;
};

/** Names the first value that no game may hold; empty when all is well. */
class Inspection {
  public:
    // Keeps the first finding only and is never cleared, so every game needs an Inspection of its
    // own.
    std::string wrong;

    void within(const char* name, double value, double least, double most) {
        // The condition is negated on purpose: NaN fails every comparison, and is reported this
        // way, while asking for value < least or value > most would let it pass.
        if (!(value >= least && value <= most) && wrong.empty()) wrong = name + (" " + std::to_string(value));
    }
    template <class T>
    void within(const char* name, const List<T>& list, int size, double least, double most) {
        // A list of the wrong length is reported under the same name, with its length as the
        // value.
        within(name, list.size(), size, size);
        for (double value : list) within(name, value, least, most);
    }

    void inspect(const Factory& factory) {
        within("factoryLevel", factory.factoryLevel, 1, 2000);
        within("tableLevel", factory.tableLevel, 1, 20);
        within("currentProductId", factory.currentProductId, 1, 20);
        within("factoryUpgradeLevel", factory.factoryUpgradeLevel, 1, 10);
        within("bossLevel", factory.bossLevel, 1, 10);
        within("totalMoneyEarned", factory.totalMoneyEarned, 0, mostNumber);
        within("workerStats", factory.workerStats.size(), 9, 9);
        for (const WorkerStats& slot : factory.workerStats) {
            // A factory that isn't open may not have anybody at its tables.
            within("workerType", slot.workerType, 0, factory.opened ? 220 : 0);
            within("level", slot.level, 1, slot.robotType ? 40 : 10);
            within("readyCount", slot.readyCount, 0, 8000);
            within("robotUpgradeLevel", slot.robotUpgradeLevel, 0, 300);
            within("currentItemProgress", slot.currentItemProgress, 0, 1e6);
            // Type 6 is a gap in the middle of the range; turning it into -1 makes it fail.
            within("robotType", slot.robotType == 6 ? -1 : slot.robotType, 0, 14);
            within("cloneId", slot.cloneId, 0, 220);
            within("boost", slot.boost, 1, 10);
            within("readyStack", slot.readyStack, 20, 0, 20);
        }
    }

    void inspect(const Game& game) {
        for (const Factory& factory : game.factory) inspect(factory);
        int workers = 0;
        for (int i = 1; i <= 5; i++)
            for (const WorkerStats& slot : game.factory[i].workerStats) workers += employed(slot);
        // Somebody has to work in the five regular factories, and 5 times 9 tables is the most.
        // The sixth isn't counted.
        within("workers", workers, 1, 45);
        within("currentFactory", game.currentFactory, 1, 6);
        within("opened", game.factory[game.currentFactory].opened, 1, 1);
        // If three are open, the first three have to be: the lower bound is 1 for them and 0 for
        // the rest. That leaves no closed factory among them.
        for (int i = 1; i <= 5; i++) within("opened", game.factory[i].opened, i <= factoriesOpen(game), 1);
        within("currentFactorySet", game.currentFactorySet, 6, 1, 14);
        for (int set : game.currentFactorySet) within("tool", requiredTool(game, set, 20), 1, 10);
        within("money", game.money, 0, mostNumber);
        within("bills", game.bills, 0, mostNumber);
        within("trophies", game.achievementProgress[Task::trophies], 0, 100);
        within("progress", game.achievementProgress, 7, 0, mostNumber);
        for (int i = 1; i <= 7; i++)
            within("rewards", game.achievementRewardsCollected[i], 0, achievementTargets[i].size());
        within("workerOrder", game.workerOrder, 220, 0, 220);
        within("workerOrderOriginal", game.workerOrderOriginal, 220, 0, 220);
        within("workerBaseLevel", game.workerBaseLevel, 220, 1, 5);
        within("numberOfWorkers", game.numberOfWorkers, 1, 45);
        within("goldToolsMultiplier", game.goldToolsMultiplier, 1, 210);
        within("spaceMultiplier", game.spaceMultiplier, 1, 4);
        within("autoClickerLevel", game.autoClickerLevel, 0, 3);
        // While there is a bonus job it must name a factory and a product; 0 is only allowed
        // without one.
        within("bonusJobFactory", game.bonusJobFactory, game.bonusJobAvailableStatus ? 1 : 0, 5);
        within("bonusJobId", game.bonusJobId, game.bonusJobAvailableStatus ? 1 : 0, 20);
        within("bonusJobProductsLeft", game.bonusJobProductsLeft, 0, 5000);
        within("buildFactoryId", game.buildFactoryId, 0, 5);
        within("activeEOTDFactory", game.activeEOTDFactory, 0, 6);
        within("eotdEndTime", game.eotdEndTime, 0, someDay + 86400);
        for (const Incident& incident : game.incidents) within("incident", incident.activeFactory, 0, 5);
        // The same list means something different for each incident, hence the three upper bounds.
        within("bubbles", game.incidents[1].incidentStatus, 9, 0, 11);
        within("ice", game.incidents[2].incidentStatus, 9, 0, 30);
        within("resigned", game.incidents[3].incidentStatus, 9, 0, 1014);
        within("treadmillLevel", game.gymData.treadmillLevel, 9, 0, 10);
        within("currentTreadmillSpeed", game.gymData.currentTreadmillSpeed, 9, 0, 10);
        within("selectedWorkerType", game.gymData.selectedWorkerType, 9, 0, 220);
        within("numberOfDrinksActive", game.gymData.numberOfDrinksActive, 0, 5);
        within("currentOfferType", game.iapData.currentOfferType, 0, 3);
        // One sum is enough for all three prices, as a NaN or an infinite one spoils it.
        within("prices", getNextWorkerCost(game) + getNextRobotCost(game) + getNextCloneCost(game), 1, 1e300);
    }
};

}  // namespace

// The parameter is the number of the shard and also the seed of its Mutator.
struct DamagedRecords : testing::TestWithParam<int> {};

TEST_P(DamagedRecords, leaveAGameThatCanBePlayed) {
    Game busy = busyGame();
    Game fresh = newGame();
    for (Factory& factory : fresh.factory)
        factory.productValues = factory.productClicks = {};  // only in the way
    Game game = fresh;
    Mutator mutator(static_cast<unsigned>(GetParam()), json::parse(writeRecord(busy, someDay)));
    int accepted = 0;
    for (int i = 0; i < recordsPerShard; i++) {
        const std::string text = mutator.next();
        // Each record is read into an untouched game, or values left by an earlier one could hide
        // or cause a finding.
        game = fresh;
        // A refused record is fine. Odd ones are read as a file and even ones as coming from the
        // cloud, so both ways are tried.
        if (!readRecord(game, text, someDay, i % 2 ? Origin::file : Origin::cloud)) continue;
        accepted++;
        Inspection inspection;
        inspection.inspect(game);
        ASSERT_EQ(inspection.wrong, "") << text.substr(0, 3000);
        // What was repaired must also be readable once it is written again.
        if (i % 100 == 0) {
            Game again = fresh;
            ASSERT_TRUE(readRecord(again, writeRecord(game, someDay), someDay));
        }
    }
    // If most records were refused, the checks above would hardly see a game, and the test would
    // pass without telling much.
    EXPECT_GT(accepted, recordsPerShard / 2);
}

INSTANTIATE_TEST_SUITE_P(Shard, DamagedRecords, testing::Range(0, shards));
