// A thumb rests on the edge of the phone, as it does where somebody holds it. What another finger drags comes
// along all the same, and lies in its place afterwards.
#include <cmath>

#include "collection/album.h"
#include "collection/collection.h"
#include "collection/people_pages.h"
#include "management/applicant.h"
#include "management/management.h"
#include "management/recruit_screen.h"
#include "management/worker_card.h"
#include "rewards/rich_player.h"
#include "scene/tabs.h"
#include "shop/shop.h"
#include "shop/upgrade_list.h"

namespace {

using Phase = stage::Touch::Phase;

// One thing that can be dragged, described by plain function pointers so that the table below can
// be filled with lambdas that capture nothing. The tests call open first, take the object from
// moves to measure how far a drag brought it, and ask off whether it came to rest in its place.
struct Place {
    const char* name;
    void (*open)(Player& player);
    Ref<Object> (*moves)(Player& player);
    Point drag;  // as shares of the screen
    /** How far it lies from where it belongs. */
    double (*off)(Player& player);
};

void openTab(Player& player, int tab) {
    player.wait(600);  // the tabs don't answer to who taps fast
    player.tap(player.scene().tabs->tabs[tab]);
    player.wait(600);
}
Pages& album(Player& player) {
    return player.scene().collection->album->people->pages;
}
RecruitScreen& hiring(Player& player) {
    return *player.scene().management->recruitScreen;
}

// The shop's list may rest anywhere, so its off answers 0 and the distances alone are tested
// there. The other two must settle on a page or an applicant. The album has to stay second, since
// the TwoThumbs tests open it as places[1].
const Place places[] = {
    {"the shop's list",
     [](Player& player) { openTab(player, shopTab); },
     [](Player& player) -> Ref<Object> { return player.scene().shop->upgrades->list.rows; },
     {0, -0.2},
     [](Player&) { return 0.0; }},
    {"the album",
     [](Player& player) {
         openTab(player, menuTab);
         player.scene().collection->open();
         player.wait(600);
     },
     [](Player& player) -> Ref<Object> { return album(player).container; },
     {-0.4, 0},
     [](Player& player) {
         // The container moves against the sheet's own place in it, so the two add up to 0 when
         // the current page lies exactly where it belongs.
         return album(player).container->x + album(player).sheets[album(player).page()]->x;
     }},
    {"those who want a job",
     [](Player& player) {
         // Empties this place in the factory, so that card 5 has a hire button to tap once
         // refresh() has run.
         player.game().factory[player.game().currentFactory].workerStats[5] = {};
         openTab(player, workersTab);
         player.scene().management->refresh();
         player.tap(player.scene().management->cards[5]->hireButton);
         player.wait(1000);
     },
     [](Player& player) -> Ref<Object> { return hiring(player).line; },
     {0.4, 0},
     [](Player& player) {
         // Comes to 0 when the focused applicant stands in the middle of the screen.
         return hiring(player).focused()->group->x + hiring(player).line->x - player.width() / 2;
     }},
};

// Runs each test for a phone and a place. Fingers are given in shares of the screen, so the same
// drag fits a phone and a tablet.
class RestingThumbTest : public testing::TestWithParam<std::tuple<const char*, Place>> {
  protected:
    RestingThumbTest() { place.open(player); }
    // The 20 ms after each event give a frame the time to take it in, and they make up the speed
    // of a drag: ten steps last 200 ms.
    void touch(Phase phase, int finger, Point share) {
        player.handset->touch(phase, finger, share.x * player.width(), share.y * player.height());
        player.wait(20);
    }
    /** Answers how far it came along. */
    double drag(int finger, Point from, int steps = 10) {
        touch(Phase::began, finger, from);
        return pull(finger, from, steps);
    }
    // Goes on with a finger that is already down at `from`, and leaves it down. The way is cut
    // into equal steps, so a drag of -0.4 in 10 steps moves the finger by 0.04 of the width each
    // time. What counts is how far the object moved from where it lay when the pull began.
    double pull(int finger, Point from, int steps = 10) {
        const Ref<Object> moves = place.moves(player);
        const Point before{moves->x, moves->y};
        for (int i = 1; i <= steps; ++i)
            touch(Phase::moved, finger,
                  {from.x + place.drag.x * i / steps, from.y + place.drag.y * i / steps});
        return std::hypot(moves->x - before.x, moves->y - before.y);
    }
    // Lifts the finger where a full drag from the middle ends, then gives the place 600 ms to
    // settle before it checks that nothing is left lying askew.
    void letGo(int finger) {
        player.wait(200);  // it isn't thrown
        touch(Phase::ended, finger, {middle.x + place.drag.x, middle.y + place.drag.y});
        player.wait(600);
        EXPECT_NEAR(place.off(player), 0, 0.01);
    }

    // The order of these members matters: far is worked out from place and player and so comes
    // after both. The constructor's body opens the place when all of them exist.
    const Place place = std::get<1>(GetParam());
    const Point edge{0.03, 0.6};
    const Point middle{0.5, 0.6};
    RichPlayer player{1, std::get<0>(GetParam())};
    // A tenth may get lost before the drag takes hold: for a drag of 0.4 of the width the object
    // must come along by more than 0.36 of it.
    const double far = 0.9 * std::hypot(place.drag.x * player.width(), place.drag.y* player.height());
};

// Three rounds with the thumb down before the drag: it lies still, it trembles by half a hundredth
// of the width, and it lands while the last drag is still settling.
TEST_P(RestingThumbTest, HoldsNothingUp) {
    touch(Phase::began, 1, edge);
    EXPECT_GT(drag(2, middle), far);
    letGo(2);
    touch(Phase::ended, 1, edge);

    touch(Phase::began, 1, edge);
    touch(Phase::moved, 1, {edge.x + 0.005, edge.y + 0.003});
    EXPECT_GT(drag(2, middle), far) << "it trembled";
    letGo(2);
    touch(Phase::moved, 1, edge);
    touch(Phase::ended, 1, edge);

    drag(2, middle);
    // Lifted without the rest that letGo() gives, so that things are still moving when the thumb
    // comes 60 ms later.
    touch(Phase::ended, 2, {middle.x + place.drag.x, middle.y + place.drag.y});
    player.wait(60);
    touch(Phase::began, 1, edge);
    touch(Phase::moved, 1, {edge.x + 0.005, edge.y + 0.003});
    player.wait(400);
    EXPECT_GT(drag(2, middle), far) << "it came while all was still gliding";
    letGo(2);
    touch(Phase::ended, 1, edge);
    player.wait(300);
    EXPECT_NEAR(place.off(player), 0, 0.01);
}

TEST_P(RestingThumbTest, LeavesADragToTheFingerThatBeganIt) {
    const Ref<Object> moves = place.moves(player);
    // Finger 1 stays down after this, so the drag is still its own when finger 2 tries to pull.
    drag(1, middle);
    const Point before{moves->x, moves->y};
    drag(2, edge, 3);
    EXPECT_EQ(std::hypot(moves->x - before.x, moves->y - before.y), 0);
    touch(Phase::ended, 2, edge);
    letGo(1);
}

// The second finger lands before the first has moved, so nobody has the drag yet. In the first
// round it lifts at once, in the second it stays until the drag is over.
TEST_P(RestingThumbTest, ATapBesideADragTakesItFromNobody) {
    for (const bool lifts : {true, false}) {
        touch(Phase::began, 1, middle);
        touch(Phase::began, 2, edge);
        if (lifts) touch(Phase::ended, 2, edge);
        // Asks for less than elsewhere: 0.7 * 0.9 = 0.63 of the whole way.
        EXPECT_GT(pull(1, middle), 0.7 * far);
        letGo(1);
        if (!lifts) touch(Phase::ended, 2, edge);
        player.wait(600);
    }
}

// The second finger is down before the first lifts, so there is no new touch to begin a drag with:
// its moves alone must carry on from where the object lies.
TEST_P(RestingThumbTest, GoesOnWhereTheOtherHasLetGo) {
    drag(1, middle);
    touch(Phase::began, 2, edge);
    player.wait(80);
    touch(Phase::ended, 1, {middle.x + place.drag.x, middle.y + place.drag.y});
    EXPECT_GT(pull(2, edge), 0.7 * far);
    letGo(2);
}

// The thumb drifts by 0.3 of a full drag. In the slow round it has rested for 500 ms and drifts
// while it is alone on the screen; in the other it drifts just after the second finger has come
// back. Either way the drag belongs to finger 2.
TEST_P(RestingThumbTest, HasNothingWhenItDriftsWhileOthersComeAndGo) {
    const Point drifted{edge.x + 0.3 * place.drag.x, edge.y + 0.3 * place.drag.y};
    for (const bool slowly : {true, false}) {
        touch(Phase::began, 1, edge);
        if (slowly) player.wait(500);
        touch(Phase::began, 2, middle);
        touch(Phase::ended, 2, middle);
        player.wait(200);
        if (slowly) touch(Phase::moved, 1, drifted);
        touch(Phase::began, 2, middle);
        if (!slowly) touch(Phase::moved, 1, drifted);
        EXPECT_GT(pull(2, middle), far) << slowly;
        letGo(2);
        const Ref<Object> moves = place.moves(player);
        const Point before{moves->x, moves->y};
        // Finger 2 has gone and all has settled, yet the thumb that is still down must not move
        // anything, not even by a fraction.
        touch(Phase::moved, 1, edge);
        touch(Phase::moved, 1, drifted);
        EXPECT_EQ(std::hypot(moves->x - before.x, moves->y - before.y), 0);
        touch(Phase::ended, 1, drifted);
        player.wait(600);
    }
}

TEST(TwoThumbs, TurnAPageEachThoughTheyLandOnPeople) {
    RichPlayer player;
    places[1].open(player);
    const auto touch = [&](Phase phase, int finger, double across) {
        player.handset->touch(phase, finger, across * player.width(), 0.5 * player.height());
        player.wait(20);
    };
    touch(Phase::began, 1, 0.8);
    for (double across = 0.8; across > 0.4; across -= 0.04) touch(Phase::moved, 1, across);
    // The second thumb lands before the first lifts, so the two swipes overlap and must still
    // count as two.
    touch(Phase::began, 2, 0.8);
    touch(Phase::ended, 1, 0.4);
    for (double across = 0.8; across > 0.3; across -= 0.02) touch(Phase::moved, 2, across);
    touch(Phase::ended, 2, 0.3);
    // Two turns end on page 3 and the one turn of the next test on page 2, as the album opens on
    // page 1.
    EXPECT_EQ(album(player).page(), 3);
}

TEST(TwoThumbs, TurnOnePageTogether) {
    RichPlayer player;
    places[1].open(player);
    // Finger 1 is down from 0 to 160 ms and finger 2 from 40 to 180 ms, both going left at the
    // same speed.
    for (int time = 0; time <= 180; time += 20) {
        for (const int finger : {1, 2}) {
            const int late = finger == 1 ? 0 : 40;
            const Phase phase = time == late             ? Phase::began
                                : time == 160 + late / 2 ? Phase::ended
                                                         : Phase::moved;
            // Finger 1 goes from 0.85 to 0.35. Finger 2 keeps 0.1 to its left: it lands at 0.75 -
            // 0.125 = 0.625 and lifts at 0.25, as min() holds the last place after 160 ms.
            const double across = 0.85 - 0.1 * (finger - 1) - 0.5 * std::min(time, 160) / 160;
            // Leaves out a finger that hasn't landed yet or has already lifted; the phase worked
            // out for it above is not meant to be sent.
            if (time < late || time > 160 + late / 2) continue;
            player.handset->touch(phase, finger, across * player.width(), 0.5 * player.height());
        }
        player.wait(20);
    }
    player.wait(600);
    EXPECT_EQ(album(player).page(), 2);
}

TEST(TwoThumbs, PullAListBeyondItsEndInTurnWithoutAJerk) {
    constexpr double most = 60;  // units in a frame, of which it comes back by itself
    RichPlayer player;
    openTab(player, shopTab);
    const Ref<Object> rows = player.scene().shop->upgrades->list.rows;
    // Checks the list after each single event, since a jerk when the fingers change would not show
    // in where it ends up.
    const auto touch = [&](Phase phase, int finger, double down) {
        const double before = rows->y;
        player.handset->touch(phase, finger, 0.3 * player.width(), down * player.height());
        player.wait(20);
        EXPECT_LT(std::abs(rows->y - before), most) << finger << " at " << down;
    };
    touch(Phase::began, 1, 0.5);
    for (double down = 0.5; down < 0.7; down += 0.01) touch(Phase::moved, 1, down);
    touch(Phase::began, 2, 0.5);
    for (double down = 0.5; down < 0.7; down += 0.01) {
        touch(Phase::moved, 2, down);
        // Finger 1 lifts when finger 2 is well into its own drag, so the change happens while the
        // list is pulled beyond its end.
        if (down > 0.58) touch(Phase::ended, 1, 0.7);
    }
}

// Two phones and three places make six runs of each test.
INSTANTIATE_TEST_SUITE_P(Places, RestingThumbTest,
                         testing::Combine(testing::Values("android", "tablet"), testing::ValuesIn(places)));

}  // namespace
