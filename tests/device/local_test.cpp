/*
 * Plays both sides of a LocalDevice: the game asks through `device`, while the test acts as player
 * and outside world through `phone`, pressing alert buttons or taking the network away. Answers
 * are handed out by phone.poll(), and time stands still unless pass() moves the clock, so each
 * test decides when something happens. Most tests collect what they are told in a list and compare
 * it, which checks number and order as well.
 */
#include "device/local.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "folder.h"

using namespace device;
using testing::ElementsAre;
using testing::IsEmpty;
using State = Transaction::State;

namespace {

class LocalDeviceTest : public testing::Test {
  protected:
    void pass(std::int64_t milliseconds) {
        // Polls after every 10 ms, so pass(100) makes ten turns; a time between two steps is
        // rounded up, 15 to 20.
        for (const auto end = clock.now() + milliseconds; clock.now() < end;) {
            clock.advance(10);
            phone.poll();
        }
    }

    // The order counts: documents needs the folder, and phone needs the documents and the clock,
    // so each is made before its user and destroyed after it.
    Folder folder;
    stage::HandClock clock{784'111'777};  // Sun, 06 Nov 1994 08:49:37
    Documents documents{folder.path};
    LocalDevice phone{Profile{}, documents, clock};
    Device& device = phone.device;
};

TEST_F(LocalDeviceTest, AnswersComeOnALaterTurnOnce) {
    int answers = 0;
    // Takes arguments of any number and type, so it fits every callback below.
    const auto count = [&](const auto&...) { ++answers; };
    // The order matters at the end: the last question asks for a permission that the one before it
    // has settled, so it needs no button and must still be answered.
    const std::vector<std::function<void()>> questions{
        [&] { device.http.head("https://nowhere", count); },
        [&] { device.http.get("https://nowhere", folder / "file", count); },
        [&] { device.reachability.check(count); },
        [&] { device.store.load({"pack"}, count); },
        [&] { device.gameNetwork.signIn(true, count); },
        [&] { device.gameNetwork.load(count); },
        [&] { device.cloud.start(count); },
        [&] { device.cloud.read("game", count); },
        [&] { device.cloud.write("game", {}, count); },
        [&] { device.alerts.show({.buttons = {"OK"}}, count), phone.alerts.answer(1); },
        [&] { device.share.show({}, count), phone.alerts.answer(1); },
        [&] { device.permissions.ask(Permission::tracking, {}, count), phone.alerts.answer(1); },
        [&] { device.permissions.ask(Permission::tracking, {}, count); },
    };
    for (std::size_t i = 0; i < questions.size(); ++i) {
        answers = 0;
        questions[i]();
        // Holds even for the alerts, whose button has been pressed by now: the press alone does
        // not call back.
        EXPECT_EQ(answers, 0) << "question " << i;
        pass(5000);
        // Five seconds of polling would also bring out a second answer.
        EXPECT_EQ(answers, 1) << "question " << i;
    }
}

TEST_F(LocalDeviceTest, WhatAnAnswerAsksWaitsForTheNextTurn) {
    int deep = 0;
    // Asks again from inside its own answer. If poll() served new questions in the same turn, it
    // would not come to an end here; instead each poll goes one deeper.
    std::function<void(bool)> again = [&](bool) {
        ++deep;
        device.reachability.check(again);
    };
    device.reachability.check(again);
    phone.poll();
    EXPECT_EQ(deep, 1);
    phone.poll();
    EXPECT_EQ(deep, 2);
}

TEST_F(LocalDeviceTest, AServerOfPaperTellsTheTimeOfTheClock) {
    const std::string url = "https://events/index.json";
    const std::string file = folder / "index.json";
    std::vector<HttpAnswer> answers;
    const auto keep = [&](const HttpAnswer& answer) { answers.push_back(answer); };
    phone.http.pages[url] = {.body = "{}"};
    phone.http.pages["https://events/none"] = {.body = "none", .status = 404};
    device.http.head(url, keep);
    device.http.get(url, file, keep);
    device.http.get("https://events/none", file, keep);
    // One turn answers all three, in the order in which they were asked.
    phone.poll();
    ASSERT_EQ(answers.size(), 3U);
    // The clock has not moved since the fixture set it, so this is its starting time.
    EXPECT_EQ(answers[0].header("Date"), "Sun, 06 Nov 1994 08:49:37 GMT");
    EXPECT_TRUE(answers[1].ok());
    EXPECT_EQ(answers[2].status, 404);
    std::string text;
    EXPECT_FALSE(documents.read("index.json", text));
    // The page with status 404 was asked for into the same file, and its text "none" must not have
    // replaced this.
    EXPECT_EQ(text, "{}");
}

TEST_F(LocalDeviceTest, TellsWhenTheNetworkGoesAndComes) {
    phone.reachability.pretend = true;
    std::vector<bool> told;
    device.reachability.watch([&](bool connected) { told.push_back(connected); });
    pass(100);
    phone.reachability.pretend = false;
    pass(100);
    phone.reachability.pretend = true;
    pass(100);
    // The first entry is the state found at the beginning; after that just changes are told,
    // though each stretch polls ten times.
    EXPECT_THAT(told, ElementsAre(true, false, true));
}

TEST_F(LocalDeviceTest, AlertsWaitForOneAnother) {
    std::vector<int> buttons;
    const auto keep = [&](int button) { buttons.push_back(button); };
    device.alerts.show({.title = "first", .buttons = {"Yes", "No"}}, keep);
    device.alerts.show({.title = "second", .buttons = {"OK"}}, keep);
    EXPECT_EQ(phone.alerts.open()->title, "first");
    // Buttons count from 1, so this is "No"; 0 closes an alert without any of them. The next alert
    // opens at once, while the callbacks wait for the poll.
    phone.alerts.answer(2);
    EXPECT_EQ(phone.alerts.open()->title, "second");
    phone.alerts.answer(0);
    EXPECT_EQ(phone.alerts.open(), nullptr);
    phone.poll();
    EXPECT_THAT(buttons, ElementsAre(2, 0));
}

TEST_F(LocalDeviceTest, APermissionIsAskedForOnce) {
    std::vector<Permitted> told;
    const auto keep = [&](Permitted answer) { told.push_back(answer); };
    EXPECT_EQ(device.permissions.state(Permission::reminders), Permitted::undecided);
    device.permissions.ask(Permission::reminders, {}, keep);
    // The second button refuses.
    phone.alerts.answer(2);
    phone.poll();
    device.permissions.ask(Permission::reminders, {}, keep);
    // The decision is remembered: no alert opens, but the callback still hears it on the next
    // turn.
    EXPECT_EQ(phone.alerts.open(), nullptr);
    phone.poll();
    EXPECT_THAT(told, ElementsAre(Permitted::no, Permitted::no));
    EXPECT_EQ(device.permissions.state(Permission::tracking), Permitted::undecided);
    // Shares nothing with the first phone but the documents and the clock, so the decision must
    // have been kept in the documents.
    const LocalDevice later(Profile{}, documents, clock);  // the game has ended, and begins again
    EXPECT_EQ(later.permissions.state(Permission::reminders), Permitted::no);
}

// Adds a started store, and a list of every transaction that it tells.
class StoreTest : public LocalDeviceTest {
  protected:
    StoreTest() {
        device.store.start([this](const Transaction& one) { told.push_back(one); });
        // Whatever the start itself tells is dropped, so that each test begins with an empty list.
        phone.poll();
        told.clear();
    }
    // Button 1 pays and 2 cancels. The store's alert must be open as soon as buy() returns, since
    // it is answered without a turn in between.
    void buy(int button) {
        device.store.buy("pack");
        phone.alerts.answer(button);
        pass(20);
    }
    std::vector<State> states() {
        std::vector<State> result;
        // Empties `told` as well, so anything else of interest, such as the error, has to be read
        // before this is called.
        for (const auto& one : std::exchange(told, {})) result.push_back(one.state);
        return result;
    }
    std::vector<Transaction> told;
};

TEST_F(StoreTest, SellsAThingAgainOnlyWhenItWasConsumed) {
    buy(2);
    EXPECT_THAT(states(), ElementsAre(State::cancelled));
    buy(1);
    EXPECT_THAT(states(), ElementsAre(State::purchased));
    // No button is pressed this time: the pack is still owned, and the store refuses by itself.
    device.store.buy("pack");
    phone.poll();
    EXPECT_EQ(told.at(0).error, 7);
    EXPECT_THAT(states(), ElementsAre(State::failed));
    // Restoring tells the owned pack as purchased once more; the consuming asked in the same turn
    // is told after it.
    device.store.restore();
    device.store.consume("pack");
    phone.poll();
    EXPECT_THAT(states(), ElementsAre(State::purchased, State::consumed));
    device.store.consume("pack");
    phone.poll();
    EXPECT_EQ(told.at(0).error, 8);
    // The failed consuming is still in the list and would otherwise appear among the next states.
    told.clear();
    buy(1);
    EXPECT_THAT(states(), ElementsAre(State::purchased));
}

TEST_F(StoreTest, OfflineItSellsNothing) {
    phone.store.offline = true;
    // Filled beforehand, so that an empty list at the end proves that the callback came.
    std::vector<Product> products{{"old"}};
    device.store.load({"pack"}, [&](const auto& loaded) { products = loaded; });
    device.store.buy("pack");
    pass(1000);
    EXPECT_THAT(products, IsEmpty());
    EXPECT_EQ(told.at(0).error, 2);
    EXPECT_EQ(phone.alerts.open(), nullptr);
}

TEST_F(LocalDeviceTest, AnAdvertisementCoversTheGameUntilItsEnd) {
    std::vector<AdEvent> told;
    device.ads.start("key", "", false, [&](AdEvent event) { told.push_back(event); });
    // Nothing has been loaded yet, so showing must fail, and must say so.
    device.ads.showVideo();
    pass(100);
    EXPECT_THAT(std::exchange(told, {}), ElementsAre(AdEvent::started, AdEvent::showFailed));

    // The second round uses a player who leaves before the end: he covers the game for a while
    // too, but earns no reward.
    for (const bool impatient : {false, true}) {
        phone.ads.impatient = impatient;
        device.ads.loadVideo();
        pass(2000);
        device.ads.askVideo();
        pass(100);
        device.ads.showVideo();
        pass(100);
        EXPECT_TRUE(phone.covered());
        pass(10'000);
        EXPECT_FALSE(phone.covered());
        auto expected = std::vector{AdEvent::loaded, AdEvent::ready, AdEvent::rewarded, AdEvent::closed};
        // Takes out `rewarded`, the third entry; loaded, ready and closed remain.
        if (impatient) expected.erase(expected.begin() + 2);
        EXPECT_EQ(std::exchange(told, {}), expected);
    }
}

TEST_F(LocalDeviceTest, ThePlayerMustAgreeOnceToBeSignedIn) {
    std::vector<SignIn> told;
    // Unasked, the first try can't sign him in. The second may ask and succeeds, and the third
    // succeeds without asking because he has agreed.
    for (const bool ask : {false, true, false}) {
        device.gameNetwork.signIn(ask, [&](SignIn answer) { told.push_back(answer); });
        phone.poll();
    }
    EXPECT_THAT(told, ElementsAre(SignIn::needsPlayer, SignIn::done, SignIn::done));
    device.gameNetwork.unlock("first");
    // Tells an answer with an empty list from no answer at all.
    std::optional<std::vector<Achievement>> loaded;
    device.gameNetwork.load([&](const auto& list) { loaded = list; });
    phone.poll();
    ASSERT_TRUE(loaded);
    EXPECT_TRUE(loaded->at(0).completed);
}

TEST_F(LocalDeviceTest, ThePlayerPicksACopyInTheCloud) {
    phone.cloud.account.replace("autosave", "a save");
    std::vector<CloudAnswer> told;
    // The one saved copy is button 1; the button after it closes the choice without a copy.
    for (const int button : {1, 2}) {
        device.cloud.pick("Brontell!", [&](const CloudAnswer& answer) { told.push_back(answer); });
        phone.alerts.answer(button);
        phone.poll();
    }
    ASSERT_EQ(told.size(), 2U);
    EXPECT_EQ(told[0].text, "a save");
    EXPECT_EQ(told[1].result, CloudAnswer::Result::closed);
}

TEST_F(LocalDeviceTest, TheCloudTellsWhatIsMissingFromWhatFailed) {
    using Result = CloudAnswer::Result;
    std::vector<CloudAnswer> told;
    const auto keep = [&](const CloudAnswer& answer) { told.push_back(answer); };
    device.cloud.read("game", keep);
    // All three are asked before the poll and carried out in order, so the first finds nothing and
    // the third finds this save.
    device.cloud.write("game", {.text = "a save"}, keep);
    device.cloud.read("game", keep);
    phone.poll();
    // The save is still there, so the answer must be `failed` and not `missing`: a game that took
    // one for the other could believe that there is nothing to lose.
    phone.cloud.fails = true;
    device.cloud.read("game", keep);
    phone.poll();
    ASSERT_EQ(told.size(), 4U);
    EXPECT_EQ(told[0].result, Result::missing);
    EXPECT_EQ(told[2].text, "a save");
    EXPECT_EQ(told[3].result, Result::failed);
}

}  // namespace
