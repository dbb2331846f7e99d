/*
 * Maps the icon file into memory and notes in one pass where the drawings and the aliases stand,
 * without parsing it. A drawing is decoded only when body asks for it, and box draws it once to
 * measure it. Boxes are kept between runs in the memory folder: the first call of box reads them,
 * the destructor writes them back. Recolouring works on the SVG text alone and needs no Icons.
 */
#include "icons.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <fstream>
#include <nlohmann/json.hpp>
#include <vector>

#include "mistake.h"
#include "paint.h"

namespace artist {
namespace {

constexpr int ground = 128;  // every icon's own width and height
constexpr size_t mostSuggestions = 12;
constexpr int measureScale = 2;  // pixels a unit when an icon's box is measured

/** Steps over a JSON text; `at` stands on the opening quote. The answer is what lies between the quotes. */
std::string_view quoted(std::string_view text, size_t& at) {
    const size_t start = ++at;
    while (true) {
        at = text.find('"', at);
        if (at == std::string_view::npos) throw Mistake("the icon file is broken");
        // An odd number of backslashes means that the quote itself is escaped: \" goes on, while
        // \\" ends the text after an escaped backslash. Counting stops at the opening quote at the
        // latest. On return `at` is just past the closing quote.
        size_t strokes = 0;
        while (text[at - 1 - strokes] == '\\') ++strokes;
        ++at;
        if (strokes % 2 == 0) return text.substr(start, at - 1 - start);
    }
}

double lightness(int colour) {
    return (0.299 * (colour >> 16 & 255) + 0.587 * (colour >> 8 & 255) + 0.114 * (colour & 255)) / 255;
}

int number(const std::string& colour) {
    return std::stoi(colour.substr(1), nullptr, 16);
}

/** Half-light becomes the tint itself; darker parts run to its shade, lighter ones to its shine. */
std::string shaded(int colour, const Tint& tint) {
    // Only the old colour's lightness counts; its hue is dropped. Take a channel of 100 in a tint
    // without shade or shine: the ends are 30 and 231.75, so light 0 gives 30, 0.275 gives 65,
    // 0.55 gives 100 and 1 gives 232. Both slopes meet at the tint, so there's no jump.
    const double light = lightness(colour), middle = 0.55;
    std::string text = "#";
    for (int shift : {16, 8, 0}) {
        const auto part = [shift](const std::string& of) -> double { return number(of) >> shift & 255; };
        const double full = part(tint.colour);
        const double shade = tint.shade.empty() ? 0.3 * full : part(tint.shade);
        const double shine = tint.shine.empty() ? full + 0.85 * (255 - full) : part(tint.shine);
        const int whole = static_cast<int>(
            std::lround(light < middle ? shade + (full - shade) * light / middle
                                       : full + (shine - full) * (light - middle) / (1 - middle)));
        text += "0123456789abcdef"[whole / 16];
        text += "0123456789abcdef"[whole % 16];
    }
    return text;
}

}  // namespace

Icons::Icons(const std::filesystem::path& file, std::filesystem::path memory) : memory_(std::move(memory)) {
    const int handle = ::open(file.c_str(), O_RDONLY);
    struct stat info {};
    if (handle < 0 || ::fstat(handle, &info) != 0)
        throw Mistake("The icons are missing (" + file.string() + "): run 'npm ci' in art/");
    const auto size = static_cast<size_t>(info.st_size);
    // The mapping outlasts the handle. The names, bodies and aliases are views into it, so it must
    // stay until the destructor.
    void* start = ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, handle, 0);
    ::close(handle);
    if (start == MAP_FAILED) throw Mistake(file.string() + " can't be read");
    text_ = {static_cast<const char*>(start), size};

    std::string_view name, key;
    size_t at = text_.find("\"icons\"");
    at = at == std::string_view::npos ? size : at + 7;
    // Goes from one quoted text to the next. One with a colon right behind it is a key, and any
    // key but body, parent and hidden is taken as a name; a body or parent then belongs to the
    // last name seen. For a name that comes twice, emplace keeps the first.
    while ((at = text_.find('"', at)) != std::string_view::npos) {
        const std::string_view word = quoted(text_, at);
        const char next = text_[at];
        if (next == ':') {
            if (word != "body" && word != "parent" && word != "hidden") name = word;
            key = word;
        } else if (key == "body") {
            bodies_.emplace(name, word);
        } else if (key == "parent") {
            aliases_.emplace(name, word);
        }
    }
}

Icons::~Icons() {
    ::munmap(const_cast<char*>(text_.data()), text_.size());
    // Without new measurements the old list stays. A new one is written beside it and renamed only
    // if writing went well, so a half-written list never replaces a whole one.
    if (!measured_) return;
    std::ofstream file(memory_ / "icon-boxes.new");
    for (const auto& [name, box] : boxes_)
        file << name << ' ' << box.x << ' ' << box.y << ' ' << box.w << ' ' << box.h << '\n';
    file.close();
    std::error_code ignored;
    if (file) std::filesystem::rename(memory_ / "icon-boxes.new", memory_ / "icon-boxes", ignored);
}

std::string_view Icons::find(const std::string& name) const {
    if (const auto body = bodies_.find(name); body != bodies_.end()) return body->second;
    // The parent may be an alias too, so the search starts over with its name.
    if (const auto alias = aliases_.find(name); alias != aliases_.end())
        return find(std::string(alias->second));
    throw Mistake("there's no icon '" + name + "'" + suggestions(name));
}

std::string Icons::suggestions(const std::string& name) const {
    std::vector<std::string> close;
    // Cuts letters off the end until some known name contains the rest, but never below three:
    // "catz" turns to "cat", which would also find "bobcat". The shortest finds are listed first.
    for (size_t length = name.size(); length >= 3 && close.empty(); --length)
        for (const auto* list : {&bodies_, &aliases_})
            for (const auto& [known, rest] : *list)
                if (known.find(name.substr(0, length)) != std::string_view::npos) close.emplace_back(known);
    std::stable_sort(close.begin(), close.end(),
                     [](const std::string& a, const std::string& b) { return a.size() < b.size(); });
    std::string text;
    for (size_t i = 0; i < std::min(close.size(), mostSuggestions); ++i)
        text += (i == 0 ? "; there are " : ", ") + close[i];
    return text;
}

std::string Icons::body(const std::string& name) const {
    // The stored text is still escaped JSON, so it gets its quotes back and the parser undoes the
    // escapes.
    return nlohmann::json::parse('"' + std::string(find(name)) + '"').get<std::string>();
}

Box Icons::box(const std::string& name) {
    {
        const std::lock_guard hold(lock_);
        if (boxes_.empty()) {
            std::ifstream file(memory_ / "icon-boxes");
            std::string known;
            Box box;
            while (file >> known >> box.x >> box.y >> box.w >> box.h) boxes_[known] = box;
        }
        if (const auto known = boxes_.find(name); known != boxes_.end()) return known->second;
    }
    // Drawn outside the lock, so that others needn't wait. Two threads may then measure the same
    // icon, and the later one just stores its box again. The division below turns pixels back into
    // the icon's units.
    Picture picture(ground * measureScale, ground * measureScale);
    picture.draw(
        "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' width='128' "
        "height='128'>" +
            body(name) + "</svg>",
        {0, 0, ground * measureScale, ground * measureScale}, measureScale);
    Box box = picture.covered();
    for (double* part : {&box.x, &box.y, &box.w, &box.h}) *part /= measureScale;
    const std::lock_guard hold(lock_);
    measured_ = true;
    return boxes_[name] = box;
}

std::string tinted(const std::string& body, const Tint& tint) {
    std::string text;
    size_t at = 0;
    for (size_t next = body.find("=\"#"); next != std::string::npos; next = body.find("=\"#", at)) {
        const size_t start = next + 3, end = body.find('"', start);
        std::string digits = body.substr(start, end - start);
        // Copies up to the opening quote of the value; the closing quote stays for the next round,
        // since `at` stops on it.
        text.append(body, at, next + 2 - at);
        at = end;
        if (digits.size() == 3) digits = {digits[0], digits[0], digits[1], digits[1], digits[2], digits[2]};
        // The pattern also meets references such as ="#shape1", which go back as they were.
        const bool colour =
            digits.size() == 6 && digits.find_first_not_of("0123456789abcdefABCDEF") == std::string::npos;
        text += colour ? shaded(std::stoi(digits, nullptr, 16), tint) : "#" + digits;
    }
    // SVG paints parts without a fill black, so the group around them hands down what black
    // becomes under this tint.
    return "<g fill=\"" + shaded(0, tint) + "\">" + text.append(body, at) + "</g>";
}

}  // namespace artist
