/*
 * Plays the boss's idle animation on an assembled floor and checks what shows on his face, eyes,
 * hands and in his bubble. A test sets a state in the game or scene, starts the animation through
 * anim(), lets simulated time run with pass(), and then reads the result from boss().
 */
#include "floor/boss_anim.h"
#include "floor/floor.h"

#include <set>

#include "floor/floor_test.h"

namespace {

class BossAnimTest : public FloorTest {
  protected:
    BossAnimTest() { floor.assemble(); }
    BossAnim& anim() { return *scene.floor->bossAnim; }
    Boss& boss() { return *scene.floor->boss; }
    /** Faces that he makes in five minutes. */
    std::set<std::string> faces() {
        std::set<std::string> all;
        // Samples the face once per simulated second, 300 times 1000 ms, so a face that comes and
        // goes between two samples isn't counted.
        for (int i = 0; i < 300; ++i) {
            pass(1000);
            all.insert(boss().face->name());
        }
        return all;
    }
};

TEST_F(BossAnimTest, looksAroundAtHisDesk) {
    anim().animateBoss();
    const auto all = faces();
    EXPECT_GT(all.size(), 2);
    EXPECT_FALSE(all.contains("2-rage"));
}

TEST_F(BossAnimTest, restsWhereSomethingElseIsToBeSeen) {
    // Makes a switch for one overlay. It holds the overlay by reference, so turning it on puts a
    // new group into the scene itself; turning it off only hides that group.
    const auto lays = [this](Ref<Object>& place) {
        return [this, &place](bool on) {
            if (on) place = stage.root()->group();
            place->visible = on;
        };
    };
    const std::vector<std::pair<const char*, std::function<void(bool)>>> reasons{
        {"asleep", [&](bool on) { boss().isSleeping = on; }},
        {"gym", [&](bool on) { game.currentFactory = on ? gymNumber : 2; }},
        {"motivator", [&](bool on) { run(on ? PowerUp::motivator : PowerUp::none); }},
        {"new level", [&](bool on) { game.levelingUp = on; }},
        {"toy", [&](bool on) { run(on ? PowerUp::profit : PowerUp::none); }},
        {"offer", [&](bool on) { boss().iapOfferItem->visible = on; }},
        {"gift", lays(scene.overlays.giftDialog)},
        {"menu", lays(scene.overlays.menu)},
        {"shop", lays(scene.overlays.shop)},
        {"workers", lays(scene.overlays.management)},
    };
    // Each reason is taken back before the next one is set. The check wants one unchanging face
    // for five minutes, whichever it is.
    for (const auto& [name, set] : reasons) {
        set(true);
        anim().animateBoss();
        EXPECT_EQ(faces().size(), 1) << name;
        set(false);
    }
}

TEST_F(BossAnimTest, hisEyesFollowWhatFliesBy) {
    const auto bill = stage.root()->box(10, 10);
    anim().sight.flyingReward = bill;
    bill->place(boss().group->x - 300, boss().group->y - 300);
    anim().animateBoss();
    const auto& eyes = boss().eyes;
    EXPECT_LT(eyes->x, eyes.rest.x);
    EXPECT_LT(eyes->y, eyes.rest.y);
    // The bill moves without another animateBoss, so his eyes must keep tracking it by themselves.
    bill->place(boss().group->x + 300, boss().group->y + 300);
    pass(50);
    EXPECT_GT(eyes->x, eyes.rest.x);
    EXPECT_GT(eyes->y, eyes.rest.y);
    EXPECT_EQ(boss().face->name(), "2-happy");
    bill->remove();
    pass(50);
    anim().animateBoss();
    EXPECT_EQ(eyes->x, eyes.rest.x);
}

TEST_F(BossAnimTest, steamsOnlyWhileHeRages) {
    pass(3000);  // until everybody sits
    const int drawn = boss().smokeGroup->count();
    // Counted before the rage, to show at the end that disableRage leaves no smoke and no timer
    // behind.
    const int timers = stage.schedule.count();
    run(PowerUp::rage);
    anim().enableRage();
    // The repeated call must not add a second cloud: the group grows by one only.
    anim().enableRage();
    pass(3000);
    EXPECT_EQ(boss().face->name(), "2-rage");
    EXPECT_EQ(boss().handLeft->name(), "red");
    EXPECT_TRUE(boss().handFlameLeft->playing());
    EXPECT_EQ(boss().smokeGroup->count(), drawn + 1);
    run(PowerUp::none);
    anim().disableRage();
    EXPECT_EQ(boss().smokeGroup->count(), drawn);
    EXPECT_FALSE(boss().handFlameRight->visible);
    EXPECT_NE(boss().handLeft->name(), "red");
    EXPECT_EQ(stage.schedule.count(), timers);
    EXPECT_EQ(stage.tweens.count(), 0);
}

TEST_F(BossAnimTest, raisesHisHandsOverTheMotivator) {
    run(PowerUp::motivator);
    anim().enableMotivator();
    EXPECT_TRUE(boss().motivatorButtons->visible);
    EXPECT_LT(boss().handLeft->y, boss().handLeft.rest.y);
    EXPECT_EQ(boss().face->name(), "2-happy");
    run(PowerUp::none);
    anim().disableMotivator();
    EXPECT_FALSE(boss().motivatorButtons->visible);
    EXPECT_EQ(boss().handRight->y, boss().handRight.rest.y);
}

TEST_F(BossAnimTest, saysOnceThatManyProductsWait) {
    for (Factory& factory : game.factory) factory.workerStats = List<WorkerStats>::of(tablesPerFactory);
    auto& slot = game.factory[3].workerStats[1];
    slot.workerType = 5;
    slot.isSleeping = true;
    // Polls every 100 ms for up to 20 s and stops at the first visible bubble, which is then still
    // open.
    const auto says = [this] {
        for (int i = 0; i < 200; ++i) {
            pass(100);
            if (scene.floor->speechBubble->group->visible) return true;
        }
        return false;
    };
    const auto waiting = [&](int products) {
        slot.readyCount = products;
        anim().animateBoss();
        return says();
    };
    EXPECT_FALSE(waiting(500));
    game.dailyDoubleAdsLeftToday = 0;
    EXPECT_FALSE(waiting(501));
    game.dailyDoubleAdsLeftToday = 1;
    scene.overlays.piggyBank = stage.root()->group();
    EXPECT_FALSE(waiting(501));
    scene.overlays.piggyBank.remove();
    EXPECT_TRUE(waiting(501));
    // 4 s for the bubble to go, 20 s of silence and 575 s more make 599 s since he spoke; he must
    // be heard again within the next 20 s, so after about ten minutes.
    pass(4000);
    EXPECT_FALSE(says());
    pass(575'000);
    EXPECT_TRUE(says());
}

}  // namespace
