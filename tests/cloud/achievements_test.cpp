/*
 * Milestones are checked from the rule up to the phone. The first tests set numbers in a bare Game
 * and ask achievementReached(); the others look at signing in, mostly with a whole Player whose
 * local network can be made to fail or to be dismissed. There, wait() and away() bring about the
 * sign-ins, and googlePlayLoginDone or the network's own list shows the outcome. SlowNetwork
 * serves the one test in which the order of the answers matters.
 */
#include "cloud/achievements.h"

#include <algorithm>

#include "cloud/cloud.h"
#include "game/new_game.h"
#include "game/robots.h"
#include "game/standing.h"
#include "management/management.h"
#include "menu/cabinet.h"
#include "own_parts.h"
#include "player.h"

namespace {

using namespace achievement;

// The list reaches as far as the event's factory, so the tests can use factories 1 to 5 without
// making a whole new game.
Game emptyGame() {
    Game game;
    game.factory = List<Factory>::of(eventFactoryNumber);
    return game;
}
void fill(Game& game, int factory) {
    for (WorkerStats& slot : game.factory[factory].workerStats) slot.workerType = 7;
}

TEST(AchievementRules, EachIsReachedAtItsNumberAndNotBefore) {
    // Each setter is called twice on the same game, first with one less than the number and then
    // with the number itself, so it must replace the value, not add to it, and must accept 0.
    // allRobots stands here twice because two things reach it: 45 robots, or 6 rewards collected
    // for them.
    const struct {
        int row;
        void (*set)(Game&, int);
        int from;
    } counted[] = {
        {firstRobot, haveRobots, 1},
        {allRobots, haveRobots, 45},
        {allRobots, [](Game& g, int n) { g.achievementRewardsCollected[Task::robots] = n; }, 6},
        {firstTrophy, [](Game& g, int n) { g.achievementProgress[Task::trophies] = n; }, 1},
        {twentyTrophies, [](Game& g, int n) { g.achievementProgress[Task::trophies] = n; }, 20},
        {ninetyTrophies, [](Game& g, int n) { g.achievementProgress[Task::trophies] = n; }, 90},
        {firstFlyers, [](Game& g, int n) { g.flyingItemsCatched = n; }, 5},
        {thousandFlyers, [](Game& g, int n) { g.flyingItemsCatched = n; }, 1000},
        {hundredMedals, [](Game& g, int n) { g.medalsAwarded = n; }, 100},
        {secondFactory, [](Game& g, int n) { openFactories(g, n); }, 2},
        {firstProducts, [](Game& g, int n) { g.collectionPoints = n; }, 10},
        {allProducts, [](Game& g, int n) { g.collectionPoints = n; }, 440},
    };
    for (const auto& one : counted) {
        // A new game for each row, so that no number of an earlier row helps to reach a later one.
        Game game = emptyGame();
        one.set(game, one.from - 1);
        EXPECT_FALSE(achievementReached(game, one.row, false)) << one.row;
        one.set(game, one.from);
        EXPECT_TRUE(achievementReached(game, one.row, false)) << one.row;
    }
}

TEST(AchievementRules, FullFactoriesAreCounted) {
    Game game = emptyGame();
    // No factory is filled yet, so it can only be the last argument that makes this true.
    EXPECT_TRUE(achievementReached(game, fullFactory, true));  // the event's floor counts, too
    openFactories(game, 5);
    // Four of the five opened factories are full: enough for one milestone, one short for the
    // other.
    for (int factory = 1; factory <= 4; ++factory) fill(game, factory);
    EXPECT_TRUE(achievementReached(game, fourFactoriesFull, false));
    EXPECT_FALSE(achievementReached(game, allFactoriesFull, false));
    fill(game, 5);
    EXPECT_TRUE(achievementReached(game, allFactoriesFull, false));
    // Type 0 is an empty slot. A single one, at one table of one factory, is enough to undo the
    // milestone.
    game.factory[3].workerStats[9].workerType = 0;
    EXPECT_FALSE(achievementReached(game, allFactoriesFull, false));
}

class GameNetworkTest : public testing::TestWithParam<const char*> {
  protected:
    GameNetworkTest() : player(GetParam()) {}
    device::LocalGameNetwork& network() { return player.handset->phone.gameNetwork; }
    // Compares by the id that achievementId() gives for this player's game, and passes over
    // entries that are listed but not completed.
    bool has(int row) {
        return std::ranges::any_of(network().achievements, [&](const device::Achievement& one) {
            return one.completed && one.id == achievementId(player.game(), row);
        });
    }
    Player player;
};

TEST_P(GameNetworkTest, MilestonesAreToldWhenTheyAreReachedAndCaughtUpAtTheNextSignIn) {
    // Long enough for the game to start and sign in by itself; the line after it stops the test if
    // that hasn't happened.
    player.wait(9000);
    ASSERT_TRUE(network().signedIn());
    // Changing the game tells the network nothing yet. That is left to progressed(), as the two
    // checks around it show.
    haveRobots(player.game(), 1);
    EXPECT_FALSE(has(firstRobot));
    player.scene().management->progressed();
    EXPECT_TRUE(has(firstRobot));
    // 25 points are enough for firstProducts, which takes 10, and for the row after it, but not
    // for the next. Nothing calls progressed() here, so the sign-in has to catch up.
    player.game().collectionPoints = 25;  // while nobody looked
    player.scene().cloud->achievements.signIn(true);
    player.wait(100);
    EXPECT_TRUE(has(firstProducts + 1));
    EXPECT_FALSE(has(firstProducts + 2));
}

INSTANTIATE_TEST_SUITE_P(Phones, GameNetworkTest, testing::Values("android", "apple"),
                         [](const auto& phone) { return std::string(phone.param); });

/** The phone may have lost the player; the game finds them again after a while, and never asks. */
TEST(GameNetwork, ALostPlayerIsSignedInAgainAfterALongerAbsence) {
    Player player;
    player.wait(9000);
    device::LocalGameNetwork& network = player.handset->phone.gameNetwork;
    ASSERT_TRUE(player.game().googlePlayLoginDone);
    network.fails = true;
    // An absence of 100 seconds is too short for the game to look again, so it still believes in
    // the sign-in; after 200 it looks, and finds the player gone.
    player.away(100);
    player.wait(100);
    EXPECT_TRUE(player.game().googlePlayLoginDone);
    player.away(200);
    player.wait(100);
    EXPECT_FALSE(player.game().googlePlayLoginDone);
    // The network is back, but after the failure an hour away isn't enough for a new attempt.
    // Thirteen hours are.
    network.fails = false;
    player.away(3600);
    player.wait(100);
    EXPECT_FALSE(player.game().googlePlayLoginDone);
    player.away(13 * 3600);
    player.wait(100);
    EXPECT_TRUE(player.game().googlePlayLoginDone);
}

/** Answers when it is told to, in any order. */
class SlowNetwork : public device::GameNetwork {
  public:
    // Requests pile up in the order in which they were made: asked[0] is the oldest. The callbacks
    // stay in the list, so a test can answer late, or twice.
    void signIn(bool, SignedIn signedIn) override { asked.push_back(std::move(signedIn)); }
    bool signedIn() const override { return in; }
    void load(Loaded loaded) override { loaded(std::nullopt); }
    void unlock(const std::string&) override {}
    void reset() override {}
    void showAchievements(std::function<void()>) override {}

    bool in = false;
    std::vector<SignedIn> asked;
};

TEST(GameNetwork, ALateNoSignsNobodyOut) {
    stage::HandClock clock;
    Folder folder;
    device::Documents documents(folder.path);
    const device::Profile profile = *device::findProfile("android");
    device::LocalDevice phone(profile, documents, clock);
    SlowNetwork network;
    // Only the game network is replaced; the store is still the local phone's own.
    device::Device device = withOwn(phone, phone.store, network);
    stage::Stage stage({.width = 768, .height = 1024}, clock);
    Game game = newGame(profile);
    Scene scene(game, stage, device);
    Achievements achievements(scene);
    achievements.signIn(false);
    achievements.signIn(true);  // he wants something of it
    network.in = true;
    // The second request succeeds before the first one fails. The late failure must not count,
    // because the network itself says that the player is in.
    network.asked[1](device::SignIn::done);
    network.asked[0](device::SignIn::failed);
    EXPECT_TRUE(game.googlePlayLoginDone);
    // The same failure once more, but now signedIn() is false too, and the player is signed out.
    // So the answer alone doesn't decide.
    network.in = false;
    network.asked[0](device::SignIn::failed);
    EXPECT_FALSE(game.googlePlayLoginDone);
}

/** Whoever doesn't want to sign in is asked once, and again only when they press the key. */
TEST(GameNetwork, ADismissedSignInIsNotRepeated) {
    Player player;
    device::LocalGameNetwork& network = player.handset->phone.gameNetwork;
    network.dismisses = true;
    player.wait(9000);
    Cloud& cloud = *player.scene().cloud;
    int answers = 0;
    const auto heard = cloud.achievements.changed.listen([&answers] { ++answers; });
    cloud.achievements.show();
    player.wait(2000);
    EXPECT_EQ(answers, 1);
    cloud.achievements.signIn(false);  // needs the player: asks, and is refused
    player.wait(2000);
    // From 1 to 3: this one call is heard of twice, while show() was heard of once.
    EXPECT_EQ(answers, 3);
    EXPECT_FALSE(player.handset->phone.alerts.open());

    network.dismisses = false;
    // This first call brings the sign-in; whether the list opens is checked after the second.
    cloud.achievements.show();
    player.wait(200);
    EXPECT_TRUE(player.game().googlePlayLoginDone);
    cloud.achievements.show();
    player.wait(100);
    EXPECT_TRUE(player.handset->phone.alerts.open());
}

TEST(GameNetwork, TheMusicStopsForTheAchievementsAndReturns) {
    Player player;
    player.wait(9000);
    // Asks the audio afresh at each call, so the same words serve before, during and after the
    // list.
    const auto music = [&player] { return player.handset->stage.audio.playing(stage::Audio::musicChannel); };
    ASSERT_TRUE(music());
    player.scene().cloud->achievements.show();
    player.wait(100);
    EXPECT_FALSE(music());
    player.handset->phone.alerts.answer(1);
    player.wait(1000);
    EXPECT_TRUE(music());
}

}  // namespace
