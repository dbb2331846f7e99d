// What the player lets the game do. The phone asks, once; after that it answers by itself.
#pragma once

#include <functional>
#include <map>

#include "device/alerts.h"
#include "device/documents.h"

namespace device {

enum class Permission { tracking, reminders };
enum class Permitted { undecided, yes, no };

/** The game's own words. Nobody is asked twice: who has refused is shown the way to the phone's settings. */
struct Plea {
    Alert reason;
    Alert pointer;  // without it he hears nothing
};

class Permissions {
  public:
    using Answered = std::function<void(Permitted)>;

    virtual ~Permissions() = default;
    virtual Permitted state(Permission what) const = 0;
    /** Shows the question, with the game's reason for it where the system has room for one. */
    virtual void ask(Permission what, const Plea& plea, Answered answered) = 0;
};

/** Asks by an alert with the buttons "Allow" and "Don't allow". Its settings hold nothing but this answer,
   and keep it when the game ends: who goes there changes it. */
class LocalPermissions : public Permissions {
  public:
    LocalPermissions(Turns& turns, Alerts& alerts, const std::filesystem::path& folder)
        : turns_(turns), alerts_(alerts), settings_(folder) {}

    std::map<Permission, Permitted> decided;  // since the game began

    Permitted state(Permission what) const override;
    void ask(Permission what, const Plea& plea, Answered answered) override;

  private:
    Turns& turns_;
    Alerts& alerts_;
    Documents settings_;
};

}  // namespace device
