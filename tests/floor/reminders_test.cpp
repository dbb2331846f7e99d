/*
 * Checks that reminders are scheduled on the phone when the permit state is 1, and that none are
 * left in the other states tried.
 */
#include "floor/reminders.h"
#include "floor/floor.h"

#include "player.h"

namespace {

TEST(Reminders, ComeOnlyToWhoWantsThem) {
    Player player;
    player.wait(6000);
    const auto& scheduled = player.handset->phone.reminders.scheduled;
    Game& game = player.game();
    game.buildFactoryId = 2;
    game.nextFactoryBuildEndTime = static_cast<Seconds>(player.clock.today()) + 2400;
    player.scene().floor->reminders->enableNotification();
    EXPECT_TRUE(scheduled.empty());

    game.notificationPermitState = 1;
    // The second call must replace the first one's reminders; if it added to them there would be
    // 14.
    for (int i = 0; i < 2; ++i) player.scene().floor->reminders->enableNotification();
    ASSERT_EQ(scheduled.size(), 7);
    EXPECT_EQ(scheduled[0].text, "The factory is humming. Come and see what it made!");
    EXPECT_EQ(scheduled[6].text, "Your new factory is ready. Come and cut the ribbon!");
    // The phone wants seconds from now, so the factory's end time comes out as the 2400 added
    // above.
    EXPECT_EQ(scheduled[6].seconds, 2400);

    game.notificationPermitState = 2;
    // Calling it without the permit also removes what was scheduled earlier.
    player.scene().floor->reminders->enableNotification();
    EXPECT_TRUE(scheduled.empty());
}

}  // namespace
