// A table of art/: columns parted by tabs, their names in the first line. Lines that begin with # and empty
// lines are passed over.
#pragma once

#include <filesystem>
#include <string>
#include <vector>

#include "mistake.h"

namespace artist {

struct Table {
    std::string name;
    std::string file;
    std::vector<std::string> columns;
    std::vector<std::vector<std::string>> rows;  // every row as long as columns
    std::vector<int> lines;                      // where each row stands

    /** Counts from 0; -1 when there's no such column. */
    int column(const std::string& wanted) const;
    /** The cell, or nothing where the column is missing. */
    const std::string& at(size_t row, const std::string& column) const;
    Place place(size_t row) const { return {file, lines[row]}; }
};

/** `shownAs` is what messages call the file. */
Table readTable(const std::filesystem::path& path, const std::string& shownAs);

std::string readFile(const std::filesystem::path& path);
std::vector<std::string> split(const std::string& text, char sign);

}  // namespace artist
