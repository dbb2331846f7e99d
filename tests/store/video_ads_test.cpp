/*
 * Runs the game with a simulated advertising service and checks that a video that was asked for is
 * settled by a reward or a cancel, and that another one can follow. A test creates a player, sets
 * how the service behaves, waits until a video is available, shows it and waits again. Rewards and
 * cancels are counted in the fixture, while the black rectangle, the music and the work timer tell
 * whether the game goes on. The service's settings change between the waits, so their order is
 * part of what is tested.
 */
#include "store/video_ads.h"

#include <algorithm>

#include "floor/employee_board.h"
#include "floor/floor.h"
#include "game/goods.h"
#include "player.h"
#include "scene/sounds.h"
#include "store/cash_desk.h"
#include "store/older_video_ads.h"
#include "store/store.h"

namespace {

// The counters belong to the fixture and not to a player, so a test with several players or videos
// has to reset them or count on from the last value.
class VideoAdsTest : public testing::Test {
  protected:
    // In milliseconds, and long enough for a video to be ready when the service is not slowed
    // down.
    static constexpr int videoWaits = 20000;  // after the start
    static constexpr int settled = 12000;

    // Both functions refer to the fixture, which outlives the players that the tests create as
    // local variables.
    VideoWish wish() {
        return {.videoAdType = "powerup", .reward = [this] { paid++; }, .cancel = [this] { cancelled++; }};
    }
    // Looked up at each use, since the object behind gameAds can be replaced while the player
    // lives.
    static GameAds& ads(Player& player) { return *player.scene().gameAds; }

    int paid = 0;
    int cancelled = 0;
};

TEST_F(VideoAdsTest, EveryEndOfAVideoIsSettled) {
    using device::AdEvent;
    const struct {
        const char* name;
        const char* profile;
        std::function<void(device::LocalAds&)> service;
        int paid, cancelled;
    } cases[] = {
        {"watched", "android", [](auto&) {}, 1, 0},
        {"watched", "amazon", [](auto&) {}, 1, 0},
        {"watched", "apple", [](auto&) {}, 1, 0},
        {"closed early", "android", [](auto& service) { service.impatient = true; }, 0, 1},
        {"closed early", "apple", [](auto& service) { service.impatient = true; }, 0, 1},
        {"can't be shown", "android", [](auto& service) { service.fails = true; }, 0, 1},
        {"can't be shown", "apple", [](auto& service) { service.fails = true; }, 0, 1},
        {"no word", "android", [](auto& service) { service.speechless = true; }, 1, 0},
        {"no word", "apple", [](auto& service) { service.speechless = true; }, 0, 1},
        {"late word", "apple", [](auto& service) { service.late = true; }, 1, 1},
    };
    // The same silence is settled differently: android pays when no word comes, apple cancels. A
    // word that comes late on apple leads to both a cancel and a reward, so there one wish counts
    // twice.
    for (const auto& one : cases) {
        SCOPED_TRACE(std::string(one.name) + " on " + one.profile);
        Player player(one.profile);
        auto& service = player.handset->phone.ads;
        service.network = AdEvent::startedWithUnits;
        player.wait(videoWaits);
        ASSERT_TRUE(ads(player).videoAdAvailable);
        // The fault is set only now, when a video is ready, so that it strikes the showing and not
        // the loading before it.
        one.service(service);
        paid = cancelled = 0;
        ads(player).showVideoAd(wish());
        // The screen is covered within the call itself, before any time passes.
        EXPECT_TRUE(ads(player).fullScreenBlackRect);
        player.wait(settled);
        EXPECT_EQ(paid, one.paid);
        EXPECT_EQ(cancelled, one.cancelled);
        EXPECT_FALSE(ads(player).fullScreenBlackRect);
        // The game below has to go on after the bad ends as well as the good ones, with its music
        // and with its work neither stopped nor paused.
        EXPECT_TRUE(player.handset->stage.audio.playing(stage::Audio::musicChannel));
        EXPECT_TRUE(player.scene().timers.workTimer.running());
        EXPECT_FALSE(player.scene().timers.workTimer.paused());

        // With the faults taken away a new video has to load, so no end may block the request for
        // the next one.
        service.fails = service.impatient = service.speechless = service.late = false;
        player.wait(videoWaits);
        EXPECT_TRUE(ads(player).videoAdAvailable) << "the next one";
    }
}

/** The draw of the day, for one, which can be opened at once. */
TEST_F(VideoAdsTest, WhatBeginsRightAfterAVideoPlaysOn) {
    Player player;
    player.wait(videoWaits);
    const auto music = [&player] { return player.handset->stage.audio.playing(stage::Audio::musicChannel); };
    ads(player).showVideoAd(wish());
    player.wait(1000);
    EXPECT_FALSE(music());
    while (ads(player).fullScreenBlackRect) player.wait(Player::frame);
    // Begun as soon as the rectangle is gone, so that anything the end of the video still does to
    // the music falls into the second that follows. It is declared after the player and therefore
    // destroyed before it, while the sounds still exist.
    const Solo solo(*player.scene().sounds, Tune::draw);
    player.wait(1000);
    EXPECT_TRUE(music());
}

TEST_F(VideoAdsTest, AServiceThatWakesLateStillBringsVideos) {
    using device::AdEvent;
    const std::pair<const char*, AdEvent> services[] = {{"android", AdEvent::started},
                                                        {"apple", AdEvent::started},
                                                        {"apple", AdEvent::startedWithUnits},
                                                        {"apple", AdEvent::startedWithPlacements}};
    for (const auto& [profile, network] : services) {
        for (const int slowness : {3000, 9500, 30000}) {
            SCOPED_TRACE(std::string(profile) + " " + std::to_string(static_cast<int>(network)) + " after " +
                         std::to_string(slowness));
            Player player(profile);
            // Set after the player exists but before any time passes, so that the service wakes as
            // late as the case says.
            player.handset->phone.ads.slowness = slowness;
            player.handset->phone.ads.network = network;
            // At the moment of waking there is no video yet. Nine seconds later there has to be
            // one, after a slowness of 3000 as well as of 30000.
            player.wait(slowness);
            EXPECT_FALSE(ads(player).videoAdAvailable);
            player.wait(9000);
            EXPECT_TRUE(ads(player).videoAdAvailable);
        }
    }
}

/** The first answer may be lost, or come while there is no network. */
TEST_F(VideoAdsTest, AVideoComesThoughTheFirstWasLost) {
    using device::AdEvent;
    for (const AdEvent network :
         {AdEvent::started, AdEvent::startedWithUnits, AdEvent::startedWithPlacements}) {
        SCOPED_TRACE(static_cast<int>(network));
        Player player("apple");
        player.handset->phone.ads.slowness = 20000;
        player.handset->phone.ads.network = network;
        player.handset->phone.reachability.pretend = false;
        // The service wakes after 20 seconds, in the middle of this wait, while there is no
        // network. Once the network is back and the player returns from a short absence, the game
        // has to ask again by itself.
        player.wait(40000);
        EXPECT_FALSE(ads(player).videoAdAvailable);
        player.handset->phone.reachability.pretend = true;
        player.away(60);
        player.wait(45000);
        EXPECT_TRUE(ads(player).videoAdAvailable);
    }
}

TEST_F(VideoAdsTest, TheNextVideoComesThoughTheNetworkWentMeanwhile) {
    for (const char* profile : {"android", "amazon", "apple"}) {
        SCOPED_TRACE(profile);
        Player player(profile);
        player.wait(videoWaits);
        ads(player).showVideoAd(wish());
        player.wait(1000);
        // The network goes while the video plays and stays away beyond its end. The next video
        // therefore has to be fetched after the network's return, without anything else to prompt
        // it.
        player.handset->phone.reachability.pretend = false;
        player.wait(settled);
        player.handset->phone.reachability.pretend = true;
        player.wait(45000);
        EXPECT_TRUE(ads(player).videoAdAvailable);
    }
}

TEST_F(VideoAdsTest, AVideoComesAfterManyFailures) {
    Player player;
    player.handset->phone.ads.fails = true;
    player.wait(100'000);
    EXPECT_FALSE(ads(player).videoAdAvailable);
    player.handset->phone.ads.fails = false;
    // However often it has failed in the 100 seconds before, the next try has to come and succeed
    // within 31. A pause that doubled with each failure and had no upper bound would break this.
    player.wait(31'000);
    EXPECT_TRUE(ads(player).videoAdAvailable);
}

TEST_F(VideoAdsTest, TheNextVideoIsNotPaidByTheLastOne) {
    Player player;
    player.wait(videoWaits);
    ads(player).showVideoAd(wish());
    ads(player).showVideoAd(wish());  // by another finger
    player.wait(5000);
    // Two wishes lead to two calls: one is paid and the other, which found a video already
    // playing, is cancelled.
    EXPECT_EQ(paid, 1);
    EXPECT_EQ(cancelled, 1);
    // From now on a video is closed early, so a further reward could only stem from the earlier
    // one. paid has to stay at 1 while cancelled rises to 2.
    player.handset->phone.ads.impatient = true;
    ASSERT_TRUE(ads(player).videoAdAvailable);
    ads(player).showVideoAd(wish());  // the first one would now be given up
    player.wait(settled);
    EXPECT_EQ(paid, 1);
    EXPECT_EQ(cancelled, 2);
}

TEST_F(VideoAdsTest, AnEarnedRewardOutlivesTheEndOfTheGame) {
    Player player;
    player.wait(videoWaits);
    CashDesk& desk = *player.scene().store->cashDesk;
    desk.buy(slot::package1);  // other saves wait for the backup that follows
    player.wait(20);
    player.handset->phone.alerts.answer(1);
    player.wait(100);
    // The purchase has brought 30 bills, so this reward makes them 31.
    ads(player).showVideoAd({.videoAdType = "shoptv", .reward = [&player] { ++player.game().bills; }});
    while (player.game().bills < 31) player.wait(20);
    // The handset is destroyed within 20 ms of the reward, which leaves no time for a save that
    // comes later. The 31 bills of the new start show that the reward was kept at once.
    player.handset.reset();
    player.start();
    player.wait(6000);
    EXPECT_EQ(player.game().bills, 31);
}

TEST_F(VideoAdsTest, OtherAdvertisementsKeepTheirDistanceAndSpareBuyers) {
    Player player;
    player.game().interstitialAdsDisabled = false;
    player.wait(videoWaits);
    const auto shows = [&] {
        // The call returns false when an advertisement is shown, so its answer is turned round.
        const bool shown = !ads(player).showInterstitialAd();
        player.wait(5000);
        EXPECT_FALSE(ads(player).fullScreenBlackRect);
        return shown;
    };
    EXPECT_TRUE(shows());
    // The 5 seconds inside shows() count as well: 5 + 170 = 175 seconds after the first
    // advertisement the next is refused, and at 180 it is shown. A refusal does not start the
    // distance anew.
    player.wait(170'000);
    EXPECT_FALSE(shows());
    EXPECT_TRUE(shows());
    player.wait(180'000);
    EXPECT_TRUE(shows());
    player.wait(180'000);
    EXPECT_FALSE(shows());  // the fourth comes after eight minutes
    player.wait(300'000);
    // By now 5 + 180 + 5 + 300 = 490 seconds have gone by since the third, more than the eight
    // minutes. The refusal is thus due to the bought bills alone, and without them the
    // advertisement is shown.
    player.game().iapData.iapBillsPurchased = 30;
    EXPECT_FALSE(shows());
    player.game().iapData.iapBillsPurchased = 0;
    EXPECT_TRUE(shows());
}

TEST_F(VideoAdsTest, TheMakersHearOfOtherAdvertisements) {
    // Both profiles tell the milestone once, but only android reports an action besides.
    for (const auto& [profile, actions] : {std::pair{"android", 1U}, std::pair{"apple", 0U}}) {
        Player player(profile);
        player.game().interstitialAdsDisabled = false;
        player.game().attributionEnabled = true;
        player.wait(videoWaits);
        ads(player).showInterstitialAd();
        player.wait(5000);
        const auto& told = player.handset->phone.analytics;
        EXPECT_EQ(std::ranges::count(told.milestones, "ad_watched", &device::Milestone::name), 1) << profile;
        EXPECT_EQ(told.actions.size(), actions) << profile;
    }
}

TEST_F(VideoAdsTest, TheOlderWayCanTakeItsPlace) {
    for (const char* profile : {"android", "apple"}) {
        Player player(profile);
        player.wait(videoWaits);
        // Emptied first, so that the two never exist side by side; a plain assignment would build
        // the new one before it destroyed the old.
        player.scene().gameAds.reset();
        player.scene().gameAds = std::make_unique<OlderVideoAds>(player.scene());
        player.wait(3000);
        EXPECT_EQ(ads(player).networkConnection, true);  // mystery boxes wait for it
        // The older way pays on both profiles even when the service says nothing, whereas the
        // usual one cancels on apple. The second round also needs the next video to have loaded
        // within the wait of the first.
        for (const bool speechless : {false, true}) {
            ASSERT_TRUE(ads(player).videoAdAvailable);
            player.handset->phone.ads.speechless = speechless;
            paid = 0;
            ads(player).showVideoAd(wish());
            player.wait(settled);
            EXPECT_EQ(paid, 1);
            EXPECT_FALSE(ads(player).fullScreenBlackRect);
        }
    }
}

TEST_F(VideoAdsTest, AVideoBuysTimeForTheEmployeeOfTheDay) {
    Player player;
    player.wait(videoWaits);
    EmployeeBoard& board = *player.scene().floor->employeeBoard;
    board.showDialog();
    // The board makes the wish itself, so the counters of the fixture stay out of it and the
    // reward is read from the game.
    board.watchVideo();
    player.wait(settled);
    EXPECT_GT(player.game().earnedEotdTime, 0);
}

}  // namespace
