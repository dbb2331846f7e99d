// The first day: a factory with one worker, and a queue of people who would like a job. A new round,
// after a trophy, begins with the same two steps.
#pragma once

#include <string>

#include "device/profile.h"
#include "game/game.h"

/** A game that nobody has played yet. Beta builds wait less and see more. */
Game newGame(const device::Profile& phone = {}, bool beta = false);

/** What belongs to the phone and not to the game on it: what it runs on, who is signed in, what the player's
    account holds, what the store asks. */
void keepPhone(const Game& from, Game& to);

/** Starts all factories anew. A new round keeps the event factory as it is. */
void resetFactories(Game& game, bool keepEventFactory = false);

/** Somebody must earn the first coins. */
void seatFirstWorker(Game& game);

/** Whether advertisements may follow the player's interests: 1 Amazon's rule, 2 Europe's time zones and
    phones that don't tell theirs, 3 everywhere else. */
int adPersonalisation(const std::string& utcOffset, bool amazonBuild);
