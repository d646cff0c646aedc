// The map of the main line: a way from level to level, and Tovik on the furthest one. After a victory he walks on, and the next level opens.
#pragma once

#include <vector>

#include "archive/LevelNumber.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"
#include "ui/framework/widgets/UScrollRect.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class ChoosePanel final : public BasePanel {
public:
    /// Lays out all levels anew: there may be others.
    void GenerateLevels();
    /// Nothing on it reacts while it isn't.
    void SetLevelMapActive(bool active);

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnCloseClick(Lumora::UContent* content, Lumora::FPointerEventData& data) override;
    void OnRequest(PanelRequest request) override;

private:
    Lumora::UButton& AddLevel(const LevelNumber& level, int index);
    void AddWay(int index, bool isOpen);
    void RefreshLocation();
    void OnLevelClick(Lumora::UContent* content, Lumora::FPointerEventData& data, int index) { OpenLevel(index); }
    void OnClosedLevelClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void OpenLevel(int index);

    void ShowProgress();
    engine::Routine ShowProgressPerformance(int from, int to);

    // --- Plans: other sets of levels. Their buttons are made, and not shown ---
    void RefreshPlan();
    void DoSwitchPlan(Lumora::UContent* content, Lumora::FPointerEventData& data, std::string name);

    engine::Ref<Lumora::UWidget> sourceLayout_;  ///< the player's possessions
    engine::Ref<Lumora::UButton> backButton_, levelButton_, planPrefab_;
    engine::Ref<Lumora::UImage> lujing_;         ///< one stretch of the way
    engine::Ref<Lumora::UScrollRect> levelScroll_;
    engine::Ref<Lumora::UText> updating_;        ///< levels are being replaced
    engine::Ref<Lumora::UComponent> character_;
    engine::Ref<Lumora::UWidget> buttonRoot_, lujingRoot_;
    std::vector<engine::Ref<Lumora::UButton>> levelButtons_, planButtons_;
    std::vector<engine::Ref<Lumora::UImage>> lujings_;
    engine::Tween walk_;
    int next_ = -1;  ///< the level that "Play" opens; -1: there is none
};

}  // namespace Vantorel
