/*
 * Keeps the numbers of the three incidents: how they start, whether anything is left, and how they
 * are put back. Ending one already fills in the counts for its next time, so activeFactory, not
 * the counts, tells whether it is going on.
 */
#include "game/blockers.h"

#include <algorithm>

namespace {

constexpr int crackedFrom = 20;
constexpr int nearlyBrokenFrom = 10;

int atFirst(Incident::Kind kind) {
    switch (kind) {
        case Incident::bubbleWrap:
            return bubblesPerTable;
        case Incident::iceBlock:
            return tapsPerIceBlock;
        case Incident::resignation:
            return 0;
    }
    return 0;
}

}  // namespace

bool anyLeft(const Incident& incident) {
    return std::ranges::any_of(incident.incidentStatus, [](int left) { return left > 0; });
}

// Each bound belongs to the more broken stage: 21 taps left give 1, 20 give 2, 10 give 3.
int iceStage(int tapsLeft) {
    if (tapsLeft <= 0) return 0;
    if (tapsLeft <= nearlyBrokenFrom) return 3;
    return tapsLeft <= crackedFrom ? 2 : 1;
}

// Slots count from 1, which leaves 0 free for nobody; the highest slot that is set wins.
int resignedSlot(const Game& game) {
    const auto& who = game.incidents[Incident::resignation].incidentStatus;
    for (int slot = who.size(); slot > 0; --slot)
        if (who[slot] > 0) return slot;
    return 0;
}

void endIncident(Game& game, Incident::Kind kind) {
    Incident& incident = game.incidents[kind];
    incident.activeFactory = 0;
    incident.billsCollected = 0;
    incident.incidentStatus = List<int>::of(tablesPerFactory, atFirst(kind));
}

void resetIncidents(Game& game, Seconds now) {
    for (const auto kind : {Incident::bubbleWrap, Incident::iceBlock, Incident::resignation})
        endIncident(game, kind);
    // endIncident leaves the envelopes alone, so they run down over a whole round and are refilled
    // only here.
    game.incidents[Incident::resignation].envelopesLeftThisRound = envelopesPerRound;
    game.lastIncidentStartTime = now;
}
