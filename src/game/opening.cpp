/*
 * Brings a game that was just read into a state in which play can start. The first factory gets
 * its level costs, the current factory and its product get usable numbers, and the employee of the
 * day is dropped if his factory isn't open.
 */
#include "game/opening.h"

#include <algorithm>

#include "game/economy.h"
#include "game/hiring_order.h"
#include "game/standing.h"

namespace {

// The very first factory grows faster at the start: coins for its levels 1 to 21.
const List<double> beginnersLevels{0,      30,     200,     500,     1400,    4000,    7500,
                                   15000,  22000,  40000,   60000,   100000,  150000,  220000,
                                   300000, 600000, 2000000, 4000000, 6000000, 8000000, 10000000};

void easeFirstRound(Game& game) {
    Factory& first = game.factory[1];
    first.levelMoneyRequirement = levelRequirements(1);
    if (trophiesWon(game) > 0) return;
    // Coins earned here while ftueSetup isn't 1 mean a game begun on the normal costs, which it
    // keeps. The 1 set below lets a later call ease the same game again.
    if (first.totalMoneyEarned > 0 && game.ftueSetup != 1) return;
    std::copy(beginnersLevels.begin(), beginnersLevels.end(), first.levelMoneyRequirement.begin());
    game.ftueSetup = 1;
}

}  // namespace

void openGame(Game& game) {
    easeFirstRound(game);
    if (game.currentFactory > eventFactoryNumber) game.currentFactory = 1;
    int& product = game.factory[game.currentFactory].currentProductId;
    product = std::max(1, product);
    strikeHired(game);
    const bool noEvents = game.activeEOTDFactory == eventFactoryNumber && !game.eventData.eventsSupported;
    if (noEvents ||
        (game.activeEOTDFactory != eventFactoryNumber && game.activeEOTDFactory > factoriesOpen(game))) {
        game.eotdEndTime = 0;
        game.activeEOTDFactory = 0;
    }
}
