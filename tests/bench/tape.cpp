// These functions take the place of SDL's own, and pass on what they are told.
#include "tape.h"

#include <SDL.h>
#include <dlfcn.h>

#include <optional>

namespace {

// The functions below carry SDL's names, so calls to SDL arrive here; own() finds the library's
// function, and the call goes on to it. While a Recording lives, this points to its tape, and a
// copy of each such call is put there in order. Played calls go straight to the library's
// functions, so playing a tape writes nothing. Renderers and textures are kept as bare pointers
// and must still exist when the tape is played.
Tape* running = nullptr;

// The function is a template argument, so each has a static pointer of its own and is looked up
// once. RTLD_NEXT skips the definition here, which would otherwise call itself. The name must fit
// the argument: the type comes from one, the address from the other.
template <auto function>
auto* own(const char* name) {
    static auto* const found = reinterpret_cast<decltype(function)>(dlsym(RTLD_NEXT, name));
    return found;
}

template <class Call>
auto pass(Call call) {
    if (running) running->calls.push_back(call);
    return call();
}

// The caller's rectangle may be gone when the tape is played, so its value is kept. Null has a
// meaning of its own for SDL, such as the whole target, and must come out as null again.
std::optional<SDL_Rect> kept(const SDL_Rect* area) {
    return area ? std::optional(*area) : std::nullopt;
}

}  // namespace

Recording::Recording(Tape& tape) {
    // The tape must outlive the recording. Recordings mustn't overlap: a second one takes the
    // place of the first, and the end of either stops the writing.
    running = &tape;
}

Recording::~Recording() {
    running = nullptr;
}

extern "C" {

int SDL_SetRenderTarget(SDL_Renderer* renderer, SDL_Texture* texture) {
    return pass([=] { return own<SDL_SetRenderTarget>("SDL_SetRenderTarget")(renderer, texture); });
}

int SDL_SetRenderDrawColor(SDL_Renderer* renderer, Uint8 r, Uint8 g, Uint8 b, Uint8 a) {
    return pass([=] { return own<SDL_SetRenderDrawColor>("SDL_SetRenderDrawColor")(renderer, r, g, b, a); });
}

int SDL_SetRenderDrawBlendMode(SDL_Renderer* renderer, SDL_BlendMode mode) {
    return pass(
        [=] { return own<SDL_SetRenderDrawBlendMode>("SDL_SetRenderDrawBlendMode")(renderer, mode); });
}

int SDL_SetTextureBlendMode(SDL_Texture* texture, SDL_BlendMode mode) {
    return pass([=] { return own<SDL_SetTextureBlendMode>("SDL_SetTextureBlendMode")(texture, mode); });
}

int SDL_RenderClear(SDL_Renderer* renderer) {
    return pass([=] { return own<SDL_RenderClear>("SDL_RenderClear")(renderer); });
}

int SDL_RenderSetClipRect(SDL_Renderer* renderer, const SDL_Rect* area) {
    return pass([=, area = kept(area)] {
        return own<SDL_RenderSetClipRect>("SDL_RenderSetClipRect")(renderer, area ? &*area : nullptr);
    });
}

int SDL_RenderFillRect(SDL_Renderer* renderer, const SDL_Rect* area) {
    return pass([=, area = kept(area)] {
        return own<SDL_RenderFillRect>("SDL_RenderFillRect")(renderer, area ? &*area : nullptr);
    });
}

int SDL_RenderCopy(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Rect* from, const SDL_Rect* to) {
    return pass([=, from = kept(from), to = kept(to)] {
        return own<SDL_RenderCopy>("SDL_RenderCopy")(renderer, texture, from ? &*from : nullptr,
                                                     to ? &*to : nullptr);
    });
}

/** Waits until all is drawn: else the next frame would pay for this one. */
void SDL_RenderPresent(SDL_Renderer* renderer) {
    pass([=] {
        constexpr SDL_Rect corner{0, 0, 1, 1};
        Uint32 pixel = 0;
        // Reading back a single pixel makes SDL carry out what it has queued. It comes before
        // presenting, after which the picture's content is no longer certain.
        SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_ARGB8888, &pixel, sizeof pixel);
        own<SDL_RenderPresent>("SDL_RenderPresent")(renderer);
    });
}

int SDL_RenderGeometry(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Vertex* vertices, int count,
                       const int* corners, int cornerCount) {
    // Doesn't use pass(), so the vertices are copied only while a tape runs.
    auto* const draw = own<SDL_RenderGeometry>("SDL_RenderGeometry");
    if (running) {
        // Six corners are two triangles, one quad: 12 corners count as 2 pictures, a lone triangle
        // as 0.
        running->pictures += cornerCount / 6;
        running->calls.push_back([=, places = std::vector(vertices, vertices + count),
                                  order = std::vector(corners, corners + cornerCount)] {
            draw(renderer, texture, places.data(), count, order.data(), cornerCount);
        });
    }
    return draw(renderer, texture, vertices, count, corners, cornerCount);
}
}
