/*
 * Finds where a numbered frame lies within its picture, and gathers the frames of sheets into one
 * list of rows with unique names, which is searched from front to back.
 */
#include "stage/sheet.h"

#include <algorithm>

#include "stage/texture.h"

namespace stage {

bool Sheet::usable() const {
    return texture && !texture->broken();
}

Bounds Sheet::frame(int number) const {
    // A number out of range takes the nearest frame, and a count of 0 is treated as 1, since clamp
    // needs an upper end no lower than 1.
    const int index = std::clamp(number, 1, std::max(count, 1)) - 1;
    // With 4 columns, frames 10 wide and a border of 2, number 6 has index 5: column 1, row 1, so
    // x is 2 + 1 * 14 = 16.
    const double x = border + (index % columns) * (frameWidth + 2 * border);
    const double y = border + (index / columns) * (frameHeight + 2 * border);
    return {x / fileWidth, y / fileHeight, (x + frameWidth) / fileWidth, (y + frameHeight) / fileHeight};
}

Frames& Frames::add(const SheetRef& sheet) {
    if (!sheet) return *this;
    if (rows_.empty()) add({.name = "", .sheet = sheet, .count = sheet->count});
    for (const FrameName& name : sheet->names)
        add({.name = name.name, .sheet = sheet, .first = name.first, .count = name.count});
    if (sheet->names.empty())
        for (int i = 1; i <= sheet->count; ++i) add({.name = std::to_string(i), .sheet = sheet, .first = i});
    return *this;
}

Frames& Frames::add(Row row) {
    const auto same =
        std::find_if(rows_.begin(), rows_.end(), [&](const Row& r) { return r.name == row.name; });
    if (same == rows_.end())
        rows_.push_back(std::move(row));
    else
        *same = std::move(row);
    return *this;
}

// The pointer leads into the vector, so it holds only until the next add.
const Row* Frames::find(std::string_view name) const {
    const auto found = std::find_if(rows_.begin(), rows_.end(), [&](const Row& r) { return r.name == name; });
    return found == rows_.end() ? nullptr : &*found;
}

}  // namespace stage
