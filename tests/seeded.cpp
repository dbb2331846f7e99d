// Every test draws the same random numbers each time it runs.
#include <gtest/gtest.h>

#include "game/numbers.h"

namespace {

struct Seeded : testing::Environment {
    void SetUp() override { seedRandom(1); }
};

[[maybe_unused]] const auto* seeded = testing::AddGlobalTestEnvironment(new Seeded);

}  // namespace
