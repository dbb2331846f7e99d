/*
 * Reads a whole file into memory, cuts it at the line ends and each line at the tabs, and hands
 * the result over as a Table. The first line that counts names the columns; later ones become rows
 * padded to the same width, so at() can index a row with whatever column() finds. rows and lines
 * grow together, which lets place() tell where a row stands.
 */
#include "table.h"

#include <algorithm>
#include <fstream>
#include <sstream>

namespace artist {

std::string readFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw Mistake(path.string() + " can't be read");
    std::ostringstream text;
    text << file.rdbuf();
    return std::move(text).str();
}

std::vector<std::string> split(const std::string& text, char sign) {
    std::vector<std::string> parts;
    size_t at = 0;
    for (size_t next = text.find(sign); next != std::string::npos; next = text.find(sign, at)) {
        parts.push_back(text.substr(at, next - at));
        at = next + 1;
    }
    // What follows the last sign is a part too, even when empty: "a,b," gives "a", "b" and "", and
    // an empty text gives one empty part.
    parts.push_back(text.substr(at));
    return parts;
}

int Table::column(const std::string& wanted) const {
    const auto found = std::find(columns.begin(), columns.end(), wanted);
    return found == columns.end() ? -1 : static_cast<int>(found - columns.begin());
}

const std::string& Table::at(size_t row, const std::string& wanted) const {
    // Static because at() returns a reference, which has to outlive the call.
    static const std::string nothing;
    const int found = column(wanted);
    return found < 0 ? nothing : rows[row][static_cast<size_t>(found)];
}

Table readTable(const std::filesystem::path& path, const std::string& shownAs) {
    Table table{path.stem().string(), shownAs, {}, {}, {}};
    int number = 0;
    for (std::string& line : split(readFile(path), '\n')) {
        // Counted before lines are skipped, so messages give the number an editor shows.
        ++number;
        if (!line.empty() && line.back() == '\r') line.pop_back();
        if (line.empty() || line[0] == '#') continue;
        std::vector<std::string> cells = split(line, '\t');
        if (table.columns.empty()) {
            table.columns = std::move(cells);
            continue;
        }
        if (cells.size() > table.columns.size())
            throw Mistake({shownAs, number}, "this row has " + std::to_string(cells.size()) +
                                                 " cells, but the table has " +
                                                 std::to_string(table.columns.size()) + " columns");
        // A short row gets empty cells at its end.
        cells.resize(table.columns.size());
        table.rows.push_back(std::move(cells));
        table.lines.push_back(number);
    }
    return table;
}

}  // namespace artist
