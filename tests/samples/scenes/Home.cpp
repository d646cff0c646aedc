// The home of a player for whom all features are unlocked, the last one just now; and the popups that start levels.
#include "Sample.h"
#include "archive/ArchiveUtil.h"
#include "archive/EventRecord.h"
#include "archive/GameUtil.h"
#include "archive/SceneController.h"
#include "archive/tables/Tables.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Template.h"
#include "support/archive/Features.h"
#include "panels/GUIConst.h"
#include "panels/UIManager.h"
#include "panels/meta/PlayPanel.h"

using namespace Vantorel;

namespace {

SAMPLE(home_full, 1.5f) {
    GameUtil::SetServerTime(GameUtil::GetUnsafeUtcSecondTimestamp());
    Tb::LoadAll();
    engine::MakeObject("SceneController").Add<SceneController>().agree = true;
    for (int i = 0; i < 8; ++i) EventRecord::OnLevelVictory(LevelNumber(1, 1, LevelType::MainLine));
    test::OpenFeatures(ExternalSystem::Shop);
    engine::Copy(*engine::Load<engine::Template>("core/guides"));
    engine::LoadScene("MenuScene");
}

/// The popup that starts a level of the main line.
SAMPLE(level_start, 0.8f) {
    Tb::LoadAll();
    ArchiveUtil::SetMaxLevel(1, 3);
    ArchiveUtil::AddItem(ItemType::Diamond, 15);
    for (int i = 0; i < 8; ++i) EventRecord::OnLevelVictory(LevelNumber(1, 1, LevelType::MainLine));
    const LevelNumber& level = SceneController::GetLevels(LevelType::MainLine)[2];
    ArchiveUtil::LevelStars(LevelType::MainLine, level.name, 1);
    engine::Copy(*engine::Load<engine::Template>("core/interface"));
    UIManager::Instance()->OpenUI(GUIConst::PLAY_PANEL)->Init(std::make_shared<PlayInfo>(LevelType::MainLine, 2, level));
}

void ShowStart(LevelType mode) {
    Tb::LoadAll();
    engine::Copy(*engine::Load<engine::Template>("core/interface"));
    UIManager::Instance()->OpenUI(GUIConst::PLAY_PANEL)->Init(std::make_shared<PlayInfo>(mode, 0, SceneController::GetLevels(mode)[0]));
}
SAMPLE(challenge_start, 0.8f) { ShowStart(LevelType::Challenge); }
SAMPLE(endless_start, 0.8f) { ShowStart(LevelType::Endless); }
SAMPLE(bonus_start, 0.8f) { ShowStart(LevelType::Bonus); }

}  // namespace
