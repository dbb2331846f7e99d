// What a publisher decides before the game goes to a store, and addresses that only they know. Where one is
// empty, the game goes on without what it is for.
#pragma once

#include <string_view>

namespace publisher {

/** For testers: they play other events, wait less, and their log tells more. */
constexpr bool beta = false;

/** Whether the makers are told what players reach and do. The keys are their own with the service that
    follows installs, one for Apple phones and one for all others. */
constexpr bool analytics = false;
constexpr std::string_view attributionKey(bool apple) {
    return apple ? "" : "";
}

/** The terms lie on it at /eula/. */
constexpr std::string_view website = "https://brontell.example";

/** Where the players meet: its number in the Facebook app, and its address for browsers. */
constexpr std::string_view socialPageId = "";
constexpr std::string_view socialPage = "https://brontell.example/facebook";

/** The event server's address for an environment: "prod", "alpha" or "beta". */
constexpr std::string_view eventServer(std::string_view environment) {
    if (environment == "alpha") return "";
    if (environment == "beta") return "";
    return "";
}

}  // namespace publisher
