// What time it is at the event server. Events and the gym live by its clock, since a player may set their
// own. Nobody knows it until the server was asked, and nobody trusts it once the phone was offline. A phone
// that wakes has no network yet: the server is asked until it answers.
#pragma once

#include <string>

#include "game/game.h"
#include "scene/props.h"

namespace device {
struct HttpAnswer;
}
struct Scene;

/** Players who have come this far meet events and the gym. */
bool needsNetworkTime(const Game& game);

class NetworkTime : public View {
  public:
    explicit NetworkTime(Scene& scene);

    std::string server;  // empty: there is none

    /** Whether the time may be used has changed: the way into the gym opens or closes. */
    stage::Signal<> changed;
    /** The time is known anew. True: it is time to ask for the event of the week, too. */
    stage::Signal<bool> measured;

    /** Asks the server; without `force` only when there is need. Answers whether it asks. */
    bool checkTime(bool force = false);
    /** Follows whether the phone has a network. */
    void watch();
    /** Somebody has found out whether it has one. The server is asked, too: it may be back already. */
    void networkIs(bool connected);
    /** Nobody may use the time until it was asked for again. */
    void forget();

  private:
    void answered(const device::HttpAnswer& answer, bool force, bool last);
    void setAvailable(bool available);
    void lookAtClock();
    Seconds clockAhead() const;

    Scene& scene_;
    int asked_ = 0;  // so many times
    stage::Timer again_{stage_.schedule};
    stage::Timer look_{stage_.schedule};
    Seconds clockAhead_ = clockAhead();
};
