/*
 * Builds the list of reminders from the game's state and the time now. The first note comes after
 * a day or shortly after the gift is due. Five later ones share a text that is drawn once, and a
 * factory in building adds its own at the end.
 */
#include "game/reminder_notes.h"

#include "game/numbers.h"
#include "game/standing.h"

namespace {

constexpr Seconds day = 86400;
constexpr Seconds laterDays[] = {3 * day, 5 * day, 7 * day, 15 * day, 30 * day};
constexpr Seconds afterGift = 5;

// Levels of the first factory
constexpr int knowsGifts = 4;
constexpr int countsOnGifts = 5;

std::string giftNote(int from, int to) {
    return "bigGiftNotification" + std::to_string(randomBetween(from, to));
}

/** The one that comes first is about the gift of the day. */
Note firstNote(const Game& game, Seconds untilGift) {
    if (game.factory[1].factoryLevel < countsOnGifts) return {day, giftNote(6, 6)};
    if (untilGift <= 0) return {day, giftNote(5, 5)};
    return {untilGift + afterGift, giftNote(1, 4)};
}

}  // namespace

std::vector<Note> notesFor(const Game& game, Seconds now) {
    const bool beginner = trophiesWon(game) == 0 && game.factory[1].factoryLevel < knowsGifts;
    // Without a gift time every note is generic. That also keeps firstNote from being called when
    // there is no end time to subtract from.
    const bool generic = beginner || !game.bigGiftCounterEndTime;
    const std::string later = generic ? "genericNotification" : giftNote(6, 8);
    std::vector<Note> notes{generic ? Note{day, later} : firstNote(game, *game.bigGiftCounterEndTime - now)};
    for (const Seconds in : laterDays) notes.push_back({in, later});
    if (game.buildFactoryId != 0 && game.nextFactoryBuildEndTime != 0)
        notes.push_back({game.nextFactoryBuildEndTime - now, "factoryNotification1"});
    return notes;
}
