// Where things are paid for. A player buys one thing at a time; the store answers when it likes, perhaps only
// after the next start. Whatever was paid for is given out once: the save remembers it before the store
// hears that all is well.
#pragma once

#include <string>

#include "game/game.h"
#include "scene/props.h"
#include "store/price_list.h"

namespace device {
struct Transaction;
class Store;
}  // namespace device
struct Scene;

class CashDesk : public View {
  public:
    explicit CashDesk(Scene& scene);
    ~CashDesk() override;

    PriceList prices;
    stage::Signal<> termsWanted;  // nobody buys before they are accepted
    stage::Signal<int> granted;   // what was bought, by its slot

    /** Begins to talk with the store. */
    void open();
    /** Another game takes the place of this one: what the store still tells, it tells that one again. */
    void close();
    /** Asks the store for one of the goods; its answer comes by itself. */
    void buy(int slot);
    /** The game was taken up again. */
    void resume();

  private:
    bool google() const;
    void start();
    void release();
    void hear(const device::Transaction& told);
    void ready(bool well);
    void purchased(const device::Transaction& told);
    void consumed(const std::string& product);
    void failed(const device::Transaction& told);
    void failedAtGoogle(const device::Transaction& told);
    void regret();
    void consumeAfter(int milliseconds);

    Scene& scene_;
    device::Store& service_;
    bool closed_ = false;
    bool buying_ = false;
    stage::Timer start_{stage_.schedule};
    stage::Timer patience_{stage_.schedule};
    stage::Timer consume_{stage_.schedule};
};
