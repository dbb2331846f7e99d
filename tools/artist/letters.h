// Words as outlines: which face holds a letter, how letters stand together, and their shapes as SVG paths. No
// font needs to be installed; all come from the packages of art/package.json.
#pragma once

#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

typedef struct hb_font_t hb_font_t;

namespace artist {

/** A shape of a line of letters; the pen starts at 0,0 on the baseline, y grows downwards. */
struct Lettering {
    std::string path;
    double width = 0;
};

struct Ink {
    double left = 0, top = 0, right = 0, bottom = 0;
};

class Letters {
  public:
    explicit Letters(const std::filesystem::path& packages);
    ~Letters();
    Letters(const Letters&) = delete;
    Letters& operator=(const Letters&) = delete;

    /** `font` is baloo, or the script that letters beyond Latin are taken from: ru, ja, kr, zh-hans, zh-hant.
     */
    Lettering line(const std::string& text, double size, const std::string& font) const;
    /** How high capitals of this size are. */
    double capital(double size) const;

    /** For the game's own letters: everything about one glyph of the main face, in units of `size`. */
    double advance(char32_t letter, double size) const;
    /** How much closer (below 0) or farther each of the others stands when it follows `first`. */
    std::vector<double> kerning(char32_t first, const std::u32string& others, double size) const;
    bool has(char32_t letter) const;
    /** What it covers, from the pen on the baseline. */
    Ink ink(char32_t letter, double size) const;

  private:
    struct Face;
    const Face& face(const std::string& name) const;
    std::vector<const Face*> order(const std::string& font) const;

    std::vector<std::unique_ptr<Face>> faces_;
};

std::u32string decoded(std::string_view utf8);
std::string encoded(std::u32string_view letters);

}  // namespace artist
