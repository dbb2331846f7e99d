/*
 * Turns PNG files into SDL textures in several looks (colour, shades of grey, white silhouette,
 * whole or half size) and counts the bytes they take. show() stamps a look with the frame and
 * tells whether the file must still be read. fetch() or prepare() then decodes through find(),
 * largely on other threads, and upload() hands the pixels to SDL on the caller's thread. Sheets
 * maps paths to textures, reads expected ones ahead and releases the least worthy looks when
 * memory runs short.
 */
#include "stage/texture.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <nlohmann/json.hpp>
#include <thread>
#include <utility>

#include "stage/pixels.h"

namespace stage {

namespace {

// In frames
constexpr std::int64_t lately = 300;        // what was drawn since then stays, whatever a room will show
constexpr std::int64_t longestSeen = 3600;  // a picture that is seen for longer stays no longer for it

struct Size {
    int width = 0;
    int height = 0;
};

/** The size that a PNG file tells at its beginning; 0 when it is none. */
Size pngSize(const std::string& file) {
    // A PNG starts with 8 bytes of signature and the head of its first chunk, so the width stands
    // at byte 16 and the height at 20, high byte first: 0, 0, 2, 128 is 2 * 256 + 128 = 640.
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

const Uint32* rowOf(const SDL_Surface& pixels, int y) {
    return reinterpret_cast<const Uint32*>(static_cast<const Uint8*>(pixels.pixels) + y * pixels.pitch);
}

bool isOpaque(const SDL_Surface& pixels) {
    for (int y = 0; y < pixels.h; ++y) {
        const Uint32* row = rowOf(pixels, y);
        if (!std::all_of(row, row + pixels.w, [](Uint32 p) { return p >> 24 == 255; })) return false;
    }
    return true;
}

// Takes every second pixel of every second row, so a row 5 wide gives (5 + 1) / 2 = 3 flags.
// Texture::filled() counts on this layout.
std::vector<bool> filledIn(const SDL_Surface& pixels) {
    std::vector<bool> filled;
    for (int y = 0; y < pixels.h; y += 2)
        for (int x = 0; x < pixels.w; x += 2) filled.push_back(channel(rowOf(pixels, y)[x], 24) > 127);
    return filled;
}

// Blends each colour channel towards the pixel's lightness and leaves alpha alone. The share is in
// 256ths: grey 10 of 20 gives 128, so a channel of 200 at lightness 100 becomes (200 * 128 + 100 *
// 128) >> 8 = 150.
void makeGrey(SDL_Surface& pixels, int grey) {
    const Uint32 share = static_cast<Uint32>(grey * 256 / Texture::greys);
    const int red = pixels.format->Rshift;
    const int blue = pixels.format->Bshift;
    eachPixel(pixels, [=](Uint32 p, int, int) {
        // The weights add up to 256, so white is still 255 after the shift.
        const Uint32 light = (channel(p, red) * 77 + channel(p, 8) * 151 + channel(p, blue) * 28) >> 8;
        const auto mix = [&](int shift) {
            return (channel(p, shift) * (256 - share) + light * share) >> 8 << shift;
        };
        return (p & 0xff000000U) | mix(16) | mix(8) | mix(0);
    });
}

/** White, and as solid where it was sheer: only the edge stays soft. */
void fill(SDL_Surface& pixels) {
    constexpr Uint32 firmer = 3;
    eachPixel(pixels,
              [](Uint32 p, int, int) { return std::min<Uint32>(255, firmer * (p >> 24)) << 24 | 0xffffff; });
}

std::int64_t bytes(SDL_Texture* texture) {
    int width = 0;
    int height = 0;
    SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
    return std::int64_t{4} * width * height;
}

}  // namespace

// The highest index, at(silhouette, true), is 2 * 21 + 1 = 43, which makes 44 looks. The first is
// the whole picture in full colour.
Texture::Texture(RendererRef renderer, int width, int height, Read read)
    : renderer_(std::move(renderer)),
      width_(width),
      height_(height),
      read_(std::move(read)),
      looks_(at(silhouette, true) + 1) {}

std::shared_ptr<Texture> Texture::open(const RendererRef& renderer, const std::string& file) {
    const Size size = pngSize(file);
    if (size.width <= 0 || size.height <= 0) return nullptr;
    return std::make_shared<Texture>(renderer, size.width, size.height, [file] { return readPng(file); });
}

Texture::~Texture() {
    release();
}

void Texture::release() {
    for (Look& look : looks_) release(look);
}

/** The floor is looked at for long, and however many rooms the player visits, he comes back to it. */
std::int64_t Texture::Look::worth() const {
    // A floor last drawn in frame 10000 after 5000 frames in sight is worth 13600 and outlasts a
    // picture seen once in frame 13000, worth 13001.
    return drawn + std::min(seen, longestSeen);
}

void Texture::release(Look& look) {
    // A texture from another life of the renderer is neither destroyed nor subtracted, just
    // forgotten. Drawn and seen stay as they are, so the look keeps its worth.
    if (look.texture && look.life == renderer_->life) {
        renderer_->pictures -= bytes(look.texture);
        SDL_DestroyTexture(look.texture);
    }
    look.texture = nullptr;
}

void Texture::keep(Look& look, SDL_Texture* texture) {
    release(look);
    look.texture = texture;
    look.life = renderer_->life;
    if (texture) renderer_->pictures += bytes(texture);
}

bool Texture::show(int grey, bool small) {
    Look& one = looks_[at(grey, small)];
    // The exchange gives the former frame, so being shown several times in one frame counts once.
    if (std::exchange(one.drawn, renderer_->frame) < renderer_->frame) ++one.seen;
    if (broken_ || look(grey, small)) return true;
    // makeRoom() spares what is stamped with this frame. If the whole look is there, the answer is
    // true although shrink() may still have to make the small one.
    looks_[at(grey, false)].drawn = renderer_->frame;  // the small one is made of it
    return look(grey, false);
}

void Texture::shrink(int grey) {
    SDL_Texture* whole = look(grey, false);
    if (!whole || look(grey, true)) return;
    SDL_Texture* small = SDL_CreateTexture(renderer_->sdl, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET,
                                           std::max(1, width_ / 2), std::max(1, height_ / 2));
    SDL_SetRenderTarget(renderer_->sdl, small);
    // A new target has no defined content, so the pixels and their alpha must replace it, not
    // blend with it.
    SDL_SetTextureBlendMode(whole, SDL_BLENDMODE_NONE);
    SDL_RenderCopy(renderer_->sdl, whole, nullptr, nullptr);
    SDL_SetRenderTarget(renderer_->sdl, nullptr);
    keep(looks_[at(grey, true)], small);
}

Pixels Texture::read(int grey) const {
    Pixels pixels = read_();
    if (!pixels) return {};
    // Tinting comes before multiplying: fill() writes pure white at any alpha, and a soft edge
    // would shine too brightly if it weren't multiplied afterwards.
    if (grey == silhouette)
        fill(*pixels);
    else if (grey > 0)
        makeGrey(*pixels, grey);
    if (renderer_->multiplied) multiplyByAlpha(*pixels);
    return pixels;
}

Texture::Found Texture::find(int grey) const {
    Found found{.pixels = read(grey)};
    found.opaque = found.pixels && isOpaque(*found.pixels);
    if (found.pixels) found.filled = filledIn(*found.pixels);
    return found;
}

bool Texture::prepare() {
    if (ready()) return true;
    if (!prepared_.valid()) prepared_ = std::async(std::launch::async, [this] { return find(0); });
    // A wait of zero seconds just asks, so the frame doesn't stall. Later, get() leaves the future
    // empty and valid() false.
    if (prepared_.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return false;
    upload(0, prepared_.get());
    return true;
}

void Texture::upload(int grey, const Found& found) {
    ++renderer_->uploads;
    SDL_Texture* texture =
        found.pixels ? SDL_CreateTextureFromSurface(renderer_->sdl, found.pixels.get()) : nullptr;
    keep(looks_[at(grey, false)], texture);
    // Without a texture the file counts as broken, unless the renderer was lost: then the file
    // isn't to blame and may be read again.
    broken_ = !texture && !renderer_->lost();
    // fill() raises an alpha of 85 to 255, so a silhouette can be opaque where the picture isn't.
    if (grey != silhouette) opaque_ = found.opaque;
    filled_ = found.filled;
}

bool Texture::filled(double x, double y) {
    if (filled_.empty() && !broken_) fetch({{this, 0}});
    // For 5 by 4 pixels, x 0.5 and y 0.6 give column 2 / 2 = 1 and row 2 / 2 = 1; with 3 flags a
    // row that is place 4. Both x and y must stay below 1.
    const int place =
        static_cast<int>(y * height_) / 2 * ((width_ + 1) / 2) + static_cast<int>(x * width_) / 2;
    return !filled_.empty() && filled_[static_cast<std::size_t>(place)];
}

void Texture::fetch(const std::vector<Wish>& wishes) {
    std::vector<Found> found(wishes.size());
    std::atomic<std::size_t> next = 0;
    const auto work = [&] {
        // Each thread draws the next index from the shared counter and writes to that slot of a
        // vector that no longer grows, so no lock is needed.
        for (std::size_t i = next++; i < wishes.size(); i = next++) {
            auto& [texture, grey] = wishes[i];
            // What prepare() has begun is collected here, not read a second time.
            const bool prepared = grey == 0 && texture->prepared_.valid();
            found[i] = prepared ? texture->prepared_.get() : texture->find(grey);
        }
    };
    {
        // The number of cores may be unknown and 0. The caller works too, so 8 cores and 3 wishes
        // start 2 helpers.
        const std::size_t cores = std::max(1U, std::thread::hardware_concurrency());
        std::vector<std::future<void>> helpers;  // each is waited for when it goes
        for (std::size_t i = 1; i < std::min(cores, wishes.size()); ++i)
            helpers.push_back(std::async(std::launch::async, work));
        work();
    }
    // The helpers are done by now, and SDL's renderer is used from the calling thread alone.
    for (std::size_t i = 0; i < wishes.size(); ++i) wishes[i].texture->upload(wishes[i].grey, found[i]);
}

Sheets::Sheets(RendererRef renderer, std::string folder)
    : renderer_(std::move(renderer)), folder_(std::move(folder)) {
    std::ifstream in(folder_ + "/assets.json");
    // Parsing without exceptions turns a missing or malformed file into a discarded value, which
    // is no object and so ends in the message below.
    const auto list = nlohmann::json::parse(in, nullptr, false);
    if (!list.is_object() || !list.contains("pictures")) {
        if (!folder_.empty()) std::cerr << "No list of pictures in " << folder_ << '\n';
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
    // A sheet without a texture is stored too, so a missing picture is reported once, until tidy()
    // forgets the sheet.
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
    const Size size = pngSize(file);
    if (size.width != std::lround(width) || size.height != std::lround(height)) {
        std::cerr << "Not a picture of " << width << " by " << height << ": " << file << '\n';
        return sheet;
    }
    // Kept, since the next download may replace the file while this one is still shown.
    if (const std::shared_ptr<SDL_Surface> pixels = readPng(file))
        sheet->texture = std::make_shared<Texture>(renderer_, size.width, size.height,
                                                   [pixels] { return copied(*pixels); });
    return sheet;
}

void Sheets::expect(const std::shared_ptr<Texture>& texture) {
    if (texture && !std::exchange(texture->expected, true)) expected_.push_back(texture);
}

void Sheets::prepare(const SheetRef& sheet) {
    if (!sheet || !sheet->texture) return;
    std::erase_if(expected_, [&](const auto& other) { return other.lock() == sheet->texture; });
    expected_.push_front(sheet->texture);
    Texture::Look& look = sheet->texture->looks_.front();
    // A picture that isn't there yet counts as drawn 300 frames ago or later: in frame 1000, if
    // never seen, it is worth 700 and may push out what is worth less.
    look.drawn = look.texture ? renderer_->frame : std::max(look.drawn, renderer_->frame - lately);
}

void Sheets::readAhead(std::int64_t most) {
    for (; !expected_.empty(); expected_.pop_front()) {
        const auto next = expected_.front().lock();
        if (!next) continue;
        if (!next->ready() && !next->prepared_.valid()) {
            // A picture of 1000 by 500 pixels needs 2,000,000 bytes below the limit. One that was
            // never drawn is worth 0 and pushes nothing out.
            const std::int64_t free = most - std::int64_t{4} * next->width() * next->height();
            makeRoom(free, next->looks_.front().worth());
            // What still doesn't fit leaves the queue, and is read when it is drawn.
            if (renderer_->pictures > free) return expected_.pop_front();
        }
        // While it is being read it stays in front, and the next call asks again.
        if (!next->prepare()) return;
    }
}

void Sheets::tidy() {
    // Sheets go first: a texture that only they held expires with them and then leaves the queue
    // as well.
    std::erase_if(sheets_, [](const auto& entry) { return entry.second.use_count() == 1; });
    std::erase_if(expected_, [](const auto& texture) { return texture.expired(); });
}

void Sheets::makeRoom(std::int64_t most, std::int64_t worth) {
    if (renderer_->pictures <= most) return;
    std::vector<std::pair<Texture::Look*, Texture*>> idle;
    for (const auto& [path, sheet] : sheets_)
        if (sheet->texture)
            for (Texture::Look& look : sheet->texture->looks_)
                if (look.texture && look.drawn < renderer_->frame && look.worth() < worth)
                    idle.emplace_back(&look, sheet->texture.get());
    // The pointers stay good, since releasing a look changes neither looks_ nor sheets_. The loop
    // stops as soon as enough is free.
    std::ranges::sort(idle, {}, [](const auto& one) { return one.first->worth(); });
    for (const auto& [look, texture] : idle) {
        if (renderer_->pictures <= most) return;
        texture->release(*look);
    }
}

}  // namespace stage
