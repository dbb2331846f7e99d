// What draws: the graphics chip behind a window, or, without a window, SDL in plain memory.
#pragma once

#include <SDL.h>

#include <atomic>
#include <cstdint>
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
    /** To be called before anything is drawn. A phone may lose its graphics chip's memory while the game is
        away, and SDL then draws nothing any more: it starts anew here, without all that was made before.
        False while the phone doesn't let it: the next frame tries again. */
    bool revive();
    /** Whatever can't be made meanwhile isn't broken. */
    bool lost() const { return lost_; }

    SDL_Window* window = nullptr;
    Pixels memory;
    SDL_Renderer* sdl = nullptr;
    /** Colours are stored multiplied by their alpha: that keeps edges clean, and light can be added. The
        renderer in memory can't blend such colours; there they are plain. */
    bool multiplied = false;
    int life = 1;               // what SDL made in an earlier one is gone
    std::int64_t frame = 0;     // counts what was drawn
    std::int64_t pictures = 0;  // bytes that pictures take there
    std::int64_t uploads = 0;   // counts the pictures that were given to it

  private:
    SDL_Renderer* make() const;

    std::atomic<bool> lost_ = false;  // told by whichever thread hears of it
};
/** Shared with every picture, since none may outlive it. */
using RendererRef = std::shared_ptr<Renderer>;

}  // namespace stage
