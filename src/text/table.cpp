/*
 * Reads the whole file when constructed and looks cells up by column name at each call. A missing
 * cell reads as empty or 0, but a row out of range throws.
 */
#include "text/table.h"

#include <algorithm>
#include <charconv>
#include <fstream>
#include <sstream>

namespace {

std::vector<std::string> cells(const std::string& line) {
    std::vector<std::string> found;
    std::istringstream in(line);
    // An empty cell between two tabs counts, but after a last tab none is added, so such a row is
    // shorter than its heading.
    for (std::string cell; std::getline(in, cell, '\t');) found.push_back(cell);
    return found;
}

}  // namespace

TextTable::TextTable(const std::string& file) {
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);) {
        if (line.empty() || line[0] == '#') continue;
        if (columns_.empty())
            columns_ = cells(line);
        else
            rows_.push_back(cells(line));
    }
}

const std::string& TextTable::at(int row, std::string_view column) const {
    static const std::string nothing;
    const auto place = static_cast<std::size_t>(std::ranges::find(columns_, column) - columns_.begin());
    const auto& cells = rows_.at(static_cast<std::size_t>(row));
    return place < cells.size() ? cells[place] : nothing;
}

int TextTable::number(int row, std::string_view column) const {
    const std::string& cell = at(row, column);
    int value = 0;
    // Reading stops at the first character that doesn't belong to the number: "12a" gives 12. With
    // no number in front, or one too large for an int, value keeps its 0.
    std::from_chars(cell.data(), cell.data() + cell.size(), value);
    return value;
}
