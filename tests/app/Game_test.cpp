#include "app/Game.h"

#include <unistd.h>

#include <filesystem>

#include "engine/system/Files.h"
#include "support/game/GameTest.h"

using GameStart = test::GameTest;

TEST_F(GameStart, ABrokenTableEndsIt) {
    for (const char* table : {"GenDatas/json/one_global.json", "Export/Data/BuffEntityTable"}) {
        Restart();
        engine::SetFileText(engine::FileRoot::Content, std::string("ConfigDatas/") + table, "{");
        EXPECT_THROW(Vantorel::StartGame(), std::runtime_error) << table;
        engine::ForgetFileTexts();
    }
}

TEST(GameData, BelongsToOneGameAtATime) {
    std::string folder = testing::TempDir() + "vantorel-claimed-" + std::to_string(getpid());
    Vantorel::ClaimData(folder);
    EXPECT_THROW(Vantorel::ClaimData(folder), std::runtime_error) << "its progress would be written over";
    std::filesystem::remove_all(folder);
}
