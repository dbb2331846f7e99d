/*
 * Keeps track of one event through a few fields of game.eventData: an announcement sets its id, a
 * definition fills the remote times, and adoptEventTimes copies these to the local ones, which
 * then take precedence. eventStateAt works out the state from them without storing it. Whether the
 * player has entered follows from comparing localEventId with the ids last played and last
 * collected. finishEvent pays the bills, marks the event as collected and clears it.
 */
#include "game/events.h"

#include <algorithm>
#include <utility>

#include "game/economy.h"
#include "game/event_presets.h"
#include "game/standing.h"

namespace {

constexpr int steps = 100;

// What a single step pays, not a running total.
struct Step {
    int boxes;
    int bills;
};

/** Steps 1 to 100. */
constexpr Step rewardOf(int step) {
    // The order matters: 20, 50, 75 and 100 are multiples of 5 too and would otherwise get the
    // common reward below.
    if (step == 1) return {1, 2};
    if (step == 20) return {3, 4};
    if (step == 50 || step == 75 || step == 100) return {5, 6};
    if (step % 5 == 0) return step < 20 ? Step{2, 2} : Step{3, 5};
    return step > 5 && step < 25 ? Step{1, 0} : Step{1, 1};
}

struct Trial {
    Seconds until;
    Seconds duration;
    int level;
    double coins;
};
// Indexed by the value of TestEvent, so the rows must keep the order of that enum; the first, for
// none, is empty.
constexpr Trial trials[] = {{}, {5, 20, 1, 100000}, {10, 600, 1019, 0}};

const Trial& trialOf(const Game& game) {
    return trials[static_cast<int>(game.eventData.testEvent)];
}

bool supported(const EventData& event) {
    return event.requiredEventVersion <= event.supportedEventVersion;
}

}  // namespace

void leaveOtherEnvironment(Game& game) {
    EventData& event = game.eventData;
    if (event.eventEnvironmentPrevious.value_or("prod") == game.eventEnvironment) return;
    resetEventStats(game);
    // With lastPlayedId at 0 a held event no longer counts as entered, so the next announcement of
    // another id replaces it.
    event.lastCollectedEventId = event.lastPlayedId = event.lastNotifiedEvent = 0;
}

bool eventEntered(const Game& game) {
    const EventData& event = game.eventData;
    return event.localEventId != 0 && event.lastPlayedId == event.localEventId &&
           event.lastCollectedEventId != event.localEventId;
}

void announceEvent(Game& game, int id) {
    EventData& event = game.eventData;
    event.remoteEventIdReceived = true;
    const bool collected = event.lastCollectedEventId == event.localEventId;
    // An entered event that isn't collected survives even an announcement of 0 or of another id.
    // If 7 is held but not entered, 8 replaces it and 0 leaves none.
    if (collected || (event.localEventId != id && !eventEntered(game))) dropEvent(game);
    if (event.localEventId == 0) event.localEventId = id;
}

void dropEvent(Game& game) {
    EventData& event = game.eventData;
    event.localEventId = 0;
    event.localEventStartTime = event.localEventDuration = 0;
    event.remoteEventStartTime = event.remoteEventDuration = 0;
    event.eventDataAvailable = false;
}

void applyEventDefinition(Game& game, const EventDefinition& definition) {
    EventData& event = game.eventData;
    event.eventLampColor = definition.lamp;
    event.remoteEventStartTime = definition.startTime;
    event.remoteEventDuration = definition.duration;
    // An empty list keeps the tools that were there before.
    if (definition.toolTypes.size() > 0) event.toolTypes = definition.toolTypes;
    event.powerUpAnimType = definition.powerUpAnimType;
    event.requiredEventVersion = definition.requiredEventVersion;
}

void hurryTestEvent(Game& game, Seconds now) {
    EventData& event = game.eventData;
    if (event.testEvent == TestEvent::none) return;
    // Has to come after applyEventDefinition, which would overwrite these times. Each call counts
    // from now again.
    event.remoteEventStartTime = now + trialOf(game).until;
    event.remoteEventDuration = trialOf(game).duration;
}

void enterTestEvent(Game& game) {
    if (game.eventData.testEvent == TestEvent::none) return;
    game.money2 = trialOf(game).coins;
    Factory& factory = game.factory[eventFactoryNumber];
    factory.factoryLevel = trialOf(game).level;
    // The level is set first because the sum is looked up by it; a level that the table lacks
    // gives 0.
    factory.totalMoneyEarned = factory.levelMoneyRequirement.get(factory.factoryLevel, 0);
}

void endTestEvent(Game& game) {
    // The exchange clears the mode as it reads it, so a second call drops nothing.
    if (std::exchange(game.eventData.testEvent, TestEvent::none) != TestEvent::none) dropEvent(game);
}

EventState eventStateAt(const Game& game, Seconds now) {
    const EventData& event = game.eventData;
    if (event.localEventId == 0) return EventState::unknown;
    const bool held = event.localEventStartTime != 0;
    const Seconds start = held ? event.localEventStartTime : event.remoteEventStartTime;
    const Seconds end = start + (held ? event.localEventDuration : event.remoteEventDuration);
    if (start == 0) return EventState::unknown;
    // Asked before the data check, so a finished event can be completed without its files. The end
    // itself is already over: start 100 and duration 50 give completed or unknown from 150 on.
    if (now >= end) return eventEntered(game) ? EventState::completed : EventState::unknown;
    if (!event.eventDataAvailable) return EventState::unknown;
    if (now < start) return EventState::waiting;
    return supported(event) ? EventState::active : EventState::activeNotSupported;
}

bool adoptEventTimes(Game& game) {
    EventData& event = game.eventData;
    // Only the starts are compared: a new duration with the same start isn't taken over.
    if (event.localEventStartTime == event.remoteEventStartTime || event.remoteEventStartTime == 0)
        return false;
    event.localEventStartTime = event.remoteEventStartTime;
    event.localEventDuration = event.remoteEventDuration;
    return true;
}

EventReward eventRewardStep(int level, bool upgradePending) {
    // Level 41 has reached step 40 / 20 = 2. Level 40 has reached 1, or 2 when its upgrade is
    // pending.
    const int reached = std::min((level - 1) / levelsPerStep + (upgradePending ? 1 : 0), steps);
    // Before the first step is reached, its reward is shown while the totals stay 0.
    const Step current = rewardOf(std::max(reached, 1));
    EventReward reward{.boxes = current.boxes, .bills = current.bills};
    for (int step = 1; step <= reached; ++step) {
        reward.allBoxes += rewardOf(step).boxes;
        reward.allBills += rewardOf(step).bills;
    }
    return reward;
}

bool doubleEventEarnings(Game& game) {
    if (game.bills < 1) return false;
    --game.bills;
    game.eventData.doubledProfits = true;
    return true;
}

int finishEvent(Game& game) {
    const Factory& factory = game.factory[eventFactoryNumber];
    // Worked out before resetEventStats runs, from the level that the factory still has. The boxes
    // are only returned, the caller must hand them out.
    const EventReward reward = eventRewardStep(factory.factoryLevel, factory.upgradeRequired);
    game.bills += reward.allBills;
    game.eventData.lastCollectedEventId = game.eventData.lastPlayedId;
    dropEvent(game);
    game.eventData.eventState = EventState::unknown;
    resetEventStats(game);
    return reward.allBoxes;
}

int factoryBeforeEvent(const Game& game) {
    // Also catches a stored number above the factories now open: 3 with two open gives 1.
    const int before = game.lastFactoryBeforeEventFactory.value_or(1);
    return before >= 1 && before <= factoriesOpen(game) ? before : 1;
}
