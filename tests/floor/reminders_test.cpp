#include "floor/reminders.h"
#include "floor/floor.h"

#include <gmock/gmock.h>

#include "game/new_game.h"
#include "player.h"

using testing::ElementsAre;
using testing::Field;

namespace {

constexpr Seconds now = 1'700'000'000;
constexpr Seconds day = 86400;

TEST(Notes, AreAboutWhatWaits) {
    struct Case {
        int level;
        double trophies;
        std::optional<Seconds> gift;
        Seconds first;
        const char* said;   // first
        const char* after;  // in all others
    };
    const char* any = "bigGiftNotification[678]";
    for (const auto& [level, trophies, gift, first, said, after] :
         {Case{3, 0, now + 7200, day, "genericNotification", "genericNotification"},
          Case{9, 1, {}, day, "genericNotification", "genericNotification"},
          Case{4, 0, now + 7200, day, "bigGiftNotification6", any},
          Case{1, 1, now + 7200, day, "bigGiftNotification6", any},
          Case{5, 0, now + 7200, 7205, "bigGiftNotification[1234]", any},
          Case{5, 0, now, day, "bigGiftNotification5", any}}) {
        Game game = newGame(device::Profile{});
        game.factory[1].factoryLevel = level;
        game.achievementProgress[Task::trophies] = trophies;
        game.bigGiftCounterEndTime = gift;
        const auto notes = notesFor(game, now);
        EXPECT_THAT(notes, ElementsAre(Field(&Note::in, first), Field(&Note::in, 3 * day),
                                       Field(&Note::in, 5 * day), Field(&Note::in, 7 * day),
                                       Field(&Note::in, 15 * day), Field(&Note::in, 30 * day)));
        EXPECT_THAT(notes[0].text, testing::MatchesRegex(said));
        EXPECT_THAT(notes[1].text, testing::MatchesRegex(after));
        for (std::size_t i = 2; i < notes.size(); ++i) EXPECT_EQ(notes[i].text, notes[1].text);
    }
}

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
    for (int i = 0; i < 2; ++i) player.scene().floor->reminders->enableNotification();
    ASSERT_EQ(scheduled.size(), 7);
    EXPECT_EQ(scheduled[0].text, "The factory is humming. Come and see what it made!");
    EXPECT_EQ(scheduled[6].text, "Your new factory is ready. Come and cut the ribbon!");
    EXPECT_EQ(scheduled[6].seconds, 2400);

    game.notificationPermitState = 2;
    player.scene().floor->reminders->enableNotification();
    EXPECT_TRUE(scheduled.empty());
}

}  // namespace
