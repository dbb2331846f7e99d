/*
 * Puts the frames of some sheets on one page, with a name below each. A first pass gives every
 * frame its place and gathers the grounds and labels as SVG text, because the page's height is
 * known only after the last row. A second pass copies the frames out of the sheets' saved files,
 * so those must exist before. Places are pixels of the page.
 */
#include "contact.h"

#include <algorithm>

#include "drawing.h"
#include "paint.h"

namespace artist {
namespace {

constexpr double pageWidth = 1600;
constexpr double largest = 420;  // what a frame's longer side may take on the page
constexpr double gap = 12;
constexpr double nameHeight = 22;
constexpr double titleHeight = 34;
// Checked between sheets: one that has begun is shown to its end, so the page can grow taller than
// this.
constexpr double tallest = 12000;
constexpr const char* ground = "#a8aca4";
constexpr const char* cell = "#b4b8b0";

// Frames count from 1. Frame 5 of "anim=3..8" is called "anim 3"; several names for one frame are
// joined, and a frame without a name shows its number.
std::string nameOf(const Asset& asset, int frame) {
    std::string names;
    for (const NamedRow& row : asset.names) {
        if (frame < row.first || frame >= row.first + row.count) continue;
        if (!names.empty()) names += ' ';
        names += row.count == 1 ? row.name : row.name + ' ' + std::to_string(frame - row.first + 1);
    }
    return names.empty() ? std::to_string(frame) : names;
}

}  // namespace

void contactSheet(const Sources& sources, const std::vector<const Asset*>& sheets,
                  const std::filesystem::path& assets, const std::filesystem::path& file) {
    struct Shown {
        const Asset* asset;
        int frame;
        Box cell;
    };
    std::vector<Shown> shown;
    std::string labels;
    double x = gap, y = gap, tall = 0;
    // An empty row doesn't move y, so it does no harm to call this twice in a row.
    const auto newRow = [&] {
        if (x > gap) y += tall + nameHeight + gap;
        x = gap, tall = 0;
    };
    for (const Asset* asset : sheets) {
        if (y > tallest) break;
        const bool single = asset->count == 1;  // such pictures share their rows
        // A sheet with several frames starts its own row, and so does the first single picture
        // after one.
        if (!single || (!shown.empty() && shown.back().asset->count > 1)) newRow();
        const double longer = std::max(asset->width, asset->height) * asset->scale;
        // Page pixels for a unit: large frames shrink and small ones aren't enlarged. A frame 300
        // units long at scale 2 would take 600, so k becomes 2 * 0.7 = 1.4 and it takes 420.
        const double k = asset->scale * std::min(1.0, largest / longer), w = asset->width * k,
                     h = asset->height * k;
        // Small frames still get a wide step, to leave room for the name below.
        const double step = std::max(w, single ? 150.0 : 60.0) + gap;
        if (!single) {
            labels +=
                labelled(sources, asset->path, pageWidth / 2, y + titleHeight / 2, 20, pageWidth - 2 * gap);
            y += titleHeight;
        }
        for (int frame = 1; frame <= asset->count; ++frame) {
            if (x + step > pageWidth) newRow();
            shown.push_back({asset, frame, {x, y, w, h}});
            const std::string name =
                single ? asset->path.substr(asset->path.rfind('/') + 1) : nameOf(*asset, frame);
            labels +=
                "<rect x=\"" + written(x) + "\" y=\"" + written(y) + "\" width=\"" + written(w) +
                "\" height=\"" + written(h) + "\" fill=\"" + cell + "\"/>" +
                labelled(sources, name, x + (step - gap) / 2, y + h + nameHeight / 2, 15, step - gap / 2);
            x += step;
            tall = std::max(tall, h);
        }
    }
    // Closes the last row, so that y is the height of the whole page.
    newRow();
    const int width = static_cast<int>(pageWidth), height = static_cast<int>(y);
    Picture page(width, height);
    page.draw("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + std::to_string(width) + "\" height=\"" +
                  std::to_string(height) + "\"><rect width=\"100%\" height=\"100%\" fill=\"" + ground +
                  "\"/>" + labels + "</svg>",
              {0, 0, pageWidth, y}, 1);
    const Asset* open = nullptr;
    std::unique_ptr<Picture> sheet;
    for (const Shown& one : shown) {
        const Asset& asset = *one.asset;
        // The frames of a sheet follow one another in shown, so one open picture at a time is
        // enough.
        if (open != &asset) sheet = std::make_unique<Picture>(assets / asset.path), open = &asset;
        const double k = asset.scale;
        // Finds the cell as paintSheet() laid it out; the frame counts from 1 here and from 0
        // there.
        const int column = (one.frame - 1) % asset.columns, row = (one.frame - 1) / asset.columns;
        page.place(*sheet,
                   {(column * asset.cellWidth() + asset.border) * k,
                    (row * asset.cellHeight() + asset.border) * k, asset.width * k, asset.height * k},
                   one.cell);
    }
    page.save(std::filesystem::absolute(file));
}

}  // namespace artist
