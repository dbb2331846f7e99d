/*
 * Counts down by two timers: one ticks once a second while the label is shown, the other waits for
 * the end itself and runs on while the label is hidden. Both lead to updateTime, which asks the
 * game for the time left, writes it and sets the end timer anew. When nothing is left, expire ends
 * the period in the game and tells the scene. Events go through refreshEvent instead. The time
 * left isn't kept here, so a new period needs no more than a change in the game and a call of arm.
 */
#include "scene/time_counter.h"

#include <algorithm>

#include "game/game.h"
#include "game/saver.h"
#include "scene/label.h"
#include "scene/scene.h"

namespace {

constexpr Colour orange = rgb(254, 179, 0);
constexpr double phoneTextScale = 0.8;
constexpr Seconds unknownTime = 10;  // until the network time is asked for again

// The plate behind a special offer's time
constexpr double plateWidth = 128;
constexpr double plateHeight = 36;
constexpr double plateY = -2;

constexpr const char* wholeDay = "8:00:00";  // what an employee of the day would get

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
    : View(scene.stage), group(own(parent->group())), scene_(scene), kind_(kind) {
    group->place(x, y);
    rest = Rest(group);
    dress();
    arm();
    // The end timer was set for a span counted from an earlier moment, so it is worked out afresh
    // from the present time.
    listen(stage_.wentOn, [this] { arm(); });
}

void TimeCounter::dress() {
    if (kind_ == Countdown::specialOffer) {
        timerBg = group->picture("graphics/brontell_offer_table_container_01.png",
                                 plateWidth * scene_.layout.scaler, plateHeight * scene_.layout.scalerY);
        timerBg->y = plateY * scene_.layout.scalerY;
        timerBg->visible = false;
    }
    timeText = letters(scene_, group, LetterSize::middle, formatCountdown(0));
    if (kind_ == Countdown::employeeOfTheDay) timeText->set(wholeDay);
    if (inShop(kind_)) {
        timeText->tint = orange;
        timeText->anchor(0, 0.5);
    }
    if (onButton(kind_) && !scene_.layout.iPad) timeText->scale(phoneTextScale);
    // Taken after the phone's scale, so that bumpAnim returns to 0.8 there and not to 1.
    textRest_ = Rest(timeText);
}

void TimeCounter::show(bool inDialog) {
    group->visible = true;
    timerBg->visible = !inDialog;
    second_.every(1000, [this] { updateTime(); });
    updateTime();
}

void TimeCounter::hide(bool keepBackground) {
    second_.cancel();
    group->visible = false;
    if (keepBackground) timerBg->visible = true;
}

void TimeCounter::bumpAnim() {
    bump_.cancel();
    // Reckoned from the rest and not from the present size, so quick taps don't add up: 0.8
    // becomes 0.88 however often it is called.
    timeText->scaleX = textRest_.scaleX * bumped;
    timeText->scaleY = textRest_.scaleY * bumped;
    bump_ = tween(timeText, textRest_.size(), {.time = bumpTime, .ease = Ease::inQuad});
}

void TimeCounter::resetTimer(bool skipRefresh) {
    // Comes before arm, which reads the time left from the game and would otherwise find the old
    // period.
    const Seconds period = startPeriod(scene_.game, kind_, scene_.now());
    if (kind_ == Countdown::employeeOfTheDay) timeText->set(wholeDay);
    if (kind_ == Countdown::gym) timeText->set(formatCountdown(period));
    arm();
    if (!skipRefresh) updateTime();
}

void TimeCounter::arm() {
    arm(timeLeft(scene_.game, kind_, scene_.now()));
}

/** The end comes even if nobody looks. Only an employee of the day stays until somebody does. */
void TimeCounter::arm(std::optional<Seconds> left) {
    const bool timeless = kind_ == Countdown::gym && scene_.game.gymData.state == GymState::active;
    if (!left && timeless) left = unknownTime;
    if (!left || kind_ == Countdown::employeeOfTheDay) return end_.cancel();
    // Seconds become milliseconds, so 90 gives 90000. A time already past gives 1 and not an
    // immediate call, because the constructor arms too and the end must not come while the counter
    // is being made.
    end_.after(std::max<std::int64_t>(1, static_cast<std::int64_t>(*left * 1000)), [this] { updateTime(); });
}

void TimeCounter::updateTime() {
    if (kind_ == Countdown::event) return refreshEvent();
    const auto left = timeLeft(scene_.game, kind_, scene_.now());
    if (!left && kind_ != Countdown::employeeOfTheDay) hide();
    if (left && *left > 0) timeText->set(formatCountdown(*left));
    if (!left && kind_ == Countdown::specialOffer) scene_.offerGone();
    // With nothing left this sets the timer to 1 ms; expire cancels it at once, so the end isn't
    // heard a second time.
    arm(left);
    refreshed();
    if (left && *left <= 0) expire();
}

void TimeCounter::refreshEvent() {
    Game& game = scene_.game;
    if (!game.networkTimeAvailable) return hide();
    auto left = timeLeft(game, kind_, scene_.now());
    if (game.eventData.eventState == EventState::completed || (left && *left <= 0)) {
        hide();
        scene_.countdownEnded(kind_);  // the event says what it is now
        // Whoever heard of the end may have moved the event on, so the time is read again and the
        // lines below go by the new state.
        left = timeLeft(game, kind_, scene_.now());
    }
    if (game.eventData.eventState == EventState::completed) {
        timeText->set(formatCountdown(0));
        group->visible = !eventUncollected(game);
    } else if (!left || game.eventData.longWaitingTime) {
        hide();
    }
    if (left && *left > 0) {
        // Also reached when a long wait has just hidden the label: the end timer must still run.
        timeText->set(formatCountdown(*left));
        arm(left);
    }
    refreshed();
}

/** Whoever hears of the end may take the counter away: nothing comes after that. */
void TimeCounter::expire() {
    end_.cancel();
    // Heard while the period still stands in the game; countdownEnded follows when it has been
    // ended there.
    scene_.countdownEnding(kind_);
    endPeriod(scene_.game, kind_);
    if (kind_ == Countdown::specialOffer) {
        scene_.offerGone();
        scene_.saver->saveGame();
    }
    if (kind_ == Countdown::employeeOfTheDay) timeText->set(wholeDay);
    if (kind_ == Countdown::gym) timeText->set(formatCountdown(0));
    // The board hides the employee's time when its dialog closes.
    if (kind_ == Countdown::employeeOfTheDay && group->visible)
        group->toFront();
    else
        hide();
    scene_.countdownEnded(kind_);
}
