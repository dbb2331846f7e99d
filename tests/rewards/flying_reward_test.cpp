/*
 * Plays the presents that fly across the screen: a test sends one of a chosen kind, taps it and
 * checks what the player gets and when. Catching ends the flight at once, whereas the reward may
 * take a while to arrive, and during that time the rest of the screen doesn't answer. Many tests
 * break into this gap by an absence, a restart or another flyer, to make sure that what was caught
 * is neither lost nor paid twice. Others check when something may fly, what lies above it, and how
 * it leaves and comes back.
 */
#include "rewards/flying_reward.h"

#include "floor/factory_switch.h"
#include "floor/gym_door.h"
#include "floor/harvest.h"
#include "floor/incidents.h"
#include "floor/power_ups.h"
#include "floor/tab_switch.h"
#include "game/calendar.h"
#include "game/saver.h"
#include "gym/gym.h"
#include "gym/visit.h"
#include "rewards/gift_dialog.h"
#include "rich_player.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

class FlyingRewardTest : public testing::Test {
  protected:
    // Looked up at each call, so it is the flyer of the present rewards also after a restart.
    FlyingReward& flyer() { return *player.rewards().flyingReward; }
    // Even a forced one can be refused: the answer is false for a bill in an iced factory and
    // while a boss rages.
    bool send(Flyer kind) { return flyer().appear({.flyer = kind, .force = true}); }
    void catchIt(Flyer kind) {
        ASSERT_TRUE(send(kind));
        // Gives it time to fade in before it is tapped.
        player.wait(300);
        player.tap(flyer().group);
        // No longer to be caught from here on, though its reward may still be on the way.
        EXPECT_FALSE(flyer().active);
    }

    // Counted from the catch, long enough for the reward to have arrived.
    static constexpr int landed = 1400;
    RichPlayer player;
};

TEST_F(FlyingRewardTest, WhatIsCaughtIsCountedAndSaved) {
    // A copy and not a reference, since it is compared with the game that stands after several
    // restarts.
    const Game before = player.game();
    for (const Flyer kind : {Flyer::bill, Flyer::cashBag, Flyer::duck}) {
        catchIt(kind);
        // No time is left for landing, so the catch itself has to be saved.
        player.killAndRestart();  // while it flies
    }
    catchIt(Flyer::productBox);
    player.wait(landed);
    for (int i = 0; i < 3; ++i) {  // saves may wait for each other
        EXPECT_EQ(player.scene().saver->problem(), "");
        player.wait(3000);
    }
    player.killAndRestart();

    const Game& after = player.game();
    // Three caught before a restart each, and the product box that was allowed to land.
    EXPECT_EQ(after.flyingItemsCatched, before.flyingItemsCatched + 4);
    EXPECT_EQ(after.bills, before.bills + 1);
    EXPECT_EQ(after.flyingBillsAvailableToday, before.flyingBillsAvailableToday - 1);
    EXPECT_GT(after.money, before.money);
    EXPECT_EQ(after.achievementProgress[Task::ducks], before.achievementProgress[Task::ducks] + 1);
    EXPECT_EQ(after.dailyDucksLeft, 0);
    EXPECT_EQ(after.lastProductBoxDay, dayOfMonth(static_cast<Seconds>(player.clock.today())));
}

TEST_F(FlyingRewardTest, ComesAndGoesSoftly) {
    constexpr double faint = 0.3;
    // Follows it frame by frame and returns the alpha of the last frame in which it was visible.
    // One that vanishes at full strength gives 1, one that fades out a value near 0.
    const auto alphaWhenItGoes = [this] {
        constexpr int longest = 13000;
        double last = 1;
        // The limit keeps a flyer that stays from holding up the test; the last alpha then counts.
        for (const auto end = player.clock.now() + longest; player.clock.now() < end;) {
            if (!flyer().group->visible) return last;
            last = flyer().group->alpha;
            player.wait(RichPlayer::frame);
        }
        return last;
    };
    ASSERT_TRUE(send(Flyer::giftBox));
    // Looked at before any time has passed: it must begin faint and reach full strength within
    // 300.
    EXPECT_LT(flyer().group->alpha, faint);
    player.wait(300);
    EXPECT_EQ(flyer().group->alpha, 1);
    EXPECT_LT(alphaWhenItGoes(), faint);
    catchIt(Flyer::duck);
    // A caught one fades as well, not only one that has flown past.
    EXPECT_LT(alphaWhenItGoes(), faint);
}

/** Until then nothing else opens, for who chases it taps fast. */
TEST_F(FlyingRewardTest, ABagIsSeenAndHeardWhenItLands) {
    const StatusBar& bar = *player.scene().statusBar;
    Factory& factory = player.game().factory[1];
    const int level = factory.factoryLevel;
    // One coin short of the next level, so the bag surely brings it, and the moment of rising can
    // be seen.
    factory.totalMoneyEarned = factory.levelMoneyRequirement[level + 1] - 1;
    player.wait(100);
    const std::string coins = bar.moneyCount->letters();
    const double filled = bar.energyBar->scaleX;
    catchIt(Flyer::cashBag);
    // The bag is still on its way: number, bar and level must stand as before, and the screen
    // stays locked.
    player.wait(900);
    EXPECT_FALSE(player.game().uiActive);
    EXPECT_EQ(bar.moneyCount->letters(), coins);
    EXPECT_EQ(bar.energyBar->scaleX, filled);
    EXPECT_EQ(factory.factoryLevel, level);
    // Together 1400 after the catch, the same time as landed; now everything changes at once.
    player.wait(500);
    EXPECT_TRUE(player.game().uiActive);
    EXPECT_NE(bar.moneyCount->letters(), coins);
    EXPECT_EQ(factory.factoryLevel, level + 1);
}

/** Phones end what isn't on the screen. */
TEST_F(FlyingRewardTest, WhatIsOnItsWayIsThePlayersWhenHeIsCalledAway) {
    for (const Flyer kind : {Flyer::bill, Flyer::cashBag, Flyer::productBox}) {
        const Game before = player.game();
        catchIt(kind);
        // The reward has to be booked and saved by this call, because the game is ended with no
        // further frame.
        player.handset->suspend();
        player.killAndRestart();
        // The comparison counts as 1 for the bill and 0 for the others, so a wrong kind of reward
        // would be noticed too.
        EXPECT_EQ(player.game().bills, before.bills + (kind == Flyer::bill));
        EXPECT_EQ(player.game().money > before.money, kind == Flyer::cashBag);
        EXPECT_EQ(player.game().collectionPoints, before.collectionPoints + (kind == Flyer::productBox));
    }
}

TEST_F(FlyingRewardTest, PresentsOpen) {
    for (const Flyer kind : {Flyer::giftBox, Flyer::mysteryBox}) {
        catchIt(kind);
        // The dialog is there right after the tap, without waiting for the present to land.
        ASSERT_TRUE(player.rewards().giftDialog);
        EXPECT_EQ(player.rewards().giftDialog->box, kind);
        EXPECT_FALSE(player.game().uiActive);
        player.wait(landed);
        player.rewards().closeGiftDialog();
        EXPECT_TRUE(player.game().uiActive);
    }
}

/** On a short phone its panel reaches over them. */
TEST(FlyingReward, APresentStaysOverTheTabsWhenThePlayerComesBack) {
    RichPlayer player{1, "short"};
    FlyingReward& flyer = *player.rewards().flyingReward;
    flyer.appear({.flyer = Flyer::giftBox, .force = true});
    player.wait(300);
    player.tap(flyer.group);
    player.wait(5000);
    player.away(5);
    ASSERT_TRUE(player.rewards().giftDialog);
    const auto key = player.rewards().giftDialog->startButton->bounds();
    // Ten above the lower edge of the button, in the part that reaches over the tabs. If these
    // came to lie on top after the return, they would take the tap and the dialog would stay.
    player.tap(key.middle().x, key.yMax - 10);
    player.wait(500);
    EXPECT_FALSE(player.rewards().giftDialog);
}

TEST_F(FlyingRewardTest, TheMegaphoneWakesTheFactoryOrFreesIt) {
    catchIt(Flyer::megaphone);
    EXPECT_EQ(runningIn(player.game().factory[1]), PowerUp::megaphone);
    // Lets the power-up run out before the factory is iced.
    player.wait(8000);

    player.game().incidents[Incident::iceBlock].activeFactory = 1;
    player.scene().floor->incidents->refresh();
    // In an iced factory a bill is refused, while the megaphone may come, as it is the help.
    EXPECT_FALSE(send(Flyer::bill));
    catchIt(Flyer::megaphone);
    player.wait(8000);
    EXPECT_EQ(player.game().incidents[Incident::iceBlock].activeFactory, 0);
}

/** All night nobody could break the rest. */
TEST_F(FlyingRewardTest, TheMegaphoneFreesEverybodyThoughThePlayerLeaves) {
    Game& game = player.game();
    // Each kind of incident is paired with the bills that freeing everybody brings.
    for (const auto& [kind, bills] : {std::pair{Incident::bubbleWrap, 2}, std::pair{Incident::iceBlock, 1}}) {
        const double before = game.bills;
        game.incidents[kind].activeFactory = 1;
        // The incident was only written into the game; the floor learns of it here.
        player.scene().floor->incidents->refresh();
        catchIt(Flyer::megaphone);
        // He leaves right after the catch, before the megaphone has freed anybody on screen.
        player.away(3600);
        EXPECT_EQ(game.bills, before + bills);
        // Each worker has made goods during the hour, so nobody was left blocked.
        for (const WorkerStats& slot : game.factory[1].workerStats) EXPECT_GT(slot.readyCount, 20);
        player.wait(5000);
        ASSERT_TRUE(player.rewards().closeEarnings());
        EXPECT_TRUE(game.uiActive);
        // Unchanged after the return: the bills for the freeing come once.
        EXPECT_EQ(game.bills, before + bills);
        // Clears the tables, or the goods of this round would satisfy the check of the next one.
        player.scene().floor->harvest->harvestProducts(HarvestType::tap);
    }
}

/** In the shop, where it was bought: the way to the floor leads past the ice. */
TEST_F(FlyingRewardTest, AMegaphoneThatHelpsBringsNoOther) {
    // An owned megaphone comes by itself to a blocked factory, so a second one could follow the
    // one that is already helping.
    player.game().megaphoneOwned = true;
    player.game().incidents[Incident::iceBlock].activeFactory = 1;
    player.scene().floor->tabSwitch->selectTab(shopTab);
    catchIt(Flyer::megaphone);
    player.wait(8000);
    EXPECT_EQ(player.game().incidents[Incident::iceBlock].activeFactory, 0);
    EXPECT_FALSE(flyer().active);
}

TEST(FlyingReward, TheMegaphoneComesToWhoStartsIntoABlockedFactory) {
    RichPlayer player{0};  // no piggy bank flies before it
    player.game().megaphoneOwned = true;
    for (const auto kind : {Incident::bubbleWrap, Incident::iceBlock}) {
        // Clears what the round before has set, so that just one kind blocks the factory.
        for (Incident& incident : player.game().incidents) incident.activeFactory = 0;
        player.game().incidents[kind].activeFactory = 1;
        player.restart(0);
        const FlyingReward& flyer = *player.rewards().flyingReward;
        EXPECT_TRUE(flyer.group->shown());
        EXPECT_EQ(flyer.flyer(), Flyer::megaphone);
    }
}

TEST_F(FlyingRewardTest, FliesAboveWhatIsShownAnew) {
    const Overlays& over = player.scene().overlays;
    const std::pair<int, Ref<Object>> tabs[] = {
        {workersTab, over.management}, {shopTab, over.shop}, {floorTab, player.scene().floor->workerGroup}};
    player.game().cameraTutorialShown = true;
    ASSERT_TRUE(send(Flyer::duck));
    // Each switch shows one of these groups anew, which could bring it to the front; the flyer's
    // layer must stay before it.
    for (const auto& [tab, below] : tabs) {
        player.scene().floor->tabSwitch->selectTab(tab);
        player.wait(500);
        EXPECT_TRUE(flyer().group->visible);
        EXPECT_TRUE(flyer().layer->isBefore(below)) << "tab " << tab;
    }
}

/** Not for a single picture, though it flies before the menu. */
TEST_F(FlyingRewardTest, NothingFliesOverTheMenu) {
    // Goes from the floor to the menu and back, and asks right after each switch and not only once
    // things have settled.
    const auto lookAt = [&](const Ref<Group>& flies) {
        for (const int tab : {floorTab, menuTab, floorTab}) {
            player.scene().floor->tabSwitch->selectTab(tab);
            player.wait(1);
            EXPECT_EQ(flies->visible, tab == floorTab);
            player.wait(500);
        }
    };
    ASSERT_TRUE(send(Flyer::duck));
    lookAt(flyer().group);
    // With a bank waiting, checkDailyBank() brings a pig, which has to obey the same rule as the
    // duck.
    player.game().trophyBankWaits = true;
    player.rewards().checkDailyBank();
    ASSERT_TRUE(player.rewards().dailyBank);
    lookAt(player.rewards().dailyBank->pig);
}

TEST_F(FlyingRewardTest, ASecondTapCatchesNothing) {
    ASSERT_TRUE(send(Flyer::bill));
    player.wait(300);
    const double bills = player.game().bills;
    // Read before the first tap, as the flyer moves on once it is caught.
    const auto at = flyer().group->bounds().middle();
    for (int i = 0; i < 3; ++i) player.tap(at.x, at.y);
    player.wait(landed);
    EXPECT_EQ(player.game().bills, bills + 1);
}

TEST_F(FlyingRewardTest, WhatIsOnItsWayIsPaidWhenAMegaphoneTakesItsPlace) {
    player.game().megaphoneOwned = true;
    const double money = player.game().money;
    catchIt(Flyer::cashBag);
    player.game().incidents[Incident::iceBlock].activeFactory = 1;
    // The refresh finds the ice and sends the owned megaphone while the bag is still in the air.
    player.scene().floor->incidents->refresh();
    EXPECT_TRUE(flyer().active);
    // No time has passed since the catch, so the bag was paid because its place was taken.
    EXPECT_GT(player.game().money, money);
    EXPECT_TRUE(player.game().uiActive);
}

TEST_F(FlyingRewardTest, WaitsWhileThePlayerIsBusy) {
    // A reference to the overlay's own slot: the group put there counts as an open dialog while it
    // is visible.
    Ref<Object>& screen = player.scene().overlays.specialOffer;
    const auto dialog = player.scene().stage.root()->group();
    screen = dialog;
    EXPECT_FALSE(flyer().appear());
    // A dialog that exists but is hidden doesn't hold anything up.
    dialog->visible = false;
    EXPECT_TRUE(flyer().appear());
    dialog->visible = true;
    player.wait(200);
    EXPECT_FALSE(flyer().group->visible);  // it flies on, unseen
    EXPECT_TRUE(flyer().active);
    // Its flight ends in the usual time although it couldn't be seen.
    player.wait(12000);
    EXPECT_FALSE(flyer().active);
}

TEST_F(FlyingRewardTest, ComesByItselfAndComesBackWithItsFactory) {
    bool came = false;
    // Nothing is sent here; within 60 rounds of 1000 one has to come unasked.
    for (int i = 0; i < 60 && !came; ++i) {
        player.wait(1000);
        came = flyer().active;
    }
    EXPECT_TRUE(came);
    flyer().disappear();
    ASSERT_TRUE(send(Flyer::duck));
    // The duck belongs to the factory in which it appeared: it goes with the change and is there
    // again on the return.
    player.scene().floor->factorySwitch->changeFactory(2);
    EXPECT_FALSE(flyer().active);
    player.scene().floor->factorySwitch->changeFactory(1);
    EXPECT_TRUE(flyer().active);
}

TEST_F(FlyingRewardTest, ComesBackAlsoFromTheGymWhoseWayOutIsTheMenu) {
    player.game().networkTimeAvailable = true;
    player.game().networkTimeOffset = 0;
    player.scene().floor->tabSwitch->selectTab(shopTab);
    ASSERT_TRUE(send(Flyer::duck));
    player.scene().floor->gymDoor->enterGym();
    player.wait(1000);
    ASSERT_TRUE(player.scene().gym->visit);
    EXPECT_FALSE(flyer().active);
    // Turned to the menu, where nothing is shown flying; the duck must be active again all the
    // same.
    player.scene().gym->visit->turnTo(Visit::menu);
    player.scene().floor->gymDoor->returnFromGym();
    EXPECT_TRUE(flyer().active);
    EXPECT_EQ(flyer().flyer(), Flyer::duck);
}

TEST_F(FlyingRewardTest, WhoHasWatchedNoVideoForLongGetsAGiftBox) {
    // There is a connection but no video, and the countdown is started by hand so that its end
    // falls within the wait.
    player.ads->networkConnection = true;
    player.ads->videoAdAvailable = false;
    flyer().startAppearCountdown();
    player.wait(11000);
    ASSERT_TRUE(flyer().active);
    player.tap(flyer().group);
    ASSERT_TRUE(player.rewards().giftDialog);
    EXPECT_EQ(player.rewards().giftDialog->box, Flyer::giftBox);
}

TEST_F(FlyingRewardTest, NothingFliesWhileTheBossRagesAnywhere) {
    Factory& other = player.game().factory[2];
    other.startedPowerUp = static_cast<int>(PowerUp::rage);
    // The rage is in factory 2 while the player stands in another, and it blocks flyers there too.
    other.powerUpStartTime = player.scene().now();
    EXPECT_FALSE(send(Flyer::bill));
    // The end must follow from the starting time alone, since factory 2 isn't visited in between.
    player.wait(30'000);  // it is over, though nobody has looked
    EXPECT_TRUE(send(Flyer::bill));
}

}  // namespace
