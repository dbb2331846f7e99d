/*
 * Checks which notes are planned for a player who stays away, when they come and what they say.
 * notesFor gets a game and the present time and returns six notes, timed in seconds from now. The
 * cases vary the level, the trophies and the gift's end time, which decide between the general
 * text and the one about the gift.
 */
#include "game/reminder_notes.h"

#include <gmock/gmock.h>

#include "device/profile.h"
#include "game/new_game.h"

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
    // Level 4, or a trophy at level 1, is enough for the gift's text. At level 5 the first note
    // comes 5 seconds after the gift is ready, 7200 + 5; a gift that is ready now leaves it at one
    // day.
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
        // From the second note on the text is picked once and repeated, so comparing with that one
        // is enough.
        for (std::size_t i = 2; i < notes.size(); ++i) EXPECT_EQ(notes[i].text, notes[1].text);
    }
}

}  // namespace
