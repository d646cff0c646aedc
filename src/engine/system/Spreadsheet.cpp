#include "engine/system/Spreadsheet.h"

#include <zip.h>

#include <memory>
#include <optional>
#include <pugixml.hpp>

#include "engine/base/Json.h"

namespace engine {

namespace {

constexpr zip_uint64_t LARGEST_PART = 64u << 20;

using Archive = std::unique_ptr<zip_t, decltype(&zip_discard)>;

std::optional<std::string> ReadPart(zip_t* archive, const std::string& name) {
    zip_stat_t info;
    if (zip_stat(archive, name.c_str(), 0, &info) != 0 || info.size > LARGEST_PART) return std::nullopt;
    std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen(archive, name.c_str(), 0), zip_fclose);
    std::string content(info.size, '\0');
    if (!file || zip_fread(file.get(), content.data(), content.size()) != static_cast<zip_int64_t>(content.size())) return std::nullopt;
    return content;
}

Archive Open(const std::string& machinePath) { return {zip_open(machinePath.c_str(), ZIP_RDONLY, nullptr), zip_discard}; }

/// Returns an empty document if the archive has no such file.
pugi::xml_document ReadDocument(const Archive& archive, const std::string& name) {
    auto content = archive ? ReadPart(archive.get(), name) : std::nullopt;
    pugi::xml_document document;
    if (content) document.load_string(content->c_str());
    return document;
}

/// Returns the column of a cell from its name, counted from 0: 2 for "C12".
int ColumnOf(const char* place) {
    int column = 0;
    for (; *place >= 'A' && *place <= 'Z'; ++place) column = column * 26 + (*place - 'A' + 1);
    return column - 1;
}

/// Joins the pieces of a cell's text, without the phonetic readings of Chinese and Japanese characters.
std::string TextOf(const pugi::xml_node& node) {
    std::string text;
    for (const auto& run : node.select_nodes(".//t[not(parent::rPh)]")) text += run.node().text().get();
    return text;
}

}  // namespace

std::vector<std::string> Spreadsheet::SheetNames(const std::string& machinePath) {
    Archive archive = Open(machinePath);
    pugi::xml_document workbook = ReadDocument(archive, "xl/workbook.xml");
    std::vector<std::string> names;
    for (const auto& sheet : workbook.select_nodes("//sheet")) names.emplace_back(sheet.node().attribute("name").value());
    if (names.empty()) throw DataError(machinePath, "", "the workbook has no sheet");
    return names;
}

Spreadsheet Spreadsheet::Read(const std::string& machinePath, const std::string& sheet) {
    Archive archive = Open(machinePath);
    auto part = [&archive](const std::string& name) { return ReadDocument(archive, name); };
    pugi::xml_document workbook = part("xl/workbook.xml"), relations = part("xl/_rels/workbook.xml.rels"), strings = part("xl/sharedStrings.xml");
    std::string file;
    for (const auto& entry : workbook.select_nodes("//sheet")) {
        if (!sheet.empty() && sheet != entry.node().attribute("name").value()) continue;
        for (const auto& relation : relations.select_nodes("//Relationship"))
            if (std::string_view(relation.node().attribute("Id").value()) == entry.node().attribute("r:id").value())
                file = relation.node().attribute("Target").value();
        break;
    }
    if (file.empty()) throw DataError(machinePath, sheet, "there is no such sheet");
    file = file.starts_with('/') ? file.substr(1) : "xl/" + file;

    std::vector<std::string> shared;
    for (const auto& entry : strings.select_nodes("//si")) shared.push_back(TextOf(entry.node()));
    Spreadsheet read;
    pugi::xml_document cells = part(file);
    for (const auto& entry : cells.select_nodes("//row/c")) {
        pugi::xml_node cell = entry.node();
        int row = cell.parent().attribute("r").as_int(1) - 1, column = ColumnOf(cell.attribute("r").value());
        if (row < 0 || row > 1'000'000 || column < 0 || column > 20'000)
            throw DataError(machinePath, cell.attribute("r").value(), "expected the place of a cell, such as \"B2\"");
        std::string_view kind = cell.attribute("t").value();
        std::string text = kind == "inlineStr" ? TextOf(cell) : cell.child("v").text().get();
        if (kind == "s") {
            auto index = static_cast<size_t>(cell.child("v").text().as_uint());
            text = index < shared.size() ? shared[index] : "";
        }
        if (read.Rows() <= row) read.rows_.resize(static_cast<size_t>(row) + 1);
        auto& line = read.rows_[static_cast<size_t>(row)];
        if (static_cast<int>(line.size()) <= column) line.resize(static_cast<size_t>(column) + 1);
        line[static_cast<size_t>(column)] = std::move(text);
    }
    return read;
}

const std::string& Spreadsheet::Cell(int row, int column) const {
    static const std::string none;
    return row >= 0 && column >= 0 && column < Columns(row) ? rows_[static_cast<size_t>(row)][static_cast<size_t>(column)] : none;
}

}  // namespace engine
