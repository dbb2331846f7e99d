/*
 * Plays the daily piggy bank through a simulated player, who taps the flying pig and then its
 * collect button while the clock runs on. The fixture asks for a bank before each test, and open()
 * brings it to the state in which it can be collected. A payout is over once the rewards have
 * dropped dailyBank, so that pointer is asked for anew after a wait. The tests compare money, the
 * count of days and the pointer, also across absences, restarts and a new game.
 */
#include "rewards/daily_bank.h"

#include "collection/album.h"
#include "collection/collection.h"
#include "floor/tab_switch.h"
#include "floor/worker.h"
#include "game/new_game.h"
#include "rewards/earnings.h"
#include "rewards/flying_reward.h"
#include "rich_player.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

class PiggyBankTest : public testing::Test {
  protected:
    // The wish has to be set before checkDailyBank() is called; the wait then gives the pig time
    // to come into view.
    PiggyBankTest() {
        player.wantsBank = true;
        player.rewards().checkDailyBank();
        player.wait(200);
    }
    // A failed ASSERT leaves only open(), not the test that called it.
    void open() {
        ASSERT_TRUE(player.rewards().dailyBank);
        player.tap(player.rewards().dailyBank->pig);
        player.wait(1000);
        ASSERT_TRUE(player.rewards().dailyBank->shade->visible);
    }

    // Waiting this long after the tap on the collect button is enough for the bank to be gone.
    static constexpr int broken = 2500;
    RichPlayer player{3};
};

TEST_F(PiggyBankTest, PaysOnceADay) {
    const double before = player.game().money;
    open();
    // Read once before the first tap, since the button may be gone by the later ones.
    const auto at = player.rewards().dailyBank->collectButton->bounds().middle();
    for (int i = 0; i < 3; ++i) player.tap(at.x, at.y);
    player.wait(broken);
    EXPECT_FALSE(player.rewards().dailyBank);
    const double gained = player.game().money - before;
    EXPECT_GE(gained, 3 * 10000);
    player.away(5);
    EXPECT_FALSE(player.rewards().dailyBank);
}

/** It was left flying the day before. */
TEST_F(PiggyBankTest, ThatOfATrophyComesNext) {
    player.game().trophyBankWaits = true;
    // The first payout has to be followed by the waiting bank, the second by none.
    for (const bool another : {true, false}) {
        open();
        player.tap(player.rewards().dailyBank->collectButton);
        player.wait(broken);
        EXPECT_EQ(player.rewards().dailyBank != nullptr, another);
    }
}

TEST_F(PiggyBankTest, ItsDarknessLiftsWhileTheCoinsFly) {
    open();
    // Held apart from the bank, because its alpha is read after dailyBank has become null.
    const auto shade = player.rewards().dailyBank->shade;
    EXPECT_GT(shade->alpha, 0.5);
    player.tap(player.rewards().dailyBank->collectButton);
    // Goes frame by frame to stop where the bank goes; after one long wait the shade could have
    // faded later, unnoticed.
    for (int waited = 0; player.rewards().dailyBank && waited < broken; waited += RichPlayer::frame)
        player.wait(RichPlayer::frame);
    EXPECT_FALSE(player.rewards().dailyBank);
    EXPECT_LT(shade->alpha, 0.1);
}

/** The day has the same number as that on which it paid. */
TEST_F(PiggyBankTest, FliesAgainAfterAYear) {
    constexpr std::int64_t year = 365 * 86400;
    for (const bool ended : {false, true}) {
        open();
        player.tap(player.rewards().dailyBank->collectButton);
        player.wait(broken);
        ASSERT_FALSE(player.rewards().dailyBank);
        // Both ways back are tried: first from the background, then by a new start.
        ended ? player.restart(year) : player.away(year);
        EXPECT_TRUE(player.rewards().dailyBank) << ended;
        // So long an absence also brings the earnings list, which must not cover the pig in the
        // next round.
        player.rewards().earnings.reset();
        player.wait(1000);
    }
}

TEST_F(PiggyBankTest, WhoLeavesWhileItBreaksHasItsCoinsOnce) {
    constexpr std::int64_t day = 86400;
    const struct {
        int later;   // after the tap
        bool ended;  // by the phone
    } cases[] = {{0, true}, {800, true}, {0, false}, {800, false}};
    // Each case plays a day of its own: the tap, a leave at once or after 800, and with ended also
    // a new start.
    for (const auto& [later, ended] : cases) {
        const double before = player.game().money;
        const int days = player.game().bankDaysInARow;
        open();
        player.tap(player.rewards().dailyBank->collectButton);
        player.wait(later);
        player.away(5);
        // He has left before the game is ended, so the coins must be booked by then.
        if (ended) player.killAndRestart();
        EXPECT_FALSE(player.rewards().dailyBank);
        const double paid = player.game().money;
        EXPECT_GE(paid, before + 3 * 10000);
        // Had the interrupted breaking gone on after the return, it would pay a second time within
        // this wait.
        player.wait(broken);
        EXPECT_EQ(player.game().money, paid);
        player.away(day);
        EXPECT_EQ(player.game().bankDaysInARow, days + 1);
        player.rewards().earnings.reset();
        player.wait(1000);
    }
}

TEST_F(PiggyBankTest, IsCaughtByWhoTapsFastWhereItComesBy) {
    const Ref<Group> pig = player.rewards().dailyBank->pig;
    const auto at = pig->bounds().middle();
    // The first touch has to meet an empty place, and the real tap follows at once on the same
    // spot: the miss must not swallow it.
    pig->visible = false;  // still elsewhere
    for (const auto phase : {stage::Touch::Phase::began, stage::Touch::Phase::ended})
        player.handset->touch(phase, 1, at.x, at.y);
    pig->visible = true;
    player.tap(at.x, at.y);
    player.wait(1000);
    EXPECT_TRUE(player.rewards().dailyBank->shade->visible);
}

TEST_F(PiggyBankTest, WaitsForAPresentThatWasCaughtBeforeIt) {
    player.scene().floor->tabSwitch->selectTab(shopTab);
    player.wait(500);
    FlyingReward& present = *player.rewards().flyingReward;
    ASSERT_TRUE(present.appear({.flyer = Flyer::productBox, .force = true}));
    player.scene().floor->tabSwitch->selectTab(floorTab);
    player.wait(500);
    const Ref<Group> pig = player.rewards().dailyBank->pig;
    // Without its tweens the pig stays where it is placed; otherwise it would fly on before the
    // tap.
    player.scene().stage.tweens.cancel(pig);
    // Mirrored across the screen: at a width of 400 and a present at 100 the pig stands at 300.
    pig->place(player.width() - present.group->x, player.height() / 2);  // not before the present
    player.tap(present.group);
    player.tap(pig);
    player.wait(1500);
    // The pig was tapped after the present, so it stays closed while the album opens.
    EXPECT_FALSE(player.rewards().dailyBank->shade->visible);
    ASSERT_TRUE(player.scene().collection->album);
    player.scene().collection->close();
    player.scene().floor->tabSwitch->selectTab(floorTab);
    player.wait(500);
    EXPECT_TRUE(player.scene().floor->workers[5]->group->shown());
}

TEST_F(PiggyBankTest, NothingElseAnswersWhileItIsOpen) {
    open();
    // A hidden key would let the test pass for the wrong reason.
    ASSERT_TRUE(player.scene().statusBar->factoryButton->shown());
    player.tap(player.scene().statusBar->factoryButton);
    player.wait(500);
    EXPECT_FALSE(player.rewards().earnings);
}

TEST_F(PiggyBankTest, GoesWithItsGame) {
    player.goOnWith(newGame());
    player.wait(500);
    EXPECT_FALSE(player.rewards().dailyBank);
}

}  // namespace
