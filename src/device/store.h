// The store that sells the game's goods for money. It loads what they cost, and tells one listener how
// each purchase went. A purchase stays with the store until the game has finished or consumed it.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "device/alerts.h"

namespace device {

struct Product {
    std::string id;
    std::string price;  // as the store writes it for this player
    std::string currency;
    std::optional<double> amount;
};

struct Transaction {
    enum class State { ready, purchased, cancelled, failed, refunded, consumed, finished };

    State state = State::ready;  // ready: the store has started, or failed to
    std::string product;
    std::string receipt;
    int error = 0;  // the store's own number; 0 is none
    std::string errorText;
};

class Store {
  public:
    using Listener = std::function<void(const Transaction&)>;
    using Loaded = std::function<void(const std::vector<Product>&)>;

    virtual ~Store() = default;
    virtual void start(Listener listener) = 0;
    virtual bool active() const = 0;
    virtual bool canLoad() const = 0;
    /** False where the player's phone forbids purchases. */
    virtual bool canBuy() const = 0;
    /** Products that the store doesn't know are missing in the answer. */
    virtual void load(const std::vector<std::string>& ids, Loaded loaded) = 0;
    virtual void buy(const std::string& id) = 0;
    virtual void finish(const Transaction& transaction) = 0;
    /** The Google store sells a thing again only when the last one was consumed. */
    virtual void consume(const std::string& id) = 0;
    virtual void restore() = 0;
};

}  // namespace device
