// Where the stage gets its time from. A phone's clock runs by itself; a test sets it by hand.
#pragma once

#include <atomic>
#include <cstdint>

namespace stage {

class Clock {
  public:
    virtual ~Clock() = default;
    /** Milliseconds since some start, whatever the player sets. Frames, tweens and timers live by it. */
    virtual std::int64_t now() const = 0;
    /** The time of day, in seconds since 1970. The player may set it to anything. */
    virtual std::int64_t today() const = 0;
};

class SystemClock : public Clock {
  public:
    std::int64_t now() const override;
    std::int64_t today() const override;
};

/** Stands until it is told to go on. Any thread may read it. */
class HandClock : public Clock {
  public:
    explicit HandClock(std::int64_t today = 1'700'000'000) : start_(today) {}
    std::int64_t now() const override { return now_; }
    std::int64_t today() const override { return start_ + now_ / 1000; }
    void advance(std::int64_t milliseconds) { now_ += milliseconds; }
    /** The time of day alone jumps. */
    void set(std::int64_t today) { start_ = today - now_ / 1000; }

  private:
    std::atomic<std::int64_t> now_ = 0;
    std::atomic<std::int64_t> start_;
};

}  // namespace stage
