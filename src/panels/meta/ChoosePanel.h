// The level map: the main-line levels along a path, and the character at the next level to play. If the map is opened after a victory, the character
// first walks from the level that was won to the next one, whose popup then opens.
#pragma once

#include <vector>

#include "archive/LevelNumber.h"
#include "engine/scene/Routine.h"
#include "engine/scene/Tween.h"
#include "panels/BasePanel.h"
#include "ui/controls/UButton.h"
#include "ui/drawables/UImage.h"
#include "ui/drawables/UText.h"
#include "ui/widgets/UScrollRect.h"

namespace Vantorel {

class ChoosePanel final : public BasePanel {
public:
    /// Builds the level map anew. Called when the list of levels has changed.
    void GenerateLevels();
    /// Enables or disables the buttons of the levels and the map's scrolling, and shows or hides the back button and the player's coins. After a
    /// victory they are disabled until the popup of the next level closes.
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

    // --- Plans: alternative sets of levels. Their buttons exist, but are hidden ---
    void RefreshPlan();
    void DoSwitchPlan(Lumora::UContent* content, Lumora::FPointerEventData& data, std::string name);

    engine::Ref<Lumora::UWidget> sourceLayout_;  ///< shows the player's coins, gems and stamina
    engine::Ref<Lumora::UButton> backButton_, levelButton_, planPrefab_;
    engine::Ref<Lumora::UImage> lujing_;         ///< hidden piece of the path, copied for each pair of neighbouring levels
    engine::Ref<Lumora::UScrollRect> levelScroll_;
    engine::Ref<Lumora::UText> updating_;        ///< text that is shown while newer levels are fetched from the server
    engine::Ref<Lumora::UComponent> character_;
    engine::Ref<Lumora::UWidget> buttonRoot_, lujingRoot_;
    std::vector<engine::Ref<Lumora::UButton>> levelButtons_, planButtons_;
    std::vector<engine::Ref<Lumora::UImage>> lujings_;
    engine::Tween walk_;
    int next_ = -1;  ///< index of the next main-line level to play; -1: none
};

}  // namespace Vantorel
