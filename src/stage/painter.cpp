/*
 * Turns objects into vertices, indices and batches in the canvas's drawing, which finish() has
 * drawn. object() works out place and alpha from those of the parent, sets the look and calls the
 * object's draw(), which can call back into frame(), shape(), flat() and the like. Pictures,
 * shapes and the tiles of a pattern all end in polygon(), which drops what lies outside the clip
 * and adds the rest to the last batch or a new one. now_ carries the state down the tree, so
 * whoever changes it for a child must put it back.
 */
#include "stage/painter.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <tuple>

namespace stage {

namespace {

// Less than this colour() would round to 0: 255 * 0.4 / 255 + 0.5 is 0.9, cut to 0.
constexpr double faintest = 0.5 / 255;  // alpha that can't be seen
constexpr double smallLook = 0.4;       // of its file's size, below which a picture needs its small look
constexpr double largeCover = 0.2;      // of the canvas: what smaller things hide isn't worth a search
constexpr double mostTiles = 20000;     // a finer pattern is a mistake
// The renderer in memory multiplies a triangle's area by places in its picture, in whole numbers. This is
// the square of its longest side by the picture's.
constexpr double mostInMemory = 1 << 27;
constexpr double mostUpright = 1 << 29;  // the same for half an upright picture, with both its sides

// Clamping comes before rounding, so a place far off the canvas still fits an int. An area wholly
// to the left has both its sides moved to the same edge and gets a width of 0, which empty()
// tells.
SDL_Rect wholePixels(const Bounds& area, const SDL_Rect& within) {
    const auto fit = [](double v, int from, int size) {
        return static_cast<int>(std::lround(std::clamp<double>(v, from, from + size)));
    };
    const int x = fit(area.xMin, within.x, within.w);
    const int y = fit(area.yMin, within.y, within.h);
    return {x, y, fit(area.xMax, within.x, within.w) - x, fit(area.yMax, within.y, within.h) - y};
}

bool empty(const SDL_Rect& area) {
    return area.w <= 0 || area.h <= 0;
}

bool outside(const Bounds& area, const SDL_Rect& clip) {
    return area.xMax <= clip.x || area.yMax <= clip.y || area.xMin >= clip.x + clip.w ||
           area.yMin >= clip.y + clip.h;
}

Bounds around(const Bounds& a, const Bounds& b) {
    return {std::min(a.xMin, b.xMin), std::min(a.yMin, b.yMin), std::max(a.xMax, b.xMax),
            std::max(a.yMax, b.yMax)};
}

/** What is left of a shape on the inner side of the line from a to b. */
std::vector<Point> cut(const std::vector<Point>& shape, Point a, Point b) {
    // Positive on the inner side and 0 on the line. With y pointing down, inner is to the right on
    // the way from a to b, so an outline must go clockwise as seen on the screen.
    const auto inside = [&](Point p) { return (b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x); };
    std::vector<Point> rest;
    for (std::size_t i = 0; i < shape.size(); ++i) {
        const Point from = shape[i];
        const Point to = shape[(i + 1) % shape.size()];
        const double f = inside(from);
        const double t = inside(to);
        if (f >= 0) rest.push_back(from);
        if ((f > 0 && t < 0) || (f < 0 && t > 0)) {
            // With f = 3 and t = -1 the line is met after 3/4 of the way. The signs differ, so f -
            // t can't be 0.
            const double share = f / (f - t);
            rest.push_back({from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share});
        }
    }
    return rest;
}

double distance(const SDL_Vertex& from, const SDL_Vertex& to) {
    return std::hypot(to.position.x - from.position.x, to.position.y - from.position.y);
}

SDL_FPoint halfway(SDL_FPoint a, SDL_FPoint b) {
    return {(a.x + b.x) / 2, (a.y + b.y) / 2};
}

double longerSide(const Texture& texture) {
    return std::max(texture.width(), texture.height());
}

/** A whole upright picture. It is copied, not drawn as triangles, if these meet between its upper left and
   its lower right corner; else they mustn't be too large. */
bool upright(std::span<const SDL_Vertex> corners, const Texture& texture) {
    if (corners.size() != 4) return false;
    for (std::size_t i = 0; i < corners.size(); ++i) {
        const SDL_Vertex& from = corners[i];
        const SDL_Vertex& to = corners[(i + 1) % corners.size()];
        const bool stands = from.position.x == to.position.x && from.tex_coord.x == to.tex_coord.x;
        const bool lies = from.position.y == to.position.y && from.tex_coord.y == to.tex_coord.y;
        if (!stands && !lies) return false;
    }
    const double across = corners[2].position.x - corners[0].position.x;
    const double down = corners[2].position.y - corners[0].position.y;
    // fill() parts four corners along the line from corner 0 to corner 2, which falls to the right
    // if both signs are the same. A picture mirrored one way must pass by size: 512 by 512 pixels
    // from a picture 1024 wide give 2^28, few enough, but 1024 by 512 give 2^29 and are cut up.
    return across * down > 0 || -across * down * longerSide(texture) < mostUpright;
}

// The longest side a triangle may have on the screen. For a picture 2048 pixels wide that is the
// root of 2^27 / 2^11, so 256; a larger picture allows less.
double longestInMemory(const Texture& texture) {
    return std::sqrt(mostInMemory / longerSide(texture));
}

}  // namespace

Painter::Painter(const Renderer& renderer, Canvas& canvas, const Transform& place)
    : multiplied_(renderer.multiplied), canvas_(canvas), drawing_(canvas.drawing()) {
    now_.place = place;
    now_.clip = canvas.all();
}

void Painter::enter(const Object& object) {
    now_.tint = object.silhouette.value_or(object.tint);
    now_.blend = object.blend;
    now_.silhouette = object.silhouette.has_value();
    const double grey = std::clamp(object.desaturation, 0.0, 1.0) * Texture::greys;
    // Grey goes in whole steps, and an object is at least as grey as its parent.
    now_.grey = std::max(now_.grey, static_cast<int>(std::lround(grey)));
    object.draw(*this);
}

void Painter::object(const Object& object) {
    if (!object.visible) return;
    const double alpha = now_.alpha * std::min(object.alpha, 1.0);
    // Asked this way round, an alpha that isn't a number is left out too.
    if (!(alpha >= faintest)) return;
    // draw() may narrow the clip or change the tint, which the next object must not inherit.
    const State before = now_;
    now_.place = before.place * object.transform();
    now_.alpha = alpha;
    enter(object);
    now_ = before;
}

void Painter::alone(const Object& object) {
    enter(object);
}

// Grey moves each channel towards the tint's brightness: half grey turns pure red from (1, 0, 0)
// into (0.65, 0.15, 0.15), as its light is 0.3.
SDL_Color Painter::colour() const {
    const double grey = static_cast<double>(now_.grey) / Texture::greys;
    const double light = 0.3 * now_.tint.r + 0.59 * now_.tint.g + 0.11 * now_.tint.b;
    const auto byte = [](double share) { return static_cast<Uint8>(255 * share + 0.5); };
    const auto part = [&](double c) {
        return byte(std::clamp(c + (light - c) * grey, 0.0, 1.0) * (multiplied_ ? now_.alpha : 1));
    };
    return {part(now_.tint.r), part(now_.tint.g), part(now_.tint.b), byte(now_.alpha)};
}

Batch Painter::batch(Texture* texture) const {
    const int grey = now_.silhouette ? Texture::silhouette : now_.grey;
    return {.texture = texture,
            .grey = texture ? grey : 0,
            .blend = now_.blend,
            .solid = texture && texture->opaque() && now_.blend == Blend::normal && colour().a == 255,
            .clip = now_.clip,
            .layer = now_.layer};
}

void Painter::cover(const Bounds& area) {
    // On a layer it may still become transparent.
    if (now_.layer != 0 || now_.blend != Blend::normal || colour().a != 255 || !now_.place.upright()) return;
    constexpr double unsure = 0.001;  // whether a pixel's middle on the very edge is covered
    const Bounds whole = now_.place(area);
    // A right edge at 10.5 would round to 11 and claim pixel 10, whose middle lies just on it.
    // Less 0.001 it rounds to 10, so a doubtful pixel isn't taken as covered.
    const SDL_Rect pixels = wholePixels(
        {whole.xMin + unsure, whole.yMin + unsure, whole.xMax - unsure, whole.yMax - unsure}, now_.clip);
    if (pixels.w * pixels.h > largeCover * canvas_.width() * canvas_.height()) drawing_.cover(pixels);
}

void Painter::polygon(std::span<const Corner> corners, const Batch& how) {
    // The renderer in memory draws upright pictures in whole pixels; set so, neighbours leave no gap.
    const bool onPixels = !multiplied_ && now_.place.upright();
    const SDL_Color paint = colour();
    const int from = static_cast<int>(drawing_.vertices.size());
    // Turned inside out, so the first corner sets all four sides. Without corners it stays so and
    // counts as outside.
    Bounds seen{1e9, 1e9, -1e9, -1e9};
    for (const Corner& corner : corners) {
        Point p = now_.place(corner.place);
        if (onPixels) p = {std::round(p.x), std::round(p.y)};
        seen = {std::min(seen.xMin, p.x), std::min(seen.yMin, p.y), std::max(seen.xMax, p.x),
                std::max(seen.yMax, p.y)};
        drawing_.vertices.push_back({{static_cast<float>(p.x), static_cast<float>(p.y)},
                                     paint,
                                     {static_cast<float>(corner.part.x), static_cast<float>(corner.part.y)}});
    }
    const SDL_Rect& clip = how.clip;
    if (outside(seen, clip)) {
        drawing_.vertices.resize(static_cast<std::size_t>(from));
        return;
    }
    // A batch's vertices and indices follow each other without a gap, so a shape either goes on
    // with the last batch or starts one at the ends of both lists.
    if (!drawing_.goesOn(how, from)) {
        drawing_.batches.push_back(how);
        drawing_.batches.back().vertex = from;
        drawing_.batches.back().index = static_cast<int>(drawing_.indices.size());
        drawing_.batches.back().seen = seen;
    }
    Batch& batch = drawing_.batches.back();
    batch.seen = around(batch.seen, seen);
    if (batch.blend == Blend::screen && !multiplied_) batch.clip = wholePixels(seen, clip);  // costly there
    // Corners are counted from the batch's first vertex: in a batch that starts at 100, a shape at
    // 140 begins with 40.
    fill(batch, from - batch.vertex, static_cast<int>(corners.size()));
}

/** In slices across the shape: where many thin triangles meet, the renderer in memory draws some twice. */
void Painter::fill(Batch& batch, int first, int count) {
    // From here the batch's vertices reach to the end of the list; pieces() relies on that when it
    // numbers new ones.
    batch.vertices += count;
    const bool whole =
        !batch.texture || multiplied_ ||
        upright(std::span(drawing_.vertices).last(static_cast<std::size_t>(count)), *batch.texture);
    const double longest = whole ? 0 : longestInMemory(*batch.texture);
    // Takes a corner from the right, then one from the left: six corners give (0, 4, 5), (0, 1,
    // 4), (1, 3, 4) and (1, 2, 3).
    int left = first;
    int right = first + count - 1;
    for (int i = 2; i < count; ++i) {
        const bool fromRight = i % 2 == 0;
        const int next = fromRight ? right - 1 : left + 1;
        const Triangle slice{left, next, right};
        (fromRight ? right : left) = next;
        if (whole)
            triangle(batch, slice);
        else
            pieces(batch, slice, longest);
    }
}

void Painter::triangle(Batch& batch, const Triangle& corners) {
    drawing_.indices.insert(drawing_.indices.end(), corners.begin(), corners.end());
    batch.indices += 3;
}

/** Halves long sides, which neighbours do alike: no gap opens between them. */
void Painter::pieces(Batch& batch, const Triangle& corners, double longest) {
    auto [a, b, c] = corners;
    // Returns a copy, as a reference would be lost when push_back moves the list.
    const auto at = [&](int i) { return drawing_.vertices[static_cast<std::size_t>(batch.vertex + i)]; };
    const auto side = [&](int from, int to) { return distance(at(from), at(to)); };
    while (side(a, b) < std::max(side(b, c), side(c, a))) std::tie(a, b, c) = std::tuple(b, c, a);
    if (side(a, b) <= longest) return triangle(batch, corners);
    const auto [left, right] = std::minmax({at(a).position.x, at(b).position.x, at(c).position.x});
    const auto [top, bottom] = std::minmax({at(a).position.y, at(b).position.y, at(c).position.y});
    // Asked before each further cut, so a huge picture costs vertices mostly where it is seen.
    if (outside({left, top, right, bottom}, batch.clip)) return;
    SDL_Vertex middle = at(a);
    const SDL_Vertex end = at(b);
    middle.position = halfway(middle.position, end.position);
    middle.tex_coord = halfway(middle.tex_coord, end.tex_coord);
    drawing_.vertices.push_back(middle);
    const int m = batch.vertices++;
    pieces(batch, {a, m, c}, longest);
    pieces(batch, {m, b, c}, longest);
}

void Painter::frame(const Sheet& sheet, int number, const Bounds& area) {
    if (!sheet.usable()) return;
    Bounds part = sheet.frame(number);
    if (sheet.count > 1 && multiplied_) {  // smoothing reaches half a pixel into the next frame
        // A small look needs twice the margin. In a sheet 1024 pixels wide the usual one is 0.5 /
        // 1024 of its width.
        const double reach = isSmall(*sheet.texture, part, area.width() * area.height()) ? 1 : 0.5;
        const double x = reach / sheet.texture->width();
        const double y = reach / sheet.texture->height();
        part = {part.xMin + x, part.yMin + y, part.xMax - x, part.yMax - y};
    }
    picture(*sheet.texture, part, area);
}

bool Painter::isSmall(const Texture& texture, const Bounds& part, double area) const {
    // These are areas, so the limit is squared: a part of 100 by 100 pixels is small below 1600 on
    // the screen, so at 30 by 30 but not at 50 by 50. Mirroring makes the stretch negative, hence
    // abs().
    const double shown = area * std::abs(now_.place.stretch());
    const double drawn = part.width() * texture.width() * part.height() * texture.height();
    return multiplied_ && shown < smallLook * smallLook * drawn;
}

void Painter::picture(Texture& texture, const Bounds& part, const Bounds& area) {
    const std::array<Corner, 4> corners{{{{area.xMin, area.yMin}, {part.xMin, part.yMin}},
                                         {{area.xMax, area.yMin}, {part.xMax, part.yMin}},
                                         {{area.xMax, area.yMax}, {part.xMax, part.yMax}},
                                         {{area.xMin, area.yMax}, {part.xMin, part.yMax}}}};
    if (texture.opaque()) cover(area);
    Batch how = batch(&texture);
    how.small = isSmall(texture, part, area.width() * area.height());
    polygon(corners, how);
}

void Painter::shape(const std::vector<Point>& outline) {
    if (outline.size() == 4) cover({outline[0].x, outline[0].y, outline[2].x, outline[2].y});
    std::vector<Corner> corners;
    for (const Point& p : outline) corners.push_back({p, {}});
    polygon(corners, batch(nullptr));
}

void Painter::pattern(const std::vector<Point>& outline, const Sheet& sheet, const Transform& tile) {
    if (!sheet.usable()) return;
    // In its own units each tile is a square with sides of 1 that starts at whole numbers.
    const Transform toTiles = tile.inverse();
    std::vector<Point> frame;
    Bounds all{1e9, 1e9, -1e9, -1e9};
    for (const Point& p : outline) {
        const Point t = toTiles(p);
        frame.push_back(t);
        all = {std::min(all.xMin, t.x), std::min(all.yMin, t.y), std::max(all.xMax, t.x),
               std::max(all.yMax, t.y)};
    }
    if (!(all.width() * all.height() < mostTiles)) return;
    // A mirroring tile turns the outline's direction round, and cut() would keep the outer side.
    if (tile.stretch() < 0) std::reverse(frame.begin(), frame.end());

    if (sheet.texture->opaque() && outline.size() == 4)
        cover({outline[0].x, outline[0].y, outline[2].x, outline[2].y});
    const Bounds part = sheet.frame(1);
    Batch how = batch(sheet.texture.get());
    how.small = isSmall(*sheet.texture, part, std::abs(tile.stretch()));
    std::vector<Corner> corners;
    for (double y = std::floor(all.yMin); y < all.yMax; ++y)
        for (double x = std::floor(all.xMin); x < all.xMax; ++x) {
            std::vector<Point> piece{{x, y}, {x + 1, y}, {x + 1, y + 1}, {x, y + 1}};
            // Each side of the outline cuts off what lies beyond it. With fewer than three corners
            // left there is nothing to draw.
            for (std::size_t i = 0; i < frame.size() && piece.size() > 2; ++i)
                piece = cut(piece, frame[i], frame[(i + 1) % frame.size()]);
            if (piece.size() < 3) continue;
            // A corner at 2.25 in tile 2 takes the picture from a quarter of the frame. Cutting
            // may leave it a hair outside its tile, which the clamp below takes back.
            corners.clear();
            for (const Point& p : piece)
                corners.push_back({tile(p),
                                   {part.xMin + std::clamp(p.x - x, 0.0, 1.0) * part.width(),
                                    part.yMin + std::clamp(p.y - y, 0.0, 1.0) * part.height()}});
            polygon(corners, how);
        }
}

void Painter::within(const Bounds& area) {
    // This can narrow the clip but not widen it, as the result stays inside the old one. object()
    // puts it back after draw().
    now_.clip = wholePixels(now_.place(area), now_.clip);
}

void Painter::clip(const Clip& clip) {
    within(clip.area());
    if (empty(now_.clip)) return;
    for (const auto& child : clip.children_) object(*child);
}

void Painter::flat(const Group& group) {
    // The children go onto a layer at full alpha, then the layer is drawn once with the group's
    // own, so overlapping children don't show through each other.
    const auto covered = group.covers(now_.place);
    if (!covered) return;
    const SDL_Rect area =
        wholePixels({covered->xMin - 1, covered->yMin - 1, covered->xMax + 1, covered->yMax + 1}, now_.clip);
    if (empty(area)) return;
    const State before = now_;
    now_.layer = before.layer + 1;
    now_.clip = area;
    now_.alpha = 1;
    // Groups side by side use the same layer in turn, so it must be cleared before the children.
    drawing_.batches.push_back({.clip = area, .layer = now_.layer, .clear = true});
    for (const auto& child : group.children_) object(*child);

    // Back to the group's alpha, tint and layer, but with places in canvas pixels, as the corners
    // below are.
    now_ = before;
    now_.place = {};
    now_.clip = area;
    Batch whole = batch(nullptr);
    whole.source = before.layer + 1;
    const double w = canvas_.width();
    const double h = canvas_.height();
    // They span the whole canvas and the clip leaves just the area: at x = 200 of 800 the layer is
    // read at 0.25.
    const std::array<Corner, 4> corners{
        {{{0, 0}, {0, 0}}, {{w, 0}, {1, 0}}, {{w, h}, {1, 1}}, {{0, h}, {0, 1}}}};
    polygon(corners, whole);
    now_ = before;
}

}  // namespace stage
