/*
 * Checks the television that pays bills for a watched video: how much it pays, when the bills are
 * counted and shown, and when it hides. Each test taps the set and then ends the video itself
 * through the wish that Cinema has kept.
 */
#include "scene/bill_tv.h"

#include <algorithm>

#include "floor/floor_test.h"
#include "game/saver.h"
#include "scene/game_ads.h"
#include "scene/sounds.h"

namespace {

/** Shows a video at once; the test says how it ends. */
class Cinema : public GameAds {
  public:
    bool checkAdAvailability() override { return videoAdAvailable; }
    void showVideoAd(VideoWish wish) override { playing = std::move(wish); }
    bool showInterstitialAd() override { return true; }
    void delayedMusicResume() override {}

    // Only the latest wish is kept; a new video overwrites it.
    VideoWish playing;
};

class BillTvTest : public FloorTest {
  protected:
    BillTvTest() {
        scene.saver = std::make_unique<Saver>(game, documents, stage.schedule, clock);
        floor.assemble();
        auto ads = std::make_unique<Cinema>();
        cinema = ads.get();
        cinema->videoAdAvailable = true;
        // The ads are in place before the television is built and first turned.
        scene.gameAds = std::move(ads);
        game.factory[1].factoryLevel = 5;
        tv = std::make_unique<BillTv>(scene, scene.layers.boards, Point{200, 300});
        turn();
    }
    void turn() {
        tv->turn(true);
        pass(500);
    }

    Cinema* cinema;
    std::unique_ptr<BillTv> tv;
};

TEST_F(BillTvTest, paysFourTimesADayAndTheFirstTimeBest) {
    // Two bills for the first video, one for each of the next three; after the fourth the set
    // stays hidden.
    for (const int bills : {2, 1, 1, 1}) {
        const double before = game.bills;
        EXPECT_TRUE(tv->group->visible);
        tap(tv->group);
        const int flying = game.flyingBillsAvailableToday;
        cinema->playing.reward();
        EXPECT_EQ(game.bills, before + bills);  // at once; that they fly is only for show
        EXPECT_EQ(game.flyingBillsAvailableToday, std::max(0, flying - 1));
        tap(tv->group);  // nobody watches twice at a time
        pass(2000);
        turn();
    }
    EXPECT_FALSE(tv->group->visible);
}

/** A task pays ten others meanwhile. */
TEST_F(BillTvTest, itsBillsAreCountedWhenTheyLand) {
    for (const bool stays : {true, false}) {
        game.bills = 0;
        tap(tv->group);
        cinema->playing.reward();
        const double flying = game.bills;
        game.bills += 10;
        pass(100);
        // Both rounds start from 0 bills. In the first, 2 are in flight, so 10 are shown and later
        // 12. If the set is destroyed meanwhile, the missing ones must be shown almost at once.
        EXPECT_EQ(scene.statusBar->billCount->letters(), "10");
        if (!stays) tv.reset();
        pass(stays ? 2000 : 10);
        EXPECT_EQ(scene.statusBar->billCount->letters(), stage::numberText(10 + flying));
        if (stays) turn();
    }
}

TEST_F(BillTvTest, paysAlsoWhenItIsGone) {
    tap(tv->group);
    tv.reset();
    cinema->playing.reward();
    EXPECT_EQ(game.bills, 2);
}

TEST_F(BillTvTest, goesWithoutAVideoOrAReward) {
    tap(tv->group);
    cinema->playing.cancel();
    pass(500);
    EXPECT_FALSE(tv->group->visible);
    EXPECT_EQ(game.bills, 0);
    // A cancelled video uses up none of the four.
    EXPECT_EQ(game.shopVideoAdsLeft, 4);
    turn();
    EXPECT_TRUE(tv->group->visible);
    cinema->videoAdAvailable = false;
    turn();
    EXPECT_FALSE(tv->group->visible);
}

}  // namespace
