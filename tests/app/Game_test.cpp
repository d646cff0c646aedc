#include "app/Game.h"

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
