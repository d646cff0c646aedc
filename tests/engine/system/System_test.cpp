#include <unistd.h>
#include <zip.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Json.h"
#include "engine/media/Sound.h"
#include "engine/media/VideoPlayer.h"
#include "engine/render/Camera.h"
#include "engine/system/Files.h"
#include "engine/system/Haptics.h"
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

TEST_F(SystemTest, SoundsRunSilentlyInTheirRealLength) {
    std::string samples(44100 * 2, '\0');  // half a second, stereo, 16 bits
    auto number = [](uint32_t value) { return std::string(reinterpret_cast<const char*>(&value), 4); };
    std::string wave = "RIFF" + number(static_cast<uint32_t>(36 + samples.size())) + "WAVEfmt " + number(16) + std::string("\1\0\2\0", 4) + number(44100) +
                       number(44100 * 4) + std::string("\4\0\20\0", 4) + "data" + number(static_cast<uint32_t>(samples.size())) + samples;
    SetFileText(FileRoot::Content, "sounds/tock.wav", wave);
    SetFileText(FileRoot::Content, "sounds/brick/hit.json", R"({ "files": ["tock"] })");
    EXPECT_EQ(Sounds::LookUp("brick/hit"), SoundLookUp::Found);
    EXPECT_EQ(Sounds::LookUp("nothing"), SoundLookUp::NotFound);
    SoundInstance hit = Sounds::Play("brick/hit");
    Sounds::Play("nothing");
    EXPECT_EQ(hit.State(), SoundState::Playing);
    Run(0.4f);
    EXPECT_EQ(hit.State(), SoundState::Playing);
    Run(0.2f);
    EXPECT_EQ(hit.State(), SoundState::Stopped);
    hit.Start();
    hit.Stop(0.1f);
    EXPECT_EQ(hit.State(), SoundState::Stopping);
    Run(0.2f);
    EXPECT_EQ(hit.State(), SoundState::Stopped);
    EXPECT_EQ(Sounds::TakePlayed(), (std::vector<std::string>{"brick/hit", "nothing", "brick/hit"}));
}

TEST_F(SystemTest, AMissingFilmEndsOnTheNextFrame) {
    Object& object = MakeObject("camera");
    object.Add<Camera>();
    auto& player = object.Add<VideoPlayer>();
    int ended = 0;
    player.onEnded.Add(Callback<>([&] { ++ended; }));
    player.source = "video/none.mp4";
    ExpectLog("cannot play video/none.mp4");
    player.Play();
    EXPECT_EQ(ended, 0);
    Step(3);
    EXPECT_EQ(ended, 1);
}

TEST_F(SystemTest, HapticsAreCutAndInOrder) {
    Haptics::Play({2, -1, 0.1f});
    float seconds[] = {0.1f, 0.1f, 0.1f}, amplitudes[] = {1, 0, 0.5f};
    Haptics::Play(seconds, amplitudes);
    Run(0.3f);
    auto played = Haptics::TakePlayed();
    ASSERT_EQ(played.size(), 3u);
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
