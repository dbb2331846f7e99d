// What the makers learn of their players: one service follows where installs come from and which milestones
// new players reach, the other what players do. Neither answers.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace device {

/** A step on the way, with one text about it where there is something to say: "Trophy_1", "time_played:12".
 */
struct Milestone {
    std::string name;
    std::string value = "parameter:none";

    bool operator==(const Milestone&) const = default;
};

struct PlayerAction {
    std::string category;
    std::string action;
    std::string label;
    std::optional<double> value = {};

    bool operator==(const PlayerAction&) const = default;
};

class Analytics {
  public:
    virtual ~Analytics() = default;
    /** Starts to follow installs, with the makers' own key and the store's number of the game. */
    virtual void followInstalls(const std::string& developerKey, const std::string& storeId) = 0;
    virtual void followActions() = 0;
    virtual void tell(const Milestone& milestone) = 0;
    virtual void tell(const PlayerAction& action) = 0;
};

/** Sends nothing; keeps what it is told. */
class LocalAnalytics : public Analytics {
  public:
    std::optional<std::string> installsFollowedBy;  // the key
    bool actionsFollowed = false;
    std::vector<Milestone> milestones;
    std::vector<PlayerAction> actions;

    void followInstalls(const std::string& developerKey, const std::string&) override {
        installsFollowedBy = developerKey;
    }
    void followActions() override { actionsFollowed = true; }
    void tell(const Milestone& milestone) override { milestones.push_back(milestone); }
    void tell(const PlayerAction& action) override { actions.push_back(action); }
};

}  // namespace device
