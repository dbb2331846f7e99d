// A game that comes from the account is what it is on the phone that it was saved on. Nothing of the game
// that was played here before goes into it.
#include <algorithm>
#include <fstream>
#include <nlohmann/json.hpp>

#include "cloud/cloud.h"
#include "cloud/cloud_dialog.h"
#include "cloud/photo_screen.h"
#include "floor/boss.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/order_board.h"
#include "floor/power_ups.h"
#include "game/calendar.h"
#include "game/employee_of_the_day.h"
#include "game/goods.h"
#include "game/new_game.h"
#include "game/offers.h"
#include "game/record.h"
#include "game/reminder_notes.h"
#include "player.h"
#include "rewards/flying_reward.h"
#include "rewards/gift_dialog.h"
#include "scene/tabs.h"
#include "store/cash_desk.h"
#include "store/store.h"

namespace {

using nlohmann::json;

// Two records serve as opposites: firstEvening() has next to nothing, fourthRound() has full
// factories and a building site, an offer and an employee of the day, all still running. PhoneWith
// starts a phone with one of them on its disk, and load() brings another through the cloud dialog.
// The tests leave something unfinished in the first game, such as a video, a purchase or a
// present, load the second, and check what may and may not pass over. After a load they ask
// scene() and game() again instead of keeping references.
Game begun() {
    Game game = newGame();
    game.eulaShown = true;
    game.autoSaveEnabled = true;
    game.notificationPermitState = 1;
    game.achievementProgress[Task::harvests] = 40;
    return game;
}

std::string firstEvening(Seconds now) {
    Game game = begun();
    game.factory[1].factoryLevel = 3;
    game.factory[1].totalMoneyEarned = 250;
    game.ftueSetup = 1;
    return writeRecord(game, now);
}

/** Much is owned and under way. */
std::string fourthRound(Seconds now) {
    Game game = begun();
    game.achievementProgress[Task::trophies] = 3;
    game.spaceMultiplier = 4;
    for (int number = 1; number <= 3; ++number) {
        game.factory[number].opened = true;
        game.factory[number].factoryLevel = 10;
        // Factory 1 gets the types after the first tablesPerFactory, factory 2 the next ones, and
        // so on, so no type occurs twice.
        for (int table = 1; table <= tablesPerFactory; ++table)
            game.factory[number].workerStats[table].workerType = tablesPerFactory * number + table;
    }
    game.lastBankCollectDay = dayOfYear(now);
    game.buildFactoryId = 4;
    // The ends are counted from now and lie far beyond what the tests wait, so building, employee
    // and offer are still under way when they are checked.
    game.nextFactoryBuildEndTime = now + 5000;
    game.activeEOTDFactory = 2;
    // Must be in the factory that activeEOTDFactory names.
    game.factory[2].workerStats[3].isEOTD = true;
    game.eotdEndTime = now + 20000;
    game.eotdPaidUntil = now + 20000;
    game.iapData.currentOfferType = game.iapData.lastOfferType = toolsOffer;
    game.iapData.lastOfferTime = now;
    game.specialOfferEndTime = now + 3600;
    return writeRecord(game, now);
}

class PhoneWith : public Player {
  public:
    explicit PhoneWith(const std::string& record, const std::string& profile = "android") : Player(profile) {
        // The base class has already started a phone with a game of its own. It ends before the
        // record is written, since a running game could save over it.
        handset.reset();
        // The stream is a temporary, closed at the end of this line, so the file is complete when
        // start() reads it.
        std::ofstream(folder / "brontell.dat") << record;
        start();
        handset->phone.permissions.decided[device::Permission::reminders] = device::Permitted::yes;
        wait(8000);
        putAside();
    }
    void load(const std::string& record) {
        // Puts the record where the dialog looks for the account's copy, then goes the way of a
        // player who chooses to load it.
        game().cloudSaveData = record;
        scene().cloud->openDialog();
        scene().cloud->dialog->loadWanted();
        wait(1000);
    }
    /** On the boss's desk, as the shop shows it. */
    bool findsOffer() {
        tap(scene().tabs->tabs[shopTab]);
        wait(1000);
        return scene().floor->boss->iapOfferItem->shown();
    }
    /** When the next factory is built. */
    bool isReminded() {
        // Reminders are told apart by their text, here the one for a finished factory.
        const std::string& news = scene().texts["factoryNotification1"].letters;
        return std::ranges::any_of(handset->phone.reminders.scheduled,
                                   [&](const auto& reminder) { return reminder.text == news; });
    }
    /** What is saved, but for what goes on by itself or is drawn anew. */
    json state() {
        json record = json::parse(writeRecord(game(), static_cast<Seconds>(clock.today())));
        // With "f" the factories drop out of the comparison, which is why a test that needs them
        // must look at them separately.
        for (const char* moving : {"f", "w1", "w2", "bi", "bo", "d7", "lis", "suspendTime"})
            record.erase(moving);
        return record;
    }
};

TEST(LoadedGame, HasNothingOfTheOneBefore) {
    const auto now = static_cast<Seconds>(stage::HandClock().today());
    const std::string games[] = {firstEvening(now), fourthRound(now)};
    // Both ways: the beginner's game over the rich one, and the rich one over the beginner's. What
    // is left behind and what fails to appear both show up as a difference from the phone that
    // started with the record.
    for (const int loaded : {0, 1}) {
        PhoneWith own(games[loaded]);
        PhoneWith other(games[1 - loaded]);
        other.load(games[loaded]);
        // The difference of two equal records is an empty array; otherwise the failure lists the
        // places that differ.
        EXPECT_EQ(json::diff(own.state(), other.state()), json::array());
        EXPECT_EQ(other.game().spaceMultiplier, own.game().spaceMultiplier);
        EXPECT_EQ(other.game().factory[1].levelMoneyRequirement, own.game().factory[1].levelMoneyRequirement);
        // Opens the shop and lets time pass, so it comes after the records are compared.
        EXPECT_EQ(other.findsOffer(), own.findsOffer());
        EXPECT_EQ(other.isReminded(), own.isReminded());
    }
}

/** The copy knows only what another phone was told. */
TEST(LoadedGame, RemindsWhoeverHasAllowedItOnThisPhone) {
    const auto now = static_cast<Seconds>(stage::HandClock().today());
    for (const int answer : {Reminding::notAsked, Reminding::allowed, Reminding::refused}) {
        PhoneWith phone(fourthRound(now));
        // begun() writes 1 into the record. Trying three different answers shows that the phone's
        // own stays, whatever the copy says.
        phone.game().notificationPermitState = answer;
        phone.load(fourthRound(now));
        EXPECT_EQ(phone.game().notificationPermitState, answer);
        EXPECT_EQ(phone.isReminded(), answer == Reminding::allowed);
    }
}

TEST(LoadedGame, IsntPaidForAVideoOfTheOneBefore) {
    const auto now = static_cast<Seconds>(stage::HandClock().today());
    PhoneWith phone(fourthRound(now));
    phone.handset->phone.ads.speechless = true;
    phone.scene().rewards->watchForDouble();
    phone.load(fourthRound(now));
    phone.wait(10'000);
    // The loaded game still has its full number for the day: the video begun in the game before
    // takes none of them.
    EXPECT_EQ(phone.game().dailyDoubleAdsLeftToday, phone.game().dailyDoubleAdsAvailablePerDay);
}

/** The phone's own list of friends stays open over the game. */
TEST(LoadedGame, IsPlayedByWhoHasJustSentAPhotoOfTheOneBefore) {
    const auto now = static_cast<Seconds>(stage::HandClock().today());
    PhoneWith phone(fourthRound(now));
    phone.scene().cloud->takePhoto();
    phone.wait(1000);
    phone.tap(phone.scene().cloud->photo->shareButton);
    phone.wait(300);
    // Without an open list, the answer below would go nowhere and the test would prove nothing.
    ASSERT_TRUE(phone.handset->phone.alerts.open());
    phone.load(fourthRound(now));
    phone.handset->phone.alerts.answer(1);
    phone.wait(1000);
    // The answer belongs to a photo of a game that is gone, and must not leave the new one without
    // its controls.
    EXPECT_TRUE(phone.game().uiActive);
}

/** A beginner leaves his first present as it is, and was promised a bill. */
TEST(LoadedGame, OwesNoPresentsOfTheOneBefore) {
    const auto now = static_cast<Seconds>(stage::HandClock().today());
    PhoneWith phone(firstEvening(now));
    phone.game().factory[1].workerStats[1] = {.workerType = 20};
    phone.scene().floor->factorySwitch->changeFactory(1);
    // Sends a box, catches it and waits for its dialog. A failed ASSERT leaves only this lambda,
    // not the test.
    const auto open = [&](Flyer box) {
        // Looked up at each call, because it is used both before and after the load.
        Rewards& rewards = *phone.scene().rewards;
        ASSERT_TRUE(rewards.flyingReward->appear({.flyer = box, .force = true}));
        phone.wait(300);
        phone.tap(rewards.flyingReward->group);
        phone.wait(5000);
        ASSERT_TRUE(rewards.giftDialog);
    };
    open(Flyer::giftBox);
    // Two debts are now open in the first game: the present that was left as it is, and the
    // promised bill.
    phone.scene().rewards->closeGiftDialog();
    phone.scene().rewards->flyingReward->promise(Flyer::bill);

    phone.load(fourthRound(now));
    phone.wait(10'000);
    const FlyingReward& flying = *phone.scene().rewards->flyingReward;
    EXPECT_FALSE(flying.group->visible && flying.flyer() == Flyer::bill);
    // Enough to pay for doubling the new present.
    phone.game().bills = 5;
    open(Flyer::mysteryBox);
    phone.tap(phone.scene().rewards->giftDialog->doubler->billButton);
    phone.wait(1000);
    // One bill, from the present just doubled. A debt brought along from the first game would show
    // here.
    EXPECT_EQ(phone.game().billsOwed, 1);
}

/** Whichever game the player goes on with; and the phone's wheel doesn't turn for ever. */
TEST(LoadedGame, HasWhatWasPaidForMeanwhile) {
    const auto now = static_cast<Seconds>(stage::HandClock().today());
    for (const char* profile : {"android", "apple"}) {
        PhoneWith phone(firstEvening(now), profile);
        phone.scene().store->cashDesk->buy(1);
        phone.load(fourthRound(now));
        // Read after the load and before the store has its answer, so the check below sees just
        // what the purchase adds to the loaded game.
        const double bills = phone.game().bills;
        device::LocalAlerts& alerts = phone.handset->phone.alerts;
        // Loading must have ended the wait for the store, though the purchase is still undecided.
        EXPECT_FALSE(alerts.busy()) << profile;
        while (alerts.open()) alerts.answer(1);  // Apple's phone asked about something else, too
        phone.wait(5000);
        EXPECT_EQ(phone.game().bills, bills + goodsAt(1).bills) << profile;
    }
}

/** The event begins anew. What was paid for somebody in it waits for another. */
TEST(LoadedGame, KeepsThePaidTimeOfWhoWorkedInTheEvent) {
    const auto now = static_cast<Seconds>(stage::HandClock().today());
    json copy = json::parse(fourthRound(now));
    copy["aeo"] = eventFactoryNumber;
    // The record counts from 0, the game from 1: factory 2, table 3, which fourthRound() chose, is
    // found here at 1 and 2. The mark moves from there to the same table of the event.
    copy["f"][1]["w6"][2]["eo"] = false;
    copy["f"][eventFactoryNumber - 1]["w6"][2]["wo"] = 120;
    copy["f"][eventFactoryNumber - 1]["w6"][2]["eo"] = true;
    PhoneWith phone(firstEvening(now));
    phone.load(copy.dump());
    EXPECT_TRUE(employeeBoardShown(phone.game()));
    // fourthRound() has paid for 20000 seconds from now. The tolerance of 60 covers the time that
    // passes while the phone starts and loads.
    EXPECT_NEAR(phone.game().earnedEotdTime, 20000, 60);
}

/** Nobody taps for who has no boxing glove: neither at once, nor when a motivator has ended. */
TEST(LoadedGame, HasNoGloveOfTheOneBefore) {
    const auto now = static_cast<Seconds>(stage::HandClock().today());
    // Once the glove is tapping when the load comes, once a motivator is running at that moment.
    for (const bool rests : {false, true}) {
        PhoneWith phone(fourthRound(now));
        phone.game().autoClickerLevel = 3;
        phone.scene().floor->orderBoard->enableAutoClick(true);
        phone.wait(1000);
        if (rests) phone.scene().floor->powerUps->startPowerUp(PowerUp::motivator);
        phone.load(firstEvening(now));
        phone.wait(2000);
        PowerUps& powerUps = *phone.scene().floor->powerUps;
        // The end of a motivator is a moment at which tapping could begin again, so one is started
        // and ended in the loaded game, too.
        powerUps.startPowerUp(PowerUp::motivator);
        phone.wait(1000);
        powerUps.endPowerUp(PowerUp::motivator);
        phone.wait(5000);
        // The flag and the timer are checked separately, since a timer left over could go on
        // tapping though the flag is off.
        EXPECT_FALSE(phone.game().autoClickEnabled) << rests;
        EXPECT_FALSE(phone.scene().timers.autoClickerTimer.running()) << rests;
    }
}

}  // namespace
