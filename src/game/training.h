// A day in the gym. Taps charge the treadmills and make them faster, step by step; the first step starts the
// training. When its day is over, everybody who ran keeps a bonus for good, the larger the faster they ran
// and the more they drank.
#pragma once

#include <vector>

#include "game/game.h"

/** What a player taps up while in the gym. It ends with the visit; the speed stays. */
struct Tapping {
    double charge = 0;  // up to `fullCharge`, then the treadmills grow faster
    double power = 1;   // of a tap
    int reached = 0;    // the highest speed so far
};
constexpr double fullCharge = 90;

int gymSpeed(const Game& game);
int topGymSpeed(const Game& game);
/** Somebody stands on a treadmill, and no bonus waits to be collected. */
bool treadmillsAnswer(const Game& game);

enum class Tapped {
    nothing,  // they are as fast as they can be
    charged,
    faster,
    drunk  // who has drinks without end is at full speed at once
};
Tapped tapTreadmills(Game& game, Tapping& tapping, Seconds now);
/** Twenty times a second: without taps the charge is lost again. */
void loseCharge(const Game& game, Tapping& tapping);

/** Begins a day of training. */
void startTraining(Game& game, Seconds now);

/** What somebody got for it. */
struct Bonus {
    int treadmill = 0;
    int percent = 0;
    bool best = false;  // he can't get better, and has left his treadmill
};
/** Pays everybody at once, by treadmill, and makes ready for the next day. Nobody is paid twice. */
std::vector<Bonus> collectTraining(Game& game);
