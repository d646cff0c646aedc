#include "engine/system/Spreadsheet.h"

#include <zip.h>

#include <filesystem>

#include "engine/base/Json.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

using SpreadsheetTest = test::EngineTest;

TEST_F(SpreadsheetTest, SpreadsheetsGiveTheirCells) {
    std::filesystem::create_directories(Settings().dataFolder);
    std::string path = Settings().dataFolder + "/levels.xlsx";
    const std::pair<const char*, std::string> parts[] = {
        {"xl/workbook.xml", R"(<workbook><sheets><sheet name="A" r:id="r1"/><sheet name="B" r:id="r2"/></sheets></workbook>)"},
        {"xl/_rels/workbook.xml.rels",
         R"(<R><Relationship Id="r1" Target="worksheets/1.xml"/><Relationship Id="r2" Target="worksheets/2.xml"/></R>)"},
        {"xl/sharedStrings.xml", R"(<sst><si><t>name</t></si><si><r><t>two </t></r><r><t>runs</t></r></si></sst>)"},
        {"xl/worksheets/2.xml",
         R"(<w><sheetData><row r="1"><c r="A1" t="s"><v>0</v></c><c r="C1" t="s"><v>1</v></c></row><row r="3"><c r="B3"><v>4.5</v></c></row></sheetData></w>)"},
    };
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE, nullptr);
    for (const auto& [name, text] : parts) zip_file_add(archive, name, zip_source_buffer(archive, text.data(), text.size(), 0), 0);
    zip_close(archive);
    EXPECT_EQ(Spreadsheet::SheetNames(path), (std::vector<std::string>{"A", "B"}));
    Spreadsheet sheet = Spreadsheet::Read(path, "B");
    EXPECT_EQ(sheet.Rows(), 3);
    EXPECT_EQ(sheet.Cell(0, 0), "name");
    EXPECT_EQ(sheet.Cell(0, 2), "two runs");
    EXPECT_EQ(sheet.Cell(2, 1), "4.5");
    EXPECT_EQ(sheet.Cell(9, 9), "");
    EXPECT_THROW(Spreadsheet::Read(path, "C"), DataError);
}

}  // namespace
