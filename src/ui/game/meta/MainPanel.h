// The home: the furthest level and the way into it, the map, and the doors to what opens on the way.
//
// Every visit to the home's tab makes a new one.
#pragma once

#include "core/GameTypes.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class MainPanel final : public BasePanel {
public:
    inline static GameMode mode = GameMode::NormalMode;  ///< in which its levels are played

    /// Looks for what has opened since: buttons, and the reveal of the first new one.
    void RefreshBtnActive();
    /// From now on pop-ups that wait for the player open by themselves, one a second.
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

    engine::Ref<Lumora::UButton> missionButton_, missionGameButton_;
    engine::Ref<Lumora::UButton> endlessButton_, gmButton_;  ///< for developers; never shown to players
    engine::Ref<Lumora::UButton> signinButton_, activitySigninButton_, rookieTaskButton_, dailyTaskButton_, afkButton_;
    engine::Ref<Lumora::UText> levelName_;
    engine::Ref<Lumora::UImage> beijing_;  ///< the chapter's picture behind the level's name
    engine::RoutineHandle refresh_;
};

}  // namespace Vantorel
