// The tables that translators write, as the game finds them among its assets: a line for each row, its cells
// parted by tabs, the first line naming the columns.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class TextTable {
  public:
    /** Empty when there's no such file. */
    explicit TextTable(const std::string& file);

    int rows() const { return static_cast<int>(rows_.size()); }
    /** Rows count from 0. Empty where the row is shorter, or has no such column. */
    const std::string& at(int row, std::string_view column) const;
    /** 0 where there's no number. */
    int number(int row, std::string_view column) const;

  private:
    std::vector<std::string> columns_;
    std::vector<std::vector<std::string>> rows_;
};
