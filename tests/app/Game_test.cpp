#include "app/Game.h"

#include "engine/scene/ContentCheck.h"
#include "engine/system/Files.h"
#include "engine/system/TemporaryFolder.h"
#include "panels/GUIConst.h"
#include "support/archive/GameTest.h"
#include "support/panels/GameUiTest.h"

using GameStart = test::GameTest;

TEST_F(GameStart, ABrokenTableEndsIt) {
    for (const char* table : {"GenDatas/json/one_global.json", "Export/Data/BuffEntityTable"}) {
        Restart();
        engine::SetFileText(engine::FileRoot::Content, std::string("ConfigDatas/") + table, "{");
        EXPECT_THROW(Vantorel::StartGame(), std::runtime_error) << table;
        engine::ForgetFileTexts();
    }
}

// The content checks also read templates in subfolders.
TEST_F(GameStart, TheCheckerLooksIntoEveryTemplate) {
    engine::SetFileText(engine::FileRoot::Content, "animations/lost.json",
                        R"({ "tracks": [ { "object": "Nobody", "component": "Transform", "keys": [] } ] })");
    engine::SetFileText(engine::FileRoot::Content, "templates/deep/down.json",
                        R"({ "name": "Sign", "rect": {}, "components": { "UText": { "textId": "no text" },
        "ClipPlayer": { "clips": [ { "name": "lost", "clip": "lost" } ], "startClip": "last" } } })");
    ExpectLog(R"(templates/deep/down.json: Sign: ClipPlayer.startClip: "clips" has no clip "last")");
    ExpectLog(R"(animations/lost: tracks[0]: no object that plays this clip has Transform in its child "Nobody")");
    engine::RunContentChecks("clips");
    ExpectLog(R"(templates/deep/down.json: Sign: UText.textId: there is no text "no text")");
    engine::RunContentChecks("texts");
}

TEST_F(GameStart, OneMistakeIsOneError) {
    engine::SetFileText(engine::FileRoot::Content, "scenes/order.json", R"(["IntroScene", "MenuScnee"])");
    ExpectLog("scenes/order.json: there is no file scenes/MenuScnee.json");
    engine::RunContentChecks("scenes");
    engine::SetFileText(engine::FileRoot::Content, "physics/collisions.json", R"({ "Ball": ["Brick", "Wal"] })");
    ExpectLog(R"(physics/collisions.json: Ball[1]: expected a Layer, found "Wal")");
    engine::RunContentChecks("colliders");
}

TEST(GameData, BelongsToOneGameAtATime) {
    const engine::TemporaryFolder folder;
    Vantorel::ClaimData(folder.Path());
    EXPECT_THROW(Vantorel::ClaimData(folder.Path()), std::runtime_error) << "its progress would be written over";
}

using OpenPanelTest = test::HomeUiTest;

TEST_F(OpenPanelTest, RefusesPanelsThatNeedABattleOrData) {
    EXPECT_FALSE(Vantorel::OpenPanel(Vantorel::GUIConst::PLAY_PANEL));
    for (const auto& [id, panel] : Vantorel::GUIConst::UI_TABLE()) {
        static_cast<void>(Vantorel::OpenPanel(id));
        Step(2);  // a panel that needs missing data in its first frames crashes here
    }
}
