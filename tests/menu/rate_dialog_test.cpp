/*
 * Checks that the rating dialog may return until the player decides: leaving the game or answering
 * later keeps ratingDone false, while ok and never set it.
 */
#include "menu/rate_dialog.h"

#include <gmock/gmock.h>

#include "floor/floor.h"
#include "floor/levels.h"
#include "player.h"

namespace {

class RateDialogTest : public testing::Test {
  protected:
    RateDialogTest() { player.wait(6000); }
    void ask() {
        player.scene().floor->levels->ratingWanted();
        player.wait(900);
    }
    void answer(int which) {
        player.tap(dialog()->question.answers[which]);
        player.wait(200);
        EXPECT_FALSE(dialog());
    }
    // Hands out the owning pointer itself, which is null once the dialog has closed, so test it
    // before using it.
    const std::unique_ptr<RateDialog>& dialog() { return player.scene().menu->rateDialog; }

    Player player;
};

TEST_F(RateDialogTest, AsksUntilThePlayerHasDecided) {
    ask();
    player.away(20);
    EXPECT_FALSE(dialog());
    ask();
    answer(RateDialog::later);
    EXPECT_FALSE(player.game().ratingDone);
    ask();
    answer(RateDialog::ok);
    EXPECT_TRUE(player.game().ratingDone);
    EXPECT_TRUE(player.handset->phone.alerts.open()) << "the store's own question";
    player.handset->phone.alerts.answer(1);
    // Set back by hand, because ok has already set it and the effect of never couldn't be seen
    // otherwise.
    player.game().ratingDone = false;
    ask();
    answer(RateDialog::never);
    EXPECT_TRUE(player.game().ratingDone);
}

}  // namespace
