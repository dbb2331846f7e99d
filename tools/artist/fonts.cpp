/*
 * Queues the work that turns a table of fonts into files. A row whose size is a number becomes a
 * picture of letters with a list of measures; for other rows a font file is copied. For a drawn
 * font, arrange gives the letters their boxes, then paintLetters and measures both read those
 * boxes, so picture and list agree only while they share one size, ascent and half. White faces
 * fill the upper half of the picture, outlines the lower.
 */
#include "fonts.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <nlohmann/json.hpp>

#include "expression.h"
#include "paint.h"

namespace artist {
namespace {

constexpr std::string_view edition = "4";  // raise it when the letters come out differently than before
constexpr const char* ink = "#3d2a1c";
constexpr double outlineWidth = 0.1;  // around each letter, of its size
constexpr double lineHeight = 1.16;   // of the size; capitals stand in the middle of it
constexpr int scale = 2;              // pixels a unit
constexpr int leastWidth = 1024;      // of a picture
constexpr int mostHeight = 2048;      // old phones take no higher one; it gets wider instead
constexpr int gap = 2;                // pixels between letters, so that none bleeds into its neighbour
constexpr double leastKerning = 0.1;  // units; less isn't seen

// Printable ASCII, then Latin-1, then some signs beyond both, less what the main face lacks and
// the invisible soft hyphen (0xad). arrange fills its rows in this order.
std::u32string alphabet(const Letters& letters) {
    std::u32string all;
    for (char32_t letter = U' '; letter <= U'~'; ++letter) all += letter;
    for (char32_t letter = 0xa0; letter <= 0xff; ++letter) all += letter;
    all += U"ŒœŸẞ‘’‚“”„‹›–—…•€₩₽₹₺₫₪₦₱";
    std::erase_if(all, [&](char32_t letter) { return !letters.has(letter) || letter == 0xad; });
    return all;
}

// The box is in pixels, but dx and dy are in units, from the pen's place at the top of the line to
// the box's corner. A w of 0 marks a letter without ink.
struct Glyph {
    char32_t letter;
    int x, y, w, h;  // of its face in the picture
    double dx, dy;
};

/** Lays the letters out in rows and gives the height that they take. */
int arrange(const Letters& letters, const std::u32string& all, double size, double ascent, int width,
            std::vector<Glyph>& glyphs) {
    glyphs.clear();
    int x = gap, y = gap, row = 0;
    const double edge = outlineWidth * size;
    for (char32_t letter : all) {
        const Ink shape = letters.ink(letter, size);
        if (shape.right <= shape.left) {
            glyphs.push_back({letter, 0, 0, 0, 0, 0, 0});
            continue;
        }
        // Rounds outwards and adds a pixel on both sides for soft edges. At size 40 the edge is 4,
        // so ink from 1.3 to 20.2 gives a left of floor(-5.4) - 1 = -7 and a right of ceil(48.4) +
        // 1 = 50: w is 57 and dx is -3.5.
        const int left = static_cast<int>(std::floor((shape.left - edge) * scale)) - 1;
        const int top = static_cast<int>(std::floor((shape.top - edge) * scale)) - 1;
        const int w = static_cast<int>(std::ceil((shape.right + edge) * scale)) + 1 - left;
        const int h = static_cast<int>(std::ceil((shape.bottom + edge) * scale)) + 1 - top;
        if (x + w + gap > width) x = gap, y += row + gap, row = 0;
        glyphs.push_back({letter, x, y, w, h, static_cast<double>(left) / scale,
                          ascent + static_cast<double>(top) / scale});
        x += w + gap;
        row = std::max(row, h);
    }
    return y + row + gap;
}

void paintLetters(const Letters& letters, const std::vector<Glyph>& glyphs, double size, double ascent,
                  int width, int half, const std::filesystem::path& file) {
    std::string faces;
    for (const Glyph& glyph : glyphs) {
        if (glyph.w == 0) continue;
        const std::string text = encoded({&glyph.letter, 1});
        // Puts the letter's origin where its box's corner lands on x and y. The 2.0 here stands
        // for scale, so the two must change together.
        faces += "<path transform=\"translate(" + written(glyph.x / 2.0 - glyph.dx) + ' ' +
                 written(glyph.y / 2.0 + ascent - glyph.dy) + ")\" d=\"" +
                 letters.line(text, size, "baloo").path + "\"/>";
    }
    // The paths carry no fill of their own, so the same text serves in white and in ink. Half of a
    // stroke lies inside the letter, so it takes twice outlineWidth to reach that far out.
    const std::string outline = "<g fill=\"" + std::string(ink) + "\" stroke=\"" + ink +
                                "\" stroke-width=\"" + written(2 * outlineWidth * size) +
                                "\" stroke-linejoin=\"round\" transform=\"translate(0 " +
                                written(half / 2.0) + ")\">";
    Picture picture(width, 2 * half);
    picture.draw("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + written(width / 2.0) +
                     "\" height=\"" + std::to_string(half) + "\"><g fill=\"#fff\">" + faces + "</g>" +
                     outline + faces + "</g></svg>",
                 {0, 0, 1.0 * width, 2.0 * half}, scale);
    picture.save(file);
}

double rounded(double number) {
    return std::round(number * 1000) / 1000;
}

std::string measures(const Letters& letters, const std::vector<Glyph>& glyphs, double size, double ascent,
                     int half) {
    nlohmann::json list = {{"size", size},
                           {"scale", scale},
                           {"lineHeight", rounded(size * lineHeight)},
                           {"ascent", rounded(ascent)}};
    std::u32string all;
    for (const Glyph& glyph : glyphs) all += glyph.letter;
    for (const Glyph& glyph : glyphs) {
        // Keys are code points in decimal: A is 65. oy adds the same shift by half that
        // paintLetters gives the outlines.
        list["glyphs"][std::to_string(glyph.letter)] = {
            {"x", glyph.x},
            {"y", glyph.y},
            {"w", glyph.w},
            {"h", glyph.h},
            {"ox", glyph.x},
            {"oy", glyph.w ? glyph.y + half : 0},
            {"dx", glyph.dx},
            {"dy", rounded(glyph.dy)},
            {"advance", rounded(letters.advance(glyph.letter, size))}};
        const std::vector<double> spaces = letters.kerning(glyph.letter, all, size);
        for (size_t i = 0; i < all.size(); ++i)
            if (std::abs(spaces[i]) >= leastKerning)
                list["kerning"][std::to_string(glyph.letter) + ',' + std::to_string(all[i])] =
                    rounded(spaces[i]);
    }
    return list.dump();
}

void makeOutlined(const Letters& letters, double size, const Cache& cache,
                  const std::filesystem::path& stem) {
    // The baseline that centres capitals in the line. At size 40 with capitals 25 high, the line
    // is 46.4 and the ascent 35.7, which leaves 10.7 above and below.
    const double ascent = (size * lineHeight + letters.capital(size)) / 2;
    std::vector<Glyph> glyphs;
    int width = leastWidth;
    int half = arrange(letters, alphabet(letters), size, ascent, width, glyphs);
    // Both halves must fit. A half of 1100 would need 2200 pixels, so all letters are laid out
    // anew at width 2048; arrange clears the old boxes first.
    while (2 * half > mostHeight)
        half = arrange(letters, alphabet(letters), size, ascent, width *= 2, glyphs);
    // The key holds only edition and size. Changing ink, gap or another constant leaves it as it
    // was, so edition must be raised by hand.
    const std::string key = Key().add("letters").add(edition).add(written(size)).text();
    cache.provide(key, stem.string() + ".png",
                  [&](const auto& file) { paintLetters(letters, glyphs, size, ascent, width, half, file); });
    cache.provide(key, stem.string() + ".json", [&](const auto& file) {
        replaceFile(file, measures(letters, glyphs, size, ascent, half));
    });
}

}  // namespace

void makeFonts(const Table& table, const std::filesystem::path& packages, const Letters& letters,
               const Cache& cache, const std::filesystem::path& out, std::vector<std::function<void()>>& work,
               std::map<std::string, std::string>& made) {
    for (size_t row = 0; row < table.rows.size(); ++row) {
        const std::string name = table.at(row, "name");
        const Value size(table.at(row, "size"));
        const std::filesystem::path file = packages / table.at(row, "file");
        made[name] = "fonts/" + name + (size.isNumber() ? ".json" : ".ttf");
        // made is filled at once, but this runs later: the row's values are copied in, while
        // letters and cache are references and must outlive the work.
        work.emplace_back([&letters, &cache, name, size, file, out, place = table.place(row)] {
            if (size.isNumber()) return makeOutlined(letters, size.number(), cache, out / "fonts" / name);
            if (!std::filesystem::is_regular_file(file))
                throw Mistake(place, "there's no font file " + file.string());
            std::filesystem::create_directories(out / "fonts");
            std::filesystem::copy_file(file, out / "fonts" / (name + ".ttf"),
                                       std::filesystem::copy_options::overwrite_existing);
        });
    }
}

}  // namespace artist
