#include "text/special_font.h"

#include <algorithm>
#include <numeric>
#include <vector>

#include "text/table.h"
#include "text/texts.h"

namespace {

constexpr int perSheet = 100;  // a text's number is its sheet's, times this, and its first strip's
constexpr double stripWidth = 512;
constexpr double stripHeight = 32;
constexpr double outline = 8;  // around the letters, on both sides together

// Where the middle of a strip stands, from the label's place: across, then down.
constexpr double leftPlace = 251;
constexpr double sharePlace = 128;
constexpr double experiencePlace = 48;
constexpr double oneLine = -2;
constexpr double russianDown = 3;  // its letters need the room below them, and are drawn higher

/** How the lines of some texts stand. The strips follow each other unless they are listed. */
struct Arrangement {
    std::vector<int> pictures;
    std::string_view languages;
    std::vector<double> heights;
    std::vector<int> strips = {};
};

constexpr std::string_view all = "JA KR RU ZH-HANS ZH-HANT";

// The first that fits a text and the language holds; any other text is one line.
const std::vector<Arrangement> arrangements{
    {{412, 414, 602, 706, 1007, 1009}, all, {-21, 19}},
    {{505}, all, {-21, 19}, {5, 7}},
    {{506}, "JA KR RU", {-21, 19}, {6, 7}},
    {{506}, "ZH-HANS ZH-HANT", {-21, 9}, {6, 7}},
    {{1011, 1013, 1101, 1103}, "RU", {-21, 19}},
    {{108, 110, 410, 514, 1302, 1308, 1602, 1604, 1609, 1614}, all, {-17, 11}},
    {{1212, 1214}, "JA KR RU", {-17, 11}},
    {{13, 15}, all, {-21, 11}},
    {{1210}, "RU", {-21, 11}},
    {{810, 812}, all, {-21, 7}},
    {{1502, 1504, 1509, 1701, 1703, 1705}, all, {-17, 19}},
    {{1409}, "RU", {-17, 19}},
    {{1404, 1406}, all, {-9, 19}},
    {{1111, 1113}, all, {11, 51}},
    // A warning stands below the question that it belongs to.
    {{1107}, all, {-8, 32, -60}, {7, 8, 5}},
    {{1109}, all, {-8, 32, -60}, {9, 10, 6}},
    {{1313}, "RU", {-27.8, -4, 19.8}},
    {{1313}, all, {-19, 11}},
    {{302}, all, {-40, 0, 38}},
    {{1801}, "RU", {-21, 3}},
    {{1801}, all, {-18, 3}},
    {{1804}, all, {-21, 2}},
    {{1808}, "RU", {-18, 2, 24}},
    {{1808}, all, {-13, 10, 24}},
    {{1811}, "RU", {-18, 2, 24}},
    {{1811}, "JA ZH-HANT", {-21, 2, 16}},
    {{1811}, "KR ZH-HANS", {-14, 9, 16}},
    {{508}, all, {6}},
    {{1803}, all, {-6}},
    {{1807}, "JA KR ZH-HANS ZH-HANT", {-6}},
};

const Arrangement& arrangement(int picture, std::string_view locale) {
    static const Arrangement usual{{}, all, {oneLine}};
    for (const auto& one : arrangements)
        if (std::ranges::count(one.pictures, picture) > 0 && one.languages.find(locale) != std::string::npos)
            return one;
    return usual;
}

/** The strips of a text and where they stand: in the middle, if the language needs fewer lines. */
Arrangement arrange(int picture, std::string_view locale, std::size_t lines) {
    Arrangement text = arrangement(picture, locale);
    if (!text.strips.empty()) return text;
    const double lowest = text.heights.back();
    text.heights.resize(std::min(text.heights.size(), lines));
    const double spared = lowest - text.heights.back();
    for (double& height : text.heights) height += spared / 2;
    text.strips.resize(text.heights.size());
    std::iota(text.strips.begin(), text.strips.end(), picture % perSheet);
    return text;
}

std::size_t linesOf(std::string_view text) {
    return 1 + static_cast<std::size_t>(std::ranges::count(text, '\\'));
}

double across(int picture, bool left) {
    if (picture == 1411) return sharePlace;
    if (picture == 704) return experiencePlace;
    return left ? leftPlace : 0;
}

}  // namespace

SpecialFont::SpecialFont(stage::Stage& stage, std::string_view locale, double scaler, double scalerY)
    : stage_(stage), locale_(locale), scaler_(scaler), scalerY_(scalerY) {
    const std::string& assets = stage.screen().assets;
    std::string column(locale);
    std::ranges::transform(column, column.begin(), [](unsigned char c) { return std::tolower(c); });
    const TextTable sheets(textFile(assets, "sheets"));
    for (int row = 0; row < sheets.rows(); ++row)
        sheets_[sheets.number(row, "page")] = {.file = sheets.at(row, column),
                                               .group = sheets.at(row, "group")};
    const TextTable keys(textFile(assets, "keys"));
    const TextTable texts(textFile(assets, locale));
    for (int row = 0; row < keys.rows(); ++row)
        if (const int picture = keys.number(row, "picture"))
            words_[picture] = {.left = keys.at(row, "align") == "left",
                               .room = static_cast<double>(keys.number(row, "room")),
                               .lines = linesOf(texts.at(row, "text"))};
    prepareFontTextures("");
}

void SpecialFont::prepareFontTextures(std::string_view group) {
    for (auto& [page, sheet] : sheets_)
        if (sheet.group == group && !sheet.open) sheet.open = stage_.sheet(sheet.file);
}

void SpecialFont::releaseFontTextures(std::string_view group) {
    for (auto& [page, sheet] : sheets_)
        if (sheet.group == group && !group.empty()) sheet.open.reset();
    stage_.tidy();
}

stage::SheetRef SpecialFont::sheet(int picture) const {
    const auto found = sheets_.find(picture / perSheet);
    if (found == sheets_.end()) return nullptr;
    return found->second.open ? found->second.open : stage_.sheet(found->second.file);
}

/** Strips are far wider than their words: what is empty must neither take touches nor keep a number away. */
const stage::Ink& SpecialFont::ink(const stage::Sheet& sheet, int strip) const {
    std::vector<stage::Ink>& strips = ink_[sheet.path];
    if (strips.empty()) strips = stage::inkOf(sheet, stage_.screen().assets + "/" + sheet.path);
    return strips[static_cast<std::size_t>(std::clamp(strip, 1, sheet.count) - 1)];
}

double SpecialFont::width(int picture) const {
    const stage::SheetRef from = sheet(picture);
    const auto words = words_.find(picture);
    double longest = 0;
    if (from && words != words_.end())
        for (const int strip : arrange(picture, locale_, words->second.lines).strips)
            longest = std::max(longest, ink(*from, strip).to - ink(*from, strip).from);
    return longest * scaler_;
}

void SpecialFont::show(const stage::Ref<stage::Group>& label, int picture) const {
    label->removeChildren();
    const auto words = words_.find(picture);
    const stage::SheetRef from = sheet(picture);
    if (words == words_.end() || !from) return;

    const Arrangement lines = arrange(picture, locale_, words->second.lines);
    const auto [top, bottom] = std::ranges::minmax(lines.heights);
    const double x = across(picture, words->second.left);
    // Words that stand in their middle keep their room: only what begins at its place has something behind
    // it.
    double width = words->second.room + outline;
    if (x != 0) {
        width = 0;
        for (const int strip : lines.strips) {
            const stage::Ink& drawn = ink(*from, strip);
            width = std::max(width, words->second.left ? drawn.to : drawn.to - drawn.from + outline);
        }
    }
    width = std::min(width, stripWidth);
    const auto area = label->clip(width * scaler_, (bottom - top + stripHeight) * scalerY_);
    const double middle = words->second.left ? x - (stripWidth - width) / 2 : x;
    const double down = locale_ == "RU" ? russianDown : 0;
    area->place(middle * scaler_, ((top + bottom) / 2 + down) * scalerY_);
    for (std::size_t i = 0; i < lines.heights.size(); ++i) {
        const auto line =
            area->sprite(stage::Frames().add({.name = "line", .sheet = from, .first = lines.strips[i]}));
        line->place((x - middle) * scaler_, (lines.heights[i] - (top + bottom) / 2) * scalerY_);
        line->scaleX = scaler_;
        line->scaleY = scalerY_;
    }
}
