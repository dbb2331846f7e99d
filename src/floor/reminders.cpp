#include "floor/reminders.h"

#include "device/device.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "game/numbers.h"
#include "scene/scene.h"
#include "scene/time_counter.h"

namespace {

enum Permit { notAsked, allowed, refused };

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
    const bool beginner =
        game.achievementProgress[Task::trophies] == 0 && game.factory[1].factoryLevel < knowsGifts;
    const bool generic = beginner || !game.bigGiftCounterEndTime;
    const std::string later = generic ? "genericNotification" : giftNote(6, 8);
    std::vector<Note> notes{generic ? Note{day, later} : firstNote(game, *game.bigGiftCounterEndTime - now)};
    for (const Seconds in : laterDays) notes.push_back({in, later});
    if (game.buildFactoryId != 0 && game.nextFactoryBuildEndTime != 0)
        notes.push_back({game.nextFactoryBuildEndTime - now, "factoryNotification1"});
    return notes;
}

Reminders::Reminders(Scene& scene) : View(scene.stage), scene_(scene) {}

void Reminders::enableNotification() {
    const Game& game = scene_.game;
    if (game.notificationPermitState == notAsked || (game.isApple && game.suspending)) return;
    device::Reminders& phone = scene_.device.reminders;
    phone.cancelAll();
    if (game.notificationPermitState == refused) return;
    for (const auto& [in, text] : notesFor(game, static_cast<Seconds>(stage_.clock().today())))
        phone.schedule({.seconds = static_cast<std::int64_t>(in),
                        .text = scene_.texts[text].letters,
                        .sound = "alarm.caf",
                        .message = "bar"});
}

void Reminders::updateTimeCounters() {
    TimeCounter* const employee =
        scene_.floor->employeeBoard ? scene_.floor->employeeBoard->timeCounter.get() : nullptr;
    for (TimeCounter* counter : {scene_.bonusJobCounter.get(), scene_.factoryBuildTimer.get(),
                                 scene_.bigGiftTimeCounter.get(), scene_.eventTimeCounter.get(), employee})
        if (counter) counter->updateTime();
}
