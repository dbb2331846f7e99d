/*
 * Works out what is left of a countdown from an end time in the game's state and the caller's
 * `now`; no clock is read here. timeLeft picks the calculation for each kind, and untilEnd, used
 * for most local waits, also shortens an end that lies too far ahead. startPeriod writes a new end
 * and endPeriod changes the state afterwards; neither calls the other, so the caller has to notice
 * when the time is up. The event and the gym go by network time, which is `now` plus
 * networkTimeOffset.
 */
#include "game/countdowns.h"

#include <algorithm>
#include <cmath>

#include "game/economy.h"
#include "game/employee_of_the_day.h"
#include "game/standing.h"

namespace {

constexpr Seconds firstBonusJobTime = 1800;  // until one was done
constexpr Seconds longWait = 259200;         // an event further away isn't shown
constexpr Seconds lastMinutes = 122;         // of an event

bool firstRound(const Game& game) {
    return trophiesWon(game) == 0;
}

Seconds bonusJobTime(const Game& game) {
    return game.achievementProgress[Task::bonusJobs] == 0 ? firstBonusJobTime : game.bonusJobPeriod;
}

/** How long it takes from its beginning. Events, and employees of the day, have no length of their own. */
Seconds wholePeriod(const Game& game, Countdown kind) {
    switch (kind) {
        case Countdown::bigGift:
            return game.bigGiftPeriod;
        case Countdown::bonusJob:
            return bonusJobTime(game);
        case Countdown::nextFactory: {
            // The table is read by the number of factories before the new one: while factory 3 is
            // being built, entry 2 is taken. With no building under way, the factories open now
            // give the time for the next one.
            const int before = game.buildFactoryId != 0 ? game.buildFactoryId - 1 : factoriesOpen(game);
            return (firstRound(game) ? nextFactoryBuildTimeFirstRound : nextFactoryBuildTime).get(before);
        }
        case Countdown::bossRage:
            return bossRageBuildTime;
        case Countdown::specialOffer:
            return specialOfferDuration;
        case Countdown::motivator:
            return game.motivator.motivatorBuildTime / (firstRound(game) ? 2 : 1);
        case Countdown::gym:
            return game.gymData.gymDefaultDuration;
        case Countdown::employeeOfTheDay:
        case Countdown::event:
            return 0;
    }
    return 0;
}

/** No more than the whole period can be left, or the clock was set back. */
Seconds untilEnd(const Game& game, Countdown kind, Seconds& end, Seconds now) {
    // `end` refers to the game's state, so the correction stays. With a period of 1800, an end of
    // 5000 and a `now` of 1000, the end becomes 2800 and 1800 are left. An end already past isn't
    // moved, and the answer is then negative.
    end = std::min(end, now + wholePeriod(game, kind));
    return end - now;
}

std::optional<Seconds> factoryTimeLeft(Game& game, Seconds now) {
    if (game.buildFactoryId == 0) {
        // Wipes the end while no factory is being built, so buildFactoryId must be set before
        // anybody asks for a period just begun.
        game.nextFactoryBuildEndTime = 0;
        return {};
    }
    return untilEnd(game, Countdown::nextFactory, game.nextFactoryBuildEndTime, now);
}

std::optional<Seconds> rageTimeLeft(Game& game, Seconds now) {
    // An end of 0 means that no wait runs, and a negative one is turned into that. With fewer than
    // five factories nothing is answered, but the end stays stored.
    game.bossRageBuildEndTime = std::max(game.bossRageBuildEndTime, 0.0);
    if (game.bossRageBuildEndTime == 0 || factoriesOpen(game) < 5) return {};
    return untilEnd(game, Countdown::bossRage, game.bossRageBuildEndTime, now);
}

std::optional<Seconds> motivatorTimeLeft(Game& game, Seconds now) {
    Motivator& motivator = game.motivator;
    motivator.motivatorBuildEndTime = std::max(motivator.motivatorBuildEndTime, 0.0);
    if (motivator.motivatorBuildEndTime == 0 || factoriesOpen(game) < 2) return {};
    return untilEnd(game, Countdown::motivator, motivator.motivatorBuildEndTime, now);
}

// Once the time is up this goes on answering 0 until endPeriod clears the end, so the caller can
// tell an offer that is over from none at all.
std::optional<Seconds> offerTimeLeft(Game& game, Seconds now) {
    game.specialOfferEndTime = std::max(game.specialOfferEndTime, 0.0);
    if (game.specialOfferEndTime > 0) {
        const Seconds left = untilEnd(game, Countdown::specialOffer, game.specialOfferEndTime, now);
        if (left > 0) return left;
    }
    return game.specialOfferEndTime == 0 ? std::nullopt : std::optional(0.0);
}

std::optional<Seconds> eventTimeLeft(Game& game, Seconds now) {
    EventData& event = game.eventData;
    if (!game.networkTimeAvailable || !game.networkTimeOffset || event.localEventStartTime == 0) return {};
    const Seconds toStart = event.localEventStartTime - now - *game.networkTimeOffset;
    if (event.eventState == EventState::waiting) {
        event.longWaitingTime = toStart > longWait;
        return toStart;
    }
    if (event.eventState != EventState::active && event.eventState != EventState::activeNotSupported)
        return {};
    event.longWaitingTime = false;
    // While the event runs, toStart is negative: begun 100 seconds ago with a length of 1000, it
    // has -100 + 1000 = 900 left.
    return toStart + event.localEventDuration;
}

// startPeriod stores this end in network time, so the offset is taken off again. It sets neither
// the state nor gymStartTime, and without both nothing is answered here.
std::optional<Seconds> gymTimeLeft(const Game& game, Seconds now) {
    const GymData& gym = game.gymData;
    if (gym.state != GymState::active || gym.gymStartTime == 0 || gym.gymEndTime <= 0 ||
        !game.networkTimeOffset)
        return {};
    return gym.gymEndTime - now - *game.networkTimeOffset;
}

}  // namespace

// Exactly 0 has a form of its own with one digit for the hours, while 0.5 is rounded down to
// "00:00:00". Hours don't turn into days: 90000 seconds read "25:00:00".
std::string formatCountdown(Seconds left) {
    if (left == 0) return "0:00:00";
    const auto whole = static_cast<long long>(std::floor(left));
    const auto two = [](long long number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    return two(whole / 3600) + ":" + two(whole / 60 % 60) + ":" + two(whole % 60);
}

std::optional<Seconds> timeLeft(Game& game, Countdown kind, Seconds now) {
    switch (kind) {
        case Countdown::bigGift:
            // Set before the check for a draw that is left, so the wait runs from the first look
            // on, even while nothing is answered.
            if (!game.bigGiftCounterEndTime) game.bigGiftCounterEndTime = now + game.bigGiftPeriod;
            if (game.dailyDrawsLeft > 0) return {};
            return untilEnd(game, kind, *game.bigGiftCounterEndTime, now);
        case Countdown::bonusJob:
            if (!game.bonusJobCounterEndTime) game.bonusJobCounterEndTime = now + bonusJobTime(game);
            if (game.bonusJobAvailableStatus != 0) return {};
            return untilEnd(game, kind, *game.bonusJobCounterEndTime, now);
        case Countdown::nextFactory:
            return factoryTimeLeft(game, now);
        case Countdown::bossRage:
            return rageTimeLeft(game, now);
        case Countdown::specialOffer:
            return offerTimeLeft(game, now);
        case Countdown::motivator:
            return motivatorTimeLeft(game, now);
        case Countdown::employeeOfTheDay:
            return game.eotdEndTime > 0 ? std::optional(game.eotdEndTime - now) : std::nullopt;
        case Countdown::event:
            return eventTimeLeft(game, now);
        case Countdown::gym:
            return gymTimeLeft(game, now);
    }
    return {};
}

void allowForWrongClock(Game& game, Seconds now) {
    // Only the shortening of the ends matters here; the answers are dropped. The gift, the bonus
    // job and the offer are missing because timeLeft shortens their ends when it counts them down.
    if (game.buildFactoryId != 0) untilEnd(game, Countdown::nextFactory, game.nextFactoryBuildEndTime, now);
    untilEnd(game, Countdown::bossRage, game.bossRageBuildEndTime, now);
    untilEnd(game, Countdown::motivator, game.motivator.motivatorBuildEndTime, now);
    keepPaidTime(game, now);
    for (int i = 1; i <= factoriesPerRound; i++)
        game.factory[i].suspendTime = std::min(game.factory[i].suspendTime, now);
    IapData& offers = game.iapData;
    // A stamp in the future would make the time since then negative; refill in daily.cpp, for one,
    // would hold back the double ads until the clock had caught up.
    for (Seconds* past : {&game.lastIncidentStartTime, &game.previousTripleAdTimeStamp, &offers.lastOfferTime,
                          &offers.lastTimePurchasedIap})
        *past = std::min(*past, now);
}

// Overwrites an end that is still running and touches nothing else: whether a draw is left, a job
// is there or the gym is active is for the caller to set.
Seconds startPeriod(Game& game, Countdown kind, Seconds now) {
    const Seconds period = wholePeriod(game, kind);
    switch (kind) {
        case Countdown::bigGift:
            game.bigGiftCounterEndTime = now + period;
            break;
        case Countdown::bonusJob:
            game.bonusJobCounterEndTime = now + period;
            break;
        case Countdown::nextFactory:
            game.nextFactoryBuildEndTime = now + period;
            break;
        case Countdown::bossRage:
            game.bossRageBuildEndTime = now + period;
            break;
        case Countdown::specialOffer:
            game.specialOfferEndTime = now + period;
            break;
        case Countdown::motivator:
            game.motivator.motivatorBuildEndTime = now + period;
            break;
        case Countdown::gym:
            game.gymData.gymEndTime = now + game.networkTimeOffset.value_or(0) + period;
            break;
        case Countdown::employeeOfTheDay:
        case Countdown::event:
            break;
    }
    return period;
}

void endPeriod(Game& game, Countdown kind) {
    switch (kind) {
        case Countdown::bigGift:
            // The old end stays. It isn't looked at while a draw is left, but startPeriod has to
            // renew it once the draw is taken, or the wait would be over at once.
            game.dailyDrawsLeft = 1;
            return;
        case Countdown::nextFactory:
            game.buildFactoryId = 0;
            game.nextFactoryBuildEndTime = 0;
            return;
        case Countdown::bossRage:
            game.bossRageBuildEndTime = 0;
            return;
        case Countdown::specialOffer:
            game.specialOfferEndTime = 0;
            return;
        case Countdown::motivator:
            game.motivator.motivatorBuildEndTime = 0;
            return;
        case Countdown::employeeOfTheDay:
            eotdTimeIsUp(game);
            return;
        case Countdown::gym:
            if (game.gymData.state != GymState::active) return;
            game.gymData.state = GymState::completed;
            game.gymData.firstTime = false;
            return;
        case Countdown::bonusJob:
        case Countdown::event:
            return;
    }
}

bool eventEndsSoon(Game& game, Seconds now) {
    const auto left = timeLeft(game, Countdown::event, now);
    // timeLeft is asked first, so longWaitingTime can change even when the player is elsewhere.
    // Time that has already run out counts as soon, too.
    return inEvent(game) && left && *left < lastMinutes;
}

bool eventUncollected(const Game& game) {
    const Factory& factory = game.factory[eventFactoryNumber];
    return factory.factoryLevel > levelsPerStep ||
           (factory.factoryLevel == levelsPerStep && factory.upgradeRequired);
}
