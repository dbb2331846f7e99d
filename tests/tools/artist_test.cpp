// The art program as people who draw meet it: what the language between braces gives, what a run leaves in
// the assets folder, and what it says when a drawing is wrong.
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/wait.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <string>
#include <vector>

#include "artist/assets.h"
#include "artist/expression.h"
#include "artist/letters.h"
#include "artist/paint.h"
#include "artist/table.h"

using namespace artist;
using testing::HasSubstr;
using testing::Not;

namespace {

// Answers without reading files: red is the one colour it knows, and a cell is its id and column
// put together, whatever the table. So {cell('people', 7, 'skin')} gives 7skin.
Knowledge palette() {
    return {[](std::string_view name) -> std::optional<std::string> {
                return name == "red" ? std::optional<std::string>("#ff0000") : std::nullopt;
            },
            [](const std::string&, const std::string& id, const std::string& column) {
                return Value(id + column);
            }};
}

TEST(Expression, GivesWhatItSays) {
    // w and cloth are set in the outer scope and hat in the inner one, so the cases also show that
    // a name is looked up outward.
    Scope outer;
    outer.set("w", Value(std::string("172")));
    outer.set("cloth", Value(std::string("red")));
    Scope scope(&outer);
    scope.set("hat", Value(std::string("cap")));
    // A remainder takes the sign of the divisor, so -1 % 3 is 2, not -1 as in C++. The untaken
    // side of ?: isn't looked up, or 'missing' would fail. pick counts from 0 and goes round: 4 of
    // three is 1, hence 'b'. line counts from 1, and sin takes degrees. dark takes away a fifth
    // unless told otherwise, 255 to 204, which is cc; light multiplies by about 1.18, 138 to 163,
    // which is a3.
    const std::vector<std::pair<std::string, std::string>> cases{
        {"{w-16}", "156"},
        {"{1 + 2 * 3 - 8 / 4}", "5"},
        {"{-(7 - 9) % 3}", "2"},
        {"{-1 % 3}", "2"},
        {"{10 / 3}", "3.3333"},
        {"{hat != 'none' and w > 100}", "1"},
        {"{not hat == 'cap' or 2 <= 1}", "0"},
        {"{hat == 'cap' ? 'yes' : missing}", "yes"},
        {"{'a' + hat}", "acap"},
        {"{round(2.5)} of {max(1, 3, 2)}", "3 of 3"},
        {"{pick(4, 'a', 'b', 'c')}", "b"},
        {"{sin(90)}", "1"},
        {"{dark(cloth)}", "#cc0000"},
        {"{dark(#fff, 0.5)}", "#808080"},
        {"{light(#8a5a36)}", "#a36a40"},
        {"{mix(red, #0000ff, 0.5)}", "#800080"},
        {"{cell('people', 7, 'skin')}", "7skin"},
        {"{line('one\\nand two\\nthree', 2)}", "and two"},
        {"no braces", "no braces"},
    };
    for (const auto& [text, expected] : cases)
        EXPECT_EQ(fill(text, scope, palette()).text(), expected) << text;
}

TEST(Expression, TellsWhatIsWrong) {
    Scope scope;
    scope.set("hat", Value(std::string("cap")));
    const std::vector<std::pair<std::string, std::string>> cases{
        {"{hta}", "there's no 'hta' here. Known names: hat"},
        {"{1 / 0}", "divides by 0"},
        {"{hat * 2}", "'cap' isn't a number"},
        {"{(1 + 2}", "a ')' is missing"},
        {"{1 + 2", "a { without its }"},
        {"{dark(hat)}", "'cap' isn't a colour"},
        {"{turn(3)}", "there's no function turn()"},
        {"{'open}", "no closing '"},
    };
    for (const auto& [text, expected] : cases) {
        try {
            const std::string got = fill(text, scope, palette()).text();
            // Reached when nothing was thrown. It notes the failure and goes on, so the remaining
            // cases still run; an exception other than Mistake would end the test.
            ADD_FAILURE() << text << " gave " << got;
        } catch (const Mistake& mistake) {
            EXPECT_THAT(mistake.what(), HasSubstr(expected));
        }
    }
}

TEST(FrameNames, StandForOneFrameOrMany) {
    // Expected are name, first frame and number of frames. A plain name takes the next frame, and
    // "=3..7" gives one name five frames, after which counting goes on at 8. A range of names
    // against a range of frames pairs them off, "-" leaves a frame out, and "|" gives one frame
    // two names.
    const std::vector<std::pair<std::string, std::string>> cases{
        {"off,on", "off 1x1 on 2x1"},
        {"26..28", "26 1x1 27 2x1 28 3x1"},
        {"empty,anim=3..7,last", "empty 1x1 anim 3x5 last 8x1"},
        {"decor/1..decor/2=47..48", "decor/1 47x1 decor/2 48x1"},
        {"off,-,on", "off 1x1 on 3x1"},
        {"1-3|2-3,end", "1-3 1x1 2-3 1x1 end 2x1"},
    };
    for (const auto& [text, expected] : cases) {
        std::string got;
        for (const NamedRow& row : readNames(text))
            got += (got.empty() ? "" : " ") + row.name + ' ' + std::to_string(row.first) + 'x' +
                   std::to_string(row.count);
        EXPECT_EQ(got, expected) << text;
    }
}

/** A small art folder of its own, with the real icons and letters. */
class Artist : public testing::Test {
  protected:
    void SetUp() override {
        // The process id keeps test programs that run at the same time out of each other's
        // folders. Tests within one process share the name, so the folder is emptied before each.
        folder = std::filesystem::temp_directory_path() / ("artist-" + std::to_string(::getpid()));
        std::filesystem::remove_all(folder);
        for (const char* part : {"art/sheets", "art/parts", "art/tables", "src"})
            std::filesystem::create_directories(folder / part);
        // Removing the folder later removes this link and not the icons and letters it leads to.
        std::filesystem::create_directory_symlink(ART "/node_modules", folder / "art/node_modules");
        write("art/colours.tsv", "name\tcolour\nred\t#ff0000\n");
        write("art/fonts.tsv", "name\tsize\tfile\n");
        write("art/sounds.tsv", "files\tmade by\trecipe\tvolume\n");
        // Two frames of 10 with a border of 1 around each need 2 * 12 = 24 by 12, which is the
        // sheet size given.
        write("art/assets.tsv", listHead + "a/lamp.png\tsheet\t10\t10\t2\t24\t12\t1\toff,on\n" +
                                    "a/sign.png\timage\t20\t10\t1\t\t\t\t\n");
        write("art/parts/lamp.svg",
              "<art>\n<part name='lamp' glass='red'>\n<rect x='-20' y='-2' width='40' height='4' "
              "fill='{glass}'/>\n</part>\n</art>");
        write("art/sheets/lamp.svg", lamp);
        write("art/sheets/sign.svg",
              "<art><sheet file='a/sign.png'><circle r='3' fill='red'/></sheet></art>");
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

    void write(const std::string& file, const std::string& text) const {
        // The stream is a temporary that closes at the end of this statement, so a run that
        // follows reads the whole text.
        std::ofstream(folder / file) << text;
    }

    /** Runs the program and keeps what it says. */
    int run(const std::string& more = "") {
        // The program starts inside the folder, where its art/ paths lead, and with a cache of the
        // test's own, so no earlier test can spare it work. Errors join the normal output because
        // popen reads just that.
        const std::string command = "cd '" + folder.string() + "' && ARTIST_CACHE='" +
                                    (folder / "cache").string() + "' '" ARTIST "' " + more + " 2>&1";
        // Tests compare what the latest run said, even with an empty text, so nothing may be left
        // from the one before.
        said.clear();
        std::FILE* pipe = ::popen(command.c_str(), "r");
        char piece[512];
        while (std::fgets(piece, sizeof piece, pipe)) said += piece;
        // pclose waits for the end and gives a wait status, from which the exit code must be
        // taken.
        return WEXITSTATUS(::pclose(pipe));
    }

    const std::string listHead =
        "path\tkind\tframe_w\tframe_h\tframes\tsheet_w\tsheet_h\tborder\tframe_names\n";
    // Draws 'on' before 'off', against the order in the list, so a frame's place has to come from
    // its name.
    const std::string lamp =
        "<art>\n<sheet file='a/lamp.png'>\n<frame name='on'><draw part='lamp'/></frame>\n<frame "
        "name='off'><circle r='1' "
        "fill='#00f'/></frame>\n</sheet>\n</art>";
    std::filesystem::path folder;
    std::string said;
};

TEST_F(Artist, DrawsFramesWhereTheListSaysAndCutsWhatOverflows) {
    ASSERT_EQ(run(), 0) << said;
    // Two frames of 10 with a border of 1, twice as large; the lamp's bar is wider than its frame.
    const Picture sheet(folder / "build/assets/a/lamp.png");
    EXPECT_EQ(sheet.width(), 48);
    EXPECT_EQ(sheet.height(), 24);
    const Box ink = sheet.covered();
    // The first frame's middle is at 1 + 5 = 6, so the dot begins at 5, doubled 10.
    EXPECT_EQ(ink.x, 10);          // the dot of the first frame, 2 wide in the middle of it
    // The second frame begins at 12 + 1 = 13 and ends at 23, doubled 46.
    EXPECT_EQ(ink.x + ink.w, 46);  // the bar, cut off at the second frame's end
    // The bar reaches from 2 above the middle at 6 to 2 below it, so from 4 to 8, doubled 8 to 16.
    EXPECT_EQ(ink.y, 8);
    EXPECT_EQ(ink.h, 8);

    const auto list = nlohmann::json::parse(readFile(folder / "build/assets/assets.json"));
    const auto& lampEntry = list["pictures"]["a/lamp.png"];
    // Name, first frame and number of frames, in the order of the list and not of the drawing.
    EXPECT_EQ(lampEntry["names"].dump(), R"([["off",1,1],["on",2,1]])");
    EXPECT_EQ(lampEntry["columns"], 2);
    EXPECT_EQ(lampEntry["border"], 1);
}

TEST_F(Artist, DrawsAgainOnlyWhatChanged) {
    ASSERT_EQ(run(), 0) << said;
    EXPECT_THAT(said, HasSubstr("2 files made anew"));
    ASSERT_EQ(run(), 0);
    EXPECT_EQ(said, "");
    // The lamp's sheet draws this part and the sign doesn't, so one file is made anew, though no
    // sheet has changed.
    write("art/parts/lamp.svg", "<art><part name='lamp'><circle r='4' fill='red'/></part></art>");
    ASSERT_EQ(run(), 0) << said;
    EXPECT_THAT(said, HasSubstr("1 files made anew"));
    // A circle of radius 4 is 8 high, doubled 16.
    EXPECT_EQ(Picture(folder / "build/assets/a/lamp.png").covered().h, 16);
    // The cache stays, so the pictures come back without being drawn again.
    std::filesystem::remove_all(folder / "build/assets");
    ASSERT_EQ(run(), 0) << said;
    EXPECT_THAT(said, HasSubstr("0 files made anew"));
    EXPECT_TRUE(std::filesystem::exists(folder / "build/assets/a/lamp.png"));
}

TEST_F(Artist, MakesTheSameNoiseFromTheSameRecipe) {
    write("art/sounds.tsv",
          "files\tmade by\trecipe\tvolume\na/hiss.mp3\tsox\tsynth 0.05 pinknoise fade t 0 0.05 0.04\t-12\n");
    ASSERT_EQ(run(), 0) << said;
    const std::string first = readFile(folder / "build/assets/a/hiss.ogg");
    // Both must go: with the cache left, the second run could hand back the first sound and the
    // comparison would prove nothing.
    for (const char* made : {"cache", "build"}) std::filesystem::remove_all(folder / made);
    ASSERT_EQ(run(), 0) << said;
    EXPECT_EQ(first, readFile(folder / "build/assets/a/hiss.ogg"));
}

TEST(Letters, LeaveRoomBetweenOutlinedWords) {
    const Letters letters(ART "/node_modules");
    const auto width = [&](const char* text) { return letters.line(text, 100, "baloo").width; };
    // What is left after taking off both words is the gap, a quarter of the size 100. The space
    // alone must advance as much, so that titles and game text are spaced alike.
    EXPECT_NEAR(width("Get a") - width("Get") - width("a"), 25, 1e-6) << "in titles";
    EXPECT_NEAR(letters.advance(U' ', 100), 25, 1e-6) << "in the game";
}

TEST_F(Artist, DrawsLettersOnPicturesThatOldPhonesTake) {
    write("art/fonts.tsv", "name\tsize\tfile\nlarge\t42\t\n");
    ASSERT_EQ(run(), 0) << said;
    const Picture letters(folder / "build/assets/fonts/large.png");
    // Many older graphics chips take textures of at most 2048 pixels a side, so the longer side
    // counts.
    EXPECT_LE(std::max(letters.width(), letters.height()), 2048);
}

TEST_F(Artist, NamesFileAndLineOfAMistake) {
    const auto sheet = [](const std::string& frames) {
        return "<art>\n<sheet file='a/lamp.png'>\n" + frames + "\n</sheet>\n</art>";
    };
    const std::string off = "<frame name='off'><circle r='1'/></frame>\n";
    // A missing frame is told at the line of its sheet, since it has none of its own. A wrong
    // colour shows up inside the part, so the message names the part's line and also the line that
    // drew it.
    const std::vector<std::pair<std::string, std::string>> cases{
        {sheet(off), "art/sheets/lamp.svg:2: a/lamp.png lacks frames: on"},
        {sheet(off + off), "art/sheets/lamp.svg:4: frame 'off' is drawn 2 times, but has 1 picture"},
        {sheet("<frame name='of'/>"), "art/sheets/lamp.svg:3: a/lamp.png has no frame 'of'; it has off, on"},
        {sheet("<frame name='off'>\n<draw part='lmap'/></frame>"),
         "art/sheets/lamp.svg:4: there's no part 'lmap'; there are lamp"},
        {sheet("<frame name='off'><draw part='lamp' glas='red'/></frame>"),
         "lamp.svg:3: part 'lamp' has no parameter 'glas'"},
        {sheet("<frame name='off'><draw part='lamp' glass='gras'/></frame>"),
         "art/parts/lamp.svg:3: 'gras' isn't a colour of colours.tsv, nor a parameter or column here\n    "
         "drawn from art/sheets/lamp.svg:3"},
        {sheet("<frame name='off'><noto name='teddybear'/></frame>"),
         "there's no icon 'teddybear'; there are teddy-bear"},
        {sheet("<frame name='off'><text>Hi</text></frame>"), "write <words> for letters"},
        {"<art>\n<sheet file='a/lmap.png'/>\n</art>",
         "art/sheets/lamp.svg:2: assets.tsv doesn't list 'a/lmap.png'"},
        {"<art>\n<sheet file='a/lamp.png'>\n</art>", "art/sheets/lamp.svg:3: this isn't well-formed XML"},
        {"<art>\n<each row='people'/></art>", "art/sheets/lamp.svg:2: there's no table 'people'"},
    };
    for (const auto& [text, expected] : cases) {
        write("art/sheets/lamp.svg", text);
        EXPECT_EQ(run(), 1) << text;
        EXPECT_THAT(said, HasSubstr(expected));
    }
    // The sign has a sheet file of its own, and each run above failed on the lamp's.
    EXPECT_TRUE(std::filesystem::exists(folder / "build/assets/a/sign.png"))
        << "one mistake kept the others from being drawn";
}

TEST_F(Artist, RefusesFramesThatDontFitTheirSheet) {
    write("art/assets.tsv", listHead + "a/lamp.png\tsheet\t10\t10\t5\t24\t24\t1\t\n");
    EXPECT_EQ(run(), 1);
    EXPECT_THAT(
        said, HasSubstr("art/assets.tsv:2: a/lamp.png: 5 frames of 10 by 10 don't fit a sheet of 24 by 24"));
}

TEST_F(Artist, FailsWhenTheGameNamesWhatNobodyDrew) {
    // The ghost is named in a comment here, which doesn't count, and photo.png, a name without a
    // folder, passes though nobody drew it.
    write("src/view.cpp", "// show(\"a/ghost.png\")\nshow(\"a/lamp.png\");\nsave(\"photo.png\");\n");
    EXPECT_EQ(run("--names src"), 0) << said;
    write("src/view.cpp", "show(\"a/lamp.png\");\nshow(\"a/ghost.png\");\n");
    EXPECT_EQ(run("--names src"), 1);
    EXPECT_THAT(said, HasSubstr("src/view.cpp:2: nobody made 'a/ghost.png' yet"));
    // The lamp is in the list, so the complaint must be about the ghost alone.
    EXPECT_THAT(said, Not(HasSubstr("lamp")));
}

}  // namespace
