#include "cloud/cloud.h"
#include "cloud/legacy_dialog.h"
#include "game/new_game.h"
#include "game/record.h"
#include "player.h"

namespace {

/** What an older app holds: a player with four trophies, who wanted reminders. */
std::string olderGame(Player& player) {
    Game game = player.game();
    game.achievementProgress[Task::trophies] = 4;
    game.achievementProgress[Task::harvests] = 900;
    game.factory[1].factoryLevel = 33;
    game.notificationPermitState = 1;
    return writeRecord(game, static_cast<Seconds>(player.clock.today()));
}

TEST(LegacyGame, IsAskedForAndTakenOver) {
    Player player("apple");
    player.wait(9000);
    device::LocalDevice& phone = player.handset->phone;
    phone.links.apps = {"brontelllegacy://"};
    Cloud& cloud = *player.scene().cloud;
    cloud.offerLegacyGame();
    LegacyDialog& dialog = *cloud.legacyDialog;
    player.tap(dialog.okButton);  // it still falls
    player.wait(1000);
    EXPECT_TRUE(phone.links.opened.empty());
    player.tap(dialog.okButton);
    player.wait(3000);
    player.tap(dialog.okButton);  // nobody has answered
    player.wait(3000);
    EXPECT_EQ(phone.links.opened.size(), 2U);
    EXPECT_TRUE(phone.alerts.busy());
    player.wait(2500);
    EXPECT_FALSE(phone.alerts.busy());
    EXPECT_TRUE(dialog.panel.cross->visible);

    const int level = player.game().factory[1].factoryLevel;
    EXPECT_FALSE(cloud.takeLegacyGame("{}"));
    EXPECT_EQ(player.game().factory[1].factoryLevel, level);
    EXPECT_TRUE(cloud.takeLegacyGame(olderGame(player)));
    EXPECT_TRUE(dialog.checkMark->visible);
    EXPECT_EQ(player.game().factory[1].factoryLevel, 33);
    EXPECT_EQ(player.game().notificationPermitState, 0);
    player.wait(2500);
    EXPECT_FALSE(dialog.shown());

    player.handset.reset();
    player.start();
    player.wait(6000);
    EXPECT_EQ(player.game().achievementProgress[Task::trophies], 4);
}

}  // namespace
