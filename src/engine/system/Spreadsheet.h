// Reads the cells of spreadsheet files (.xlsx) as text; rows and columns count from 0.
#pragma once

#include <string>
#include <vector>

namespace engine {

class Spreadsheet {
public:
    /// Returns the names of the file's sheets. Throws `DataError` if the file is missing or isn't a spreadsheet.
    static std::vector<std::string> SheetNames(const std::string& machinePath);
    /// Reads the sheet with this name, or the first one if the name is empty. Throws `DataError` if there is no such sheet, or the file is missing or
    /// isn't a spreadsheet.
    static Spreadsheet Read(const std::string& machinePath, const std::string& sheet = "");

    int Rows() const { return static_cast<int>(rows_.size()); }
    int Columns(int row) const { return row < Rows() ? static_cast<int>(rows_[static_cast<size_t>(row)].size()) : 0; }
    /// Returns the text of a cell; empty if the cell has no content or lies outside of the sheet.
    const std::string& Cell(int row, int column) const;

private:
    std::vector<std::vector<std::string>> rows_;
};

}  // namespace engine
