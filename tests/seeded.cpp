// Every test draws the same random numbers each time it runs, whichever others ran before it.
#include <gtest/gtest.h>

#include "game/numbers.h"

namespace {

struct Seeded : testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override { seedRandom(1); }
};

[[maybe_unused]] const bool seeded = [] {
    testing::UnitTest::GetInstance()->listeners().Append(new Seeded);
    return true;
}();

}  // namespace
