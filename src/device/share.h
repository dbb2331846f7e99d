// The phone's list of ways to send something to friends.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "device/alerts.h"

namespace device {

struct Shared {
    std::string text;
    std::string picture;  // a file
    std::string link;
};

class ShareSheet {
  public:
    virtual ~ShareSheet() = default;
    virtual bool available() const = 0;
    /** Tells when the player is back. */
    virtual void show(const Shared& shared, std::function<void()> closed) = 0;
};

/** Shows in an alert what would be sent, and remembers it. */
class LocalShareSheet : public ShareSheet {
  public:
    explicit LocalShareSheet(Alerts& alerts) : alerts_(alerts) {}

    bool fails = false;
    std::vector<Shared> sent;

    bool available() const override { return !fails; }
    void show(const Shared& shared, std::function<void()> closed) override;

  private:
    Alerts& alerts_;
};

}  // namespace device
