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
constexpr double tallest = 12000;
constexpr const char* ground = "#a8aca4";
constexpr const char* cell = "#b4b8b0";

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
    double y = gap;
    for (const Asset* asset : sheets) {
        if (y > tallest) break;
        const double longer = std::max(asset->width, asset->height) * asset->scale;
        const double k = asset->scale * std::min(1.0, largest / longer), w = asset->width * k,
                     h = asset->height * k;
        const double step = std::max(w, 60.0) + gap;
        labels += labelled(sources, asset->path, pageWidth / 2, y + titleHeight / 2, 20, pageWidth - 2 * gap);
        y += titleHeight;
        double x = gap;
        for (int frame = 1; frame <= asset->count; ++frame) {
            if (x + step > pageWidth && x > gap) x = gap, y += h + nameHeight + gap;
            shown.push_back({asset, frame, {x, y, w, h}});
            labels += "<rect x=\"" + written(x) + "\" y=\"" + written(y) + "\" width=\"" + written(w) +
                      "\" height=\"" + written(h) + "\" fill=\"" + cell + "\"/>" +
                      labelled(sources, nameOf(*asset, frame), x + w / 2, y + h + nameHeight / 2, 15,
                               step - gap / 2);
            x += step;
        }
        y += h + nameHeight + 2 * gap;
    }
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
        if (open != &asset) sheet = std::make_unique<Picture>(assets / asset.path), open = &asset;
        const double k = asset.scale;
        const int column = (one.frame - 1) % asset.columns, row = (one.frame - 1) / asset.columns;
        page.place(*sheet,
                   {(column * asset.cellWidth() + asset.border) * k,
                    (row * asset.cellHeight() + asset.border) * k, asset.width * k, asset.height * k},
                   one.cell);
    }
    page.save(std::filesystem::absolute(file));
}

}  // namespace artist
