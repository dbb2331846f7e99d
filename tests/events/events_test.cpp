// From the announcement of an event to its reward, with a server that may fail at every step.
#include "events/events.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <functional>

#include "cloud/cloud.h"
#include "collection/collection.h"
#include "events/event_guide.h"
#include "floor/boss.h"
#include "floor/employee_board.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/levels.h"
#include "floor/power_ups.h"
#include "floor/worker.h"
#include "game/boosts.h"
#include "game/calendar.h"
#include "game/economy.h"
#include "game/offers.h"
#include "game/offline.h"
#include "game/saver.h"
#include "game/standing.h"
#include "gym/gym.h"
#include "management/management.h"
#include "management/recruit_screen.h"
#include "management/worker_card.h"
#include "menu/event_button.h"
#include "menu/quit_dialog.h"
#include "menu/settings.h"
#include "player.h"
#include "rewards/flying_reward.h"
#include "rewards/gift_dialog.h"
#include "rewards/rich_player.h"
#include "scene/game_ads.h"
#include "scene/network_time.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"
#include "store/offers.h"
#include "store/store.h"

namespace {

// In milliseconds, as wait takes them. The two constants below are in seconds, as away takes them,
// while the clock's advance wants milliseconds again; hence the factors of 1000 further down.
constexpr int playableAfter = 9000;
constexpr Seconds hour = 3600;
constexpr Seconds week = 7 * 86400;

// The game is started twice for each test: the first start provides a game whose fields can be
// set, and the second one begins with them. Afterwards the event is known but hasn't been entered.
class EventsTest : public testing::Test {
  protected:
    explicit EventsTest(const std::string& profile = "android") : player(profile, Player::online) {
        player.wait(playableAfter);
        game().achievementProgress[Task::trophies] = 1;
        game().eventData.lastCollectedEventId = 1;  // no beginner any more
        game().lastBankCollectDay = dayOfYear(static_cast<Seconds>(player.clock.today()));
        restart();
    }
    // Closes the game in the regular way, so that what was set in it before is there after the new
    // start.
    void restart() {
        player.close();
        player.start();
        player.wait(playableAfter);
    }
    // These ask the player anew at every call and keep no reference, so they can be used on both
    // sides of a restart.
    Game& game() { return player.game(); }
    EventData& event() { return player.game().eventData; }
    Events& events() { return *player.scene().events; }
    Factory& factory() { return game().factory[eventFactoryNumber]; }
    const Overlays& over() { return player.scene().overlays; }

    /** As if the player had tapped the menu's button. */
    void press() {
        // Calls the handler directly, so the menu needn't be open. tapEventButton goes through a
        // real touch and needs the menu's tab in front.
        events().eventButtonPressed();
        player.wait(1000);  // until it has dropped in
    }
    /** A tap on the event's dialog, in the units in which it is drawn. */
    void tapDialog(const Ref<Object>& dialog, double x, double y) {
        const Layout& l = player.scene().layout;
        // The event's dialog counts its height from 32 units below its own position, the others
        // from the position itself. So 280 on it is touched at 312 * scalerY, while 250 on the
        // earnings is touched at 250 * scalerY.
        const double middle = dialog.shared() == over().eventDialog.shared() ? 32 : 0;
        player.tap(dialog->x + x * l.scaler, dialog->y + (y + middle) * l.scalerY);
        player.wait(200);
    }
    void hire() {
        // Fills every table, table 5 with type 105 for example, and resets whatever else was noted
        // of its worker. The change of factory afterwards makes the floor take them over, even if
        // the player is already there.
        for (int table = 1; table <= tablesPerFactory; ++table)
            factory().workerStats[table] = {.workerType = 100 + table};
        player.scene().floor->factorySwitch->changeFactory(eventFactoryNumber);
    }
    /** So many seconds are left of it. */
    void hurry(Seconds left = 4) {
        // The server's time is the phone's clock plus the offset, which must be known here. The
        // duration is set so that the event ends "left" seconds from now: if it began 1000 seconds
        // ago and 4 are left, it becomes 1004. The countdown has to be reset to notice it.
        const Seconds now = static_cast<Seconds>(player.clock.today()) + *game().networkTimeOffset;
        event().localEventDuration = event().remoteEventDuration = now + left - event().localEventStartTime;
        player.scene().counter(Countdown::event).resetTimer();
    }
    /** What will lie on its tables then, if nobody takes anything away. */
    double madeIn(Seconds time) {
        // Calculates on a copy, so the game itself isn't changed, and puts the player of that copy
        // into the first factory. Somebody must have been hired before, or the result is 0 and the
        // check below fails.
        Game later = game();
        later.currentFactory = 1;
        const double made =
            getFactoryStatistics(later, eventFactoryNumber, player.scene().now() + time).money;
        EXPECT_GT(made, 0);
        return made;
    }
    void tapTab(std::size_t tab) {
        player.tap(player.scene().tabs->tabs[tab]);
        player.wait(700);
    }
    void network(bool on) {
        // What the phone says of its network and whether requests get through are two separate
        // things. This switches both; some tests take away only the second, so that the game must
        // find out by itself.
        device::LocalDevice& phone = player.handset->phone;
        phone.reachability.pretend = on;
        phone.http.internet = on ? std::make_unique<device::Internet>() : nullptr;
    }
    /** Somebody calls; there is no network afterwards, and the game gives up. */
    void comeBackWithoutNetwork() {
        network(false);
        player.away(5);
        // Sixteen seconds are longer than the game goes on trying to connect, so afterwards the
        // player is back in the factories.
        player.wait(16'000);
    }
    void tapEventButton() {
        player.tap(player.scene().menu->eventButton->group);
        player.wait(1200);
    }

    Player player;
};

TEST_F(EventsTest, IsLeftForTheFactoriesAfterALongAbsence) {
    openFactories(game(), 2);
    press();
    ASSERT_EQ(game().currentFactory, eventFactoryNumber);
    ASSERT_TRUE(over().eventDialog->visible);
    // The two absences are separate: after 100 seconds the player is still in the event, after 300
    // he is taken home and shown what his factories have earned.
    player.away(100);
    EXPECT_TRUE(over().eventDialog->visible);
    player.away(300);
    EXPECT_EQ(game().currentFactory, 1);
    EXPECT_FALSE(over().eventDialog->visible);
    EXPECT_TRUE(over().collectDialog->visible);
}

/** Then the settings close by themselves, and before what lies over them. */
TEST_F(EventsTest, LeavesTheMenuToWhoWasLongAwayFromItsSettings) {
    press();
    events().closeEventDialog();
    tapTab(menuTab);
    Menu& menu = *player.scene().menu;
    player.tap(menu.cabinet->keys[Cabinet::settings]);
    player.wait(500);
    player.tap(menu.settings->cloudButton);
    player.wait(500);
    ASSERT_TRUE(over().cloudDialog->visible);
    EXPECT_FALSE(over().menu->visible);
    player.away(1000);
    player.putAside();
    player.wait(100);
    // The tab and its overlay are checked apart, because the tab can be selected while its overlay
    // is hidden, as it just was beneath the dialog.
    EXPECT_EQ(game().selectedTab, menuTab);
    EXPECT_TRUE(over().menu->visible);
}

TEST_F(EventsTest, ShowsItsButtonOnItsOwnFloorAlone) {
    press();
    events().closeEventDialog();
    const auto& button = player.scene().menu->eventButton->group;
    EXPECT_TRUE(button->shown());
    // Nothing touches the menu between the two checks, so the change of floor alone has to hide
    // the button.
    player.scene().floor->factorySwitch->enterFactory(1);  // as after a game from the cloud
    EXPECT_FALSE(button->shown());
}

TEST_F(EventsTest, OpensAndShutsItsDialogWithOneButton) {
    press();
    ASSERT_TRUE(over().eventDialog->visible);
    // press() has left the dialog open, so the first tap has to shut it. The rest of the interface
    // is active exactly while the dialog is closed.
    for (const bool open : {false, true, false}) {
        tapEventButton();
        EXPECT_EQ(over().eventDialog->visible, open);
        EXPECT_EQ(game().uiActive, !open);
    }
    EXPECT_EQ(game().currentFactory, eventFactoryNumber);
}

TEST_F(EventsTest, HasSaidItsNewsWhenThePlayerComesBack) {
    events().guide->remove();
    events().guide->showWaiting();
    player.away(20);
    // The message is still there 0.8 seconds after the return and gone after 1.2, so the absence
    // neither swallows it nor leaves it standing.
    player.wait(800);
    EXPECT_TRUE(events().guide->shown());
    player.wait(400);
    EXPECT_FALSE(events().guide->shown());
}

TEST_F(EventsTest, IsPlayedLeftAndCollectedByTouchesAlone) {
    // The fixture has made the player an experienced one. Both numbers are taken back before the
    // restart, because the guide shows itself as the game starts.
    event().lastCollectedEventId = event().lastNotifiedEvent = 0;  // somebody's first one
    restart();
    const int id = player.events->current();
    ASSERT_EQ(event().eventState, EventState::active);
    ASSERT_TRUE(events().guide->shown());
    tapTab(4);
    tapEventButton();
    ASSERT_EQ(game().currentFactory, eventFactoryNumber);
    EXPECT_FALSE(events().guide->shown());
    // The event's number chooses one of ten presets by its last digit: 2809 would give 9.
    EXPECT_EQ(event().presetNumber, id % 10);
    ASSERT_TRUE(over().eventDialog->visible);
    tapDialog(over().eventDialog, 0, 280);  // Start
    EXPECT_FALSE(over().eventDialog->visible);

    tapTab(2);
    player.tap(player.scene().management->cards[5]->hireButton);
    player.wait(800);
    player.tap(player.scene().management->recruitScreen->hireButton);
    player.wait(2000);
    ASSERT_TRUE(employed(factory().workerStats[5]));
    tapTab(1);
    // The taps on the floor get work done, and the touch on the boss then collects it into money2,
    // the event's own coins.
    for (int taps = 0; taps < 100; ++taps) player.tap(player.width() / 2, player.height() * 0.75);
    player.tap(player.scene().floor->boss->group);
    player.wait(1000);
    EXPECT_GT(game().money2, 0);

    tapEventButton();
    tapDialog(over().eventDialog, 140, 248);  // My factories
    EXPECT_EQ(game().currentFactory, 1);
    // Ten minutes pass while the player is in the first factory, so the event has earnings to show
    // when he comes back to it.
    player.away(600);
    tapTab(4);
    tapEventButton();
    ASSERT_TRUE(over().eventEarnings->visible);
    const double before = game().money2;
    tapDialog(over().eventEarnings, 0, 250);
    EXPECT_FALSE(over().eventEarnings->visible);
    EXPECT_GT(game().money2, before);

    // The level is what decides the reward; it is set by hand, and 41 is worth two boxes and three
    // bills below.
    factory().factoryLevel = 41;  // after some days
    tapEventButton();
    tapDialog(over().eventDialog, 140, 248);
    player.away(static_cast<std::int64_t>(week));
    player.wait(5000);
    ASSERT_EQ(event().eventState, EventState::completed);
    EXPECT_EQ(game().currentFactory, 1);
    // What else a week has brought lies over the tabs first.
    for (int tries = 0; tries < 5 && game().selectedTab != 4; ++tries) {
        tapTab(4);
        // The back key closes one thing at a time, and is pressed only if the tap didn't get
        // through to the menu.
        if (game().selectedTab != 4) player.handset->back();
        player.wait(1500);
    }
    tapEventButton();
    ASSERT_TRUE(over().eventDialog->visible);
    int boxes = 0;
    const auto heard = events().giftBoxesEarned.listen([&boxes](int count) { boxes += count; });
    const double bills = game().bills;
    tapDialog(over().eventDialog, 0, 220);  // Collect
    EXPECT_EQ(boxes, 2);
    EXPECT_EQ(game().bills, bills + 3);
    EXPECT_EQ(game().currentFactory, 1);
    // Collecting also clears the event's factory for the next event, which starts again at level
    // 1.
    EXPECT_EQ(factory().factoryLevel, 1);

    player.wait(5000);
    // A week has passed on the server too, so its next event has the following number, and it
    // arrives without a restart.
    EXPECT_EQ(event().localEventId, id + 1);
    EXPECT_EQ(event().eventState, EventState::active);
}

TEST_F(EventsTest, EndsOnScreenAndWaitsUntilItsRewardIsTaken) {
    press();
    hire();
    factory().factoryLevel = 21;
    events().closeEventDialog();
    // Gives the employees a minute of work, so that something lies on the tables for the boss to
    // take.
    player.wait(60'000);
    player.away(static_cast<std::int64_t>(week));
    player.wait(2000);
    ASSERT_TRUE(over().eventDialog->visible);
    EXPECT_TRUE(eventOver(game()));
    EXPECT_GT(game().money2, 0);  // the boss took what lay on the tables
    for (const WorkerStats& worker : factory().workerStats) EXPECT_EQ(worker.readyCount, 0);
    EXPECT_FALSE(player.scene().floor->workers[1]->slot().isSleeping);
    // A further press must not close the result, although the same button closes the dialog while
    // the event is running.
    press();
    EXPECT_TRUE(over().eventDialog->visible);
    tapDialog(over().eventDialog, 270, -290);  // where the cross would be
    EXPECT_TRUE(over().eventDialog->visible);

    // A restart pays nothing by itself: the level that decides the reward is still there, and the
    // event isn't marked as collected.
    restart();
    EXPECT_EQ(factory().factoryLevel, 21);
    EXPECT_EQ(event().lastCollectedEventId, 1);
}

TEST_F(EventsTest, IsLeftWithItsRewardAlsoByWhoWasChoosingAnEmployee) {
    game().bills = 10;
    press();
    hire();
    factory().factoryLevel = 21;
    events().closeEventDialog();
    EmployeeBoard& board = *player.scene().floor->employeeBoard;
    board.showDialog();
    player.wait(1000);
    // Paying starts the choice of an employee on the floor. The event then ends while that choice
    // is open, and collecting has to end the mode too, or it would go on in the first factory.
    board.payBill();
    player.wait(1000);
    ASSERT_TRUE(game().selectionMode);
    player.away(static_cast<std::int64_t>(week));
    player.wait(2000);
    tapDialog(over().eventDialog, 0, 220);  // Collect
    EXPECT_EQ(game().currentFactory, 1);
    EXPECT_FALSE(game().selectionMode);
}

TEST_F(EventsTest, IsThereWithAllItsFilesOrNotAtAll) {
    const std::string id = "/" + std::to_string(player.events->current()) + "/";
    constexpr char cutPicture[] =
        "\x89PNG\r\n\x1a\n\0\0\0\rIHDR\0\0\3\xe8\0\0\2\xbc\b\6\0\0\0\x7c\xcb\x95\xb1\0\0\0\6bKGD";
    // The array contains zeros, so the body is given with its length; taken as a plain string it
    // would end at the first of them.
    const EventServer::Trouble troubles[] = {
        {.status = 500}, {.status = 404}, {.body = "<html>Sign in to the hotel</html>"},
        {.cut = true},   {.body = ""},    {.body = {cutPicture, sizeof cutPicture - 1}}};
    for (const char* file : {"index.json", "100x100.png", "128x128.png"})
        for (const auto& trouble : troubles) {
            // Without the files and the number of the event, the next start has to fetch
            // everything again. That makes each of the 18 rounds, three files with six troubles,
            // independent of the one before.
            std::filesystem::remove_all(player.folder.path / "EventData");
            event().localEventId = 0;
            player.events->troubles(id + file, trouble);
            restart();
            EXPECT_FALSE(event().eventDataAvailable) << file << ' ' << trouble.status << trouble.body;
            // A file that failed must not lie under its final name, where a later start could take
            // it for a good one.
            EXPECT_FALSE(std::filesystem::exists(player.folder.path / ("EventData" + id + file)));
            press();
            EXPECT_EQ(game().currentFactory, 1);
            player.events->isWell();
            events().initEvent();
            // Half a second is enough because initEvent was called; the next test leaves the new
            // attempt to the game itself.
            player.wait(500);
            EXPECT_EQ(event().eventState, EventState::active)
                << file << ' ' << trouble.status << trouble.body;
        }
}

TEST_F(EventsTest, IsAskedForAgainWhenOneAnswerFailed) {
    const std::string id = "/" + std::to_string(player.events->current()) + "/";
    // One path for each step: the announcement, the definition it leads to, and a picture. The
    // state must remain unknown in between, and nobody calls initEvent after the trouble, so the
    // game has to try again within ten seconds.
    for (const std::string& path : {std::string("/index.json"), id + "index.json", id + "100x100.png"}) {
        std::filesystem::remove_all(player.folder.path / "EventData");
        event().localEventId = 0;
        player.events->troubles(path, {.status = 500});
        restart();
        EXPECT_EQ(event().eventState, EventState::unknown) << path;
        player.events->isWell();
        player.wait(10'000);
        EXPECT_EQ(event().eventState, EventState::active) << path;
    }
}

TEST_F(EventsTest, IsThereSoonAfterALongTroubleIsOver) {
    std::filesystem::remove_all(player.folder.path / "EventData");
    event().localEventId = 0;
    player.events->troubles("/" + std::to_string(player.events->current()) + "/index.json", {.status = 500});
    restart();
    // After eleven minutes of failures the pause between two attempts may have grown, but the two
    // minutes that follow have to contain one.
    player.wait(11 * 60'000);
    player.events->isWell();
    player.wait(2 * 60'000);
    EXPECT_EQ(event().eventState, EventState::active);
}

TEST_F(EventsTest, IsAskedForEveryHourWhileAPictureIsDamaged) {
    std::filesystem::remove_all(player.folder.path / "EventData");
    event().localEventId = 0;
    // An empty body arrives as a proper answer, so this is a damaged file rather than a failed
    // request, and it is asked for far less often.
    player.events->troubles("/" + std::to_string(player.events->current()) + "/100x100.png", {.body = ""});
    restart();
    for (int times = 0; times < 20; ++times) {  // as often as in a month
        events().initEvent();
        player.wait(100);
    }
    // Called for its effect: it takes away the requests noted so far, so that the check after 50
    // minutes sees just those made in between.
    player.events->asked();
    player.wait(50 * 60'000);
    EXPECT_TRUE(player.events->asked().empty());
    player.events->isWell();
    // With these ten minutes a full hour has passed since the last attempt, and the next one is
    // due.
    player.wait(10 * 60'000);
    EXPECT_EQ(event().eventState, EventState::active);
}

TEST_F(EventsTest, KeepsWhoeverHasHisNetworkBackSoon) {
    press();
    network(false);
    // The absence is long, but the network returns two seconds after the player does, well before
    // the game gives up. So he must stay in the event and not be sent to the factories.
    player.away(700);
    player.wait(2000);
    EXPECT_TRUE(events().guide->shown());
    network(true);
    player.wait(2500);
    EXPECT_FALSE(events().guide->shown());
    EXPECT_EQ(game().currentFactory, eventFactoryNumber);
}

TEST_F(EventsTest, LooksForTheNetworkWhenItsButtonIsTapped) {
    press();
    hire();
    factory().totalMoneyEarned = 100;
    comeBackWithoutNetwork();
    ASSERT_EQ(game().currentFactory, 1);
    player.wait(3000);
    tapTab(menuTab);
    // Requests get through again, but the phone still reports no network. So the game isn't told,
    // and the taps themselves have to make it try.
    player.handset->phone.http.internet = std::make_unique<device::Internet>();  // just after it was tried
    tapEventButton();
    tapEventButton();
    EXPECT_EQ(game().currentFactory, eventFactoryNumber);
}

TEST_F(EventsTest, IsFetchedAnewForAnotherGame) {
    // The path is put together before forget() is called, while the number of the event is
    // certainly still there.
    const auto file = player.folder.path / "EventData" / std::to_string(event().localEventId) / "100x100.png";
    ASSERT_TRUE(std::filesystem::exists(file));
    events().forget();
    EXPECT_FALSE(std::filesystem::exists(file));
    events().initEvent();
    player.wait(3000);
    EXPECT_TRUE(std::filesystem::exists(file));
    EXPECT_EQ(event().eventState, EventState::active);
}

TEST_F(EventsTest, StaysWithWhoPlaysItEvenWhenItsServerForgetsIt) {
    const int id = player.events->current();
    press();
    events().backToFactories();
    // One file of a running event is lost and the server no longer has it. The game must keep the
    // event's number and must not take the event for completed, since that would end it for
    // somebody who still plays it.
    std::filesystem::remove(player.folder.path / "EventData" / std::to_string(id) / "128x128.png");
    player.events->troubles("/" + std::to_string(id) + "/128x128.png", {.status = 404});
    restart();
    EXPECT_EQ(event().localEventId, id);
    EXPECT_NE(event().eventState, EventState::completed);
    player.events->isWell();
    restart();
    EXPECT_EQ(event().eventState, EventState::active);
}

TEST_F(EventsTest, PaysTwiceWhatWasDoubledWhateverComesBetween) {
    press();
    hire();
    events().closeEventDialog();
    player.wait(60'000);
    game().bills = 1;
    events().showProfitsUI(true);
    player.wait(1000);
    // The key that doubles the earnings for a bill. The single bill is spent, so if the second tap
    // below were taken for another purchase, it would have to open the shop for bills; that it
    // stays closed shows that nothing is bought twice.
    tapDialog(over().eventEarnings, 116, 66);
    EXPECT_EQ(game().bills, 0);
    ASSERT_TRUE(event().doubledProfits);
    tapDialog(over().eventEarnings, 116, 66);
    EXPECT_FALSE(over().popUpBillShop->visible);

    player.close();  // killed before anything was collected
    player.start();
    player.wait(playableAfter);
    EXPECT_TRUE(event().doubledProfits);
}

TEST_F(EventsTest, WakesEverybodyWhoseWorkIsPaidTwice) {
    press();
    hire();
    events().closeEventDialog();
    player.away(3600);
    player.wait(1000);
    ASSERT_TRUE(over().eventEarnings->visible);
    ASSERT_TRUE(factory().workerStats[9].isSleeping);
    // Set directly instead of bought, because this is about what collecting does, not about
    // paying.
    event().doubledProfits = true;
    tapDialog(over().eventEarnings, 0, 250);
    // Half a minute after the collection everybody must be awake and have made something new. A
    // worker who slept on would show an empty table.
    player.wait(30'000);
    for (const WorkerStats& worker : factory().workerStats) {
        EXPECT_FALSE(worker.isSleeping);
        EXPECT_GT(worker.readyCount, 0);
    }
}

TEST_F(EventsTest, PaysTwiceAlsoForAVideoWhoseEndIsInDoubt) {
    press();
    hire();
    events().closeEventDialog();
    player.wait(60'000);
    player.handset->phone.ads.impatient = true;  // closed early
    events().showProfitsUI(true);
    player.wait(1000);
    // The number of videos for the day falls as soon as one is started, not when its reward comes.
    const int left = game().eventAdsLeftToday;
    tapDialog(over().eventEarnings, -116, 66);
    ASSERT_EQ(game().eventAdsLeftToday, left - 1);
    player.wait(4000);
    EXPECT_FALSE(player.scene().gameAds->fullScreenBlackRect);
    EXPECT_FALSE(event().doubledProfits);
    player.wait(7000);  // the game stood still for the video
    EXPECT_TRUE(event().doubledProfits);
}

TEST_F(EventsTest, LetsNobodyInBeforeTheServerHasToldTheTime) {
    const auto known = game().networkTimeOffset;
    // An empty value means that the time isn't known. Zero wouldn't do, because it is an offset
    // like any other and says that the phone's clock is right.
    game().networkTimeOffset.reset();  // there is a network, and it was just asked
    press();
    EXPECT_EQ(game().currentFactory, 1);
    game().networkTimeOffset = known;
    press();
    EXPECT_EQ(game().currentFactory, eventFactoryNumber);
}

TEST_F(EventsTest, LetsGoWhoHasNothingToCollect) {
    // Nobody is hired here, so there are no earnings. The cross then closes the dialog, and since
    // nothing was collected the doubling stays for later.
    press();
    events().closeEventDialog();
    event().doubledProfits = true;
    events().showProfitsUI(true);
    player.wait(1000);
    ASSERT_TRUE(over().eventEarnings->visible);
    tapDialog(over().eventEarnings, 270, -310);
    EXPECT_FALSE(over().eventEarnings->visible);
    EXPECT_TRUE(event().doubledProfits);
}

TEST_F(EventsTest, TakesABeginnerByTheHandUnlessThereIsNoWayIn) {
    event().lastCollectedEventId = 0;
    event().lastNotifiedEvent = 0;
    events().guide->remove();
    events().guide->showEventAvailable();
    player.wait(1000);
    // For a beginner a tap beside the button doesn't dismiss the guide. Once the time is forgotten
    // he couldn't enter the event, and the same tap has to release him, or he would be stuck.
    player.tap(500, 400);
    EXPECT_TRUE(events().guide->shown());
    player.scene().networkTime->forget();
    player.tap(500, 400);
    EXPECT_FALSE(events().guide->shown());
}

TEST_F(EventsTest, KeepsItsNewsUntilAQuestionIsAnswered) {
    player.putAside();
    events().guide->remove();
    event().lastNotifiedEvent = 0;
    // The same key opens the question and takes it back further down. In between the guide has to
    // hold its news back without losing it.
    player.handset->back();  // does the player want to leave?
    ASSERT_TRUE(player.scene().menu->quitDialog->shown());
    events().guide->showEventAvailable();
    player.wait(2000);
    EXPECT_FALSE(events().guide->shown());
    player.handset->back();
    player.wait(2000);
    EXPECT_TRUE(events().guide->shown());
}

TEST_F(EventsTest, HasNoNewsOfWhatIsOver) {
    player.putAside();
    events().guide->remove();
    event().lastNotifiedEvent = 0;
    player.handset->back();  // does the player want to leave?
    events().guide->showEventAvailable();
    hurry();
    player.wait(8000);
    // The event was never entered, so its end leaves it unknown and not completed, as it is after
    // a visit. The news that was held back during the question then has nothing to announce and
    // must be dropped.
    ASSERT_EQ(event().eventState, EventState::unknown);
    player.handset->back();
    player.wait(3000);
    EXPECT_FALSE(events().guide->shown());
}

TEST_F(EventsTest, DoesntInviteWhileAPowerUpHidesTheWay) {
    event().lastNotifiedEvent = 0;
    events().guide->remove();
    // The guide is asked for while the power-up runs: after 5 seconds it is still held back, and
    // it appears by itself within the 20 that follow.
    player.scene().floor->powerUps->startPowerUp(PowerUp::speed);
    events().guide->showEventAvailable();
    player.wait(5000);
    EXPECT_FALSE(events().guide->shown());
    player.wait(20'000);
    EXPECT_TRUE(events().guide->shown());
    tapTab(4);
    EXPECT_TRUE(player.scene().menu->eventButton->group->visible);
}

/** Without the server nobody knows how long he was away. It counts all the same, as soon as he does. */
TEST_F(EventsTest, PaysForAnAbsenceWhenItsLengthIsKnown) {
    for (const bool twice : {false, true}) {
        SCOPED_TRACE(twice ? "put away again while it connects" : "given up");
        press();
        factory().factoryLevel = 15;
        hire();
        events().closeEventDialog();
        player.wait(1000);
        auto internet = std::exchange(player.handset->phone.http.internet, nullptr);
        player.away(3600);
        // A second, short absence before the game has connected. The five seconds must not take
        // the place of the hour that is still unpaid.
        if (twice) player.away(5);
        player.wait(16'000);
        ASSERT_EQ(game().currentFactory, 1);
        player.handset->phone.http.internet = std::move(internet);
        events().initEvent();
        player.wait(1000);
        // The work must have been counted while the player is in the first factory, without his
        // entering the event again.
        EXPECT_GT(getFactoryStatistics(game(), 6, player.scene().now()).products, 20);
    }
}

/** In the evening the server was asked for the time; its answer was heard in the morning. */
TEST_F(EventsTest, PaysForTheNightAlsoToWhoHasJustGlancedAtIt) {
    press();
    factory().factoryLevel = 200;  // so that no table is full in the morning
    hire();
    events().closeEventDialog();
    player.wait(1000);
    // The ten hours are those of the two absences below, one and nine. The three seconds of
    // waiting after them are 3 in 36,000, well within the tolerance of a thousandth.
    const double made = madeIn(10 * hour);
    player.handset->phone.http.pages[player.events->address() + "/index.json"] = {
        .body = R"({"event": )" + std::to_string(event().localEventId) + "}"};
    player.handset->suspend();
    player.clock.advance(1000 * static_cast<std::int64_t>(hour));
    // There is no wait between this return and the next absence, so an answer to what the game
    // asks now can't be heard until the nine hours are over.
    player.handset->resume();
    player.away(9 * static_cast<std::int64_t>(hour));
    player.wait(3000);
    EXPECT_NEAR(getFactoryStatistics(game(), eventFactoryNumber, player.scene().now()).money, made,
                made / 1000);
}

/** Such a phone knows what time it was while it had a network. */
class EventOnApple : public EventsTest {
  protected:
    EventOnApple() : EventsTest("apple") {}
};

TEST_F(EventOnApple, PaysForSomeMinutesWithoutANetwork) {
    press();
    hire();
    events().closeEventDialog();
    player.wait(1000);
    // Calculated for the 500 seconds of the absence alone. Work goes on during the waits around
    // it, so the result may be higher but not lower.
    const double made = madeIn(500);
    network(false);
    player.wait(1000);
    player.away(500);
    player.wait(16'000);
    ASSERT_EQ(game().currentFactory, 1);
    network(true);
    player.wait(12'000);
    EXPECT_GE(getFactoryStatistics(game(), eventFactoryNumber, player.scene().now()).money, made);
}

TEST_F(EventsTest, IsLeftWithoutANetworkAlsoByWhoWasBuyingTimeForAnEmployee) {
    press();
    hire();
    events().closeEventDialog();
    player.scene().floor->employeeBoard->showDialog();
    player.wait(1000);
    comeBackWithoutNetwork();
    EXPECT_EQ(game().currentFactory, 1);
    // The employee board was open when the player was sent home. The first factory must be at work
    // all the same.
    EXPECT_TRUE(game().currentFactoryWorkStarted);
}

/** Nothing flies while the boss rages anywhere, and neither of them is for sale while it runs. */
/** Counted from now. */
TEST_F(EventsTest, IsLeftWithoutANetworkAndRemindsOfTheFactoriesAnew) {
    game().notificationPermitState = 1;
    player.handset->phone.permissions.decided[device::Permission::reminders] = device::Permitted::yes;
    press();
    events().closeEventDialog();
    auto& reminders = player.handset->phone.reminders.scheduled;
    // Emptied after entering, so that whatever is found at the end was scheduled by leaving the
    // event.
    reminders.clear();
    comeBackWithoutNetwork();
    ASSERT_EQ(game().currentFactory, 1);
    EXPECT_GT(reminders.size(), 0);
}

/** He takes it along, and it works for the factory that he is in then. */
TEST_F(EventsTest, IsLeftWithAnOpenPresentThatTellsWhatItDoesAtHome) {
    press();
    events().closeEventDialog();
    game().factory[1].factoryLevel = 40;
    Rewards& rewards = *player.scene().rewards;
    rewards.flyingReward->gift = PowerUp::profit;
    rewards.flyingReward->presentCaught(Flyer::giftBox);
    player.wait(5000);
    comeBackWithoutNetwork();
    ASSERT_EQ(game().currentFactory, 1);
    ASSERT_TRUE(rewards.giftDialog);
    // The promise is read after the change of factory and before the gift is started, then
    // compared with the boost that is in force at home afterwards. A text left over from the event
    // would differ if the boosts do.
    const std::string promised = rewards.giftDialog->strength->letters();
    player.tap(rewards.giftDialog->startButton);
    player.wait(500);
    EXPECT_EQ(promised, stage::numberText(boostHere(game(), Boost::coins)) + " X");
}

TEST_F(EventsTest, LeavesNoMachineRunningWhenItIsLeftWithoutANetwork) {
    for (const PowerUp machine : {PowerUp::rage, PowerUp::motivator}) {
        press();
        hire();
        events().closeEventDialog();
        // Starts the machine as a gift in the event. The player is then sent home while it runs,
        // so its end has to be handled without its factory on the screen.
        player.scene().rewards->finishGift(machine, {.doubler = 3, .free = true});
        comeBackWithoutNetwork();
        ASSERT_EQ(game().currentFactory, 1);
        player.wait(300'000);
        EXPECT_TRUE(player.scene().rewards->flyingReward->appear({.flyer = Flyer::bill, .force = true}));
        EXPECT_FALSE(runsAnywhere(game(), machine, player.scene().now()));
        // The second machine is to meet a freshly started game, not what the first has left.
        restart();
    }
}

TEST_F(EventsTest, ShowsItsResultUntilThePlayerHasClosedIt) {
    press();
    hire();
    factory().factoryLevel = 21;
    events().closeEventDialog();
    hurry();
    player.wait(6000);
    // One short absence and one that would take the player home from a running event. The result
    // must survive both, since it waits for him to collect.
    for (const int seconds : {5, 700}) {
        ASSERT_TRUE(over().eventDialog->visible);
        player.away(seconds);
        player.wait(1000);
        EXPECT_TRUE(over().eventDialog->visible) << seconds;
    }
}

TEST_F(EventsTest, ShowsItsEarningsOverThePeopleAlsoWhenSomebodyHasJustBeenHired) {
    press();
    hire();
    // Table 5 is emptied again, and the factory is entered anew so that the floor and the cards
    // know of it.
    factory().workerStats[5] = {};
    player.scene().floor->factorySwitch->changeFactory(eventFactoryNumber);
    events().closeEventDialog();
    game().money2 = 1e9;
    tapTab(workersTab);
    player.tap(player.scene().management->cards[5]->hireButton);
    player.wait(1500);
    player.tap(player.scene().management->recruitScreen->hireButton);
    // Just half a second, so that the absence begins while the animation of the hiring is still
    // running. The earnings must be usable afterwards, as the tap on them shows.
    player.wait(500);
    ASSERT_TRUE(game().recruitAnimActive);
    player.away(700);
    player.wait(3000);
    ASSERT_TRUE(over().eventEarnings->visible);
    tapDialog(over().eventEarnings, 0, 250);  // Collect
    EXPECT_FALSE(over().eventEarnings->visible);
}

/** Whatever he looks at when it begins. */
TEST_F(EventsTest, AsksForANewerGameUntilThePlayerHasSeenIt) {
    for (const int tab : {floorTab, workersTab}) {
        player.putAside();
        tapTab(static_cast<std::size_t>(tab));
        events().guide->remove();
        const Seconds now = static_cast<Seconds>(player.clock.today()) + *game().networkTimeOffset;
        event().eventState = EventState::waiting;
        event().requiredEventVersion = 2;
        // The start is put four seconds ahead in the server's time and the countdown is reset, so
        // the event begins by itself while the player looks at the chosen tab.
        event().localEventStartTime = event().remoteEventStartTime = now + 4;
        player.scene().counter(Countdown::event).resetTimer();
        player.wait(9000);
        ASSERT_EQ(event().eventState, EventState::activeNotSupported);
        EXPECT_TRUE(events().guide->shown()) << tab;
    }
}

/** Its factory has a boss of its own. */
TEST_F(EventsTest, LeavesTheTimeOfAnOfferBeforeItsStar) {
    game().factory[1].factoryLevel = 6;
    *game().startTime -= 17 * 3600;
    // The level of 6 and the start moved back by 17 hours bring the offer up; the assertion in the
    // loop fails if they no longer do.
    player.scene().store->offers->checkOfferAvailability();
    player.wait(6000);
    player.putAside();
    events().guide->remove();
    // Checked once as the scene was built and once after a visit to the event, since going there
    // and back changes the boss and could change the order in which things are drawn.
    for (const bool visited : {false, true}) {
        if (visited) {
            press();
            events().backToFactories();
        }
        tapTab(shopTab);
        const Boss& boss = *player.scene().floor->boss;
        const Ref<Group>& time = player.scene().counter(Countdown::specialOffer).group;
        ASSERT_TRUE(boss.iapOfferItem->visible && time->visible);
        EXPECT_TRUE(time->isBefore(boss.iapOfferItem)) << visited;
    }
}

TEST_F(EventsTest, GivesUpConnectingOnlyWhileThePlayerWaits) {
    press();
    events().closeEventDialog();
    // In the first half the player waits in the event for a connection and is taken home when it
    // isn't made.
    event().eventConnectingState = true;
    events().connect();
    player.wait(16'000);
    EXPECT_EQ(game().currentFactory, 1);

    player.scene().floor->factorySwitch->changeFactory(1);
    events().guide->showConnecting();
    openFactories(game(), 2);
    // In the second half he has gone on to another factory in the meantime. When the attempt runs
    // out, it must not drag him from there to the first one.
    player.scene().floor->factorySwitch->changeFactory(2);
    player.wait(16'000);
    EXPECT_EQ(game().currentFactory, 2);
}

TEST_F(EventsTest, EndsWhileSomebodyIsAboutToBeHired) {
    press();
    events().closeEventDialog();
    tapTab(2);
    player.tap(player.scene().management->cards[5]->hireButton);
    player.wait(800);
    ASSERT_TRUE(over().recruitScreen->visible);
    const double now = static_cast<double>(player.clock.today()) + *game().networkTimeOffset;
    // Ends the event at this very second, and checkEventState is called directly, so the result
    // doesn't depend on how far the hiring screen has got.
    event().localEventDuration = event().remoteEventDuration = now - event().localEventStartTime;
    events().checkEventState();
    player.wait(1000);
    EXPECT_TRUE(over().eventDialog->visible);
    EXPECT_FALSE(over().recruitScreen->visible);
    EXPECT_FALSE(game().uiActive);
    events().closeEventDialog();
    // The hiring screen and the result both switch the interface off. Once the result is closed it
    // must be on again, although the first screen was never closed by the player.
    EXPECT_TRUE(game().uiActive);
}

TEST_F(EventsTest, EndsOverAPhotographAndLeadsFromItsRewardToTheMenu) {
    press();
    events().closeEventDialog();
    factory().factoryLevel = 21;
    game().medalAvailable = true;
    player.scene().cloud->takePhoto();
    player.wait(1000);
    ASSERT_TRUE(over().shareDialog->visible);
    // The sign at the shop's tab is visible because of the medal and has to vanish when the result
    // covers the screen.
    const auto& forSale = player.scene().tabs->shopNotification->sprite;
    ASSERT_TRUE(forSale->visible);
    hurry();
    player.wait(6000);
    ASSERT_TRUE(over().eventDialog->visible);
    EXPECT_FALSE(forSale->visible);
    // The reward leads to the collection, and closing that leads to the menu, though the player
    // was taking a photograph when the event ended.
    events().finishEvent();
    player.wait(3000);
    ASSERT_TRUE(over().collection->visible);
    player.scene().collection->close();
    EXPECT_TRUE(over().menu->visible);
}

/** The account, an offer and a question: whichever was open at its end. */
TEST_F(EventsTest, UnpacksItsPresentWhereNothingElseIsOpen) {
    press();
    events().closeEventDialog();
    factory().factoryLevel = 21;
    game().iapData.currentOfferType = billOffer;
    // The offer needs a type and an end in the future before the boss can show it. The three
    // screens are then opened without any wait, so that they are all open at once.
    game().specialOfferEndTime = player.scene().now() + hour;
    player.scene().cloud->openDialog();
    player.scene().floor->boss->offerWanted();
    player.scene().floor->levels->ratingWanted();
    player.wait(1000);
    ASSERT_TRUE(over().cloudDialog->visible && over().specialOffer->visible && over().rateDialog->visible);
    hurry();
    player.wait(6000);
    tapDialog(over().eventDialog, 0, 220);  // Collect
    player.wait(1000);
    EXPECT_TRUE(over().collection->visible);
    // The list names what is left out of the question. The collection is open, as just checked,
    // and the answer still has to be false.
    EXPECT_FALSE(over().open({&Overlays::collection}));
}

TEST_F(EventsTest, LeavesTheMenusBadgeWhereItWas) {
    player.putAside();
    event().lastNotifiedEvent = 0;
    game().achievementProgress[Task::ducks] = 5;
    events().guide->showEventAvailable();
    player.wait(1000);
    ASSERT_TRUE(events().guide->shown());
    // This player has collected an event before, so a tap anywhere closes the guide, unlike for a
    // beginner. The badge of the menu's tab must be visible after it.
    player.tap(500, 400);
    ASSERT_FALSE(events().guide->shown());
    EXPECT_TRUE(player.scene().tabs->menuNotification->sprite->visible);
}

TEST_F(EventsTest, TellsItsEndToWhoComesBackToIt) {
    press();
    hire();
    factory().factoryLevel = 21;
    events().closeEventDialog();
    player.wait(30'000);
    player.putAside();
    tapTab(shopTab);
    player.scene().floor->gymDoor->enterGym();
    player.wait(2000);
    ASSERT_TRUE(inGym(game()));
    hurry();
    player.wait(6000);
    // In the gym the result is held back; it is shown, and the tables are counted, when the player
    // returns to the event's floor.
    EXPECT_FALSE(over().eventDialog->visible);
    player.scene().floor->gymDoor->returnFromGym();
    player.wait(1000);
    EXPECT_TRUE(over().eventDialog->visible);
    EXPECT_GT(game().money2, 0);

    events().backToFactories();
    EXPECT_FALSE(over().eventDialog->visible);
    // Going home and coming back shows the same result again. The coins must stay the same,
    // because the tables were emptied the first time.
    const double money = game().money2;
    press();
    EXPECT_TRUE(over().eventDialog->visible);
    EXPECT_TRUE(eventOver(game()));
    EXPECT_EQ(game().money2, money);
}

/** Phones end what isn't on the screen. */
TEST_F(EventsTest, CountsAllThatWasMadeAlsoWhenTheGameWasClosedAtItsEnd) {
    press();
    hire();
    events().closeEventDialog();
    hurry(hour);
    const double made = madeIn(hour);
    player.close();
    // Two hours pass while the event has one left, so the second hour must not count. The amount
    // is compared exactly.
    player.clock.advance(2'000 * static_cast<std::int64_t>(hour));
    player.start();
    player.wait(playableAfter);
    ASSERT_EQ(event().eventState, EventState::completed);
    // The second visit shows that the tables aren't counted once more when the result is opened
    // again.
    for (int visits = 0; visits < 2; ++visits) {
        press();
        ASSERT_TRUE(over().eventDialog->visible);
        EXPECT_EQ(game().money2, made);
        events().backToFactories();
    }
}

TEST_F(EventsTest, TheBackKeyClosesWhatWasEarnedBeforeTheTasksBeneath) {
    press();
    hire();
    events().closeEventDialog();
    tapTab(menuTab);
    player.tap(player.scene().menu->cabinet->keys[Cabinet::tasks]);
    player.wait(500);
    // Long enough for the earnings to be shown on return, over the tasks that were already open.
    // The back key has to take the uppermost of the two.
    player.away(700);
    player.wait(1000);
    ASSERT_TRUE(over().tasks->visible && over().eventEarnings->visible);
    player.handset->back();
    EXPECT_TRUE(over().tasks->visible);
    EXPECT_FALSE(over().eventEarnings->visible);
}

/** Who closed a screen on his way back looked at the event's time before the server was asked for it. */
TEST_F(EventsTest, IsntEndedByAPhonesClockThatRunsAhead) {
    // The server gets a clock of its own that stands still. From here on, the player's clock moves
    // the phone's time alone, and the event must go by the server's.
    stage::HandClock world(player.clock.today());
    player.events = std::make_unique<EventServer>(ASSETS "/events", world);
    restart();
    press();
    events().backToFactories();
    const std::function<void()> screens[] = {[this] { player.scene().menu->openDraw(); },
                                             [this] {
                                                 tapTab(shopTab);
                                                 player.scene().floor->gymDoor->enterGym();
                                                 player.wait(2000);
                                                 player.scene().gym->menuWanted(true);
                                             }};
    for (const auto& open : screens) {
        player.putAside();
        tapTab(menuTab);
        open();
        player.wait(1000);
        // By the phone's clock the event would be over by more than a day, since it lasts a week
        // in all. The server still has it running.
        player.away(static_cast<std::int64_t>(week) + 86400);
        player.wait(3000);
        EXPECT_EQ(event().eventState, EventState::active);
    }

    // The network sets it, in whatever part of a second, and during a video.
    player.putAside();
    tapTab(menuTab);
    // Moves the clock without putting the game away, so no return from an absence makes the game
    // ask for the time.
    const auto leap = [this] {
        player.clock.set(player.clock.today() + 2 * static_cast<std::int64_t>(week));
    };
    // Each round waits 1.1 seconds, so the leaps fall at 0, 100, 200 and up to 900 milliseconds of
    // a second. An end that is noticed just at the turn of a second would show in one of them.
    for (int part = 0; part < 10; ++part) {
        leap();
        player.wait(1100);
        ASSERT_EQ(event().eventState, EventState::active) << part;
    }
    player.scene().gameAds->showVideoAd({.videoAdType = "powerup", .reward = [] {}});
    player.wait(1000);
    ASSERT_TRUE(player.handset->phone.ads.showing());
    leap();
    player.wait(60'000);
    EXPECT_EQ(event().eventState, EventState::active);
}

TEST_F(EventsTest, IsFollowedByTheNextOneAlsoWhenThereWasNoNetworkAtItsEnd) {
    // With a visit there is a result to collect, without one there isn't, so finishEvent is called
    // in the first case only.
    for (const bool entered : {true, false}) {
        SCOPED_TRACE(entered);
        if (entered) press();
        events().closeEventDialog();
        hurry();
        // The event has four seconds left. The network goes after two, so its end falls into the
        // time without one.
        player.wait(2000);
        auto internet = std::exchange(player.handset->phone.http.internet, nullptr);
        player.wait(4000);
        if (entered) events().finishEvent();
        player.wait(4000);
        player.clock.advance(1000 * static_cast<std::int64_t>(week));
        player.handset->phone.http.internet = std::move(internet);
        // The game is told of the network at once instead of finding it at its next attempt, so
        // two seconds suffice for the next event to arrive.
        player.scene().networkTime->networkIs(true);
        player.wait(2000);
        EXPECT_EQ(event().localEventId, player.events->current());
        EXPECT_EQ(event().eventState, EventState::active);
    }
}

/** It may be there before the last one has been cleared away. */
TEST_F(EventsTest, BringsItsOwnPicturesAlsoToWhoEntersItAtOnce) {
    press();
    hurry();
    player.wait(6000);
    ASSERT_TRUE(eventOver(game()));
    player.clock.advance(1000 * static_cast<std::int64_t>(week));
    player.wait(20);
    bool dressed = false;
    // Tells whether the new event's pictures were put on. The number of the factory alone wouldn't
    // show it, because both events use the same one.
    const auto heard = events().dressed.listen([&dressed] { dressed = true; });
    events().finishEvent();
    // Called directly after finishEvent, with no wait in between, so the files of the next event
    // may come while those of the last are still being removed.
    events().initEvent();
    player.wait(1000);
    events().guide->remove();
    press();
    EXPECT_EQ(game().currentFactory, eventFactoryNumber);
    EXPECT_TRUE(dressed);
}

/** Who plays it has its files; what the server says of it needs no room. */
TEST_F(EventsTest, GoesOnForWhoseDiskHasBecomeFull) {
    press();
    events().backToFactories();
    const auto news = player.folder.path / "EventData" / "index.json";
    std::filesystem::remove(news);
    std::filesystem::create_directory(news);  // so that nothing can be written there
    restart();
    EXPECT_EQ(event().eventState, EventState::active);
}

/** A phone may die while they arrive. */
TEST_F(EventsTest, LeavesNothingOfItsFilesBehindEvenIfOneCameOnlyInPart) {
    const auto folder = player.folder.path / "EventData";
    const auto last = folder / std::to_string(player.events->current() - 1);
    std::filesystem::remove_all(folder);
    // This is the folder of the event before the current one. The game's state doesn't name it, so
    // the game has to find it on the disk to remove it.
    std::filesystem::create_directories(last);
    for (const char* file : {"index.json", "100x100.png.1.part"}) std::ofstream(last / file) << "{";
    restart();
    EXPECT_EQ(event().eventState, EventState::active);
    EXPECT_FALSE(std::filesystem::exists(last));
}

/** Its save is written at once, since a level is reached. */
TEST_F(EventsTest, PaysTwiceOnlyOnceEvenIfThePhoneDiesThen) {
    press();
    hire();
    events().closeEventDialog();
    player.wait(60'000);
    events().showProfitsUI();
    player.wait(1000);
    event().doubledProfits = true;
    // One coin is missing for the next level, so the collection is certain to reach it and with it
    // the save that is written at once.
    factory().totalMoneyEarned = factory().levelMoneyRequirement[2] - 1;
    // The state on the disk now says that the earnings are doubled and not yet paid. If the later
    // save didn't replace both facts together, the next start would pay again.
    player.scene().saver->saveNow();
    const Layout& l = player.scene().layout;
    const Ref<Object> dialog = over().eventEarnings;
    // Tapped directly, because tapDialog would let 200 milliseconds pass. The loop below goes on
    // in steps of 20, so the phone dies right after the dialog has closed.
    player.tap(dialog->x, dialog->y + 250 * l.scalerY);
    while (over().eventEarnings->visible) player.wait(20);
    ASSERT_GT(factory().factoryLevel, 1);
    const double paid = game().money2;
    player.scene().saver->problem();
    // The handset is destroyed instead of closed, so the game isn't given the usual occasion to
    // save.
    player.handset.reset();
    player.start();
    player.wait(playableAfter);
    EXPECT_EQ(game().money2, paid);
    EXPECT_FALSE(event().doubledProfits);
}

/** Some phones tell very late that a video was watched. */
TEST_F(EventsTest, CallsNobodyIntoTheNextOneForAVideoOfTheLast) {
    press();
    hire();
    events().closeEventDialog();
    player.wait(60'000);
    auto fake = std::make_unique<FakeAds>();
    // The reference is taken before the pointer is handed over. It stays valid, because the object
    // itself doesn't move, and the scene owns it from then on.
    const auto& wishes = fake->wishes;
    const auto ads = std::exchange(player.scene().gameAds, std::move(fake));
    events().showProfitsUI();
    player.wait(1000);
    tapDialog(over().eventEarnings, -116, 66);
    ASSERT_EQ(wishes.size(), 1U);
    // The video is first reported as cancelled; its reward is reported below, when the next event
    // is already running. It belongs to the last event and must not lead the player into this one.
    wishes[0].cancel();
    hurry();
    player.wait(6000);
    player.clock.advance(1000 * static_cast<std::int64_t>(week));
    events().finishEvent();
    player.wait(6000);
    ASSERT_EQ(event().eventState, EventState::active);
    wishes[0].reward();
    EXPECT_EQ(game().currentFactory, 1);
}

TEST_F(EventsTest, KeepsTheCoinsOfABagForWhoIsCalledAwayAsHeCatchesIt) {
    openFactories(game(), 2);
    press();
    hire();
    events().closeEventDialog();
    player.putAside();
    FlyingReward& flyer = *player.scene().rewards->flyingReward;
    ASSERT_TRUE(flyer.appear({.flyer = Flyer::cashBag, .force = true}));
    player.wait(500);
    const double coins = game().money, eventCoins = game().money2;
    player.tap(flyer.group);
    // Called away directly after the tap, with no time for the coins to arrive. The absence is
    // long enough to take the player home.
    player.away(200);
    player.wait(3000);
    ASSERT_EQ(game().currentFactory, 1);
    // The bag was caught in the event, so its coins belong to money2, even though the player is in
    // the first factory by the time they are counted.
    EXPECT_EQ(game().money, coins);
    EXPECT_GT(game().money2, eventCoins);
}

// What a player may be doing in the event's factory when its time is up
struct Deed {
    // Becomes part of the test's name, so it may contain only letters, digits and underscores.
    const char* name;
    // A plain function pointer, so the lambdas below can't capture anything and reach the game
    // through the player they are given. For the same reason turnTo takes its tab as a template
    // argument.
    void (*begin)(Player&);
};

template <int tab>
void turnTo(Player& player) {
    player.tap(player.scene().tabs->tabs[tab]);
    player.wait(700);
}

const Deed deeds[]{
    {"Nothing", [](Player&) {}},
    {"Workers", turnTo<workersTab>},
    {"Shop", turnTo<shopTab>},
    {"Menu", turnTo<menuTab>},
    {"Hiring",
     [](Player& player) {
         turnTo<workersTab>(player);
         player.tap(player.scene().management->cards[5]->hireButton);
     }},
    {"Settings",
     [](Player& player) {
         turnTo<menuTab>(player);
         player.scene().menu->openSettings();
     }},
    {"Tasks",
     [](Player& player) {
         turnTo<menuTab>(player);
         player.scene().menu->tasksWanted();
     }},
    {"Collection",
     [](Player& player) {
         turnTo<menuTab>(player);
         player.scene().menu->collectionWanted();
     }},
    {"DailyDraw",
     [](Player& player) {
         turnTo<menuTab>(player);
         player.scene().menu->openDraw();
     }},
    {"Leaving", [](Player& player) { player.handset->back(); }},
    {"EventDialog", [](Player& player) { player.scene().events->showEventDialog(); }},
    {"Earnings", [](Player& player) { player.scene().events->showProfitsUI(true); }},
    {"BillShop", [](Player& player) { player.scene().statusBar->billShopWanted(); }},
    {"EmployeeDialog", [](Player& player) { player.scene().floor->employeeBoard->showDialog(); }},
    {"Choosing",
     [](Player& player) {
         // Exactly the bill that the board will ask for, so the choice of an employee is open and
         // nothing of the bill is left over.
         player.game().bills = 1;
         player.scene().floor->employeeBoard->showDialog();
         player.wait(500);
         player.scene().floor->employeeBoard->payBill();
     }},
    {"Speed", [](Player& player) { player.scene().floor->powerUps->startPowerUp(PowerUp::speed); }},
    {"Rage", [](Player& player) { player.scene().floor->powerUps->startPowerUp(PowerUp::rage); }},
    {"Motivator", [](Player& player) { player.scene().floor->powerUps->startPowerUp(PowerUp::motivator); }},
    {"Away",
     [](Player& player) {
         player.handset->suspend();
         // A minute passes while the game is put away, so the event's last four seconds run out
         // unseen.
         player.clock.advance(60000);
         player.handset->resume();
     }},
};

class EventEnds : public EventsTest, public testing::WithParamInterface<Deed> {};

TEST_P(EventEnds, AndPaysOnce) {
    press();
    hire();
    factory().factoryLevel = 41;
    events().closeEventDialog();
    player.putAside();
    hurry();
    // The time is already running. The deeds wait for no more than 700 milliseconds, so apart from
    // Away, which skips over the end, they are under way when the event ends four seconds later.
    GetParam().begin(player);
    player.wait(9000);
    ASSERT_EQ(event().eventState, EventState::completed);
    EXPECT_TRUE(over().eventDialog->shown());
    EXPECT_FALSE(game().uiActive);
    const double bills = game().bills;
    tapDialog(over().eventDialog, 0, 220);  // Collect
    EXPECT_EQ(game().bills, bills + 3);
    EXPECT_EQ(game().currentFactory, 1);
    EXPECT_FALSE(over().eventDialog->visible);
    player.wait(3000);
    // The reward is saved with the state that says it was taken; the same three bills, and no
    // fourth, must be there after a restart.
    restart();
    EXPECT_EQ(game().bills, bills + 3);
    EXPECT_NE(event().eventState, EventState::completed);
}

INSTANTIATE_TEST_SUITE_P(While, EventEnds, testing::ValuesIn(deeds),
                         [](const auto& of) { return of.param.name; });

/** The tables are full, and everybody sleeps: what lies there is worth the same until the end. */
class PaidTwice : public EventsTest {
  protected:
    PaidTwice() {
        press();
        hire();
        events().closeEventDialog();
        // An hour fills the tables and puts everybody to sleep, so the sum noted below no longer
        // grows and the tests can compare with it exactly.
        player.away(3600);
        player.wait(1000);
        onTables_ = getFactoryStatistics(game(), eventFactoryNumber, player.scene().now()).money;
    }
    // The earnings must be open. An ASSERT that fails in such a helper leaves just the helper, and
    // the test itself goes on.
    void payBill() {
        game().bills = 1;
        tapDialog(over().eventEarnings, 116, 66);
        ASSERT_EQ(game().bills, 0);
    }
    void end() {
        hurry();
        player.wait(6000);
        ASSERT_EQ(event().eventState, EventState::completed);
    }
    void expectTwice() {
        if (game().currentFactory != eventFactoryNumber) press();
        ASSERT_TRUE(over().eventDialog->visible);
        // Without this an empty factory would pass, since 0 is twice 0. The exact comparison below
        // also relies on nothing having been collected before.
        EXPECT_GT(onTables_, 0);
        EXPECT_EQ(game().money2, 2 * onTables_);
    }

  private:
    double onTables_ = 0;
};

TEST_F(PaidTwice, WhenTheEventEndsBeforeItIsCollected) {
    payBill();
    end();
    expectTwice();
}

TEST_F(PaidTwice, WhenTheEventEndsWhileThePlayerIsAway) {
    payBill();
    player.away(static_cast<std::int64_t>(week));
    player.wait(2000);
    expectTwice();
}

TEST_F(PaidTwice, WhenTheEventEndsWhileThePlayerIsAtHome) {
    payBill();
    events().backToFactories();
    end();
    expectTwice();
    restart();
    expectTwice();  // and no more than that
}

TEST_F(PaidTwice, WhenTheEventEndsWhileThePlayerIsInTheGym) {
    payBill();
    // Closes the earnings without collecting them, so the doubling stays paid while the player
    // goes to the gym.
    events().removeProfitsUI();
    tapTab(shopTab);
    player.scene().floor->gymDoor->enterGym();
    player.wait(2000);
    ASSERT_TRUE(inGym(game()));
    end();
    player.scene().floor->gymDoor->returnFromGym();
    player.wait(1000);
    expectTwice();
}

TEST_F(PaidTwice, WhenTheEventEndsWhileTheGameIsClosed) {
    payBill();
    player.scene().saver->problem();
    // The doubling has to be on the disk already, because the handset is destroyed and not closed.
    player.handset.reset();  // without a warning
    player.clock.advance(static_cast<std::int64_t>(week) * 1000);
    player.start();
    player.wait(playableAfter);
    ASSERT_EQ(event().eventState, EventState::completed);
    expectTwice();
}

/** Phones put a game away for a video, and give it back before they tell of its end. */
TEST_F(PaidTwice, WhenTheEventEndsDuringTheVideoForIt) {
    player.wait(15'000);  // until there is one
    tapDialog(over().eventEarnings, -116, 66);
    player.wait(1000);
    ASSERT_TRUE(player.handset->phone.ads.showing());
    // The event is given its last four seconds while the video is showing, and the 30 seconds away
    // take it past its end. So it is over before the reward is told.
    hurry();
    player.away(30);
    player.wait(5000);
    expectTwice();
}

TEST_F(PaidTwice, AfterTheFactoriesHaveToldTheirsToWhoWasCalledAwayFromTheVideo) {
    openFactories(game(), 2);
    player.wait(15'000);
    tapDialog(over().eventEarnings, -116, 66);
    player.wait(1000);
    player.away(130);
    player.wait(5000);
    // The doubling has been noted although the earnings of the factories are on the screen. Those
    // of the event must wait their turn and appear when the others are closed.
    ASSERT_TRUE(event().doubledProfits && over().collectDialog->visible);
    EXPECT_FALSE(over().eventEarnings->visible);
    player.scene().rewards->closeEarnings();
    player.wait(1000);
    EXPECT_TRUE(over().eventEarnings->shown());
}

/** It takes what lies on the tables when it ends. */
TEST_F(PaidTwice, WhenAPowerUpEndsBeforeItIsCollected) {
    events().removeProfitsUI();
    PowerUps& powerUps = *player.scene().floor->powerUps;
    powerUps.startPowerUp(PowerUp::speed);
    player.wait(5000);
    events().showProfitsUI();  // as for who comes back meanwhile
    player.wait(1000);
    payBill();
    // Only the difference is compared, so coins that were collected earlier don't disturb it.
    const double before = game().money2;
    const double made = getFactoryStatistics(game(), eventFactoryNumber, player.scene().now()).money;
    // Ending the power-up collects the tables, and that uses up the doubling: the coins are paid
    // twice, and the mark is cleared so that the next collection pays once.
    powerUps.endPowerUp(PowerUp::speed);
    EXPECT_GT(made, 0);
    EXPECT_EQ(game().money2 - before, 2 * made);
    EXPECT_FALSE(event().doubledProfits);
}

TEST_F(EventsTest, PaysTheEmployeeOfTheDayUntilItsEndWhereverThePlayerIs) {
    press();
    hire();
    events().closeEventDialog();
    // His hour is longer than the 200 seconds that the event has left, so the event's end is what
    // stops his work.
    game().earnedEotdTime = hour;
    player.scene().floor->employeeBoard->enableSelectedEotdWorker(5);
    events().backToFactories();
    hurry(200);
    // Calculated after he was chosen, so that what he earns is in it.
    const double made = madeIn(200);
    // One second beyond the end. The amount must be exact, so nothing may be added for that
    // second.
    player.wait(201'000);
    ASSERT_EQ(event().eventState, EventState::completed);
    EXPECT_EQ(getFactoryStatistics(game(), eventFactoryNumber, player.scene().now()).money, made);
}

constexpr std::int64_t night = 10 * 3600;

/** His eight hours are over in the morning. He is paid for them wherever the player spent the night, whatever
    became of the game, and however late the server tells the time. */
class EmployeesNight : public EventsTest, public testing::WithParamInterface<std::tuple<Deed, Seconds>> {};

TEST_P(EmployeesNight, IsPaidTenfold) {
    const auto& [spend, eventLeft] = GetParam();
    press();
    factory().factoryLevel = 200;  // so that no table is full in the morning
    hire();
    events().closeEventDialog();
    game().earnedEotdTime = 8 * hour;
    player.scene().floor->employeeBoard->enableSelectedEotdWorker(5);
    player.wait(1000);
    hurry(eventLeft);
    // Work counts until the night or the event is over, whichever comes first: ten hours if the
    // event has a week left, seven if it has seven, and then his eight hours are cut short too.
    const double made = madeIn(std::min<Seconds>(eventLeft, night));
    spend.begin(player);
    player.wait(playableAfter);
    EXPECT_EQ(game().eotdEndTime, 0);
    EXPECT_EQ(game().activeEOTDFactory, 0);
    EXPECT_FALSE(factory().workerStats[5].eotdEnded) << "nobody pays him before the player looks";
    // For who slept at home or closed the game; entering a second time from within isn't needed.
    if (!inEvent(game())) press();
    ASSERT_TRUE(inEvent(game()));
    const double tables = getFactoryStatistics(game(), eventFactoryNumber, player.scene().now()).money;
    // If the event is over, the boss has moved everything into money2; otherwise it still lies on
    // the tables. One percent is allowed because the game runs on for some seconds after the
    // night.
    EXPECT_NEAR(eventOver(game()) ? game().money2 : tables, made, made / 100);
}

void sleepOffline(Player& player) {
    // Taken away before the night, so the game learns the time neither in the evening nor in the
    // morning. The 20 seconds outlast its attempts to connect, and only then does the network
    // return.
    auto internet = std::exchange(player.handset->phone.http.internet, nullptr);
    player.away(night);
    player.wait(20'000);
    player.handset->phone.http.internet = std::move(internet);
    player.wait(10'000);
}

const Deed nights[]{{"InTheEvent", [](Player& player) { player.away(night); }},
                    {"InTheEventAndOfflineInTheMorning", sleepOffline},
                    {"AtHome",
                     [](Player& player) {
                         player.scene().events->backToFactories();
                         player.away(night);
                     }},
                    {"AtHomeAndOfflineInTheMorning",
                     [](Player& player) {
                         player.scene().events->backToFactories();
                         sleepOffline(player);
                     }},
                    {"WithTheGameClosed",
                     [](Player& player) {
                         player.close();
                         player.clock.advance(1000 * night);
                         player.start();
                     }},
                    {"WithTheGameClosedTwiceAndOfflineBetween", [](Player& player) {
                         player.close();
                         player.clock.advance(1000 * night);
                         player.start();
                         // The network goes directly after the start, before any time has passed
                         // for an answer. The second start must then still find the night unpaid.
                         player.handset->phone.http.internet.reset();
                         player.wait(playableAfter);
                         player.close();
                         player.start();
                     }}};

INSTANTIATE_TEST_SUITE_P(Spent, EmployeesNight,
                         testing::Combine(testing::ValuesIn(nights), testing::Values(week, 7 * hour)),
                         [](const auto& of) {
                             // The nights are combined with both values of the time left, so the
                             // shorter one gets an ending of its own; otherwise two tests would
                             // have the same name.
                             const bool last = std::get<1>(of.param) < week;
                             return std::get<0>(of.param).name + std::string(last ? "AndEventsLast" : "");
                         });

/** Coming back closes some screens, and who closes them looks at the event's time. */
class EventEndsUnseen : public EventsTest, public testing::WithParamInterface<Deed> {};

TEST_P(EventEndsUnseen, AndCountsAllThatWasMade) {
    openFactories(game(), 2);
    press();
    hire();
    events().closeEventDialog();
    player.putAside();
    GetParam().begin(player);
    player.wait(1000);
    // Set after the deed, because that takes time itself and the hour has to be a full one when it
    // is compared.
    hurry(hour);
    const double made = madeIn(hour);
    // The event ends in the middle of the absence. What was made in the first hour must be counted
    // to the coin, even if a screen that closes on return looks at the time first.
    player.away(2 * static_cast<std::int64_t>(hour));
    player.wait(3000);
    ASSERT_EQ(event().eventState, EventState::completed);
    EXPECT_EQ(game().money2, made);
}

INSTANTIATE_TEST_SUITE_P(Behind, EventEndsUnseen,
                         testing::ValuesIn(std::initializer_list<Deed>{
                             {"Nothing", [](Player&) {}},
                             {"Settings", [](Player& player) { player.scene().menu->openSettings(); }},
                             {"DailyDraw", [](Player& player) { player.scene().menu->openDraw(); }}}),
                         [](const auto& of) { return of.param.name; });

/** The words on a key, wherever they stand. */
Ref<Object> wordsIn(const Ref<Object>& thing, const std::string& words) {
    // The words must match entirely. A text that differs gives an empty reference, and the search
    // goes on with its neighbours.
    if (const auto text = std::dynamic_pointer_cast<stage::Text>(thing.shared()))
        return text->letters() == words ? thing : Ref<Object>();
    const auto group = std::dynamic_pointer_cast<Group>(thing.shared());
    Ref<Object> found;
    // Goes down depth first through children numbered from 1 and stops at the first match. A thing
    // that is neither text nor group has no children here and gives an empty reference.
    for (int i = 1; group && !found && i <= group->count(); ++i) found = wordsIn(group->child(i), words);
    return found;
}

TEST(EventUpdate, LeadsToTheStoreThatTheGameCameFrom) {
    for (const auto& [profile, page] :
         {std::pair{"android", "market://details?id=com.quorvane.brontell"},
          std::pair{"apple", "itms-apps://apps.apple.com/app/id1478203695"}, std::pair{"amazon", ""}}) {
        SCOPED_TRACE(profile);
        Player player(profile);
        player.handset->phone.links.apps = {"market://", "itms-apps://"};
        player.wait(playableAfter);
        player.putAside();
        EventData& event = player.game().eventData;
        event.localEventId = 5;
        // One more than this game supports, whatever that number is, so the test needn't change
        // when it grows.
        event.requiredEventVersion = event.supportedEventVersion + 1;
        event.eventState = EventState::activeNotSupported;
        player.scene().events->guide->showUpdateApp();
        player.wait(1000);
        // The key is looked for by the word that the game's own texts have for it, beginning at
        // the guide's parent so that things beside the guide are searched as well.
        const auto key =
            wordsIn(player.scene().overlays.eventGuide->parent(), player.scene().texts["update"].letters);
        ASSERT_TRUE(key);
        player.tap(key);
        player.wait(500);
        const auto& opened = player.handset->phone.links.opened;
        const device::Alert* question = player.handset->phone.alerts.open();
        EXPECT_EQ(opened.empty() ? "" : opened.back(), page);
        // Where no page is expected, the player is asked a question instead. If no question is
        // open the pointer is null and the left side is false, which is right for the other two
        // profiles.
        EXPECT_EQ(question && question->title == "Rate this game", player.game().amazonBuild);
    }
}

}  // namespace
