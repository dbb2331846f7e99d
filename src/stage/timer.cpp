/*
 * Keeps the timers of a stage as entries shared by Schedule and Timer. every() adds an entry with
 * its due time, advance() makes the due calls in order of time, and cancel() just marks an entry
 * as over, which the next advance() removes.
 */
#include "stage/timer.h"

#include <algorithm>

namespace stage {

namespace {
constexpr std::int64_t catchUp = 250;  // milliseconds; older calls of a repeated timer are left out
}

struct Schedule::Entry {
    const Clock& clock;
    std::int64_t period;
    Timer::Call call;
    int times;  // calls to come; 0 is for ever
    std::int64_t due;
    std::int64_t left = 0;  // while it is paused
    bool paused = false;
    bool over = false;

    /** After a stall: due for the calls of the last quarter of a second, or for the latest one. */
    void skipMissed() {
        const auto late = clock.now() - due;
        if (times == 1 || late <= catchUp) return;
        // Rounded up, so that what stays is at most 250 ms late: with period 100 and 1000 ms late,
        // 849 / 100 = 8 calls are skipped and those 200, 100 and 0 ms late are made. With period
        // 1000 and 1900 ms late, the second bound skips 1, not 2, and the latest call stays.
        const auto old = (late - catchUp + period - 1) / period;
        due += std::min(old, late / period) * period;
    }
};

void Schedule::advance() {
    std::erase_if(entries_, [](const auto& entry) { return entry->over; });
    for (const auto& entry : entries_)
        if (!entry->paused) entry->skipMissed();

    while (const auto entry = nextDue()) {
        // The entry is brought up to date before its call, since that may cancel or replace the
        // timer. The local pointer keeps it alive meanwhile.
        if (entry->times == 1)
            entry->over = true;
        else
            entry->due += entry->period;
        if (entry->times > 0) entry->times--;
        entry->call();
    }
}

std::shared_ptr<Schedule::Entry> Schedule::nextDue() const {
    const auto now = clock_.now();
    const std::shared_ptr<Entry>* next = nullptr;
    for (const auto& entry : entries_) {
        if (entry->over || entry->paused || entry->due > now) continue;
        if (!next || entry->due < (*next)->due) next = &entry;
    }
    return next ? *next : nullptr;
}

int Schedule::count() const {
    return static_cast<int>(std::ranges::count(entries_, false, &Entry::over));
}

Timer& Timer::operator=(Timer&& other) noexcept {
    if (this == &other) return *this;
    cancel();
    schedule_ = other.schedule_;
    entry_ = std::move(other.entry_);
    return *this;
}

void Timer::every(std::int64_t milliseconds, Call call, int times) {
    cancel();
    // A period of 0 would divide by zero in skipMissed() and keep advance() from ending.
    const auto period = std::max<std::int64_t>(milliseconds, 1);
    const auto& clock = schedule_->clock_;
    entry_ = std::make_shared<Schedule::Entry>(
        Schedule::Entry{clock, period, std::move(call), times, clock.now() + period});
    schedule_->entries_.push_back(entry_);
}

void Timer::cancel() {
    if (entry_) entry_->over = true;
    entry_.reset();
}

std::int64_t Timer::pause() {
    if (!running()) return 0;
    // A second pause keeps the first remainder.
    if (!entry_->paused) entry_->left = std::max<std::int64_t>(entry_->due - entry_->clock.now(), 1);
    entry_->paused = true;
    return entry_->left;
}

void Timer::resume() {
    if (!paused()) return;
    entry_->paused = false;
    entry_->due = entry_->clock.now() + entry_->left;
}

bool Timer::running() const {
    return entry_ && !entry_->over;
}

bool Timer::paused() const {
    return running() && entry_->paused;
}

void TimerList::cancelAll() {
    for (auto* timer : timers_) timer->cancel();
}

}  // namespace stage
