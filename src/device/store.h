// The store that sells the game's goods for money. It loads what they cost, and tells one listener how
// each purchase went. A purchase stays with the store until the game has finished or consumed it.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "device/alerts.h"
#include "device/documents.h"
#include "device/profile.h"

namespace device {

struct Product {
    std::string id;
    std::string price;  // as the store writes it for this player
    std::string currency;
    std::optional<double> amount;
};

struct Transaction {
    enum class State { ready, purchased, cancelled, failed, refunded, consumed, finished };
    enum GoogleError { unavailable = 2, alreadyOwned = 7, notOwned = 8 };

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
    /** Apple's store then tells again of purchases that the game has not finished; the others wait until they
        are asked to `restore` them. */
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
    /** Tells again of purchases that the game has not finished or consumed. */
    virtual void restore() = 0;
};

/** Sells whatever is asked for, in the phone's own currency: the first thing of a list costs $0.99, the next
    $1.99, and so on, unless `dollars` says otherwise. Asks the player by an alert, and takes no money. What
   was sold and not used up is remembered in a folder, as a real store remembers it: it outlives the game. */
class LocalStore : public Store {
  public:
    LocalStore(Turns& turns, Alerts& alerts, const Profile& profile, const std::filesystem::path& folder);

    bool offline = false;    // loads and sells nothing
    bool forbidden = false;  // the phone allows no purchases
    bool silent = false;     // is asked to sell, and never answers
    std::map<std::string, double> dollars;

    void start(Listener listener) override;
    bool active() const override { return listener_ != nullptr; }
    bool canLoad() const override { return active(); }
    bool canBuy() const override { return active() && !forbidden; }
    void load(const std::vector<std::string>& ids, Loaded loaded) override;
    void buy(const std::string& id) override;
    void finish(const Transaction& transaction) override;
    void consume(const std::string& id) override;
    void restore() override;

    /** The player wants the money back. */
    void refund(const std::string& id);
    /** How many things were ever sold. */
    int sold() const { return receipts_; }

  private:
    void tell(const Transaction& transaction);
    void fail(const std::string& id, int error);
    void sell(const std::string& id);
    bool close(const std::string& id);
    void remember();
    void recall();

    Turns& turns_;
    Alerts& alerts_;
    const Shop shop_;
    const std::string language_;
    Documents account_;
    Listener listener_;
    std::map<std::string, std::string> prices_;
    std::vector<Transaction> open_;  // purchased, and neither finished nor consumed
    int receipts_ = 0;
};

}  // namespace device
