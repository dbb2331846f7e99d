// Answers that come later. A phone's services never answer inside the call that asks them; what stands
// in for them here waits its time in this queue and answers when the game's next turn comes.
#pragma once

#include <cstdint>
#include <functional>
#include <vector>

#include "stage/clock.h"

namespace device {

class Turns {
  public:
    explicit Turns(const stage::Clock& clock) : clock_(clock) {}

    /** Calls once, at the next poll after the time is over. */
    void later(std::function<void()> answer, std::int64_t milliseconds = 0);
    void poll();
    const stage::Clock& clock() const { return clock_; }

  private:
    struct Waiting {
        std::int64_t due;
        std::function<void()> answer;
    };
    const stage::Clock& clock_;
    std::vector<Waiting> waiting_;
};

}  // namespace device
