/*
 * Decides which addresses count as openable and keeps a list of those that were opened. An address
 * needs a known beginning, and the desktop, where one is set, can still turn it down.
 */
#include "device/links.h"

#include <algorithm>

namespace device {

bool LocalLinks::canOpen(const std::string& url) const {
    const bool toAnApp =
        std::ranges::any_of(apps, [&url](const std::string& address) { return url.starts_with(address); });
    return !fails && (toAnApp || url.starts_with("https://") || url.starts_with("http://"));
}

bool LocalLinks::open(const std::string& url) {
    if (!canOpen(url) || (desktop && !desktop(url))) return false;
    opened.push_back(url);
    return true;
}

void LocalLinks::popup(const std::string& url) {
    // Recorded without asking canOpen(), so even an address that nobody takes appears here.
    opened.push_back(url);
    alerts_.show({.title = url, .buttons = {"Close"}});
}

void LocalLinks::rate() {
    alerts_.show({.title = "Rate this game", .text = "Here the store asks for stars.", .buttons = {"Close"}});
}

}  // namespace device
