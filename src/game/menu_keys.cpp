/*
 * Reads the game and answers how two keys look, without changing anything. For the event the
 * checks run from top to bottom and the first that fits decides, so their order matters: a lost
 * connection comes before every state, and a finished event before the question whether its files
 * are there.
 */
#include "game/menu_keys.h"

#include "game/countdowns.h"
#include "game/standing.h"

namespace {

constexpr int giftFromLevel = 5;  // of the first factory; with a trophy always

}  // namespace

GiftKey giftKey(const Game& game) {
    if (game.factory[1].factoryLevel < giftFromLevel && trophiesWon(game) == 0) return GiftKey::none;
    return game.dailyDrawsLeft > 0 ? GiftKey::gift : GiftKey::countdown;
}

std::optional<EventKey> eventKey(const Game& game) {
    const EventData& event = game.eventData;
    const EventState state = event.eventState;
    const bool played = game.factory[eventFactoryNumber].totalMoneyEarned != 0;
    // Only who has earned something in an event that has begun is told that the game is
    // connecting.
    if (!game.networkTimeAvailable && event.localEventStartTime != 0 && played)
        return EventKey{.shown = true, .words = "connecting2"};
    // An empty EventKey hides the key; an empty optional, as below, leaves it as it was.
    if (state == EventState::unknown) return EventKey{};
    if (state == EventState::completed) {
        const bool collects = eventUncollected(game);
        return EventKey{.shown = true,
                        .lit = true,
                        .done = true,
                        .time = collects ? EventKey::none : EventKey::over,
                        .words = collects ? "collect" : nullptr};
    }
    if (event.localEventId == 0) return {};
    // A long wait hides the key instead of showing its time.
    if (state == EventState::waiting)
        return event.longWaitingTime ? EventKey{} : EventKey{.shown = true, .time = EventKey::running};
    if (!event.eventDataAvailable) return {};
    return EventKey{.shown = true, .lit = true, .time = EventKey::running};
}
