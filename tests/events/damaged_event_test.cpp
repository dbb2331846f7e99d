// 100,000 damaged definitions and pictures: an event is read whole, or not at all. A larger number may be
// told:
//
//   test_events --gtest_filter='DamagedEvent*' 5000000
#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <fstream>
#include <random>

#include "folder.h"
#include "game/event_definition.h"
#include "stage/stage.h"

namespace {

constexpr const char* good = R"({"startTime": "Mon, 12 Jan 2026 00:00:00 GMT", "duration": 604800,
 "colors": {"bg": [0.361, 0.384, 0.69], "fg": [0.478, 0.51, 0.831], "wall": [0.18, 0.165, 0.408], "lamp": [0.588, 1.0, 0.886]},
 "toolTypes": [1, 5, 4, 4, 10, 4, 4, 2, 1, 3, 4, 2, 3, 1, 3, 2, 5, 11, 5, 5], "powerUpAnimType": 1, "requiredEventVersion": 1})";

/** What most tools write into a PNG file before its pixels: how its colours are meant. */
constexpr char colours[] =
    "\0\0\0\4gAMA\0\0\xb1\x8f\x0b\xfc\x61\x05"
    "\0\0\0\6bKGD\0\xff\0\xff\0\xff\xa0\xbd\xa7\x93";
// The signature takes 8 bytes and the IHDR chunk 25 (4 of length, 4 of type, 13 of data, 4 of
// checksum), so what is inserted here stands directly behind the header and before the pixels.
constexpr std::size_t beforeColours = 33;
// The closing IEND chunk carries no data: 4 bytes of length, 4 of type and 4 of checksum.
constexpr std::size_t endOfPng = 12;

// The first argument that begins with a positive number counts. atoi gives 0 for words such as a
// --gtest_filter flag, and they are passed over.
int runs() {
    for (const std::string& word : testing::internal::GetArgvs())
        if (const int number = std::atoi(word.c_str()); number > 0) return number;
    return 100'000;
}

/** Each is written to the disk. */
int pictures() {
    // A fiftieth of the runs goes to pictures: of 100,000 that is 2,000, which leaves 98,000 for
    // the definitions.
    return runs() / 50;
}

// The generator starts from a fixed seed, so every new Damage makes the same sequence of changes
// and a failure can be repeated with the same number of runs.
class Damage {
  public:
    // Makes one to four changes to its own copy. It stops early when nothing is left, since there
    // would be no position to draw and below(0) would divide by zero.
    std::string to(std::string text) {
        for (int changes = 1 + below(4); changes > 0 && !text.empty(); --changes) {
            const std::size_t at = static_cast<std::size_t>(below(static_cast<int>(text.size())));
            switch (below(6)) {
                case 0:
                    text[at] = static_cast<char>(below(256));
                    break;
                case 1:
                    text.erase(at, static_cast<std::size_t>(1 + below(30)));
                    break;
                case 2:
                    text.insert(at, strange[below(std::size(strange))]);
                    break;
                case 3:
                    // Cuts the end off but keeps the character at this position, so a cut never
                    // leaves an empty text.
                    text.resize(at + 1);
                    break;
                // Draws 4 and 5 both end here, so numbers are hit twice as often as by any other
                // kind of change.
                default:
                    replaceNumber(text, at);
                    break;
            }
        }
        return text;
    }

  private:
    static constexpr const char* strange[] = {
        "-1", "1e999", "null", "[", "{}", "\"", "4294967296", "0.5", "true", ",", "99999999999999999999"};

    // Replaces one digit, not the whole number: "-1" put for the 6 of 604800 gives -104800.
    // Without a digit from this position on, the text stays as it is.
    void replaceNumber(std::string& text, std::size_t at) {
        const auto digit = text.find_first_of("0123456789", at);
        if (digit != std::string::npos) text.replace(digit, 1, strange[below(std::size(strange))]);
    }
    int below(std::size_t end) { return below(static_cast<int>(end)); }
    int below(int end) { return static_cast<int>(random_() % static_cast<unsigned>(end)); }

    std::mt19937 random_{1};
};

bool sound(const stage::Colour& colour) {
    // Written as a negated range so that NaN, for which both comparisons are false, is refused
    // too.
    for (const float part : {colour.r, colour.g, colour.b})
        if (!(part >= 0 && part <= 1)) return false;
    return true;
}

TEST(DamagedEvent, DefinitionsCountOnlyWhenAllOfThemCanBe) {
    ASSERT_TRUE(readEventDefinition(good));
    Damage damage;
    int read = 0;
    for (int i = runs() - pictures(); i > 0; --i) {
        const std::string text = damage.to(good);
        const auto event = readEventDefinition(text);
        // Its result doesn't matter here; it only has to return from whatever it is given.
        readAnnouncement(text);
        if (!event) continue;
        ++read;
        const bool tools = event->toolTypes.size() == 0 || event->toolTypes.size() == productsPerFactory;
        ASSERT_TRUE(tools && event->startTime > 0 && event->duration > 0 && std::isfinite(event->duration) &&
                    event->requiredEventVersion >= 0 && sound(event->behind) && sound(event->floor) &&
                    sound(event->wall) && sound(event->lamp))
            << text;
        for (const int tool : event->toolTypes) ASSERT_TRUE(tool >= 1 && tool <= 11) << text;
    }
    // If every damaged text were refused, the checks in the loop would never have run.
    EXPECT_GT(read, 0);
}

TEST(DamagedEvent, NobodyWaitsForWhatIsFarTooLong) {
    const auto padded = [](const char* text, std::size_t blanks) { return text + std::string(blanks, ' '); };
    constexpr const char* news = R"({"event": 7})";
    EXPECT_TRUE(readEventDefinition(padded(good, 5'000)));
    EXPECT_TRUE(readAnnouncement(padded(news, 5'000)));
    EXPECT_FALSE(readEventDefinition(padded(good, 100'000)));
    EXPECT_FALSE(readAnnouncement(padded(news, 100'000)));
}

TEST(DamagedEvent, PicturesNeitherCrashNorHoldUpTheGame) {
    const Folder folder;
    const stage::HandClock clock;
    stage::Stage stage({.width = 10, .height = 7, .documents = folder.path.string()}, clock);
    const auto box = stage.root()->box(10, 7);
    box->place(5, 3.5);
    const std::string file = (folder.path / "event.png").string();
    ASSERT_TRUE(stage.savePng(file));
    std::ifstream in(file, std::ios::binary);
    std::string whole{std::istreambuf_iterator<char>(in), {}};
    // The bytes contain zeros, so their length comes from the array, less the zero that closes the
    // literal.
    whole.insert(beforeColours, colours, sizeof colours - 1);
    const auto read = [&](const std::string& picture) {
        // The stream is a temporary and is closed at the end of this statement, so the file is
        // complete before it is read.
        std::ofstream(file, std::ios::binary) << picture;
        return stage.download("event.png", 1, 1, 65, 10, 7)->usable();
    };
    ASSERT_TRUE(read(whole));

    testing::internal::CaptureStderr();  // each is told there
    // A picture that lacks no more than its closing chunk still has all its pixels, so cuts within
    // that chunk aren't tried.
    const std::size_t end = whole.size() - endOfPng;
    for (std::size_t length = 0; length < end; ++length)
        EXPECT_FALSE(read(whole.substr(0, length))) << length;
    Damage damage;
    for (int i = pictures(); i > 0; --i) read(damage.to(whole));
    testing::internal::GetCapturedStderr();
}

}  // namespace
