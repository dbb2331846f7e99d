// A day of training as players live it: by touches, while the phone is put away, runs out of power or is set
// to another time. Whoever ran has his bonus, and has it once.
#include <algorithm>
#include <fstream>

#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/pointing_hand.h"
#include "floor/reminders.h"
#include "floor/tutorials.h"
#include "game/countdowns.h"
#include "game/goods.h"
#include "game/job_offer.h"
#include "game/new_game.h"
#include "game/orders.h"
#include "game/record.h"
#include "game/saver.h"
#include "game/standing.h"
#include "game/tasks.h"
#include "game/training.h"
#include "game/work.h"
#include "gym/drink_machine.h"
#include "gym/gym.h"
#include "gym/gym_guide.h"
#include "gym/gym_shop.h"
#include "gym/gym_tabs.h"
#include "gym/hall.h"
#include "gym/shoe_key.h"
#include "gym/training_dialog.h"
#include "gym/treadmill.h"
#include "gym/treadmill_keys.h"
#include "gym/visit.h"
#include "gym/worker_picker.h"
#include "line.h"
#include "menu/cabinet.h"
#include "office/office.h"
#include "office/tasks.h"
#include "player.h"
#include "rewards/confetti_rain.h"
#include "scene/bill_tv.h"
#include "scene/doubler.h"
#include "scene/game_ads.h"
#include "scene/network_time.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"
#include "scene/time_counter.h"
#include "shop/gym_sign.h"
#include "shop/shop.h"
#include "store/cash_desk.h"
#include "store/store.h"

namespace {

// wait() counts milliseconds and away() counts seconds, so away(day - 600) followed by
// wait(600'000) makes exactly one day.
constexpr int loaded = 8000;
constexpr int opened = 1500;
constexpr std::int64_t day = 86400;
constexpr int runner = 5;
constexpr int middle = 5;
// Each speed is worth 10 and so is each drink: 3 x 10 + 5 x 10 = 80. A drink also brings the speed
// to 3, so a training at speed 1 with a single drink ends at 40, not at 20.
constexpr double fullBonus = 80;  // three speeds and five drinks

/** Players set the clock of their phone, never that of the server. */
class WorldClock : public stage::Clock {
  public:
    // Keeps a reference only, so the phone's clock has to outlive this one.
    explicit WorldClock(const stage::Clock& phone) : phone_(phone) {}
    std::int64_t now() const override { return phone_.now(); }
    // A positive ahead means that the phone is slow, a negative one that it is fast. When the
    // phone moves on by as much as ahead is lowered, the time of the world stands still.
    std::int64_t today() const override { return phone_.today() + ahead; }
    std::int64_t ahead = 0;

  private:
    const stage::Clock& phone_;
};

/** Two factories were built after the first; somebody works at each table. */
std::string secondRound(Seconds now) {
    Game game = newGame();
    game.eulaShown = true;
    game.firstTimeStart = false;
    game.bills = 30;
    game.achievementProgress[Task::trophies] = 1;
    openFactories(game, 3);
    int type = 0;
    for (int number = 1; number <= factoriesOpen(game); ++number) {
        Factory& factory = game.factory[number];
        factory.factoryLevel = 5;
        factory.suspendTime = now;
        for (WorkerStats& slot : factory.workerStats) {
            // The types are numbered on from factory to factory, so nobody sits at two tables. In
            // the first factory table 5 gets type 5, the one called runner here.
            slot = {.workerType = ++type, .level = 3};
            game.workersDiscovered[type] = true;
        }
    }
    return writeRecord(game, now);
}

class TrainingDay : public testing::Test {
  protected:
    TrainingDay() {
        // The player comes with the game already running. It has to be gone before the record is
        // written, so that open() starts from this record and nothing of the earlier game is mixed
        // in.
        player.handset.reset();
        player.events = std::make_unique<EventServer>(ASSETS "/events", world);
        player.events->troubles("/index.json", {.status = 404});  // a week without an event
        std::ofstream(player.folder / "brontell.dat") << secondRound(static_cast<Seconds>(world.today()));
        open();
    }
    // The event server was given world, and world is destroyed before player because it is
    // declared after it. The server therefore has to go first.
    ~TrainingDay() override { player.events.reset(); }

    void open() {
        player.start();
        player.wait(loaded);
    }
    Game& game() { return player.game(); }
    GymData& gym() { return game().gymData; }
    // Null outside the gym. Ask for it anew after each step that may leave the gym or restart the
    // game, instead of keeping the pointer.
    Visit* visit() { return player.scene().gym->visit; }
    // Waits until what the tap opens has settled. Tests that need a second touch in between call
    // player.tap directly.
    void tap(const Ref<Object>& object) {
        player.tap(object);
        player.wait(opened);
    }

    /** A present may fly into the finger on the way. */
    void enter() {
        // May be called at any time: when the gym is open already, it changes nothing.
        const bool wasThere = visit() != nullptr;
        for (int tries = 0; !visit() && tries < 8; ++tries) {
            player.putAside();
            tap(player.scene().tabs->tabs[3]);
            tap(player.scene().shop->gymSign->group);
        }
        // An ASSERT in a helper ends the helper, not the test that called it, so later lines of
        // the test still run after a failure here.
        ASSERT_TRUE(visit());
        if (wasThere || gym().state != GymState::idle) return;
        // A beginner with nobody on the middle treadmill is greeted by a dialog, which has to be
        // closed before he can do anything else. A training that runs or has ended is left to the
        // caller, who may want to see its dialog.
        const bool isTold = gym().firstTime && gym().selectedWorkerType[middle] == 0;
        ASSERT_EQ(visit()->dialog != nullptr, isTold);
        if (isTold) tap(visit()->dialog->mainButton);
    }
    void leave() {
        tap(visit()->tabs->tabs[Visit::menu]);
        tap(player.scene().menu->cabinet->back);
    }

    // The day

    void chooseRunner() {
        tap(visit()->tabs->tabs[Visit::runners]);
        tap(visit()->keys->keys[middle].group);
        ASSERT_TRUE(visit()->keys->picker);
        tap(visit()->keys->picker->cards->card(runner));
        tap(visit()->keys->picker->selectButton);
        // Back to the floor, because tapUpTo() and drink() touch things that stand there.
        tap(visit()->tabs->tabs[Visit::floor]);
        ASSERT_EQ(gym().selectedWorkerType[middle], runner);
    }
    void tapUpTo(int speed) {
        const auto [x, y] = visit()->treadmills[middle]->group->bounds().middle();
        // One frame down and one frame up keep the taps quick. The limit of 500 turns a speed that
        // no longer rises into a failure instead of an endless loop.
        for (int taps = 0; gymSpeed(game()) < speed && taps < 500; ++taps) {
            player.handset->touch(stage::Touch::Phase::began, 1, x, y);
            player.wait(player.frame);
            player.handset->touch(stage::Touch::Phase::ended, 1, x, y);
            player.wait(player.frame);
        }
        ASSERT_EQ(gymSpeed(game()), speed);
        ASSERT_EQ(gym().state, GymState::active);
        player.wait(opened);
    }
    void drink() {
        const double bills = game().bills;
        tap(visit()->machine->group);
        ASSERT_TRUE(visit()->machine->dialog);
        // Some pages explain the drinks before they are offered, and their button leads on to the
        // offer. When the offer comes at once there is no such button.
        if (visit()->machine->dialog->okButton) tap(visit()->machine->dialog->okButton);
        tap(visit()->machine->dialog->offer->billButton);
        ASSERT_EQ(game().bills, bills - 3);
        ASSERT_EQ(gym().numberOfDrinksActive, 5);
        // The drinks also set the treadmill to full speed, whatever was reached by tapping. This
        // is why a training can begin with drink() and without tapUpTo().
        ASSERT_EQ(gymSpeed(game()), 3);
    }
    void collect() {
        // The result must be open already: collect() doesn't call it up, so tests also learn here
        // whether it came by itself.
        ASSERT_TRUE(visit()->dialog);
        ASSERT_EQ(gym().state, GymState::completed);
        tap(visit()->dialog->mainButton);
    }

    Player player{"android", Player::online};
    WorldClock world{player.clock};
};

TEST_F(TrainingDay, BringsABonusThatIsFeltAtWork) {
    // A copy of the slot is enough, since the bonus is kept in the gym's data by worker type. The
    // same copy gives the value before and after.
    const WorkerStats atWork = game().factory[1].workerStats[runner];
    const double before = xpBonus(game(), atWork);
    enter();
    chooseRunner();
    tapUpTo(2);
    drink();
    leave();
    EXPECT_FALSE(inGym(game()));
    EXPECT_EQ(game().currentFactory, 1);
    // All but the last ten minutes pass while the phone is away. The training is still active on
    // the return and ends before the player's eyes during the wait below.
    player.away(day - 600);
    enter();
    EXPECT_EQ(gym().state, GymState::active);
    player.wait(600'000);
    collect();
    EXPECT_FALSE(visit()->dialog);
    EXPECT_EQ(gym().workerWorkoutBonus[runner], fullBonus);
    // The bonus is in percent, so 80 has to add 0.8 to the factor at work.
    EXPECT_NEAR(xpBonus(game(), atWork), before + fullBonus / 100, 1e-9);
    EXPECT_EQ(gymSpeed(game()), 0);

    // And the next one may begin.
    tapUpTo(1);
    leave();
    EXPECT_FALSE(visit());
}

// Goes down through the groups, whose children are numbered from 1, and counts boxes that are
// visible and bright green. Only the box's own visible flag is asked, so a light inside a hidden
// group would count as well.
int lightsOn(const Object& part) {
    if (const auto* light = dynamic_cast<const Box*>(&part)) return light->visible && light->tint.g > 0.5F;
    int on = 0;
    if (const auto* group = dynamic_cast<const Group*>(&part))
        for (int i = 1; i <= group->count(); ++i) on += lightsOn(*group->child(i));
    return on;
}

/** As on nearly every return. The key shows its shoe again, and the treadmills are dark, the empty one, too.
 */
TEST_F(TrainingDay, LeavesNothingBehindThoughItEndedUnseen) {
    constexpr int empty = 4;
    // The level makes the treadmill a bought one, and nobody is put on it. So it can be checked
    // that the lights of an unused one go out, too.
    gym().treadmillLevel[empty] = gym().treadmillLevel[middle];
    enter();
    chooseRunner();
    tapUpTo(2);
    leave();
    player.away(day);
    enter();
    const Ref<Object> face = visit()->shoeKey->group->child(1);
    EXPECT_EQ(dynamic_cast<const Sprite&>(*face).name(), "shoeon");
    // Two lights burn on both treadmills as long as the result waits, for the speed of 2 belongs
    // to the training and not to one runner. Collecting must put them all out.
    for (const int treadmill : {middle, empty})
        EXPECT_EQ(lightsOn(*visit()->treadmills[treadmill]->group), 2) << treadmill;
    collect();
    for (const int treadmill : {middle, empty})
        EXPECT_EQ(lightsOn(*visit()->treadmills[treadmill]->group), 0) << treadmill;
}

TEST_F(TrainingDay, LeadsOutWhoBeganItWithADrink) {
    enter();
    chooseRunner();
    drink();
    // The guide stays away right after the drink and comes with the next tap on the treadmill.
    // Once the menu's tab has been found it is not needed again, so the same tap later must not
    // bring it back.
    EXPECT_FALSE(visit()->guide->shown());
    tap(visit()->treadmills[middle]->group);
    EXPECT_TRUE(visit()->guide->shown());
    tap(visit()->tabs->tabs[Visit::menu]);
    EXPECT_FALSE(visit()->guide->shown());
    tap(visit()->tabs->tabs[Visit::floor]);
    tap(visit()->treadmills[middle]->group);
    EXPECT_FALSE(visit()->guide->shown());
}

/** He may be the only one who can still get better. */
TEST_F(TrainingDay, PointsAtAnEmptyTreadmillOnlyWhileSomebodyCanRun) {
    gym().firstTime = false;
    // Far above the 500 at which a worker can't improve any more, so there is nobody left to send
    // to the treadmill. Setting one worker back to 0 must be enough to bring the guide back.
    std::ranges::fill(gym().workerWorkoutBonus, 1e6);
    enter();
    EXPECT_FALSE(visit()->guide->shown());
    leave();
    gym().workerWorkoutBonus[runner] = 0;
    enter();
    EXPECT_TRUE(visit()->guide->shown());
}

TEST_F(TrainingDay, LastsADayThoughTheClockIsSetDuringACall) {
    enter();
    chooseRunner();
    tapUpTo(1);
    // Lowering ahead by 300 while the phone moves on by 300 leaves the world's time where it was.
    // The training must still have its whole day, though five minutes have passed by the phone.
    world.ahead -= 300;  // the phone's is set ahead, the call takes no time
    player.away(300);
    player.wait(2000);
    ASSERT_TRUE(visit());
    const auto left = timeLeft(game(), Countdown::gym, static_cast<Seconds>(player.clock.today()));
    // A countdown that isn't running gives 0 and fails. The 60 seconds leave room for the waits of
    // the test itself.
    EXPECT_NEAR(left.value_or(0), day, 60);
}

/** There is a network, but nobody has told the time yet. */
TEST_F(TrainingDay, LastsADayThoughTheClockWasWrongWhenItBegan) {
    player.close();
    // Now the phone is 20 hours slow. A training whose end is reckoned from that time and never
    // corrected would be wrong by as much.
    world.ahead += 20 * 3600;
    player.start();
    player.handset->phone.reachability.pretend = true;
    auto waits = std::make_unique<Line>();
    // The line is handed over to the phone below, so this reference is what remains to change its
    // speed later.
    Line& line = *waits;
    line.become(Line::slow);
    player.handset->phone.http.internet = std::move(waits);
    player.wait(loaded);
    // The steps of enter() by hand, because enter() insists on getting in. Here the gym may stay
    // shut until the time is known.
    player.putAside();
    tap(player.scene().tabs->tabs[3]);
    tap(player.scene().shop->gymSign->group);
    const bool early = visit();
    // Both ways are accepted. If the gym was shut, the line gets quick and enter() does the rest;
    // if it was open, only the greeting has to be closed, which enter() would skip for somebody
    // who is there already.
    if (!early) {
        line.become(Line::quick);
        player.wait(opened);
        enter();
    } else if (visit()->dialog) {
        tap(visit()->dialog->mainButton);
    }
    chooseRunner();
    tapUpTo(1);
    // The right time arrives only now, with the training already running. What is left must still
    // be a day, without the 20 hours showing in it.
    line.become(Line::quick);
    player.wait(opened);
    const auto left = timeLeft(game(), Countdown::gym, static_cast<Seconds>(player.clock.today()));
    EXPECT_NEAR(left.value_or(0), day, 60);
}

TEST_F(TrainingDay, NothingOfItOpensBehindTheBillShop) {
    enter();
    tap(player.scene().statusBar->billPlusButton);
    ASSERT_TRUE(player.scene().overlays.popUpBillShop->visible);
    // The bill shop lies over the gym, so a touch where the key is must not reach it.
    tap(visit()->shoeKey->group);
    EXPECT_FALSE(visit()->dialog);
}

TEST_F(TrainingDay, TheTelevisionOfItsShopComesBackWhileAnotherVideoWaits) {
    enter();
    chooseRunner();
    player.wait(10'000);
    tap(visit()->tabs->tabs[Visit::shopTab]);
    // The second round shows that the television is back after it has been used once. The minute's
    // wait covers the video and the loading of the next one.
    for (int video = 1; video <= 2; ++video) {
        ASSERT_TRUE(visit()->tv->group->visible) << video;
        tap(visit()->tv->group);
        player.wait(60'000);
        ASSERT_TRUE(player.scene().gameAds->videoAdAvailable);
    }
}

TEST_F(TrainingDay, WhatFellDueDuringACallOrAVideoIsThere) {
    enter();
    chooseRunner();
    player.wait(10'000);
    tap(visit()->tabs->tabs[Visit::shopTab]);
    for (const bool called : {true, false}) {
        // Asked anew in each round, because the round before has built a factory.
        const int factories = factoriesOpen(game());
        game().dailyDrawsLeft = 0;
        game().buildFactoryId = factories + 1;
        // Without this the second round would still find the offer of the first and prove nothing.
        clearBonusJob(game());
        const Seconds soon = player.scene().now() + 3;
        // Gift, job and building all fall due in three seconds, which is within the call of five
        // seconds and meant to pass during the video.
        game().bigGiftCounterEndTime = game().bonusJobCounterEndTime = game().nextFactoryBuildEndTime = soon;
        // The end times were written past the counters, which have to be told of them.
        player.scene().floor->reminders->updateTimeCounters();
        if (called) {
            player.away(5);
        } else {
            player.tap(visit()->tv->group);
            player.wait(opened);
            ASSERT_TRUE(player.handset->phone.covered());
            while (player.handset->phone.covered()) player.wait(player.frame);
        }
        // A single frame: what fell due has to be there as soon as the player is back, not some
        // time later.
        player.wait(player.frame);
        EXPECT_EQ(game().dailyDrawsLeft, 1) << called;
        EXPECT_EQ(factoriesOpen(game()), factories + 1) << called;
        EXPECT_EQ(game().bonusJobAvailableStatus, JobStatus::offered) << called;
    }
}

TEST_F(TrainingDay, TellsItsResultOnceTheScreenOverItIsClosed) {
    enter();
    chooseRunner();
    tapUpTo(1);
    tap(visit()->tabs->tabs[Visit::menu]);
    tap(player.scene().menu->cabinet->keys[Cabinet::tasks]);
    // Moving the end back by a day finishes the training without touching any clock, so nothing
    // else in the game falls due with it.
    gym().gymEndTime -= day;
    player.wait(opened);
    EXPECT_EQ(gym().state, GymState::completed);
    // The training is completed, but its result waits while the tasks lie over the gym. It opens
    // by itself after the way back, which collect() relies on.
    EXPECT_FALSE(visit()->dialog);
    EXPECT_FALSE(visit()->shoeKey->group->visible);
    player.handset->back();
    player.wait(opened);
    collect();
    EXPECT_EQ(visit()->tab(), Visit::floor);  // where the bonuses rise
    // Speed 1 and no drinks: 10.
    EXPECT_EQ(gym().workerWorkoutBonus[runner], 10);
}

/** Who has just let go of a treadmill's key sees the result first, and nobody is chosen behind it. */
TEST_F(TrainingDay, TellsItsResultToWhoIsAboutToChooseSomebody) {
    enter();
    chooseRunner();
    tapUpTo(1);
    tap(visit()->tabs->tabs[Visit::runners]);
    const auto& key = visit()->keys->keys[middle].group;
    const auto [x, y] = key->bounds().middle();
    player.handset->touch(stage::Touch::Phase::began, 1, x, y);
    player.wait(player.frame);
    player.handset->touch(stage::Touch::Phase::ended, 1, x, y);
    gym().gymEndTime -= day;
    // Ends the training at once, before another frame is drawn. The touch has been let go by now,
    // but the key's answer to it is still to come, and it must not open the picker.
    player.scene().counter(Countdown::gym).updateTime();
    player.wait(2 * opened);
    EXPECT_FALSE(visit()->keys->picker);
    collect();
    EXPECT_EQ(visit()->tab(), Visit::floor);
    EXPECT_FALSE(key->shown());
}

TEST_F(TrainingDay, TurnsWhatThePlayerReadsIntoItsResult) {
    enter();
    chooseRunner();
    tapUpTo(1);
    tap(visit()->shoeKey->group);
    ASSERT_TRUE(visit()->dialog);
    gym().gymEndTime -= day;
    // The dialog the player was reading has to give way to the result. Checking the state and the
    // dialog alone would not tell them apart, but collect() further down does.
    player.wait(2 * opened);
    ASSERT_EQ(gym().state, GymState::completed);
    ASSERT_TRUE(visit()->dialog);
    // Closing the result doesn't collect it. The state stays completed, and the shoe key shows the
    // result again.
    tap(visit()->dialog->panel.cross);
    EXPECT_FALSE(visit()->dialog);
    tap(visit()->shoeKey->group);
    collect();
    EXPECT_EQ(gym().workerWorkoutBonus[runner], 10);
}

/** Nobody has asked for it, so nobody closes it by mistake. */
TEST_F(TrainingDay, KeepsTheResultOpenThatCameDuringAVideo) {
    enter();
    chooseRunner();
    tapUpTo(1);
    player.wait(loaded);
    tap(visit()->machine->group);
    if (visit()->machine->dialog->okButton) tap(visit()->machine->dialog->okButton);
    player.tap(visit()->machine->dialog->offer->tv);
    // Long enough for the video to have begun and too short for it to have paid, as the check for
    // no drinks confirms.
    player.wait(200);
    gym().gymEndTime -= day;
    player.scene().counter(Countdown::gym).updateTime();
    ASSERT_EQ(gym().state, GymState::completed);
    ASSERT_EQ(gym().numberOfDrinksActive, 0);
    player.wait(2 * loaded);
    // The drink is still credited after the training has ended, because its video began before.
    // With it the result is 3 x 10 + 10 = 40, since a drink also brings full speed.
    ASSERT_EQ(gym().numberOfDrinksActive, 1);
    ASSERT_TRUE(visit()->dialog);
    EXPECT_FALSE(visit()->dialog->panel.cross->visible);
    collect();
    EXPECT_EQ(gym().workerWorkoutBonus[runner], 40);
}

/** One finger is on a treadmill's key, another one on a tab. */
TEST_F(TrainingDay, NobodyIsChosenFromAnotherTab) {
    enter();
    const auto finger = [this](stage::Touch::Phase phase, int which, const Ref<Object>& object, int pause) {
        const Point at = object->bounds().middle();
        player.handset->touch(phase, which, at.x, at.y);
        player.wait(pause);
    };
    using Phase = stage::Touch::Phase;
    // The tab is let go shortly after the key in one round and well after it in the other, so that
    // it comes before or after the key's answer.
    for (const int pause : {20, 400}) {
        const Ref<Object> key = visit()->keys->keys[middle].group;
        const Ref<Object> tab = visit()->tabs->tabs[Visit::floor];
        tap(visit()->tabs->tabs[Visit::runners]);
        finger(Phase::began, 1, key, player.frame);
        finger(Phase::began, 2, tab, player.frame);
        finger(Phase::ended, 1, key, pause);
        finger(Phase::ended, 2, tab, opened);
        // Either finger may win. What must hold is that the picker is open exactly when its own
        // tab is.
        EXPECT_EQ(visit()->keys->picker != nullptr, visit()->tab() == Visit::runners) << pause;
        // The next round begins with no picker in the way.
        visit()->keys->closePicker();
    }
}

TEST_F(TrainingDay, TheGiftOfTheDayIsInItsMenuAfterACall) {
    game().dailyDrawsLeft = 0;
    game().bigGiftCounterEndTime = static_cast<Seconds>(player.clock.today()) + 300;
    enter();
    // The gift falls due after 300 of these 500 seconds, so it must be in the menu without further
    // waiting.
    player.away(500);
    tap(visit()->tabs->tabs[Visit::menu]);
    EXPECT_TRUE(player.scene().menu->cabinet->gift->shown());
}

/** Its menu's tab tells of rewards only while there are any. */
TEST_F(TrainingDay, NothingBeckonsAfterTheLastRewardIsCollected) {
    // The one reward that is to be left. Those that the record has already earned by its trophy
    // and its discovered workers are marked as collected below, so a single touch takes the last.
    game().achievementProgress[Task::bonusJobs] = 5;
    game().achievementRewardsCollected[Task::trophies] = 1;
    game().achievementRewardsCollected[Task::discoveries] = 2;
    ASSERT_TRUE(rewardWaits(game()));
    enter();
    const auto beckons = [this] {
        // The badge is a sprite directly among the tabs, so deeper groups need not be searched.
        const Ref<Group>& tabs = visit()->tabs->group;
        for (int i = 1; i <= tabs->count(); ++i)
            if (const auto* badge = dynamic_cast<const Sprite*>(&*tabs->child(i)))
                if (badge->name() == "notification2" && badge->visible) return true;
        return false;
    };
    tap(visit()->tabs->tabs[Visit::menu]);
    tap(player.scene().menu->cabinet->keys[Cabinet::tasks]);
    ASSERT_TRUE(beckons());
    tap(player.scene().office->tasks->rows.front()->collectButton);
    ASSERT_FALSE(rewardWaits(game()));
    player.handset->back();
    player.wait(opened);
    EXPECT_FALSE(beckons());
}

/** Whoever buys a treadmill and goes to see it at once finds it. */
TEST_F(TrainingDay, TheNextTreadmillIsThereForAQuickFinger) {
    enter();
    constexpr int next = 4;
    for (const int tab : {Visit::floor, Visit::runners}) {
        // Takes the treadmill away again, so the second round also buys it.
        gym().treadmillLevel[next] = 0;
        tap(visit()->tabs->tabs[Visit::shopTab]);
        // Both touches go without the usual wait, so the tab changes while the purchase may still
        // be at work.
        player.tap(visit()->shop->row(GymWare::nextTreadmill).button.group);
        player.tap(visit()->tabs->tabs[static_cast<std::size_t>(tab)]);
        player.wait(opened);
        ASSERT_EQ(visit()->tab(), tab);
        ASSERT_NE(gym().treadmillLevel[next], 0);
        EXPECT_EQ(visit()->treadmills[next]->group->visible, tab == Visit::floor);
        EXPECT_EQ(visit()->keys->keys[next].plus->shown(), tab == Visit::runners);
    }
}

/** What rains stays where it rains, and the hand that shows the boxing glove waits beside it. */
TEST_F(TrainingDay, NothingOfTheFactoryFollowsIntoTheGym) {
    const Ref<Group>& rain = player.scene().rewards->confettiRain->group;
    // A reference to the member itself, as the hand may be made only later, by the purchase.
    const auto& hand = player.scene().floor->tutorials->hand;
    // The purchase comes once before the gym is entered and once inside it. In both cases the hand
    // has to exist in there without being seen, and to show itself after leaving.
    for (const bool paidBefore : {true, false}) {
        const auto buy = [this] {
            // Set back so that the second round starts from the same level as the first.
            game().autoClickerLevel = 0;
            player.scene().store->cashDesk->buy(slot::bundle3);
            player.handset->phone.alerts.answer(1);
            player.wait(opened);
        };
        if (paidBefore) buy();
        player.scene().rewards->confettiRain->coinRain(1500);
        enter();
        EXPECT_FALSE(rain->shown());
        if (!paidBefore) buy();
        ASSERT_TRUE(hand);
        EXPECT_FALSE(hand->hand->shown()) << paidBefore;
        leave();
        EXPECT_TRUE(hand->hand->shown()) << paidBefore;
    }
}

TEST_F(TrainingDay, ToolsPaidForInTheGymAreThereAtWork) {
    enter();
    player.scene().store->cashDesk->buy(slot::bundle1);
    // Read between the order and the answer to the phone's alert, so the comparison shows what the
    // answer brings.
    const double before = game().goldToolsMultiplier;
    player.handset->phone.alerts.answer(1);
    player.wait(opened);
    EXPECT_GT(game().goldToolsMultiplier, before);
    leave();
    EXPECT_EQ(game().currentFactory, 1);
}

// What may happen at any moment

struct Trouble {
    const char* name;
    // A plain function pointer, so the entries of the table can't capture anything and get all
    // they need as arguments.
    void (*happens)(Player& player, WorldClock& world);
};
// GoogleTest finds this by its name and prints the words instead of the bytes of the struct.
void PrintTo(const Trouble& trouble, std::ostream* out) {
    *out << trouble.name;
}

void reopen(Player& player) {
    player.start();
    player.wait(loaded);
}

// Whatever an entry does, it must leave the game running, because trouble() goes on with enter().
// World and phone are moved apart through ahead alone.
constexpr Trouble troubles[] = {
    {"a call", [](Player& player, WorldClock&) { player.away(60); }},
    {"a meal", [](Player& player, WorldClock&) { player.away(3000); }},
    {"wiped off",
     [](Player& player, WorldClock&) {
         player.close();
         reopen(player);
     }},
    {"out of power",
     [](Player& player, WorldClock&) {
         // On a busy machine the disk is slower than the clock of the game.
         player.scene().saver->problem();
         player.wait(1000);
         player.scene().saver->problem();
         // The handset goes without close(), so the game gets no orderly end and must live on what
         // was saved before.
         player.handset.reset();
         reopen(player);
     }},
    {"clock set back",
     [](Player& player, WorldClock& world) {
         // For the world an hour has passed, for the phone none, which is the same as a phone set
         // back by an hour.
         world.ahead += 3600;
         player.away(10);
     }},
    {"clock set ahead",
     [](Player& player, WorldClock& world) {
         // The phone moves on by a day and the world stands still, so a training that has just
         // begun must not be over.
         world.ahead -= day;
         player.away(day);
     }},
    {"clock set ahead while closed",
     [](Player& player, WorldClock& world) {
         player.close();
         world.ahead -= 2 * day;
         // The clock is moved in milliseconds, hence the factor 1000. The type of day is 64 bits
         // wide, so the product fits.
         player.clock.advance(2 * day * 1000);
         reopen(player);
     }},
};

class TroubledDay : public TrainingDay, public testing::WithParamInterface<Trouble> {
  protected:
    void trouble() {
        GetParam().happens(player, world);
        // Some troubles end in the factory and some in the gym. enter() makes both alike for the
        // lines that follow.
        enter();
    }
};

TEST_P(TroubledDay, LosesNothingAndPaysOnce) {
    enter();
    trouble();
    chooseRunner();
    trouble();
    EXPECT_EQ(gym().selectedWorkerType[middle], runner);
    tapUpTo(2);
    trouble();
    EXPECT_EQ(gym().state, GymState::active);
    EXPECT_EQ(gymSpeed(game()), 2);
    drink();
    trouble();
    EXPECT_EQ(gym().state, GymState::active);
    EXPECT_EQ(gym().numberOfDrinksActive, 5);

    // Unlike in the troubles, ahead isn't changed here, so the day passes for the world as well
    // and the training really ends.
    player.away(day);
    enter();
    EXPECT_EQ(gym().state, GymState::completed);
    trouble();
    collect();
    EXPECT_EQ(gym().workerWorkoutBonus[runner], fullBonus);
    // Once more after collecting: a restart from a record older than the payment would offer the
    // result again.
    trouble();
    EXPECT_EQ(gym().workerWorkoutBonus[runner], fullBonus);
    EXPECT_EQ(gym().state, GymState::idle);
    // 30 at the start less 3 for the drinks. The drinks were neither paid twice nor given back by
    // any of the restarts.
    EXPECT_EQ(game().bills, 27);
    tapUpTo(1);
}

/** Between the touch and the last bonus that rises. */
TEST_P(TroubledDay, PaysOnceAlsoWhenItComesWhileCollecting) {
    enter();
    chooseRunner();
    tapUpTo(1);
    double paid = 0;
    // Milliseconds after the touch, so the trouble strikes at three different stages of
    // collecting.
    for (const int moment : {60, 200, 500}) {
        player.away(day);
        enter();
        ASSERT_TRUE(visit()->dialog);
        player.tap(visit()->dialog->mainButton);
        player.wait(moment);
        trouble();
        // The trouble may have come before the payment or after it. Only in the first case is
        // there something left to collect, and either way the bonus grows by exactly 10: to 10, 20
        // and 30.
        if (gym().state == GymState::completed) collect();
        paid += 10;
        EXPECT_EQ(gym().workerWorkoutBonus[runner], paid) << moment;
        tapUpTo(1);
    }
}

INSTANTIATE_TEST_SUITE_P(Gym, TroubledDay, testing::ValuesIn(troubles), [](const auto& test) {
    std::string name = test.param.name;
    // GoogleTest allows no spaces in the names of tests, so "a call" becomes "a_call".
    std::ranges::replace(name, ' ', '_');
    return name;
});

}  // namespace
