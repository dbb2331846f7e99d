// Places, areas and colours on the screen. y grows downwards.
#pragma once

#include <cmath>
#include <numbers>

namespace stage {

struct Point {
    double x = 0;
    double y = 0;
};

/** An upright area on the screen; its edges belong to it. */
struct Bounds {
    double xMin = 0;
    double yMin = 0;
    double xMax = 0;
    double yMax = 0;

    double width() const { return xMax - xMin; }
    double height() const { return yMax - yMin; }
    Point middle() const { return {(xMin + xMax) / 2, (yMin + yMax) / 2}; }
    bool contains(Point p) const { return xMin <= p.x && p.x <= xMax && yMin <= p.y && p.y <= yMax; }
};

/** Where a place of one thing lies in another: scaled, turned and moved. */
struct Transform {
    double xx = 1;
    double xy = 0;
    double yx = 0;
    double yy = 1;
    double x = 0;
    double y = 0;

    /** Scales first, then turns clockwise, then moves. */
    static Transform of(Point place, double scaleX, double scaleY, double degrees) {
        if (degrees == 0) return {scaleX, 0, 0, scaleY, place.x, place.y};
        const double turn = degrees * std::numbers::pi / 180;
        const double c = std::cos(turn);
        const double s = std::sin(turn);
        return {c * scaleX, -s * scaleY, s * scaleX, c * scaleY, place.x, place.y};
    }

    Point operator()(Point p) const { return {xx * p.x + xy * p.y + x, yx * p.x + yy * p.y + y}; }
    /** The same as going through `inner` first. */
    Transform operator*(const Transform& inner) const {
        const Point origin = (*this)(Point{inner.x, inner.y});
        return {xx * inner.xx + xy * inner.yx,
                xx * inner.xy + xy * inner.yy,
                yx * inner.xx + yy * inner.yx,
                yx * inner.xy + yy * inner.yy,
                origin.x,
                origin.y};
    }
    /** The way back. A thing scaled to nothing has none: all its places are its origin. */
    Transform inverse() const {
        const double area = stretch();
        if (area == 0) return {0, 0, 0, 0, 0, 0};
        const Transform turned{yy / area, -xy / area, -yx / area, xx / area, 0, 0};
        const Point origin = turned(Point{x, y});
        return {turned.xx, turned.xy, turned.yx, turned.yy, -origin.x, -origin.y};
    }
    /** How much larger areas become; negative when mirrored. */
    double stretch() const { return xx * yy - xy * yx; }
    /** Neither turned nor slanted: upright areas stay upright. */
    bool upright() const { return xy == 0 && yx == 0; }
    /** The upright area around what the area becomes. */
    Bounds operator()(const Bounds& area) const {
        const Point middle = (*this)(area.middle());
        const double w = (std::abs(xx) * area.width() + std::abs(xy) * area.height()) / 2;
        const double h = (std::abs(yx) * area.width() + std::abs(yy) * area.height()) / 2;
        return {middle.x - w, middle.y - h, middle.x + w, middle.y + h};
    }
};

/** Red, green and blue from 0 to 1. */
struct Colour {
    float r = 1;
    float g = 1;
    float b = 1;

    bool operator==(const Colour&) const = default;
};

/** A colour as painters write it: rgb(255, 210, 87). */
constexpr Colour rgb(double r, double g, double b) {
    return {static_cast<float>(r / 255), static_cast<float>(g / 255), static_cast<float>(b / 255)};
}

constexpr Colour white{1, 1, 1};
constexpr Colour black{0, 0, 0};

}  // namespace stage
