// The three ways out of a running battle.

#include "archive/ArchiveUtil.h"
#include "core/GameUtil.h"
#include "core/PlatformPort.h"
#include "core/SceneController.h"
#include "engine/scene/Tween.h"

namespace Vantorel {

void GameUtil::BackToMenu() {
    ArchiveUtil::ClearGameData();
    engine::Tweens::KillAll();
    PlatformPort::Get().LogBattleFinish(GameState::Back);
    SceneController::LoadSceneForName("MenuScene", 0.5f);
}

void GameUtil::Restart() {
    ArchiveUtil::ClearGameData();
    PlatformPort::Get().LogBattleFinish(GameState::Restart);
}

void GameUtil::Revive() { PlatformPort::Get().LogBattleFinish(GameState::Revive); }

}  // namespace Vantorel
