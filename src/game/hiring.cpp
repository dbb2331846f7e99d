/*
 * Builds the line of people for the factory on screen and seats the one who was chosen. Two lists
 * carry this: in workerOrder a hired type gives way to 0 and isn't called again, while
 * workerOrderOriginal keeps his place, by which his clone is put in line. The line is built anew
 * on each call and isn't stored, so one fetched before a hire is out of date after it.
 */
#include "game/hiring.h"

#include <algorithm>
#include <limits>

#include "game/economy.h"
#include "game/prices.h"
#include "game/purse.h"
#include "game/standing.h"
#include "game/work.h"

namespace {

/** Places in the order of hiring, both ends belong to it. */
struct Places {
    int first, last;
};
// The row is currentFactory - 1. The last one begins at 140, as eventPlacesFrom does in
// hiring_order.cpp, so a change to one has to be made to the other.
constexpr struct {
    Places own, reserve, lastResort;
} places[] = {
    {{1, 12}, {65, 74}, {175, 178}},    {{13, 24}, {75, 84}, {179, 182}},
    {{25, 36}, {85, 94}, {183, 186}},   {{37, 48}, {95, 104}, {187, 190}},
    {{49, 60}, {105, 114}, {191, 194}}, {{140, 151}, {160, 169}, {195, 198}},
};
constexpr int roomInLine = 12;  // with those who work already
constexpr int lastResorts = 3;

// `most` limits the whole line, not what is added here: the reserve gets only the room that the
// factory's own people left. Places with 0 are passed over and take no room.
void addFrom(const Game& game, Places from, int most, List<Candidate>& line) {
    for (int place = from.first; place <= from.last && line.size() < most; ++place) {
        const int type = game.workerOrder.get(place);
        if (type != 0) line.add({.type = type, .level = game.workerBaseLevel.get(type, 1)});
    }
}

/** Where a type stands in the order of hiring. Without a place he comes last. */
int placeOf(const Game& game, int type) {
    const int place = game.workerOrderOriginal.find(type);
    return place == 0 ? std::numeric_limits<int>::max() : place;
}

/** Clones stand before the first who would be hired after the one they are made of. */
void addClones(const Game& game, List<Candidate>& line) {
    for (const WorkerStats& worker : factoryHere(game).workerStats) {
        // Clones and robots aren't copied, only people who were hired themselves.
        if (!employed(worker) || worker.cloneId != 0 || worker.robotType != 0) continue;
        const int own = placeOf(game, worker.workerType);
        // With places 3 and 7 in line, a clone of the type from place 5 goes between them. If
        // nobody stands later, it goes to the end.
        const auto later = std::find_if(line.begin(), line.end(), [&](const Candidate& other) {
            return placeOf(game, other.type) > own;
        });
        List<Candidate> with;
        std::for_each(line.begin(), later, [&](const Candidate& other) { with.add(other); });
        with.add(
            {.type = worker.workerType, .level = std::min(worker.level, mostPersonLevel), .clone = true});
        std::for_each(later, line.end(), [&](const Candidate& other) { with.add(other); });
        line = with;
    }
}

}  // namespace

List<Candidate> candidates(const Game& game) {
    const auto& [own, reserve, lastResort] = places[game.currentFactory - 1];
    const auto working = std::ranges::count_if(factoryHere(game).workerStats, employed);
    // With 9 at work there is room for 3. Clones and last resorts are added without regard to it.
    const int room = roomInLine - static_cast<int>(working);
    List<Candidate> line;
    addFrom(game, own, room, line);
    addFrom(game, reserve, room, line);
    if (game.cloneMachineOwned) addClones(game, line);
    // Asked after the clones, so one clone is enough to keep the last resorts away.
    if (line.size() == 0) addFrom(game, lastResort, lastResorts, line);
    return line;
}

double priceOf(const Game& game, const Candidate& candidate) {
    return candidate.clone ? clonePrice(game) : hirePrice(game);
}

// Looks at the event and the coins alone; whether somebody waits is for candidates to tell.
bool canHire(const Game& game) {
    if (eventOver(game)) return false;
    const double coins = coinsHere(game);
    return coins >= hirePrice(game) || (game.cloneMachineOwned && coins >= clonePrice(game));
}

bool hire(Game& game, int slot, const Candidate& candidate) {
    WorkerStats& seat = game.factory[game.currentFactory].workerStats[slot];
    // All of this is checked before pay, so that a refusal costs nothing.
    if (candidate.type == 0 || employed(seat) || eventOver(game)) return false;
    if (!pay(game, {priceOf(game, candidate), coinsOf(game)})) return false;

    // Clears whatever the table still held, so a cloneId from before can't pass to somebody who
    // isn't a clone.
    seat = {};
    seat.workerType = candidate.type;
    seat.level = candidate.level;
    if (candidate.clone) seat.cloneId = candidate.type;
    if (!inEvent(game)) game.numberOfWorkers = std::min(game.numberOfWorkers + 1, mostWorkers);
    if (!game.workersDiscovered[candidate.type]) {
        game.workersDiscovered[candidate.type] = true;
        ++game.achievementProgress[Task::discoveries];
    }
    std::replace(game.workerOrder.begin(), game.workerOrder.end(), candidate.type, 0);
    return true;
}

double lastingBonus(const Game& game, int type) {
    // Only the type is set, so the level or state of somebody at a table doesn't enter into the
    // answer.
    WorkerStats plain;
    plain.workerType = type;
    return xpBonus(game, plain);
}
