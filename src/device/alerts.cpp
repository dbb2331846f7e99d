/*
 * Queues alerts, shows the oldest, and reports its answer on a later turn.
 */
#include "device/alerts.h"

namespace device {

void LocalAlerts::show(const Alert& alert, Closed closed) {
    shown_.push_back({alert, std::move(closed)});
}

const Alert* LocalAlerts::open() const {
    return shown_.empty() ? nullptr : &shown_.front().alert;
}

void LocalAlerts::answer(int button) {
    if (shown_.empty()) return;
    // Taken out first, since the pop destroys the entry that holds it.
    const auto closed = std::move(shown_.front().closed);
    shown_.pop_front();
    if (closed) turns_.later([closed, button] { closed(button); });
}

}  // namespace device
