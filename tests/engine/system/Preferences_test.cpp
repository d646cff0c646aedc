#include "engine/system/Preferences.h"

#include "engine/system/Files.h"
#include "support/engine/EngineTest.h"

using namespace engine;

namespace {

using PreferencesTest = test::EngineTest;

TEST_F(PreferencesTest, PreferencesAreWrittenInTimeAndBrokenOnesSetAside) {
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

}  // namespace
