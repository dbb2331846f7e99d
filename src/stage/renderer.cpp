/*
 * Sets up SDL's renderer, for a window if there can be one, else for a surface in memory. It then
 * tries whether the renderer takes blend modes for colours multiplied by alpha, and blendMode()
 * chooses by the answer. An event watch notes when the graphics device loses its contents, and
 * revive() makes the renderer anew when it is next called.
 */
#include "stage/renderer.h"

#include <SDL_image.h>

#include <algorithm>
#include <iostream>

namespace stage {

namespace {

constexpr double desktopShare = 0.9;  // of the desktop's height that a window may take

/** A phone's bars make room for the game; a desktop gives it a window. */
Uint32 shape() {
    const std::string system = SDL_GetPlatform();
    return system == "Android" || system == "iOS" ? SDL_WINDOW_FULLSCREEN_DESKTOP : SDL_WINDOW_RESIZABLE;
}

SDL_BlendMode compose(SDL_BlendFactor light, SDL_BlendFactor behind, SDL_BlendFactor alpha,
                      SDL_BlendFactor alphaBehind) {
    return SDL_ComposeCustomBlendMode(light, behind, SDL_BLENDOPERATION_ADD, alpha, alphaBehind,
                                      SDL_BLENDOPERATION_ADD);
}

// The colour already holds its alpha, so it is added whole to what is left of the one behind.
const SDL_BlendMode multipliedNormal = compose(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                               SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA);
const SDL_BlendMode multipliedAdd =
    compose(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE);
// Light 0.5 over 0.5 gives 0.5 + 0.5 * (1 - 0.5) = 0.75, so it can't exceed 1. The alpha behind
// stays as it is.
const SDL_BlendMode multipliedScreen = compose(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_COLOR,
                                               SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE);

bool blendsFreely(SDL_Renderer* renderer) {
    SDL_Texture* probe =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, 1, 1);
    // A renderer that can't do it refuses the mode, which is all that is asked here.
    const bool free = probe && SDL_SetTextureBlendMode(probe, multipliedScreen) == 0;
    SDL_DestroyTexture(probe);
    return free;
}

// SDL may call this from another thread, so it just sets an atomic flag and leaves the work to
// revive().
int noticeReset(void* lost, SDL_Event* event) {
    if (event->type == SDL_RENDER_DEVICE_RESET || event->type == SDL_RENDER_TARGETS_RESET)
        *static_cast<std::atomic<bool>*>(lost) = true;
    return 0;
}

}  // namespace

Renderer::Renderer(const std::string& title, int width, int height, bool inWindow) {
    IMG_Init(IMG_INIT_PNG);  // now, since pictures are read side by side later
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    if (inWindow && SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
        SDL_Rect desktop{0, 0, width, height};
        SDL_GetDisplayUsableBounds(0, &desktop);
        // A game 1200 high on a desktop of 1000 gets 0.9 * 1000 / 1200 = 0.75 of its size, in both
        // directions.
        const double fit = std::min(1.0, desktopShare * desktop.h / height);
        window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                  static_cast<int>(width * fit), static_cast<int>(height * fit),
                                  SDL_WINDOW_ALLOW_HIGHDPI | shape());
        if (window) sdl = make();
    }
    if (inWindow && !sdl) std::cerr << "No window: " << SDL_GetError() << '\n';
    if (!sdl) {
        // This must come before make(), which chooses the renderer in memory by it.
        memory.reset(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888));
        sdl = make();
    }
    multiplied = blendsFreely(sdl);
    SDL_AddEventWatch(noticeReset, &lost_);
}

Renderer::~Renderer() {
    // First of all, as the watch holds the address of lost_.
    SDL_DelEventWatch(noticeReset, &lost_);
    SDL_DestroyRenderer(sdl);
    if (!window) return;
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

SDL_Renderer* Renderer::make() const {
    return memory ? SDL_CreateSoftwareRenderer(memory.get())
                  : SDL_CreateRenderer(window, -1, SDL_RENDERER_PRESENTVSYNC);
}

bool Renderer::revive() {
    // Reads and clears the flag in one step, so a reset that comes during the work below is kept
    // for the next call.
    if (!lost_.exchange(false)) return true;
    SDL_DestroyRenderer(sdl);  // with all its textures
    sdl = make();
    pictures = 0;
    ++life;
    // Without a renderer the next call tries again.
    if (!sdl) lost_ = true;
    return sdl;
}

SDL_BlendMode Renderer::blendMode(Blend blend) const {
    // Here SDL multiplies by alpha itself, and screen is drawn as add: 0.5 over 0.5 gives 1, not
    // 0.75.
    if (!multiplied) return blend == Blend::normal ? SDL_BLENDMODE_BLEND : SDL_BLENDMODE_ADD;
    return blend == Blend::normal ? multipliedNormal : blend == Blend::add ? multipliedAdd : multipliedScreen;
}

}  // namespace stage
