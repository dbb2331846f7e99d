// Messages that the phone's system shows over the game, in its own look: a title, a text and buttons.
// The game goes on behind them.
#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "device/turns.h"

namespace device {

struct Alert {
    std::string title;
    std::string text;
    std::vector<std::string> buttons;
};

class Alerts {
  public:
    using Closed = std::function<void(int button)>;  // from 1; 0 when it was closed without one

    virtual ~Alerts() = default;
    virtual void show(const Alert& alert, Closed closed = {}) = 0;
    /** The system's turning wheel, which says that something takes its time. */
    virtual void busy(bool shown) = 0;
};

/** Keeps the alerts one after the other until someone answers them: the window, or a test. */
class LocalAlerts : public Alerts {
  public:
    explicit LocalAlerts(Turns& turns) : turns_(turns) {}

    void show(const Alert& alert, Closed closed = {}) override;
    void busy(bool shown) override { busy_ = shown; }

    /** The one that the player sees now; null when there is none. */
    const Alert* open() const;
    void answer(int button);
    bool busy() const { return busy_; }

  private:
    struct Shown {
        Alert alert;
        Closed closed;
    };
    Turns& turns_;
    std::deque<Shown> shown_;
    bool busy_ = false;
};

}  // namespace device
