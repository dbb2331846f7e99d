// Two phones whose players share an account, and an account that fails at every step: the better game is
// never lost, and there is always a way out.
#include <fstream>

#include "app/new_round.h"
#include "cloud/cloud.h"
#include "cloud/cloud_dialog.h"
#include "device/cloud.h"
#include "floor/boss.h"
#include "floor/factory_switch.h"
#include "floor/floor.h"
#include "floor/gym_door.h"
#include "floor/tab_switch.h"
#include "floor/work_loop.h"
#include "floor/worker.h"
#include "game/goods.h"
#include "game/new_round.h"
#include "game/record.h"
#include "game/saver.h"
#include "game/standing.h"
#include "menu/settings.h"
#include "player.h"
#include "scene/tabs.h"
#include "store/cash_desk.h"
#include "store/store.h"

namespace {

// What a phone has reached when a test begins. A copy that is ahead in trophies or in level isn't
// replaced unasked, as the tests below show, so these two decide who may overwrite whom; the coins
// mostly serve to recognise a copy in the dialog.
struct Progress {
    double trophies;
    int level;
    double coins;
};

// A player whose cloud account is a folder given from outside: two phones on the same folder share
// an account. The folder is kept by reference and has to outlive the phone, so tests declare it
// first.
class Phone : public Player {
  public:
    // The game has six seconds to start before the folder becomes its account and the progress is
    // written straight into it; the start itself thus sees neither.
    Phone(const std::string& profile, const Folder& account, const Progress& progress)
        : Player(profile), account_(account) {
        wait(6000);
        share();
        game().achievementProgress[Task::trophies] = progress.trophies;
        game().factory[1].factoryLevel = progress.level;
        game().money = progress.coins;
    }
    // The account hangs on the handset, so a test that closes and starts the phone calls this
    // again if it still needs the account.
    void share() { handset->phone.cloud.account = device::Documents(account_.path); }
    // Takes the player's way through menu and settings, so it needs the floor with its tabs. The
    // last wait is long enough for an ordinary answer of the account; tests with a silent one wait
    // on by themselves.
    void open() {
        scene().floor->tabSwitch->selectTab(menuTab);
        wait(300);
        scene().menu->openSettings();
        wait(200);
        tap(scene().menu->settings->cloudButton);
        wait(1500);
        ASSERT_TRUE(scene().cloud->dialog);
    }
    CloudDialog& dialog() { return *scene().cloud->dialog; }
    void press(const Ref<Object>& key) {
        tap(key);
        wait(250);
    }
    // Every save is asked back, so it takes two presses; a warning, if there is one, is confirmed
    // along with it.
    void save() {
        press(dialog().saveButton);
        press(dialog().confirmButton);
        wait(100);
    }
    // The wait covers the change of games, after which dialog and settings are gone. Tests that
    // interfere with a load press the two keys themselves and skip this wait.
    void load() {
        press(dialog().loadButton);
        press(dialog().confirmButton);
        wait(1200);
    }
    // Looks the words up in the scene's own texts, so a test names a key and not a wording.
    bool says(const char* key) {
        const auto* words = dynamic_cast<const stage::Text*>(&*dialog().description);
        return words->letters() == scene().texts[key].letters;
    }
    // One press of the cross. While a confirmation is open, the cross puts away just that, so such
    // tests press it once before they call this.
    bool closes() {
        press(dialog().panel.cross);
        return !scene().cloud->dialog;
    }
    // Here tests make the account fail (fails), keep it from answering (silent) or delay its
    // answer in milliseconds (takes).
    device::LocalCloud& cloud() { return handset->phone.cloud; }

  private:
    const Folder& account_;
};

// Runs each test once for every profile named at the end of the file. The parameter is the
// profile's name, the folder the account its phones share.
class TwoPhones : public testing::TestWithParam<const char*> {
  protected:
    // Apple devices keep the copy under another name than the rest. Tests that put something into
    // the account by hand therefore write both names.
    std::string inTheAccount() const {
        std::string text;
        const bool apple = device::findProfile(GetParam())->apple();
        (void)device::Documents(account.path).read(apple ? "savegame" : "autosave", text);
        return text;
    }
    // What can't be summarised counts as a copy with nothing in it, so a comparison with 0
    // trophies also holds for an account without a readable record.
    CloudSaveParameters copy() const {
        return summariseRecord(inTheAccount()).value_or(CloudSaveParameters{});
    }

    Folder account;
};

TEST_P(TwoPhones, OneGoesOnWithWhatTheOtherSaved) {
    Phone first(GetParam(), account, {.trophies = 3, .level = 70, .coins = 5000});
    first.open();
    first.save();
    EXPECT_EQ(copy().cloudSaveTrophies, 3);
    // Trophies, then the level out of those to be reached. The last number grows with the
    // trophies: 400 with three, 200 with one in a test below.
    EXPECT_EQ(first.dialog().statistics[0]->letters(), "3  [70 / 400]");

    Phone second(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
    second.game().factory[1].workerStats[5].readyCount = 0;
    second.open();
    // Before anything is loaded, the dialog already shows the coins of the first phone, not the 10
    // of this one.
    EXPECT_EQ(second.dialog().statistics[1]->letters(), "5000");
    second.load();
    EXPECT_FALSE(second.scene().cloud->dialog || second.scene().menu->settings);
    EXPECT_EQ(second.game().achievementProgress[Task::trophies], 3);
    EXPECT_EQ(second.game().factory[1].factoryLevel, 70);
    EXPECT_EQ(second.game().selectedTab, floorTab);
    EXPECT_TRUE(second.game().uiActive);

    // Killed without being put away, it is the loaded game that goes on.
    second.handset.reset();
    // The folder isn't shared again, so the three trophies can come from nowhere but the phone's
    // own save.
    second.start();
    second.wait(6000);
    EXPECT_EQ(second.game().achievementProgress[Task::trophies], 3);
}

TEST_P(TwoPhones, AnAccountThatSaysItIsEmptyGetsACopy) {
    for (const char* name : {"savegame", "autosave"}) std::ofstream(account / name) << "empty";
    Phone phone(GetParam(), account, {.trophies = 3, .level = 70, .coins = 5000});
    phone.open();
    EXPECT_EQ(phone.dialog().statistics[0]->letters(), "");
    phone.game().googlePlayLoginDone = true;
    phone.scene().cloud->account.refresh();
    phone.wait(500);
    // On Apple nothing with trophies has been written, and copy() falls back to 0; elsewhere the
    // refresh has replaced the word with the game.
    EXPECT_EQ(copy().cloudSaveTrophies, phone.game().isApple ? 0 : 3);
}

/** Whoever plays on an old phone for an evening must not lose the game of years to it. */
TEST_P(TwoPhones, ACopyThatIsAheadStaysThoughItIsOlder) {
    Phone good(GetParam(), account, {.trophies = 3, .level = 20, .coins = 5000});
    good.open();
    good.save();
    const std::string before = inTheAccount();

    Phone other(GetParam(), account, {.trophies = 1, .level = 40, .coins = 10});
    // advance() counts in milliseconds, so this is three days; away() and the clock's set() count
    // in seconds.
    other.clock.advance(3 * 86'400'000);
    other.scene().cloud->account.refresh();
    other.wait(500);
    // One trophy against three: neither the higher level, 40 against 20, nor the later date makes
    // up for it. Compared inside EXPECT_TRUE, a failure doesn't print two whole records.
    EXPECT_TRUE(inTheAccount() == before);

    // Now the trophies are equal and the level is ahead, so the same refresh replaces the copy.
    other.game().achievementProgress[Task::trophies] = 3;
    other.scene().cloud->account.refresh();
    other.wait(500);
    EXPECT_EQ(copy().currentLevelTotal, 40);
}

/** Two children take turns on a tablet, each with an account of his own. */
TEST_P(TwoPhones, OnlyACopyOfTheSameGameIsReplacedUnasked) {
    Phone brother(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
    brother.open();
    brother.save();
    const std::string before = inTheAccount();
    // The other game comes first, since the pass with the same one replaces the copy that both are
    // compared with. Games are told apart by their start: one that began 60 seconds earlier is a
    // stranger, however much better it is.
    for (const bool same : {false, true}) {
        Phone further(GetParam(), account, {.trophies = 3, .level = 70, .coins = 5000});
        *further.game().startTime -= same ? 0 : 60;
        // Four hours away and 15 seconds back are enough for a copy to be made without the dialog.
        further.away(4 * 3600);
        further.wait(15'000);
        EXPECT_EQ(inTheAccount() != before, same);
        if (same) continue;
        further.putAside();
        further.open();
        further.press(further.dialog().saveButton);
        // By hand a stranger's copy can be replaced, but not without the warning.
        EXPECT_TRUE(further.dialog().triangle->visible);
    }
}

/** His old game lies in the account, and nobody plays it any more. */
TEST_P(TwoPhones, WhoBeganAnewHasACopyOfHisGameAfterThreeWeeks) {
    Phone old(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
    old.open();
    old.save();
    const std::string before = inTheAccount();
    Phone anew(GetParam(), account, {.trophies = 3, .level = 70, .coins = 5000});
    *anew.game().startTime -= 60;
    // Each pass looks first and then lets a day go by. On pass 21 the old copy is still there
    // after 21 days and 21 refreshes; the refresh at the end of that pass, on the 22nd day,
    // replaces it.
    for (int day = 0; day <= 21; ++day) {
        ASSERT_TRUE(inTheAccount() == before) << day;
        // A restart halfway must not begin the three weeks anew. The new handset needs the account
        // again.
        if (day == 10) {
            anew.close();
            anew.start();
            anew.wait(6000);
            anew.share();
        }
        anew.clock.advance(86'400'000);
        anew.game().networkTimeOffset = 0;
        anew.scene().cloud->account.refresh();
        anew.wait(100);
    }
    // The start tells whose game it is, independently of how far it has come.
    EXPECT_EQ(copy().startTime, anew.game().startTime);
}

/** With a trophy the levels begin anew: for weeks the copy is ahead in them. */
TEST_P(TwoPhones, WhatIsBoughtAfterATrophyComesAlongToTheNextPhone) {
    Phone old(GetParam(), account, {.trophies = 1, .level = 70, .coins = 100});
    while (old.handset->phone.alerts.open()) old.handset->phone.alerts.answer(1);
    old.open();
    old.save();
    EXPECT_TRUE(old.closes());
    const std::string before = inTheAccount();
    // Bought but not yet counted: the new round makes two trophies out of one and sets the levels
    // back.
    old.game().trophyBought = true;
    startNewRound(old.scene());
    // First a day without a purchase: the copy stays, as its level 70 is ahead. Then a day with
    // one: what was paid for weighs more than the levels, and the copy is replaced.
    for (const bool buys : {false, true}) {
        if (buys) {
            old.scene().store->cashDesk->buy(slot::package1);
            old.handset->phone.alerts.answer(1);
            old.wait(1000);
        }
        old.away(86'400);
        old.wait(15'000);
        ASSERT_EQ(inTheAccount() != before, buys);
        old.putAside();
    }
    Phone next(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
    next.open();
    next.load();
    EXPECT_EQ(next.game().achievementProgress[Task::trophies], 2);
    // Both must have come along, the bills for the trophy and those that were bought, and each of
    // them once.
    EXPECT_EQ(next.game().bills, trophyBills + goodsAt(slot::package1).bills);
}

/** Its battery was empty, and there is no network to put its clock right. */
TEST_P(TwoPhones, APhoneThatForgotTheDateStillKnowsItsCopy) {
    Phone phone(GetParam(), account, {.trophies = 1, .level = 20, .coins = 100});
    phone.open();
    phone.save();
    // Ten levels more than in the copy, so that a later copy can be told from the one saved by
    // hand.
    phone.game().factory[1].factoryLevel = 30;
    phone.close();
    const std::int64_t today = phone.clock.today();
    // A year back, in seconds. The phone runs and is closed in that state without the shared
    // account, so whatever it notes then bears the wrong date.
    phone.clock.set(today - 365 * 86'400);
    phone.start();
    phone.wait(6000);
    phone.close();
    // A day after the save the clock is right again. The copy must still count as the phone's own
    // and be replaced by level 30, though nobody opens the dialog.
    phone.clock.set(today + 86'400);
    phone.start();
    phone.share();
    phone.wait(15'000);
    EXPECT_EQ(copy().currentLevelTotal, 30);
}

/** The player has changed accounts while his question was on its way. */
TEST_P(TwoPhones, ALateAnswerBelongsToTheAccountBefore) {
    Phone owner(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
    owner.open();
    owner.save();
    const std::string before = inTheAccount();
    // The first question goes to this empty account, whose answer would allow a copy to be made.
    const Folder empty;
    Phone other(GetParam(), empty, {.trophies = 3, .level = 70, .coins = 5000});
    other.cloud().takes = 3000;
    // The order matters: the question leaves, the account changes under it, and the answer comes
    // three seconds later, within the five waited below. If it were taken for an answer of the new
    // account, the owner's copy would be overwritten.
    other.scene().cloud->account.refresh();
    other.handset->phone.cloud.account = device::Documents(account.path);
    other.away(60);
    other.wait(5000);
    EXPECT_TRUE(inTheAccount() == before);
}

/** Who changes phones has both in his hands. */
TEST_P(TwoPhones, NothingYetIsAskedAnewBeforeAnythingIsReplaced) {
    // After the other phone has saved, the player presses the save key at once, comes back to the
    // phone before he does, or comes back while the account can't be read.
    enum Way { saves, returns, failsToRead };
    for (const Way way : {saves, returns, failsToRead}) {
        SCOPED_TRACE(way);
        // A new folder for each pass, or the second would begin with the copy of the first; it
        // stands before the phones that refer to it.
        const Folder shared;
        Phone fresh(GetParam(), shared, {.trophies = 0, .level = 8, .coins = 10});
        fresh.open();
        ASSERT_TRUE(fresh.says(fresh.game().isApple ? "saveOnceiOS" : "saveOnceAndroid"));
        Phone old(GetParam(), shared, {.trophies = 3, .level = 70, .coins = 5000});
        old.open();
        old.save();

        fresh.cloud().fails = way == failsToRead;
        if (way != saves) fresh.away(5);
        // Just the way that returns and can read has the new numbers on show. Pressing at once,
        // the player still sees the old state, and yet the warning must come in all three.
        EXPECT_EQ(fresh.dialog().statistics[0]->letters() == "3  [70 / 400]", way == returns);
        fresh.press(fresh.dialog().saveButton);
        EXPECT_TRUE(fresh.dialog().triangle->visible);
    }
}

TEST_P(TwoPhones, AFailedSaveLeavesTheOldCopyAndItsDate) {
    Phone phone(GetParam(), account, {.trophies = 1, .level = 20, .coins = 100});
    phone.open();
    phone.save();
    const std::string before = inTheAccount();
    const std::string date = phone.dialog().date->letters();
    // First the account refuses, then it doesn't answer at all.
    for (const bool silent : {false, true}) {
        phone.cloud().fails = !silent;
        phone.cloud().silent = silent;
        // If the save went through after all, the statistics would show 1 instead of 100.
        phone.game().money = 1;
        phone.wait(3000);
        phone.save();
        if (silent) {
            phone.handset->back();  // a transfer can't be left
            EXPECT_TRUE(phone.scene().cloud->dialog);
            // Long enough for the dialog to give up waiting.
            phone.wait(20000);
        }
        // A question that is still open is put away first; the cross must not close the dialog,
        // whose date and numbers are looked at next.
        if (phone.dialog().confirmButton->visible) phone.press(phone.dialog().panel.cross);
        EXPECT_EQ(phone.dialog().date->letters(), date) << silent;
        EXPECT_EQ(phone.dialog().statistics[1]->letters(), "100");
        EXPECT_TRUE(inTheAccount() == before);
    }
    EXPECT_TRUE(phone.closes());
}

/** An account that can't be read may hold the better game. */
TEST_P(TwoPhones, WhatCantBeReadIsOverwrittenOnlyAfterAWarning) {
    Phone phone(GetParam(), account, {.trophies = 0, .level = 2, .coins = 1});
    phone.cloud().fails = true;
    phone.open();
    phone.press(phone.dialog().loadButton);
    // There is nothing that could be loaded, so the question doesn't even come up. Saving stays
    // possible, as the next lines show, but with the warning.
    EXPECT_FALSE(phone.dialog().confirmButton->visible);
    phone.press(phone.dialog().saveButton);
    EXPECT_TRUE(phone.dialog().triangle->visible);
    phone.press(phone.dialog().panel.cross);
    EXPECT_TRUE(phone.closes());

    // The same phone and the same empty account, now readable: it is known that nothing gets lost,
    // and the warning is gone.
    phone.cloud().fails = false;
    phone.open();
    phone.press(phone.dialog().saveButton);
    EXPECT_FALSE(phone.dialog().triangle->visible);  // there is none
}

TEST_P(TwoPhones, WhoeverTapsOnIsAskedAllTheSame) {
    Phone first(GetParam(), account, {.trophies = 3, .level = 70, .coins = 5000});
    first.open();
    first.save();
    const std::string before = inTheAccount();
    Phone second(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
    second.open();
    for (const bool saves : {true, false}) {
        const double inner = saves ? 0.2 : 0.8;  // the confirmation comes between the two keys
        // The finger taps on at the side of the key where the confirmation appears, 0.2 across the
        // save key and 0.8 across the load key. The taps after the first must not confirm
        // anything.
        second.tapOn(saves ? second.dialog().saveButton : second.dialog().loadButton, inner, 0.6);
        second.wait(2000);
        ASSERT_TRUE(second.scene().cloud->dialog);
        EXPECT_TRUE(second.dialog().confirmButton->shown());
        EXPECT_TRUE(inTheAccount() == before);
        second.press(second.dialog().panel.cross);
        second.wait(1000);
    }
    // Had a tap confirmed the load, it would be 3.
    EXPECT_EQ(second.game().achievementProgress[Task::trophies], 0);
}

TEST_P(TwoPhones, AnAccountThatNeverAnswersKeepsNobody) {
    Phone phone(GetParam(), account, {.trophies = 0, .level = 2, .coins = 1});
    phone.cloud().silent = true;
    phone.open();
    phone.wait(60'000);
    // Even after a minute without an answer the save key isn't offered, but the cross still works.
    EXPECT_FALSE(phone.dialog().saveButton->visible);
    EXPECT_TRUE(phone.closes());
}

/** Neither who he is nor what he has saved is told. */
TEST_P(TwoPhones, NobodyWaitsLongForAWordOfTheAccount) {
    Phone phone(GetParam(), account, {.trophies = 0, .level = 2, .coins = 1});
    // Both have to fall silent: the game network knows who he is, the cloud what he has saved.
    const auto silence = [&phone](bool silent) {
        phone.cloud().silent = phone.handset->phone.gameNetwork.silent = silent;
    };
    // The first pass has a player who is already signed in, the second takes both marks away
    // before the dialog opens.
    for (const bool stranger : {false, true}) {
        SCOPED_TRACE(stranger ? "a stranger" : "somebody it knows");
        silence(true);
        if (stranger) phone.game().googlePlayLoginDone = phone.game().cloudInitDone = false;
        phone.open();
        EXPECT_TRUE(phone.says("connecting"));
        // The words change somewhere between the 1.5 seconds of open() and the end of this wait,
        // 17.5 seconds after the dialog was opened.
        phone.wait(16'000);
        EXPECT_TRUE(phone.says("connectionFailed"));

        silence(false);
        // The stranger closes the dialog and opens it again; whoever is known just leaves the game
        // for five seconds, and the open dialog asks anew. Either way the save key has to come
        // back.
        if (stranger) {
            EXPECT_TRUE(phone.closes());
            phone.open();
        } else {
            phone.away(5);
        }
        phone.wait(1000);
        EXPECT_TRUE(phone.dialog().saveButton->shown());
        EXPECT_TRUE(phone.closes());
    }
}

TEST_P(TwoPhones, ACopyThatDoesntFitLeavesTheGameAlone) {
    Phone phone(GetParam(), account, {.trophies = 0, .level = 9, .coins = 77});
    // The first text is no record at all, the second can be read as one but doesn't fit this game.
    for (const char* text : {"damaged", R"({"v":"00080","a1":[1,1,1,9]})"}) {
        // A result that counts as false means that the text was written; both names, so that each
        // profile finds it.
        ASSERT_FALSE(phone.cloud().account.replace("savegame", text));
        ASSERT_FALSE(phone.cloud().account.replace("autosave", text));
        phone.open();
        phone.load();
        // Instead of the other game comes an alert. The dialog stays open behind it, which is why
        // it can be closed below.
        ASSERT_TRUE(phone.handset->phone.alerts.open());
        phone.handset->phone.alerts.answer(1);
        EXPECT_EQ(phone.game().factory[1].factoryLevel, 9);
        // A successful load would have led to the floor.
        EXPECT_EQ(phone.game().selectedTab, menuTab);
        EXPECT_TRUE(phone.closes());
        phone.scene().cloud->account.refresh();
        phone.wait(300);
        EXPECT_EQ(inTheAccount(), text);  // nor is it replaced unasked
    }
}

/** A newer game made it; the player sees at least how old it is. */
TEST_P(TwoPhones, ACopyThatDoesntFitTellsItsDate) {
    const std::string date = "12/20/25  19:55:02";
    for (const char* name : {"savegame", "autosave"})
        std::ofstream(account / name) << R"({"v":"00080","cloudSaveDate":")" + date + R"(","a1":[1,1,1,9]})";
    Phone phone(GetParam(), account, {.trophies = 0, .level = 9, .coins = 77});
    phone.open();
    EXPECT_EQ(phone.dialog().date->letters(), date);
    // The dialog is closed before the language changes, since the date is asked for again after a
    // new opening: month first above, day first with dots below, the time the same.
    EXPECT_TRUE(phone.closes());
    phone.game().locale = "DE";
    phone.open();
    EXPECT_EQ(phone.dialog().date->letters(), "20.12.25  19:55:02");
}

/** The answer to an early question, a new sign-in and the back key change nothing any more. */
TEST_P(TwoPhones, WhatIsBeingLoadedStaysWhatThePlayerSaw) {
    Phone first(GetParam(), account, {.trophies = 3, .level = 70, .coins = 5000});
    first.open();
    first.save();
    Phone second(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
    second.open();
    second.press(second.dialog().loadButton);
    // Sends another question while the confirmation is already open; then the account is emptied,
    // so that its answer, like the one after a new sign-in, speaks of no copy.
    second.dialog().look();
    ASSERT_FALSE(second.cloud().account.replace("savegame", ""));
    ASSERT_FALSE(second.cloud().account.replace("autosave", ""));
    const auto signInAgain = [&second] {
        second.scene().cloud->achievements.signIn(false);
        second.wait(100);
    };
    signInAgain();
    second.press(second.dialog().confirmButton);
    signInAgain();
    // The transfer has begun, so the back key must not stop it. Level 70 below is what the player
    // saw when he pressed the key, though the account holds nothing any more.
    second.handset->back();
    second.wait(1000);
    EXPECT_EQ(second.game().factory[1].factoryLevel, 70);
    second.open();
    second.handset->back();
    // Closing a second time, while the back key is already closing the dialog, must do no harm.
    second.scene().cloud->closeDialog();
    second.wait(1000);
    EXPECT_FALSE(second.scene().cloud->dialog);
}

/** The store's word may come at any time: a parent has said yes. */
TEST_P(TwoPhones, WhatIsPaidForWhileAGameIsLoadedIsInThatGame) {
    Phone first(GetParam(), account, {.trophies = 3, .level = 70, .coins = 5000});
    first.open();
    first.save();
    Phone second(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
    while (second.handset->phone.alerts.open()) second.handset->phone.alerts.answer(1);
    second.open();
    second.press(second.dialog().loadButton);
    // Pressed singly and not with load(), whose wait would let the change of games end before the
    // purchase.
    second.press(second.dialog().confirmButton);
    second.scene().store->cashDesk->buy(1);
    ASSERT_TRUE(second.handset->phone.alerts.open());
    second.handset->phone.alerts.answer(1);
    second.wait(10'000);
    EXPECT_EQ(second.game().achievementProgress[Task::trophies], 3);
    // Exactly once: not lost with the game that is replaced, and not given to both.
    EXPECT_EQ(second.game().bills, goodsAt(1).bills);
}

/** He finds his old game, which goes on. */
TEST_P(TwoPhones, WhoIsCalledAwayWhileTheScreenGrowsDarkCanStillBuy) {
    Phone phone(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
    while (phone.handset->phone.alerts.open()) phone.handset->phone.alerts.answer(1);
    phone.open();
    phone.save();
    phone.press(phone.dialog().loadButton);
    phone.press(phone.dialog().confirmButton);
    // He leaves a quarter of a second after confirming, in the middle of the change, and stays
    // away for 400 seconds.
    phone.away(400);
    ASSERT_FALSE(phone.scene().cloud->dialog);
    // A load left half done must not block the cash desk; the bills have to arrive in the game
    // that goes on.
    phone.scene().store->cashDesk->buy(slot::package1);
    phone.handset->phone.alerts.answer(1);
    phone.wait(1000);
    EXPECT_EQ(phone.game().bills, goodsAt(slot::package1).bills);
}

TEST_P(TwoPhones, ALoadedGameStaysThoughNothingWasEarnedInIt) {
    Phone first(GetParam(), account, {.trophies = 0, .level = 1, .coins = 0});
    first.open();
    first.save();
    Phone second(GetParam(), account, {.trophies = 3, .level = 70, .coins = 5000});
    // This phone gets a backup of a far better game. After the load it must not be fetched back in
    // place of the poorer one.
    second.game().achievementProgress[Task::harvests] = 50;
    second.scene().saver->backUpAfter(0);
    second.wait(500);
    second.open();
    second.load();
    // The trophies are looked at right after the load, and again after the phone was killed and
    // started.
    for (int starts = 0; starts < 2; ++starts) {
        EXPECT_EQ(second.game().achievementProgress[Task::trophies], 0);
        second.handset.reset();  // killed
        second.start();
        second.wait(6000);
    }
}

/** Between the look at the account and its answer another phone may have saved a better game. */
TEST_P(TwoPhones, WhoeverSavesIsWarnedOfWhatCameMeanwhile) {
    // This phone has seen the account empty, and that is what it still knows when the other one
    // saves.
    Phone second(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
    second.open();
    EXPECT_TRUE(second.closes());
    Phone first(GetParam(), account, {.trophies = 3, .level = 70, .coins = 5000});
    first.open();
    first.save();

    second.cloud().silent = true;
    second.open();
    // The old knowledge isn't enough to ask for a confirmation, so at first the key leads to
    // nothing visible.
    second.press(second.dialog().saveButton);
    EXPECT_FALSE(second.dialog().confirmButton->visible) << "before there is an answer";
    second.wait(16'000);
    // With the silence over 16 seconds long the player may go on, but warned, as nobody knows what
    // lies there.
    EXPECT_TRUE(second.dialog().confirmButton->visible && second.dialog().triangle->visible);
    second.cloud().silent = false;
    // Now the account answers, and the warning stays for another reason: the copy is better than
    // this game.
    second.dialog().look();
    second.wait(100);
    EXPECT_TRUE(second.dialog().triangle->visible);
    second.press(second.dialog().panel.cross);
    EXPECT_EQ(second.dialog().statistics[0]->letters(), "3  [70 / 400]");

    // And he who loads sees what was saved after his question.
    second.press(second.dialog().loadButton);
    first.game().money = 7000;
    // The first phone's dialog has been open since its last save, so it can save again at once.
    first.save();
    second.dialog().look();
    second.wait(100);
    second.press(second.dialog().panel.cross);
    EXPECT_EQ(second.dialog().statistics[1]->letters(), "7000");
}

/** Also when the account doesn't answer the next time. */
TEST_P(TwoPhones, ACopyThatWasMadeUnaskedIsKnown) {
    Phone phone(GetParam(), account, {.trophies = 1, .level = 20, .coins = 100});
    phone.open();
    phone.save();
    EXPECT_TRUE(phone.closes());
    // Different from what was saved by hand, so that the dialog can't pass off the old numbers as
    // the new ones.
    phone.game().factory[1].factoryLevel = 30;
    phone.scene().cloud->account.refresh();
    phone.wait(500);
    phone.cloud().silent = true;
    phone.open();
    // The account is silent, so the level 30 must come from what the phone noted when it made the
    // copy by itself.
    EXPECT_EQ(phone.dialog().statistics[0]->letters(), "1  [30 / 200]");
}

/** What lies finished on the tables comes along; an event begins anew, with none of its coins. */
TEST_P(TwoPhones, TheFactoryComesWithWhatWasMadeInIt) {
    Phone first(GetParam(), account, {.trophies = 1, .level = 70, .coins = 5000});
    // The work is stopped first, or it would go on changing the table that is filled by hand here.
    first.scene().floor->workLoop->stopCurrentFactoryWork();
    WorkerStats& table = first.game().factory[1].workerStats[5];
    table.readyCount = 6;
    // The stack counts from 1. Six pieces that are worth 60 together lie on the table.
    for (int i = 1; i <= 6; ++i) table.readyStack[i] = 1;
    table.stackValue = 60;
    first.game().money2 = 900;
    first.open();
    first.save();
    Phone second(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
    second.open();
    second.load();
    // At least six, as the workers may have made more since the game was loaded.
    EXPECT_GE(second.scene().floor->workers[5]->slot().readyCount, 6);
    EXPECT_EQ(second.game().workerOrder, first.game().workerOrder);  // the same people ask for work
    EXPECT_EQ(second.game().money2, 0);
}

/** From wherever the player was, the other game begins in its first factory. */
TEST_P(TwoPhones, AGameCanBeLoadedFromTheGymAndFromAnotherFactory) {
    Phone first(GetParam(), account, {.trophies = 1, .level = 70, .coins = 5000});
    first.open();
    first.save();
    for (const bool gym : {true, false}) {
        Phone second(GetParam(), account, {.trophies = 0, .level = 8, .coins = 10});
        openFactories(second.game(), 2);
        GymDoor& door = *second.scene().floor->gymDoor;
        // A bare view stands in for the gym, which is enough to be inside it.
        door.buildGym = [&second] { return std::make_unique<View>(second.handset->stage); };
        second.game().networkTimeAvailable = true;
        second.game().networkTimeOffset = 0;
        if (gym) {
            second.scene().floor->tabSwitch->selectTab(shopTab);
            door.enterGym();
        } else
            second.scene().floor->factorySwitch->changeFactory(2);
        second.wait(3000);
        ASSERT_EQ(inGym(second.game()), gym);
        // Not with open(), which goes by the tabs of the floor and can't be used from the gym.
        second.scene().cloud->openDialog();
        second.wait(1500);
        second.load();
        EXPECT_FALSE(inGym(second.game()));
        EXPECT_EQ(second.game().currentFactory, 1);
        // The second factory belonged to the game that was replaced and must not stay open.
        EXPECT_EQ(factoriesOpen(second.game()), 1);
        EXPECT_EQ(second.game().factory[1].factoryLevel, 70);
        EXPECT_TRUE(second.scene().floor->workers[5]->group->shown());
        EXPECT_TRUE(second.game().uiActive);
        second.putAside();
        const double before = second.game().money;
        // The loaded game has to react to fingers and earn something, not just look right. At most
        // 300 taps are made, with one on the boss at every twentieth, and the loop ends as soon as
        // there is more money.
        for (int i = 0; i < 300 && second.game().money <= before; ++i) {
            second.tap(second.width() / 2, 0.8 * second.height());
            if (i % 20 == 0) second.tap(second.scene().floor->boss->body);
        }
        EXPECT_GT(second.game().money, before);
    }
}

// The names serve twice, as profiles for the phones and as endings of the test names, so they may
// hold just letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(Phones, TwoPhones, testing::Values("android", "apple", "tablet"),
                         [](const auto& phone) { return std::string(phone.param); });

// On this profile a request for the dialog must come to nothing, and a check over the whole range
// of achievements must neither report one nor sign anybody in.
TEST(AmazonPhone, HasNoCloudAndNoGameNetwork) {
    Player player("amazon");
    player.wait(8000);
    player.scene().cloud->openDialog();
    EXPECT_FALSE(player.scene().cloud->dialog);
    player.scene().cloud->achievements.check(1, numberOfAchievements);
    EXPECT_TRUE(player.handset->phone.gameNetwork.achievements.empty());
    EXPECT_FALSE(player.handset->phone.gameNetwork.signedIn());
}

}  // namespace
