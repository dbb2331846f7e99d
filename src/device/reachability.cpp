/*
 * Looks at the machine's network interfaces and tells the watchers when the result differs from
 * the last one. A new watcher gets its first answer through the turns queue, not inside the call;
 * later ones come from poll, which has to be called regularly.
 */
#include "device/reachability.h"

#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>

namespace device {

namespace {

constexpr std::int64_t pause = 2000;  // milliseconds between two looks

/** Some way out of this computer is up and has an address. */
bool computerConnected() {
    ifaddrs* ways = nullptr;
    if (getifaddrs(&ways) != 0) return false;
    bool found = false;
    for (auto* way = ways; way != nullptr && !found; way = way->ifa_next) {
        // The loopback interface runs without a network, so it doesn't count.
        const bool up = (way->ifa_flags & IFF_RUNNING) != 0 && (way->ifa_flags & IFF_LOOPBACK) == 0;
        found = up && way->ifa_addr != nullptr &&
                (way->ifa_addr->sa_family == AF_INET || way->ifa_addr->sa_family == AF_INET6);
    }
    freeifaddrs(ways);
    return found;
}

}  // namespace

bool LocalReachability::connected() const {
    return pretend ? *pretend : computerConnected();
}

void LocalReachability::check(Told answered) {
    turns_.later([this, answered = std::move(answered)] { answered(connected()); });
}

void LocalReachability::watch(Told told) {
    watchers_.push_back(told);
    check(std::move(told));
}

void LocalReachability::poll() {
    // A pretended state skips the pause and shows at the next poll.
    if (watchers_.empty() || (!pretend && turns_.clock().now() < looked_ + pause)) return;
    looked_ = turns_.clock().now();
    const bool now = connected();
    if (now == last_) return;
    last_ = now;
    // Goes through a copy, because a watcher may call watch and so make watchers_ grow.
    for (const auto& told : std::vector(watchers_)) told(now);
}

}  // namespace device
