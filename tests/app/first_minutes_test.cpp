// The first minutes, as somebody plays them who never heard of the game: by touches alone, led by the hand.
// PICTURES=/tmp/look test_main --gtest_filter='*FirstMinutes*' keeps what was on the screen.
#include <filesystem>
#include <functional>

#include "floor/boss.h"
#include "floor/floor.h"
#include "floor/tutorials.h"
#include "floor/worker.h"
#include "menu/menu.h"
#include "player.h"

namespace {

// Each test runs once per name given at the end; the name goes to the Player and into the file
// names of the pictures.
class FirstMinutes : public testing::TestWithParam<const char*> {
  protected:
    // The terms have to stay open until the test itself taps their ok.
    FirstMinutes() { player.readsTerms = true; }
    Game& game() { return player.game(); }
    Factory& factory() { return game().factory[1]; }
    // Looked up at every call, so that it still fits after the game was closed and started again.
    Worker& worker() { return *player.scene().floor->workers[5]; }

    /** Where the hand points; nowhere while it rests. */
    std::optional<stage::Point> hint() {
        const auto& hand = player.scene().floor->tutorials->hand;
        if (!hand || !hand->hand->shown()) return {};
        return stage::Point{hand->ring->x, hand->ring->y};
    }
    void tapBoss() { player.tap(player.scene().floor->boss->body); }
    void playTo(int level) {
        // The limit on taps ends the loop when the game gets stuck; the assertion below then fails
        // instead of the test running on without end.
        for (int taps = 0; taps < 9000 && factory().factoryLevel < level; ++taps) {
            const auto place = hint();
            // The hand goes first, then a full table, then work. A hand in the lowest tenth of the
            // screen isn't followed, and the tap goes to the boss or the floor instead.
            if (place && place->y < 0.9 * player.height())  // who never leaves the floor
                player.tap(place->x, place->y);
            else if (worker().tableFull())
                tapBoss();
            else
                player.tap(0.75 * player.width(), 0.75 * player.height());
        }
        // A failure here leaves playTo, not the test that called it.
        ASSERT_EQ(factory().factoryLevel, level);
        player.wait(500);
        picture("level" + std::to_string(level));
    }
    void picture(const std::string& name) {
        const char* folder = std::getenv("PICTURES");
        if (!folder) return;
        std::filesystem::create_directories(folder);
        // The number keeps the pictures in the order they were taken: the fourth on the phone is
        // android_4_level2.png.
        const std::string file = std::string(GetParam()) + "_" + std::to_string(++pictures_) + "_" + name;
        EXPECT_TRUE(player.handset->stage.savePng(std::string(folder) + "/" + file + ".png"));
    }

    Player player{GetParam()};

  private:
    int pictures_ = 0;
};

TEST_P(FirstMinutes, LeadFromTheTermsToWhatWasMadeOvernight) {
    player.wait(1000);
    picture("terms");
    player.tap(player.scene().menu->termsDialog->ok);
    player.wait(2000);
    picture("title");
    while (!hint() && player.clock.now() < 15'000) player.wait(100);
    // The loop above gives up when the clock reads 15'000, so without a hand the test ends here.
    ASSERT_TRUE(hint());
    picture("hint");

    playTo(2);
    playTo(5);
    EXPECT_GE(game().achievementProgress[Task::harvests], 100);
    EXPECT_GT(factory().currentProductId, 1);
    tapBoss();
    player.wait(3000);
    // Noted after the harvest has had three seconds to be counted, or the comparison after the
    // restart would be off.
    const double earned = game().money;
    player.close();

    player.clock.advance(3 * 3600 * 1000);
    player.start();
    player.wait(6000);
    picture("back");
    EXPECT_EQ(factory().factoryLevel, 5);
    // The night's work lies on the table and is paid when the boss is tapped, so the money is
    // still what it was.
    EXPECT_EQ(game().money, earned);
    EXPECT_TRUE(worker().slot().isSleeping);
    ASSERT_TRUE(worker().tableFull());
    // Read before the tap on the boss, which turns the pile into money.
    const double pile = worker().getStackValue();
    EXPECT_GE(pile, worker().tableCapacity());
    tapBoss();
    player.wait(300);
    picture("harvest");
    EXPECT_EQ(game().money, earned + pile);
}

/** All that stands on the stage, moves on it or waits. */
int everything(const stage::Stage& stage) {
    // A std::function, because the lambda calls itself. Children are numbered from 1, and a group
    // counts along with its content: one holding two pictures makes 3.
    const std::function<int(const stage::Group&)> count = [&](const stage::Group& group) {
        int objects = 0;
        for (int i = 1; i <= group.count(); ++i) {
            const auto* inner = dynamic_cast<const stage::Group*>(&*group.child(i));
            objects += 1 + (inner ? count(*inner) : 0);
        }
        return objects;
    };
    return count(*stage.root()) + stage.tweens.count() + stage.schedule.count();
}

TEST(LongPlay, LeavesNothingBehind) {
    Player player;
    player.wait(10'000);
    const auto play = [&](int seconds) {
        // The tap has to move the clock on, as nothing else in this loop does.
        for (const auto end = player.clock.now() + 1000 * seconds; player.clock.now() < end;) {
            player.tap(0.75 * player.width(), 0.75 * player.height());
            if (player.scene().floor->workers[5]->tableFull()) player.tap(player.scene().floor->boss->body);
        }
        // A last harvest and five seconds of rest, so that both counts are taken at a quiet
        // moment.
        player.tap(player.scene().floor->boss->body);
        player.wait(5000);
        return everything(player.handset->stage);
    };
    const int first = play(60);
    // Ten times the play may leave at most 15 objects more or fewer than the first minute did; a
    // leftover from each tap would go far beyond that.
    EXPECT_NEAR(play(600), first, 15);
}

INSTANTIATE_TEST_SUITE_P(Screens, FirstMinutes, testing::Values("android", "tablet"));

}  // namespace
