// What a publisher decides before the game goes to a store, and addresses that only they know. Where one is
// empty, the game goes on without what it is for.
#pragma once

#include <string_view>

#include "game/game.h"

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

/** By what the advertisement service knows the game. */
struct Advertising {
    std::string_view key;
    std::string_view startUnit;  // told when it starts
    std::string_view unit;       // by which a video is asked for
    std::string_view placement = {};
};
constexpr Advertising googleAds{"5e1b90c7", "v7kq2m9xw4tj8r3d", "brontell-google-video"};
constexpr Advertising amazonAds{"c83f04da", "h5zn8c1yb6ps3w9f", "brontell-google-video"};
constexpr Advertising appleAds{"72a6ed18", "d4gx7v2ql9mk5t8n", "brontell-apple-video", "91c4e7b05fd2a836"};
constexpr std::string_view oldAppleUnit = "brontell-apple-video-8";  // system version 8

/** The older service of videos knew it by other keys, but for Amazon's. */
constexpr std::string_view olderKey(const Game& game) {
    if (game.isApple) return "e46b0d3f";
    if (game.amazonBuild) return amazonAds.key;
    return game.isBeta ? "0a97c5e2" : "b18d42f6";
}

constexpr const Advertising& advertising(const Game& game) {
    return game.isApple ? appleAds : game.amazonBuild ? amazonAds : googleAds;
}

}  // namespace publisher
