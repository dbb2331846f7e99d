/*
 * Plays a network of players out of a list in memory and a few switches that its holder sets.
 * Signing in and loading answer through the turns, so those switches count as they stand when the
 * turn comes, not at the call; unlocking takes effect at once, and only for a player who is signed
 * in.
 */
#include "device/game_network.h"

#include <algorithm>

namespace device {

void LocalGameNetwork::signIn(bool ask, SignedIn signedIn) {
    turns_.later([this, ask, signedIn = std::move(signedIn)] {
        if (silent) return;
        // Agreement lasts once given. Without it, ask = false gives needsPlayer, while ask = true
        // with dismisses set gives failed.
        agreed = agreed || (ask && !dismisses);
        signedIn_ = agreed && !fails;
        const SignIn refused = fails || ask ? SignIn::failed : SignIn::needsPlayer;
        signedIn(signedIn_ ? SignIn::done : refused);
    });
}

void LocalGameNetwork::load(Loaded loaded) {
    turns_.later([this, loaded = std::move(loaded)] {
        if (!signedIn()) return loaded(std::nullopt);
        loaded(achievements);
    });
}

void LocalGameNetwork::unlock(const std::string& id) {
    if (!signedIn()) return;
    const auto found = std::find_if(achievements.begin(), achievements.end(),
                                    [&](const Achievement& one) { return one.id == id; });
    if (found == achievements.end())
        achievements.push_back({id, true});
    else
        found->completed = true;
}

void LocalGameNetwork::showAchievements(std::function<void()> closed) {
    const auto done = std::count_if(achievements.begin(), achievements.end(),
                                    [](const Achievement& one) { return one.completed; });
    alerts_.show({.title = "Achievements", .text = "Reached: " + std::to_string(done), .buttons = {"Close"}},
                 [closed = std::move(closed)](int) {
                     if (closed) closed();
                 });
}

}  // namespace device
