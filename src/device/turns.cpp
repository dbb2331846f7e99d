#include "device/turns.h"

#include <algorithm>

namespace device {

void Turns::later(std::function<void()> answer, std::int64_t milliseconds) {
    waiting_.push_back({clock_.now() + milliseconds, std::move(answer)});
}

void Turns::poll() {
    // What is asked by an answer waits for the next poll, so the due ones are taken out first.
    const auto now = clock_.now();
    const auto due = std::stable_partition(waiting_.begin(), waiting_.end(),
                                           [now](const Waiting& one) { return one.due > now; });
    std::vector<Waiting> ready(std::make_move_iterator(due), std::make_move_iterator(waiting_.end()));
    waiting_.erase(due, waiting_.end());
    std::stable_sort(ready.begin(), ready.end(),
                     [](const Waiting& a, const Waiting& b) { return a.due < b.due; });
    for (const auto& one : ready) one.answer();
}

}  // namespace device
