/*
 * Shows how long a countdown still runs, and ends it on time. Two timers lead to updateTime:
 * second_ ticks from show to hide, and end_ is armed for the moment when the time runs out, seen
 * or not. Each update asks timeLeft afresh, then write sets the text and arms end_ again, or
 * expire closes the period between the scene's countdownEnding and countdownEnded. Events go
 * through refreshEvent, since the end of one state can lead into another.
 */
#include "text/time_counter.h"

#include <algorithm>

#include "main/game.h"
#include "scene/scene.h"
#include "text/label.h"

namespace {

constexpr Colour orange = rgb(254, 179, 0);
constexpr double phoneTextScale = 0.8;
constexpr Seconds eotdTime = 28800;  // what the first video or bill buys
constexpr Seconds lowTime = 122;
constexpr Seconds unknownTime = 10;  // until the network time is asked for again

// The plate behind a special offer's time
constexpr double plateWidth = 128;
constexpr double plateHeight = 36;
constexpr double plateY = -2;

constexpr double bumped = 1.1;
constexpr double bumpTime = 200;

bool inShop(Countdown kind) {
    return kind == Countdown::nextFactory || kind == Countdown::bossRage || kind == Countdown::motivator;
}

bool onButton(Countdown kind) {
    return kind == Countdown::bigGift || kind == Countdown::event || kind == Countdown::gym;
}

}  // namespace

TimeCounter::TimeCounter(Scene& scene, const Ref<Group>& parent, Countdown kind, double x, double y)
    : View(scene.stage), group(parent->group()), scene_(scene), kind_(kind) {
    group->place(x, y);
    rest = Rest(group);
    dress();
    if (const auto left = timeLeft(scene.game, kind, now())) arm(*left);
}

TimeCounter::~TimeCounter() {
    group.remove();
}

void TimeCounter::dress() {
    if (kind_ == Countdown::specialOffer) {
        timerBg = group->picture("graphics/brontell_offer_table_container_01.png",
                                 plateWidth * scene_.layout.scaler, plateHeight * scene_.layout.scalerY);
        timerBg->y = plateY * scene_.layout.scalerY;
        timerBg->visible = false;
    }
    timeText = letters(scene_, group, LetterSize::middle, formatCountdown(0));
    if (kind_ == Countdown::employeeOfTheDay) timeText->set(formatCountdown(eotdTime));
    if (inShop(kind_)) {
        timeText->tint = orange;
        timeText->anchor(0, 0.5);
    }
    if (onButton(kind_) && !scene_.layout.iPad) timeText->scale(phoneTextScale);
    // Taken after the scaling, so that bumpAnim brings the text on a phone's button back to its
    // smaller size.
    textRest_ = Rest(timeText);
}

void TimeCounter::show(bool inDialog) {
    // This first update may call hide, which cancels second_ and hides the group, so it has to
    // come before both are set. When a later tick hides the counter, it stays hidden.
    updateTime();
    second_.every(1000, [this] { updateTime(); });
    group->visible = true;
    timerBg->visible = !inDialog;
}

void TimeCounter::hide(bool keepBackground) {
    second_.cancel();
    group->visible = false;
    if (keepBackground) timerBg->visible = true;
}

void TimeCounter::bumpAnim() {
    bump_.cancel();
    // Starts from the size at rest, not the present one, so quick repeats don't add up: with a
    // rest scale of 0.8, each bump begins at 0.88.
    timeText->scaleX = textRest_.scaleX * bumped;
    timeText->scaleY = textRest_.scaleY * bumped;
    bump_ = tween(timeText, textRest_.size(), {.time = bumpTime, .ease = Ease::inQuad});
}

void TimeCounter::resetTimer(bool skipRefresh) {
    const Seconds period = startPeriod(scene_.game, kind_, now());
    if (kind_ == Countdown::employeeOfTheDay) timeText->set(formatCountdown(eotdTime));
    if (kind_ == Countdown::gym) timeText->set(formatCountdown(period));
    const auto left = timeLeft(scene_.game, kind_, now());
    end_.cancel();
    // A time that is already over isn't armed but left to updateTime, which expires it unless
    // skipRefresh is set.
    if (left && *left > 0) arm(*left);
    if (!skipRefresh) updateTime();
}

void TimeCounter::addEarnedTimeToTimer() {
    if (kind_ == Countdown::employeeOfTheDay) addEarnedTime(scene_.game, now());
}

/** The end comes even if nobody looks. Only an employee of the day stays until he is looked at. */
void TimeCounter::arm(Seconds left) {
    if (kind_ == Countdown::employeeOfTheDay) return;
    // The constructor may pass a time that is already over: -5 gives 1 ms instead of -5000, and
    // updateTime then expires it.
    end_.after(std::max<std::int64_t>(1, static_cast<std::int64_t>(left * 1000)), [this] { updateTime(); });
}

void TimeCounter::updateTime() {
    if (kind_ == Countdown::event)
        refreshEvent();
    else
        refresh();
    refreshed();
}

void TimeCounter::refresh() {
    Game& game = scene_.game;
    const auto left = timeLeft(game, kind_, now());
    if (!left && kind_ != Countdown::employeeOfTheDay) hide();
    if (left && *left <= 0) return expire();
    if (left) return write(*left);
    // Here no time is known, and hide has stopped second_. An active gym therefore asks again
    // through end_ after 10 seconds. An employee of the day wasn't hidden and keeps the text he
    // had.
    if (kind_ == Countdown::gym && game.gymData.state == "active")
        arm(unknownTime);
    else
        end_.cancel();
}

void TimeCounter::refreshEvent() {
    Game& game = scene_.game;
    if (!game.networkTimeAvailable) return hide();
    if (game.eventData.eventState == "completed") {
        expire();
        // Must follow expire, which can hide the group: this line has the last word on whether it
        // is seen.
        group->visible = !eventUncollected(game);
        return;
    }
    auto left = timeLeft(game, kind_, now());
    if (left && *left <= 0) {
        hide();
        expire();
        // expire may have moved the event into its next state, so the time is read again, and a
        // new one above 0 is written and armed below.
        left = timeLeft(game, kind_, now());
    }
    // A long wait only hides the counter. If time is left, write still arms end_, so the wait also
    // ends unseen.
    if (!left || game.eventData.longWaitingTime) hide();
    if (!left || *left <= 0) return;
    write(*left);
    // 121 seconds are low, 122 are not. In other factories the flag keeps its last value.
    if (game.currentFactory == eventFactoryNumber) timeLow = *left < lowTime;
}

void TimeCounter::write(Seconds left) {
    timeText->set(formatCountdown(left));
    arm(left);
}

void TimeCounter::expire() {
    Game& game = scene_.game;
    end_.cancel();
    scene_.countdownEnding(kind_);
    endPeriod(game, kind_);
    if (kind_ == Countdown::event) {
        scene_.countdownEnded(kind_);
        // Looked at only after endPeriod and countdownEnded, so that a state they have begun
        // counts: while it waits or is active, the counter isn't hidden here.
        const std::string& state = game.eventData.eventState;
        if (state == "waiting" || state == "active" || state == "activenotsupported") return;
        if (state == "completed") timeText->set(formatCountdown(0));
        return hide();
    }
    if (kind_ == Countdown::employeeOfTheDay) timeText->set(formatCountdown(eotdTime));
    if (kind_ == Countdown::gym) timeText->set(formatCountdown(0));
    // The board hides the employee's time when its dialog closes.
    if (kind_ == Countdown::employeeOfTheDay && group->visible)
        group->toFront();
    else
        hide();
    scene_.countdownEnded(kind_);
}
