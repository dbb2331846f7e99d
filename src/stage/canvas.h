// Puts triangles on the screen, or on a picture to be saved. Layers are sheets of transparency that lie
// before it, for what must be drawn as one picture first.
#pragma once

#include <string>
#include <vector>

#include "stage/renderer.h"
#include "stage/texture.h"

namespace stage {

/** Triangles that can be drawn at once: of one picture, blended one way, within one area. */
struct Batch {
    Texture* texture = nullptr;  // none: plain colour, or a layer
    int source = 0;              // that layer
    int grey = 0;
    bool small = false;  // shows the picture's small look
    Blend blend = Blend::normal;
    bool solid = false;  // takes the place of what is there
    SDL_Rect clip{};
    int layer = 0;       // what it is drawn onto; 0 is the canvas itself
    bool clear = false;  // makes its area transparent instead
    int vertex = 0;      // where its corners begin
    int vertices = 0;
    int index = 0;  // where its triangles begin: three corners each, counted from `vertex`
    int indices = 0;
    Bounds seen{-1e9, -1e9, 1e9, 1e9};  // nothing of it lies outside, nor outside `clip`

    bool hidden() const {
        return clip.w <= 0 || clip.h <= 0 || seen.xMax <= clip.x || seen.yMax <= clip.y ||
               seen.xMin >= clip.x + clip.w || seen.yMin >= clip.y + clip.h;
    }

    bool joins(const Batch& next) const {
        return texture == next.texture && grey == next.grey && small == next.small && blend == next.blend &&
               solid == next.solid && layer == next.layer && source == 0 && next.source == 0 && !clear &&
               SDL_RectEquals(&clip, &next.clip);
    }
};

struct Drawing {
    /** Something opaque comes over these pixels: what lies behind it needn't be drawn. */
    void cover(const SDL_Rect& pixels);
    /** It can be drawn with the last batch: nothing was between them, not even something hidden. */
    bool goesOn(const Batch& next, int vertex) const;
    /** How many of the first batches look the very same there. */
    std::size_t sameAs(const Drawing& other) const;

    std::vector<Batch> batches;
    std::vector<SDL_Vertex> vertices;
    std::vector<int> indices;

    void clear() { batches.clear(), vertices.clear(), indices.clear(); }
};

class Canvas {
  public:
    /** The whole screen, black. */
    explicit Canvas(RendererRef renderer);
    /** A transparent picture, to be saved. In memory it is drawn twice as fine, since turned things get
        rough edges there. */
    Canvas(RendererRef renderer, int width, int height);
    ~Canvas();
    Canvas(const Canvas&) = delete;
    Canvas& operator=(const Canvas&) = delete;

    /** False when the screen has another size by now, or lost what was drawn. */
    bool fits() const;
    int width() const { return width_; }
    int height() const { return height_; }
    /** Its pixels for one of the picture that is saved, along each side. */
    int fineness() const { return fineness_; }
    SDL_Rect all() const { return {0, 0, width_, height_}; }
    Drawing& drawing() { return drawing_; }
    /** Draws what the painter has gathered, on an empty canvas. */
    void draw();
    bool savePng(const std::string& file, bool seeThrough);

  private:
    void fetchPictures() const;
    void keepStill();
    void draw(std::size_t from, std::size_t to);
    void draw(const Batch& batch);
    void blendScreen(const Batch& batch);
    SDL_Texture* layer(int number);
    SDL_Texture* picture(const Batch& batch);
    Pixels read(int from, const SDL_Rect& area);

    RendererRef renderer_;
    int life_;
    int fineness_ = 1;
    int width_ = 0;
    int height_ = 0;
    Drawing drawing_;
    std::vector<SDL_Texture*> layers_;  // the first is the canvas; null is the screen
    SDL_Texture* copy_ = nullptr;       // for what the renderer in memory can't blend by itself

    // What stands still at the back of the screen is drawn once, and copied from then on.
    Drawing before_;  // the last frame
    std::int64_t uploads_ = 0;
    std::size_t least_ = 0;  // how many batches have stood still for a while
    std::size_t kept_ = 0;   // how many lie here:
    SDL_Texture* still_ = nullptr;
};

}  // namespace stage
