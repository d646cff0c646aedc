#include "engine/system/Files.h"

#include <filesystem>

#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

using FilesTest = test::EngineTest;

TEST_F(FilesTest, FilesAreWrittenWholeAndOutsideNamesRefused) {
    EXPECT_TRUE(WriteSafely("a/b.txt", "one", Sync::Yes));
    EXPECT_TRUE(WriteSafely("a/b.txt", "two"));
    EXPECT_EQ(ReadFile(FileRoot::Data, "a/b.txt"), "two");
    EXPECT_EQ(ListFiles(FileRoot::Data, "a"), std::vector<std::string>{"b.txt"});
    std::filesystem::create_symlink("b.txt", FilePath(FileRoot::Data, "a/other.txt.new"));
    EXPECT_TRUE(WriteSafely("a/other.txt", "three"));
    EXPECT_EQ(ReadFile(FileRoot::Data, "a/b.txt"), "two") << "written through a link";
    EXPECT_TRUE(DeleteFile("a/other.txt"));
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

TEST_F(FilesTest, TextsInMemoryStandForFilesUntilTheyAreWritten) {
    SetFileText(FileRoot::Data, "a/b.txt", "from the test");
    EXPECT_EQ(ListFiles(FileRoot::Data, "a"), std::vector<std::string>{"b.txt"});
    EXPECT_TRUE(MoveFile("a/b.txt", "a/c.txt"));
    EXPECT_FALSE(FileExists(FileRoot::Data, "a/b.txt"));
    EXPECT_EQ(ReadFile(FileRoot::Data, "a/c.txt"), "from the test");
    EXPECT_TRUE(WriteSafely("a/c.txt", "from the game"));
    EXPECT_EQ(ReadFile(FileRoot::Data, "a/c.txt"), "from the game");
}

}  // namespace
