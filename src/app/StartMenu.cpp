#include "app/StartMenu.h"

#include "archive/ArchiveUtil.h"
#include "archive/SceneController.h"

namespace Vantorel {

REGISTER_COMPONENT(StartMenu)

void StartMenu::OnFirstFrame() {
    SceneController::SelectLevel(LevelType::MainLine, ArchiveUtil::GetReachedMainlineIndex());
    const LevelNumber& level = SceneController::CurrentLevel();
    levelName->SetText("Level " + std::to_string(level.majorLevel) + "-" + std::to_string(level.subLevel));
    play->onClick.Add(this, &StartMenu::Play);
}

void StartMenu::Play() { SceneController::LoadSceneForName("DemoScene", 0.5f); }

}  // namespace Vantorel
