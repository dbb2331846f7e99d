/*
 * Checks how texts are measured and drawn, and how numbers and bytes become letters. Most of it
 * uses a font the fixture makes up itself, a picture of plain blocks with a table of measures, so
 * each expected width can be added up by hand. One test takes a real font file instead, where only
 * rough limits can be given.
 */
#include "stage/letters.h"

#include <gmock/gmock.h>

#include "stage/drawing.h"

namespace stage {
namespace {

using testing::FieldsAre;

constexpr Paint outline{60, 40, 30};

/** A font of blocks, 10 wide and 20 high in a line of 24: white faces of A, V, e-acute and space, each with
    an outline of 2 units around it. */
class LettersTest : public testing::Test {
  protected:
    LettersTest() {
        // The upper half holds the face, with a clear margin of 2 pixels, and the lower half the
        // solid outline. At a scale of 2, the 24 by 44 pixels of a letter are 12 by 22 units.
        pictures.file("blocks.png", 40, 100, [](int x, int y) {
            if (y >= 50) return outline;
            return x >= 2 && x < 22 && y >= 2 && y < 42 ? Paint{255, 255, 255} : Paint{0, 0, 0, 0};
        });
        nlohmann::json font{{"size", 20}, {"scale", 2}, {"lineHeight", 24}, {"ascent", 20}};
        // The three letters share one block and differ only in their code. Each moves the next one
        // on by 12 units.
        for (const int letter : {0x41, 0x56, 0xe9})
            font["glyphs"][std::to_string(letter)] = {{"x", 0},   {"y", 0},  {"w", 24},
                                                      {"h", 44},  {"ox", 0}, {"oy", 50},
                                                      {"dx", -1}, {"dy", 1}, {"advance", 12}};
        // A space has nothing to draw, only its advance of 6.
        font["glyphs"]["32"] = {{"x", 30},  {"y", 0},  {"w", 0},  {"h", 0},      {"ox", 30},
                                {"oy", 50}, {"dx", 0}, {"dy", 0}, {"advance", 6}};
        // Counts for A followed by V, not the other way round.
        font["kerning"]["65,86"] = -2;
        std::ofstream(pictures.folder / "blocks.json") << font;
        pictures.assets["fonts"]["blocks"] = "blocks.json";
        pictures.save();
        stage =
            std::make_unique<Stage>(Screen{.width = 100, .height = 100, .assets = pictures.folder}, clock);
    }

    Pictures pictures;
    HandClock clock;
    std::unique_ptr<Stage> stage;
};

TEST_F(LettersTest, widthIsRightAtOnce) {
    const auto text = stage->root()->text("AA", "blocks", 20);
    struct Case {
        const char* letters;
        double width;
        double height;
    };
    // Nothing is drawn before the text is asked. The longest line decides: VAV is 12 + 12 - 2 + 12
    // = 34 wide, and three lines of 24 make 72. An empty text is still one line high.
    for (const Case& one : std::vector<Case>{
             {"AA", 24, 24},
             {"AV", 22, 24},  // kerned
             {"VA", 24, 24},  // not so
             {"A A", 30, 24},
             {"A?A", 30, 24},  // unknown letters take the place of a space
             {"A\u00e9", 24, 24},
             {"A\nVAV\nA", 34, 72},
             {"", 0, 24},
         }) {
        text->set(one.letters);
        EXPECT_EQ(text->width(), one.width) << one.letters;
        EXPECT_EQ(text->height(), one.height) << one.letters;
    }
    text->set("AA");
    // Twice the size of the font, so 24 by 24 becomes 48 by 48, from 10 to the right and 24 up and
    // down from 50.
    text->size(40);
    text->anchor(0, 0.5);
    text->place(10, 50);
    EXPECT_THAT(text->bounds(), FieldsAre(10, 26, 58, 74));
}

TEST_F(LettersTest, tintColoursTheFaceAlone) {
    const auto text = stage->root()->text("A\nAA", "blocks", 20);
    text->anchor(0, 0);
    text->place(10, 10);
    text->tint = rgb(255, 0, 0);
    // Saves the stage anew each time, so it sees the latest alignment.
    const auto see = [&](int x, int y) {
        const std::string file = pictures.folder / "photo.png";
        EXPECT_TRUE(stage->savePng(file));
        return Photo(file).at(x, y);
    };
    // The line of one letter begins at 10, 16 or 22.
    text->justify = Text::Justify::left;
    EXPECT_EQ(see(15, 20), (Paint{255, 0, 0}));
    // The outline reaches one unit to the left of the face and keeps its own colour.
    EXPECT_EQ(see(9, 20), outline);
    EXPECT_EQ(see(25, 20), (Paint{0, 0, 0}));
    text->justify = Text::Justify::middle;
    EXPECT_EQ(see(12, 20), (Paint{0, 0, 0}));
    EXPECT_EQ(see(22, 20), (Paint{255, 0, 0}));
    text->justify = Text::Justify::right;
    EXPECT_EQ(see(19, 20), (Paint{0, 0, 0}));
    EXPECT_EQ(see(30, 20), (Paint{255, 0, 0}));
}

TEST_F(LettersTest, aFontFileWritesAnySign) {
    stage = std::make_unique<Stage>(Screen{.width = 100, .height = 100, .assets = ASSETS}, clock);
    const auto text = stage->root()->text("8", "DroidSans-Bold", 40);
    text->place(50, 50);
    const double one = text->width();
    EXPECT_GT(one, 15);
    text->set("8\u20ac8");
    // The middle sign must have a width of its own, more than half that of an 8.
    EXPECT_GT(text->width(), 2.5 * one);
    const std::string file = pictures.folder / "photo.png";
    // Without the file there is nothing to look at below, so the test ends here.
    ASSERT_TRUE(text->savePng(file));
    const Photo seen(file);
    int ink = 0;
    for (int y = 0; y < seen.height(); ++y)
        for (int x = 0; x < seen.width(); ++x) ink += seen.at(x, y).a > 128;
    // Enough ink that something was written, but less than half the area, so the signs aren't
    // solid blocks.
    EXPECT_GT(ink, 300);
    EXPECT_LT(ink, seen.width() * seen.height() / 2);
}

TEST(NumberTextTest, wholeNumbersPrintWhole) {
    // Fourteen digits are enough to hide that 0.1 + 0.2 isn't quite 0.3. Whole numbers aren't
    // bound by that: 1e15 has sixteen digits and no exponent. Zero loses its minus sign.
    const std::vector<std::pair<double, std::string>> cases{{0, "0"},
                                                            {-0.0, "0"},
                                                            {12450, "12450"},
                                                            {-2000000, "-2000000"},
                                                            {0.5, "0.5"},
                                                            {12.5, "12.5"},
                                                            {0.1 + 0.2, "0.3"},
                                                            {1.0 / 3, "0.33333333333333"},
                                                            {1e15, "1000000000000000"},
                                                            {99999.5, "99999.5"}};
    for (const auto& [number, text] : cases) EXPECT_EQ(numberText(number), text);
}

TEST(DecodeTest, brokenBytesBecomeQuestionMarks) {
    EXPECT_EQ(decode("a\u00e9\u20ac\U0001f600"), U"a\u00e9\u20ac\U0001f600");
    // A first byte whose second one is missing. The next case is the reverse, a later byte without
    // a first one.
    EXPECT_EQ(decode("\xc3"), U"?");
    EXPECT_EQ(decode("\x80z"), U"?z");
    // Two bytes of a sign of three become one question mark together, and the z that interrupts
    // them is kept.
    EXPECT_EQ(decode("\xe2\x82z"), U"?z");
}

}  // namespace
}  // namespace stage
