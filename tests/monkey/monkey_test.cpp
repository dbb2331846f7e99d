// Whatever a player without any plan has done: who wants to play on can, everybody works, and all bills are
// there.
//
// How many deeds, and from which seed on, can be told from outside:
//
//     DEEDS=1000000 SEED=7 build/test/tests/test_monkey --gtest_filter='*tablet'
//
// Each 2000 deeds are somebody else's, by the next seed. When one fails, his seed finds it again.
#include <gtest/gtest.h>

#include <cstdlib>
#include <iostream>

#include "inspection.h"
#include "monkey.h"
#include "travels.h"

namespace {

constexpr long deedsOfOne = 2000;
constexpr long outing = 100;          // deeds, then he wants to play on
constexpr long roomsFound = 100'000;  // deeds by which he should have been everywhere

long fromOutside(const char* name, long otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atol(value) : otherwise;
}

/** No tab would lead out of there. */
bool presentUnderMenu(const Scene& scene) {
    return scene.overlays.giftDialog->shown() && scene.overlays.menu->shown();
}

class MonkeyTest : public testing::TestWithParam<const char*> {
  protected:
    void play(unsigned seed, long deeds) {
        std::cout << "Seed " << seed << std::endl;
        Monkey monkey(GetParam(), seed);
        for (long deed = 1; deed <= deeds && !HasFailure(); ++deed) {
            SCOPED_TRACE("seed " + std::to_string(seed) + ", deed " + std::to_string(deed));
            monkey.play();
            travels_.look(monkey.scene());
            EXPECT_FALSE(presentUnderMenu(monkey.scene()));
            if (deed % outing != 0) continue;
            EXPECT_TRUE(monkey.returnToFloor());
            if (!HasFailure()) inspectFactory(monkey);
        }
        if (HasFailure()) std::clog << "What he did, and saw: " << monkey.tell(seed) << "\n";
    }

    Travels travels_;
};

TEST_P(MonkeyTest, LeavesAGameThatWorks) {
    const long deeds = fromOutside("DEEDS", deedsOfOne);
    auto seed = static_cast<unsigned>(fromOutside("SEED", 1));
    for (long left = deeds; left > 0 && !HasFailure(); left -= deedsOfOne)
        play(seed++, std::min(left, deedsOfOne));
    if (deeds < roomsFound || HasFailure()) return;
    for (const auto& [place, visits] : travels_.visits())
        if (visits == 0) std::clog << "He never came to this place: " << place << "\n";
}

INSTANTIATE_TEST_SUITE_P(Phones, MonkeyTest, testing::Values("android", "apple", "tablet", "short", "amazon"),
                         [](const auto& test) { return std::string(test.param); });

}  // namespace
