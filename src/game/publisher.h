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

/** Where friends find the game who were sent a picture. */
constexpr std::string_view shareLink(bool apple) {
    return apple ? "https://brontell.example/apple" : "https://brontell.example/android";
}

/** Milestones, by what the players' networks know them. Apple's follow a common prefix with their number. */
constexpr std::string_view appleAchievements = "com.quorvane.brontell.achievement.";
constexpr std::string_view googleAchievements[] = {
    "full_factory", "five_full_factories", "first_robot",  "all_robots",   "trophy_1",     "trophies_3",
    "trophies_5",   "trophies_10",         "trophies_15",  "trophies_20",  "caught_5",     "caught_10",
    "caught_100",   "caught_1000",         "medal_1",      "medals_10",    "medals_50",    "medals_100",
    "new_factory",  "two_full_factories",  "full_3",       "full_4",       "trophies_30",  "trophies_40",
    "trophies_50",  "trophies_60",         "trophies_70",  "trophies_80",  "trophies_90",  "products_10",
    "products_20",  "products_50",         "products_100", "products_150", "products_200", "products_250",
    "products_300", "products_350",        "products_400", "products_440"};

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
