/*
 * Reads the table of assets into a map by path and stops at the first row that breaks a rule. Each
 * row gets its kind, and rows for pictures and screens also get their layout: frame size, count,
 * columns and the frames behind each name. The helpers throw Mistakes that don't know where they
 * are; readAssets() catches them and adds the row's place and path.
 */
#include "assets.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "table.h"

namespace artist {
namespace {

constexpr std::string_view unnamed = "-";  // a frame that the game doesn't ask for

// The whole text must be the number: "12px", an empty text, a negative number or one too large for
// an int throws. 0 is allowed, so callers check for it where it matters.
int wholeNumber(const std::string& text, const std::string& what) {
    int number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (text.empty() || error != std::errc() || end != text.data() + text.size() || number < 0)
        throw Mistake(what + " is '" + text + "', but must be a whole number");
    return number;
}

// Splits at the first sign. Without one the second half is empty, so "a" and "a=" look the same to
// the caller.
std::pair<std::string, std::string> halves(const std::string& text, const std::string& sign) {
    const size_t at = text.find(sign);
    if (at == std::string::npos) return {text, ""};
    return {text.substr(0, at), text.substr(at + sign.size())};
}

/** "tool3" to "tool" and 3. */
std::pair<std::string, int> numbered(const std::string& name) {
    // "25" has no stem and gives "" and 25, which lets "1..25" work. "tool" has no digits, and
    // wholeNumber() throws on the empty rest.
    const size_t last = name.find_last_not_of("0123456789");
    const size_t digits = last == std::string::npos ? 0 : last + 1;
    return {name.substr(0, digits), wholeNumber(name.substr(digits), "the end of '" + name + "'")};
}

/** The names from "a3" to "a7", or just the one. */
std::vector<std::string> series(const std::string& text) {
    const auto [from, to] = halves(text, "..");
    if (to.empty()) return {text};
    const auto [stem, first] = numbered(from);
    const auto [sameStem, last] = numbered(to);
    if (stem != sameStem || last < first)
        throw Mistake("the names '" + text + "' don't run from a lower to a higher number");
    std::vector<std::string> names;
    // The numbers are written anew, so zeros in front get lost: "a01..a03" gives a1, a2 and a3.
    for (int i = first; i <= last; ++i) names.push_back(stem + std::to_string(i));
    return names;
}

// Several words share a kind. Kind::screen matters to readLayout(), which draws it with one pixel
// for a unit.
Kind readKind(const std::string& text) {
    if (text == "sheet" || text == "image" || text == "textimage" || text == "mask") return Kind::picture;
    if (text == "screen" || text == "download") return Kind::screen;
    if (text == "sound") return Kind::sound;
    if (text == "music") return Kind::music;
    if (text == "font") return Kind::font;
    throw Mistake("there's no kind '" + text + "'");
}

void readLayout(const Table& table, size_t row, Asset& asset) {
    const auto number = [&](const char* column, int usual) {
        const std::string& text = table.at(row, column);
        return text.empty() ? usual : wholeNumber(text, column);
    };
    asset.width = number("frame_w", 0);
    asset.height = number("frame_h", 0);
    asset.border = number("border", 0);
    asset.count = number("frames", 1);
    asset.names = readNames(table.at(row, "frame_names"));
    if (asset.kind == Kind::screen) asset.scale = 1;
    if (asset.count < 1) throw Mistake("it has no frame");
    // The last frame of a name must lie on the sheet: "anim=3..8" ends at 3 + 6 - 1 = 8, which is
    // too many for 6 frames. missingFrames() relies on this when it uses the numbers as an index.
    for (const NamedRow& name : asset.names)
        if (name.first < 1 || name.first + name.count - 1 > asset.count)
            throw Mistake("frame '" + name.name + "' is number " +
                          std::to_string(name.first + name.count - 1) + ", but the sheet has " +
                          std::to_string(asset.count));
    // A size of 0 is allowed here, so the table can list a picture before it's measured. assetOf()
    // refuses it once somebody draws it.
    if (asset.width == 0 || asset.height == 0) return;
    const int sheetWidth = number("sheet_w", 0), sheetHeight = number("sheet_h", 0);
    // Without a sheet width the sheet gets about as many columns as rows: 10 frames give 4 columns
    // and 3 rows. With a width of 100 and cells of 30 it's 3 columns.
    asset.columns =
        sheetWidth > 0 ? sheetWidth / asset.cellWidth() : static_cast<int>(std::ceil(std::sqrt(asset.count)));
    // Fewer than one column means that a cell is wider than the sheet. This is tested first,
    // because rows() divides by the columns.
    if (asset.columns < 1 || (sheetHeight > 0 && asset.rows() * asset.cellHeight() > sheetHeight))
        throw Mistake(std::to_string(asset.count) + " frames of " + std::to_string(asset.width) + " by " +
                      std::to_string(asset.height) + " don't fit a sheet of " + std::to_string(sheetWidth) +
                      " by " + std::to_string(sheetHeight));
    // Two frames on a sheet with room for 8 get 2 columns, so the picture isn't wider than its
    // frames.
    asset.columns = std::min(asset.columns, asset.count);
}

}  // namespace

// In "off,on,anim=3..8,1..25" off is frame 1 and on is 2, anim is one row of 6 frames from 3, and
// the names 1 to 25 go on at 9 and end at 33.
std::vector<NamedRow> readNames(const std::string& text) {
    std::vector<NamedRow> names;
    if (text.empty()) return names;
    int next = 1;
    for (const std::string& part : split(text, ',')) {
        const auto [left, right] = halves(part, "=");
        const auto [from, to] = halves(right, "..");
        const int first = right.empty() ? next : wholeNumber(from, "the frame of '" + left + "'");
        const int last = to.empty() ? first : wholeNumber(to, "the last frame of '" + left + "'");
        if (left.empty()) throw Mistake("a frame has no name in '" + text + "'");
        if (last < first) throw Mistake("the frames of '" + part + "' run backwards");
        next = last + 1;
        // The frame is still counted, so in "a,-,b" b is frame 3.
        if (left == unnamed) continue;
        // Names with a | between them share their frames: "a|b=4" gives frame 4 two names.
        for (const std::string& alias : split(left, '|')) {
            const std::vector<std::string> all = series(alias);
            const int count = static_cast<int>(all.size());
            // A single name takes the whole run as its own, to move through; a series gives each
            // frame a name.
            if (count == 1) {
                names.push_back({all[0], first, last - first + 1});
                continue;
            }
            if (!to.empty() && last - first + 1 != count)
                throw Mistake("'" + part + "' has " + std::to_string(count) + " names for " +
                              std::to_string(last - first + 1) + " frames");
            for (int i = 0; i < count; ++i) names.push_back({all[static_cast<size_t>(i)], first + i, 1});
            // Without a written end last equals first, so next has to move on by the number of
            // names. The larger value counts when aliases differ in length.
            next = std::max(next, first + count);
        }
    }
    return names;
}

Assets readAssets(const std::filesystem::path& file, const std::string& shownAs) {
    const Table table = readTable(file, shownAs);
    Assets assets;
    for (size_t row = 0; row < table.rows.size(); ++row) {
        Asset asset;
        asset.path = table.at(row, "path");
        asset.place = table.place(row);
        try {
            asset.kind = readKind(table.at(row, "kind"));
            if (asset.drawn()) readLayout(table, row, asset);
        } catch (const Mistake& mistake) {
            throw Mistake(asset.place, asset.path + ": " + mistake.what());
        }
        // emplace() keeps the first row and refuses the second, which is how a repeated path
        // shows.
        if (!assets.emplace(asset.path, asset).second)
            throw Mistake(asset.place, asset.path + " is listed twice");
    }
    return assets;
}

}  // namespace artist
