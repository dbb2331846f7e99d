/*
 * Tests how the game learns the true time from the date header of a server's answer. One test
 * reads headers alone; the others let a player's NetworkTime ask a pretended server and look at
 * the offset it stores in the game. That offset is server time minus the phone's clock, and it
 * stays empty until a readable answer has come.
 */
#include "scene/network_time.h"

#include <gtest/gtest.h>

#include "game/countdowns.h"
#include "game/server_date.h"
#include "game/training.h"
#include "player.h"
#include "scene/game_ads.h"

namespace {

// No seconds means that the header must be refused.
struct Dated {
    const char* header;
    std::optional<Seconds> seconds;
};

// Among the readable ones are a leap day and a date too late for signed 32-bit seconds. Refused
// are a missing zone, an unknown month, a day that February lacks, a year too large, and nothing
// at all.
TEST(ServerDate, IsReadAsTheServerWroteIt) {
    for (const auto& [header, seconds] :
         {Dated{"Thu, 01 Jan 1970 00:00:00 GMT", 0}, Dated{"Thu, 29 Feb 2024 12:30:15 GMT", 1709209815},
          Dated{"Mon, 01 Mar 2100 00:00:00 GMT", 4107542400}, Dated{"Tue, 15 Nov 1994 08:12:31", {}},
          Dated{"Tue, 15 Nev 1994 08:12:31 GMT", {}}, Dated{"Tue, 31 Feb 2023 08:12:31 GMT", {}},
          Dated{"Tue, 15 Nov 99999999999999 08:12:31 GMT", {}}, Dated{"", {}}})
        EXPECT_EQ(serverDate(header), seconds) << header;
    // Apart from its endless weekday this header is well formed, so the length alone must make it
    // fail.
    EXPECT_FALSE(serverDate(std::string(50'000, 'A') + ", 15 Nov 1994 08:12:31 GMT"));
}

class NetworkTimeTest : public testing::Test {
  protected:
    NetworkTimeTest() {
        player.wait(3000);
        time().server = "http://events";
        // Sorts each measurement by its flag, so tests can tell one that calls for a refresh of
        // the events from a mere answer.
        heard = time().measured.listen([this](bool refresh) { (refresh ? refreshes : answers)++; });
    }
    NetworkTime& time() { return *player.scene().networkTime; }
    void serve(const std::string& date) {
        // Until this is called the server has no such page, and requests go unanswered.
        player.handset->phone.http.pages["http://events/index.json"] = {.headers = {{"date", date}}};
    }

    Player player;
    int answers = 0;
    int refreshes = 0;
    std::shared_ptr<void> heard;
};

TEST_F(NetworkTimeTest, IsMeasuredEvenWhereThePhoneOnlySaysThatItIsOnline) {
    ASSERT_TRUE(player.game().networkTimeAvailable);  // the phone's word, without any measurement
    ASSERT_FALSE(player.game().networkTimeOffset);
    serve("Tue, 14 Nov 2023 22:13:20 GMT");  // 1,700,000,000
    EXPECT_TRUE(time().checkTime());
    player.wait(100);
    ASSERT_TRUE(player.game().networkTimeOffset);
    EXPECT_NEAR(*player.game().networkTimeOffset, 1'700'000'000.0 - player.clock.today(), 1);
    EXPECT_EQ(refreshes, 1);

    // Already measured, so nothing is asked until forget() is called.
    EXPECT_FALSE(time().checkTime());
    // The last refresh was a minute before the server's time, so the next measurement must count
    // as an answer and not as a refresh.
    player.game().eventData.lastEventRefreshTime = 1'700'000'000 - 60;
    player.game().eventData.remoteEventIdReceived = true;
    time().forget();
    EXPECT_TRUE(time().checkTime());
    player.wait(100);
    EXPECT_EQ(answers, 1);
}

TEST(NetworkTimeOfPhones, IsKnownAgainOnceTheNetworkIsBack) {
    for (const char* phone : {"apple", "android"}) {
        Player player(phone);
        player.wait(9000);
        Game& game = player.game();
        game.achievementProgress[Task::trophies] = 1;
        NetworkTime& time = *player.scene().networkTime;
        time.server = "http://events";
        const auto network = [&](bool connected) {
            player.handset->phone.reachability.pretend = connected;
            player.scene().gameAds->checkAdAvailability();  // on Android they look for it
            player.wait(1000);
        };
        network(false);
        EXPECT_FALSE(game.networkTimeAvailable) << phone;
        player.handset->phone.http.pages["http://events/index.json"] = {
            .headers = {{"date", "Tue, 14 Nov 2023 22:13:20 GMT"}}};
        network(true);
        EXPECT_TRUE(game.networkTimeAvailable && game.networkTimeOffset) << phone;
    }
}

TEST_F(NetworkTimeTest, IsAskedForUntilTheServerAnswersWhereItIsNeeded) {
    for (const int trophies : {0, 1}) {
        player.game().achievementProgress[Task::trophies] = trophies;
        player.handset->phone.http.pages.clear();
        time().checkTime(true);  // the phone has just woken
        player.wait(2000);
        serve("Tue, 14 Nov 2023 22:13:20 GMT");
        // The question was put before the page existed. Only asking again can bring the time, and
        // that is expected with a trophy but not without.
        EXPECT_FALSE(player.game().networkTimeOffset);
        player.wait(10'000);
        EXPECT_EQ(player.game().networkTimeOffset.has_value(), trophies > 0);
    }
}

/** The network tells a phone the time, too. Nobody trains for a year because of that. */
TEST_F(NetworkTimeTest, IsAskedForAnewWhenThePhonesClockIsPutRight) {
    constexpr Seconds day = 86400;
    Game& game = player.game();
    game.achievementProgress[Task::trophies] = 1;
    serve("Tue, 14 Nov 2023 22:13:20 GMT");
    time().checkTime(true);
    player.wait(100);
    const auto known = game.networkTimeOffset;
    player.handset->suspend();
    // The clock went on by 300 during sleep, which mustn't be taken for a change of the clock: the
    // offset stays as it was.
    player.clock.set(player.clock.today() + 300);  // while a phone sleeps, it counts no time of its own
    player.handset->resume();
    player.wait(2000);
    EXPECT_EQ(game.networkTimeOffset, known);
    player.clock.set(player.clock.today() + 365 * static_cast<std::int64_t>(day));
    // For this moment the old offset is added to a clock that is a year ahead. Once the offset is
    // measured anew, the training must still last one day, not a year and a day.
    startTraining(game, player.scene().now());  // before anybody has noticed it
    player.wait(2000);
    EXPECT_NEAR(game.networkTimeOffset.value_or(0), 1'700'000'000.0 - player.clock.today(), 2);
    EXPECT_NEAR(timeLeft(game, Countdown::gym, player.scene().now()).value_or(0), day, 10);
}

TEST_F(NetworkTimeTest, IsNotUsedWhenTheServerSaysNothingOfIt) {
    serve("yesterday");
    // True because the question went out. The unreadable answer then makes the time unavailable,
    // and no listener is told.
    EXPECT_TRUE(time().checkTime(true));
    player.wait(100);
    EXPECT_FALSE(player.game().networkTimeAvailable);
    EXPECT_EQ(answers + refreshes, 0);
}

}  // namespace
