// Reads the cells of spreadsheet files (.xlsx) as text; rows and columns count from 0.
#pragma once

#include <string>
#include <vector>

namespace engine {

class Spreadsheet {
public:
    // Both throw `DataError` when the file is missing or is no spreadsheet.
    static std::vector<std::string> SheetNames(const std::string& machinePath);
    /// Reads the sheet with this name; the first one if the name is empty.
    static Spreadsheet Read(const std::string& machinePath, const std::string& sheet = "");

    int Rows() const { return static_cast<int>(rows_.size()); }
    int Columns(int row) const { return row < Rows() ? static_cast<int>(rows_[static_cast<size_t>(row)].size()) : 0; }
    /// Empty for a cell without content or outside of the sheet.
    const std::string& Cell(int row, int column) const;

private:
    std::vector<std::vector<std::string>> rows_;
};

}  // namespace engine
