/*
 * Turns the batches gathered in a drawing into calls of SDL, one layer after another. A frame goes
 * through `draw()`: it readies the pictures, lets the screen reuse a copy of the batches at the
 * back that haven't changed, draws the others, and keeps the drawing to compare the next frame
 * with. A renderer that isn't `multiplied` can't draw a layer or blend Blend::screen directly, so
 * those pixels are read back, worked out here and put on by way of `copy_`. Whatever reads pixels
 * moves the render target, and must put it back before the drawing goes on.
 */
#include "stage/canvas.h"

#include <SDL_image.h>

#include <algorithm>
#include <cstring>
#include <functional>
#include <span>
#include <utility>

#include "stage/pixels.h"

namespace stage {

namespace {

constexpr int patience = 16;            // frames
constexpr std::size_t worthACopy = 40;  // batches

// Compares bytes, so a 0 and a -0 count as different; that only costs a redraw.
template <class T>
bool same(const std::vector<T>& a, int from, const std::vector<T>& b, int there, int count) {
    return std::memcmp(a.data() + from, b.data() + there, static_cast<std::size_t>(count) * sizeof(T)) == 0;
}

/** Each brightens the other. */
void brighten(SDL_Surface& below, const SDL_Surface& light) {
    eachPixel(below, [&](Uint32 p, int x, int y) {
        const auto* row =
            reinterpret_cast<const Uint32*>(static_cast<const Uint8*>(light.pixels) + y * light.pitch);
        // Multiplies what both leave dark: 128 and 128 give 255 - 127 * 127 / 255 = 192. Black
        // light changes nothing, and the alpha stays that of `below`.
        const auto by = [&](int shift) {
            return (255 - (255 - channel(p, shift)) * (255 - channel(row[x], shift)) / 255) << shift;
        };
        return (p & 0xff000000U) | by(16) | by(8) | by(0);
    });
}

}  // namespace

void Drawing::cover(const SDL_Rect& pixels) {
    const int right = pixels.x + pixels.w;
    const int bottom = pixels.y + pixels.h;
    for (Batch& batch : batches) {
        SDL_Rect& clip = batch.clip;
        // A clip can only shrink to another rectangle, so the cover must span its whole width.
        if (pixels.x > clip.x || right < clip.x + clip.w) continue;
        // Taken before the top moves, since the height is counted from it. A clip from 10 to 100
        // under a cover from 0 to 40 becomes y = 40, h = 60; a cover in the middle alone changes
        // nothing.
        const int end = clip.y + clip.h;
        if (pixels.y <= clip.y) clip.y = std::clamp(bottom, clip.y, end);
        clip.h = (bottom >= end ? std::clamp(pixels.y, clip.y, end) : end) - clip.y;
    }
    // Only the batches go. Their vertices and indices stay, so the offsets of the others remain
    // right.
    std::erase_if(batches, [&](const Batch& batch) {
        const Bounds& seen = batch.seen;
        const bool behind =
            seen.xMin >= pixels.x && seen.yMin >= pixels.y && seen.xMax <= right && seen.yMax <= bottom;
        return behind || batch.hidden();
    });
}

// Indices count from the batch's first vertex, so the corners must follow without a gap. A batch
// erased by `cover` leaves its vertices behind, and that gap shows here.
bool Drawing::goesOn(const Batch& next, int vertex) const {
    if (batches.empty()) return false;
    const Batch& last = batches.back();
    return last.joins(next) && last.vertex + last.vertices == vertex;
}

// Stops at the first batch that differs or is drawn onto another layer. The counts are compared
// before the contents, which keeps the comparison within both drawings.
std::size_t Drawing::sameAs(const Drawing& other) const {
    const auto differs = [&](const Batch& a, const Batch& b) {
        return a.layer != 0 || !a.joins(b) || a.vertices != b.vertices || a.indices != b.indices ||
               !same(vertices, a.vertex, other.vertices, b.vertex, a.vertices) ||
               !same(indices, a.index, other.indices, b.index, a.indices);
    };
    return static_cast<std::size_t>(std::ranges::mismatch(batches, other.batches, std::not_fn(differs)).in1 -
                                    batches.begin());
}

Canvas::Canvas(RendererRef renderer)
    : renderer_(std::move(renderer)), life_(renderer_->life), layers_{nullptr} {
    SDL_GetRendererOutputSize(renderer_->sdl, &width_, &height_);
}

// `fineness_` must stay declared before the sizes, which are worked out from it: at fineness 2, a
// width of 100 becomes 200 pixels.
Canvas::Canvas(RendererRef renderer, int width, int height)
    : renderer_(std::move(renderer)),
      life_(renderer_->life),
      fineness_(renderer_->multiplied ? 1 : 2),
      width_(width * fineness_),
      height_(height * fineness_) {
    layer(0);
}

Canvas::~Canvas() {
    if (life_ != renderer_->life) return;  // all went with it
    for (SDL_Texture* layer : layers_)
        if (layer) SDL_DestroyTexture(layer);
    if (copy_) SDL_DestroyTexture(copy_);
    if (still_) SDL_DestroyTexture(still_);
}

bool Canvas::fits() const {
    SDL_Rect now{};
    SDL_GetRendererOutputSize(renderer_->sdl, &now.w, &now.h);
    return now.w == width_ && now.h == height_ && life_ == renderer_->life;
}

// Layers are made up to the number asked for, and kept as long as the canvas. A new one has no
// defined content until a batch clears it.
SDL_Texture* Canvas::layer(int number) {
    while (static_cast<int>(layers_.size()) <= number)
        layers_.push_back(SDL_CreateTexture(renderer_->sdl, SDL_PIXELFORMAT_ARGB8888,
                                            SDL_TEXTUREACCESS_TARGET, width_, height_));
    return layers_[static_cast<std::size_t>(number)];
}

// Gathers all that is lacking first, so that one call fetches it, each picture and grey once.
// Shrinking comes after, and a batch marked small must have a texture.
void Canvas::fetchPictures() const {
    std::vector<Texture::Wish> wishes;
    for (const Batch& batch : drawing_.batches) {
        if (!batch.texture || batch.texture->show(batch.grey, batch.small)) continue;
        const bool known = std::any_of(wishes.begin(), wishes.end(), [&](const Texture::Wish& wish) {
            return wish.texture == batch.texture && wish.grey == batch.grey;
        });
        if (!known) wishes.push_back({batch.texture, batch.grey});
    }
    if (!wishes.empty()) Texture::fetch(wishes);
    for (const Batch& batch : drawing_.batches)
        if (batch.small) batch.texture->shrink(batch.grey);
}

/** Only for the screen: a picture that is saved is drawn once anyway. */
void Canvas::keepStill() {
    // Batches are compared by the address of their texture, which doesn't tell when its pixels
    // have changed. After an upload nothing counts as the same.
    if (uploads_ != renderer_->uploads) before_.clear();
    uploads_ = renderer_->uploads;
    const std::size_t same = drawing_.sameAs(before_);
    least_ = std::min(least_, same);
    // The copy holds a batch that has changed, so it is given up at once, not only at the end of
    // the wait.
    if (same < kept_) kept_ = 0;
    if (renderer_->frame % patience != 0) return;
    // The smallest count of the whole wait is what stood still throughout: 120, 90 and 120 give
    // 90. It includes this frame, so it never exceeds the batches there are.
    const std::size_t now = std::exchange(least_, same);
    if (now < worthACopy || now == kept_) return;
    if (!still_) {
        still_ = SDL_CreateTexture(renderer_->sdl, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width_,
                                   height_);
        if (!still_) return;
        SDL_SetTextureBlendMode(still_, SDL_BLENDMODE_NONE);
        SDL_SetTextureScaleMode(still_, SDL_ScaleModeNearest);
    }
    // `draw` goes to layer 0, so the copy poses as it for a moment. Both swaps belong together:
    // returning in between would leave the screen's place taken.
    std::swap(layers_[0], still_);
    SDL_SetRenderTarget(renderer_->sdl, layer(0));
    SDL_SetRenderDrawColor(renderer_->sdl, 0, 0, 0, 255);
    SDL_RenderClear(renderer_->sdl);
    draw(0, now);
    std::swap(layers_[0], still_);
    kept_ = now;
}

void Canvas::draw() {
    ++renderer_->frame;
    // Must come before `keepStill`, which may already draw with these pictures.
    fetchPictures();
    if (!layer(0)) keepStill();
    SDL_SetRenderTarget(renderer_->sdl, layer(0));
    SDL_SetRenderDrawColor(renderer_->sdl, 0, 0, 0, layer(0) ? 0 : 255);
    SDL_RenderClear(renderer_->sdl);
    if (kept_ > 0) SDL_RenderCopy(renderer_->sdl, still_, nullptr, nullptr);
    // `keepStill` has made sure that `kept_` is no more than the batches of this frame.
    draw(kept_, drawing_.batches.size());
    SDL_SetRenderTarget(renderer_->sdl, nullptr);
    // Swapping hands the older frame's vectors back to be filled again, without copying.
    std::swap(before_, drawing_);
    drawing_.clear();
}

void Canvas::draw(std::size_t from, std::size_t to) {
    int target = 0;
    SDL_Rect clip = all();
    for (const Batch& batch : std::span(drawing_.batches).subspan(from, to - from)) {
        if (batch.layer != target) {
            SDL_SetRenderTarget(renderer_->sdl, layer(batch.layer));
            target = batch.layer;
            // The clip doesn't carry over to another target, so the remembered one is void.
            clip = {};
        }
        if (!SDL_RectEquals(&clip, &batch.clip)) SDL_RenderSetClipRect(renderer_->sdl, &batch.clip);
        clip = batch.clip;
        if (batch.blend == Blend::screen && !renderer_->multiplied)
            blendScreen(batch);
        else
            draw(batch);
    }
    SDL_SetRenderTarget(renderer_->sdl, layer(0));
    SDL_RenderSetClipRect(renderer_->sdl, nullptr);
}

void Canvas::draw(const Batch& batch) {
    if (batch.clear) {
        SDL_SetRenderDrawBlendMode(renderer_->sdl, SDL_BLENDMODE_NONE);
        SDL_SetRenderDrawColor(renderer_->sdl, 0, 0, 0, 0);
        SDL_RenderFillRect(renderer_->sdl, &batch.clip);
        return;
    }
    SDL_Texture* texture = picture(batch);
    const SDL_BlendMode mode = batch.solid ? SDL_BLENDMODE_NONE : renderer_->blendMode(batch.blend);
    // Without a texture, only a batch that never asked for one is plain colour. Otherwise its
    // triangles would show up untextured.
    if (texture)
        SDL_SetTextureBlendMode(texture, mode);
    else if (batch.texture || batch.source)
        return;  // broken
    else
        SDL_SetRenderDrawBlendMode(renderer_->sdl, mode);
    SDL_RenderGeometry(renderer_->sdl, texture, drawing_.vertices.data() + batch.vertex, batch.vertices,
                       drawing_.indices.data() + batch.index, batch.indices);
}

SDL_Texture* Canvas::picture(const Batch& batch) {
    if (batch.texture) return batch.texture->look(batch.grey, batch.small);
    if (batch.source == 0) return nullptr;
    if (renderer_->multiplied) return layer(batch.source);
    // What was blended onto a transparent layer is already multiplied by its alpha: half
    // transparent white lies there as 128, and would be darkened a second time. Dividing makes it
    // 255 again.
    const Pixels pixels = read(batch.source, batch.clip);
    // Reading has made the source the target. This comes before the check, so that `draw` finds
    // its target and clip again even when reading failed.
    SDL_SetRenderTarget(renderer_->sdl, layer(batch.layer));
    SDL_RenderSetClipRect(renderer_->sdl, &batch.clip);
    if (!pixels) return nullptr;
    divideByAlpha(*pixels);
    SDL_UpdateTexture(copy_, &batch.clip, pixels->pixels, pixels->pitch);
    return copy_;
}

/** Draws the light alone on a layer of its own and lays it over what is there, pixel by pixel. */
void Canvas::blendScreen(const Batch& batch) {
    if (batch.clip.w <= 0 || batch.clip.h <= 0) return;
    Batch alone = batch;
    alone.layer = batch.layer + 2;  // the next one may be its source
    alone.blend = Blend::add;
    SDL_SetRenderTarget(renderer_->sdl, layer(alone.layer));
    SDL_RenderSetClipRect(renderer_->sdl, &batch.clip);
    // The layer may still hold the light of an earlier batch.
    draw({.clip = batch.clip, .clear = true});
    draw(alone);
    const Pixels light = read(alone.layer, batch.clip);
    // Read last, so that the batch's own layer is the target again, as the loop in `draw` expects.
    const Pixels below = read(batch.layer, batch.clip);
    SDL_RenderSetClipRect(renderer_->sdl, &batch.clip);
    if (!light || !below) return;
    brighten(*below, *light);
    SDL_UpdateTexture(copy_, &batch.clip, below->pixels, below->pitch);
    // `copy_` also serves `picture`, and keeps the blend mode of its last use. Here its pixels are
    // finished and must replace what is there.
    SDL_SetTextureBlendMode(copy_, SDL_BLENDMODE_NONE);
    SDL_SetTextureColorMod(copy_, 255, 255, 255);
    SDL_SetTextureAlphaMod(copy_, 255);
    SDL_RenderCopy(renderer_->sdl, copy_, &batch.clip, &batch.clip);
}

/** Leaves that layer as the one drawn onto. */
Pixels Canvas::read(int from, const SDL_Rect& area) {
    if (!copy_)
        copy_ = SDL_CreateTexture(renderer_->sdl, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width_,
                                  height_);
    SDL_SetRenderTarget(renderer_->sdl, layer(from));
    Pixels pixels(SDL_CreateRGBSurfaceWithFormat(0, area.w, area.h, 32, SDL_PIXELFORMAT_ARGB8888));
    // Answers nothing when there is no surface or SDL can't read; callers must check.
    if (!pixels || SDL_RenderReadPixels(renderer_->sdl, &area, SDL_PIXELFORMAT_ARGB8888, pixels->pixels,
                                        pixels->pitch) != 0)
        return {};
    return pixels;
}

bool Canvas::savePng(const std::string& file, bool seeThrough) {
    Pixels pixels = read(0, all());
    SDL_SetRenderTarget(renderer_->sdl, nullptr);
    if (!pixels) return false;
    // Halved while colours are still weighted by alpha, so that empty pixels don't darken the
    // edges.
    if (fineness_ > 1) pixels = halved(*pixels);
    // PNG wants colours that aren't multiplied by alpha. For an opaque picture they stay as they
    // are, which equals laying it over black.
    if (seeThrough)
        divideByAlpha(*pixels);
    else
        eachPixel(*pixels, [](Uint32 p, int, int) { return p | 0xff000000U; });
    return IMG_SavePNG(pixels.get(), file.c_str()) == 0;
}

}  // namespace stage
