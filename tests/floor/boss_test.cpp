/*
 * Checks the boss as a figure: which pictures he wears, how he sleeps, flinches and wakes, how his
 * toy moves and in what order his parts are stacked. The tests call him directly, without the idle
 * animation, and count the tweens left on the stage where a movement has to end or must not be
 * doubled.
 */
#include "floor/floor.h"
#include "floor/floor_test.h"

namespace {

class BossTest : public FloorTest {
  protected:
    // The sets are chosen before the floor is assembled, because his first pictures are taken from
    // them.
    BossTest() {
        game.currentFactorySet = {7, 8, 2, 4, 5, eventFactorySet};
        floor.assemble();
    }
    Boss& boss() { return *scene.floor->boss; }
    // One visible Z of the three is enough, since they need not all show at once. Children are
    // counted from 1.
    bool snores() {
        const auto& zs = boss().sleepZs->group;
        return zs->child(1)->alpha > 0 || zs->child(2)->alpha > 0 || zs->child(3)->alpha > 0;
    }
};

TEST_F(BossTest, wearsWhatHisFactoryWears) {
    // Clothes go by the set and faces by the factory: factory 2 has set 8, hence "8-body" but
    // "2-straight". Factory 3 has set 2, hence hand "2-1" but face "3-rage".
    EXPECT_EQ(boss().body->name(), "8-body");
    EXPECT_EQ(boss().face->name(), "2-straight");
    EXPECT_EQ(boss().handLeft->name(), "8-1");
    EXPECT_GT(boss().eyes->tint.r, 0.9);
    EXPECT_FALSE(boss().nose->visible);

    game.currentFactory = 3;
    run(PowerUp::mug);
    // Factory and power-up were changed behind his back; changeBoss makes him dress by them.
    boss().changeBoss();
    EXPECT_EQ(boss().handRight->name(), "2-4");
    EXPECT_EQ(boss().handLeft->name(), "2-1");
    EXPECT_EQ(boss().eyes->tint, stage::black);
    EXPECT_TRUE(boss().nose->visible);

    run(PowerUp::rage);
    boss().changeBoss();
    EXPECT_EQ(boss().handRight->name(), "red");
    EXPECT_EQ(boss().handLeft->name(), "red");
    EXPECT_EQ(boss().face->name(), "3-rage");
}

TEST_F(BossTest, snoresUntilHeIsWoken) {
    boss().enableSleepAnim();
    pass(400);
    EXPECT_EQ(boss().face->name(), "2-sleep");
    EXPECT_TRUE(snores());
    pass(10'000);
    EXPECT_TRUE(snores());
    // After 10 s the Zs must still be near him, so they start over instead of rising further and
    // further.
    for (int i = 1; i <= 3; ++i) EXPECT_GT(boss().sleepZs->group->child(i)->y, -100);

    boss().wakeUp();
    EXPECT_EQ(boss().face->name(), "2-straight");
    pass(1000);
    EXPECT_FALSE(snores());
    EXPECT_EQ(stage.tweens.count(), 0);
}

TEST_F(BossTest, flinchesOnlyWhereHeIsHit) {
    // On another tab he isn't hit, and the same bump must leave his face alone.
    game.selectedTab = 2;
    boss().fingerBumpAnim(true);
    EXPECT_EQ(boss().face->name(), "2-straight");
    game.selectedTab = 1;
    boss().fingerBumpAnim(true);
    EXPECT_EQ(boss().face->name(), "2-worry");
    EXPECT_GT(boss().head->x, boss().head.rest.x);
    pass(300);
    EXPECT_EQ(boss().face->name(), "2-straight");
    EXPECT_EQ(boss().head->x, boss().head.rest.x);
}

TEST_F(BossTest, aTapWakesHimWhileTheShopIsOpen) {
    scene.overlays.shop = stage.root()->group();
    boss().enableSleepAnim();
    tap(boss().desk);
    EXPECT_FALSE(boss().isSleeping);
}

TEST_F(BossTest, hisToySwingsOrSpinsForever) {
    using Motion = Boss::ToyMotion;
    boss().animateToy(Motion::swing);
    pass(500);
    EXPECT_NEAR(boss().toy->rotation, 270, 1);
    // A swing from one end to the other takes about a second: 270 degrees at 500 ms, -270 at 1510.
    pass(1010);
    EXPECT_NEAR(boss().toy->rotation, -270, 1);
    boss().stopAnimatingToy();
    EXPECT_EQ(boss().toy->rotation, 0);
    boss().animateToy(Motion::spin);
    boss().animateToy(Motion::spin);
    // Starting the same motion twice must leave one tween, or two would pull at the same rotation.
    EXPECT_EQ(stage.tweens.count(), 1);
    pass(12'500);
    // The angle stays within ten turns however long the toy spins.
    EXPECT_LE(std::abs(boss().toy->rotation), 3600);
}

TEST_F(BossTest, newSetsKeepHisPartsInOrder) {
    // Lists his known parts from back to front by walking through the group's children; others are
    // passed over.
    const auto order = [this] {
        std::vector<std::string> names;
        for (int i = 1; i <= boss().group->count(); ++i) {
            const auto child = boss().group->child(i);
            const std::pair<const char*, Ref<Object>> parts[] = {
                {"body", boss().body},           {"head", boss().head},
                {"desk", boss().desk},           {"toy", boss().toy},
                {"flame", boss().handFlameLeft}, {"hand", boss().handLeft},
                {"things on it", boss().onDesk}};
            for (const auto& [name, part] : parts)
                if (child == part) names.emplace_back(name);
        }
        return names;
    };
    const auto before = order();
    EXPECT_THAT(before, testing::ElementsAre("body", "head", "desk", "toy", "flame", "hand", "things on it"));
    // Shown on purpose, so that the new setup has something to hide again.
    boss().toy->visible = true;
    boss().setupBossSprites();
    EXPECT_EQ(order(), before);
    EXPECT_FALSE(boss().toy->visible);
}

}  // namespace
