// A tap on the boss turns the piles on the tables into coins: over each table flies up what its pile was
// worth, and on to the boss. While a bonus job runs the piles count for that instead.
#pragma once

#include "scene/props.h"

struct Scene;

enum class HarvestType { tap = 1, reward = 2, ending = 3, bonusJob = 4, silent = 5 };

class Harvest : public View {
  public:
    explicit Harvest(Scene& scene);

    /** False when nothing may be taken now: all stays on the tables. After a harvest, taps wait half a
        second for the next one; who pays out doesn't. `doubled` is for rewards. At an ending nobody can
        collect twice the event's earnings himself: if that was paid for, it counts here. */
    bool harvestProducts(HarvestType type = HarvestType::tap, bool doubled = false);
    /** The same, multiplied by what counted before a power-up began or ended. */
    bool harvestAt(double multiplier, HarvestType type, bool doubled = false);
    /** What was harvested turns out to be worth twice as much. */
    void payAgain(double total) { pay(HarvestType::ending, {}, total); }

  private:
    struct Crop {
        double value = 0;  // before the factory's multiplier
        int products = 0;
    };

    bool refused(HarvestType type);
    bool paidForTwice();
    void countForBonusJob();
    Crop gather(double multiplier, bool labelled);
    void showWorth(int table, double value, double multiplier);
    void pay(HarvestType type, const Crop& crop, double total);
    void thank(double total);
    void lock(int milliseconds);

    Scene& scene_;
};
