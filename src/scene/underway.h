// Coins or bills that the player has already, but that still fly towards the status bar. It counts them as
// they land. Whatever else ends their flight, as when the view goes, it shows at once what he has.
//
//   Underway bills_{scene_, Currency::bills};
//   bills_.fly(3);     // together with paying them
//   bills_.land(1);    // the first of them is there
#pragma once

#include "game/purse.h"

struct Scene;

class Underway {
  public:
    Underway(Scene& scene, Currency currency) : scene_(scene), currency_(currency) {}
    ~Underway();
    Underway(const Underway&) = delete;
    Underway& operator=(const Underway&) = delete;

    void fly(double amount);
    void land(double amount);
    void land() { land(amount_); }
    double holds(Currency currency) const { return currency == currency_ ? amount_ : 0; }

  private:
    Scene& scene_;
    const Currency currency_;
    double amount_ = 0;
};
