/*
 * Turns a Game into the text of a record and back, and answers questions about a saved text
 * without loading it. The visit functions pair keys with fields and ranges; a Writer walks them to
 * fill a JSON object, a Reader walks the same ones to fill a Game. Text is written from a copy in
 * which open profits are paid out. Reading lays the record over a fresh game, repairs that, and
 * only then replaces the caller's game, so a refused text changes nothing.
 */
#include "game/record.h"

#include <algorithm>
#include <cassert>
#include <cmath>
#include <cstdlib>
#include <limits>
#include <nlohmann/json.hpp>
#include <utility>

#include "game/boosts.h"
#include "game/calendar.h"
#include "game/daily.h"
#include "game/discoveries.h"
#include "game/economy.h"
#include "game/goods.h"
#include "game/new_game.h"
#include "game/owned.h"
#include "game/repair.h"
#include "game/standing.h"

using nlohmann::json;

namespace {

// The fallback for optional fields: a record without their key leaves them empty, whatever the
// fresh game had there.
constexpr auto unset = std::nullopt;
// Compared letter for letter in parseRecord, so a record with the number 79, another text or no
// version at all counts as none.
constexpr const char* recordVersion = "00079";
// A record nests six deep and has some 20,000 letters, with all purchases that it remembers less than half a
// million. Much more is an attack on the reader.
constexpr int deepestRecord = 16;
constexpr std::size_t longestRecord = 500'000;

/** What a saved number may be. One that lies outside is brought to the nearer end. */
struct Range {
    double least = 0;
    // Just below the largest int, 2,147,483,647, so that a number brought into this range can be
    // cast to int. Fields that may grow beyond it have to name a wider range.
    double most = 2e9;
};

constexpr Range amount{0, std::numeric_limits<double>::max()};
constexpr Range time{0, 1e12};
// For times that may lie below zero. Brought up to 0, a negative lastIncidentStartTime would
// change its meaning, as settle treats the two differently.
constexpr Range anyTime{-1e12, 1e12};
constexpr Range upTo(double most) {
    return {0, most};
}

constexpr std::size_t longestText = 1000;
constexpr double mostProgress = 1e6;   // far more than any product takes
constexpr double mostBills = 9999999;  // far more than anybody has, and the status bar can show them

// In the order of GymState: its value is the index here when writing, and the index becomes the
// value when reading. A new state needs its word at the same place.
constexpr std::string_view gymStates[] = {"idle", "active", "completed"};

// --- one value, either way ---

json toJson(bool value) {
    return value;
}
json toJson(int value) {
    return value;
}
json toJson(const std::string& value) {
    return value;
}
json toJson(double value) {
    constexpr double exact = 1LL << 53;
    if (std::abs(value) < exact && std::floor(value) == value) return static_cast<std::int64_t>(value);
    constexpr double most = std::numeric_limits<double>::max();
    return std::clamp(value, -most, most);
}
json toJson(GymState value) {
    return gymStates[static_cast<std::size_t>(value)];
}
template <class T>
json toJson(const std::optional<T>& value) {
    // Null stands for an empty optional. Writer::field then leaves out the key, but inside a list
    // the null stays, so that later elements keep their places.
    return value ? toJson(*value) : json();
}
template <class T>
json toJson(const List<T>& list) {
    json values = json::array();
    for (const T& value : list) values.push_back(toJson(value));
    return values;
}

// Each answers whether there was such a value; else the field keeps what it has.
bool take(const json& from, bool& value, Range = {}) {
    // Numbers don't pass for yes or no: a saved 1 leaves the field as it was.
    if (from.is_boolean()) value = from.get<bool>();
    return from.is_boolean();
}
bool take(const json& from, std::string& value, Range = {}) {
    // Text that is too long is refused, not cut, so the field never holds half a value.
    if (!from.is_string() || from.get_ref<const std::string&>().size() > longestText) return false;
    value = from.get<std::string>();
    return true;
}
bool take(const json& from, double& value, Range range) {
    if (from.is_number()) value = std::clamp(from.get<double>(), range.least, range.most);
    return from.is_number();
}
bool take(const json& from, int& value, Range range) {
    double number = 0;
    // The range is applied before the cast, since casting a double that int can't hold is
    // undefined. A fraction is dropped: 3.7 becomes 3.
    if (!take(from, number, range)) return false;
    value = static_cast<int>(number);
    return true;
}
bool take(const json& from, GymState& value, Range = {}) {
    // Stays empty when the value is no text, and an empty word is not among the states, so the
    // search below refuses that case too.
    std::string word;
    take(from, word);
    const auto* found = std::ranges::find(gymStates, word);
    if (found == std::end(gymStates)) return false;
    value = static_cast<GymState>(found - gymStates);
    return true;
}
template <class T>
bool take(const json& from, std::optional<T>& value, Range range) {
    // Read into a value of its own first, so that a failed attempt leaves an empty field empty
    // instead of holding a default.
    T found{};
    if (!take(from, found, range)) return false;
    value = found;
    return true;
}
template <class T>
bool take(const json& from, List<T>& list, Range range) {
    if (!from.is_array()) return false;
    // List counts from 1 and JSON from 0. Elements beyond the shorter of the two are left alone,
    // and one of the wrong kind keeps what the list has at its place; the array as a whole still
    // counts as taken.
    for (int i = 1; i <= std::min(list.size(), static_cast<int>(from.size())); i++)
        take(from[static_cast<std::size_t>(i - 1)], list[i], range);
    return true;
}

// --- the two ways through a record ---
// Writer and Reader answer to the same calls, so that one list of keys serves both.

class Writer {
  public:
    json record = json::object();

    /** Taken when present, and kept as it is when not. An unset field has no key. */
    template <class T>
    void field(const char* key, const T& value, Range = {}) {
        // Converted first, because only the result shows whether there is anything to write.
        json written = toJson(value);
        if (!written.is_null()) put(key, std::move(written));
    }
    /** Without the key, the field becomes `absent`. */
    template <class Absent, class T>
    void fieldOr(const Absent&, const char* key, const T& value, Range = {}) {
        field(key, value);
    }
    /** Told from one place, remembered in another. */
    template <class T, class U>
    void told(const char* key, const T& from, const U&, Range = {}) {
        field(key, from);
    }
    /** Told as a yes or no: there are so many, or more. */
    void atLeast(double some, const char* key, double value) { field(key, value >= some); }
    /** For old readers. */
    template <class T>
    void writeOnly(const char* key, const T& value) {
        field(key, value);
    }
    /** A day of the month; 0 when never. */
    void dayOrZero(const char* key, const std::optional<Day>& value) {
        // Three cases are kept apart: an empty optional differs from Day() and gets no key, Day()
        // itself is written as 0, and a real day as it is.
        if (value == Day())
            field(key, 0);
        else
            field(key, value);
    }
    /** May also come as text. */
    void number(const char* key, double value, Range) { field(key, value); }
    template <class T>
    void first(int count, const char* key, const List<T>& list, Range) {
        List<T> part;
        for (int i = 1; i <= count; i++) part.add(list[i]);
        field(key, part);
    }
    /** By task; a gap is filled with what `missing` makes of it. */
    template <class T, class Missing>
    void tasks(const char* key, const List<T>& list, Missing, Range) {
        field(key, list);
    }
    /** Anything at all, carried on as it came. */
    void carry(const char* key, const std::optional<std::string>& value) {
        if (value) put(key, json::parse(*value));
    }
    template <class T, class Visit>
    void each(const char* key, const List<T>& list, int count, Visit visit) {
        json items = json::array();
        for (int i = 1; i <= count; i++) {
            // Each item gets a Writer and thus an object of its own. That is why a factory and the
            // slots inside it can both use short keys such as "cu" and "bo".
            Writer item;
            visit(item, list[i]);
            items.push_back(std::move(item.record));
        }
        put(key, std::move(items));
    }
    void receipt(const char* key, const std::string& mark) { field(key, mark); }
    /** As many as there are. */
    template <class T, class Visit>
    void all(const char* key, const List<T>& list, int, Visit visit) {
        each(key, list, list.size(), visit);
    }

  private:
    void put(const char* key, json value) {
        // Works only in builds with assertions. Elsewhere the later field would silently replace
        // the earlier one, so run such a build after adding a key.
        assert(!record.contains(key) && "two fields share this key");
        record[key] = std::move(value);
    }
};

class Reader {
  public:
    // Keeps a reference, so the JSON must outlive the Reader.
    explicit Reader(const json& record) : record_(record) {}

    bool has(const char* key) const { return record_.contains(key); }

    template <class T>
    void field(const char* key, T& value, Range range = {}) {
        if (auto found = record_.find(key); found != record_.end()) take(*found, value, range);
    }
    template <class Absent, class T>
    void fieldOr(const Absent& absent, const char* key, T& value, Range range = {}) {
        // Set before the key is looked up, so the fallback also holds when the key is there but
        // its value is of the wrong kind.
        value = absent;
        field(key, value, range);
    }
    template <class T, class U>
    void told(const char* key, const T&, U& into, Range range = {}) {
        field(key, into, range);
    }
    void atLeast(double some, const char* key, double& value) {
        // Can only raise the value. With 2 as `some`, a yes turns 1 into 2 and leaves 3 alone; a
        // no or a missing key changes nothing.
        bool told = false;
        field(key, told);
        if (told) value = std::max(value, some);
    }
    template <class T>
    void writeOnly(const char*, const T&) {}
    template <class T>
    void dayOrZero(const char* key, T& value) {
        // Starts at 1, so that neither a missing key nor a day in another form is mistaken for the
        // 0 that means never. When it is 0, the field is cleared first, and the second reading
        // then takes a day if there is one.
        double number = 1;
        field(key, number);
        if (number == 0) value = Day();
        field(key, value);
    }
    void number(const char* key, double& value, Range range) {
        // Tried as text first and as a number afterwards. A value is only one of the two, so the
        // other attempt leaves the field alone. The text "12.5" gives 12.5, and the range holds
        // for both forms.
        std::string text;
        field(key, text);
        double number = std::strtod(text.c_str(), nullptr);
        if (!text.empty() && std::isfinite(number)) value = std::clamp(number, range.least, range.most);
        field(key, value, range);
    }
    template <class T>
    void first(int count, const char* key, List<T>& list, Range range) {
        // Filled with the present values before reading, so places that the record lacks get back
        // what they had. Elements after `count` are never touched, however long the saved array
        // is.
        List<T> part;
        for (int i = 1; i <= count; i++) part.add(list[i]);
        field(key, part, range);
        for (int i = 1; i <= count; i++) list[i] = part[i];
    }
    template <class T, class Missing>
    void tasks(const char* key, List<T>& list, Missing missing, Range range) {
        auto found = record_.find(key);
        if (found == record_.end() || !found->is_array()) return;
        // Only places that the array has can be gaps: an element that can't be taken, such as
        // null, is replaced by missing(i), while tasks beyond the array's end keep their value.
        for (int i = 1; i <= std::min(list.size(), static_cast<int>(found->size())); i++)
            if (!take((*found)[static_cast<std::size_t>(i - 1)], list[i], range)) list[i] = missing(i);
    }
    void carry(const char* key, std::optional<std::string>& value) {
        // Kept as JSON text, quotes included, because the kind of value isn't known: 12 becomes
        // the text 12, and "ab" keeps its quotes. Writer::carry parses it back, so the same value
        // is written again. Longer text is dropped.
        if (auto found = record_.find(key); found != record_.end())
            if (std::string text = found->dump(); text.size() <= longestText) value = text;
    }
    template <class T, class Visit>
    void each(const char* key, List<T>& list, int count, Visit visit) {
        auto found = record_.find(key);
        if (found == record_.end() || !found->is_array()) return;
        // An array longer than `count` is cut off, a shorter one leaves the remaining elements
        // alone. An item that is no object is skipped, but keeps its place, so the ones after it
        // don't move up.
        for (int i = 1; i <= std::min(count, static_cast<int>(found->size())); i++) {
            const json& item = (*found)[static_cast<std::size_t>(i - 1)];
            if (!item.is_object()) continue;
            Reader reader(item);
            visit(reader, list[i]);
        }
    }
    /** Older records hold it whole. */
    void receipt(const char* key, std::string& mark) {
        // Marks that Writer wrote pass through receiptMark too, not just whole receipts, so it
        // must cope with both.
        if (auto found = record_.find(key); found != record_.end() && found->is_string())
            mark = receiptMark(found->get_ref<const std::string&>());
    }
    template <class T, class Visit>
    void all(const char* key, List<T>& list, int most, Visit visit) {
        auto found = record_.find(key);
        const bool some = found != record_.end() && found->is_array();
        const int count = some ? static_cast<int>(found->size()) : 0;
        // Replaces the list instead of filling it: without the key it ends up empty. The size is
        // settled before the items are read, and of too many items the first `most` stay.
        list = List<T>::of(std::min(count, most));
        each(key, list, list.size(), visit);
    }

  private:
    const json& record_;
};

// --- the keys ---

template <class Record, class Slot>
void visitSlot(Record& record, Slot& slot) {
    record.field("wo", slot.workerType, {-1, numberOfWorkerTypes + 1});  // beyond the ends: nobody
    record.field("le", slot.level, {1, mostRobotLevel});
    // The ceiling is what a table of the highest level holds with the most space, so it moves
    // along when either of those rules changes.
    record.field("rc", slot.readyCount, upTo(tableCapacity[maxTableLevel] * mostTableSpace));
    record.field("cu", slot.currentItemProgress, upTo(mostProgress));
    record.field("bo", slot.boost, {1, 10});
    record.field("st", slot.stackValue, amount);
    record.field("is", slot.isSleeping);
    record.field("rt", slot.robotType, upTo(eventFactorySet));
    record.field("ru", slot.robotUpgradeLevel, upTo(robotUpgradeCost.size() - 1));
    record.field("me", slot.medal);
    record.field("cid", slot.cloneId, upTo(numberOfWorkerTypes));
    record.field("eo", slot.isEOTD);
    record.field("eoe", slot.eotdEnded, time);
    record.field("re", slot.readyStack, upTo(productsPerFactory));
}

// The list of a factory's keys. Bounds are taken from the game's own tables where there are some,
// so raising a maximum there also lets the higher value through here.
template <class Record, class AnyFactory>
void visitFactory(Record& record, AnyFactory& factory) {
    record.field("op", factory.opened);
    record.field("up2", factory.upgradeRequired);
    record.each("w6", factory.workerStats, tablesPerFactory, [](auto& r, auto& slot) { visitSlot(r, slot); });
    record.field("cu", factory.currentProductId, {1, productsPerFactory});
    record.field("ta", factory.tableLevel, {1, maxTableLevel});
    record.field("su", factory.suspendTime, time);
    record.field("to", factory.totalMoneyEarned, amount);
    record.field("fa", factory.factoryLevel, {1, maxFactoryLevel});
    record.field("la", factory.lastGiftBoxType, upTo(powerUpKinds));
    record.field("fu", factory.factoryUpgradeLevel, {1, double(factoryBonusMultiplier.size())});
    record.field("bo", factory.bossLevel, {1, double(clickPowerMultiplier.size())});
    // Told from the running power-up and never read back, so it can't contradict what that says.
    record.writeOnly("mu", runningIn(factory) == PowerUp::music);
}

template <class Record, class AnyGame>
void visitSettings(Record& record, AnyGame& game) {
    record.field("r", game.ratingDone);
    record.field("es", game.eulaShown);
    record.field("n", game.notificationPermitState, upTo(2));
    record.carry("notificationId", game.notificationId);
    record.field("s", game.sfxVolume, upTo(1));
    record.field("m", game.musicVolume, upTo(1));
    record.field("pad", game.personalizedAds, {1, 3});
    record.field("cts", game.cameraTutorialShown);
    record.field("crt", game.coinRainTutorialDone);
    record.field("mts", game.mysteryTutorialShown);
    record.field("stn", game.shopTutorialNumber, upTo(3));
    record.field("dts", game.doubleTutorialShown);
    record.field("fts", game.ftueSetup, upTo(1));
    record.fieldOr(true, "hw", game.wakingLearned);
}

template <class Record, class AnyGame>
void visitPossessions(Record& record, AnyGame& game) {
    record.field("m2", game.money, amount);
    record.field("b6", game.bills, upTo(mostBills));
    record.field("m3", game.money2, amount);
    record.field("t2", game.totalMoneyEarned, amount);
    record.fieldOr(1.0, "go", game.goldToolsMultiplier, {1, maxToolLevel});
    record.fieldOr(false, "ro", game.robotShopAvailable);
    record.field("grm", game.goldenRobotMultiplier, {1, 2});
    record.field("mo", game.megaphoneOwned);
    record.field("lul", game.luckyLeafOwned);
    record.field("cmo", game.cloneMachineOwned);
    record.field("acl", game.autoClickerLevel, upTo(3));
    record.field("sm", game.spaceMultiplier, {1, mostTableSpace});
    // Has to follow "sm", which would otherwise overwrite the raised value. Together they read 1
    // with a yes as 2, and 3 with a yes as 3.
    record.atLeast(2, "sdo", game.spaceMultiplier);
    record.field("ma", game.medalAvailable);
    record.fieldOr(0, "mad", game.medalsAwarded);
    record.fieldOr(0, "fic", game.flyingItemsCatched);
    record.field("vat", game.videoAdsWatchedTotal);
    record.field("db1", game.duckBonus1collected);
    record.field("db2", game.duckBonus2collected);
    record.field("db3", game.duckBonus3collected);
}

template <class Record, class AnyGame>
void visitFactories(Record& record, AnyGame& game, int factories) {
    record.each("f", game.factory, factories, [](auto& r, auto& factory) { visitFactory(r, factory); });
    record.field("c", game.currentFactory, upTo(gymNumber));
    // Only the sets of the regular round are saved; entries beyond factoriesPerRound come from the
    // fresh game. The event factory's own set number is out of range here.
    record.first(factoriesPerRound, "cf", game.currentFactorySet, {1, eventFactorySet - 1});
    record.field("fnf", game.forceNewFactoryNext);
    record.field("fnf3", game.forceNewFactoryNext3);
    record.field("bu", game.buildFactoryId, upTo(factoriesPerRound));
    record.field("ne", game.nextFactoryBuildEndTime, time);
}

int discovered(const List<bool>& things) {
    return static_cast<int>(std::count(things.begin(), things.end(), true));
}

template <class Record, class AnyGame>
void visitPeopleAndProducts(Record& record, AnyGame& game) {
    record.writeOnly("swd3", numberOfWorkerTypes);
    record.field("nu", game.numberOfWorkers, {1, mostWorkers});
    record.writeOnly("nuc", clonesOwned(game));
    record.field("w1", game.workerOrder, upTo(numberOfWorkerTypes));
    record.field("w2", game.workerOrderOriginal, upTo(numberOfWorkerTypes));
    record.field("w3", game.workersDiscovered);
    record.field("w4", game.workerBaseLevel, {1, 5});
    record.field("w5", game.workersAwarded);
    record.field("pr3", game.productsDiscovered);
    // Has to follow "pr3": a record without points gets one for each product discovered, so twelve
    // products give 12. In the other order the fresh game's products would be counted.
    record.fieldOr(discovered(game.productsDiscovered), "pd", game.collectionPoints,
                   upTo(mostCollectionPoints));
    record.dayOrZero("pbd", game.lastProductBoxDay);
    record.field("pbc", game.prodBoxesCollectedToday, upTo(prodBoxesPerDay));
}

template <class Record, class AnyGame>
void visitIncidents(Record& record, AnyGame& game) {
    auto& wrap = game.incidents[Incident::bubbleWrap];
    auto& ice = game.incidents[Incident::iceBlock];
    auto& resigned = game.incidents[Incident::resignation];
    record.field("in1", wrap.activeFactory, upTo(factoriesPerRound));
    record.field("in1b", wrap.billsCollected, upTo(2));
    record.field("is1", wrap.incidentStatus, upTo(bubblesPerTable));
    record.field("in2", ice.activeFactory, upTo(factoriesPerRound));
    record.field("in2b", ice.billsCollected, upTo(2));
    record.field("is2", ice.incidentStatus, upTo(tapsPerIceBlock));
    record.field("in3", resigned.activeFactory, upTo(factoriesPerRound));
    record.field("is3", resigned.incidentStatus, upTo(Incident::resignedRobot + eventFactorySet));
    record.field("env", resigned.envelopesLeftThisRound, upTo(envelopesPerRound));
    record.field("lis", game.lastIncidentStartTime, anyTime);
    record.field("bis", game.blockerIncidentShown);
}

template <class Record, class AnyGame>
void visitWhatIsUnderWay(Record& record, AnyGame& game) {
    record.field("b2", game.bonusJobId, upTo(productsPerFactory));
    record.field("b3", game.bonusJobFactory, upTo(factoriesPerRound));
    record.field("b4", game.bonusJobProductsLeft, upTo(5000));
    record.field("b5", game.bonusJobAvailableStatus, upTo(2));
    record.fieldOr(unset, "bo", game.bonusJobCounterEndTime, time);
    record.field("eo", game.eotdEndTime, time);
    record.field("aeo", game.activeEOTDFactory, upTo(eventFactoryNumber));
    record.field("eeo", game.earnedEotdTime, upTo(longestEotd));
    record.fieldOr(unset, "epu", game.eotdPaidUntil, time);
    record.field("rat", game.bossRageBuildEndTime, time);
    record.field("mot", game.motivator.motivatorBuildEndTime, time);
}

template <class Record, class AnyGame>
void visitDailyThings(Record& record, AnyGame& game) {
    record.field("d", game.dailyDrawsLeft, upTo(1));
    record.fieldOr(unset, "da", game.dailyDrawDay);
    record.fieldOr(unset, "bi", game.bigGiftCounterEndTime, time);
    record.fieldOr(0, "bd", game.bankDaysInARow);
    record.fieldOr(0, "bcd", game.lastBankCollectDay, upTo(366));
    record.fieldOr(0, "lad", game.lastBankAddDay, upTo(366));
    record.field("tpb", game.trophyBankWaits);
    record.field("b", game.bankNotificationPending);
    record.field("du", game.dailyDucksLeft, upTo(1));
    record.field("dud", game.dailyDucksDay);
    record.fieldOr(unset, "v2", game.shopVideoAdDay);
    record.field("v3", game.shopVideoAdsLeft, upTo(shopTvAdsAvailableDaily));
    record.fieldOr(unset, "d2", game.doublerAdDay);
    record.field("d3", game.doublerAdsLeftToday, upTo(doublerAdsAvailablePerDay));
    record.fieldOr(unset, "d4", game.dailyDoubleAdDay);
    // The ceiling is a field of the game and has no key of its own, so on reading it is the fresh
    // game's limit that counts.
    record.field("d5", game.dailyDoubleAdsLeftToday, upTo(game.dailyDoubleAdsAvailablePerDay));
    record.field("d6", game.eventAdsLeftToday, upTo(eventAdsAvailablePerDay));
    record.dayOrZero("d7", game.eventAdDay);
    record.field("tts", game.previousTripleAdTimeStamp, time);
    record.fieldOr(unset, "f2", game.flyingBillDay);
    record.field("f3", game.flyingBillsAvailableToday, upTo(flyingBillsInTheFirstDays));
}

template <class Record, class AnyGame>
void visitPurchases(Record& record, AnyGame& game) {
    record.writeOnly("ho", game.holidayIapOffer);
    // The list in the record replaces the one in the game, cut to rememberedPurchases.
    // summariseRecord runs this function too, so a change here also reaches the summary of a copy.
    record.all("gp", game.grantedPurchases, rememberedPurchases, [](auto& r, auto& granted) {
        r.receipt("r", granted.receipt);
        r.field("c", granted.consume);
        r.field("s", granted.slot, upTo(numberOfGoods));
        r.field("b", granted.unspent, upTo(mostBills));
    });
    record.field("pco", game.pendingConsume);
    record.field("lpt", game.iapData.lastTimePurchasedIap, time);
    record.field("ibp", game.iapData.iapBillsPurchased, amount);
    record.field("lot", game.iapData.lastOfferTime, time);
    record.field("lso", game.iapData.lastOfferType, upTo(3));
    record.field("cot", game.iapData.currentOfferType, upTo(3));
    record.field("sot", game.specialOfferEndTime, time);
}

template <class Record, class AnyGame>
void visitTasks(Record& record, AnyGame& game) {
    record.field("tb", game.trophyBought);
    auto& collected = game.achievementRewardsCollected;
    // Rewards come before progress, because the fallback for progress below looks at how many
    // rewards were collected.
    record.tasks(
        "a2", collected, [](int) { return 0; }, upTo(2000));
    record.tasks(
        "a1", game.achievementProgress,
        [&](int task) {
            // A gap in the progress counts as the next reward's target just reached. With 2
            // rewards collected that is the third target; with all collected the index would run
            // past the list, so it stops at the last one.
            const List<double>& targets = achievementTargets[task];
            return targets[std::min(collected[task] + 1, targets.size())];
        },
        amount);
}

template <class Record, class AnyGame>
void visitEventAndGym(Record& record, AnyGame& game) {
    auto& event = game.eventData;
    record.field("cei", event.localEventId);
    record.field("cest", event.localEventStartTime, time);
    record.field("ced", event.localEventDuration, time);
    record.field("lce", event.lastCollectedEventId);
    record.field("lpi", event.lastPlayedId);
    record.field("lne", event.lastNotifiedEvent);
    record.field("ler", event.lastEventRefreshTime, time);
    record.field("ers", event.eventRobotShopAvailable);
    record.field("egr", event.eventGoldenRobotMultiplier, {1, 2});
    record.field("lat", event.localAdjustmentTime, anyTime);
    // Paid for, and not collected yet.
    record.told("edp", event.doubledProfits ? std::optional(true) : std::nullopt, event.doubledProfits);

    auto& gym = game.gymData;
    record.field("gds", gym.state);
    record.field("gdst", gym.gymStartTime, time);
    record.field("gdet", gym.gymEndTime, time);
    record.field("gdda", gym.numberOfDrinksActive, upTo(5));
    record.field("gdft", gym.firstTime);
    record.field("gdie", gym.infiniteEnergyDrinkOwned);
    record.field("gdtl", gym.treadmillLevel, upTo(mostTreadmillLevel));
    record.field("gdwt", gym.selectedWorkerType, upTo(numberOfWorkerTypes));
    record.field("gdts", gym.currentTreadmillSpeed, upTo(mostTreadmillLevel));
    record.field("gdwb", gym.workerWorkoutBonus, upTo(1e6));
}

template <class Record, class AnyGame>
void visitSavingAndCloud(Record& record, AnyGame& game, Seconds now) {
    // Must be a std::string: a bare const char* would be converted to bool by toJson, and the
    // version would be saved as true.
    record.writeOnly("v", std::string(recordVersion));
    record.writeOnly("fir", false);
    // The moment of writing becomes lastSuspendTime when the record is read. The game's own
    // lastSuspendTime is not written, so a record always tells when it was made.
    record.told("suspendTime", now, game.lastSuspendTime, time);
    record.field("s2", game.startTime, time);
    record.field("au", game.autoSaveEnabled);
    record.field("aud", game.autoSaveDate);
    record.number("aut", game.autoSaveTime, time);
    record.field("fco", game.foreignCopy.date);
    record.field("fcd", game.foreignCopy.lastFound, time);
    record.field("fcn", game.foreignCopy.days);
    // Only builds that play test events tell so.
    bool tests = game.eventEnvironment != "prod";
    // On reading, the name goes to eventEnvironmentPrevious and leaves eventEnvironment alone, so
    // the two can be compared. With "prod" there is no key, and the field keeps what the fresh
    // game has.
    record.told("eve", tests ? std::optional(game.eventEnvironment) : std::nullopt,
                game.eventData.eventEnvironmentPrevious);
}

// All groups write into the same object, so their keys must differ from each other across these
// functions. `factories` limits how many factories are written or read.
template <class Record, class AnyGame>
void visitGame(Record& record, AnyGame& game, Seconds now, int factories) {
    visitSavingAndCloud(record, game, now);
    visitSettings(record, game);
    visitPossessions(record, game);
    visitFactories(record, game, factories);
    visitPeopleAndProducts(record, game);
    visitIncidents(record, game);
    visitWhatIsUnderWay(record, game);
    visitDailyThings(record, game);
    visitPurchases(record, game);
    visitTasks(record, game);
    visitEventAndGym(record, game);
}

// --- writing ---

/** What a record may not leave open: when the player began, and when the next incident may come. */
void settle(Game& game, Seconds now) {
    constexpr double newPlayersWait = 0.2;  // of the time between incidents has passed already
    constexpr double othersWait = 0.99;
    // Both must hold: no trophy yet, and fewer factories open than a round has.
    bool newPlayer = trophiesWon(game) == 0 && factoriesOpen(game) < factoriesPerRound;

    game.holidayIapOffer = false;
    // Below zero means that the wait starts now; 0 means never set. If incidents were 1000 seconds
    // apart, the last one would be put 200 seconds back for a new player and 990 for others, who
    // thus meet the next one almost at once.
    if (game.lastIncidentStartTime < 0)
        game.lastIncidentStartTime = now;
    else if (game.lastIncidentStartTime == 0)
        game.lastIncidentStartTime =
            now - incidentOccurenceFrequency * (newPlayer ? newPlayersWait : othersWait);
    if (!game.startTime) game.startTime = now;
}

/** Whatever has begun ends with the game on screen: in the record it has brought already what it promised. */
json toRecord(Game game, Seconds now) {
    // `game` is a copy, taken by value: what is paid out here stands in the record, while the game
    // that plays on still has it to come.
    game.bills += game.billsOwed;
    for (Factory& factory : game.factory) payProfit(game, factory);
    Writer writer;
    visitGame(writer, game, now, game.factory.size());
    // A member isn't moved on return by itself; without std::move the whole record would be
    // copied.
    return std::move(writer.record);
}

std::string toText(const json& record) {
    // Without line breaks, and with broken UTF-8 replaced. The library's default would throw at a
    // single bad letter, and nothing would be saved.
    return record.dump(-1, ' ', false, json::error_handler_t::replace);
}

// --- reading ---

bool nestsTooDeep(const std::string& text) {
    int depth = 0;
    bool quoted = false;
    for (std::size_t i = 0; i < text.size(); i++) {
        // Brackets inside text don't count. A backslash in text skips the letter after it, so that
        // an escaped quote doesn't end the text. Sixteen levels pass, the seventeenth is refused.
        if (text[i] == '"') quoted = !quoted;
        if (quoted && text[i] == '\\') i++;
        if (quoted) continue;
        if (text[i] == '[' || text[i] == '{') depth++;
        if (text[i] == ']' || text[i] == '}') depth--;
        if (depth > deepestRecord) return true;
    }
    return false;
}

/** Null when the text is no record. */
json parseAnyRecord(const std::string& text) {
    // Both checks come before the parser and need no JSON: the length first, which also limits the
    // scan for depth.
    if (text.size() > longestRecord || nestsTooDeep(text)) return {};
    // Told not to throw, the parser returns a discarded value for broken text. That is no object,
    // so it ends up as null like a bare number or an array.
    json record = json::parse(text, nullptr, false);
    return record.is_object() ? record : json();
}

/** Null when the text is no record of this version. */
json parseRecord(const std::string& text) {
    json record = parseAnyRecord(text);
    return record.is_object() && record.value("v", json()) == recordVersion ? record : json();
}

/** Where nothing was ever saved, this phone's player has what a new one has; nobody is left at the tables. */
Game emptyGame(const Game& before, const Reader& record) {
    Game game = newGame();
    keepPhone(before, game);
    // Set from the absence of "cf", and only a starting value: "fnf" in the record overrules it
    // later.
    game.forceNewFactoryNext = !record.has("cf");
    if (!record.has("f")) return game;
    // Fields without a key keep what they have, so the workers of a new game would otherwise turn
    // up in saved slots that don't mention them. A record without factories keeps the new game's
    // tables.
    for (Factory& factory : game.factory) factory.workerStats = List<WorkerStats>::of(tablesPerFactory);
    return game;
}

}  // namespace

std::string writeRecord(Game& game, Seconds now) {
    // Changes the caller's game too, so that the times filled in here are the same in the next
    // record.
    settle(game, now);
    return toText(toRecord(game, now));
}

std::string writeCloudRecord(Game& game, Seconds now) {
    settle(game, now);
    json record = toRecord(game, now);
    // Added after the common keys, as a local record has no such date. readRecord takes it only
    // from a cloud copy.
    record["cloudSaveDate"] = dateText(now) + "  " + timeText(now);
    return toText(record);
}

// Writes a selection of the keys without settling the game, which is const here. "f" and "cf" are
// left out, so readRecord gives back the new game's factories and tables and starts with
// forceNewFactoryNext set.
std::string writeFirstRecord(const Game& game, Seconds now) {
    const json all = toRecord(game, now);
    json record = json::object();
    for (const char* key : {"v",   "w1",  "w2",   "w3",  "w4",  "pr3", "pd",
                            "pbd", "pbc", "swd3", "au",  "aud", "aut", "ho",
                            "b6",  "m2",  "m3",   "t2",  "nu",  "nuc", "notificationId",
                            "d",   "du",  "dud",  "b2",  "b3",  "b4",  "b5",
                            "s",   "m",   "s2",   "lpt", "ibp", "lot", "vat",
                            "mts", "stn", "dts",  "fts", "fir"})
        if (all.contains(key)) record[key] = all[key];
    return toText(record);
}

bool readRecord(Game& game, const std::string& text, Seconds now, Origin origin) {
    const json record = parseRecord(text);
    if (record.is_null()) return false;
    const bool cloud = origin == Origin::cloud;
    Reader reader(record);
    // Everything is read into this second game; the caller's serves only to hand over what belongs
    // to the phone.
    Game saved = emptyGame(game, reader);
    // From the cloud only the regular round is read. The factories behind it stay as emptyGame
    // made them.
    const int factories = cloud ? factoriesPerRound : saved.factory.size();
    visitGame(reader, saved, now, factories);
    if (cloud) {
        reader.field("cloudSaveDate", saved.cloudSaveParameters.cloudSaveDate);
        saved.notificationPermitState = game.notificationPermitState;  // the copy's was another phone's
        saved.foreignCopy = {};
    }
    // Comes after all keys and the cloud's exceptions, so that it sees the values the player will
    // get.
    repairGame(saved, now, factories);
    saved.firstTimeStart = false;
    game = std::move(saved);
    return true;
}

Judgement judgeRecord(const std::string& text) {
    const json record = parseRecord(text);
    if (record.is_null()) return {};
    Game copy;
    copy.factory = List<Factory>::of(factoriesPerRound);
    // Read with plain field(), a missing list or a gap keeps this 1. A record that says nothing of
    // harvests thus counts as played, and only a saved 0 can speak against it.
    copy.achievementProgress[Task::harvests] = 1;  // unless it says otherwise
    Reader reader(record);
    reader.field("a1", copy.achievementProgress, amount);
    reader.each("f", copy.factory, factoriesPerRound, [](auto& r, auto& factory) {
        r.field("fa", factory.factoryLevel, {1, maxFactoryLevel});
    });
    const List<double>& done = copy.achievementProgress;
    // Progress without harvests or trophies still shows in the factories: one level above 1 is
    // enough for the record to count as played.
    const bool risen = std::ranges::any_of(copy.factory, [](const Factory& f) { return f.factoryLevel > 1; });
    const bool played = done[Task::harvests] > 0 || done[Task::trophies] > 0 || risen;
    return {played ? RecordKind::played : RecordKind::unplayed, done[Task::harvests]};
}

std::string dateOfCopy(const std::string& text) {
    std::string date;
    // The version isn't asked for, so copies of other versions have a date too. When the text is
    // no record, the JSON is null, the key isn't found, and the date stays empty.
    const json record = parseAnyRecord(text);
    Reader(record).field("cloudSaveDate", date);
    return date;
}

std::optional<CloudSaveParameters> summariseRecord(const std::string& text) {
    const json record = parseRecord(text);
    if (record.is_null()) return std::nullopt;
    Game copy;
    // Reader::each writes into elements that are there and doesn't add to the list, so the
    // factories must exist beforehand.
    copy.factory = List<Factory>::of(factoriesPerRound);
    Reader reader(record);
    CloudSaveParameters summary;
    reader.field("cloudSaveDate", summary.cloudSaveDate);
    reader.field("m2", summary.cloudSaveMoney, amount);
    reader.field("b6", summary.cloudSaveBills, upTo(mostBills));
    reader.field("s2", summary.startTime, anyTime);
    // Read by the common functions into a scratch game, so that ranges, receipt marks and filled
    // gaps come out as in a full reading.
    visitPurchases(reader, copy);
    summary.purchases = copy.grantedPurchases;
    summary.billsBought = copy.iapData.iapBillsPurchased;
    visitTasks(reader, copy);
    summary.cloudSaveTrophies = copy.achievementProgress[Task::trophies];
    if (reader.has("f")) {
        reader.each("f", copy.factory, factoriesPerRound,
                    [](auto& r, auto& factory) { visitFactory(r, factory); });
        // Set only when the record tells of factories, so an unknown total differs from 0. Closed
        // ones don't count: levels 20 and 35 open and 1 closed make 55.
        summary.currentLevelTotal = 0;
        for (int i = 1; i <= factoriesPerRound; i++)
            if (copy.factory[i].opened) *summary.currentLevelTotal += copy.factory[i].factoryLevel;
    }
    return summary;
}
