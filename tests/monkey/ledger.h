// Keeps the books on the player's bills, beside the game: whatever comes or goes must have its reason.
//
// Bills go for a price that stood on the screen when a finger came down; they come as a number that the
// player sees, too, as a small present, or from the store, once for each receipt. Nothing else may change
// them: no restart, no call, no clock. Another game from the cloud brings its own, and what was bought on this
// phone comes along.
#pragma once

#include <deque>
#include <set>
#include <string>

#include "phone.h"

class Ledger {
  public:
    explicit Ledger(MonkeysPhone& phone) : phone_(phone) {}

    /** The phone was started: so many must be there. */
    void begin(double bills);
    /** So many are there when another game has just come from the cloud. */
    double fromCloud() const;
    /** Somebody gave him some. What he has tapped just before may still cost its price. */
    void given(double bills) { bills_ += bills; }
    void fingerDown();
    /** Once a frame. Answers what is wrong, in words; empty when all is well. */
    std::string look();
    /** The phone was ended without a word. Of what he had for a while nothing may be missing on its disk;
       there may be more, when he has paid for a present that hasn't begun. */
    std::string lookAtDisk() const;

  private:
    std::int64_t now() const { return phone_.clock.now(); }
    bool told(double change) const;
    std::string lookAtPurchases(double change, double bought) const;

    MonkeysPhone& phone_;
    std::deque<std::set<double>> pages_;  // the numbers that he saw, by touch
    double bills_ = 0;
    double bought_ = 0;  // of all that he ever had
    std::int64_t changed_ = 0;
    List<GrantedPurchase> paid_;
};
