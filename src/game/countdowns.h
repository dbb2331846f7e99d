// What takes its time, whether the game is open or not: when it ends, what it costs to hurry it, and what
// changes in the game when it is over. The end times stand in the game's state, so they outlive a restart.
#pragma once

#include <optional>
#include <string>

#include "game/game.h"

enum class Countdown {
    bigGift,           // until the next draw of the day
    bonusJob,          // until the next big order
    nextFactory,       // until it is built
    bossRage,          // until the boss can get angry again
    specialOffer,      // until it is gone
    motivator,         // until it can be used again
    employeeOfTheDay,  // until he is one like all others
    event,             // until it begins, then until it ends; by the network time
    gym                // until the training is over; by the network time
};

/** "01:01:01" for an hour, a minute and a second. */
std::string formatCountdown(Seconds left);

/** What is left at this time of day; 0 or less when it is over, nothing while nothing counts down. Puts right
    what can't be (the player set his clock back) and keeps the price for hurrying up to date. */
std::optional<Seconds> timeLeft(Game& game, Countdown kind, Seconds now);

/** At a start and a return: the clock may have been wrong, or be so now. No wait grows beyond its own length,
    no factory stands still until its time has come, and what was paid for goes on. */
void allowForWrongClock(Game& game, Seconds now);

/** Begins a new period and answers its length. Events, and employees of the day, have none of their own. */
Seconds startPeriod(Game& game, Countdown kind, Seconds now);

/** What the state is once the time is up. */
void endPeriod(Game& game, Countdown kind);

/** The player is in the event's factory, and it isn't worth beginning anything there. */
bool eventEndsSoon(Game& game, Seconds now);

/** The factory of an event that is over still has coins or a level to collect. */
bool eventUncollected(const Game& game);
