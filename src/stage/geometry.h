// Places, areas and colours on the screen. y grows downwards.
#pragma once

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
