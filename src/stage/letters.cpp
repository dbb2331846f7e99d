#include "stage/letters.h"

#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>

namespace stage {

namespace {

std::uint64_t pair(char32_t left, char32_t right) {
    return (static_cast<std::uint64_t>(left) << 32) | right;
}

}  // namespace

std::u32string decode(std::string_view text) {
    std::u32string letters;
    for (std::size_t i = 0; i < text.size();) {
        const auto byte = [&](std::size_t at) { return static_cast<unsigned char>(text[at]); };
        const unsigned char first = byte(i++);
        const std::size_t more = first < 0x80             ? 0
                                 : (first & 0xe0) == 0xc0 ? 1
                                 : (first & 0xf0) == 0xe0 ? 2
                                                          : 3;
        char32_t letter = more == 0 ? first : first & (0x3f >> more);
        std::size_t read = 0;
        while (read < more && i < text.size() && (byte(i) & 0xc0) == 0x80) {
            letter = (letter << 6) | (byte(i++) & 0x3f);
            ++read;
        }
        letters.push_back(read == more && (first & 0xc0) != 0x80 ? letter : U'?');
    }
    return letters;
}

const Glyph* Font::glyph(char32_t letter) const {
    const auto found = glyphs_.find(letter);
    return found == glyphs_.end() ? nullptr : &found->second;
}

double Font::kerning(char32_t left, char32_t right) const {
    const auto found = kerning_.find(pair(left, right));
    return found == kerning_.end() ? 0 : found->second;
}

Fonts::Fonts(RendererRef renderer, std::string folder)
    : renderer_(std::move(renderer)), folder_(std::move(folder)) {
    std::ifstream in(folder_ + "/assets.json");
    const auto list = nlohmann::json::parse(in, nullptr, false);
    if (!list.is_object() || !list.contains("fonts")) return;
    for (const auto& [name, file] : list["fonts"].items()) files_.emplace(name, file);
}

std::shared_ptr<Font> Fonts::find(std::string_view name) {
    const auto [place, isNew] = fonts_.try_emplace(std::string(name));
    if (isNew) place->second = open(place->first);
    return place->second;
}

std::shared_ptr<Font> Fonts::open(const std::string& name) const {
    auto font = std::make_shared<Font>();
    const auto file = files_.find(name);
    std::ifstream in(file == files_.end() ? std::string() : folder_ + "/" + file->second);
    const auto list = nlohmann::json::parse(in, nullptr, false);
    if (!list.is_object()) {
        std::cerr << "No letters " << name << '\n';
        return font;
    }
    const std::string picture = folder_ + "/" + file->second.substr(0, file->second.rfind('.')) + ".png";
    font->texture_ = Texture::open(renderer_, picture);
    if (!font->texture_) return font;
    font->size = list["size"];
    font->lineHeight = list["lineHeight"];
    const double scale = list["scale"];
    const double w = font->texture_->width();
    const double h = font->texture_->height();
    for (const auto& [number, entry] : list["glyphs"].items()) {
        const auto part = [&](double x, double y) {
            return Bounds{x / w, y / h, (x + entry["w"].get<double>()) / w,
                          (y + entry["h"].get<double>()) / h};
        };
        const double dx = entry["dx"];
        const double dy = entry["dy"];
        const double width = entry["w"].get<double>() / scale;
        const double height = entry["h"].get<double>() / scale;
        font->glyphs_.emplace(std::stoul(number), Glyph{.face = part(entry["x"], entry["y"]),
                                                        .outline = part(entry["ox"], entry["oy"]),
                                                        .area = {dx, dy, dx + width, dy + height},
                                                        .advance = entry["advance"]});
    }
    for (const auto& [letters, space] : list.value("kerning", nlohmann::json::object()).items()) {
        const std::size_t comma = letters.find(',');
        font->kerning_.emplace(pair(static_cast<char32_t>(std::stoul(letters.substr(0, comma))),
                                    static_cast<char32_t>(std::stoul(letters.substr(comma + 1)))),
                               space);
    }
    return font;
}

}  // namespace stage
