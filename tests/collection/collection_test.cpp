/*
 * Plays through the collection of people and things on a simulated handset: a record with known
 * contents is loaded, screens are tapped and swiped, and the texts, pages and pictures that result
 * are compared with it. CollectionTest prepares that record before the game starts, and its tests
 * run once for each of three phones. Tests about people open the collection themselves, whereas a
 * present brings up its album unasked. The Discoveries tests need no handset and check goals,
 * bonuses and unpacking directly on a Game.
 */
#include "collection/collection.h"

#include <algorithm>
#include <fstream>
#include <optional>

#include "collection/album.h"
#include "collection/people_pages.h"
#include "collection/present.h"
#include "collection/thing_pages.h"
#include "game/discoveries.h"
#include "game/new_game.h"
#include "game/record.h"
#include "player.h"
#include "scene/tabs.h"
#include "stage/drawing.h"

namespace {

constexpr Seconds someDay = 1'700'000'000;
constexpr int menuKey = 4;

// The parameter is the phone's name, handed on to Player. Expected texts such as "2 / 220" and "98
// / 440" follow from the record written here, so a change to it has to be carried through to the
// tests.
class CollectionTest : public testing::TestWithParam<const char*> {
  protected:
    CollectionTest() : player(GetParam()) {
        // The record is put in place between close() and start(), so that the game loads this one
        // when it comes up again.
        player.close();
        Game game = newGame();
        game.eulaShown = true;
        game.firstTimeStart = false;
        game.achievementProgress[Task::trophies] = 1;
        game.factory[1].factoryLevel = 8;
        game.workersDiscovered[5] = game.workersDiscovered[7] = true;
        game.workersAwarded[7] = 2;
        // Thing 44 remains the only gap in the first group of 44, so the next present must bring
        // it first.
        for (int id = 1; id <= 43; ++id) game.productsDiscovered[id] = true;
        // Two short of 100, where the tap bonus rises from 0 to 1, so a present of three crosses
        // that step.
        game.collectionPoints = 98;
        std::ofstream(player.folder / "brontell.dat") << writeRecord(game, someDay);
        player.start();
        player.wait(6000);
    }
    Collection& collection() { return *player.scene().collection; }
    void open() {
        player.tap(player.scene().tabs->tabs[menuKey]);
        player.wait(500);
        player.scene().collection->open();
        player.wait(500);
    }
    void swipe(double way) { swipe(way, {player.width() / 2, player.height() / 2}); }
    // A negative way moves the finger left, towards higher pages. The finger travels in five steps
    // of 20 ms, and the wait at the end lets the pages come to rest before a test reads them.
    void swipe(double way, Point from) {
        auto& stage = player.handset->stage;
        const auto [x, y] = from;
        stage.touch(stage::Touch::Phase::began, 1, x, y);
        for (int i = 1; i <= 5; ++i) {
            stage.touch(stage::Touch::Phase::moved, 1, x + way * i / 5, y);
            player.wait(20);
        }
        stage.touch(stage::Touch::Phase::ended, 1, x + way, y);
        player.wait(400);
    }

    Player player;
};

TEST_P(CollectionTest, ShowsWhomThePlayerHasMet) {
    open();
    PeoplePages& people = *collection().album->people;
    EXPECT_EQ(people.collectedText->letters(), "2 / 220");
    EXPECT_EQ(people.name->letters(), "Disco Fan");
    player.tap(people.card(7));
    player.wait(200);
    const std::string known = people.name->letters();
    player.tap(people.card(8));
    player.wait(200);
    EXPECT_EQ(people.name->letters(), "?");
    EXPECT_NE(known, "?");
    EXPECT_NE(known, "Disco Fan");
}

TEST_P(CollectionTest, ShowsNothingButTheShapeOfWhomThePlayerHasntMet) {
    open();
    PeoplePages& people = *collection().album->people;
    // Tells a picture from a bare silhouette: true as soon as two opaque pixels differ noticeably
    // in colour, false if all of them are near the first one found.
    const auto hasFeatures = [this](const Ref<Object>& object) {
        const auto file = player.folder / "shape.png";
        EXPECT_TRUE(object->savePng(file));
        const stage::Photo photo(file);
        std::optional<stage::Paint> first;
        for (int y = 0; y < photo.height(); ++y)
            for (int x = 0; x < photo.width(); ++x) {
                const stage::Paint paint = photo.at(x, y);
                // Half-transparent pixels, as at smoothed edges, would count as other colours and
                // are passed over.
                if (paint.a != 255) continue;
                if (!first) first = paint;
                if (!paint.near(*first)) return true;
            }
        // Without this an empty picture would pass for a silhouette.
        EXPECT_TRUE(first) << "nothing is seen";
        return false;
    };
    // Found by its place, two before the name in the group, so reordering the group's children
    // breaks this.
    const auto large = people.group->child(people.group->indexOf(people.name) - 2);
    // Person 8 comes again after 7, who is known, to show that the features vanish again from the
    // large picture.
    for (const int who : {8, 49, 7, 8}) {
        const bool known = player.game().workersDiscovered[who];
        people.select(who);
        EXPECT_EQ(hasFeatures(people.card(who)->child(2)), known) << who;
        // The large picture is examined three times, 1.7 seconds apart, so that it has to hold its
        // secret over time and not just when chosen.
        for (int i = 0; i < 3; ++i, player.wait(1700)) EXPECT_EQ(hasFeatures(large), known) << who;
    }
}

TEST_P(CollectionTest, TurnsItsPagesByASwipeButNotByHalfAOne) {
    open();
    Pages& pages = collection().album->people->pages;
    const std::string chosen = collection().album->people->name->letters();
    swipe(-0.5 * player.width());
    EXPECT_EQ(pages.page(), 2);
    swipe(-0.2 * player.width());
    EXPECT_EQ(pages.page(), 2);
    // The first swipe leads from page 2 back to 1, the second finds no page before it and must
    // leave the container at 0.
    swipe(0.5 * player.width());
    swipe(0.5 * player.width());
    EXPECT_EQ(pages.page(), 1);
    EXPECT_EQ(pages.container->x, 0);
    EXPECT_EQ(collection().album->people->name->letters(), chosen) << "a swipe that began on a card chose it";
}

TEST_P(CollectionTest, TurnsItsPagesFromTheDotsAsWell) {
    open();
    Pages& pages = collection().album->people->pages;
    const Bounds fourth = pages.dots->child(2 * 4)->bounds();  // and what a finger needs
    // Begun on the fourth dot but long enough for a swipe, so it turns one page and doesn't jump
    // to page 4.
    swipe(-0.4 * player.width(), fourth.middle());
    EXPECT_EQ(pages.page(), 2);
    // A tap slips from one edge of it to the other.
    swipe(0.9 * fourth.width(), {fourth.xMin + 1, fourth.middle().y});
    EXPECT_EQ(pages.page(), 4);
    // A sheet's place on the screen is its own x plus the container's; 0 means that it fills the
    // view exactly.
    EXPECT_EQ(pages.container->x + pages.sheets[4]->x, 0);
    swipe(-0.2 * player.width(), fourth.middle());
    EXPECT_EQ(pages.page(), 4);
    EXPECT_EQ(pages.container->x + pages.sheets[4]->x, 0);
}

/** More would flash past. */
TEST_P(CollectionTest, OnlyOnePageComesInHoweverFarItIs) {
    open();
    Pages& pages = collection().album->people->pages;
    // Sheets count from 1. From page 1 it goes to the last, back over many to 2, and then to the
    // neighbour.
    for (const int page : {pages.sheets.size(), 2, 1}) {
        const double side = page > pages.page() ? 1 : -1;
        const Ref<Object> before = pages.sheets[pages.page()];
        pages.slideTo(page);
        for (int frames = 0; frames < 5; ++frames, player.wait(50)) {
            for (int i = 1; i <= pages.sheets.size(); ++i)
                EXPECT_EQ(pages.sheets[i]->visible, i == page || before == pages.sheets[i]) << i;
            // The sheet coming in lies directly beside the one going out, even if many pages lie
            // between them by number.
            EXPECT_EQ(pages.sheets[page]->x - before->x, side * player.width());
        }
        player.wait(100);
        EXPECT_TRUE(before == pages.sheets[page] || !before->visible);
        EXPECT_EQ(pages.container->x + pages.sheets[page]->x, 0);
    }
}

TEST_P(CollectionTest, TurnsItsPagesWhereverAFingerHasLeftThemBefore) {
    open();
    const Album& album = *collection().album;
    const auto touch = [this](stage::Touch::Phase phase, int finger, Point at) {
        player.handset->touch(phase, finger, at.x, at.y);
        player.wait(50);
    };
    const Point page{2, player.height() / 2};  // beside its cards
    const Point above{2, 1};
    // Finger 2 goes down on the pages and up outside them; the swipe that follows is made by
    // finger 1 and must not be held up by it.
    touch(stage::Touch::Phase::began, 2, page);
    touch(stage::Touch::Phase::moved, 2, above);
    touch(stage::Touch::Phase::ended, 2, above);
    swipe(-0.4 * player.width());
    EXPECT_EQ(album.people->pages.page(), 2) << "it was lifted beside them";

    touch(stage::Touch::Phase::began, 2, page);
    for (const auto& tab : {album.tabs[1], album.tabs[0]}) {
        player.tap(tab);
        player.wait(500);
    }
    touch(stage::Touch::Phase::ended, 2, page);
    swipe(-0.4 * player.width());
    EXPECT_EQ(album.people->pages.page(), 3) << "the other tab was opened meanwhile";
}

TEST_P(CollectionTest, KeepsWhatAPresentBroughtWhateverComesBetween) {
    collection().giveCollectionReward(3);
    // The points are added when the present is given, 98 + 3 = 101, before anything is unpacked.
    // That is why closing the game halfway loses nothing.
    EXPECT_EQ(player.game().collectionPoints, 101);
    player.wait(1500);
    player.close();
    player.start();
    player.wait(6000);
    EXPECT_EQ(player.game().collectionPoints, 101);
    EXPECT_TRUE(player.game().productsDiscovered[44]) << "the last of the first things comes first";
}

TEST_P(CollectionTest, UnpacksAPresentThingByThing) {
    collection().giveCollectionReward(3);
    player.wait(3000);
    Album& album = *collection().album;
    ASSERT_TRUE(album.present);
    // The game already has 101 points, but the label holds back the three that are still packed
    // and gains them as they are tapped.
    EXPECT_EQ(album.things->collectedText->letters(), "98 / 440");
    int last = 0;
    for (std::size_t i = 0; i < 3; ++i) {
        ASSERT_TRUE(album.present);
        last = album.present->things[i].product;
        player.tap(album.present->things[i].group);
        player.wait(600);
    }
    EXPECT_FALSE(album.present);
    EXPECT_EQ(album.things->collectedText->letters(), "101 / 440");
    EXPECT_EQ(album.things->clickBonus->letters(), "+1");
    // Pages count from 1 and so do things, hence the - 1 before dividing: the last thing of a page
    // would otherwise fall on the next. The album ends on the page of the thing taken last.
    EXPECT_EQ(album.things->pages.page(), (last - 1) / productsPerPage + 1);
    player.tap(album.screen.cross);
    player.wait(500);
    EXPECT_FALSE(collection().album);
    EXPECT_TRUE(player.game().uiActive);
}

/** Each thing rises past the next while that is tapped. */
TEST_P(CollectionTest, LetsThingsBeTakenInHasteUpToTenThousandPoints) {
    player.game().collectionPoints = mostCollectionPoints - 5;
    collection().giveCollectionReward(10);
    player.wait(3000);
    Album& album = *collection().album;
    for (std::size_t i = 0; i < 10; ++i) {
        player.tap(album.present->things[i].group);
        // The first tap shows 9996 and the fifth 10000; the other five leave it there.
        const int points = std::min(mostCollectionPoints - 4 + static_cast<int>(i), mostCollectionPoints);
        EXPECT_EQ(album.things->collectedText->letters(), std::to_string(points) + " / 10000");
    }
    player.wait(600);
    EXPECT_FALSE(album.present);
    const Bounds longest = album.things->collectedText->bounds();
    const auto& under = *album.things->group;
    // Looks for the child drawn just before the text, which is the plate under it. The text has to
    // be in this group, or the search runs past its end.
    int place = 1;
    while (under.child(place + 1) != album.things->collectedText) ++place;
    EXPECT_LT(longest.width(), 0.9 * under.child(place)->bounds().width()) << "more than its plate holds";
}

INSTANTIATE_TEST_SUITE_P(Phones, CollectionTest, testing::Values("android", "tablet", "short"),
                         [](const auto& phone) { return std::string(phone.param); });

TEST(Discoveries, GoalsAndBonuses) {
    // The values lie on both sides of each step. The bonus is one for every full hundred, so 99
    // gives 0 and 100 gives 1. A goal that is reached gives way to the next, 440 to 500, except at
    // 10000, where it stays.
    const struct {
        int points, goal, bonus;
    } cases[] = {{0, 440, 0},   {99, 440, 0},  {100, 440, 1},     {439, 440, 4},
                 {440, 500, 4}, {500, 600, 5}, {9950, 10000, 99}, {10000, 10000, 100}};
    for (const auto& test : cases) {
        EXPECT_EQ(collectionGoal(test.points), test.goal) << test.points;
        EXPECT_EQ(collectionTapBonus(test.points), test.bonus) << test.points;
    }
}

TEST(Discoveries, ThingsComeGroupByGroupUntilAllAreKnown) {
    Game game = newGame();
    for (const int id : unpackProducts(game, 44)) EXPECT_LE(id, 44);
    // Passes only if the first 44 left no gap in their group, as a missing one would come before
    // 45.
    for (const int id : unpackProducts(game, 44)) EXPECT_TRUE(id > 44 && id <= 88) << id;
    unpackProducts(game, 352 + 10);  // all others, and ten that are known
    EXPECT_EQ(std::ranges::count(game.productsDiscovered, true), numberOfProducts);
    // Known things bring a point as well: 44 + 44 + 362 make 450 points for 440 different things.
    EXPECT_EQ(game.collectionPoints, numberOfProducts + 10);
    unpackProducts(game, mostCollectionPoints);
    EXPECT_EQ(game.collectionPoints, mostCollectionPoints);
}

}  // namespace
