// The first tab of the home scene: the next level with its "Play" button, the level map, and the buttons of features that open with progress.
//
// The panel is made anew each time the player comes to this tab.
#pragma once

#include "core/GameTypes.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class MainPanel final : public BasePanel {
public:
    inline static GameMode mode = GameMode::NormalMode;  ///< the game mode of levels that the player starts from this panel

    /// Unlocks the features whose conditions the player has met, shows their buttons, and announces the first new one.
    void RefreshBtnActive();
    /// Starts a check, once a second, that opens waiting pop-ups by itself, such as a calendar with a new reward.
    void StartRefresh();
    void PlayUnlockNewAnim(Lumora::UButton& button, ExternalSystem type);

    void OnCreated() override;
    void OnFirstFrame() override;

private:
    struct Feature;
    static const Feature FEATURES[];

    void ShowNextLevel();
    void CloseGaps();
    void OpenFeature(Lumora::UContent* content, Lumora::FPointerEventData& data, const Feature* feature);
    void OnMissionClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void OnMissionGameClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void OnEndlessClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void OnGmClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    engine::Routine RefreshForSecond();
    void CheckAutoOpenPanel();

    engine::Ref<Lumora::UButton> missionButton_, missionGameButton_;  ///< the first opens the level map, the second the popup of the next level
    engine::Ref<Lumora::UButton> endlessButton_, gmButton_;  ///< for developers; never shown to players
    engine::Ref<Lumora::UButton> signinButton_, activitySigninButton_, rookieTaskButton_, dailyTaskButton_, afkButton_;
    engine::Ref<Lumora::UText> levelName_;
    engine::Ref<Lumora::UImage> beijing_;  ///< the chapter's picture behind the level's name
    engine::RoutineHandle refresh_;
};

}  // namespace Vantorel
