// An Apple phone whose game began without a network: the account and the milestones are reached as soon as
// the player gives it an occasion, and the dialog always says how it is.
#include <algorithm>
#include <filesystem>

#include "cloud/cloud.h"
#include "cloud/cloud_dialog.h"
#include "game/achievements.h"
#include "game/robots.h"
#include "player.h"

namespace {

// The constructor starts a player without a network, who already has a trophy and a robot, so that
// both a copy in the account and a milestone are due. The tests then bring the network back,
// wholly or in part, and give the game an occasion: a return after an absence, an opened dialog or
// news of the network. Whether it worked is read from the account's file, the game network's list
// and the words in the dialog.
class LateNetwork : public testing::Test {
  protected:
    LateNetwork() {
        // The player is built before this body runs, so the network has to go before the first
        // wait, in which the game would find it.
        network(false);
        player.wait(8000);
        player.game().achievementProgress[Task::trophies] = 1;  // worth a copy
        haveRobots(player.game(), 1);
    }

    // Three switches belong together here: account, game network and what the phone says of its
    // connection. A test that turns only one, such as cloud.fails, gets a phone that works but
    // hasn't been told so.
    void network(bool there) {
        phone().cloud.fails = phone().gameNetwork.fails = !there;
        phone().reachability.pretend = there;
    }
    device::LocalDevice& phone() { return player.handset->phone; }
    Cloud& cloud() { return *player.scene().cloud; }
    bool copied() { return std::filesystem::exists(phone().cloud.account.path("savegame")); }
    bool milestoneTold() {
        return std::ranges::any_of(phone().gameNetwork.achievements, [&](const device::Achievement& one) {
            return one.completed && one.id == achievementId(player.game(), achievement::firstRobot);
        });
    }
    // Needs an open dialog whose description is a Text; with anything else the cast gives null. It
    // compares with the text under the key, so the wording may change freely.
    bool says(const char* key) {
        const auto* words = dynamic_cast<const stage::Text*>(&*cloud().dialog->description);
        return words->letters() == player.scene().texts[key].letters;
    }

    Player player{"apple"};
};

TEST_F(LateNetwork, ThePlayerWhoReturnsFindsAccountAndMilestones) {
    player.away(60);
    player.wait(10'000);
    EXPECT_FALSE(copied() || milestoneTold());
    // The short absence must already be enough. The long one follows in the same game and must
    // leave both as they are.
    for (const int away : {60, 14 * 3600}) {
        network(true);
        player.away(away);
        player.wait(10'000);
        EXPECT_TRUE(copied());
        EXPECT_TRUE(milestoneTold());
    }
}

TEST_F(LateNetwork, TheDialogTriesAgainAndSaysHowItIs) {
    cloud().openDialog();
    EXPECT_TRUE(says("connecting"));
    player.wait(100);
    EXPECT_TRUE(says("connectionFailed"));
    cloud().closeDialog();

    // Silent is not failing: no answer comes at all. The dialog still waits after 10,000 and must
    // have given up by 20,000.
    phone().cloud.silent = true;
    cloud().openDialog();
    player.wait(10'000);
    EXPECT_TRUE(says("connecting"));
    player.wait(10'000);
    EXPECT_TRUE(says("connectionFailed"));
    phone().cloud.silent = false;

    network(true);  // while he reads it
    player.wait(100);
    // Nothing was pressed and nobody was away: the phone's news of the network is enough for
    // dialog, button and milestone.
    EXPECT_TRUE(says("saveOnceiOS"));
    EXPECT_TRUE(cloud().dialog->saveButton->shown());
    EXPECT_TRUE(milestoneTold());
}

TEST_F(LateNetwork, TheDialogThatStayedOpenTriesAgainForWhoReturns) {
    cloud().openDialog();
    player.wait(100);
    phone().cloud.fails = false;  // the phone hasn't told of the network
    player.away(5);
    player.wait(100);
    ASSERT_TRUE(cloud().dialog);
    EXPECT_TRUE(says("saveOnceiOS"));
}

TEST_F(LateNetwork, OneAttemptAtATimeAndItsAnswerCountsThoughTheDialogIsClosed) {
    network(true);
    int opened = 0;
    const auto heard = cloud().account.opened.listen([&opened] { ++opened; });
    // Six openings and three closings within one moment must lead to a single attempt, whose
    // answer still makes the copy when no dialog is left.
    for (int i = 0; i < 3; ++i) {
        cloud().openDialog();
        cloud().openDialog();
        cloud().closeDialog();
    }
    player.wait(10'000);
    EXPECT_EQ(opened, 1);
    EXPECT_TRUE(copied());
}

TEST_F(LateNetwork, WhoHasSaidNoIsAskedAgainOnlyAfterAHalfDay) {
    network(true);
    phone().gameNetwork.agreed = false;
    phone().gameNetwork.dismisses = true;
    player.away(3600);
    player.wait(1000);
    phone().gameNetwork.dismisses = false;  // would say yes, if anybody asked
    player.away(3600);
    player.wait(1000);
    EXPECT_FALSE(phone().gameNetwork.signedIn());
    player.away(13 * 3600);
    player.wait(1000);
    EXPECT_TRUE(phone().gameNetwork.signedIn());
}

}  // namespace
