// The first tab of the home scene: the next level with its "Play" button, the button of the level map, and the buttons of features that the player
// unlocks with progress.
//
// The panel is destroyed when the player changes to another tab, and created again when he returns.
#pragma once

#include "core/GameTypes.h"
#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"

namespace Vantorel {

class MainPanel final : public BasePanel {
public:
    inline static GameMode mode = GameMode::NormalMode;  ///< game mode of the levels that the player starts from this panel

    /// Unlocks the features of this panel whose conditions the player has met, updates their buttons, and announces the first new feature. If there
    /// is none, calls `TabPanel::CheckUnlockAndGuide`, which looks for new features in the other tabs. While the player is asked whether he wants to
    /// continue an unfinished battle, new features stay locked: they open when he has declined, or when he comes back from the battle.
    void RefreshBtnActive();
    /// Starts a check that runs once a second and opens panels that the player should see without a tap, such as a calendar with a new reward. A
    /// no-op if the check is already running.
    void StartRefresh();
    void PlayUnlockNewAnim(Lumora::UButton& button, ExternalSystem type);

    void OnCreated() override;
    void OnFirstFrame() override;

private:
    struct Feature;
    static const Feature FEATURES[];

    void ShowNextLevel();
    engine::Routine RefreshAfterOffer();
    void ShowFeatures();  ///< shows the buttons of the unlocked features, and hides the others
    void CloseGaps();
    void OpenFeature(Lumora::UContent* content, Lumora::FPointerEventData& data, const Feature* feature);
    void OnMissionClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void OnMissionGameClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void OnEndlessClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void OnGmClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    engine::Routine RefreshForSecond();
    void CheckAutoOpenPanel();

    engine::Ref<Lumora::UButton> missionButton_, missionGameButton_;  ///< the first opens the level map, the second the popup of the next level
    engine::Ref<Lumora::UButton> endlessButton_, gmButton_;  ///< for developers; always hidden
    engine::Ref<Lumora::UButton> signinButton_, activitySigninButton_, rookieTaskButton_, dailyTaskButton_, afkButton_;
    engine::Ref<Lumora::UText> levelName_;
    engine::Ref<Lumora::UImage> beijing_;  ///< background of the next level's chapter, behind the level's name
    engine::RoutineHandle refresh_, afterOffer_;
};

}  // namespace Vantorel
