/*
 * Puts the game away, kills it, starts it again, follows links into it and presses the back key,
 * then looks at what was saved, made or shown. A Player holds the handset and a clock moved by
 * hand; tests reach the running game through its scene, often setting its state directly before
 * they interrupt it. Absences are given in seconds, waits in milliseconds. The fixture serves
 * those who begin anew, while tests about long absences and the back key mostly take a RichPlayer
 * with more to open.
 */
#include "app/lifecycle.h"
#include "floor/floor.h"
#include "game/standing.h"
#include "menu/menu.h"

#include <gtest/gtest.h>

#include <functional>

#include "collection/collection.h"
#include "device/profile.h"
#include "events/event_guide.h"
#include "events/events.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/gym_door.h"
#include "floor/tab_switch.h"
#include "floor/tutorials.h"
#include "game/economy.h"
#include "game/saver.h"
#include "management/management.h"
#include "management/recruit_screen.h"
#include "office/office.h"
#include "player.h"
#include "rewards/flying_reward.h"
#include "rewards/rich_player.h"
#include "scene/network_time.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"

namespace {

constexpr int playableAfter = 9000;  // milliseconds: a first start takes its time

class LifecycleTest : public testing::Test {
  protected:
    // Fetched at each call, so that it still fits after a test has started the game anew.
    WorkerStats& firstWorker() { return player.game().factory[1].workerStats[5]; }
    /** Its factory is like the first, and the server has told the time. */
    Factory& enterEvent() {
        Game& game = player.game();
        game.eulaShown = true;
        player.wait(playableAfter);
        Factory& event = game.factory[eventFactoryNumber];
        event = game.factory[1];
        // Set after the copy, which would overwrite it.
        event.opened = true;
        game.networkTimeAvailable = true;
        // No offset means that the phone and the server agree on the time.
        game.networkTimeOffset = 0;
        // Entered last, when the factory is filled and the time is known.
        player.scene().floor->factorySwitch->changeFactory(eventFactoryNumber);
        return event;
    }

    Player player;
};

TEST_F(LifecycleTest, TheFactoryWorksWhileThePhoneIsPutAway) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    const int before = firstWorker().readyCount;
    player.away(5);
    EXPECT_GT(firstWorker().readyCount, before);
    // Five seconds must add something without filling the table, which shows that the absence is
    // measured and not just rewarded.
    EXPECT_LT(firstWorker().readyCount, tableCapacity[1]);
    player.away(3 * 3600);
    EXPECT_EQ(firstWorker().readyCount, tableCapacity[1]);
    EXPECT_TRUE(firstWorker().isSleeping);
}

TEST_F(LifecycleTest, WhatWasEarnedIsThereAfterTheGameWasWipedOff) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    player.game().money = 1234;
    player.close();
    player.clock.advance(1000);
    player.start();
    player.wait(3000);
    EXPECT_EQ(player.game().money, 1234);
    EXPECT_FALSE(player.game().firstTimeStart);
}

/** Without a warning, while he works at quick products and at slow ones. */
TEST_F(LifecycleTest, WhatWasMadeBeforeTheGameWasKilledIsThereOnce) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    // The game is saved and the handset then dropped without being suspended, so nothing gets a
    // chance to save on the way out. The wait goes frame by frame, to look at the game as soon as
    // it has loaded.
    const auto killed = [this] {
        player.scene().saver->saveNow();
        player.handset.reset();
        player.start();
        while (player.game().gameLoading) player.wait(Player::frame);
    };
    player.wait(30'000);
    const int made = firstWorker().readyCount;
    ASSERT_GT(made, 3);
    killed();
    EXPECT_GE(firstWorker().readyCount, made);
    // One more may have been finished while the game was loading; more than that would mean that
    // work was counted twice.
    EXPECT_LE(firstWorker().readyCount, made + 1);

    player.game().factory[1].factoryLevel = 40;
    player.scene().floor->factorySwitch->changeFactory(1);
    player.wait(600'000);
    const double done = firstWorker().currentItemProgress;
    // He must be well into a product, or the comparison after the restart would prove nothing
    // about unfinished work.
    ASSERT_GT(done, 500);
    killed();
    EXPECT_NEAR(firstWorker().currentItemProgress, done, 5);
}

TEST_F(LifecycleTest, PuttingItAwayWhileItLoadsLosesNothing) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    player.game().money = 99;
    player.close();
    // Interrupted at five moments between 20 and 1200 milliseconds after the start. Each round
    // goes on from what the one before left behind, so a half-loaded game that was saved once
    // would still show in the money at the end.
    for (int loaded : {20, 200, 500, 800, 1200}) {
        player.start();
        player.wait(loaded);
        player.away(5);
        player.close();
    }
    player.start();
    player.wait(3000);
    EXPECT_EQ(player.game().money, 99);
}

TEST_F(LifecycleTest, AnOpenScreenKeepsTheTouchesToItself) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    player.scene().office->openTasks();
    player.away(10);
    // Coming back must not hand the touches to the floor while a screen lies over it. The last
    // absence, with both screens closed, shows that they do return.
    EXPECT_FALSE(player.game().uiActive);
    player.scene().office->close();
    player.scene().collection->open();
    player.away(10);
    EXPECT_FALSE(player.game().uiActive);
    player.scene().collection->close();
    player.away(10);
    EXPECT_TRUE(player.game().uiActive);
}

TEST_F(LifecycleTest, ADialogThatIsClosedStopsNobody) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    Rewards& rewards = *player.scene().rewards;
    rewards.flyingReward->presentCaught(Flyer::giftBox);
    player.away(10);
    EXPECT_FALSE(player.game().uiActive);
    rewards.closeGiftDialog();
    player.away(10);
    EXPECT_TRUE(player.game().uiActive);
}

TEST_F(LifecycleTest, TheGymIsLeftOnlyAfterALongAbsence) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    GymDoor& door = *player.scene().floor->gymDoor;
    // A bare View takes the place of the gym, since only being inside matters here.
    door.buildGym = [this] { return std::make_unique<View>(player.handset->stage); };
    player.scene().floor->tabSwitch->selectTab(3);
    player.game().networkTimeAvailable = true;
    player.game().networkTimeOffset = 0;
    door.enterGym();
    // More than eleven minutes inside are no absence: after one second away he is still in the
    // gym.
    player.wait(700'000);
    player.away(1);
    EXPECT_TRUE(inGym(player.game()));

    // Even 601 seconds away leave him inside while this is set. Once it is cleared, an absence of
    // the same length takes him back to factory 1.
    player.scene().game.selectionMode = true;  // nobody can leave now
    player.away(601);
    EXPECT_TRUE(inGym(player.game()));
    EXPECT_EQ(player.game().currentFactory, gymNumber);
    player.scene().game.selectionMode = false;
    player.away(601);
    EXPECT_FALSE(inGym(player.game()));
    EXPECT_EQ(player.game().currentFactory, 1);
}

TEST_F(LifecycleTest, TermsThatWaitForAnAnswerKeepNobodyFromSaving) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    player.readsTerms = true;
    player.game().eulaShown = false;
    player.scene().menu->checkEula(true);
    player.game().money = 77;
    // The money was set while the dialog was open, so it has to be saved during this hour: the
    // handset is dropped afterwards without another chance.
    player.away(3600);
    EXPECT_TRUE(player.scene().menu->termsDialog);
    EXPECT_EQ(firstWorker().readyCount, tableCapacity[1]);
    player.handset.reset();  // the phone ran empty
    player.start();
    // The comma lets the game load for a second before the money is read.
    EXPECT_EQ((player.wait(1000), player.game().money), 77);
}

// The phone claims that a day has passed, but no server confirms it. The guide has to show, and
// the event's table must not be filled on the phone's word.
TEST_F(LifecycleTest, TheEventGoesByTheServersClockAlone) {
    Game& game = player.game();
    Factory& event = enterEvent();
    const Ref<Object>& guide = player.scene().overlays.eventGuide;

    player.away(86400);
    player.wait(500);
    EXPECT_TRUE(guide->visible);
    EXPECT_LT(event.workerStats[5].readyCount, tableCapacity[1]);

    player.scene().networkTime->server = "http://events";
    const std::string date = "Tue, 14 Nov 2023 22:13:35 GMT";  // seconds later: the phone's clock lies
    // The time comes from the date header of the answer. The page has to be there before the time
    // is checked.
    player.handset->phone.http.pages["http://events/index.json"] = {.headers = {{"date", date}}};
    player.scene().networkTime->checkTime();
    player.wait(100);
    EXPECT_FALSE(guide->visible);
    EXPECT_FALSE(game.eventData.eventConnectingState);
    // By the server's clock just seconds have passed, so the table still isn't full.
    EXPECT_LT(event.workerStats[5].readyCount, tableCapacity[1]);
}

/** Far from any network, called away once more, and then led out of the event. */
TEST_F(LifecycleTest, WhatAnEventFactoryMadeWaitsForTheServersTime) {
    Game& game = player.game();
    Factory& event = enterEvent();
    player.away(86400);
    // A second, short absence must not take the place of the day that still waits to be counted.
    player.away(5);
    player.wait(16'000);
    // Without an answer from the server he has been led back to the first factory within these 16
    // seconds.
    ASSERT_EQ(game.currentFactory, 1);

    game.networkTimeAvailable = true;
    game.networkTimeOffset = 0;
    player.scene().floor->factorySwitch->changeFactory(eventFactoryNumber);
    // The server now agrees with the phone, so the whole day counts on entering and fills the
    // table.
    EXPECT_EQ(event.workerStats[5].readyCount, tableCapacity[1]);
}

TEST_F(LifecycleTest, TheServerIsAskedAnewOnceThereIsANetworkAgain) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    Game& game = player.game();
    game.achievementProgress[Task::trophies] = 1;
    NetworkTime& time = *player.scene().networkTime;
    time.server = "http://events";
    game.networkTimeAvailable = true;
    game.networkTimeOffset = 0;
    player.away(86400);  // or so says the phone
    player.wait(100);
    // After the absence the old offset no longer counts, and there is no page yet that could give
    // a new one.
    EXPECT_FALSE(game.networkTimeAvailable);

    const std::string date = "Tue, 14 Nov 2023 22:13:35 GMT";
    player.handset->phone.http.pages["http://events/index.json"] = {.headers = {{"date", date}}};
    // Word of a network is enough to ask again; the test doesn't call checkTime itself.
    time.networkIs(true);
    player.wait(100);
    // The phone is a day ahead of the date in the answer, which makes about -86400 seconds. A
    // missing offset is read as 0 and fails as well.
    EXPECT_NEAR(game.networkTimeOffset.value_or(0), -86400, 100);
}

TEST(LongAbsence, ShowsWhatAllFactoriesMadeAndNothingElse) {
    RichPlayer player;
    player.game().cameraTutorialShown = true;
    player.game().factory[1].workerStats[tablesPerFactory] = {};  // somebody can be hired
    const Overlays& over = player.scene().overlays;
    // Each entry pairs a screen with the way to open it. The functions run in the loop below, not
    // here.
    const struct {
        const Ref<Object>& screen;
        std::function<void()> open;
    } screens[] = {{over.settings, [&] { player.scene().menu->openSettings(); }},
                   {over.collection, [&] { player.scene().collection->open(); }},
                   {over.bank, [&] { player.scene().office->open(); }},
                   {over.popUpBillShop,
                    [&] {
                        player.scene().statusBar->billShopWanted();
                        player.wait(200);  // it can't be closed before it has opened
                    }},
                   {over.recruitScreen,
                    [&] {
                        player.scene().floor->tabSwitch->selectTab(2);
                        player.scene().management->recruitScreen->open(tablesPerFactory);
                    }},
                   {over.coinRainDialog, [&] {
                        player.scene().floor->tabSwitch->selectTab(3);
                        player.scene().shop->upgrades->coinRainWanted();
                    }}};
    for (const auto& [screen, open] : screens) {
        player.scene().floor->tabSwitch->selectTab(4);
        open();
        // 100 seconds leave the screen open and show no earnings; 400 close it and show them. The
        // limit lies somewhere between the two.
        player.away(100);
        EXPECT_TRUE(screen->visible);
        EXPECT_FALSE(over.collectDialog->visible);
        player.away(400);
        EXPECT_FALSE(screen->visible);
        EXPECT_TRUE(over.collectDialog->visible);
        player.wait(5000);
        // The earnings must be closed before the next round, which opens another screen and
        // expects the dialog to be hidden.
        ASSERT_TRUE(player.rewards().closeEarnings());
        EXPECT_TRUE(player.game().uiActive);
    }
}

TEST(LongAbsence, IsNoMomentToPointAtTheCamera) {
    RichPlayer player;
    player.game().money = 1e12;
    player.game().factory[1].workerStats[tablesPerFactory] = {};
    player.scene().floor->tabSwitch->selectTab(workersTab);
    player.scene().management->recruitScreen->open(tablesPerFactory);
    player.wait(1500);
    player.tap(player.scene().management->recruitScreen->hireButton);
    player.wait(500);
    // If he had already arrived, the absence would no longer fall into his walk and the test would
    // miss its case.
    ASSERT_TRUE(player.game().recruitAnimActive);  // the last one, on his way to his table
    player.away(400);
    player.wait(100);
    ASSERT_TRUE(player.scene().overlays.collectDialog->visible);
    EXPECT_FALSE(player.scene().overlays.cameraTutorial->visible);
}

TEST(LongAbsence, IsOneAlsoWhenSomebodyCallsWhileTheGameLoads) {
    RichPlayer player;
    player.close();
    player.clock.advance(8 * 3600 * 1000);
    player.start();
    player.wait(900);
    // Makes sure that the call comes in the middle of loading; a faster start would turn this into
    // an ordinary absence.
    ASSERT_TRUE(player.game().gameLoading);
    player.away(5);
    const Overlays& over = player.scene().overlays;
    EXPECT_TRUE(over.loadingScreen->isBefore(over.collectDialog));
    player.wait(4000);
    EXPECT_FALSE(player.game().gameLoading);
    // Eight hours were spent closed and five seconds on the call. The short absence must not wipe
    // out the long one.
    EXPECT_TRUE(player.scene().overlays.collectDialog->visible);
}

TEST(BackKey, ClosesTheBillShopBeforeWhatItLiesOver) {
    RichPlayer player;
    const Overlays& over = player.scene().overlays;
    const struct {
        const Ref<Object>& screen;
        int tab;
        std::function<void()> open;
    } screens[] = {
        {over.settings, menuTab, [&] { player.scene().menu->openSettings(); }},
        {over.dailyDraw, menuTab, [&] { player.scene().menu->openDraw(); }},
        {over.recruitScreen, workersTab, [&] { player.scene().management->recruitScreen->open(5); }}};
    // Table 5 is emptied before the loop, so that the recruit screen has a place to fill.
    player.game().factory[1].workerStats[5] = {};
    for (const auto& [screen, tab, open] : screens) {
        player.scene().floor->tabSwitch->selectTab(tab);
        open();
        player.wait(1000);
        player.tap(player.scene().statusBar->billPlusButton);
        player.wait(1000);
        ASSERT_TRUE(over.popUpBillShop->visible);
        // The first press takes away the bill shop alone, and at once. The second reaches the
        // screen below, which gets a second to close.
        player.handset->back();
        EXPECT_FALSE(over.popUpBillShop->visible);
        EXPECT_TRUE(screen->visible);
        player.handset->back();
        player.wait(1000);
        EXPECT_FALSE(screen->visible);
    }
}

TEST(Link, LetsTheBigBossTellOfTheEvent) {
    // With one factory and no trophy the link tells nothing; a second factory brings needsTrophy,
    // a trophy brings startsSoon. Once the event is active there is no news.
    struct {
        int trophies, factories;
        EventState state;
        LinkNews news;
    } const cases[] = {{0, 1, EventState::waiting, LinkNews::none},
                       {0, 2, EventState::waiting, LinkNews::needsTrophy},
                       {1, 1, EventState::waiting, LinkNews::startsSoon},
                       {1, 1, EventState::active, LinkNews::none}};
    Player player;
    player.game().eulaShown = true;
    player.wait(playableAfter);
    for (const auto& [trophies, factories, state, news] : cases) {
        player.game().achievementProgress[Task::trophies] = trophies;
        openFactories(player.game(), factories);
        player.game().eventData.eventState = state;
        LinkNews told = LinkNews::none;
        // Listens for this round alone: boss goes before the variable it writes to.
        const auto boss = player.scene().eventLinkFollowed.listen([&](LinkNews of) { told = of; });
        player.handset->open("brontell://other");
        // A link to something else must leave the news untouched, so what is told next comes from
        // the event's link.
        EXPECT_EQ(told, LinkNews::none);
        player.handset->open("brontell://event");
        EXPECT_EQ(told, news) << trophies << factories << static_cast<int>(state);
    }
}

TEST(Link, WaitsWithItsNewsUntilThePlayerIsBack) {
    Player player("apple");
    player.game().eulaShown = true;
    player.wait(playableAfter);
    openFactories(player.game(), 2);
    player.handset->suspend();
    // The link arrives between suspend and resume, when no frame is drawn, and has to be kept
    // until he is back.
    player.handset->open("brontell://event");
    player.clock.advance(5000);
    player.handset->resume();
    player.wait(3000);
    EXPECT_TRUE(player.scene().events->guide->shown());
}

TEST(Link, WaitsBehindTheTitlePicture) {
    Player player;
    player.wait(playableAfter);
    // Opened before closing, so that the second factory is in the saved game when the link comes.
    openFactories(player.game(), 2);
    player.close();
    player.start();
    player.wait(100);
    player.handset->open(eventLink);
    player.wait(3000);
    EXPECT_TRUE(player.scene().events->guide->shown());
}

TEST(Start, AsksNothingBehindTheTitlePicture) {
    Player player;
    // The key is pressed every 100 milliseconds until the picture is gone. The press after the
    // loop shows that the same key does ask once the game is there.
    while (player.scene().overlays.loadingScreen->visible) {
        player.handset->back();
        EXPECT_FALSE(player.scene().overlays.quitDialog->visible);
        player.wait(100);
    }
    player.handset->back();
    EXPECT_TRUE(player.scene().overlays.quitDialog->visible);
}

TEST(Start, AsksApplePlayersOnceWhetherTheyMayBeFollowed) {
    Player player("apple");
    // Forgotten before the first wait, so that the question comes up during the start.
    player.handset->phone.permissions.decided.clear();
    player.wait(playableAfter);
    device::LocalAlerts& alerts = player.handset->phone.alerts;
    ASSERT_TRUE(alerts.open());
    alerts.answer(2);
    player.wait(100);
    EXPECT_FALSE(alerts.open());
    // The second answer is the refusal; it must be remembered, and no further question may follow
    // it.
    EXPECT_EQ(player.handset->phone.permissions.state(device::Permission::tracking), device::Permitted::no);
}

TEST_F(LifecycleTest, ANewDayBringsBackWhatWasUsed) {
    player.game().eulaShown = true;
    player.wait(playableAfter);
    player.game().shopVideoAdsLeft = player.game().dailyDucksLeft = 0;
    // No month has a 32nd, so the stored day differs from today whatever the clock says.
    player.game().shopVideoAdDay = player.game().dailyDucksDay = "32";
    player.away(10);
    EXPECT_GT(player.game().shopVideoAdsLeft, 0);
    EXPECT_EQ(player.game().dailyDucksLeft, 1);
}

}  // namespace
