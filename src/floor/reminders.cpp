/*
 * Schedules the phone's notifications from the list that notesFor works out, and refreshes the
 * countdowns on demand.
 */
#include "floor/reminders.h"

#include "device/device.h"
#include "floor/employee_board.h"
#include "floor/floor.h"
#include "game/reminder_notes.h"
#include "scene/scene.h"
#include "scene/time_counter.h"

Reminders::Reminders(Scene& scene) : View(scene.stage), scene_(scene) {}

void Reminders::enableNotification() {
    const Game& game = scene_.game;
    // Leaves before cancelAll, so what is already scheduled stays.
    if (game.isApple && game.suspending) return;
    device::Reminders& phone = scene_.device.reminders;
    phone.cancelAll();  // also those of a game that was played here before
    // Asked only after the cancelling, so a player who allows none also loses those set earlier.
    if (game.notificationPermitState != Reminding::allowed) return;
    for (const auto& [in, text] : notesFor(game, scene_.now()))
        phone.schedule({.seconds = static_cast<std::int64_t>(in),
                        .text = scene_.texts[text].letters,
                        .sound = "alarm.caf",
                        .message = "bar"});
}

void Reminders::updateTimeCounters() {
    for (const Countdown kind :
         {Countdown::bonusJob, Countdown::nextFactory, Countdown::bigGift, Countdown::event})
        scene_.counter(kind).updateTime();
    // The employee board keeps its own counter, which scene_.counter isn't asked for.
    scene_.floor->employeeBoard->timeCounter->updateTime();
}
