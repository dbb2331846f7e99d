// Calls that come later, once or again and again.
//
//   timers.workTimer.every(100, [this] { advanceWork(); });
//
// The next due time is the last due time plus the period, whatever the frame rate: every(18, ...) calls
// 55 times a second. After a stall a timer catches up a quarter of a second at most. 1 ms means the
// next frame.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "stage/clock.h"

namespace stage {

/** Runs the timers of a stage. */
class Schedule {
  public:
    explicit Schedule(const Clock& clock) : clock_(clock) {}
    /** Makes all calls that are due by now, in the order of their times. */
    void advance();
    /** How many timers wait. */
    int count() const;

  private:
    friend class Timer;
    struct Entry;
    std::shared_ptr<Entry> nextDue() const;

    const Clock& clock_;
    std::vector<std::shared_ptr<Entry>> entries_;
};

/** One timer, a field of who needs it. Setting it anew replaces what it waited for; it ends with its
    owner, and both may happen within its own call. */
class Timer {
  public:
    using Call = std::function<void()>;

    explicit Timer(Schedule& schedule) : schedule_(&schedule) {}
    Timer(Timer&& other) noexcept = default;
    Timer& operator=(Timer&& other) noexcept;
    ~Timer() { cancel(); }

    void after(std::int64_t milliseconds, Call call) { every(milliseconds, std::move(call), 1); }
    /** `times` 0 is for ever. */
    void every(std::int64_t milliseconds, Call call, int times = 0);
    void cancel();
    /** Returns the milliseconds that were left. */
    std::int64_t pause();
    void resume();
    /** True as long as a call is to come, also while it is paused. */
    bool running() const;
    bool paused() const;

  private:
    Schedule* schedule_;
    std::shared_ptr<Schedule::Entry> entry_;
};

/** Named timers that must exist once per purpose. Derive from it and list them as fields:
    `struct Timers : TimerList { using TimerList::TimerList; NamedTimer workTimer{*this}; };` */
class TimerList {
  public:
    explicit TimerList(Schedule& schedule) : schedule_(schedule) {}
    TimerList(const TimerList&) = delete;
    TimerList& operator=(const TimerList&) = delete;
    /** Stops all timers of the list; the views' own go on. */
    void cancelAll();

  private:
    friend class NamedTimer;
    Schedule& schedule_;
    std::vector<Timer*> timers_;
};

class NamedTimer : public Timer {
  public:
    explicit NamedTimer(TimerList& list) : Timer(list.schedule_) { list.timers_.push_back(this); }
    NamedTimer(const NamedTimer&) = delete;
    NamedTimer& operator=(const NamedTimer&) = delete;
};

}  // namespace stage
