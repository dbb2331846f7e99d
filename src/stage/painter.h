// Turns objects into triangles. Every object draws itself by the calls below, within its own units; the
// painter knows where those lie on the screen, how transparent they are and what cuts them.
#pragma once

#include <array>
#include <span>
#include <vector>

#include "stage/canvas.h"
#include "stage/object.h"

namespace stage {

class Painter {
  public:
    /** `place` leads from the units of what is painted to the canvas's pixels. */
    Painter(const Renderer& renderer, Canvas& canvas, const Transform& place);

    /** Nothing is seen outside this area from now on. */
    void within(const Bounds& area);
    /** With its own place, scale and alpha, unless it is hidden. */
    void object(const Object& object);
    /** As if it stood alone on the stage. */
    void alone(const Object& object);
    void finish() { canvas_.draw(); }

    void frame(const Sheet& sheet, int number, const Bounds& area);
    /** `part` is told from 0 to 1. */
    void picture(Texture& texture, const Bounds& part, const Bounds& area);
    /** An outline without dents, in the tint's colour. */
    void shape(const std::vector<Point>& outline);
    /** The same, filled with a picture that repeats; `tile` leads from one tile to the object's units. */
    void pattern(const std::vector<Point>& outline, const Sheet& sheet, const Transform& tile);
    /** The group's children as one picture. */
    void flat(const Group& group);
    void clip(const Clip& clip);
    void tint(Colour colour) { now_.tint = colour; }

  private:
    /** How things are drawn at the moment. */
    struct State {
        Transform place;
        double alpha = 1;
        Colour tint;
        int grey = 0;
        bool silhouette = false;
        Blend blend = Blend::normal;
        SDL_Rect clip{};
        int layer = 0;
    };
    struct Corner {
        Point place;
        Point part;
    };
    using Triangle = std::array<int, 3>;  // numbers of its corners, counted from the batch's first one

    void enter(const Object& object);
    /** Before something opaque is drawn there. */
    void cover(const Bounds& area);
    void polygon(std::span<const Corner> corners, const Batch& how);
    void fill(Batch& batch, int first, int count);
    void triangle(Batch& batch, const Triangle& corners);
    void pieces(Batch& batch, const Triangle& corners, double longest);
    Batch batch(Texture* texture) const;
    bool isSmall(const Texture& texture, const Bounds& part, double area) const;
    SDL_Color colour() const;

    const bool multiplied_;
    Canvas& canvas_;
    Drawing& drawing_;
    State now_;
};

}  // namespace stage
