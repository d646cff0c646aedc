#include <unistd.h>
#include <zip.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Json.h"
#include "engine/system/Files.h"
#include "engine/system/Haptics.h"
#include "engine/system/Input.h"
#include "engine/system/Preferences.h"
#include "engine/system/Spreadsheet.h"
#include "engine/system/Threads.h"
#include "support/EngineTest.h"

using namespace engine;

namespace {

using SystemTest = test::EngineTest;

TEST_F(SystemTest, FilesAreWrittenWholeAndOutsideNamesRefused) {
    EXPECT_TRUE(WriteSafely("a/b.txt", "one", Sync::Yes));
    EXPECT_TRUE(WriteSafely("a/b.txt", "two"));
    EXPECT_EQ(ReadFile(FileRoot::Data, "a/b.txt"), "two");
    EXPECT_EQ(ListFiles(FileRoot::Data, "a"), std::vector<std::string>{"b.txt"});
    EXPECT_TRUE(MoveFile("a/b.txt", "c/d.txt"));
    EXPECT_FALSE(ReadFile(FileRoot::Data, "a/b.txt"));
    EXPECT_TRUE(DeleteFile("c/d.txt"));
    EXPECT_EQ(JoinUntrusted("levels", "Main_1"), "levels/Main_1");
    EXPECT_EQ(JoinUntrusted("levels/", "a/b", NameKind::RelativePath), "levels/a/b");
    for (const char* name : {"", "..", "/etc/passwd", "a/b", "a\\b"}) {
        ExpectLog("refused the file name");
        EXPECT_FALSE(JoinUntrusted("levels", name)) << name;
    }
    for (const char* name : {"../x", "a/../../b"}) {
        ExpectLog("refused the file name");
        EXPECT_FALSE(JoinUntrusted("levels", name, NameKind::RelativePath)) << name;
    }
}

TEST_F(SystemTest, TextsInMemoryStandForFilesUntilTheyAreWritten) {
    SetFileText(FileRoot::Data, "a/b.txt", "from the test");
    EXPECT_EQ(ListFiles(FileRoot::Data, "a"), std::vector<std::string>{"b.txt"});
    EXPECT_TRUE(MoveFile("a/b.txt", "a/c.txt"));
    EXPECT_FALSE(FileExists(FileRoot::Data, "a/b.txt"));
    EXPECT_EQ(ReadFile(FileRoot::Data, "a/c.txt"), "from the test");
    EXPECT_TRUE(WriteSafely("a/c.txt", "from the game"));
    EXPECT_EQ(ReadFile(FileRoot::Data, "a/c.txt"), "from the game");
}

TEST_F(SystemTest, APressIsSeenWhereItWasAndBeforeItsRelease) {
    Input::FeedTouch(3, TouchPhase::Began, {10, 10});
    Input::FeedTouch(3, TouchPhase::Moved, {20, 10});
    Input::FeedTouch(3, TouchPhase::Moved, {30, 10});
    Input::FeedTouch(3, TouchPhase::Ended, {40, 10});
    Input::FeedTouch(3, TouchPhase::Began, {50, 10});
    Input::FeedMouse({1, 1});
    Input::FeedMouseButton(0, true);
    Input::FeedMouse({5, 5});
    Input::FeedMouseButton(0, false);
    Step();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].position, Vector2(10, 10));
    EXPECT_TRUE(Input::WasMousePressed(0));
    EXPECT_EQ(Input::MousePosition(), Vector2(1, 1));
    Step();
    EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Ended);
    EXPECT_EQ(Input::Touches()[0].movement, Vector2(30, 0));
    EXPECT_TRUE(Input::WasMouseReleased(0));
    EXPECT_EQ(Input::MousePosition(), Vector2(5, 5));
    Step();
    EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Began);
    Input::FeedTouch(4, TouchPhase::Began, {0, 0});
    Input::CancelAll();
    Step();
    ASSERT_EQ(Input::Touches().size(), 1u) << "what was not seen yet never begins";
    EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Cancelled);
    Step();
    EXPECT_TRUE(Input::Touches().empty());
}

TEST_F(SystemTest, PreferencesAreWrittenInTimeAndBrokenOnesSetAside) {
    Preferences::Set("VictoryCount", 3);
    Preferences::Set("Volume", 0.5f);
    Preferences::Set("Name", std::string("Tovik"));
    Run(4);
    EXPECT_FALSE(FileExists(FileRoot::Data, "preferences.json"));
    Run(1.5f);
    ASSERT_TRUE(FileExists(FileRoot::Data, "preferences.json"));
    Preferences::Load();
    EXPECT_EQ(Preferences::GetInt("VictoryCount"), 3);
    EXPECT_EQ(Preferences::GetFloat("Volume"), 0.5f);
    EXPECT_EQ(Preferences::GetText("Name"), "Tovik");
    EXPECT_FALSE(Preferences::HasKey("Nothing"));
    ASSERT_TRUE(WriteSafely("preferences.json", "{ broken"));
    ExpectLog("set aside");
    Preferences::Load();
    EXPECT_FALSE(Preferences::HasKey("Name"));
    EXPECT_TRUE(FileExists(FileRoot::Data, "preferences.json.bad"));
}

TEST_F(SystemTest, WorkersHandTheirResultsBackInAFrame) {
    auto sum = RunOnWorker([] { return 2 + 3; });
    EXPECT_EQ(sum->Join(), 5);
    auto broken = RunOnWorker([]() -> int { throw std::runtime_error("no"); });
    EXPECT_THROW(broken->Join(), std::runtime_error);
    auto slow = RunOnWorker([] {
        usleep(2000);
        return std::string("done");
    });
    EXPECT_FALSE(slow->IsDone());
    for (int i = 0; i < 1000 && !slow->IsDone(); ++i) {
        usleep(1000);
        Step();
    }
    EXPECT_TRUE(slow->IsDone());
}

TEST_F(SystemTest, HapticsAreCutAndInOrder) {
    Haptics::Play({2, -1, 0.1f});
    float seconds[] = {0.1f, 0.1f, 0.1f}, amplitudes[] = {1, 0, 0.5f};
    Haptics::Play(seconds, amplitudes);
    Run(0.3f);
    Haptics::Play(seconds, amplitudes);
    Haptics::Play({1, 1, 0.1f});
    Run(0.3f);
    auto played = Haptics::TakePlayed();
    ASSERT_EQ(played.size(), 5u) << "the last one took the place of what was to come";
    EXPECT_EQ(played[0].amplitude, 1);
    EXPECT_EQ(played[0].frequency, 0);
    EXPECT_EQ(played[2].amplitude, 0.5f);
}

TEST_F(SystemTest, SpreadsheetsGiveTheirCells) {
    std::filesystem::create_directories(Settings().dataFolder);
    std::string path = Settings().dataFolder + "/levels.xlsx";
    const std::pair<const char*, std::string> parts[] = {
        {"xl/workbook.xml", R"(<workbook><sheets><sheet name="A" r:id="r1"/><sheet name="B" r:id="r2"/></sheets></workbook>)"},
        {"xl/_rels/workbook.xml.rels", R"(<R><Relationship Id="r1" Target="worksheets/1.xml"/><Relationship Id="r2" Target="worksheets/2.xml"/></R>)"},
        {"xl/sharedStrings.xml", R"(<sst><si><t>name</t></si><si><r><t>two </t></r><r><t>runs</t></r></si></sst>)"},
        {"xl/worksheets/2.xml", R"(<w><sheetData><row r="1"><c r="A1" t="s"><v>0</v></c><c r="C1" t="s"><v>1</v></c></row><row r="3"><c r="B3"><v>4.5</v></c></row></sheetData></w>)"},
    };
    zip_t* archive = zip_open(path.c_str(), ZIP_CREATE, nullptr);
    for (const auto& [name, text] : parts) zip_file_add(archive, name, zip_source_buffer(archive, text.data(), text.size(), 0), 0);
    zip_close(archive);
    Spreadsheet sheet = Spreadsheet::Read(path, "B");
    EXPECT_EQ(sheet.Rows(), 3);
    EXPECT_EQ(sheet.Cell(0, 0), "name");
    EXPECT_EQ(sheet.Cell(0, 2), "two runs");
    EXPECT_EQ(sheet.Cell(2, 1), "4.5");
    EXPECT_EQ(sheet.Cell(9, 9), "");
    EXPECT_THROW(Spreadsheet::Read(path, "C"), DataError);
}

}  // namespace
