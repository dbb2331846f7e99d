/*
 * Turns texts into SVG paths and measures with HarfBuzz. The constructor loads one Face for each
 * source; line then gives each run of letters to the first face in the font's order that has them,
 * and the face shapes the run and writes its outlines to a Pen that moves along from run to run.
 * The measures of single letters come in the fonts' own units and are scaled to the size asked
 * for. decoded and encoded lead from UTF-8 to code points and back.
 */
#include "letters.h"

#include <hb-ot.h>
#include <hb.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "expression.h"
#include "mistake.h"

namespace artist {
namespace {

struct Source {
    const char* name;
    const char* file;
    double apart = 0;  // space between letters whose outlines would touch, as a share of their size
    double wider = 0;  // and between words: outlines take half of the face's own
};
// The first entry is the main face: capital, has, ink and kerning use it directly, while advance
// goes through the font "baloo". That font must therefore begin with the same face, or widths and
// kerning won't fit together.
constexpr std::array<Source, 7> sources{{
    {"baloo", "baloo-2/800ExtraBold/Baloo2_800ExtraBold.ttf", 0, 0.05},
    {"rounded", "m-plus-rounded-1c/900Black/MPLUSRounded1c_900Black.ttf"},
    {"jua", "jua/400Regular/Jua_400Regular.ttf", 0.06},
    {"noto-jp", "noto-sans-jp/900Black/NotoSansJP_900Black.ttf"},
    {"noto-kr", "noto-sans-kr/900Black/NotoSansKR_900Black.ttf"},
    {"noto-sc", "noto-sans-sc/900Black/NotoSansSC_900Black.ttf"},
    {"noto-tc", "noto-sans-tc/900Black/NotoSansTC_900Black.ttf"},
}};

struct Order {
    const char* font;
    std::vector<const char*> faces;
};
const std::vector<Order> orders{
    {"baloo", {"baloo", "rounded", "jua", "noto-jp", "noto-kr", "noto-sc", "noto-tc"}},
    {"ru", {"rounded", "baloo"}},
    {"ja", {"rounded", "noto-jp"}},
    {"kr", {"jua", "noto-kr"}},
    {"zh-hans", {"noto-sc"}},
    {"zh-hant", {"noto-tc"}},
};

/** What a path is written to while a glyph's shape is read. */
struct Pen {
    std::string path;
    // Where the glyph's origin lies in the finished path, and what turns font units into its
    // units.
    double x = 0, y = 0, scale = 1;

    // The numbers are x and y by turns. Fonts count y upwards and SVG downwards, so y is
    // subtracted: with x 5, y 0 and scale 0.04, 'M' with {10, 20} gives M5.4 -0.8. A space is only
    // needed after a digit, not after the command.
    void point(char command, std::initializer_list<float> numbers) {
        if (command) path += command;
        bool across = true;
        for (float number : numbers) {
            if (path.back() >= '0' && path.back() <= '9') path += ' ';
            path += written(across ? x + number * scale : y - number * scale);
            across = !across;
        }
    }
};

Pen& penOf(void* data) {
    return *static_cast<Pen*>(data);
}

hb_draw_funcs_t* penCalls() {
    // Made once, on the first call, and shared by all glyphs and threads. The calls hold no state;
    // the Pen comes in with each glyph as `data`.
    static hb_draw_funcs_t* calls = [] {
        hb_draw_funcs_t* made = hb_draw_funcs_create();
        hb_draw_funcs_set_move_to_func(
            made,
            [](hb_draw_funcs_t*, void* pen, hb_draw_state_t*, float x, float y, void*) {
                penOf(pen).point('M', {x, y});
            },
            nullptr, nullptr);
        hb_draw_funcs_set_line_to_func(
            made,
            [](hb_draw_funcs_t*, void* pen, hb_draw_state_t*, float x, float y, void*) {
                penOf(pen).point('L', {x, y});
            },
            nullptr, nullptr);
        hb_draw_funcs_set_quadratic_to_func(
            made,
            [](hb_draw_funcs_t*, void* pen, hb_draw_state_t*, float a, float b, float x, float y, void*) {
                penOf(pen).point('Q', {a, b, x, y});
            },
            nullptr, nullptr);
        hb_draw_funcs_set_cubic_to_func(
            made,
            [](hb_draw_funcs_t*, void* pen, hb_draw_state_t*, float a, float b, float c, float d, float x,
               float y, void*) {
                penOf(pen).point('C', {a, b, c, d, x, y});
            },
            nullptr, nullptr);
        hb_draw_funcs_set_close_path_func(
            made, [](hb_draw_funcs_t*, void* pen, hb_draw_state_t*, void*) { penOf(pen).path += 'Z'; },
            nullptr, nullptr);
        hb_draw_funcs_make_immutable(made);
        return made;
    }();
    return calls;
}

}  // namespace

struct Letters::Face {
    std::string name;
    hb_font_t* font = nullptr;
    double units = 1000;  // of the em square
    double gap = 0;       // between letters, as a share of their size
    double wider = 0;     // between words

    // A copy of a Face would release the same font twice, so faces are held by pointer and never
    // copied.
    ~Face() { hb_font_destroy(font); }

    hb_codepoint_t glyph(char32_t letter) const {
        // Stays 0 if the font lacks the letter; callers take 0 as "not here".
        hb_codepoint_t found = 0;
        hb_font_get_nominal_glyph(font, letter, &found);
        return found;
    }

    /** Letters put side by side; nothing is joined, so every letter keeps its own glyph. */
    hb_buffer_t* shaped(std::u32string_view letters) const {
        // The caller owns the buffer and must destroy it.
        hb_buffer_t* buffer = hb_buffer_create();
        hb_buffer_add_utf32(buffer, reinterpret_cast<const std::uint32_t*>(letters.data()),
                            static_cast<int>(letters.size()), 0, static_cast<int>(letters.size()));
        // Set before the guess, which only fills in what is still open, so that the text runs from
        // left to right whatever its script.
        hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
        hb_buffer_guess_segment_properties(buffer);
        static constexpr hb_feature_t apart{HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START,
                                            HB_FEATURE_GLOBAL_END};
        hb_shape(font, buffer, &apart, 1);
        unsigned count = 0;
        const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
        hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        // A cluster is the index of the letter that a glyph came from, which shows where the
        // spaces are. The extra goes in as font units: 0.05 of 1000 units is 50, or 2 at size 40.
        for (unsigned i = 0; i < count; ++i)
            if (const char32_t letter = letters[glyphs[i].cluster]; letter == U' ' || letter == U'\u00a0')
                places[i].x_advance += static_cast<hb_position_t>(wider * units);
        return buffer;
    }

    /** Adds the letters to the path and moves the pen on. */
    void write(std::u32string_view letters, double size, Pen& pen) const {
        hb_buffer_t* buffer = shaped(letters);
        unsigned count = 0;
        const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
        const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
        // Set anew for each run, because faces can differ in their units.
        pen.scale = size / units;
        const double line = pen.y;
        for (unsigned i = 0; i < count; ++i) {
            // Offsets move only the drawing of this glyph. The next one starts from `start` and
            // the baseline, or the offsets would add up along the line. With 1000 units, size 50
            // and a gap of 0.06, an advance of 900 moves the pen by 45 + 3 = 48.
            const double start = pen.x;
            pen.x += places[i].x_offset * pen.scale;
            pen.y = line - places[i].y_offset * pen.scale;
            hb_font_get_glyph_shape(font, glyphs[i].codepoint, penCalls(), &pen);
            pen.x = start + places[i].x_advance * pen.scale + gap * size;
        }
        pen.y = line;
        hb_buffer_destroy(buffer);
    }
};

Letters::Letters(const std::filesystem::path& packages) {
    for (const Source& source : sources) {
        const std::filesystem::path file = packages / "@expo-google-fonts" / source.file;
        hb_blob_t* blob = hb_blob_create_from_file_or_fail(file.c_str());
        if (!blob) throw Mistake("The letters are missing (" + file.string() + "): run 'npm ci' in art/");
        hb_face_t* face = hb_face_create(blob, 0);
        auto made = std::make_unique<Face>();
        made->name = source.name;
        made->gap = source.apart;
        made->wider = source.wider;
        made->units = hb_face_get_upem(face);
        made->font = hb_font_create(face);
        hb_font_make_immutable(made->font);
        // The font holds a reference to the face and the face one to the blob, so only our own are
        // given up here.
        hb_face_destroy(face);
        hb_blob_destroy(blob);
        faces_.push_back(std::move(made));
    }
}

Letters::~Letters() = default;

const Letters::Face& Letters::face(const std::string& name) const {
    // There's no check for a name that isn't found, so whatever orders lists must stand in sources
    // too.
    return **std::find_if(faces_.begin(), faces_.end(), [&](const auto& face) { return face->name == name; });
}

std::vector<const Letters::Face*> Letters::order(const std::string& font) const {
    std::string known;
    for (const Order& order : orders) {
        // Gathered along the way for the message; it is complete only when no font matched.
        known += (known.empty() ? "" : ", ") + std::string(order.font);
        if (font != order.font) continue;
        std::vector<const Face*> found;
        for (const char* name : order.faces) found.push_back(&face(name));
        return found;
    }
    throw Mistake("there's no font '" + font + "'; there are " + known);
}

Lettering Letters::line(const std::string& text, double size, const std::string& font) const {
    const std::vector<const Face*> faces = order(font);
    const std::u32string letters = decoded(text);
    const auto holder = [&](char32_t letter) -> const Face* {
        for (const Face* face : faces)
            if (face->glyph(letter)) return face;
        throw Mistake("no letter for '" + encoded({&letter, 1}) + "' in font '" + font + "'");
    };
    Pen pen;
    // A run goes on while the letters have the same face, and plain spaces stay in it whichever
    // face comes first for them. So "a b" is shaped as one piece, and kerning works across its
    // letters. An empty text gives an empty path and width 0.
    for (size_t start = 0, end; start < letters.size(); start = end) {
        const Face* face = holder(letters[start]);
        end = start + 1;
        while (end < letters.size() && (letters[end] == ' ' || holder(letters[end]) == face)) ++end;
        face->write(std::u32string_view(letters).substr(start, end - start), size, pen);
    }
    return {std::move(pen.path), pen.x};
}

double Letters::capital(double size) const {
    const Face& main = *faces_[0];
    hb_glyph_extents_t extents{};
    hb_font_get_glyph_extents(main.font, main.glyph(U'H'), &extents);
    return extents.y_bearing * size / main.units;
}

bool Letters::has(char32_t letter) const {
    return faces_[0]->glyph(letter) != 0;
}

// y_bearing is the top above the baseline and height is negative, so both signs turn for SVG. With
// 1000 units and size 50, a bearing of 700 and a height of -710 give a top of -35 and a bottom of
// 0.5. A letter without ink gets an empty box, by which arrange knows it.
Ink Letters::ink(char32_t letter, double size) const {
    const Face& main = *faces_[0];
    hb_glyph_extents_t extents{};
    hb_font_get_glyph_extents(main.font, main.glyph(letter), &extents);
    const double k = size / main.units;
    return {extents.x_bearing * k, -extents.y_bearing * k, (extents.x_bearing + extents.width) * k,
            -(extents.y_bearing + extents.height) * k};
}

double Letters::advance(char32_t letter, double size) const {
    return line(encoded({&letter, 1}), size, "baloo").width;
}

// Shapes all pairs in one go: A with B and C becomes ABAC. The glyphs at even places are then the
// first letter before each of the others, and kerning shows in their advance. What lies between B
// and the next A falls on B and isn't read.
std::vector<double> Letters::kerning(char32_t first, const std::u32string& others, double size) const {
    std::u32string pairs;
    for (char32_t other : others) (pairs += first) += other;
    const Face& main = *faces_[0];
    hb_buffer_t* buffer = main.shaped(pairs);
    unsigned count = 0;
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    std::vector<double> spaces(others.size());
    // Includes the face's gap, which the advances below lack; they can be compared because the
    // main face's gap is 0. An advance of 560 of 1000 units at size 50 is 28, and with an own
    // width of 30 the space is -2.
    const double own = advance(first, size);
    for (size_t i = 0; i < spaces.size() && 2 * i < count; ++i)
        spaces[i] = places[2 * i].x_advance * size / main.units - own;
    hb_buffer_destroy(buffer);
    return spaces;
}

std::u32string decoded(std::string_view text) {
    std::u32string letters;
    for (size_t i = 0; i < text.size();) {
        const auto lead = static_cast<unsigned char>(text[i]);
        // The lead byte tells the length, and the mask keeps its remaining bits. For é, c3 a9:
        // length 2, mask 1f leaves 3, and 3 << 6 | 29 is e9. The text is taken to be proper UTF-8;
        // a letter cut off at the end uses only the bytes there are.
        const size_t length = lead < 0x80 ? 1 : lead < 0xe0 ? 2 : lead < 0xf0 ? 3 : 4;
        char32_t letter = length == 1 ? lead : lead & (0xff >> (length + 1));
        for (size_t k = 1; k < length && i + k < text.size(); ++k)
            letter = letter << 6 | (static_cast<unsigned char>(text[i + k]) & 0x3f);
        letters += letter;
        i += length;
    }
    return letters;
}

std::string encoded(std::u32string_view letters) {
    std::string text;
    for (char32_t letter : letters) {
        if (letter < 0x80) {
            text += static_cast<char>(letter);
            continue;
        }
        const int more = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
        // Shifting 0xff00 yields the lead byte's marks: c0, e0 or f0 for one, two or three more
        // bytes. e9 becomes c0 | 3 = c3, then 80 | 29 = a9.
        text += static_cast<char>((0xff00 >> (more + 1) & 0xff) | (letter >> (6 * more)));
        for (int k = more - 1; k >= 0; --k) text += static_cast<char>(0x80 | (letter >> (6 * k) & 0x3f));
    }
    return text;
}

}  // namespace artist
