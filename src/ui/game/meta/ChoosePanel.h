// The map of the main line: a way that climbs from level to level, and Tovik on the furthest one.
//
// On the home it is opened to look around. After a victory it is opened over the battle: Tovik walks on to the level that has just
// opened, and that level's popup leads into it.
#pragma once

#include <memory>
#include <vector>

#include "archive/LevelNumber.h"
#include "ui/framework/controls/UButton.h"
#include "ui/framework/drawables/UImage.h"
#include "ui/framework/drawables/UText.h"
#include "ui/framework/widgets/ULayoutBox.h"
#include "ui/framework/widgets/UScrollRect.h"
#include "ui/game/BasePanel.h"

namespace Vantorel {

class ChoosePanel final : public BasePanel {
public:
    /// The whole map anew, from the levels of the plan.
    void GenerateLevels();
    /// Off: nothing can be pressed or scrolled, and nothing leads back.
    void SetLevelMapActive(bool active);

    void OnCreated() override;
    void Init(std::shared_ptr<BaseInfo> baseInfo) override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnCloseClick(Lumora::UContent* content, Lumora::FPointerEventData& data) override;
    void OnRequest(PanelRequest request) override;

private:
    struct Place {
        engine::Ref<Lumora::UButton> button;
        engine::Ref<Lumora::UImage> way;  ///< to it; the first has none
    };
    Lumora::UButton& AddLevel(int index, const LevelNumber& level, bool isOpen);
    Lumora::UImage& AddWay(int index, bool isOpen);
    void RefreshPlan();
    void RefreshLocation();
    void CheckUpdating();
    void ShowProgress();
    engine::Routine ShowProgressPerformance();
    void OnLevelClick(Lumora::UContent* content, Lumora::FPointerEventData& data, int index);
    void OnClosedLevelClick(Lumora::UContent* content, Lumora::FPointerEventData& data);
    void OnLevelSelected(int index);
    void DoSwitchPlan(Lumora::UContent* content, Lumora::FPointerEventData& data, std::string plan);
    Lumora::UButton& ButtonOf(int index) const { return *places_[static_cast<size_t>(index)].button; }

    engine::Ref<Lumora::ULayoutBox> sourceLayout_, switchPlan_;
    engine::Ref<Lumora::UButton> backButton_, levelButton_, planPrefab_;
    engine::Ref<Lumora::UImage> lujing_;
    engine::Ref<Lumora::UScrollRect> levelScroll_;
    engine::Ref<Lumora::UText> updating_;
    engine::Ref<Lumora::UComponent> character_;
    engine::Ref<Lumora::UWidget> levelsRoot_, buttonRoot_, lujingRoot_;
    std::vector<Place> places_;  ///< in the order of the plan
    std::vector<engine::Ref<Lumora::UButton>> planButtons_;
    int current_ = -1;           ///< the furthest level that is open
    bool showProgress_ = false;
};

}  // namespace Vantorel
