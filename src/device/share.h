// The phone's list of ways to send something to friends.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "device/turns.h"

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

/** Remembers what was sent; the player is back at once. */
class LocalShareSheet : public ShareSheet {
  public:
    explicit LocalShareSheet(Turns& turns) : turns_(turns) {}

    bool fails = false;
    std::vector<Shared> sent;

    bool available() const override { return !fails; }
    void show(const Shared& shared, std::function<void()> closed) override;

  private:
    Turns& turns_;
};

}  // namespace device
