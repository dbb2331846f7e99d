// Puts SVG on a picture and the picture into a file.
#pragma once

#include <filesystem>
#include <string>

#include "icons.h"

typedef struct _cairo_surface cairo_surface_t;

namespace artist {

class Picture {
  public:
    Picture(int width, int height);
    explicit Picture(const std::filesystem::path& png);
    ~Picture();
    Picture(const Picture&) = delete;
    Picture& operator=(const Picture&) = delete;

    int width() const;
    int height() const;

    /** Draws an SVG, `scale` pixels a unit, with its upper left corner at the cell's; what overflows the cell
     * is cut off. The cell is in pixels. */
    void draw(const std::string& svg, const Box& cell, double scale);
    /** A part of another picture, fitted into a cell. */
    void place(const Picture& other, const Box& part, const Box& cell);
    /** The smallest rectangle that holds all that isn't transparent. */
    Box covered() const;
    /** Replaces the file whole. */
    void save(const std::filesystem::path& png) const;

  private:
    cairo_surface_t* surface_;
};

/** Writes beside the file, then puts it in its place: nobody ever reads half a file. */
void replaceFile(const std::filesystem::path& path, const std::string& content);

}  // namespace artist
