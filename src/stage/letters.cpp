/*
 * Turns UTF-8 text into code points and finds each one a glyph with its place in a texture. Fonts
 * maps names to files and opens a font when it is first asked for. A .json font loads its glyphs
 * and kerning at once, with a ready picture; another file goes to FreeType, which draws a letter
 * at its first glyph() call. Each letter drawn that way replaces the font's texture, so the
 * texture has to be fetched after the glyphs.
 */
#include "stage/letters.h"

#include <ft2build.h>
#include FT_FREETYPE_H

#include <algorithm>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>

namespace stage {

namespace {

// Letters of a font file are drawn this large, to be shown at any size.
constexpr int drawnSize = 72;
constexpr int drawnPicture = 1024;  // side of the picture that collects them
constexpr int apart = 2;            // pixels between them

// Order counts: A before V and V before A have different keys. The cast comes before the shift
// because a 32-bit value can't be shifted by 32.
std::uint64_t pair(char32_t left, char32_t right) {
    return (static_cast<std::uint64_t>(left) << 32) | right;
}

}  // namespace

std::u32string decode(std::string_view text) {
    std::u32string letters;
    for (std::size_t i = 0; i < text.size();) {
        const auto byte = [&](std::size_t at) { return static_cast<unsigned char>(text[at]); };
        const unsigned char first = byte(i++);
        // The leading bits tell how many bytes follow, and the mask below keeps the rest. For C3
        // A9 one byte follows: C3 & 1f is 3, and 3 << 6 | 29 gives e9, which is é.
        const std::size_t more = first < 0x80             ? 0
                                 : (first & 0xe0) == 0xc0 ? 1
                                 : (first & 0xf0) == 0xe0 ? 2
                                                          : 3;
        char32_t letter = more == 0 ? first : first & (0x3f >> more);
        std::size_t read = 0;
        // A byte that doesn't continue the letter is left for the next round, so C3 41 gives a
        // question mark and then A.
        while (read < more && i < text.size() && (byte(i) & 0xc0) == 0x80) {
            letter = (letter << 6) | (byte(i++) & 0x3f);
            ++read;
        }
        letters.push_back(read == more && (first & 0xc0) != 0x80 ? letter : U'?');
    }
    return letters;
}

/** Draws letters into one picture, row by row. */
struct Font::File {
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    RendererRef renderer;
    std::shared_ptr<SDL_Surface> picture;
    int x = 0;
    int y = 0;
    int rowHeight = 0;

    // The face goes first, because closing the library would free its faces too.
    ~File() {
        FT_Done_Face(face);
        FT_Done_FreeType(library);
    }

    std::optional<Glyph> draw(char32_t letter) {
        if (FT_Get_Char_Index(face, letter) == 0 || FT_Load_Char(face, letter, FT_LOAD_RENDER) != 0)
            return {};
        const FT_GlyphSlot slot = face->glyph;
        const int width = static_cast<int>(slot->bitmap.width);
        const int height = static_cast<int>(slot->bitmap.rows);
        // At x = 1000 a letter 40 wide would end at 1040, beyond 1024, so it begins the next row.
        if (x + width > drawnPicture) {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        if (y + height > drawnPicture) return {};
        for (int row = 0; row < height; ++row)
            for (int column = 0; column < width; ++column) {
                // Coverage becomes the alpha of a white pixel, so a tint can give the letter its
                // colour.
                const Uint32 cover = slot->bitmap.buffer[row * slot->bitmap.pitch + column];
                auto* line = static_cast<Uint8*>(picture->pixels) + (y + row) * picture->pitch;
                reinterpret_cast<Uint32*>(line)[x + column] = (cover << 24) | 0xffffffU;
            }
        const double left = slot->bitmap_left;
        // FreeType counts metrics in 64ths of a pixel, and bitmap_top upwards from the baseline.
        // An ascender of 4288 is 67 pixels; with bitmap_top 52 the letter begins 15 below the top
        // of the line.
        const double top = static_cast<double>(face->size->metrics.ascender) / 64 - slot->bitmap_top;
        constexpr double side = drawnPicture;
        const Glyph glyph{.face = {x / side, y / side, (x + width) / side, (y + height) / side},
                          .area = {left, top, left + width, top + height},
                          .advance = static_cast<double>(slot->advance.x) / 64};
        x += width + apart;
        rowHeight = std::max(rowHeight, height + apart);
        return glyph;
    }
};

// Text keeps the pointers given out here; they stay valid as more letters come, since an
// unordered_map doesn't move its elements. A failure isn't stored, so the letter is tried again
// next time.
const Glyph* Font::glyph(char32_t letter) {
    if (const auto found = glyphs_.find(letter); found != glyphs_.end()) return &found->second;
    const auto drawn = file_ ? file_->draw(letter) : std::nullopt;
    if (!drawn) return nullptr;
    texture_ = std::make_shared<Texture>(file_->renderer, drawnPicture, drawnPicture,
                                         [picture = file_->picture] { return copied(*picture); });
    return &glyphs_.emplace(letter, *drawn).first->second;
}

bool Font::readFile(const RendererRef& renderer, const std::string& file) {
    file_ = std::make_shared<File>();
    file_->renderer = renderer;
    if (FT_Init_FreeType(&file_->library) != 0 ||
        FT_New_Face(file_->library, file.c_str(), 0, &file_->face) != 0 ||
        FT_Set_Pixel_Sizes(file_->face, 0, drawnSize) != 0) {
        file_.reset();
        return false;
    }
    file_->picture.reset(
        SDL_CreateRGBSurfaceWithFormat(0, drawnPicture, drawnPicture, 32, SDL_PIXELFORMAT_ARGB8888),
        SDL_FreeSurface);
    size = drawnSize;
    lineHeight = static_cast<double>(file_->face->size->metrics.height) / 64;
    return true;
}

double Font::kerning(char32_t left, char32_t right) const {
    const auto found = kerning_.find(pair(left, right));
    return found == kerning_.end() ? 0 : found->second;
}

Fonts::Fonts(RendererRef renderer, std::string folder)
    : renderer_(std::move(renderer)), folder_(std::move(folder)) {
    std::ifstream in(folder_ + "/assets.json");
    // A missing or malformed list comes back as a discarded value instead of an exception; files_
    // then stays empty.
    const auto list = nlohmann::json::parse(in, nullptr, false);
    if (!list.is_object() || !list.contains("fonts")) return;
    for (const auto& [name, file] : list["fonts"].items()) files_.emplace(name, file);
}

// A font that failed to open is kept too, so callers get one without letters rather than null, and
// the message appears once per name.
std::shared_ptr<Font> Fonts::find(std::string_view name) {
    const auto [place, isNew] = fonts_.try_emplace(std::string(name));
    if (isNew) place->second = open(place->first);
    return place->second;
}

// Opens the fonts it lists if need be. An entry is null when the font's texture couldn't be
// opened.
std::vector<std::shared_ptr<Texture>> Fonts::pictures() {
    std::vector<std::shared_ptr<Texture>> found;
    for (const auto& [name, file] : files_)
        if (file.ends_with(".json")) found.push_back(find(name)->texture_);
    return found;
}

std::shared_ptr<Font> Fonts::open(const std::string& name) const {
    auto font = std::make_shared<Font>();
    const auto known = files_.find(name);
    const std::string file = known == files_.end() ? "" : folder_ + "/" + known->second;
    const bool picture = file.ends_with(".json");
    if (file.empty() || !(picture ? font->readPicture(renderer_, file) : font->readFile(renderer_, file)))
        std::cerr << "No letters " << name << '\n';
    return font;
}

bool Font::readPicture(const RendererRef& renderer, const std::string& file) {
    std::ifstream in(file);
    const auto list = nlohmann::json::parse(in, nullptr, false);
    texture_ = Texture::open(renderer, file.substr(0, file.rfind('.')) + ".png");
    if (!texture_ || !list.is_object()) return false;
    size = list["size"];
    lineHeight = list["lineHeight"];
    // Picture pixels per unit of the font: at scale 2, a glyph 64 pixels wide covers 32 units.
    const double scale = list["scale"];
    const double w = texture_->width();
    const double h = texture_->height();
    for (const auto& [number, entry] : list["glyphs"].items()) {
        const double width = entry["w"];
        const double height = entry["h"];
        const auto part = [&](double x, double y) {
            return Bounds{x / w, y / h, (x + width) / w, (y + height) / h};
        };
        const double dx = entry["dx"];
        const double dy = entry["dy"];
        glyphs_.emplace(std::stoul(number), Glyph{.face = part(entry["x"], entry["y"]),
                                                  .outline = part(entry["ox"], entry["oy"]),
                                                  .area = {dx, dy, dx + width / scale, dy + height / scale},
                                                  .advance = entry["advance"]});
    }
    if (!list.contains("kerning")) return true;
    // A key such as 65,86 holds both code points; stoul stops at the comma for the left one.
    for (const auto& [letters, space] : list["kerning"].items()) {
        const auto left = static_cast<char32_t>(std::stoul(letters));
        const auto right = static_cast<char32_t>(std::stoul(letters.substr(letters.find(',') + 1)));
        kerning_.emplace(pair(left, right), space);
    }
    return true;
}

}  // namespace stage
