/*
 * Checks the question that the phone's back key brings up before the game ends: back shows it and
 * takes it off again, no closes it, and yes saves and ends. Answers count once the dialog has
 * landed, so the tests wait for that before they tap. On an Apple phone there is no such dialog.
 */
#include "menu/quit_dialog.h"
#include "menu/menu.h"

#include "player.h"

namespace {

class QuitTest : public testing::Test {
  protected:
    QuitTest() { player.wait(loaded); }
    QuitDialog& dialog() { return *player.scene().menu->quitDialog; }
    void back() { player.handset->back(); }
    bool ended() { return player.handset->phone.ended(); }

    static constexpr int loaded = 6000;
    static constexpr int landed = 800;
    Player player;
};

TEST_F(QuitTest, BackAsksAndTakesItBack) {
    back();
    EXPECT_TRUE(dialog().shown());
    player.tap(dialog().yes);  // still falling
    player.wait(landed);
    EXPECT_FALSE(ended());
    // A second back does the same as no, and the game goes on.
    back();
    EXPECT_FALSE(dialog().shown());

    back();
    player.wait(landed);
    player.tap(dialog().no);
    player.wait(200);
    EXPECT_FALSE(dialog().shown());
    EXPECT_FALSE(ended());
}

TEST_F(QuitTest, YesSavesAndEnds) {
    player.game().money = 1234;
    player.game().bills = 5;
    back();
    player.wait(landed);
    player.tap(dialog().yes);
    player.wait(200);
    EXPECT_TRUE(ended());
    EXPECT_FALSE(dialog().shown());
    // The handset goes and a new one starts, so the 1234 has to come from the saved record and not
    // from memory.
    player.handset.reset();
    player.start();
    player.wait(landed);
    EXPECT_EQ(player.game().money, 1234);
}

TEST_F(QuitTest, AppleHasNoSuchKey) {
    Player apple("apple");
    apple.wait(loaded);
    apple.handset->back();
    // The pointer itself is tested here, since dialog() dereferences it and looks at the fixture's
    // own player.
    EXPECT_FALSE(apple.scene().menu->quitDialog);
    EXPECT_FALSE(apple.handset->phone.ended());
}

}  // namespace
