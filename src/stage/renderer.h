// What draws: the graphics chip behind a window, or, without a window, SDL in plain memory.
#pragma once

#include <SDL.h>

#include <memory>
#include <string>

#include "stage/object.h"
#include "stage/pixels.h"

namespace stage {

struct Renderer {
    Renderer(const std::string& title, int width, int height, bool inWindow);
    ~Renderer();
    Renderer(const Renderer&) = delete;
    Renderer& operator=(const Renderer&) = delete;

    SDL_BlendMode blendMode(Blend blend) const;

    SDL_Window* window = nullptr;
    Pixels memory;
    SDL_Renderer* sdl = nullptr;
    /** Colours are stored multiplied by their alpha: that keeps edges clean, and light can be added. The
        renderer in memory can't blend such colours; there they are plain. */
    bool multiplied = false;
};
/** Shared with every picture, since none may outlive it. */
using RendererRef = std::shared_ptr<Renderer>;

}  // namespace stage
