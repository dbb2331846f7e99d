/*
 * Checks the dialog that asks the player to accept the terms. At the first start the game doesn't
 * go on loading until ok is tapped, later the bill shop or a return to the game can bring the
 * question up, and eulaShown records that it is settled. Tests that need a loaded game first
 * switch readsTerms off, wait, and switch it on again before they clear eulaShown.
 */
#include "menu/terms_dialog.h"
#include "floor/floor.h"
#include "menu/menu.h"

#include "floor/tutorials.h"
#include "game/record.h"
#include "player.h"
#include "scene/status_bar.h"
#include "store/bill_packs.h"
#include "store/bill_shop.h"
#include "store/store.h"

namespace {

class TermsTest : public testing::Test {
  protected:
    TermsTest() { player.readsTerms = true; }
    // Null while no dialog exists, so the same call tells whether the player is being asked.
    const TermsDialog* terms() { return player.scene().menu->termsDialog.get(); }
    const std::vector<std::string>& opened() { return player.handset->phone.links.opened; }

    static constexpr int asked = 100;
    static constexpr int landed = 800;
    static constexpr int loaded = 6000;
    Player player;
};

TEST_F(TermsTest, NothingGoesOnWithoutThem) {
    player.wait(asked);
    ASSERT_TRUE(terms());
    // The place of ok while the dialog has only just appeared. A tap there must not count as
    // consent.
    const auto early = terms()->ok->bounds().middle();
    player.tap(early.x, early.y);
    player.wait(loaded);
    player.handset->back();
    player.away(3600);
    player.tap(10, 10);
    player.wait(loaded);
    EXPECT_TRUE(terms()->shown());
    // No worker may stand on the floor yet: loading has to wait behind the terms, through back, an
    // hour away and a tap beside the dialog.
    EXPECT_FALSE(player.scene().floor->workers[1]);

    player.tap(terms()->ok);
    player.wait(loaded);
    EXPECT_FALSE(terms());
    EXPECT_FALSE(player.game().gameLoading);

    // Consent is saved, so the next start loads straight through.
    player.close();
    player.start();
    player.wait(loaded);
    EXPECT_FALSE(terms());
    EXPECT_FALSE(player.game().gameLoading);
}

TEST_F(TermsTest, TheirPageOpensInWhateverThereIs) {
    player.wait(asked + landed);
    player.tap(terms()->link);
    // Without the link before it, this tap would close the dialog. It must be ignored while the
    // page is opening.
    player.tap(terms()->ok);  // waits for the page
    player.wait(200);
    EXPECT_EQ(opened().size(), 1);
    EXPECT_TRUE(terms());

    // The phone notes the address even when opening fails, so the list grows to two, and an alert
    // appears over the terms.
    player.handset->phone.links.fails = true;
    player.tap(terms()->link);
    player.wait(200);
    ASSERT_EQ(opened().size(), 2);
    EXPECT_TRUE(opened()[1].ends_with("/eula/"));
    EXPECT_TRUE(player.handset->phone.alerts.open());
    EXPECT_TRUE(terms()->shown());
}

TEST_F(TermsTest, StayOverTheShopThatAskedForThem) {
    player.readsTerms = false;
    player.wait(2 * loaded);
    player.readsTerms = true;
    player.game().eulaShown = false;
    player.scene().statusBar->billShopWanted();
    player.wait(landed);
    player.tap(player.scene().store->billShop->packs().buttons[1]);
    player.wait(landed);
    ASSERT_TRUE(terms());
    // A short absence must not take the terms away.
    player.away(5);
    player.wait(landed);
    player.tap(terms()->ok);
    player.wait(landed);
    EXPECT_FALSE(terms());
}

/** Somebody whose saved game says nothing of the terms. */
TEST_F(TermsTest, ComeBackToWhoPlaysWithoutThem) {
    player.readsTerms = false;
    player.wait(loaded);
    player.readsTerms = true;
    player.game().eulaShown = false;
    // The border lies just above 50: with 50 harvests he comes back to his factory unasked, with
    // 51 the terms appear.
    player.game().achievementProgress[Task::harvests] = 50;
    player.away(60);
    EXPECT_FALSE(terms());
    player.game().achievementProgress[Task::harvests] = 51;
    player.away(60);
    ASSERT_TRUE(terms());
    player.wait(landed);

    // The factory works on while they are read, and nothing of it is lost.
    player.game().money = 1234;
    player.away(3600);
    player.wait(landed);
    // Asking again while the dialog is open must not touch lastSuspendTime. It still has to name
    // the moment he left, the hour and about a second ago, or the income of that hour would be
    // lost.
    player.scene().menu->checkEula(true);
    EXPECT_EQ(player.game().lastSuspendTime, player.clock.today() - 3601);
    player.tap(terms()->ok);
    player.wait(200);
    EXPECT_FALSE(terms());
    EXPECT_TRUE(player.game().eulaShown);
    player.scene().menu->checkEula(true);
    EXPECT_FALSE(terms());
}

}  // namespace
