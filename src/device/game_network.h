// The phone's club of players: who plays, and what they have achieved.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "device/alerts.h"

namespace device {

enum class SignIn { done, failed, needsPlayer };

struct Achievement {
    std::string id;
    bool completed = false;
};

class GameNetwork {
  public:
    using SignedIn = std::function<void(SignIn)>;
    using Loaded = std::function<void(const std::optional<std::vector<Achievement>>&)>;

    virtual ~GameNetwork() = default;
    /** Without `ask` the player sees nothing; the answer may be that they must be asked. */
    virtual void signIn(bool ask, SignedIn signedIn) = 0;
    virtual bool signedIn() const = 0;
    /** Those of this player; nothing when the network doesn't answer. */
    virtual void load(Loaded loaded) = 0;
    virtual void unlock(const std::string& id) = 0;
    /** The player has achieved nothing yet: for testers. Only Apple's network can forget. */
    virtual void reset() = 0;
    virtual void showAchievements(std::function<void()> closed) = 0;
};

/** Knows one player, who must agree once before it signs them in by itself; asked and refused, it fails. */
class LocalGameNetwork : public GameNetwork {
  public:
    LocalGameNetwork(Turns& turns, Alerts& alerts) : turns_(turns), alerts_(alerts) {}

    bool fails = false;
    bool silent = false;  // is asked who plays, and never answers
    bool agreed = false;
    bool dismisses = false;  // the player closes the question
    std::vector<Achievement> achievements;

    void signIn(bool ask, SignedIn signedIn) override;
    bool signedIn() const override { return signedIn_ && !fails; }
    void load(Loaded loaded) override;
    void unlock(const std::string& id) override;
    void reset() override { achievements.clear(); }
    void showAchievements(std::function<void()> closed) override;

  private:
    Turns& turns_;
    Alerts& alerts_;
    bool signedIn_ = false;
};

}  // namespace device
