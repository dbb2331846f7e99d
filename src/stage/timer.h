// Calls that come later, once or again and again.
//
//   timers.workTimer.every(100, [this] { advanceWork(); });
//
// The next due time is the last due time plus the period, whatever the frame rate. After a stall a
// timer catches up a quarter of a second at most. 1 ms means the next frame.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

namespace stage {

/** Keeps the time of all timers of a stage. */
class Schedule {
  public:
    void advance(std::int64_t milliseconds);
    int count() const;

  private:
    friend class Timer;
    struct Entry;
    std::int64_t now_ = 0;
    std::vector<std::shared_ptr<Entry>> entries_;
};

/** One timer. Setting it anew replaces what it waited for; it ends with its owner. */
class Timer {
  public:
    using Call = std::function<void()>;

    explicit Timer(Schedule& schedule) : schedule_(&schedule) {}
    ~Timer() { cancel(); }
    Timer(const Timer&) = delete;
    Timer& operator=(const Timer&) = delete;

    void after(std::int64_t milliseconds, Call call) { every(milliseconds, std::move(call), 1); }
    /** `times` 0 is for ever. */
    void every(std::int64_t milliseconds, Call call, int times = 0);
    /** Also from within its own call. */
    void cancel();
    /** Returns the milliseconds that were left. */
    std::int64_t pause();
    void resume();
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
};

}  // namespace stage
