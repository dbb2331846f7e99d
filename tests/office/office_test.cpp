/*
 * Plays the office as a customer of the menu: in through the cabinet, out by the cross or the back
 * key, a trophy bought through a question and a ceremony, a bonus job begun. A Winner has his
 * round finished when he is made, so a test only has to enter(), tap and wait. Taps go to places
 * on the screen or to objects, and between them time passes frame by frame. What came of it is
 * read from the saved state in game() and from office().screen and office().resetDialog, which are
 * null when nothing is open.
 */
#include "office/office.h"
#include "game/standing.h"

#include "floor/bonus_job.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "game/job_offer.h"
#include "game/orders.h"
#include "game/trophy.h"
#include "office/office_screen.h"
#include "office/reset_dialog.h"
#include "rewards/rich_player.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"
#include "words.h"

namespace {

// Milliseconds to wait after a sale. By then the trophy has to be counted, the screen closed and
// the new round begun; a shorter wait would look at the state too early.
constexpr int ceremony = 11300;

/** Somebody whose factories are all there, with the coins for the next trophy. */
class Winner : public RichPlayer {
  public:
    // One trophy is the usual start, so a purchase makes it two, as
    // ATrophyTakesAJobButNotTheTimeWaitedForIt expects.
    explicit Winner(int trophies = 1) : RichPlayer(trophies) { finishRound(); }

    // Asks for the goal first, because level and price come from it, then brings every factory of
    // the round to that level. It can be called again after a trophy, when just one factory is
    // open.
    void finishRound() {
        const TrophyGoal goal = nextTrophy(game());
        openFactories(game(), factoriesPerRound);
        for (int i = 1; i <= factoriesPerRound; ++i) {
            Factory& factory = game().factory[i];
            factory.factoryLevel = goal.level;
            factory.totalMoneyEarned = factory.levelMoneyRequirement[goal.level + 1];
            factory.upgradeRequired = true;
        }
        // Exactly the price and nothing over: one coin less, and the question doesn't open.
        game().money = goal.price;
    }
    Office& office() { return *scene().office; }
    // Works from any tab. Whatever lies over the game goes first, since it could catch the taps,
    // and the menu tab is tapped only when another one is open.
    void enter() {
        putAside();
        if (game().selectedTab != menuTab) tap(scene().tabs->tabs[menuTab]);
        wait(500);
        tap(scene().menu->cabinet->keys[Cabinet::bigBoss]);
        wait(1000);
    }
    // Three tabs share the width, and the tap goes to the middle of one: tab 1 at 1/6, tab 2 at
    // 3/6, tab 3 at 5/6. On a screen 600 wide that is 100, 300 and 500.
    void tapTab(int tab) { tap(width() * (2 * tab - 1) / 6, height() - 40 * scene().layout.scalerY); }
    /** The buy button, seen from the foot of the screen. */
    void tapBuy() { tap(width() / 2, height() - 190 * scene().layout.scalerY); }
    // Almost the same spot as tapBuy(), 186 against 190 units from the foot. The open tab decides
    // what is hit, so tapTab(1) has to come before.
    void tapStart() { tap(width() / 2, height() - 186 * scene().layout.scalerY); }
    double trophies() { return game().achievementProgress[Task::trophies]; }
    /** Until the big boss has his ceremony. */
    void buy() {
        // Needs a finished round: with too few coins no question opens, and there would be no
        // sellButton to tap. The trophy is not yet counted on return; wait for the ceremony.
        enter();
        tapBuy();
        wait(300);
        tap(office().resetDialog->sellButton);
        wait(300);
    }
};

}  // namespace

// The office takes the place of the menu and switches uiActive off. Leaving has to undo each of
// these, or the player would stand before a screen without menu or tabs.
TEST(Office, OpensFromTheMenuAndGivesItBack) {
    Winner player;
    player.enter();
    ASSERT_TRUE(player.office().screen);
    EXPECT_FALSE(player.scene().overlays.menu->visible);
    EXPECT_FALSE(player.game().uiActive);
    player.tap(player.office().screen->screen.cross);
    player.wait(300);
    EXPECT_FALSE(player.office().screen);
    EXPECT_TRUE(player.scene().overlays.menu->visible);
    EXPECT_TRUE(player.scene().tabs->group->visible);
    EXPECT_TRUE(player.game().uiActive);
}

TEST(Office, AsksBeforeATrophyIsBought) {
    Winner player;
    player.enter();
    player.tapBuy();
    player.wait(300);
    ASSERT_TRUE(player.office().resetDialog);
    player.tap(player.office().resetDialog->cancelButton);
    player.wait(300);
    EXPECT_FALSE(player.office().resetDialog);
    player.tapBuy();
    player.wait(300);
    // The question has to outlast five seconds in the background, for the next tap goes to its
    // button.
    player.away(5);
    player.tap(player.office().resetDialog->sellButton);
    player.wait(300);
    // Set as soon as the ceremony runs. It is cleared again when the ceremony is over, so it marks
    // a sale under way and not a trophy owned.
    EXPECT_TRUE(player.game().trophyBought);
    EXPECT_TRUE(player.office().screen->celebrating());
}

TEST(Office, SellsNothingToWhoeverTapsOn) {
    Winner player;
    player.putAside();
    player.tap(player.scene().tabs->tabs[menuTab]);
    player.wait(1000);
    player.tapOn(player.scene().menu->cabinet->keys[Cabinet::bigBoss]);
    EXPECT_FALSE(player.office().resetDialog);
    player.wait(1000);
    for (int times = 3; times > 0; --times) {
        // The first tap opens the question, the other two follow about 300 ms apart on the same
        // spot. They must neither accept it nor close it.
        player.tap(0.7 * player.width(), player.height() - 190 * player.scene().layout.scalerY);
        player.wait(200);
    }
    EXPECT_TRUE(player.office().resetDialog);
    EXPECT_FALSE(player.game().trophyBought);
}

TEST(Office, TheBackKeyIsFasterThanATrophy) {
    Winner player;
    player.enter();
    player.tapBuy();
    player.wait(300);
    player.tap(player.office().resetDialog->sellButton);
    // Comes right after the tap on the sell button, before the ceremony has begun, and so it still
    // calls the sale off. Once the ceremony runs, the back key stops nothing, as
    // ATrophyIsBoughtExactlyOnce shows.
    player.handset->back();
    player.wait(1000);
    EXPECT_FALSE(player.office().resetDialog);
    EXPECT_TRUE(player.office().screen && !player.office().screen->celebrating());
    EXPECT_FALSE(player.game().trophyBought);
    player.handset->back();
    player.wait(300);
    EXPECT_TRUE(player.game().uiActive);
}

TEST(Office, SellsNothingForTooFewCoins) {
    Winner player;
    player.game().money -= 1;
    player.enter();
    player.tapBuy();
    player.wait(300);
    EXPECT_FALSE(player.office().resetDialog);
}

TEST(Office, BeginsAJobOnItsFloor) {
    Winner player;
    // Cleared before it is offered, so that the test doesn't depend on what job the new game may
    // have brought.
    clearBonusJob(player.game());
    offerBonusJob(player.game());
    player.enter();
    player.tapTab(1);
    player.wait(600);
    player.tapStart();
    player.wait(600);
    EXPECT_FALSE(player.office().screen);
    EXPECT_EQ(player.game().bonusJobAvailableStatus, JobStatus::running);
    EXPECT_EQ(player.game().currentFactory, player.game().bonusJobFactory);
    EXPECT_EQ(player.game().selectedTab, 1);
}

TEST(Office, AJobComesWhileThePlayerWaitsForIt) {
    Winner player;
    clearBonusJob(player.game());
    player.enter();
    player.tapTab(1);
    player.wait(600);
    // No job is there yet, so this tap must leave the office open; a begun job would have closed
    // it.
    player.tapStart();
    player.wait(600);
    ASSERT_TRUE(player.office().screen);
    // The job falls due in two seconds, and the counter is told of the new time. The three seconds
    // that follow carry the open office past that moment, and the same tap now begins the job.
    player.game().bonusJobCounterEndTime = player.clock.today() + 2;
    player.scene().counter(Countdown::bonusJob).updateTime();
    player.wait(3000);
    player.tapStart();
    player.wait(600);
    EXPECT_EQ(player.game().bonusJobAvailableStatus, JobStatus::running);
}

/** Whoever had one in the old factories needn't wait for one in the new. */
TEST(Office, ATrophyTakesAJobButNotTheTimeWaitedForIt) {
    // With 2 s the job falls due within the three seconds waited below and is offered; with 900 s
    // it is still to come. The sale must keep either state, and the due time with it.
    for (const Seconds wait : {2, 900}) {
        Winner player;
        clearBonusJob(player.game());
        const Seconds due = static_cast<Seconds>(player.clock.today()) + wait;
        player.game().bonusJobCounterEndTime = due;
        player.scene().counter(Countdown::bonusJob).updateTime();
        player.wait(3000);
        const int before = player.game().bonusJobAvailableStatus;
        EXPECT_EQ(before, wait < 3 ? JobStatus::offered : JobStatus::none);
        player.buy();
        player.wait(ceremony);
        ASSERT_EQ(player.trophies(), 2);
        EXPECT_EQ(player.game().bonusJobAvailableStatus, before);
        // After a sale only the first factory is open, so a job kept from the old round can't stay
        // with a higher one.
        EXPECT_LE(player.game().bonusJobFactory, 1);
        EXPECT_EQ(player.game().bonusJobCounterEndTime, due);
    }
}

TEST(Office, ALinkToTheEventDoesntDisturbATrophy) {
    for (const int trophies : {0, 1}) {
        Winner player(trophies);
        player.game().eventData.eventState = EventState::waiting;
        player.buy();
        // The link arrives while the ceremony runs. The guide must not open over it, and the
        // player still ends on the floor.
        player.handset->open(eventLink);
        player.wait(ceremony);
        EXPECT_FALSE(player.scene().overlays.eventGuide->visible);
        EXPECT_EQ(player.game().selectedTab, floorTab);
    }
}

/** The phone had something else to do. */
TEST(Office, AJobIsThereThatFellDueWhileTheGameHung) {
    Winner player;
    clearBonusJob(player.game());
    player.game().bonusJobCounterEndTime = player.clock.today() + 60;
    player.scene().counter(Countdown::bonusJob).updateTime();
    player.putAside();
    player.tap(player.scene().tabs->tabs[menuTab]);
    player.wait(500);
    // One jump of a whole minute without a single frame, unlike wait(), which goes in steps of 20
    // ms. The job falls due inside the jump.
    player.clock.advance(60'000);
    player.enter();
    player.tapTab(1);
    player.wait(600);
    player.tapStart();
    player.wait(600);
    EXPECT_EQ(player.game().bonusJobAvailableStatus, JobStatus::running);
}

TEST(Office, BeginsNoJobWhileAPowerUpRuns) {
    Winner player;
    player.game().money = 0;  // no trophy is for sale where the job would be
    clearBonusJob(player.game());
    offerBonusJob(player.game());
    player.scene().floor->powerUps->startPowerUp(PowerUp::speed);
    player.wait(2000);
    player.enter();
    player.tapTab(1);
    player.wait(600);
    player.tapStart();
    player.wait(600);
    EXPECT_EQ(player.game().bonusJobAvailableStatus, JobStatus::offered);
    // The office is still open and the job still offered, so the same taps are enough to begin it
    // now.
    player.scene().floor->powerUps->endPowerUp(PowerUp::speed);
    player.tapTab(1);
    player.wait(600);
    player.tapStart();
    player.wait(600);
    EXPECT_EQ(player.game().bonusJobAvailableStatus, JobStatus::running);
}

/** What a power-up has made is counted when it ends, whatever the player looks at. */
TEST(Office, AJobIsShownAsThePowerUpHasLeftIt) {
    // Of 5000 pieces some are left when the power-up has done its work, and the contract names the
    // rest. The single piece gets finished, and the contract shows the time until the next job,
    // just under twelve hours.
    for (const int pieces : {5000, 1}) {
        Winner player;
        clearBonusJob(player.game());
        offerBonusJob(player.game());
        player.scene().floor->bonusJob->startBonusJob(true);
        player.wait(2000);
        player.game().bonusJobProductsLeft = pieces;
        player.scene().floor->powerUps->startPowerUp(PowerUp::speed);
        player.wait(10000);
        player.enter();
        player.wait(15000);
        player.tap(0.15 * player.width(), 0.35 * player.height());  // the poster
        player.wait(600);
        EXPECT_TRUE(player.office().screen->showsJobs());
        const int left = player.game().bonusJobProductsLeft;
        EXPECT_LT(left, pieces);
        const std::string contract = lettersIn(*player.office().screen->screen.group);
        // The line breaks on both sides let only the whole number match: 950 isn't found in 4950.
        EXPECT_EQ(contract.find("\n" + std::to_string(left) + "\n") != std::string::npos, left > 0)
            << contract;
        EXPECT_EQ(contract.find("11:59:") != std::string::npos, left == 0) << contract;
    }
}

TEST(Office, HasRoomForAHundredTrophiesAndSellsNoMore) {
    for (const int trophies : {0, 9, 41, 99, 100}) {
        SCOPED_TRACE(trophies);
        Winner player(trophies);
        // More than enough, so that a refusal can't come from the price.
        player.game().money = 1e15;
        player.enter();
        ASSERT_TRUE(player.office().screen);
        // The middle tab comes last, because the trophy is sold there and tapBuy() follows.
        for (const int tab : {1, 3, 2}) {
            player.tapTab(tab);
            player.wait(700);
        }
        player.tapBuy();
        player.wait(300);
        EXPECT_EQ(player.office().resetDialog != nullptr, trophies < 100);
    }
}

TEST(Office, AsksForNothingAfterTheLastTrophy) {
    for (const int trophies : {99, 100}) {
        SCOPED_TRACE(trophies);
        Winner player(trophies);
        // One factory stays at level 1999. While a trophy is still to be won, the screen has to
        // show that level and 9999 of 10000; after the last one it shows neither.
        player.game().factory[1].factoryLevel = 1999;
        player.enter();
        const std::string words = lettersIn(*player.office().screen->screen.group);
        const auto shown = [&](const char* text) { return words.find(text) != std::string::npos; };
        const bool won = trophies == numberOfTrophies;
        EXPECT_EQ(shown("100 / 100\n"), won) << words;
        EXPECT_EQ(shown("9999 / 10000\n"), !won) << words;
        EXPECT_EQ(shown("\n1999\n"), !won) << words;
    }
}

// However the ceremony is disturbed, and whenever: one trophy, ten bills, one new round.
TEST(Office, ATrophyIsBoughtExactlyOnce) {
    enum Disturbance { backKey, moment, night, kill };
    for (const Disturbance disturbance : {backKey, moment, night, kill}) {
        Winner player;
        // Seconds 0 to 11 reach from the start of the ceremony almost to its end. The same player
        // goes through all twelve rounds, so trophies and bills are compared with what he had
        // before each.
        for (int second = 0; second <= 11; ++second) {
            SCOPED_TRACE(testing::Message() << "disturbance " << disturbance << " after " << second << " s");
            // The sale before has left him one open factory and a new goal, so the round has to be
            // finished anew each time.
            player.finishRound();
            const double before = player.trophies();
            const double bills = player.game().bills;
            player.enter();
            player.office().showResetAnimation();
            // The second call stands for a sale asked for twice; it must not bring a second trophy
            // or another ten bills.
            player.office().showResetAnimation();
            player.wait(1000 * second);
            if (disturbance == backKey) player.handset->back();
            if (disturbance == moment) player.away(5);
            if (disturbance == night) player.away(30000);
            if (disturbance == kill) player.killAndRestart();
            // The full time is given again after the disturbance, so that a ceremony that was
            // interrupted can still come to its end.
            player.wait(ceremony);
            EXPECT_EQ(player.trophies(), before + 1);
            EXPECT_EQ(player.game().bills, bills + 10);
            EXPECT_FALSE(player.game().trophyBought);
            EXPECT_FALSE(player.office().screen);
            EXPECT_EQ(factoriesOpen(player.game()), 1);
        }
    }
}
