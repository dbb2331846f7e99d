// Pictures on their way from a file to the screen. A file is read when it is first drawn, and all
// pictures that a frame needs anew are read side by side, so that a new screen doesn't stall and what
// nobody looks at costs no memory.
#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <future>
#include <limits>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "stage/renderer.h"
#include "stage/sheet.h"

namespace stage {

class Texture {
  public:
    using Read = std::function<Pixels()>;

    /** A PNG file; null when it is none. Only its size is read as yet. */
    static std::shared_ptr<Texture> open(const RendererRef& renderer, const std::string& file);
    Texture(RendererRef renderer, int width, int height, Read read);
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int width() const { return width_; }
    int height() const { return height_; }
    bool broken() const { return broken_; }
    /** Nothing shows through; known once it was read. */
    bool opaque() const { return opaque_; }
    /** Whether anything is drawn at a place from 0 to 1. */
    bool filled(double x, double y);

    static constexpr int greys = 20;
    static constexpr int silhouette = greys + 1;
    /** Grey runs from 0 to `greys`, or is `silhouette`: white all over. The small look has half the size: a
        picture shown much smaller than its file would flicker as it moves. Null until it was fetched, or when
        the file is broken. */
    SDL_Texture* look(int grey, bool small) const {
        const Look& one = looks_[at(grey, small)];
        return one.life == renderer_->life ? one.texture : nullptr;
    }
    /** It is drawn in this frame. False when it has to be fetched for that. */
    bool show(int grey, bool small);
    /** Makes the small look of the whole one, unless it is there. */
    void shrink(int grey);

    struct Wish {
        Texture* texture;
        int grey;
    };
    /** Reads them all, on as many cores as there are. */
    static void fetch(const std::vector<Wish>& wishes);
    /** Reads the file beside the game and hands it to the graphics chip, so that nobody waits for it when it
        is first drawn. To be called until it answers true. */
    bool prepare();
    /** Gives its memory back. It is read again when it is next drawn. */
    void release();
    bool expected = false;  // something on the stage may show it

  private:
    friend class Sheets;

    struct Look {
        SDL_Texture* texture = nullptr;
        int life = 0;            // of the renderer
        std::int64_t drawn = 0;  // in which frame it was last
        std::int64_t seen = 0;   // in how many it was

        std::int64_t worth() const;
    };

    struct Found {
        Pixels pixels;
        bool opaque = false;
        std::vector<bool> filled;
    };

    static std::size_t at(int grey, bool small) { return static_cast<std::size_t>(2 * grey + small); }
    bool ready() const { return broken_ || look(0, false) || look(0, true); }
    Pixels read(int grey) const;
    Found find(int grey) const;
    void upload(int grey, const Found& found);
    void keep(Look& look, SDL_Texture* texture);
    void release(Look& look);

    RendererRef renderer_;
    int width_;
    int height_;
    Read read_;
    std::vector<Look> looks_;
    bool broken_ = false;
    bool opaque_ = false;
    std::vector<bool> filled_;     // every other pixel of every other row
    std::future<Found> prepared_;  // last, so that it ends before what it reads goes
};

/** All sheets of the game, by their paths. */
class Sheets {
  public:
    Sheets(RendererRef renderer, std::string folder);

    SheetRef find(std::string_view path);
    SheetRef download(const std::string& file, const Sheet& expected, double width, double height);
    /** Something that stands on the stage, though perhaps hidden, shows it. It is read when there is time. */
    void expect(const std::shared_ptr<Texture>& texture);
    /** The same, before all others. */
    void prepare(const SheetRef& sheet);
    /** One picture after the other, at most one a frame, while they take no more than these bytes. What
        was drawn lately makes no room for them. */
    void readAhead(std::int64_t most);
    /** Forgets the sheets that nobody holds. */
    void tidy();
    /** Lets go of what is out of sight while pictures take more than these bytes, the least worth first. */
    void makeRoom(std::int64_t most, std::int64_t worth = std::numeric_limits<std::int64_t>::max());

  private:
    struct Entry {
        Sheet sheet;
        double scale;  // pixels a unit
    };
    SheetRef open(const std::string& path) const;

    RendererRef renderer_;
    std::string folder_;
    std::unordered_map<std::string, Entry> known_;  // what the drawings made
    std::unordered_map<std::string, SheetRef> sheets_;
    std::deque<std::weak_ptr<Texture>> expected_;
};

}  // namespace stage
