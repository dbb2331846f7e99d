/*
 * Draws SVG text and parts of other pictures on a cairo surface in memory, measures what is
 * covered, and writes the result as a PNG. Colours stay multiplied by alpha on the surface and are
 * turned back row by row while saving. Files are first written under a fresh name in the target's
 * folder and renamed at the end, so a failed write leaves the old file as it was.
 */
#include "paint.h"

#include <cairo.h>
#include <librsvg/rsvg.h>
#include <png.h>
#include <unistd.h>

#include <atomic>
#include <cstdint>
#include <cstdio>
#include <fstream>
#include <memory>
#include <vector>

#include "mistake.h"

namespace artist {
namespace {

constexpr int compression = 4;  // the build draws often; the last few per cent of size aren't worth the wait

// One deleter for the three kinds of C handle; the type of the pointer picks the call that frees
// it.
struct Free {
    void operator()(cairo_t* pen) const { cairo_destroy(pen); }
    void operator()(RsvgHandle* svg) const { g_object_unref(svg); }
    void operator()(std::FILE* file) const { std::fclose(file); }
};

// The process number keeps two runs apart, the counter the threads of one run: a.png may become
// a.png.new812-3. Staying in the same folder matters, since a rename can't cross file systems.
std::filesystem::path beside(const std::filesystem::path& path) {
    static std::atomic<int> counter{0};
    std::filesystem::path other = path;
    other += ".new" + std::to_string(::getpid()) + "-" + std::to_string(++counter);
    return other;
}

/** The surface's colours are multiplied by their alpha; a PNG's aren't. */
void plainColours(const std::uint32_t* from, png_byte* to, int count) {
    for (int i = 0; i < count; ++i, to += 4) {
        const std::uint32_t pixel = from[i], alpha = pixel >> 24;
        // Undoes the multiplication, rounded: 64 at alpha 128 gives (64 * 255 + 64) / 128 = 128.
        // Alpha 0 would divide by zero, and a value above its alpha would pass 255 without the
        // limit.
        const auto part = [&](int shift) {
            const std::uint32_t value = pixel >> shift & 255;
            return static_cast<png_byte>(
                alpha == 0     ? 0
                : alpha == 255 ? value
                               : std::min<std::uint32_t>(255, (value * 255 + alpha / 2) / alpha));
        };
        to[0] = part(16);
        to[1] = part(8);
        to[2] = part(0);
        to[3] = static_cast<png_byte>(alpha);
    }
}

[[noreturn]] void notSaved(const std::filesystem::path& written) {
    // The error code keeps a failed removal from throwing, which would hide the message below.
    std::error_code ignored;
    std::filesystem::remove(written, ignored);
    throw Mistake("what was made can't be saved: make room on the disk, and start again");
}

// libpng forbids its error handler to return, so this one ends in a throw. The error pointer is
// the path that save() handed to png_create_write_struct.
[[noreturn]] void pngFails(png_structp png, png_const_charp) {
    notSaved(*static_cast<const std::filesystem::path*>(png_get_error_ptr(png)));
}

}  // namespace

Picture::Picture(int width, int height)
    : surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height)) {
    // cairo gives back a surface even when it fails, never null; only the status tells.
    if (cairo_surface_status(surface_) != CAIRO_STATUS_SUCCESS)
        throw Mistake("a picture of " + std::to_string(width) + " by " + std::to_string(height) +
                      " pixels can't be made");
}

Picture::Picture(const std::filesystem::path& png)
    : surface_(cairo_image_surface_create_from_png(png.c_str())) {
    if (cairo_surface_status(surface_) != CAIRO_STATUS_SUCCESS)
        throw Mistake(png.string() + " can't be read");
}

Picture::~Picture() {
    cairo_surface_destroy(surface_);
}

int Picture::width() const {
    return cairo_image_surface_get_width(surface_);
}
int Picture::height() const {
    return cairo_image_surface_get_height(surface_);
}

void Picture::draw(const std::string& svg, const Box& cell, double scale) {
    GError* error = nullptr;
    const std::unique_ptr<RsvgHandle, Free> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error));
    const std::unique_ptr<cairo_t, Free> pen(cairo_create(surface_));
    if (handle) {
        // The clip is set while units are still pixels; after the scaling below, the same numbers
        // would mean another rectangle.
        cairo_rectangle(pen.get(), cell.x, cell.y, cell.w, cell.h);
        cairo_clip(pen.get());
        cairo_translate(pen.get(), cell.x, cell.y);
        cairo_scale(pen.get(), scale, scale);
        // The viewport is in units, not pixels: a cell 200 pixels wide at scale 2 has 100 units.
        const RsvgRectangle all{0, 0, cell.w / scale, cell.h / scale};
        rsvg_handle_render_document(handle.get(), pen.get(), &all, &error);
    }
    // A failed parse and a failed rendering both arrive here, as both fill in the same error.
    if (!error) return;
    // Copied first, because g_error_free takes the text away with the error.
    const std::string message = error->message;
    g_error_free(error);
    throw Mistake("the SVG can't be drawn: " + message);
}

void Picture::place(const Picture& other, const Box& part, const Box& cell) {
    const std::unique_ptr<cairo_t, Free> pen(cairo_create(surface_));
    cairo_rectangle(pen.get(), cell.x, cell.y, cell.w, cell.h);
    // cairo_paint fills all that the clip allows, so without it the rest of the other picture
    // would show around the part.
    cairo_clip(pen.get());
    cairo_translate(pen.get(), cell.x, cell.y);
    cairo_scale(pen.get(), cell.w / part.w, cell.h / part.h);
    // Set after the scaling, so the offset counts in the other picture's pixels: its point part.x,
    // part.y lands on the cell's corner.
    cairo_set_source_surface(pen.get(), other.surface_, -part.x, -part.y);
    cairo_paint(pen.get());
}

Box Picture::covered() const {
    // cairo may hold back drawing; the pixels are only up to date after a flush.
    cairo_surface_flush(surface_);
    const unsigned char* data = cairo_image_surface_get_data(surface_);
    const int stride = cairo_image_surface_get_stride(surface_);
    int left = width(), right = -1, top = height(), bottom = -1;
    for (int y = 0; y < height(); ++y)
        for (int x = 0; x < width(); ++x) {
            // The fourth byte of a pixel is its alpha; anything fainter than 8 of 255 counts as
            // transparent.
            if (data[y * stride + x * 4 + 3] < 8) continue;
            left = std::min(left, x), right = std::max(right, x);
            top = std::min(top, y), bottom = y;
        }
    // A picture with nothing on it gives its whole area, not an empty box.
    if (right < 0) return {0, 0, static_cast<double>(width()), static_cast<double>(height())};
    // Both edges are pixels that belong to the box: columns 3 to 5 are 3 wide, hence the 1.
    return {static_cast<double>(left), static_cast<double>(top), right - left + 1.0, bottom - top + 1.0};
}

void Picture::save(const std::filesystem::path& path) const {
    std::filesystem::create_directories(path.parent_path());
    const std::filesystem::path written = beside(path);
    {
        // The braces around this end the file's life, and so close it, before the rename.
        const std::unique_ptr<std::FILE, Free> file(std::fopen(written.c_str(), "wb"));
        if (!file) notSaved(written);
        png_structp png = png_create_write_struct(
            PNG_LIBPNG_VER_STRING, const_cast<std::filesystem::path*>(&written), pngFails, nullptr);
        png_infop info = png_create_info_struct(png);
        png_init_io(png, file.get());
        const auto w = static_cast<png_uint_32>(width()), h = static_cast<png_uint_32>(height());
        png_set_IHDR(png, info, w, h, 8, PNG_COLOR_TYPE_RGBA, PNG_INTERLACE_NONE,
                     PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
        png_set_compression_level(png, compression);
        png_set_filter(png, 0, PNG_FILTER_SUB | PNG_FILTER_UP);
        png_write_info(png, info);
        cairo_surface_flush(surface_);
        const unsigned char* data = cairo_image_surface_get_data(surface_);
        const int stride = cairo_image_surface_get_stride(surface_);
        std::vector<png_byte> line(static_cast<size_t>(width()) * 4);
        for (int y = 0; y < height(); ++y) {
            plainColours(reinterpret_cast<const std::uint32_t*>(data + y * stride), line.data(), width());
            png_write_row(png, line.data());
        }
        png_write_end(png, info);
        png_destroy_write_struct(&png, &info);
        // A full disk may show only when the last buffered bytes go out, and the deleter can't
        // report what fclose says.
        if (std::fflush(file.get()) != 0) notSaved(written);
    }
    std::filesystem::rename(written, path);
}

void replaceFile(const std::filesystem::path& path, const std::string& content) {
    std::filesystem::create_directories(path.parent_path());
    const std::filesystem::path written = beside(path);
    std::ofstream file(written, std::ios::binary);
    file << content;
    // Closing writes out what is still buffered, so the check has to come after it.
    file.close();
    if (!file) notSaved(written);
    std::filesystem::rename(written, path);
}

}  // namespace artist
