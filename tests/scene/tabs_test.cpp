/*
 * Touches the tabs of an assembled floor and watches their scale, their faces and their badges. A
 * press shrinks a tab at once, while faces and badges follow the game in the next frame, hence the
 * short passes after a change.
 */
#include "scene/tabs.h"
#include "floor/floor.h"
#include "game/hold.h"

#include "floor/floor_test.h"

namespace {

class TabsTest : public FloorTest {
  protected:
    TabsTest() {
        scene.floor->assemble();
        pass(200);
    }
    Tabs& tabs() { return *scene.tabs; }
    const std::string& menuFace() { return dynamic_cast<const stage::Sprite&>(*tabs().tabs[4]).name(); }
};

TEST_F(TabsTest, springBackWhenTheFingerSlidesOffOrIsTakenAway) {
    const auto& shop = tabs().tabs[3];
    for (const bool taken : {false, true}) {
        touch(Phase::began, shop);
        EXPECT_NEAR(shop->scaleX, 0.95 * shop.rest.scaleX, 1e-9);
        // Slides off by lifting finger 1 elsewhere, or loses the touch. Neither may choose the
        // tab, so selectedTab stays 1.
        taken ? stage.cancelTouches() : stage.touch(Phase::ended, 1, 500, 900);
        pass(50);
        EXPECT_EQ(shop->scaleX, shop.rest.scaleX);
        EXPECT_EQ(game.selectedTab, 1);
    }
}

TEST_F(TabsTest, restWhileTheGameIsBusy) {
    const auto& shop = tabs().tabs[3];
    // Keeps the game busy until the end of the test.
    const Hold busy(game);
    touch(Phase::began, shop);
    EXPECT_EQ(shop->scaleX, shop.rest.scaleX);
}

TEST_F(TabsTest, menuBlinksWhileAGiftWaits) {
    EXPECT_EQ(menuFace(), "menuoff");
    game.factory[1].factoryLevel = 5;
    pass(10);
    EXPECT_EQ(menuFace(), "giftoff");
    int lit = 0;
    // Looks once in each 100 ms for 3 seconds, so a blink of 200 ms is seen twice: 3 * 2 = 6.
    for (int i = 0; i < 30; ++i, pass(100)) lit += menuFace() == "giftblink";
    EXPECT_EQ(lit, 6);  // three times 200 ms within the first 3 seconds
    game.selectedTab = 4;
    pass(10);
    EXPECT_EQ(menuFace(), "gifton");
    pass(3000);
    EXPECT_EQ(menuFace(), "gifton");
}

TEST_F(TabsTest, badgeThatPoppedCanBeToldToRest) {
    constexpr Badge::Pulse pulse{1.2, 100, 0};
    Badge& badge = *tabs().menuNotification;
    badge.pop();
    badge.beckon(&pulse);
    pass(250);
    // Ends the beckoning in the middle of things; the badge must find back to its rest scale
    // though a pop came before.
    badge.beckon(nullptr);
    pass(500);
    EXPECT_EQ(badge.sprite->scaleX, badge.sprite.rest.scaleX);
}

TEST_F(TabsTest, badgeBeckonsUntilSomebodyIsHired) {
    // Enough money to hire somebody, which is what the shop's badge tells.
    game.money = 1e12;
    pass(10);
    const auto& badge = tabs().shopNotification->sprite;
    EXPECT_TRUE(badge->visible);
    pass(4250);
    EXPECT_GT(badge->scaleX, badge.rest.scaleX);
    // The badge is caught while it is swollen, and must be back at its rest scale when it hides.
    game.money = 0;
    pass(10);
    EXPECT_FALSE(badge->visible);
    EXPECT_EQ(badge->scaleX, badge.rest.scaleX);
}

}  // namespace
