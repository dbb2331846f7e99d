// Is there a network? Asked now and then, and told when it changes.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "device/turns.h"

namespace device {

class Reachability {
  public:
    using Told = std::function<void(bool connected)>;

    virtual ~Reachability() = default;
    virtual bool connected() const = 0;
    /** Answers later, once. */
    virtual void check(Told answered) = 0;
    /** Tells how it is, and then each change. */
    virtual void watch(Told told) = 0;
};

class LocalReachability : public Reachability {
  public:
    explicit LocalReachability(Turns& turns) : turns_(turns) {}

    std::optional<bool> pretend;  // unset: what this computer's network says

    bool connected() const override;
    void check(Told answered) override;
    void watch(Told told) override;
    void poll();

  private:
    Turns& turns_;
    std::vector<Told> watchers_;
    bool last_ = true;
    std::int64_t looked_ = 0;
};

}  // namespace device
