/*
 * Builds small scenes on a stage, saves what is seen as a picture file and compares single pixels
 * of it. Changes to a scene need no separate draw, because asking for a pixel saves the stage
 * anew. Where memory is tested, the picture files are repainted behind the stage's back, so the
 * colour on screen tells whether a picture was kept or read again. Time comes from a clock that
 * the tests advance by hand. A few tests leave the stage out and work with a renderer, its
 * textures and a canvas directly.
 */
#include "stage/drawing.h"

#include <gmock/gmock.h>
#include <array>
#include <chrono>
#include <thread>

#include "stage/painter.h"

namespace stage {
namespace {

using testing::ElementsAre;

constexpr Paint red{255, 0, 0};
constexpr Paint green{0, 255, 0};
constexpr Paint blue{0, 0, 255};
constexpr Paint pale{255, 255, 255};
constexpr Paint dark{0, 0, 0};
// The fourth number is the opacity. An empty spot reads as dark in a photo of the whole stage, but
// as clear in one of a single object.
constexpr Paint clear{0, 0, 0, 0};

// For mixed colours, where half of 255 may be rounded either way. Unmixed colours are compared
// exactly with EXPECT_EQ.
MATCHER_P(looks, paint, "") {
    return arg.near(paint);
}

/** A stage of 100 by 100 units, one pixel each, with pictures of 10 by 10. */
class DrawingTest : public testing::Test {
  protected:
    // Writes the files and their list first and makes the stage last, so that it finds the folder
    // complete.
    DrawingTest() {
        pictures.sheet("white.png", 10, {pale});
        // Rows are given as name, first frame and number of frames, counted from 1: "blink" is
        // green, blue and pale.
        pictures.sheet("lamps.png", 10, {red, green, blue, pale}, {{"off", 1, 1}, {"blink", 2, 3}});
        pictures.sheet("veil.png", 10, {{200, 100, 0, 100}});
        // 20 pixels shown as 10 units, so the red half is 5 units wide.
        pictures.file("halves.png", 20, 20, [](int x, int) { return x < 10 ? red : blue; });
        pictures.list("halves.png", 10, 1);
        // Listed, but never written: the list knows it and the folder doesn't.
        pictures.list("missing.png", 10, 1);
        // Red is x and green is y, so no two pixels are alike and the file stays far longer than
        // the 200 bytes it is cut to below. Its beginning survives, most of its pixels don't.
        pictures.file("cut.png", 200, 100, [](int x, int y) { return Paint{x, y, (x * y) % 256}; });
        pictures.list("cut.png", 100, 1);
        std::filesystem::resize_file(pictures.folder / "cut.png", 200);
        pictures.save();
        stage = make({.width = 100, .height = 100});
    }

    std::unique_ptr<Stage> make(Screen screen) {
        // Both folders are the same, so a file that a test writes can be reached as an asset and
        // as a document.
        screen.assets = screen.documents = pictures.folder;
        return std::make_unique<Stage>(screen, clock);
    }
    /** Another stage: of three pictures, its memory holds two. */
    void leaveRoomForTwo() {
        pictures.sheet("new.png", 10, {blue});
        pictures.save();
        // Two pictures of 20 by 20 pixels with 4 bytes each make 3200 bytes. This replaces the
        // stage, so it has to be called before a test puts anything on it.
        stage = make({.width = 100, .height = 100, .pictureMemory = 2 * 20 * 20 * 4});
    }
    // There is nothing here that tells when reading is done, so this gives it fifty frames, at
    // least 100 milliseconds together. It draws in between because the stage has to go on living
    // meanwhile.
    void waitUntilRead() {
        for (int frames = 0; frames < 50; ++frames) {
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            stage->draw();
        }
    }
    // Saves and reads the whole stage for one pixel. To look at many pixels of an unchanged scene,
    // take one photo() and ask that.
    Paint at(int x, int y) { return photo()->at(x, y); }
    std::unique_ptr<Photo> photo() {
        const std::string file = pictures.folder / "photo.png";
        // EXPECT rather than ASSERT, since ASSERT can't leave a function that returns something.
        EXPECT_TRUE(stage->savePng(file));
        return std::make_unique<Photo>(file);
    }
    // The object alone, so pixels count from the upper left of its own picture and not from that
    // of the stage.
    std::unique_ptr<Photo> photo(const Ref<Object>& object) {
        const std::string file = pictures.folder / "alone.png";
        EXPECT_TRUE(object->savePng(file));
        return std::make_unique<Photo>(file);
    }

    Pictures pictures;
    HandClock clock;
    // Declared last and therefore destroyed first, before the clock and the pictures it was made
    // with.
    std::unique_ptr<Stage> stage;
};

TEST_F(DrawingTest, laterChildrenLieAbove) {
    const auto root = stage->root();
    const auto first = root->box(40, 40, rgb(255, 0, 0));
    const auto second = root->box(40, 40, rgb(0, 255, 0));
    const auto third = root->box(40, 40, rgb(0, 0, 255));
    for (const auto& box : {first, second, third}) box->place(50, 50);
    EXPECT_EQ(at(50, 50), blue);
    // From back to front it is now second, third, first.
    first->toFront();
    EXPECT_EQ(at(50, 50), red);
    first->toBack();
    // Leaves third, first, second, so the green one is on top.
    third->toBack();
    EXPECT_EQ(at(50, 50), green);
    // Places count from 1: second goes between third and first, and red is on top. Counted from 0,
    // place 2 would be the front and green would be seen.
    root->insert(second, 2);
    EXPECT_EQ(root->child(2), second);
    EXPECT_EQ(at(50, 50), red);

    const auto behind = stage->layer();
    // This layer is made after the other one and lies above it, so the blue box wins although it
    // was at the very back of the root.
    stage->layer()->insert(third);
    behind->insert(second);
    behind->box(100, 100);
    EXPECT_EQ(at(50, 50), blue);
}

TEST_F(DrawingTest, anObjectKeepsItsPlaceInAnotherGroup) {
    const auto left = stage->root()->group();
    const auto right = stage->root()->group();
    right->x = 50;
    const auto box = left->box(10, 10);
    box->place(20, 20);
    // The box keeps its own x of 20 and is now measured from the new group at 50, so it is seen at
    // 70. Inserting also takes it out of the group it was in.
    right->insert(box);
    EXPECT_EQ(left->count(), 0);
    EXPECT_EQ(box->parent(), right);
    EXPECT_EQ(at(20, 20), dark);
    EXPECT_EQ(at(70, 20), pale);
    // A group can't go into itself. The next line is allowed, and it makes the last one
    // impossible, because right then lies within left. Refused calls leave the tree as it was, so
    // the box is still at 70.
    right->insert(right);
    left->insert(right);
    right->insert(left);  // would hold itself
    EXPECT_EQ(at(70, 20), pale);
}

TEST_F(DrawingTest, colours) {
    struct Case {
        const char* what;
        std::function<void(Object&)> change;
        Paint seen;
    };
    // The picture is pure red over a grey of 100. Half transparent gives 255 / 2 + 100 / 2 = 178
    // for red and 50 for the others. Added light stops at 255, and at half strength it is 128 +
    // 100 = 228. Screen with a red of one half gives 0.5 + 0.39 * (1 - 0.5), about 178. Half grey
    // lies midway between 255 and 77 for red, and between 0 and 77 for the others.
    const std::vector<Case> cases{
        {"as it is", [](Object&) {}, {255, 0, 0}},
        {"tint multiplies",
         [](Object& o) {
             o.tint = {0.5F, 1, 1};
         },
         {128, 0, 0}},
        {"black is a silhouette", [](Object& o) { o.tint = black; }, {0, 0, 0}},
        {"half transparent", [](Object& o) { o.alpha = 0.5; }, {178, 50, 50}},
        {"hidden", [](Object& o) { o.visible = false; }, {100, 100, 100}},
        {"light is added", [](Object& o) { o.blend = Blend::add; }, {255, 100, 100}},
        {"light of half the strength",
         [](Object& o) { o.blend = Blend::add, o.alpha = 0.5; },
         {228, 100, 100}},
        {"both brighten each other",
         [](Object& o) {
             o.blend = Blend::screen, o.tint = {0.5F, 1, 1};
         },
         {178, 100, 100}},
        {"grey", [](Object& o) { o.desaturation = 1; }, {77, 77, 77}},
        {"half grey", [](Object& o) { o.desaturation = 0.5; }, {166, 38, 38}},
        {"grey was undone", [](Object& o) { o.desaturation = 1, o.desaturation = 0; }, {255, 0, 0}},
    };
    stage->root()->box(200, 200, rgb(100, 100, 100));
    for (const Case& one : cases) {
        const auto picture = stage->root()->picture("lamps.png");
        picture->place(50, 50);
        one.change(*picture);
        EXPECT_THAT(at(50, 50), looks(one.seen)) << one.what;
        // Each case starts with a new picture, so no change reaches the next one.
        picture->remove();
    }
}

TEST_F(DrawingTest, aSilhouetteHasOneColourEvenWhereOneSeesThroughThePicture) {
    const auto veil = stage->root()->picture("veil.png");
    veil->place(50, 50);
    // The veil has an opacity of 100 of 255, yet its silhouette is full blue: the colour replaces
    // the picture's own transparency too.
    veil->silhouette = rgb(0, 0, 255);
    EXPECT_EQ(at(50, 50), blue);
    veil->silhouette.reset();
    // Without it the veil is mixed with the black behind: 200 * 100 / 255 = 78 and 100 * 100 / 255
    // = 39.
    EXPECT_THAT(at(50, 50), looks(Paint{78, 39, 0}));
}

TEST_F(DrawingTest, alphaMultipliesThroughGroupsButOverlapsOfAFlatOneDont) {
    const auto outer = stage->root()->group();
    outer->alpha = 0.5;
    const auto inner = outer->group();
    inner->alpha = 0.5;
    // The boxes reach from 30 to 50 and from 40 to 60, so 33 lies in one of them and 45 in both.
    for (const double x : {40, 50}) inner->box(20, 20)->place(x, 50);
    EXPECT_THAT(at(33, 50), looks(Paint{64, 64, 64}));
    // Each box has an opacity of 0.5 * 0.5, which gives 64. Where they overlap, the second adds a
    // quarter of what is left: 64 + 191 / 4 = 112.
    EXPECT_THAT(at(45, 50), looks(Paint{112, 112, 112}));
    // A flat group is put together first and faded as a whole, so the overlap is no brighter than
    // the rest.
    inner->flat = true;
    EXPECT_THAT(at(33, 50), looks(Paint{64, 64, 64}));
    EXPECT_THAT(at(45, 50), looks(Paint{64, 64, 64}));
    // A flat group within a flat one still fades once for each group, not more.
    outer->flat = true;
    EXPECT_THAT(at(45, 50), looks(Paint{64, 64, 64}));
}

/** Nothing that is wholly hidden is drawn; what looks out from behind must be. */
TEST_F(DrawingTest, whatIsPartlyHiddenShowsTheRest) {
    const auto root = stage->root();
    root->box(20, 100, rgb(255, 0, 0))->place(20, 50);
    // The three columns reach the screen in different ways, directly, through a flat group and
    // through a clip, and each must notice what covers it.
    const auto flat = root->group();
    flat->flat = true;
    flat->box(20, 100, rgb(0, 255, 0))->place(50, 50);
    const auto clip = root->clip(20, 100);
    clip->place(80, 50);
    clip->box(20, 100, rgb(0, 0, 255));
    const auto cover = root->picture("white.png", 100, 60);
    stage->draw();  // from now on it is known to be opaque
    // Looks at every column just outside and just inside both edges of the cover. Row "from"
    // belongs to the cover, row "to" no longer does.
    const auto expectCovered = [this](int from, int to) {
        SCOPED_TRACE(std::to_string(from) + " to " + std::to_string(to));
        const auto now = photo();
        for (const auto& [x, paint] : {std::pair{20, red}, std::pair{50, green}, std::pair{80, blue}})
            for (const int y : {1, from - 1, from, (from + to) / 2, to - 1, to, 98})
                EXPECT_EQ(now->at(x, y), y >= from && y < to ? pale : paint) << x << ", " << y;
    };
    // The cover is 60 high. At 31 it spans 1 to 61 and at 69 it spans 39 to 99, so one row stays
    // free at the edge of the stage and has to be drawn.
    for (const int middle : {31, 50, 69}) {
        cover->place(50, middle);
        expectCovered(middle - 30, middle + 30);
    }
    // The same picture was opaque until now. Once it is half transparent, or only adds light, what
    // lies behind it must be drawn again; adding black then leaves the red as it is.
    cover->alpha = 0.5;
    EXPECT_THAT(at(20, 70), looks(Paint{255, 128, 128}));
    cover->blend = Blend::add;
    cover->alpha = 1;
    cover->tint = black;
    EXPECT_EQ(at(20, 70), red);
}

/** Behind something that moves, many things stand still for a while, each of another picture than the last.
 */
TEST(Canvas, whatStoodStillIsSeenToChange) {
    const auto renderer = std::make_shared<Renderer>("", 100, 100, false);
    Uint32 first = 0xffff0000;
    const auto plain = [&](const Uint32& colour) {
        // The texture keeps a reference to the colour, so the colours must outlive the pictures,
        // and a texture that is painted again takes the colour of that moment.
        return std::make_unique<Texture>(renderer, 10, 10, [&colour] {
            Pixels pixels(SDL_CreateRGBSurfaceWithFormat(0, 10, 10, 32, SDL_PIXELFORMAT_ARGB8888));
            SDL_FillRect(pixels.get(), nullptr, colour);
            return pixels;
        });
    };
    const Uint32 second = 0xff0000ff;
    const std::array pictures{plain(first), plain(second)};
    Canvas canvas(renderer);
    std::vector<Point> places;
    // Ten rows of ten tiles fill the canvas: tile 37 lies at 70, 30.
    for (int i = 0; i < 100; ++i) places.push_back({10.0 * (i % 10), 10.0 * (i / 10)});
    std::size_t front = 0;  // which of the two lies there
    double moves = 0;
    // Paints a whole frame with a painter of its own and returns one pixel of it. Neighbours show
    // different pictures; as a row has ten tiles, a column shows the same one all the way down.
    const auto seen = [&](int x, int y) {
        Painter painter(*renderer, canvas, {});
        for (std::size_t i = 0; i < places.size(); ++i)
            painter.picture(*pictures[(i + front) % 2], {0, 0, 1, 1},
                            {places[i].x, places[i].y, places[i].x + 10, places[i].y + 10});
        // Set after the tiles, so it blackens the moving square alone. The square comes last and
        // lies above them.
        painter.tint(rgb(0, 0, 0));
        painter.shape({{moves, 90}, {moves + 10, 90}, {moves + 10, 100}, {moves, 100}});
        painter.finish();
        Uint32 pixel = 0;
        const SDL_Rect there{x, y, 1, 1};
        SDL_RenderReadPixels(renderer->sdl, &there, SDL_PIXELFORMAT_ARGB8888, &pixel, sizeof pixel);
        // Opacity is left out of the comparison.
        return pixel | 0xff000000;
    };
    // Lets the tiles stand still for 40 frames while the square jumps between 0 and 20 in the
    // lowest row. In odd frames the tile at 5, 95 has to come back from beneath it.
    const auto rest = [&] {
        for (int i = 0; i < 40; ++i) {
            moves = i % 2 * 20;
            ASSERT_EQ(seen(5, 95), i % 2 == 0 ? 0xff000000 : front == 0 ? first : second) << i;
            ASSERT_EQ(seen(15, 5), front == 0 ? second : first) << i;
        }
    };
    rest();
    // Tile 1 now covers tile 0, being painted later, and nothing is left where it was.
    places[1] = {0, 0};
    EXPECT_EQ(seen(5, 5), second) << "one has moved";
    EXPECT_EQ(seen(15, 5), 0xff000000) << "and left its place";
    places[1] = {10, 0};
    rest();
    // Every place stays the same and only the pictures trade places, so comparing positions alone
    // would miss it.
    front = 1;
    EXPECT_EQ(seen(5, 5), second) << "others lie there";
    rest();
    // Now places and pictures are both the same as before. Only the content differs, once
    // release() makes the texture be painted again.
    first = 0xff00ff00;
    pictures[0]->release();
    EXPECT_EQ(seen(15, 5), first) << "a picture is another one";
}

/** Beneath it lies something of its own kind, and something else that it hides. */
TEST_F(DrawingTest, whatHidesAnotherIsSeenItself) {
    const auto root = stage->root();
    root->box(10, 10, rgb(255, 0, 0))->place(10, 10);
    root->picture("lamps.png")->place(50, 50);
    // Spans 15 to 95 both ways. It hides the picture completely, but the red box ends at 15 and
    // stays in sight.
    root->box(80, 80, rgb(0, 255, 0))->place(55, 55);
    for (const int place : {20, 50, 90}) EXPECT_EQ(at(place, place), green) << place;
    EXPECT_EQ(at(10, 10), red);
}

TEST_F(DrawingTest, aClipCutsAroundItsMiddle) {
    const auto clip = stage->root()->clip(20, 10);
    clip->place(50, 50);
    // Scaling widens the clip itself to 40 by 10: it spans 30 to 70 and 45 to 55. The bounds are
    // those of the opening, not of the larger box within.
    clip->scaleX = 2;
    clip->box(100, 100);
    EXPECT_EQ(at(50, 50), pale);
    EXPECT_EQ(at(31, 50), pale);
    EXPECT_EQ(at(28, 50), dark);
    EXPECT_EQ(at(50, 57), dark);
    EXPECT_THAT(clip->bounds(), testing::FieldsAre(30, 45, 70, 55));

    const auto inner = clip->clip(4, 100);
    // 8 units at double width are 16, so the inner clip spans 62 to 70. It is 100 high, but the
    // outer one still cuts it at 55.
    inner->x = 8;
    inner->box(100, 100, rgb(255, 0, 0));
    EXPECT_EQ(at(66, 50), red);
    EXPECT_EQ(at(60, 50), pale);
    EXPECT_EQ(at(66, 57), dark);
}

TEST_F(DrawingTest, mirrorsAndAnchors) {
    struct Case {
        const char* what;
        std::function<void(Object&)> change;
        int left;  // of the red half, 5 wide
        int top;
        bool mirrored;
    };
    const std::vector<Case> cases{
        {"in its middle", [](Object&) {}, 45, 45, false},
        {"upper left", [](Object& o) { o.anchor(0, 0); }, 50, 50, false},
        {"outside", [](Object& o) { o.anchor(2, -1); }, 30, 60, false},
        {"mirrored", [](Object& o) { o.scaleX = -1; }, 50, 45, true},
        {"mirrored at its left edge", [](Object& o) { o.scaleX = -1, o.anchor(0, 0.5); }, 45, 45, true},
        {"turned by half", [](Object& o) { o.rotation = 180, o.anchor(0, 0); }, 45, 40, true},
    };
    for (const Case& one : cases) {
        const auto picture = stage->root()->picture("halves.png");
        picture->place(50, 50);
        one.change(*picture);
        const auto seen = photo();
        EXPECT_EQ(seen->at(one.left + 2, one.top + 5), red) << one.what;
        // The blue half follows the red one, or comes before it if mirrored; either way this is 2
        // or 3 units within it.
        EXPECT_EQ(seen->at(one.left + (one.mirrored ? -3 : 7), one.top + 5), blue) << one.what;
        EXPECT_EQ(seen->at(one.left + 2, one.top - 2), dark) << one.what;
        EXPECT_EQ(seen->at(one.left + 2, one.top + 11), dark) << one.what;
        picture->remove();
    }
}

TEST_F(DrawingTest, boundsAreWhatIsSeen) {
    const auto group = stage->root()->group();
    group->place(10, 20);
    group->scale(2);
    // With nothing in it, a group is a point at its own place.
    EXPECT_THAT(group->bounds(), testing::FieldsAre(10, 20, 10, 20));
    // Neither the empty group nor the hidden box below may widen the bounds. The visible box has
    // its middle at 10 + 2 * 20 = 50 and is 20 wide, hence 40 to 60.
    group->group();
    const auto box = group->box(10, 10);
    box->place(20, 0);
    group->box(500, 500)->visible = false;
    EXPECT_THAT(group->bounds(), testing::FieldsAre(40, 10, 60, 30));
    // The width is in the group's own units, before its scale.
    EXPECT_EQ(group->width(), 10);
    box->rotation = 45;
    EXPECT_NEAR(box->bounds().width(), 20 * std::sqrt(2), 1e-9);
    const Point place = box->fromScreen(box->toScreen({3, 4}));
    EXPECT_NEAR(place.x, 3, 1e-9);
    EXPECT_NEAR(place.y, 4, 1e-9);
}

TEST_F(DrawingTest, aSpriteShowsItsRows) {
    const auto lamps = stage->sheet("lamps.png");
    Frames frames;
    frames.add({.name = "on", .sheet = lamps, .first = 2});
    frames.add({.name = "white", .sheet = stage->sheet("white.png")});
    frames.add({.name = "blink", .sheet = lamps, .first = 1, .count = 3, .time = 300, .loops = 2});
    const auto sprite = stage->root()->sprite(frames);
    sprite->place(50, 50);
    EXPECT_EQ(at(50, 50), green);
    // The sprite was made before this row was added and doesn't know it. An unknown name leaves
    // the shown row as it is.
    frames.add({.name = "later", .sheet = lamps, .first = 3});
    for (const char* unknown : {"later", "nonsense", ""}) sprite->show(unknown);
    EXPECT_EQ(sprite->name(), "on");
    sprite->show("white");
    EXPECT_EQ(at(50, 50), pale);

    sprite->show("blink");
    sprite->play();
    std::vector<int> seen;
    for (int i = 0; i < 8; ++i) {
        // A round of 300 milliseconds has three frames of 100. Starting with 50 puts each look in
        // the middle of a frame, at 50, 150, 250 and so on. After two rounds, at 600, the last
        // frame stays.
        clock.advance(i == 0 ? 50 : 100);
        stage->frame();
        seen.push_back(sprite->frame());
    }
    EXPECT_THAT(seen, ElementsAre(1, 2, 3, 1, 2, 3, 3, 3));
    EXPECT_FALSE(sprite->playing());
    EXPECT_EQ(at(50, 50), blue);

    // Playing after the end starts anew, and a pause in between loses nothing. At double speed 60
    // milliseconds count as 120, which is frame 2.
    sprite->play();
    sprite->pause();
    sprite->play();
    sprite->speed = 2;
    clock.advance(60);
    stage->frame();
    EXPECT_EQ(sprite->frame(), 2);
    sprite->pause();
    clock.advance(100);
    stage->frame();
    EXPECT_EQ(sprite->frame(), 2);
    // The row has three frames, so this is ignored.
    sprite->frame(4);
    EXPECT_EQ(sprite->frame(), 2);
    sprite->play();
    // Showing a row ends the playing and goes back to frame 1, even if it is the row already
    // shown.
    sprite->show("blink");
    EXPECT_FALSE(sprite->playing());
    EXPECT_EQ(sprite->frame(), 1);
}

TEST_F(DrawingTest, aSheetNamesItsFrames) {
    const auto lamps = stage->root()->sprite(stage->sheet("lamps.png"));
    // Without a row the frames of the whole sheet count. Within "blink", which begins at 2, frame
    // 2 is the third of the sheet.
    lamps->frame(4);
    EXPECT_EQ(lamps->frame(), 4);
    lamps->show("blink");
    lamps->frame(2);
    lamps->place(50, 50);
    EXPECT_EQ(at(50, 50), blue);
    // A single frame can be named by its number where the sheet has no row of that name.
    EXPECT_EQ(stage->root()->sprite(stage->sheet("white.png"), "1")->name(), "1");
}

TEST_F(DrawingTest, removedObjectsCanStillBeAsked) {
    const Ref<Group> group = stage->root()->group();
    const Ref<Sprite> sprite = group->sprite(stage->sheet("lamps.png"), "blink");
    const Ref<Text> text = group->text("12", "none", 20);
    group->remove();
    // A reference turns false once its object is removed, and so do those to everything within.
    // The objects themselves live on as long as someone holds them, so the calls below must
    // neither fail nor bring them back.
    EXPECT_FALSE(group);
    EXPECT_FALSE(sprite);
    EXPECT_TRUE(sprite->removed());
    EXPECT_FALSE(sprite->shown());
    EXPECT_EQ(sprite->width(), 10);
    sprite->show("off");
    sprite->play();
    sprite->toFront();
    text->set("13");
    EXPECT_EQ(text->letters(), "13");
    EXPECT_FALSE(group->box(1, 1));
    stage->root()->insert(sprite);
    EXPECT_EQ(stage->root()->count(), 0);
    EXPECT_FALSE(sprite->savePng(pictures.folder / "none.png"));
    // From here on the objects have no stage any more and must answer without it.
    stage.reset();
    sprite->remove();
    EXPECT_EQ(sprite->bounds().width(), 10);
}

TEST_F(DrawingTest, whoNeverWasTakesAnything) {
    const Ref<Text> none;
    const Ref<Group> nobody;
    // What is written through an empty reference is lost, so the next one to read finds 0 again.
    none->x = 5;
    EXPECT_EQ(none->x, 0);
    EXPECT_FALSE(none->visible);
    none->set("letters");
    none->set(Ref<Text>()->letters());
    none->set(4);
    none->toFront();
    // What an empty group creates is empty too, so whole chains of calls come to nothing without a
    // check in between.
    nobody->box(10, 10)->fill("white.png");
    nobody->text("a", "b", 3)->size(4);
    nobody->insert(none);
    EXPECT_EQ(nobody->count(), 0);
    EXPECT_FALSE(nobody->parent());
}

TEST_F(DrawingTest, aPatternRepeatsWithinItsBox) {
    const auto box = stage->root()->box(40, 40);
    box->place(50, 50);
    box->fill("halves.png");
    box->fillScaleX = 0.5;
    box->fillScaleY = 0.5;
    // Tiles of 20 around the middle: red from 40 to 50, blue to 60.
    const auto row = [this] {
        const auto seen = photo();
        std::vector<Paint> colours;
        // 28 and 72 lie just outside the box, the others in the middle of a half tile. Row 33 is
        // off the middle, so that it lies within one colour when the pattern is turned by 90
        // degrees.
        for (const int x : {28, 35, 45, 55, 65, 72}) colours.push_back(seen->at(x, 33));
        return colours;
    };
    EXPECT_THAT(row(), ElementsAre(dark, blue, red, blue, red, dark));
    // Half a tile further, the colours trade places. Below, ten whole tiles more change nothing,
    // and mirroring trades them back.
    box->fillX = 0.5;
    EXPECT_THAT(row(), ElementsAre(dark, red, blue, red, blue, dark));
    box->fillX = 10.5;
    box->fillScaleX = -0.5;
    EXPECT_THAT(row(), ElementsAre(dark, blue, red, blue, red, dark));
    box->fillX = 0;
    box->fillScaleX = 0.5;
    box->fillRotation = 90;
    EXPECT_THAT(row(), ElementsAre(dark, blue, blue, blue, blue, dark));

    // The same picture elsewhere doesn't repeat.
    const auto picture = stage->root()->picture("halves.png");
    picture->place(10, 10);
    EXPECT_EQ(at(3, 10), dark);
    EXPECT_EQ(at(6, 10), red);
}

TEST_F(DrawingTest, largeTurnedPicturesAreWholeEvenInMemory) {
    const auto picture = stage->root()->picture("halves.png", 3000, 3000);
    picture->place(50, 50);
    // At a size of 1000 the picture is three million units wide and the stage sees a tiny part of
    // it. The border between the colours runs through 50, 50. The points are 40 to the side and at
    // most 30 up or down, so at 45 degrees they are still on their own side.
    for (const double size : {1.0, 1000.0})
        for (const double angle : {10, 45}) {
            picture->scale(size);
            picture->rotation = angle;
            for (const int y : {20, 45, 55, 80}) {
                EXPECT_EQ(at(10, y), red) << size << ' ' << angle << ' ' << y;
                EXPECT_EQ(at(90, y), blue) << size << ' ' << angle << ' ' << y;
            }
        }
    picture->scaleX = -1;  // which turns the triangles round
    picture->scaleY = 1;
    picture->rotation = 0;
    for (const int y : {5, 45, 55, 95}) {
        EXPECT_EQ(at(10, y), blue) << y;
        EXPECT_EQ(at(90, y), red) << y;
    }
}

TEST_F(DrawingTest, noGapsOpenInATurningPattern) {
    constexpr int size = 1000;
    pictures.file("large.png", 400, 400, [](int, int) { return pale; });
    pictures.list("large.png", 200, 1);
    pictures.save();
    stage = make({.width = size, .height = size});
    const auto box = stage->root()->box(size, size);
    box->place(size / 2.0, size / 2.0);
    box->fill("large.png");
    box->fillScaleX = box->fillScaleY = 0.4;
    for (const double angle : {15, 25, 45, 75}) {
        box->fillRotation = angle;
        const auto seen = photo();
        int gaps = 0;
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) gaps += seen->at(x, y) != pale;
        EXPECT_EQ(gaps, 0) << angle;
    }
}

TEST_F(DrawingTest, noPartOfARoundBoxIsDrawnTwice) {
    const auto box = stage->root()->box(80, 0);
    box->alpha = 0.5;
    box->place(50, 50);
    // Heights with fractions put the borders between the straight and the round parts inside
    // pixels. A pixel drawn by two parts would have 128 + 127 / 2 = 191 instead of 128.
    for (const double height : {10.0, 12.5, 15.7, 40.0}) {
        box->ownHeight = height;
        box->corner = height / 2;
        const auto seen = photo();
        int brightest = 0;
        for (int y = 0; y < 100; ++y)
            for (int x = 0; x < 100; ++x) brightest = std::max(brightest, seen->at(x, y).r);
        EXPECT_NEAR(brightest, 128, 2) << height;
    }
}

TEST_F(DrawingTest, roundCornersCutThePatternToo) {
    const auto box = stage->root()->box(40, 40);
    box->place(50, 50);
    // Half the width, so the box is a circle with a radius of 20. The middle of pixel 33, 33 is 23
    // units away from its centre and that of 31, 50 is 18.5.
    box->corner = 20;
    for (const bool filled : {false, true}) {
        if (filled) box->fill("white.png");
        const auto seen = photo();
        EXPECT_EQ(seen->at(50, 50), pale);
        EXPECT_EQ(seen->at(31, 50), pale);
        EXPECT_EQ(seen->at(33, 33), dark);
        EXPECT_EQ(seen->at(67, 67), dark);
    }
}

TEST_F(DrawingTest, brokenPicturesAreAnAnswer) {
    const auto root = stage->root();
    root->box(200, 200);
    for (const char* path : {"missing.png", "unknown.png", "cut.png"}) {
        const auto picture = root->picture(path, 50, 50);
        picture->place(50, 50);
        // A broken picture leaves its place empty, so the white box behind it is seen. It is asked
        // only after drawing whether it is usable.
        EXPECT_EQ(at(50, 50), pale) << path;
        EXPECT_FALSE(picture->usable()) << path;
        // The object isn't spoilt by the broken file and can show another picture.
        picture->show("lamps.png");
        EXPECT_EQ(at(50, 50), red) << path;
        picture->remove();
    }
    const auto download = [this](const char* file, double size) {
        return stage->download(file, size, size, 2, 2 * size, size)->usable();
    };
    pictures.file("two.png", 40, 20, [](int x, int) { return x < 20 ? red : blue; });
    EXPECT_TRUE(download("two.png", 20));
    // Two frames of 10 by 10 would need a sheet of 20 by 10, but the file has 40 by 20. The
    // measures of cut.png do fit, so there it is the lost pixels that count.
    EXPECT_FALSE(download("two.png", 10));
    EXPECT_FALSE(download("cut.png", 100));
    EXPECT_FALSE(download("assets.json", 20));
    EXPECT_FALSE(download("nowhere.png", 20));
    const auto sprite = root->sprite(stage->download("two.png", 20, 20, 2, 40, 20), "2");
    sprite->place(50, 50);
    std::filesystem::remove(pictures.folder / "two.png");  // a newer one is on its way
    EXPECT_EQ(at(50, 50), blue);
}

TEST_F(DrawingTest, picturesOutOfSightGiveTheirMemoryBack) {
    stage = make({.width = 100, .height = 100, .pictureMemory = 2 * 20 * 20 * 4});
    const auto first = stage->root()->picture("white.png");
    const auto second = stage->root()->picture("halves.png");
    first->place(20, 20);
    second->place(50, 50);
    const auto repaint = [this] { pictures.sheet("white.png", 10, {green}); };
    stage->draw();
    repaint();
    // The file is green already, but the picture is still in memory.
    EXPECT_EQ(at(20, 20), pale);
    first->visible = false;
    const auto third = stage->root()->picture("lamps.png");
    stage->draw();  // takes the place of the first
    // Three pictures are in view now, with room for two, and the first has to be read again from
    // the repainted file.
    first->visible = true;
    EXPECT_EQ(at(20, 20), green);
    EXPECT_EQ(at(48, 50), red);
}

TEST_F(DrawingTest, aPreparedPictureIsReadBeforeItIsDrawn) {
    const auto sheet = stage->sheet("white.png");
    stage->prepare(sheet);
    stage->prepare(sheet);  // once is enough
    // Preparing something that doesn't exist must do no harm.
    stage->prepare(stage->sheet("nothing.png"));
    waitUntilRead();
    pictures.sheet("white.png", 10, {green});  // too late
    stage->root()->picture("white.png")->place(50, 50);
    EXPECT_EQ(at(50, 50), pale);
}

TEST_F(DrawingTest, whatIsAskedForAgainStaysLonger) {
    leaveRoomForTwo();
    const auto older = stage->root()->picture("white.png");
    stage->draw();
    older->visible = false;
    const auto newer = stage->root()->picture("halves.png");
    stage->draw();
    newer->visible = false;
    // Both pictures are hidden and the white one was drawn longer ago. Asking for it makes it the
    // more recent one, so the other gives way to new.png.
    stage->prepare(stage->sheet("white.png"));
    stage->draw();
    stage->root()->picture("new.png");
    stage->draw();
    // Repainted on disk, so a picture that was dropped comes back green and one that was kept
    // stays pale.
    for (const char* picture : {"white.png", "halves.png"}) pictures.sheet(picture, 10, {green});
    older->visible = newer->visible = true;
    older->place(20, 20);
    newer->place(50, 50);
    EXPECT_EQ(at(20, 20), pale);
    EXPECT_EQ(at(50, 50), green);
}

TEST_F(DrawingTest, whatIsReadAheadTakesNoRoomFromWhatWasDrawnLately) {
    leaveRoomForTwo();
    const auto before = stage->root()->picture("white.png");
    before->place(20, 20);
    stage->root()->picture("halves.png");
    for (int frames = 0; frames < 3; ++frames) stage->draw();
    before->visible = false;
    // Memory is full with the two pictures just drawn. Reading a third one ahead must not push out
    // the one that is merely hidden for a moment.
    stage->prepare(stage->sheet("new.png"));
    waitUntilRead();
    pictures.sheet("white.png", 10, {green});
    before->visible = true;
    EXPECT_EQ(at(20, 20), pale);
}

TEST_F(DrawingTest, whatWasSeenForLongStaysLonger) {
    leaveRoomForTwo();
    const auto home = stage->root()->picture("white.png");
    home->place(20, 20);
    for (int frames = 0; frames < 10; ++frames) stage->draw();
    home->visible = false;
    // Each room is seen for a single frame. When new.png needs space, halves.png was seen last,
    // but white.png was seen for ten frames and is the one to stay.
    for (const char* room : {"halves.png", "new.png"}) {
        const auto visited = stage->root()->picture(room);
        stage->draw();
        visited->remove();
    }
    pictures.sheet("white.png", 10, {green});
    home->visible = true;
    EXPECT_EQ(at(20, 20), pale);
}

TEST_F(DrawingTest, aGraphicsChipThatForgotGetsThePicturesAgain) {
    stage->root()->picture("white.png")->place(50, 50);
    EXPECT_EQ(at(50, 50), pale);
    pictures.sheet("white.png", 10, {green});
    // SDL sends this event when the textures are lost. The next drawing finds it in the queue and
    // reads the file again, which is green by now.
    SDL_Event event{.type = SDL_RENDER_DEVICE_RESET};
    SDL_PushEvent(&event);
    EXPECT_EQ(at(50, 50), green);
}

TEST(RendererTest, IsMadeAnewOnceItsGraphicsChipForgot) {
    Renderer renderer("", 10, 10, false);
    SDL_RenderSetScale(renderer.sdl, 5, 5);  // tells it from a new one
    SDL_Event event{.type = SDL_RENDER_DEVICE_RESET};
    SDL_PushEvent(&event);
    renderer.revive();
    float across = 0;
    // The renderer was replaced, so the pointer has to be taken from it again. A new one has SDL's
    // scale of 1.
    SDL_RenderGetScale(renderer.sdl, &across, nullptr);
    EXPECT_EQ(across, 1);
}

TEST_F(DrawingTest, aRendererThatCantBeMadeAnewAtOnceTriesAgain) {
    const auto renderer = std::make_shared<Renderer>("", 10, 10, false);
    const auto picture = Texture::open(renderer, pictures.folder / "white.png");
    // Without the surface it draws into, no new renderer can be made, and both attempts below
    // fail.
    Pixels memory = std::move(renderer->memory);
    SDL_Event event{.type = SDL_RENDER_DEVICE_RESET};
    SDL_PushEvent(&event);
    for (int frames = 0; frames < 2; ++frames) EXPECT_FALSE(renderer->revive());
    Texture::fetch({{picture.get(), 0}});
    // The file is fine and only the renderer is lacking, so the picture must not be given up for
    // good.
    EXPECT_FALSE(picture->broken());
    renderer->memory = std::move(memory);
    // The event was sent once, so the renderer has to remember by itself that it is still to be
    // made anew. The picture is lost with the old one until it is fetched again.
    EXPECT_TRUE(renderer->revive());
    EXPECT_FALSE(picture->show(0, false));
    Texture::fetch({{picture.get(), 0}});
    EXPECT_TRUE(picture->look(0, false));
}

TEST_F(DrawingTest, savesAGroupWithoutWhatLiesBehind) {
    const auto root = stage->root();
    root->box(200, 200);
    const auto group = root->group();
    group->place(70, 20);
    group->scale(2);
    group->box(10, 10, rgb(255, 0, 0))->alpha = 0.5;
    group->box(5, 5, rgb(0, 0, 255))->place(10, 10);
    root->box(200, 200);
    const auto seen = photo(group);
    // In the group's units the boxes reach from -5 to 12.5, which is 17.5, or 35 pixels at its
    // scale of 2.
    EXPECT_EQ(seen->width(), 35);
    EXPECT_EQ(seen->height(), 35);
    // The red stays at 255 and only the opacity is halved: the colours in the file aren't
    // multiplied by it. The white boxes before and after the group don't show.
    EXPECT_THAT(seen->at(10, 10), looks(Paint{255, 0, 0, 128}));
    EXPECT_EQ(seen->at(30, 30), blue);
    EXPECT_EQ(seen->at(30, 5), clear);
}

TEST_F(DrawingTest, nothingIsSeenNorTouchedAtTheSidesOfABroadScreen) {
    stage = make({.width = 50, .height = 100, .pixelWidth = 100, .pixelHeight = 100});
    const auto box = stage->root()->box(100, 100);
    // The box reaches from -25 to 75, beyond both sides of the stage. The stage is 50 of 100
    // pixels wide and begins at 25, so pixel 20 is at -5 and pixel 80 at 55.
    box->place(25, 50);
    int touches = 0;
    box->onTouch([&](const Touch&) { return ++touches > 0; });
    for (const auto& [across, seen] : {std::pair{20, dark}, {30, pale}, {70, pale}, {80, dark}}) {
        EXPECT_EQ(at(across, 50), seen) << across;
        stage->cancelTouches();
        // Set back after cancelling, so that nothing the box hears of that is counted.
        touches = 0;
        stage->touch(Touch::Phase::began, 1, across - 25, 50);
        EXPECT_EQ(touches, seen == pale) << across;
    }
}

TEST_F(DrawingTest, theContentStandsInTheMiddleOfTheScreen) {
    // The width allows a scale of 2, the height 3.2, and the smaller one counts. 160 pixels are
    // then 80 units, 30 more than needed, so the content begins 15 units or 30 pixels from the
    // top.
    stage = make({.width = 50, .height = 50, .pixelWidth = 100, .pixelHeight = 160});
    EXPECT_EQ(stage->actualWidth(), 50);
    EXPECT_EQ(stage->actualHeight(), 80);
    stage->root()->box(10, 10)->place(5, 5);
    const auto seen = photo();
    EXPECT_EQ(seen->height(), 160);
    EXPECT_EQ(seen->at(2, 32), pale);
    EXPECT_EQ(seen->at(2, 28), dark);
    EXPECT_EQ(seen->at(18, 48), pale);
    EXPECT_EQ(seen->at(22, 48), dark);
}

}  // namespace
}  // namespace stage
