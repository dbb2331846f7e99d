/*
 * Starts and ends what befalls the factories; an incident runs as long as its activeFactory isn't
 * 0. drawMishap settles the factories in the background, picks a kind and a factory, and begins it
 * there if both allow it. A resignation then takes two more steps: resign empties a table and
 * notes who sat there, and retire closes the matter once the letter is read. In between,
 * resignationDue tells whether somebody has yet to go.
 */
#include "game/mishaps.h"

#include <algorithm>

#include "game/blockers.h"
#include "game/economy.h"
#include "game/numbers.h"
#include "game/offline.h"
#include "game/owned.h"
#include "game/standing.h"

namespace {

constexpr int knowsResignations = 5;  // factories; a player with a trophy knows them anyway

using Kind = Incident::Kind;
constexpr int none = 0;

bool runs(const Game& game, int kind) {
    return game.incidents[kind].activeFactory != 0;
}

/** Every second one is a resignation, where there may be some. */
int drawKind(const Game& game) {
    const bool newPlayer = trophiesWon(game) == 0 && factoriesOpen(game) < knowsResignations;
    const bool mayResign = game.incidents[Kind::resignation].envelopesLeftThisRound > 0 && !newPlayer;
    // Cutting the draw off at the resignation gives it the 4 as well, so it is as likely as the
    // other two together.
    return mayResign ? std::min(randomBetween(1, 4), int{Kind::resignation})
                     : randomBetween(Kind::bubbleWrap, Kind::iceBlock);
}

/** Where two things run, only the third can happen; what runs doesn't happen once more. */
int kindThatCan(const Game& game) {
    const bool wrap = runs(game, Kind::bubbleWrap);
    const bool ice = runs(game, Kind::iceBlock);
    const bool gone = runs(game, Kind::resignation);
    if (wrap && ice) return gone ? none : Kind::resignation;
    if (wrap && gone) return Kind::iceBlock;
    if (ice && gone) return Kind::bubbleWrap;
    const int drawn = drawKind(game);
    // A kind that runs already isn't drawn again: nothing happens this time.
    return runs(game, drawn) ? none : drawn;
}

// Needs a full staff and neither bubbles nor ice there. The factory with the big order is spared
// both of these, but somebody may still resign from it.
bool canHappenIn(const Game& game, int kind, int factory) {
    if (!fullyStaffed(game.factory[factory])) return false;
    for (const int blocker : {Kind::bubbleWrap, Kind::iceBlock})
        if (game.incidents[blocker].activeFactory == factory) return false;
    return kind == Kind::resignation || factory != game.bonusJobFactory;
}

bool isTime(Game& game, Seconds now) {
    // Without an earlier incident the clock starts now, so the first one has to wait the full
    // time, too.
    if (game.lastIncidentStartTime <= 0) game.lastIncidentStartTime = now;
    return now - game.lastIncidentStartTime > incidentOccurenceFrequency;
}

}  // namespace

void drawMishap(Game& game, Seconds now) {
    // Whatever begins or ends now, it changes nothing of what everybody has made until now.
    for (int factory = 1; factory <= factoriesOpen(game); ++factory)
        if (factory != game.currentFactory) settleFactory(game, factory, now);
    // The kind is asked first, since isTime may start the clock: it doesn't start while nothing
    // can happen.
    if (const int kind = kindThatCan(game); kind != none && isTime(game, now)) {
        // One factory is drawn, and no other when it doesn't suit. The clock stays as it is then,
        // so the next call may try again at once.
        const int factory = randomBetween(1, factoriesOpen(game));
        if (canHappenIn(game, kind, factory)) {
            game.incidents[kind].activeFactory = factory;
            game.lastIncidentStartTime = now;
        }
    }
    // Bubbles and ice end when a table gets empty. A resignation is left out, because it empties a
    // table itself.
    for (const Kind kind : {Kind::bubbleWrap, Kind::iceBlock})
        if (runs(game, kind) && !fullyStaffed(game.factory[game.incidents[kind].activeFactory]))
            endIncident(game, kind);
}

int resignationDue(const Game& game) {
    const int factory = game.incidents[Kind::resignation].activeFactory;
    // Nobody is due when no resignation runs, when its factory isn't among the open ones, or when
    // a table is already marked as left.
    return factory <= factoriesOpen(game) && resignedSlot(game) == 0 ? factory : 0;
}

void retire(Game& game) {
    Incident& resignation = game.incidents[Kind::resignation];
    const int table = resignedSlot(game);
    if (resignation.activeFactory > 0 && table > 0) {
        WorkerStats& slot = game.factory[resignation.activeFactory].workerStats[table];
        // This also forgets the clone number that resign had kept. A slot with a worker type
        // belongs to somebody hired since.
        if (slot.workerType == 0) slot = {};
    }
    resignation.envelopesLeftThisRound = std::max(0, resignation.envelopesLeftThisRound - 1);
    endIncident(game, Kind::resignation);
}

// Call it only when resignationDue names a factory: with 0 the list throws.
void resign(Game& game) {
    Incident& resignation = game.incidents[Kind::resignation];
    const int factory = resignation.activeFactory;
    const int table = randomBetween(1, tablesPerFactory);
    WorkerStats& slot = game.factory[factory].workerStats[table];
    // One table is drawn, and only one. If a robot or the employee of the day sits there, or
    // somebody is missing by now, the incident ends and nobody goes.
    if (!fullyStaffed(game.factory[factory]) || slot.robotType != 0 || slot.isEOTD)
        return endIncident(game, Kind::resignation);
    resignation.incidentStatus = List<int>::of(tablesPerFactory);
    // Must come before the slot is emptied, which loses the type. Worker 57 at table 4 leaves a 57
    // in place 4 and zeros elsewhere.
    resignation.incidentStatus[table] = slot.workerType;
    slot = {.cloneId = slot.cloneId};  // the next clone costs no less
}
