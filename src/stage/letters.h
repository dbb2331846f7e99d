// Letters: where each lies in its font's picture and how far apart they stand. The outlined fonts are
// drawn beforehand; a font file is turned into such a picture letter by letter, as texts ask for them.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "stage/geometry.h"
#include "stage/texture.h"

namespace stage {

/** Its places in the picture run from 0 to 1; all else is in units of a text of the font's own size. */
struct Glyph {
    Bounds face;
    std::optional<Bounds> outline;
    Bounds area;  // from the pen, which stands at the top of the line
    double advance = 0;
};

class Font {
  public:
    double size = 1;
    double lineHeight = 1;

    /** Null for a letter that the font doesn't have. */
    const Glyph* glyph(char32_t letter);
    double kerning(char32_t left, char32_t right) const;
    Texture* texture() const { return texture_.get(); }

  private:
    friend class Fonts;
    struct File;

    bool readPicture(const RendererRef& renderer, const std::string& file);
    bool readFile(const RendererRef& renderer, const std::string& file);

    std::shared_ptr<Texture> texture_;
    std::unordered_map<char32_t, Glyph> glyphs_;
    std::unordered_map<std::uint64_t, double> kerning_;
    std::shared_ptr<File> file_;  // none: all letters are there
};

class Fonts {
  public:
    Fonts(RendererRef renderer, std::string folder);
    /** By the name that the game uses. A font that is missing writes nothing. */
    std::shared_ptr<Font> find(std::string_view name);
    /** Those that the drawings made: the game writes nearly everything with them. */
    std::vector<std::shared_ptr<Texture>> pictures();

  private:
    std::shared_ptr<Font> open(const std::string& name) const;

    RendererRef renderer_;
    std::string folder_;
    std::unordered_map<std::string, std::string> files_;
    std::unordered_map<std::string, std::shared_ptr<Font>> fonts_;
};

/** UTF-8 to letters; a broken byte becomes a question mark. */
std::u32string decode(std::string_view text);

}  // namespace stage
