// Answers that come later. A phone's services never answer inside the call that asks them; what stands
// in for them here waits its time in this queue and answers when the game's next turn comes.
#pragma once

#include <cstdint>
#include <functional>
#include <vector>

namespace device {

class Turns {
  public:
    /** `now` tells the milliseconds of the game's clock. */
    explicit Turns(std::function<std::int64_t()> now) : now_(std::move(now)) {}

    /** Calls once, at the next poll after the time is over. */
    void later(std::function<void()> answer, std::int64_t milliseconds = 0);
    void poll();
    std::int64_t now() const { return now_(); }

  private:
    struct Waiting {
        std::int64_t due;
        std::function<void()> answer;
    };
    std::function<std::int64_t()> now_;
    std::vector<Waiting> waiting_;
};

}  // namespace device
