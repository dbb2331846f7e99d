/*
 * Checks the words of the game in the languages that show them as letters and in those that show
 * them as pictures. The keys table ties the tests together: they walk its rows, look up the key in
 * Texts or the same row in the language's own table, and compare with the size, room or picture
 * number that keys gives. Letters are measured on a stage, and pictures through the strips that
 * SpecialFont puts into a label.
 */
#include "text/texts.h"

#include <gmock/gmock.h>

#include <functional>
#include <ranges>

#include "game/game.h"
#include "scene/layout.h"
#include "stage/ink.h"
#include "stage/stage.h"
#include "text/locale.h"
#include "text/special_font.h"
#include "text/table.h"

namespace {

// The same test splits locales in two, so a language is in just one of these views. They can't be
// const, because begin() of a filter view isn't a const member.
auto pictured = locales | std::views::filter(isPictured);
auto written = locales | std::views::filter(std::not_fn(isPictured));

// What the phone itself shows, and so needs letters everywhere.
const std::set<std::string> native{"okNative",
                                   "purchase",
                                   "purchaseNotAllowed",
                                   "purchaseFailed",
                                   "close",
                                   "savedGame",
                                   "eulaTerms",
                                   "checkInternetConnection",
                                   "copyUnusable",
                                   "photo",
                                   "iCloud",
                                   "factoryNotification1",
                                   "fullNotification1",
                                   "fullNotification2",
                                   "fullNotification3",
                                   "fullNotification4",
                                   "fullNotification5",
                                   "genericNotification",
                                   "bigGiftNotification1",
                                   "bigGiftNotification2",
                                   "bigGiftNotification3",
                                   "bigGiftNotification4",
                                   "bigGiftNotification5",
                                   "bigGiftNotification6",
                                   "bigGiftNotification7",
                                   "bigGiftNotification8"};

std::vector<std::string> lines(const std::string& text) {
    std::vector<std::string> all;
    std::size_t at = 0;
    // Looks for a backslash and an n, two characters, not for a real newline. "a\\nb" gives "a"
    // and "b", and an empty text gives one empty line.
    for (auto end = text.find("\\n"); end != std::string::npos; end = text.find("\\n", at)) {
        all.push_back(text.substr(at, end - at));
        at = end + 2;
    }
    all.push_back(text.substr(at));
    return all;
}

class TextsTest : public testing::Test {
  protected:
    // Must stay declared above stage, which is built from it: members are made in the order of
    // their declaration.
    stage::HandClock clock;
    stage::Stage stage{{.width = 640, .height = 1136, .assets = ASSETS}, clock};
    TextTable keys{textFile(ASSETS, "keys")};
};

TEST_F(TextsTest, everyLanguageHasTheSameKeysInTheSameOrder) {
    // A new text needs this number raised. Both row counts are asserted, since the loop below
    // reads the two tables by the same row.
    ASSERT_EQ(keys.rows(), 217);
    for (const std::string_view language : locales) {
        const TextTable table(textFile(ASSETS, language));
        ASSERT_EQ(table.rows(), keys.rows()) << language;
        for (int row = 0; row < keys.rows(); ++row)
            ASSERT_EQ(table.at(row, "key"), keys.at(row, "key")) << language;
    }
}

TEST_F(TextsTest, everyTextIsThere) {
    for (const std::string_view language : written) {
        const Texts texts(ASSETS, language);
        for (int row = 0; row < keys.rows(); ++row)
            EXPECT_NE(texts[keys.at(row, "key")].letters, "") << language << ' ' << keys.at(row, "key");
    }
    for (const std::string_view language : pictured) {
        const Texts texts(ASSETS, language);
        // A key may give a picture, letters or nothing. If no key repeats, 182 pictures and the 26
        // native texts leave 9 of the 217 rows empty.
        int pictures = 0;
        std::set<std::string> letters;
        for (int row = 0; row < keys.rows(); ++row) {
            const std::string& key = keys.at(row, "key");
            if (texts[key].picture)
                ++pictures;
            else if (!texts[key].empty())
                letters.insert(key);
        }
        EXPECT_EQ(pictures, 182) << language;
        EXPECT_EQ(letters, native) << language;
    }
}

TEST_F(TextsTest, linesFitTheirRoom) {
    // Font by text size. at() throws for a size that isn't here, so a new size in keys needs its
    // entry too.
    const std::map<int, const char*> fonts{
        {24, bmOutlineFont18}, {26, bmOutlineFont24}, {30, bmOutlineFont24}, {42, bmOutlineFont36}};
    for (const std::string_view language : written) {
        const TextTable table(textFile(ASSETS, language));
        for (int row = 0; row < keys.rows(); ++row) {
            const int size = keys.number(row, "size");
            if (size == 0) continue;
            const auto text = stage.root()->text("", fonts.at(size), size);
            // The room is for one line, so the lines are measured one at a time, in one text
            // object that takes each in turn.
            for (const std::string& line : lines(table.at(row, "text"))) {
                text->set(line);
                EXPECT_GT(text->width(), 0);
                EXPECT_LE(text->width(), keys.number(row, "room")) << language << ": " << line;
            }
            text->remove();
        }
    }
}

TEST_F(TextsTest, chineseAndJapaneseHaveWideSigns) {
    for (const char* language : {"JA", "ZH-HANS", "ZH-HANT"}) {
        const TextTable table(textFile(ASSETS, language));
        // The wide signs are several bytes in UTF-8, none of them an ASCII byte, so this search
        // finds just the narrow ones.
        for (int row = 0; row < table.rows(); ++row)
            EXPECT_EQ(table.at(row, "text").find_first_of("!?,;"), std::string::npos)
                << language << ": " << table.at(row, "text");
    }
}

TEST_F(TextsTest, joinsTextsThatHoldOthers) {
    // The joined text has a real newline, unlike the table texts that lines() splits.
    EXPECT_EQ(Texts(ASSETS, "EN")["eulaText2Part2"].letters,
              "Tap 'Ok' to accept our\nTerms and Privacy Policy.");
    EXPECT_EQ((Texts(ASSETS, "DE")["factory"] + " 3").letters, "Fabrik 3");
    // Letters grow by the " 3", as in German above, but a pictured text stays the plain phrase
    // 402.
    EXPECT_EQ(Texts(ASSETS, "JA")["ok"] + " 3", Phrase(402));
}

/** The strips of a text as they stand: across and down from the label's place. */
std::vector<std::pair<double, double>> strips(const stage::Ref<stage::Group>& label) {
    std::vector<std::pair<double, double>> found;
    // A picture number without strips, such as 10 in KR, leaves the label empty, and child(1)
    // would have nothing to give.
    if (label->count() == 0) return found;
    // Children count from 1. The strips lie in a group inside the label, so its place is added to
    // theirs; x is rounded to whole numbers and y to tenths, to compare exactly.
    const auto area = std::dynamic_pointer_cast<stage::Group>(label->child(1).shared());
    for (int i = 1; i <= area->count(); ++i)
        found.emplace_back(std::round(area->x + area->child(i)->x),
                           std::round(10 * (area->y + area->child(i)->y)) / 10);
    return found;
}

TEST_F(TextsTest, picturesStandWhereTheirWordsBelong) {
    struct Case {
        const char* language;
        int picture;
        std::vector<std::pair<double, double>> expected;
    };
    const std::vector<Case> cases{
        {"JA", 402, {{0, -2}}},
        {"JA", 4, {{251, -2}}},
        {"JA", 302, {{0, -40}, {0, 0}, {0, 38}}},
        {"JA", 506, {{0, -21}, {0, 19}}},
        {"ZH-HANS", 506, {{0, -21}, {0, 9}}},
        {"RU", 1313, {{0, -1}}},
        {"KR", 1313, {{0, -4}}},
        {"JA", 1811, {{251, -14}, {251, 9}}},
        {"RU", 1101, {{0, 2}}},
        {"ZH-HANT", 1101, {{0, -2}}},
        {"JA", 1107, {{0, -8}, {0, 32}, {0, -60}}},
        {"RU", 1411, {{128, 1}}},
        {"KR", 704, {{48, -2}}},
        {"KR", 10, {}},
        {"KR", 901, {}},
    };
    for (const Case& one : cases) {
        const SpecialFont font(stage, one.language, 1, 1);
        const auto label = stage.root()->group();
        // Shown first so that the second picture has something to replace. Strips of 405 that
        // stayed behind would spoil the comparison, above all where nothing is expected.
        font.show(label, 405);
        font.show(label, one.picture);
        EXPECT_EQ(strips(label), one.expected) << one.language << ' ' << one.picture;
        label->remove();
    }
}

TEST_F(TextsTest, everyLineThatIsDrawnIsShown) {
    for (const std::string_view language : pictured) {
        const SpecialFont font(stage, language, 1, 1);
        const TextTable table(textFile(ASSETS, language));
        for (int row = 0; row < keys.rows(); ++row) {
            const int picture = keys.number(row, "picture");
            if (picture == 0) continue;
            const auto label = stage.root()->group();
            font.show(label, picture);
            // A picture may have more strips than the text has lines, but fewer would mean that a
            // line is lost.
            EXPECT_GE(strips(label).size(), lines(table.at(row, "text")).size())
                << language << ' ' << keys.at(row, "key");
            label->remove();
        }
    }
}

/** Some begin further inside their strip than others. */
TEST_F(TextsTest, theLastLetterIsWhole) {
    constexpr int billPacks = 4;
    const SpecialFont font(stage, "JA", 1, 1);
    const auto sheet = stage.sheet("texts-ja/brontell_japan_shop_03.png");
    const auto ink = stage::inkOf(*sheet, ASSETS "/" + sheet->path);
    for (int strip = 1; strip <= billPacks; ++strip) {
        const auto label = stage.root()->group();
        font.show(label, 500 + strip);
        // A strip's x is its middle, so half a frame to the left is where it begins. With the
        // middle at 100, a frame 80 wide and ink up to 70, the label must reach at least 60 + 70 =
        // 130.
        const double begins = strips(label)[0].first - sheet->frameWidth / 2;
        EXPECT_GE(label->bounds().xMax, begins + ink[static_cast<std::size_t>(strip - 1)].to) << strip;
        label->remove();
    }
}

TEST_F(TextsTest, picturesTakeNoMoreRoomThanTheirWords) {
    const SpecialFont font(stage, "JA", 1, 1);
    const auto yes = stage.root()->group();
    yes->place(320, 500);
    font.show(yes, 604);
    // The width has to follow the words, and the label must still be centred on the x where it was
    // placed.
    EXPECT_LT(yes->width(), 300);
    EXPECT_EQ(yes->bounds().middle().x, 320);
}

}  // namespace
