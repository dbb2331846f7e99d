#include "stage/texture.h"

#include <SDL_image.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <thread>

namespace stage {

namespace {

struct Size {
    int width = 0;
    int height = 0;
};

/** The size that a PNG file tells at its beginning; 0 when it is none. */
Size pngSize(const std::string& file) {
    std::ifstream in(file, std::ios::binary);
    std::array<unsigned char, 24> head{};
    if (!in.read(reinterpret_cast<char*>(head.data()), head.size())) return {};
    constexpr std::array<unsigned char, 8> sign{0x89, 'P', 'N', 'G', '\r', '\n', 0x1a, '\n'};
    if (!std::equal(sign.begin(), sign.end(), head.begin())) return {};
    const auto number = [&](std::size_t at) {
        return (head[at] << 24) | (head[at + 1] << 16) | (head[at + 2] << 8) | head[at + 3];
    };
    return {number(16), number(20)};
}

Pixels readPng(const std::string& file) {
    const Pixels raw(IMG_Load(file.c_str()));
    if (!raw) {
        std::cerr << "Broken picture " << file << ": " << IMG_GetError() << '\n';
        return {};
    }
    return Pixels(SDL_ConvertSurfaceFormat(raw.get(), SDL_PIXELFORMAT_ARGB8888, 0));
}

template <class Change>
void eachPixel(SDL_Surface& pixels, Change change) {
    for (int y = 0; y < pixels.h; ++y) {
        auto* row = reinterpret_cast<Uint32*>(static_cast<Uint8*>(pixels.pixels) + y * pixels.pitch);
        for (int x = 0; x < pixels.w; ++x) {
            const Uint32 a = row[x] >> 24;
            row[x] = (a << 24) | change(a, (row[x] >> 16) & 255, (row[x] >> 8) & 255, row[x] & 255);
        }
    }
}

void makeGrey(SDL_Surface& pixels, int grey) {
    const Uint32 share = static_cast<Uint32>(grey * 256 / Texture::greys);
    eachPixel(pixels, [share](Uint32, Uint32 r, Uint32 g, Uint32 b) {
        const Uint32 light = (r * 77 + g * 151 + b * 28) >> 8;
        const auto mix = [&](Uint32 c) { return (c * (256 - share) + light * share) >> 8; };
        return (mix(r) << 16) | (mix(g) << 8) | mix(b);
    });
}

void multiplyByAlpha(SDL_Surface& pixels) {
    eachPixel(pixels, [](Uint32 a, Uint32 r, Uint32 g, Uint32 b) {
        const auto by = [a](Uint32 c) { return (c * a + 127) / 255; };
        return (by(r) << 16) | (by(g) << 8) | by(b);
    });
}

}  // namespace

Texture::Texture(RendererRef renderer, int width, int height, Read read)
    : renderer_(std::move(renderer)),
      width_(width),
      height_(height),
      read_(std::move(read)),
      looks_(greys + 1) {}

std::shared_ptr<Texture> Texture::open(const RendererRef& renderer, const std::string& file) {
    const Size size = pngSize(file);
    if (size.width <= 0 || size.height <= 0) return nullptr;
    return std::make_shared<Texture>(renderer, size.width, size.height, [file] { return readPng(file); });
}

Texture::~Texture() {
    for (SDL_Texture* look : looks_)
        if (look) SDL_DestroyTexture(look);
}

Pixels Texture::read(int grey) const {
    Pixels pixels = read_();
    if (!pixels) return {};
    if (grey > 0) makeGrey(*pixels, grey);
    if (renderer_->multiplied) multiplyByAlpha(*pixels);
    return pixels;
}

void Texture::upload(int grey, const Pixels& pixels) {
    SDL_Texture* look = pixels ? SDL_CreateTextureFromSurface(renderer_->sdl, pixels.get()) : nullptr;
    looks_[static_cast<std::size_t>(grey)] = look;
    broken_ = !look;
}

void Texture::fetch(const std::vector<Wish>& wishes) {
    std::vector<Pixels> pixels(wishes.size());
    std::atomic<std::size_t> next = 0;
    const auto work = [&] {
        for (std::size_t i = next++; i < wishes.size(); i = next++)
            pixels[i] = wishes[i].texture->read(wishes[i].grey);
    };
    {
        const std::size_t cores = std::max(1U, std::thread::hardware_concurrency());
        std::vector<std::jthread> helpers;
        for (std::size_t i = 1; i < std::min(cores, wishes.size()); ++i) helpers.emplace_back(work);
        work();
    }
    for (std::size_t i = 0; i < wishes.size(); ++i) wishes[i].texture->upload(wishes[i].grey, pixels[i]);
}

Sheets::Sheets(RendererRef renderer, std::string folder)
    : renderer_(std::move(renderer)), folder_(std::move(folder)) {
    std::ifstream in(folder_ + "/assets.json");
    const auto list = nlohmann::json::parse(in, nullptr, false);
    if (!list.is_object() || !list.contains("pictures")) {
        std::cerr << "No list of pictures in " << folder_ << '\n';
        return;
    }
    for (const auto& [path, entry] : list["pictures"].items()) {
        Sheet sheet{.path = path};
        sheet.frameWidth = entry["frame"][0];
        sheet.frameHeight = entry["frame"][1];
        sheet.count = entry.value("count", 1);
        sheet.columns = entry.value("columns", 1);
        sheet.border = entry.value("border", 0.0);
        for (const auto& name : entry.value("names", nlohmann::json::array()))
            sheet.names.push_back({name[0], name[1], name[2]});
        known_.emplace(path, Entry{std::move(sheet), entry.value("scale", 2.0)});
    }
}

SheetRef Sheets::find(std::string_view path) {
    const auto [place, isNew] = sheets_.try_emplace(std::string(path));
    if (isNew) place->second = open(place->first);
    return place->second;
}

SheetRef Sheets::open(const std::string& path) const {
    const auto known = known_.find(path);
    const auto texture = known == known_.end() ? nullptr : Texture::open(renderer_, folder_ + "/" + path);
    if (!texture) {
        std::cerr << "No picture " << path << '\n';
        return std::make_shared<Sheet>(Sheet{.path = path});
    }
    auto sheet = std::make_shared<Sheet>(known->second.sheet);
    sheet->texture = texture;
    sheet->fileWidth = texture->width() / known->second.scale;
    sheet->fileHeight = texture->height() / known->second.scale;
    return sheet;
}

SheetRef Sheets::download(const std::string& file, const Sheet& expected, double width, double height) {
    auto sheet = std::make_shared<Sheet>(expected);
    sheet->fileWidth = width;
    sheet->fileHeight = height;
    auto texture = Texture::open(renderer_, file);
    if (!texture || texture->width() != std::lround(width) || texture->height() != std::lround(height)) {
        std::cerr << "Not a picture of " << width << " by " << height << ": " << file << '\n';
        return sheet;
    }
    Texture::fetch({{texture.get(), 0}});
    if (!texture->broken()) sheet->texture = std::move(texture);
    return sheet;
}

void Sheets::tidy() {
    std::erase_if(sheets_, [](const auto& entry) { return entry.second.use_count() == 1; });
}

}  // namespace stage
