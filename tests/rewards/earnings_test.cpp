/*
 * Plays the list that tells what each factory made while the player was away, and the ways to take
 * it: collecting, doubling for a bill or a video, closing, or going to a factory by its icon. Most
 * tests bring the list up by an absence, note the money and the sum of the rows, tap, wait until
 * the coins are booked and compare. Videos are answered by the tests themselves through the wishes
 * that the ads have noted, so an answer can come late, twice or not at all. Money and sum have to
 * be read before the tap, as the list may be gone afterwards.
 */
#include "rewards/earnings.h"
#include "game/standing.h"

#include "floor/boss.h"
#include "floor/bubble_wrap.h"
#include "floor/ice_block.h"
#include "floor/incidents.h"
#include "game/blockers.h"
#include "game/numbers.h"
#include "game/offline.h"
#include "rich_player.h"
#include "scene/status_bar.h"
#include "scene/tabs.h"

namespace {

// In seconds, 28800 of them, as restart() and away() take it.
constexpr int night = 8 * 3600;

/** Somewhere in the group stand these words. */
bool reads(const Ref<Object>& object, const std::string& words) {
    if (const auto text = std::dynamic_pointer_cast<stage::Text>(object.shared()))
        return text->shown() && text->letters() == words;
    const auto group = std::dynamic_pointer_cast<stage::Group>(object.shared());
    // Children are numbered from 1 to count(). What is neither text nor group skips the loop and
    // yields false.
    for (int i = 1; group && i <= group->count(); ++i)
        if (reads(group->child(i), words)) return true;
    return false;
}

class EarningsTest : public testing::Test {
  protected:
    // Only for use while the list is there. It is looked up at each call, since a restart or an
    // absence may have brought another one.
    Earnings& list() { return *player.rewards().earnings; }
    /** After a night: all rows are there. */
    void wakeUp() {
        // A failed ASSERT ends only wakeUp(), so the test that called it goes on.
        player.restart(night);
        player.wait(3000);
        ASSERT_TRUE(player.rewards().earnings);
    }
    // The single night without any doubling; rows are numbered like the factories, from 1.
    double total() {
        double all = 0;
        for (int factory = 1; factory <= factoriesPerRound; ++factory)
            all += list().rows[factory]->made.money;
        return all;
    }

    // Enough time after a tap or a reward for the money to be booked, in the units of wait().
    static constexpr int paid = 4000;
    RichPlayer player;
};

TEST_F(EarningsTest, ANightIsCollectedOnce) {
    wakeUp();
    // A copy, so whatever the calculation may change stays out of the player's game.
    Game rules = player.game();
    const auto now = static_cast<Seconds>(player.clock.today());
    for (int factory = 1; factory <= factoriesPerRound; ++factory) {
        const double made = getFactoryStatistics(rules, factory, now).money;
        EXPECT_GT(made, 0);
        // Compared exactly: the row must come from the same calculation for the same moment, not
        // from an estimate.
        EXPECT_EQ(list().rows[factory]->made.money, made) << factory;
    }
    const double before = player.game().money;
    const double all = total();
    player.tap(list().collectButton);
    // Much shorter than the flight of the coins, so the money has to be booked at the tap and not
    // at the landing.
    player.wait(200);
    EXPECT_NEAR(player.game().money, before + all, 0.01 * all);
    // Ending the game while coins are in the air may neither lose the night nor pay it again.
    player.killAndRestart();
    EXPECT_NEAR(player.game().money, before + all, 0.01 * all);
}

TEST_F(EarningsTest, CloseAtOnceForWhoHasJustTappedTheKeyBesideTheirs) {
    const StatusBar& bar = *player.scene().statusBar;
    // The second key opens the list 350 after the tap on its neighbour. The cross is then tapped
    // without waiting for the rows, and this quick tap has to count.
    for (const Ref<Object>& key : std::initializer_list<Ref<Object>>{bar.rightButton, bar.factoryButton}) {
        player.tap(key);
        player.wait(350);
    }
    ASSERT_TRUE(player.rewards().earnings);
    player.tap(list().closeButton);
    player.wait(500);
    EXPECT_FALSE(player.rewards().earnings);
}

/** The coins in the air. */
Ref<Object> flyingCoins(const Ref<Object>& in) {
    // Searches depth first and returns the first shown sprite of that name, or an empty reference
    // that the caller can test.
    const auto sprite = std::dynamic_pointer_cast<stage::Sprite>(in.shared());
    if (sprite && sprite->name() == "coins" && sprite->shown()) return in;
    const auto group = std::dynamic_pointer_cast<stage::Group>(in.shared());
    for (int i = 1; group && i <= group->count(); ++i)
        if (const auto found = flyingCoins(group->child(i))) return found;
    return {};
}

TEST_F(EarningsTest, CoinsLandOnThePlayersOthersWhenTheseGrow) {
    wakeUp();
    StatusBar& bar = *player.scene().statusBar;
    const std::string before = bar.moneyCount->letters();
    player.tap(list().collectButton);
    // Keeps the place from the last frame in which coins were seen, because they may be gone in
    // the very frame in which the number changes.
    stage::Bounds last;
    while (bar.moneyCount->letters() == before) {
        if (const auto coins = flyingCoins(player.scene().layers.flyers)) last = coins->bounds();
        player.wait(Player::frame);
    }
    EXPECT_TRUE(bar.coin->bounds().contains(last.middle()));
}

/** They rise with the coins of a night. */
TEST_F(EarningsTest, OneJingleIsEnough) {
    // Puts each factory one coin short of a level: the first below level 17, the second below 18
    // and so on, so that the night lifts them together.
    for (int factory = 1; factory <= factoriesPerRound; ++factory)
        player.game().factory[factory].totalMoneyEarned =
            player.game().factory[factory].levelMoneyRequirement[16 + factory] - 1;
    wakeUp();
    player.tap(list().collectButton);
    player.wait(2100);  // the last coins have just landed
    int heard = 0;
    // Counts the busy channels above that of the music, so the background music isn't taken for a
    // jingle.
    for (int channel = stage::Audio::musicChannel + 1; channel <= stage::Audio::channels; ++channel)
        heard += player.handset->stage.audio.playing(channel);
    // Makes sure that the levels did rise, since silence would also satisfy the check below. The
    // last factory is left out.
    for (int factory = 1; factory < factoriesPerRound; ++factory)
        EXPECT_GT(player.game().factory[factory].factoryLevel, 15 + factory);
    EXPECT_LE(heard, 1);
}

/** Whatever is tapped in whatever order, nothing is paid twice. */
TEST_F(EarningsTest, NobodyGetsMoreThanTwiceTheNight) {
    // A fixed seed makes the taps the same in each run, so a failure can be repeated.
    seedRandom(7);
    for (int round = 0; round < 6; ++round) {
        wakeUp();
        const double before = player.game().money;
        const double all = total();
        const double bills = player.game().bills;
        // The list may close after any tap, and list() needs it, so the loop asks first and
        // gathers the keys anew each time.
        for (int i = 0; i < 40 && player.rewards().earnings; ++i) {
            const Ref<Object> things[] = {list().collectButton, list().doubleButton,
                                          list().doubler->billButton, list().rows[3]->group};
            player.tap(things[randomBetween(0, 3)]);
        }
        player.wait(paid);
        // A spent bill is the sign that the night was doubled. For a night of 1000 the gain must
        // be near 2000 with a bill spent and near 1000 without.
        const bool doubled = player.game().bills < bills;
        EXPECT_NEAR(player.game().money - before, (doubled ? 2 : 1) * all, 0.05 * all) << round;
        EXPECT_GE(player.game().bills, bills - 1);
        // However the list was left, the rest of the game must answer again.
        EXPECT_TRUE(player.game().uiActive);
    }
}

TEST_F(EarningsTest, AVideoDoublesOnceAndACancelledOneNever) {
    wakeUp();
    const double before = player.game().money;
    const double all = total();
    const int left = player.game().dailyDoubleAdsLeftToday;
    player.tap(list().doubler->tv);
    player.wait(300);
    ASSERT_EQ(player.ads->wishes.size(), 1);
    // Cancelling is an answer too: the payment that a silent video gets must not follow, and the
    // day's allowance stays whole.
    player.ads->wishes[0].cancel();
    player.wait(10000);  // nothing comes after it
    EXPECT_EQ(player.game().money, before);
    EXPECT_EQ(player.game().dailyDoubleAdsLeftToday, left);

    // After the cancelled video the choice has to be asked for again before the second one can be
    // started.
    player.tap(list().doubleButton);
    player.wait(500);
    player.tap(list().doubler->tv);
    player.wait(300);
    ASSERT_EQ(player.ads->wishes.size(), 2);
    player.ads->wishes[1].reward();
    // A service may report the same video twice. Only the first report may pay and use up one of
    // the day's videos.
    player.ads->wishes[1].reward();
    player.wait(paid);
    EXPECT_NEAR(player.game().money - before, 2 * all, 0.05 * all);
    EXPECT_EQ(player.game().dailyDoubleAdsLeftToday, left - 1);
    EXPECT_FALSE(player.rewards().earnings);
}

/** Some services close a video first, and tell then that it was watched. */
TEST_F(EarningsTest, AVideoDoublesAlsoWhenItsRewardIsLate) {
    for (const bool closed : {false, true}) {
        wakeUp();
        const double before = player.game().money;
        const double all = total();
        player.tap(list().doubler->tv);
        player.wait(300);
        // A copy of the wish, so that both answers can be given even after the list has been
        // closed.
        const VideoWish video = player.ads->wishes.at(0);
        video.cancel();
        player.wait(600);
        // In the second round no list is left when the reward comes, and it must still bring the
        // full sum of two nights.
        if (closed) player.rewards().closeEarnings();
        video.reward();
        player.wait(paid);
        EXPECT_NEAR(player.game().money - before, 2 * all, 0.05 * all) << closed;
    }
}

/** Who was told that the video is over collects what there is. */
TEST_F(EarningsTest, ALateRewardDoublesAlsoWhatWasJustCollected) {
    // The reward comes while the coins fly, later on, and after the list has gone.
    for (const int later : {200, 1000, 6000}) {  // the list closes by itself
        wakeUp();
        const double before = player.game().money;
        const double all = total();
        player.tap(list().doubler->tv);
        player.wait(300);
        const VideoWish video = player.ads->wishes.back();
        video.cancel();
        player.wait(600);
        player.tap(list().collectButton);
        player.wait(later);
        // The tap alone pays one night. With a night of 1000 the gain is 1000 here and 2000 after
        // the reward: the late reward adds only what is missing.
        EXPECT_NEAR(player.game().money - before, all, 0.05 * all) << later;
        video.reward();
        // The second report must add nothing, or the gain would be three nights.
        video.reward();
        player.wait(paid);
        EXPECT_NEAR(player.game().money - before, 2 * all, 0.05 * all) << later;
        EXPECT_FALSE(player.rewards().earnings);
        EXPECT_TRUE(player.game().uiActive);
    }
}

/** He is silent while a new level is told. */
TEST_F(EarningsTest, TheBossTalksOnAfterARewardThatCameLate) {
    wakeUp();
    Factory& factory = player.game().factory[3];
    const int level = factory.factoryLevel;
    // One coin short of the next level, so the late reward surely makes this factory rise.
    factory.totalMoneyEarned = factory.levelMoneyRequirement[level + 1] - 1;
    player.game().factory[1].factoryLevel = 300;  // nothing new where he is
    player.tap(list().doubler->tv);
    player.wait(300);
    const VideoWish video = player.ads->wishes.at(0);
    video.cancel();
    player.wait(600);
    // With the list closed, the new level has to be told and ended without it.
    ASSERT_TRUE(player.rewards().closeEarnings());
    video.reward();
    player.wait(10'000);
    ASSERT_GT(factory.factoryLevel, level);
    // Were this still set, the boss would stay silent for good.
    EXPECT_FALSE(player.game().levelingUp);
}

TEST_F(EarningsTest, OfTwoFingersTheFirstCounts) {
    wakeUp();
    const double before = player.game().money;
    const double all = total();
    // The order matters: finger 0 is on the video key, 1 on the collect button and 2 on an icon.
    const Ref<Object> keys[] = {list().doubler->tv, list().collectButton, list().rows[3]->icon};
    const Point places[] = {keys[0]->bounds().middle(), keys[1]->bounds().middle(),
                            keys[2]->bounds().middle()};
    // All three fingers go down before the first is lifted, so the touches overlap.
    for (const auto phase : {stage::Touch::Phase::began, stage::Touch::Phase::ended}) {
        for (int finger = 0; finger < 3; ++finger)
            player.handset->touch(phase, finger, places[finger].x, places[finger].y);
        player.wait(20);
    }
    player.wait(paid);
    // The second finger hasn't collected, or the money would have changed before the video's
    // reward.
    EXPECT_EQ(player.game().money, before);
    ASSERT_EQ(player.ads->wishes.size(), 1);
    player.ads->wishes[0].reward();
    player.wait(paid);
    EXPECT_NEAR(player.game().money - before, 2 * all, 0.05 * all);
    // The third finger hasn't led to factory 3 either.
    EXPECT_EQ(player.game().currentFactory, 1);
}

TEST_F(EarningsTest, AVideoWithoutAnAnswerIsPaid) {
    wakeUp();
    const double before = player.game().money;
    player.tap(list().doubler->tv);
    // Neither cancel() nor reward() is called, so the player must not be left waiting without his
    // coins.
    player.wait(8000);
    EXPECT_GT(player.game().money, before);
}

TEST_F(EarningsTest, WhatIsBlockedPaysNothing) {
    player.game().incidents[Incident::bubbleWrap].activeFactory = 4;
    WorkerStats& packed = player.game().factory[4].workerStats[1];
    // Goods that were ready before the wrapping; collecting the night must leave them on the
    // table.
    packed.readyCount = 3;
    packed.stackValue = 300;
    wakeUp();
    EXPECT_EQ(list().rows[4]->made.money, 0);
    const double before = player.game().factory[4].totalMoneyEarned;
    player.tap(list().collectButton);
    player.wait(paid);
    EXPECT_EQ(player.game().factory[4].totalMoneyEarned, before);
    EXPECT_EQ(player.game().factory[4].workerStats[1].readyCount, 3);
    EXPECT_EQ(player.game().factory[4].workerStats[1].stackValue, 300);
    // The counter-check: in a factory that isn't blocked, collecting does clear the table.
    EXPECT_EQ(player.game().factory[3].workerStats[1].readyCount, 0);
}

/** What was made before waits on the tables until it is tapped away. */
TEST_F(EarningsTest, WhoIsWrappedInTheMorningHasWorkedAllNight) {
    // This reference is kept through the whole loop, which uses away() and no restart.
    Game& game = player.game();
    // Keeps resignations away, as the loop waits for one of the other two incidents.
    game.incidents[Incident::resignation].envelopesLeftThisRound = 0;
    int struck = 0;
    // 0 means that nothing was struck and 1 is the factory on screen; either way another night is
    // tried.
    while (struck <= 1) {  // until it isn't the one on screen
        player.rewards().closeEarnings();
        for (const auto kind : {Incident::bubbleWrap, Incident::iceBlock}) endIncident(game, kind);
        // Each try begins with empty tables and everybody awake, so goods found later were made in
        // that very night.
        for (Factory& factory : game.factory)
            for (WorkerStats& slot : factory.workerStats) {
                emptyTable(slot);
                slot.isSleeping = false;
            }
        // Sets the last incident far back in the past, so that a new one is due.
        game.lastIncidentStartTime = 1;
        player.away(night);
        player.wait(4000);
        // A kind that isn't active has factory 0, so the larger number is the one that was struck:
        // 0 and 4 give 4.
        struck = std::max(game.incidents[Incident::bubbleWrap].activeFactory,
                          game.incidents[Incident::iceBlock].activeFactory);
    }
    EXPECT_TRUE(reads(list().rows[struck]->group, "???"));
    player.tap(list().rows[struck]->icon);
    player.wait(300);
    const Incidents& incidents = *player.scene().floor->incidents;
    // Only the object of the incident that struck is there, so the other must not be touched.
    incidents.bubbleWrap ? incidents.bubbleWrap->breakAllBubbles() : incidents.iceBlock->breakAllIce();
    player.wait(5000);
    for (const WorkerStats& slot : game.factory[struck].workerStats) EXPECT_GT(slot.readyCount, 0);
    const double before = game.money;
    // The goods left on the tables are turned into money by a tap on the boss.
    player.tap(player.scene().floor->boss->face);
    EXPECT_GT(game.money, before);
}

TEST_F(EarningsTest, TellsOfTheNightThoughHeLeftAsHeCollected) {
    constexpr int hour = 3600;  // after which nobody sleeps yet
    player.away(hour);
    player.wait(4000);
    for (const int later : {0, 300, 1500}) {  // before the key acts, and while coins fly
        player.tap(list().collectButton);
        // The list is still at work when he leaves, and its unfinished payout must not stand in
        // the way of the next list.
        player.wait(later);
        player.away(hour);
        player.wait(4000);
        ASSERT_TRUE(player.rewards().earnings) << later;
        EXPECT_GT(total(), 0);
        // The key has to lie above the lower edge of the screen, or he couldn't tap it.
        EXPECT_LT(list().doubler->tv->bounds().yMax, player.height()) << "he isn't offered to double it";
        const Factory& factory = player.game().factory[3];
        // Either the factory waits for an upgrade or its coins are below the next level. Coins
        // beyond it would mean that they were added without raising the factory.
        EXPECT_TRUE(factory.upgradeRequired ||
                    factory.totalMoneyEarned < factory.levelMoneyRequirement[factory.factoryLevel + 1])
            << "it hasn't risen by the coins that flew";
    }
}

TEST_F(EarningsTest, TellsOfTheNightThoughHeLeftAsAVideoPaid) {
    constexpr int hour = 3600;
    player.away(hour);
    player.wait(4000);
    player.tap(list().doubler->tv);
    player.wait(300);
    player.ads->wishes.at(0).reward();
    // Too short for the doubled coins to land, so he leaves in the middle of the payout.
    player.wait(300);
    player.away(hour);
    player.wait(4000);
    ASSERT_TRUE(player.rewards().earnings);
    EXPECT_GT(total(), 0);
}

/** Else it would work at its old level for who locks his phone meanwhile. */
TEST_F(EarningsTest, AFactoryRisesAtOnceAndTellsItAsItsCoinsLand) {
    wakeUp();
    Factory& factory = player.game().factory[3];
    const int level = factory.factoryLevel;
    // One coin below the next level: if that needs 5000, the factory stands at 4999 and whatever
    // is collected lifts it.
    factory.totalMoneyEarned = factory.levelMoneyRequirement[level + 1] - 1;
    player.tap(list().collectButton);
    player.wait(200);
    // The level counts already, while the row goes on showing the old one until its coins arrive.
    EXPECT_GT(factory.factoryLevel, level);
    EXPECT_TRUE(reads(list().rows[3]->group, std::to_string(level)));
    player.wait(1500);
    // The list has to be there still and at work, as the new level is looked for in its row.
    ASSERT_TRUE(player.rewards().earnings && list().busy());
    EXPECT_TRUE(reads(list().rows[3]->group, std::to_string(factory.factoryLevel)));
}

/** The store may bring them late. */
TEST_F(EarningsTest, BetterToolsAreShownAtOnce) {
    wakeUp();
    EXPECT_TRUE(reads(list().rows[2]->group, "X 1"));
    player.game().goldToolsMultiplier = 3;
    // The open list has to notice the change by itself; nothing is tapped or reopened.
    player.wait(600);
    EXPECT_TRUE(reads(list().rows[2]->group, "X 3"));
}

TEST_F(EarningsTest, AFactoryThatIsOpenedOrFreedIsShownAtOnce) {
    openFactories(player.game(), 4);
    // A wrapped factory shows a question mark in place of its earnings.
    player.game().incidents[Incident::bubbleWrap].activeFactory = 3;
    wakeUp();
    player.wait(3000);
    EXPECT_TRUE(reads(list().rows[3]->group, "?"));
    openFactories(player.game(), 5);
    player.game().incidents[Incident::bubbleWrap].activeFactory = 0;
    player.wait(600);
    EXPECT_FALSE(reads(list().rows[3]->group, "?"));
    // The row of the newly opened factory must also answer, not just look open.
    player.tap(list().rows[5]->icon);
    player.wait(300);
    EXPECT_EQ(player.game().currentFactory, 5);
}

TEST_F(EarningsTest, AnIconLeadsToItsFactory) {
    wakeUp();
    player.tap(list().rows[3]->icon);
    player.wait(300);
    // Going to a factory closes the list as well, and the keys answer again.
    EXPECT_FALSE(player.rewards().earnings);
    EXPECT_EQ(player.game().currentFactory, 3);
    EXPECT_TRUE(player.game().uiActive);
}

TEST_F(EarningsTest, ComesBackAfterAnAbsenceAndGoesByItsCross) {
    // A minute away is too short to bring the list, ten minutes are enough.
    player.away(60);
    EXPECT_FALSE(player.rewards().earnings);
    player.away(600);
    ASSERT_TRUE(player.rewards().earnings);
    EXPECT_FALSE(player.game().uiActive);
    // A short absence while the list is open must not give the rest of the screen back.
    player.away(10);
    EXPECT_FALSE(player.game().uiActive);
    player.wait(3000);
    player.tap(list().closeButton);
    player.wait(300);
    EXPECT_FALSE(player.rewards().earnings);
    EXPECT_TRUE(player.game().uiActive);
}

/** In a packed factory the people's cards are shown anew after a call. */
TEST_F(EarningsTest, ACallBringsNothingOverIt) {
    player.game().incidents[Incident::bubbleWrap].activeFactory = 1;
    player.game().cameraTutorialShown = true;
    player.tap(player.scene().tabs->tabs[workersTab]);
    player.wait(1000);
    player.tap(player.scene().statusBar->factoryButton);
    player.wait(300);
    ASSERT_TRUE(player.rewards().earnings);
    player.away(5);
    // The tap goes to what lies on top at that place, so a card drawn over the list would catch it
    // and leave the list open.
    player.tap(list().closeButton);
    player.wait(300);
    EXPECT_FALSE(player.rewards().earnings);
}

TEST_F(EarningsTest, TheBackKeyWaitsUntilAllRowsAreThere) {
    player.away(600);
    ASSERT_TRUE(player.rewards().earnings);
    // Pressed while rows are still coming in, the key must do nothing; the same key works after
    // the wait.
    player.handset->back();
    EXPECT_TRUE(player.rewards().earnings);
    player.wait(3000);
    player.handset->back();
    EXPECT_FALSE(player.rewards().earnings);
}

}  // namespace
