// A tap on the boss turns the piles on the tables into coins.
#pragma once

#include "scene/props.h"

struct Scene;

enum class HarvestType { tap = 1, reward = 2, ending = 3, bonusJob = 4, silent = 5 };

class Harvest : public View {
  public:
    explicit Harvest(Scene& scene);

    void harvestProducts(HarvestType type = HarvestType::tap, bool doubled = false);

  private:
    Scene& scene_;
};
